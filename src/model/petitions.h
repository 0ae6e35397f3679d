#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "core/single.h"
#include "model/tables.h"

namespace model {

// What a townsman asks in a city of the nation war. All wordings are text keys.
struct ChenqingData {
  struct Answer {
    std::string select;
    std::string need;                   // "kind,item,count"
    std::string reward_des, other_des;  // the outcome with a reward, and without one
  };

  std::int32_t id = 0;  // its first digit is the city
  std::string headurl, infoName, des;
  std::array<Answer, 3> answers;

  void setFromXml(platform::XmlElement row);
  // Answers count from 1; any number but 1 and 2 means the third.
  const std::string& outcome(std::int32_t answer, bool rewarded) const;
};

class ChenqingLib : public core::Single<ChenqingLib> {
 public:
  std::vector<ChenqingData> list;

  void init(platform::XmlElement root);                // replaces all that it held
  const ChenqingData* getData(std::int32_t id) const;  // the first of that id, or null
  std::size_t total() const { return list.size(); }
  void freedata() { list.clear(); }
};

void registerPetitionTables(Tables& tables);

}  // namespace model
