#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/single.h"
#include "platform/xml.h"

namespace model {

// Which sound belonged to which effect of the older town's fights. Nothing plays them any more.
struct EffectsoundData {
  std::string id, soundname;

  void setXmlData(platform::XmlElement sound);
};

class EffectsoundLib : public core::Single<EffectsoundLib> {
 public:
  std::vector<EffectsoundData> list;

  void setData(platform::XmlElement root);                    // replaces all that it held
  const EffectsoundData* getById(std::string_view id) const;  // null where there is none
  void freedata() { list.clear(); }
};

}  // namespace model
