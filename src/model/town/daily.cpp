/*
 * Fills the lists of daily tasks, point gifts and special gifts from one XML document, and writes
 * a gift's contents as text with item names from ItemLib. `init` empties the lists before it
 * reads, so pointers from an earlier `getTask` or `getGift` must not be kept across it or
 * `freedata`.
 */
#include "model/town/daily.h"

#include "core/language.h"
#include "model/columns.h"
#include "model/items.h"
#include "model/records.h"

namespace model {
namespace {

constexpr Column<DailyTaskData> DAILY_TASK[] = {
    {"id", &DailyTaskData::id},       {"type", &DailyTaskData::type},
    {"title", &DailyTaskData::title}, {"userlevel", &DailyTaskData::userlevel},
    {"count", &DailyTaskData::count}, {"point", &DailyTaskData::point},
};
constexpr Column<DailyGiftData> DAILY_GIFT[] = {{"id", &DailyGiftData::id},
                                                {"point", &DailyGiftData::point},
                                                {"userlevel", &DailyGiftData::userlevel},
                                                {"icon", &DailyGiftData::iconname}};
constexpr Column<SpecGiftData> SPECIAL_GIFT[] = {
    {"id", &SpecGiftData::id}, {"point", &SpecGiftData::point}, {"icon", &SpecGiftData::iconname}};
constexpr Column<GiftItem> GIFT_ITEM[] = {{"id", &GiftItem::itemid}, {"count", &GiftItem::count}};

// Serves both kinds of gift: they differ in their columns, but each has a `getitems` list that is
// read the same way.
template <class Gift, class Columns>
void readGifts(std::vector<Gift>& gifts, const Columns& columns,
               const std::vector<platform::XmlElement>& packs) {
  for (const platform::XmlElement& pack : packs) {
    // The reference holds only for this round, as the next `emplace_back` may move the whole list.
    Gift& gift = gifts.emplace_back();
    fillFromChildren(gift, columns, pack);
    fillList(gift.getitems, GIFT_ITEM, pack.all("getitems/item"));
  }
}

std::string lineOf(const GiftItem& item) {
  return ItemLib::getInstance().id2name(item.itemid) + " x" + std::to_string(item.count) + "\n";
}

}  // namespace

std::string DailyGiftData::getDesc() const {
  std::string text;
  // Entries with item id 0 get no line here, whereas the special gift's text writes one for every
  // entry.
  for (const GiftItem& item : getitems)
    if (item.itemid != 0) text += lineOf(item);
  return text;
}

std::string SpecGiftData::getDesc() const {
  std::string text = core::Language::getstr("dl_title_pack") + "\n\n";
  for (const GiftItem& item : getitems) text += lineOf(item);
  return text;
}

void DailyDataLib::init(platform::XmlElement root) {
  // The loops below only append, so a second call would otherwise double the lists.
  freedata();
  for (const platform::XmlElement& task : root.all("daily/task"))
    fillFromChildren(dailylist.emplace_back(), DAILY_TASK, task);
  readGifts(giftlist, DAILY_GIFT, root.all("giftpacks/pack"));
  readGifts(speclist, SPECIAL_GIFT, root.all("specpacks/pack"));
  const auto special = root.first("specpacks");
  // `freedata` leaves this number alone, so it is set here in either case; a document without
  // "specpacks" puts it back to 0.
  spectaskid = special ? core::toInteger(special->attribute("taskid").value_or("")) : 0;
}

void DailyDataLib::freedata() {
  dailylist.clear();
  giftlist.clear();
  speclist.clear();
}

const DailyTaskData* DailyDataLib::getTask(std::int32_t id) const {
  return findRecord(dailylist, [id](const DailyTaskData& task) { return task.id == id; });
}

const DailyGiftData* DailyDataLib::getGift(std::int32_t id) const {
  return findRecord(giftlist, [id](const DailyGiftData& gift) { return gift.id == id; });
}

}  // namespace model
