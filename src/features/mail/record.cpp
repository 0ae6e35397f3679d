#include "features/mail/record.h"

#include <algorithm>

#include "core/language.h"

namespace mail {
namespace {

// A boss mail names its texts by a number, as "boss,3". Bosses without a text share the first
// one's. A player's letter may hold those letters too: then the words stand as they are.
std::string bossText(const std::string& family, const std::string& words) {
  const std::vector<std::string> fields = core::splitToKeep(words, ',');
  if (fields.size() < 2) return words;
  const std::string& text = core::Language::L[family + fields[1]];
  if (!text.empty()) return text;
  const bool namesABoss = words == "boss," + std::to_string(core::toInteger(fields[1]));
  return namesABoss ? core::Language::L[family + "1"] : words;
}

}  // namespace

YoujianDataQV::YoujianDataQV(const core::Fields& row)
    : id(row.integer("id")),
      fromid(row.integer("fromid")),
      sendtime(std::max(0.0, row.real("sendtime"))),  // what is no number counts as the oldest
      titletex(row.text("title")),
      content(row.text("content")),
      status(row.integer("status")) {
  if (content.find("boss,") != std::string::npos) {
    titletex = bossText("stage_boss_title_", titletex);
    content = bossText("stage_boss_email_", content);
  }
  setItems(row.text("itemInfo"));
}

void YoujianDataQV::setItems(std::string_view itemInfo) {
  for (const std::string_view group : core::split(itemInfo, '|')) {
    const std::vector<std::string_view> fields = core::split(group, ',');
    for (std::size_t n = 0; n + 2 < fields.size(); n += 3)
      attach(fields[n], core::toInteger(fields[n + 1]), core::toInteger(fields[n + 2]));
  }
}

void YoujianDataQV::attach(std::string_view kind, std::int32_t item, std::int32_t count) {
  const auto currency = std::ranges::find(CURRENCIES, kind, &Currency::kind);
  const bool isGear = kind == "md5" || kind == "ajzb";
  if (currency != CURRENCIES.end()) {
    amounts[currency - CURRENCIES.begin()] = count;
    attached_ = std::max(attached_, CURRENCIES_ONLY);
  } else if (isGear || kind == "pack" || kind == "gem" || kind == "lh" || kind == "wjzb") {
    itemid_list.push_back({item, count});
    attached_ = ITEMS;
    if (isGear) ++wearnum;
  }
}

}  // namespace mail
