#pragma once

#include <array>
#include <cstdint>
#include <map>
#include <string>

#include "core/single.h"
#include "model/tables.h"

namespace model {

// A divine general whom a guild may challenge.
struct QVShenjiangData {
  struct Difficulty {
    std::string needitem;  // how many war banners it costs
    std::string getitem;   // "51018,60,20": the reward's item comes first
  };

  std::string id, monsterhead, name;
  std::string miaoshu;               // what he drops
  std::int32_t typa = 1;             // the tab that lists him
  std::array<Difficulty, 5> nadu{};  // the easiest first

  void setXmlData(platform::XmlElement stage);
};

class QVShenjiangLib : public core::Single<QVShenjiangLib> {
 public:
  std::map<std::string, QVShenjiangData> list;  // its keys are "1" to `listLength`
  std::int32_t listLength = 0;

  void setData(platform::XmlElement root);  // of two with one id the later stays, and both count
  void freedata() {
    list.clear();
    listLength = 0;
  }
  const QVShenjiangData* getData(std::int32_t id) const;  // null where there is none
};

void registerDivineGeneralTables(Tables& tables);

}  // namespace model
