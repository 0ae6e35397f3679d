#pragma once

#include <random>
#include <string>
#include <vector>

#include "core/single.h"
#include "model/tables.h"

namespace model {

// Names for a new role: a surname and a given name, a man's or a woman's.
class NamesLib : public core::Single<NamesLib> {
 public:
  void init(platform::XmlElement root);

  std::string randGetBoy() { return draw(boylistEx, boylist); }
  std::string randGetGirl() { return draw(girllistEx, girllist); }

 private:
  using List = std::vector<std::string>;
  std::string draw(const List& surnames, const List& given);

  List boylistEx{""}, boylist{""}, girllistEx{""}, girllist{""};
  std::minstd_rand chance_{std::random_device{}()};
};

void registerNameTables(Tables& tables);

}  // namespace model
