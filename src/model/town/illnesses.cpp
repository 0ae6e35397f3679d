/*
 * Reads the illnesses from XML into a list and picks from it: by id, or by chance for a given
 * type. The chance pick also asks the player's household how many are ill and what level the
 * player has.
 */
#include "model/town/illnesses.h"

#include <algorithm>
#include <cmath>
#include <ranges>

#include "core/language.h"
#include "model/columns.h"
#include "model/jdata.h"

namespace model {
namespace {

constexpr Column<IllnessData> ILLNESS[] = {
    {"id", &IllnessData::id},
    {"title", &IllnessData::title},
    {"desc", &IllnessData::desc},
    {"itemid", &IllnessData::itemid},
    {"itemcount", &IllnessData::itemcount},
    {"hinticon", &IllnessData::hinticon},
    {"type", &IllnessData::type},
    {"rate", &IllnessData::rate},
    {"exp", &IllnessData::exp},
    {"userlevel", &IllnessData::userlevel},
    {"endtime", &IllnessData::endtime},
    {"dead", &IllnessData::dead},
};
constexpr std::int32_t MOST_ILL = 3;

}  // namespace

void IllnessData::setFromXml(platform::XmlElement item) {
  fillFromChildren(*this, ILLNESS, item);
}

std::string IllnessData::getHint() const {
  return core::Language::getstr("level") + ":" + title + "\n";
}

void IllnessLib::init(platform::XmlElement root) {
  // Reading anew ends the pointers handed out before.
  list.clear();
  for (const platform::XmlElement item : root.all("illness/item"))
    list.emplace_back().setFromXml(item);
  total = static_cast<double>(list.size());
}

const IllnessData* IllnessLib::getIllnessData(double id) const {
  const auto found = std::ranges::find(list, id, &IllnessData::id);
  return found == list.end() ? nullptr : &*found;
}

const IllnessData* IllnessLib::getIllnessByType(std::int32_t type) const {
  const MyGameData& me = JData::getInstance().getMe();
  if (me.countCharInDotype(CharData::DOTYPE_ILL) > MOST_ILL) return nullptr;
  // Later illnesses are tried first, and each suitable one gets its own draw; the first to succeed
  // is taken, so the order of the list shifts the odds.
  for (const IllnessData& illness : list | std::views::reverse) {
    if (illness.type != type || illness.userlevel > me.info.level) continue;
    // A draw of 0.25 gives 25 + 1 = 26, which catches illnesses with a rate above 26.
    if (std::floor(chance() * 100 + 0.5) + 1 < illness.rate) return &illness;
  }
  return nullptr;
}

}  // namespace model
