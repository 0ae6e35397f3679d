#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "core/single.h"
#include "model/town/chance.h"
#include "platform/xml.h"

namespace model {

struct IllnessData {
  double id = 0;
  std::string title, desc;
  double itemid = 0, itemcount = 0;
  std::string hinticon;
  double type = 0;
  double rate = 0;  // the chance to catch it, in percent
  double exp = 0;
  double userlevel = 0;  // the player's level below which nobody catches it
  double endtime = 0, dead = 0;

  void setFromXml(platform::XmlElement item);
  std::string getHint() const;
};

class IllnessLib : public core::Single<IllnessLib> {
 public:
  std::vector<IllnessData> list;
  double total = 0;
  Chance chance = evenChance();

  void init(platform::XmlElement root);
  const IllnessData* getIllnessData(double id) const;  // null where there is none
  // One that somebody of the household now catches, or null.
  const IllnessData* getIllnessByType(std::int32_t type) const;
};

}  // namespace model
