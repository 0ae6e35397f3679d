#include "actions/steps.h"
#include "core/home_events.h"
#include "core/language.h"
#include "features/welfare/commands.h"
#include "frame/window_table.h"
#include "model/rewards.h"
#include "ui/blocks/backdrop.h"
#include "ui/blocks/framed_picture.h"
#include "ui/blocks/row_list.h"
#include "ui/item_window.h"

namespace welfare {
namespace {

using actions::info;

// The entries of the gift's first tier, which reads "6|1200_coin,0,100000|pack,21100,10". Kinds
// that have no picture are left out.
std::vector<model::Reward> firstTier(const core::Fields& gift) {
  const platform::Json& tiers = gift.json("step");
  if (!tiers.is_array() || tiers.empty()) return {};
  std::vector<std::string> parts = core::splitToKeep(core::toText(tiers.front()), '_');
  parts.resize(2);
  std::vector<model::Reward> entries = model::readRewards(parts[1]);
  std::erase_if(entries, [](const model::Reward& entry) {
    return entry.kind != "coin" && entry.kind != "money" && !entry.isItem();
  });
  return entries;
}

class QVHdDaygiftitemnew final : public ui::GameItemWindow {
 public:
  QVHdDaygiftitemnew() {
    loadUIXml();
    icon_ = &ui<ui::BrelPanel>("item_bg")->add<ui::FramedPicture>(130, 130);
  }

  void setData(const model::Reward& entry) {
    const model::ItemLib& items = model::ItemLib::getInstance();
    icon_->show("AframeBox03", entry.isItem() ? ui::itemPicture(items.getItem(entry.id).get())
                               : entry.kind == "coin" ? ui::picture("nui_icon_coin")
                                                      : ui::picture("iconUIMoney"));
    write("name_text",
          entry.isItem() ? items.id2name(entry.id) : core::Language::getstr("info_" + entry.kind));
    write("num_text", std::to_string(entry.count));
  }

 private:
  ui::FramedPicture* icon_ = nullptr;
};

// Shows what is in the daily gift. It waits behind the busy cover for its picture and its data.
class QVHdDaygiftWin final : public ui::GameNewWindow {
 public:
  QVHdDaygiftWin() { loadUIXml(); }

  // The offline report hands the gift over under `info`; otherwise the server is asked.
  void setData(const core::Fields& data) {
    if (!data.json("info").is_object()) return ui_hd_daygift();
    const core::Fields gift = data.object("info");
    info().daypaynum = gift.integer("daypaynum");
    if (info().daypaynum >= info().vip) core::send(core::HIDE_DAY_GIFT_ICON);
    refresh(gift);
  }

 private:
  void onInitUIComplete() override {
    onTap("close_btn", [this] { hide(); });
    addListener(backdrop_.settled, [this] { showIfReady(); });
    addListener(UI_HD_DAY_GIFT, [this](const net::Reply& reply) {
      if (reply.ret() != 0) return hide();
      refresh(reply);
    });
  }

  void remove_stage_handler() override { endWait(); }

  void refresh(const core::Fields& gift) {
    entries_.show(firstTier(gift));
    filled_ = true;
    showIfReady();
  }

  void showIfReady() {
    if (!filled_ || backdrop_.pending()) return;
    endWait();
    show();
  }

  void endWait() {
    if (std::exchange(waiting_, false)) core::send(core::HIDE_BUSY);
  }

  ui::Backdrop backdrop_{*this, "item_list_bg", "daygift_bg", "png", ""};
  ui::RowList<QVHdDaygiftitemnew, model::Reward> entries_{*this, "list_bg", "daygift_none"};
  bool filled_ = false;
  bool waiting_ = true;  // the busy cover, which the window's row puts up, still shows
};

using namespace frame::steps;
const frame::Windows dailyGiftRows{[](frame::WindowTable& table) {
  table.reuse<QVHdDaygiftWin>("qvdaywin").once(add, hidden, busy).then(name, setData);
}};

}  // namespace
}  // namespace welfare
