/*
 * Shows one slot and the single action that fits it: dig, stop or seize. setData() derives the
 * mode from the slot's record, and the mode then decides the labels, the values and what act()
 * checks and sends. The window closes on the server's answer for this slot, on the start of the
 * boss fight event, or when the player's own dig runs out.
 */
#include "actions/fights.h"
#include "core/language.h"
#include "features/mine/commands.h"
#include "features/mine/digs.h"
#include "frame/window_table.h"
#include "ui/blocks/countdown.h"
#include "ui/blocks/titled_dialog.h"

namespace mine {
namespace {

using actions::info;
using core::Language;

constexpr std::int32_t SEIZURES_A_DAY = 10;

// One slot: the player digs there, seizes it from another, or stops his own dig.
class QVWakuangStarWin final : public ui::TitledDialog {
 public:
  QVWakuangStarWin() : TitledDialog("Atitle_kuangdianxinxi") { loadUIXml(); }

  void setData(const SlotView& view) {
    // The slot, the mode and the time are stored first because refresh() reads all three. ore_
    // must exist by now too, so onInitUIComplete() has to have run.
    slot_ = view.slot;
    mode_ = modeFor(view.record);
    allLeftTime_ = info().wakuangCurHas;
    ore_->setTexture(ui::picture("item", slot_.rich() ? "13115" : "13114"));
    ui<ui::BrelPanel>("ore_frame")->setBG(slot_.rich() ? "AframeBox07" : "AframeBox06");
    ui<ui::BrelPanel>("ore_frame")->refurbishSize();
    write("text_slot", Language::getstr("qv_ac_535", {{"num", slot_.indx}}));
    // The mode is asked, not the record, since a dig that has ended may still carry its digger's
    // name.
    write("text_name",
          mode_ == Mode::Dig ? Language::getstr("qv_ac_523") : view.record.text("uname"));
    refresh();
  }

 private:
  enum class Mode { Dig, Stop, Seize };

  void onInitUIComplete() override {
    ore_ = &ui<ui::BrelPanel>("ore")->add<display::Image>(ui::picture("item", "13114"));
    ore_->resize(154, 154);
    onTap("btn_act", [this] { act(); });
    // The slot is compared because this window is reused and may show another slot by the time an
    // answer comes. A refused dig leaves the window open; an answer to a stop closes it whatever
    // its result.
    addListener(UI_KUANG_WA, [this](const net::Reply& reply, Slot slot) {
      if (reply.ret() == 0 && slot == slot_) hide();
    });
    addListener(UI_KUANG_STOP, [this](const net::Reply&, Slot slot) {
      if (slot == slot_) hide();
    });
    addListener(core::STAR_WAR_WITH_KUANG, [this] { hide(); });
    addListener(thisDig_.ended, [this] { endDig(); });
  }

  // A slot's record doesn't know of the hours that its digger has bought since he began.
  static Mode modeFor(const core::Fields& record) {
    if (!record.has("sid")) return Mode::Dig;
    // The player's own fields count only while wakuangstar is not 0. Otherwise even his own record
    // is judged by the times it carries.
    const bool running = isOwn(record) && info().wakuangstar != 0;
    // A record whose time is over makes the slot free to dig.
    if ((running ? ownSecondsLeft() : recordedSecondsLeft(record)) <= 0) return Mode::Dig;
    return isOwn(record) ? Mode::Stop : Mode::Seize;
  }

  std::int32_t price() const { return slot_.rich() ? 30000 : 25000; }

  void refresh() {
    // Both countdowns write into value_1 and value_2, which the other modes fill with fixed text,
    // so they are stopped before anything is written.
    thisDig_.stop();
    today_.stop();
    if (mode_ == Mode::Stop) {
      showLabels("qv_ac_542", Language::getstr("qv_ac_543") + ":", "qv_ac_544");
      // This dig can end before today's time does: with wakuangHas and wakuangCurHas both 18000,
      // it has 18000 - (18000 - 14400) = 14400 seconds left.
      thisDig_.start(ownSecondsLeft());
      today_.start(allLeftTime_);
      return;
    }
    if (mode_ == Mode::Seize) {
      showLabels("qv_ac_536", Language::getstr("qv_ac_537"), "qv_ac_538");
      write("value_1", std::to_string(SEIZURES_A_DAY - info().wakuangqd));
    } else {
      showLabels("qv_ac_539", Language::getstr("qv_ac_540"), "qv_ac_541");
      write("value_1", core::timeStr(allLeftTime_));
    }
    write("value_2", std::to_string(price()));
  }

  void showLabels(std::string_view firstKey, const std::string& second,
                  std::string_view buttonKey) {
    write("label_1", Language::getstr(firstKey) + ":");
    write("label_2", second);
    setTexts({{"btn_act", buttonKey}});
  }

  void act() const {
    // Stopping costs nothing and needs no checks.
    if (mode_ == Mode::Stop) return ui_kuang_stopnet(slot_);
    // Seizing has two conditions of its own and then must meet those of an ordinary dig as well.
    if (mode_ == Mode::Seize &&
        !ui::met(
            {actions::noFightRuns(), ui::need(info().wakuangqd < SEIZURES_A_DAY, "qv_ac_534")}))
      return;
    if (ui::met({ui::need(info().kuangCanWa, "qv_ac_532"), ui::silver(price(), "qv_ac_230"),
                 ui::need(allLeftTime_ > 0, "qv_ac_533")}))
      ui_kuang_wanet(slot_);
  }

  void endDig() {
    // The same steps as when a tile's time runs out: the player is freed first, then the event
    // tells the listeners.
    info().kuangCanWa = true;
    core::send(HAS_STOP_KUANG, slot_);
    hide();
  }

  ui::Countdown thisDig_{*this, "value_1"}, today_{*this, "value_2"};
  display::Image* ore_ = nullptr;
  Slot slot_;
  Mode mode_ = Mode::Dig;
  double allLeftTime_ = 0;  // today's mining time when the window opened
};

using namespace frame::steps;
const frame::Windows slotRows{[](frame::WindowTable& table) {
  table.reuse<QVWakuangStarWin>("qvwakuangstarwin").once(add).then(name, setData, show);
}};

}  // namespace
}  // namespace mine
