/*
 * Shows the packs of a sale with their rewards and remaining stock. The window starts with an
 * empty list and asks the server through `hiddenUntil`; the reply comes back as
 * `UI_7_DAY_QIANGGOU`, and `refresh` turns it into `SalePack` records, which the row list hands to
 * its rows.
 */
#include "core/language.h"
#include "features/activities/commands.h"
#include "features/activities/shared/activity_dialog.h"
#include "features/activities/shared/reward_row.h"
#include "frame/window_table.h"
#include "ui/blocks/hidden_until.h"
#include "ui/blocks/row_list.h"
#include "ui/blocks/single_line.h"

namespace activities {
namespace {

using core::Language;

struct SalePack {
  std::vector<model::Reward> rewards;
  double amount;
  std::int32_t stock;
};

// An entry is an array of rewards as text, amount and stock, in this order. Shorter entries are
// skipped and further elements ignored; anything but an array gives an empty list.
std::vector<SalePack> readSalePacks(const platform::Json& entries) {
  std::vector<SalePack> packs;
  if (!entries.is_array()) return packs;
  for (const platform::Json& entry : entries)
    if (entry.is_array() && entry.size() >= 3)
      packs.push_back({model::readRewards(core::toText(entry[0])), core::toReal(entry[1]),
                       core::toInteger(entry[2])});
  return packs;
}

// The number is told only from 10 up: 12 gives "qv_ac_859" with ":12", 9 gives "qv_ac_860" without
// a number, and 0 or less gives "qv_ac_861".
std::string stockLine(std::int32_t stock) {
  if (stock >= 10) return Language::getstr("qv_ac_859") + ":" + std::to_string(stock);
  return Language::getstr(stock > 0 ? "qv_ac_860" : "qv_ac_861");
}

class QVQianggouItemWin final : public RewardRow {
 public:
  QVQianggouItemWin() : RewardRow(50, 160) { stock_.setBold(true); }

  void setData(const SalePack& pack) {
    fill(Language::getstr("qv_ac_857", {{"num", pack.amount}}), pack.rewards);
    stock_.setText(stockLine(pack.stock));
  }

 private:
  ui::BrelNewText& stock_ =
      ui::addSingleLine(dynamicBg(), {600, 10, 246, 64}, 28, 0xFF0000, "", display::HAlign::Right);
};

// The packs of the flash sale and their stock. They come with a recharge, so none is bought here.
class QV7DayQianggouWinEx final : public ActivityDialog {
 public:
  // `onInitUIComplete` uses `packs_`, which exists by the time this body runs. A base constructor
  // could reach neither the list nor the override.
  QV7DayQianggouWinEx() : ActivityDialog({"Atitle_qianggou"}) { loadUIXml(); }

 private:
  void onInitUIComplete() override {
    scene("activity_sale");
    setTexts({{"time_static_text", "qv_ac_1323"}, {"info_text", "qv_ac_1324"}});
    packs_.show({});  // shows the words for an empty list, in case the server refuses
    ui::hiddenUntil(*this, UI_7_DAY_QIANGGOU, [this](const net::Reply& reply) { refresh(reply); },
                    {.ask = ui_s_7_day_qianggou_net});
  }

  void refresh(const net::Reply& reply) {
    write("time_text",
          period(reply.real("startTime"), reply.real("endTime"), core::getDayFromDateHdEx));
    packs_.show(readSalePacks(reply.json("data")));
  }

  ui::RowList<QVQianggouItemWin, SalePack> packs_{*this, "item_list_bg", "hd_wulibao", {.gap = 20}};
};

using namespace frame::steps;
const frame::Windows flashSaleRows{[](frame::WindowTable& table) {
  table.reuse<QV7DayQianggouWinEx>("qv7dayqianggou").once(add).then(name);
}};

}  // namespace
}  // namespace activities
