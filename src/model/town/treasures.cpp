/*
 * Holds the questions that lead to the older town's treasures, and the client's own draw of what
 * an answer brings. DaoDataLib::init reads the questions and where each treasure starts,
 * initDaoSel the draws; a question and its draw are found by the same kind of id, `daoid`.
 * DaoXmlData::getItem then rolls for one of three rewards and, where that reward is an item,
 * leaves the second roll to getItems.
 */
#include "model/town/treasures.h"

#include <algorithm>

#include "model/columns.h"
#include "model/records.h"

namespace model {
namespace {

constexpr Column<DaoData> QUESTION[] = {
    {"wen_dialog", &DaoData::wen_dialog}, {"da_dialog1", &DaoData::da_dialog1},
    {"da_dialog2", &DaoData::da_dialog2}, {"da_dialog3", &DaoData::da_dialog3},
    {"da_select1", &DaoData::da_select1}, {"da_select2", &DaoData::da_select2},
    {"da_select3", &DaoData::da_select3}, {"da_name", &DaoData::da_name},
};
// Kept apart from QUESTION because these values go through numberAtStart, which drops words after
// the number.
constexpr std::pair<const char*, std::int32_t DaoData::*> QUESTION_NUMBERS[] = {
    {"daoid", &DaoData::daoid},           {"next_dao1", &DaoData::next_dao1},
    {"next_dao2", &DaoData::next_dao2},   {"next_dao3", &DaoData::next_dao3},
    {"pre_dialog", &DaoData::pre_dialog}, {"tasktype", &DaoData::tasktype},
};
constexpr Column<DaoXmlData> DRAW[] = {{"daoid", &DaoXmlData::daoid},
                                       {"get1", &DaoXmlData::get1},
                                       {"get2", &DaoXmlData::get2},
                                       {"get3", &DaoXmlData::get3},
                                       {"da_select_rate", &DaoXmlData::da_select_rate}};
constexpr Column<DaoXmlData::Item> DRAWN_ITEM[] = {{"id", &DaoXmlData::Item::id},
                                                   {"md5", &DaoXmlData::Item::md5},
                                                   {"count", &DaoXmlData::Item::count},
                                                   {"rate", &DaoXmlData::Item::rate}};

// Words may follow a number of the questions' document: "12 (east)" is 12.
std::int32_t numberAtStart(std::string_view text) {
  // Text of nothing but blanks finds no place, and the minimum then removes all of it instead of
  // running past the end.
  text.remove_prefix(std::min(text.find_first_not_of(" \t\r\n"), text.size()));
  // After a minus the search for the first non-digit starts one further on, so "-5 (west)" gives
  // -5 rather than an empty number.
  return core::toInteger(
      text.substr(0, text.find_first_not_of("0123456789", text.starts_with('-') ? 1 : 0)));
}

struct Range {
  explicit Range(std::string_view text) {  // "0|30"
    const std::size_t bar = text.find('|');
    // Without a bar the whole text is the lower end, and the upper one stays 0.
    low = core::toReal(text.substr(0, bar));
    if (bar != std::string_view::npos) high = core::toReal(text.substr(bar + 1));
  }
  // Both ends belong to the range: "0|30" holds 0 as well as 30.
  bool holds(double roll) const { return low <= roll && roll <= high; }

  double low = 0, high = 0;
};

}  // namespace

std::optional<std::string> DaoXmlData::getItem(const Chance& random) const {
  // Floored, because the ranges are written in whole numbers: a random value of 0.306 rolls 30,
  // which "0|30" holds, while 30.6 would lie between it and "31|60".
  const double roll = std::floor(random() * 100);
  const auto ranges = core::split(std::string_view(da_select_rate), ',');
  const auto chosen = std::ranges::find_if(ranges, [roll](std::string_view text) {
    const Range range(text);
    // An upper end of 0 switches a range off, so "0|0" isn't chosen even on a roll of 0.
    return range.high != 0 && range.holds(roll);
  });
  const std::string_view rewards[] = {get1, get2, get3};
  const auto choice = static_cast<std::size_t>(chosen - ranges.begin());
  // The place of the range is the place of the reward: the second range stands for get2. No match,
  // or a match in a fourth range, brings nothing.
  if (chosen == ranges.end() || choice >= std::size(rewards)) return std::nullopt;

  const std::string_view reward = rewards[choice];
  // Without a bar the whole reward is taken as its kind; the minimum here and the one below keep
  // substr within the text.
  const std::size_t bar = std::min(reward.find('|'), reward.size());
  const std::string kind(reward.substr(0, bar));
  if (kind == "items") return kind + "|" + getItems(random);
  if (kind != "exp" && kind != "stage") return std::nullopt;
  const auto values = core::split(reward.substr(std::min(bar + 1, reward.size())), ',');
  // The last of several values never comes.
  const auto index = static_cast<std::size_t>(random() * static_cast<double>(values.size() - 1));
  return kind + "|" + std::string(values[index]);
}

// Makes a roll of its own against each item's `rate`. Where none holds it the text is empty, and
// getItem returns just "items|".
std::string DaoXmlData::getItems(const Chance& random) const {
  const double roll = random() * 100;
  const Item* item =
      findRecord(getitems, [roll](const Item& each) { return Range(each.rate).holds(roll); });
  return item ? item->id + "," + item->count + "," + item->md5 : "";
}

void DaoDataLib::init(platform::XmlElement root) {
  // The five starts are overwritten by a second call, while the questions below are appended to
  // those already there.
  for (std::size_t n = 0; n < daolist_.size(); ++n)
    daolist_[n] = numberAtStart(root.textOf("daolist/dao_list" + std::to_string(n + 1)));
  for (const platform::XmlElement& dao : root.all("daolist/dao")) {
    DaoData& question = list.emplace_back();
    fillFromChildren(question, QUESTION, dao);
    for (const auto& [key, number] : QUESTION_NUMBERS)
      question.*number = numberAtStart(dao.textOf(key));
  }
}

void DaoDataLib::initDaoSel(platform::XmlElement root) {
  for (const platform::XmlElement& dao : root.all("daolist/dao")) {
    DaoXmlData& draw = sellist.emplace_back();
    fillFromChildren(draw, DRAW, dao);
    fillList(draw.getitems, DRAWN_ITEM, dao.all("items1/item"));
  }
}

// Treasures count from 1, the array from 0; the check keeps the subtraction within its five
// places.
std::int32_t DaoDataLib::getStartId(std::int32_t number) const {
  return number >= 1 && number <= 5 ? daolist_[static_cast<std::size_t>(number - 1)] : 0;
}

const DaoData* DaoDataLib::getDao(std::int32_t id) const {
  return findRecord(list, [id](const DaoData& dao) { return dao.daoid == id; });
}

const DaoXmlData* DaoDataLib::getSelDao(std::int32_t id) const {
  return findRecord(sellist, [id](const DaoXmlData& dao) { return dao.daoid == id; });
}

}  // namespace model
