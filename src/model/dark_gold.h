#pragma once

// Dark gold: the extra lines that some gear carries. A piece's `anjin` holds them, joined by "|":
// first a fixed attribute, then a skill line or "0", then up to three attributes that refining
// changes.

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "core/single.h"
#include "model/tables.h"

namespace model {

// What a skill line adds to a war skill.
struct AnjinData {
  double id = 0;
  std::string des;
  std::string effect;  // the server's parameters; the client doesn't read them
};

class AnjinLib : public core::Single<AnjinLib> {
 public:
  void setData(platform::XmlElement root);
  void freedata() { effects_.clear(); }
  std::shared_ptr<const AnjinData> getAnjinData(double id) const;  // null for an unknown id

 private:
  std::map<double, std::shared_ptr<const AnjinData>> effects_;
};

inline constexpr std::size_t DARK_GOLD_SKILL_ENTRY = 1;  // counted from 0

// For an entry "attribute,locked,percent,value". The text is like 攻击+120 or 暴击+8%, and empty
// for an entry with fewer fields.
std::string darkGoldAttributeText(std::string_view entry);
bool isDarkGoldLocked(std::string_view entry);
// For an entry "skill,unused,effect"; empty for "0" and "". An unknown skill or effect leaves a
// gap.
std::string darkGoldSkillText(std::string_view entry);

void registerDarkGoldTables(Tables& tables);

}  // namespace model
