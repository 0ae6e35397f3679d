#pragma once

#include <string>
#include <vector>

#include "core/single.h"
#include "platform/xml.h"

namespace model {

// Words that two of the channels don't want to see in what players write.
class WordLib : public core::Single<WordLib> {
 public:
  std::string boynamelist;  // with commas between; blanks count as part of a word

  void init(platform::XmlElement root);
  // One occurrence for each time that the word is listed becomes a star.
  std::string changeword(std::string text);
  void freedata() { list_arr.clear(); }

 private:
  void xml2array();

  std::vector<std::string> list_arr;  // made from `boynamelist` when it is first needed
};

}  // namespace model
