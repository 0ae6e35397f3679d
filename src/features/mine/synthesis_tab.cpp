/*
 * Runs the forge: the player picks an ore in another window, may choose a gear position, and pays
 * with ore, meteoric iron and silver. The picked ore arrives by GET_SELECT_ITEM and goes to
 * load(), which redraws everything that depends on it. synthesise() checks the costs and sends the
 * request, and KUANG_HECHENG_END brings the result to showResult(), which calls load() again.
 */
#include "actions/steps.h"
#include "core/language.h"
#include "features/mine/commands.h"
#include "features/mine/tabs.h"
#include "ui/blocks/framed_picture.h"
#include "ui/blocks/item_cell.h"
#include "ui/blocks/needs.h"

namespace mine {
namespace {

using actions::info;
using core::Language;

constexpr std::int32_t POSITIONS = 9, VIP_TO_CHOOSE = 5;

std::int32_t held(double item) {
  return actions::getMe().packlib_new.getCountByItemid(item);
}

// Held against needed, as in "3/5".
std::string heldOf(double item, std::int32_t needed) {
  return std::to_string(held(item)) + "/" + std::to_string(needed);
}

// Makes a piece of gear of ore, meteoric iron and silver.
class QVKuangHechengWin final : public ui::GameNewWindow {
 public:
  QVKuangHechengWin() { loadUIXml(); }

 private:
  void onInitUIComplete() override {
    setTexts({{"text_vip", "kuang_viphecheng"},
              {"text_cost_label", "kuang_xiaohao"},
              {"text_heading", "kuang_suiji"},
              {"btn_hecheng", "kuang_hecheng"}});
    write("text_pick",
          Language::getstr("ronglian_dianji") + "\n" + Language::getstr("ronglian_xuanze"));
    for (std::int32_t position = 1; position <= POSITIONS; ++position) {
      onTap(button(position), [this, position] { choosePosition(position); });
      // Below VIP 5 the buttons take no taps, so point_ stays 0. The level is read once, when the
      // window is set up.
      button(position).setTouchable(info().vip >= VIP_TO_CHOOSE);
    }
    ui("position_mark")->setVisible(false);
    // The mark is placed over the chosen button and must not take its taps.
    ui("position_mark")->setTouchable(false);
    onTap("ore_slot", [] { core::openWindow("qvkuangxuanwin"); });
    onTap("btn_hecheng", [this] { synthesise(); });

    // An empty row clears the forge.
    addListener(GET_SELECT_ITEM, [this](const BagRow& ore) { load(ore ? ore->spdata : nullptr); });
    addListener(KUANG_HECHENG_END,
                [this](const BagRow& made, std::int32_t ore) { showResult(made, ore); });
    fillSlot("iron_icon", ui::picture("item", "10109"));
    load(nullptr);
  }

  // The forge keeps its size and stays in the middle; a low screen cuts off some of its picture.
  void reSetScalingWin() override {
    ui::BrelPanel& forge = *ui<ui::BrelPanel>("forge");
    forge.add(std::make_unique<display::Image>(ui::picture("kuangdong", "kuang_forge")), 0);
    forge.setY(-getup / 2);
  }

  ui::BrelNewButton& button(std::int32_t position) const {
    return *ui<ui::BrelNewButton>("position_" + std::to_string(position));
  }

  void choosePosition(std::int32_t chosen) {
    point_ = chosen;
    for (std::int32_t position = 1; position <= POSITIONS; ++position)
      button(position).bgColorBlack(position == chosen);
    ui("position_mark")->setX(button(chosen).x() - 4);
    ui("position_mark")->setVisible(true);
  }

  // The better the ore is for the player's mine level, the more of it is needed.
  std::int32_t needNum() const {
    // With a mine level of 50, ore of grade 50 or more needs 10 pieces, grade 45 to 49 needs 5,
    // and lower grades need 1. An ore must be loaded, since ore_ is read unchecked.
    if (ore_->grade >= curLev_) return 10;
    return ore_->grade >= curLev_ - 5 ? 5 : 1;
  }

  void fillSlot(std::string_view id, const display::Texture& picture) {
    ui::BrelPanel& slot = *ui<ui::BrelPanel>(id);
    slot.clear();
    if (picture) slot.add<display::Image>(picture).resize(slot.area().width, slot.area().height);
  }

  // Taken by value, so that showResult() can pass ore_ itself and have the counts drawn anew. With
  // null, the slot, the texts and the cost are emptied.
  void load(model::ItemLib::Definition ore) {
    ore_ = std::move(ore);
    fillSlot("ore_icon", ore_ ? ui::itemPicture(ore_.get()) : display::Texture());
    ui("text_pick")->setVisible(!ore_);
    write("text_ore", ore_ ? ore_->title : "");
    // The count is written only when more than one piece is needed.
    write("text_ore_count", ore_ && needNum() > 1 ? heldOf(ore_->id, needNum()) : "");
    write("text_iron_count", ore_ ? heldOf(METEOR_IRON, ore_->number1) : "");
    write("text_cost", std::to_string(ore_ ? ore_->number2 : 0));
    if (ore_)
      ui<ui::BrelNewText>("text_ore_count")->inColor(held(ore_->id) >= needNum() ? 0 : 0xFF0000);
  }

  void synthesise() const {
    // The ore is checked on its own first, because the list of needs below reads its costs through
    // ore_.
    if (!ui::met({ui::need(ore_ != nullptr, "qv_ac_465")})) return;
    // The comparison is strict: one free place must remain for the new piece.
    const bool hasRoom = actions::getMe().packlib_new.getPackEquipNumNew() < info().pack_max;
    if (ui::met({ui::silver(ore_->number2, "qv_ac_230"),
                 ui::items(METEOR_IRON, ore_->number1, "qv_ac_466"),
                 ui::items(ore_->id, needNum(), "qv_ac_467"), ui::need(hasRoom, "qv_ac_468")}))
      kd_hc(static_cast<std::int32_t>(ore_->id), point_);
  }

  // He may have chosen another ore since, which then stays.
  void showResult(const BagRow& made, std::int32_t ore) {
    // Without a made item nothing is reported, and the loaded ore stays as it was.
    if (!made) return;
    if (made->isHeroGear()) ui::openItemCard(made);
    core::alertWindowQV(Language::getstr("qv_ac_469"));
    // If the ore used is still loaded, the forge is emptied. Otherwise the present ore is loaded
    // again, which brings its counts up to date after the payment.
    load(ore_ && ore_->id == ore ? nullptr : ore_);
  }

  model::ItemLib::Definition ore_;
  std::int32_t point_ = 0;  // the position of the gear; 0 leaves it to the server
  // Fixed when the window is built, so needNum() gives the same answer for an ore as long as the
  // window lives.
  const std::int32_t curLev_ = info().minelv;
};

}  // namespace

std::unique_ptr<ui::GameNewWindow> synthesisTab() {
  return std::make_unique<QVKuangHechengWin>();
}

}  // namespace mine
