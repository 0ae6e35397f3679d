#include <algorithm>
#include <array>
#include <utility>

#include "actions/steps.h"
#include "core/language.h"
#include "features/equipment/shared/pieces.h"
#include "features/smithy/commands.h"
#include "features/smithy/tabs.h"
#include "model/guide_flags.h"
#include "ui/blocks/backdrop.h"
#include "ui/blocks/confirm.h"
#include "ui/blocks/pack_icon.h"
#include "ui/blocks/pointing_hand.h"

namespace smithy {
namespace {

using core::Language;
using namespace std::chrono_literals;

constexpr const char *FILL_GUIDE = "ronglian_1", *SMELT_GUIDE = "ronglian_2";

// The melting, in ticks: the pieces shrink, then also fade, then go; the table is filled last.
constexpr auto MELT_TICK = 50ms;
constexpr int FADE_AFTER = 10, CLEAR_AT = 16, REFILL_AT = 20;
constexpr double SHRINK_STEP = 0.05, FADE_STEP = 0.15;

// The cauldron, and the table of six slots around its mouth.
class QVRonglianWinEx final : public SmithyTab {
 public:
  QVRonglianWinEx() { loadUIXml(); }

 private:
  struct Slot {
    ui::BrelNewButton* button = nullptr;
    ui::IconQVpackitem* icon = nullptr;
    Row piece;  // null while the slot is empty
  };

  void onInitUIComplete() override {
    setTexts({{"btn_7", "qv_ac_504"},
              {"btn_8", "qv_ac_505"},
              {"btn_9", "qv_ac_506"},
              {"btn_10", "qv_ac_507"},
              {"text_hint", "qv_ac_509"}});
    for (std::size_t place = 0; place < slots_.size(); ++place)
      bindSlot(slots_[place], "btn_" + std::to_string(place + 1));
    onTap("btn_7", unlessBusy([] { core::openWindow("qvzbdazaowin"); }));
    onTap("btn_8", unlessBusy([this] { askToSmelt(); }));
    onTap("btn_9", unlessBusy([this] { autoFill(); }));
    onTap("btn_10", unlessBusy([] { core::openWindow("qvduihuanyt"); }));

    addListener(QUE_REN_ZB_RL, [this](const std::vector<Row>& chosen) { putChosen(chosen); });
    addListener(UPDATE_RONGLIAN_VALUE, [this] { showValue(); });
    addListener(UI_ZB_RL, [this](const Smelted& smelted) { takeResult(smelted); });
    addListener(equipment::UPDATE_DIANHUA_BAOSHI, [this] {
      for (Slot& slot : slots_)
        if (slot.piece) draw(slot);
    });
    afterReplies([this] { clearUnfit(); });
    melting_ = &every(MELT_TICK, [this] { melt(); });
    melting_->stop();
    showValue();
    tableChanged();
  }

  void reSetScalingWin() override {
    for (const char* id : {"panel_20", "btn_7", "btn_8", "btn_9", "btn_10", "text_hint"})
      fitControl(id);
    fitTop("text_ronlianzhi");
    ui("text_ronlianzhi")->setScale(shrinkage());
    fitPainting("panel_forge");
    if (model::JuqingLib::canJuqing(FILL_GUIDE)) pointAt("btn_9");
  }

  void remove_stage_handler() override { clearTable(); }

  std::function<void()> unlessBusy(std::function<void()> act) {
    return [this, act = std::move(act)] {
      if (!busy_) act();
    };
  }

  // The slot's pivot is its centre, so that it melts into itself.
  void bindSlot(Slot& slot, const std::string& id) {
    ui::BrelNewButton& button = *ui<ui::BrelNewButton>(id);
    const double half = button.width() / 2;
    button.text(Language::getstr("qv_ac_502") + "\n" + Language::getstr("qv_ac_503"));
    button.setPivot(half, half);
    button.moveTo(button.x() + half, button.y() + half);
    slot.button = &button;
    onTap(button, unlessBusy([this, &slot] { tapSlot(slot); }));
  }

  void showValue() {
    write("text_ronlianzhi",
          Language::getstr("qv_ac_508") + ":" + core::toText(actions::info().ronglian));
  }

  void pointAt(std::string_view button) {
    if (!hand_) {
      hand_ = &ui<ui::BrelPanel>("scalingWin")->add<ui::PointingHand>();
    }
    hand_->pointAt(*ui(button));
  }

  // The table

  std::int32_t emptySlots() const { return std::ranges::count(slots_, nullptr, &Slot::piece); }

  // Into the first empty slot, unless there is none or the piece lies on the table already. Its
  // mark keeps it out of the choice list until it is taken off.
  void putOnTable(const Row& piece) {
    const auto holdsIt = [&](const Slot& slot) {
      return slot.piece && slot.piece->id == piece->id;
    };
    const auto slot = std::ranges::find(slots_, nullptr, &Slot::piece);
    if (slot == slots_.end() || std::ranges::any_of(slots_, holdsIt)) return;

    piece->is_xuanzhong = true;
    slot->piece = piece;
    slot->button->setFontVis(false);
    draw(*slot);
  }

  static void draw(Slot& slot) {
    const double side = slot.button->extent().width;
    if (slot.icon) slot.icon->dispose();
    slot.icon =
        &slot.button->add<ui::IconQVpackitem>(ui::IconQVpackitem::GLOWING_SHIFTED, side, side);
    slot.icon->setData(slot.piece);
    slot.icon->setName("piece_" + std::to_string(slot.piece->id));
    slot.icon->setTouchable(false);
  }

  static void takeOff(Slot& slot) {
    if (!slot.piece) return;
    std::exchange(slot.piece, nullptr)->is_xuanzhong = false;
    std::exchange(slot.icon, nullptr)->dispose();
    slot.button->setFontVis(true);
  }

  void clearTable() {
    for (Slot& slot : slots_) takeOff(slot);
  }

  // An earlier command may sell, lock or put on what lies here, or smelt it: after a late reply the
  // table has been filled with the same pieces again.
  void clearUnfit() {
    if (busy_) return;
    for (Slot& slot : slots_)
      if (slot.piece && !(equipment::isOwned(slot.piece) && equipment::isForSale(*slot.piece)))
        takeOff(slot);
    tableChanged();
  }

  // As the command takes them: each followed by a comma.
  std::string idsOnTable() const {
    std::string ids;
    for (const Slot& slot : slots_)
      if (slot.piece) ids += std::to_string(slot.piece->id) + ",";
    return ids;
  }

  // The table also fills itself, and an impatient finger mustn't smelt what nobody has chosen.
  void tableChanged() { ui<ui::BrelNewButton>("btn_8")->actsOn(idsOnTable()); }

  void tapSlot(Slot& slot) {
    if (!slot.piece) return offerChoice();
    takeOff(slot);
    tableChanged();
  }

  // The other pickers have cleared the marks of the pieces that they list.
  void offerChoice() const {
    for (const Slot& slot : slots_)
      if (slot.piece) slot.piece->is_xuanzhong = true;
    core::openWindow("qvronglianxuanzb", emptySlots());
  }

  void putChosen(const std::vector<Row>& chosen) {
    for (const Row& piece : chosen)
      if (piece) putOnTable(piece);
    clearUnfit();
  }

  void autoFill() {
    std::vector<Row> spare = bagRowsWhere(equipment::isForSale);
    std::ranges::stable_sort(spare, {}, &model::PackItemDataQV::pinzhi);
    const std::int32_t emptyBefore = emptySlots();
    for (const Row& piece : spare) putOnTable(piece);
    tableChanged();

    if (emptySlots() < emptyBefore && model::JuqingLib::canJuqing(FILL_GUIDE)) {
      model::JuqingLib::saveClientData(FILL_GUIDE);
      pointAt("btn_8");
    }
  }

  // The smelt

  void askToSmelt() {
    if (!model::JuqingLib::canJuqing(FILL_GUIDE) && model::JuqingLib::canJuqing(SMELT_GUIDE)) {
      if (hand_) std::exchange(hand_, nullptr)->dispose();
      model::JuqingLib::saveClientData(SMELT_GUIDE);
    }

    const std::string ids = idsOnTable();
    if (!ui::met({ui::need(!ids.empty(), "qv_ac_501")})) return;
    const auto enhanced = [](const Slot& slot) { return slot.piece && slot.piece->sxv > 0; };
    if (std::ranges::none_of(slots_, enhanced)) return smelt(ids);
    ui::confirm(
        *this,
        {.titleKey = "qv_ac_225",
         .text = [this, ids] { return ids == idsOnTable() ? Language::getstr("qv_ac_226") : ""; },
         .send = [this, ids] { smelt(ids); }});
  }

  void smelt(const std::string& ids) {
    ui_zb_rl_net(ids);
    result_.reset();
    busy_ = true;
    ticks_ = 0;
    melting_->start();
  }

  void melt() {
    ++ticks_;
    if (ticks_ < CLEAR_AT) {
      shrinkPieces();
    } else if (ticks_ == CLEAR_AT) {
      for (const Slot& slot : slots_) {
        slot.button->setScale(1);
        slot.button->setAlpha(1);
      }
      clearTable();
      busy_ = false;
      showResult();
    } else if (ticks_ == REFILL_AT) {
      melting_->stop();
      autoFill();
    }
  }

  void shrinkPieces() {
    for (const Slot& slot : slots_) {
      if (!slot.piece) continue;
      slot.button->setScale(1 - SHRINK_STEP * ticks_);
      slot.button->setAlpha(1 - FADE_STEP * std::max(ticks_ - FADE_AFTER, 0));
    }
  }

  void takeResult(const Smelted& smelted) {
    result_ = smelted.msgdata;
    write("text_ronlianzhi",
          Language::getstr("qv_ac_227") + core::toText(actions::info().ronglian));
    if (busy_) return;
    clearUnfit();
    if (ticks_ == REFILL_AT) autoFill();
    showResult();
  }

  void showResult() {
    const auto lines = std::exchange(result_, std::nullopt);
    if (!lines) return;
    for (const core::Toast& line : *lines) core::alertWindowQV(line.info_msg, line.colortype);
    core::send(actions::PACK_ITEM_CHANGE, {});
  }

  std::array<Slot, 6> slots_;
  bool busy_ = false;  // true from the sending until the table is cleared
  int ticks_ = 0;
  platform::Timer* melting_ = nullptr;
  std::optional<std::vector<core::Toast>> result_;  // waits here until the pieces have melted
  ui::PointingHand* hand_ = nullptr;
  ui::Backdrop forge_{*this, "panel_forge", "ronglianbg", "jpg"};
  ui::Backdrop cauldron_{*this, "panel_20", "ronglianbg0", "png"};
};

}  // namespace

std::unique_ptr<ui::GameNewWindow> smeltingTab() {
  return std::make_unique<QVRonglianWinEx>();
}

}  // namespace smithy
