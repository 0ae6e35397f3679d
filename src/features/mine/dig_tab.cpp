#include <algorithm>

#include "core/language.h"
#include "features/mine/cavern.h"
#include "features/mine/commands.h"
#include "features/mine/digs.h"
#include "features/mine/level_strip.h"
#include "features/mine/tabs.h"
#include "net/command_watch.h"
#include "ui/blocks/hidden_until.h"

namespace mine {
namespace {

using actions::info;
using namespace std::chrono_literals;

constexpr std::int32_t BOSS_TRIES = 3;

// The strip of levels, and below it the chosen one: its slots if it is open, or else its bosses.
class QVKuangdongWin final : public ui::GameNewWindow {
 public:
  QVKuangdongWin() {
    setVisible(false);
    info().hasBossInfo = false;
    timer_.stop();
    loadUIXml();
    onceMineIsKnown(*this, [this] {
      if (info().kuangIsOpenNum == 0) content = Content::Refused;  // chosen anew, it asks again
      strip_.layOut(*ui<ui::BrelPanel>("strip"));
    });
  }

 private:
  void onInitUIComplete() override {
    setTexts({{"btn_buy", "qv_ac_979"},
              {"btn_rules", "qv_ac_895"},
              {"text_own", "kuang_digging"},
              {"btn_boss_rules", "qv_ac_980"},
              {"btn_boss_rank", "qv_ac_981"},
              {"text_tries", "qv_ac_982"}});
    onTap("btn_buy", [] { core::openWindow("qvkuangbuytime"); });
    onTap("btn_rules", [] { core::openWindow("Kuangdongshuoming"); });
    onTap("btn_boss_rules", [] { core::openWindow("Kuangdongyaowangshm"); });
    onTap("btn_boss_rank", [this] { core::openWindow("qvkuangbossinfowin", bossInfo_); });

    addListener(CHOISE_KUANG, [this](const model::QVKuangdongData& level) { choose(level.lv); });
    addListener(UI_KUANG_LOGIN,
                [this](const net::Reply& reply, std::int32_t level) { answered(level, reply); });
    addListener(HAS_SELF_OWN, [this] { ui("own_marker")->setVisible(true); });
    addListener(HAS_STOP_KUANG, [this] { ui("own_marker")->setVisible(false); });
    addListener(core::STOP_WAR_PROCESS, [this] { timer_.stop(); });
    addListener(core::RESET_WAR_PROCESS, [this] { catchUp(); });
  }

  void reSetScalingWin() override {
    ui("text_note")->setY(ui("text_note")->y() - getup);
    const Cavern cavern{ui::picture("kuangdong", "qvkuangbg"), scalingHeight, scalingProportion};
    ui::BrelPanel& views = *ui<ui::BrelPanel>("views");
    slots_ = &views.add<QVKuangNoBoosItemWin>(cavern);
    bosses_ = &views.add<QVKuangBossItemWin>(cavern);
  }

  void remove_stage_handler() override { endWait(); }

  // Nothing can be known of a level beyond the next one, but it shows the tries of that one.
  void choose(std::int32_t level) {
    chosen_ = level;
    if (level > nextLevel() && info().hasBossInfo) return showLevel(false, {});
    beginWait();
    ui_kuang_login(std::min(level, nextLevel()));
  }

  void answered(std::int32_t level, const net::Reply& reply) {
    const bool open = reply.ret() == 0;
    takeOpening(level, open);
    if (reply.has("is")) info().kuangCanWa = digsNowhere(reply);
    if (level == nextLevel()) takeBossInfo(reply);

    if (level == chosen_)
      showLevel(open, reply);
    else if (chosen_ > nextLevel())
      showLevel(false, {});
    else
      ui_kuang_login(chosen_);  // dropped if that level's request is under way
  }

  static void takeOpening(std::int32_t level, bool open) {
    model::QVKuangdongData* record = model::QVKuangdongLib::getInstance().ofLevel(level);
    if (!record) return;
    record->isOpen = open;
    if (!open || level <= info().kuangIsOpenNum) return;
    info().kuangIsOpenNum = level;
    info().hasBossInfo = false;  // another level is the next one now
  }

  // "is" is the text "false", or else it names the player's slot.
  static bool digsNowhere(const net::Reply& reply) {
    return reply.object("is").integer("k_place") == 0;
  }

  void takeBossInfo(const net::Reply& reply) {
    bossInfo_ = reply;
    info().hasBossInfo = true;
    if (!reply.has("num")) return;
    info().kuangWarBoss = BOSS_TRIES - std::clamp(reply.integer("num"), 0, BOSS_TRIES);
    write("text_tries", core::Language::getstr("qv_ac_978", {{"num", info().kuangWarBoss}}));
  }

  void showLevel(bool open, const core::Fields& reply) {
    ui("own_marker")->setVisible(false);  // hidden until a tile finds the player's dig
    timer_.stop();
    if (open) {
      slots_->resetData(reply, chosen_);
      timer_.start();
    } else {
      bosses_->resetData(reply, chosen_);
    }
    slots_->setVisible(open);
    ui("slot_controls")->setVisible(open);
    ui("text_note")->setVisible(open);
    bosses_->setVisible(!open);
    ui("boss_controls")->setVisible(!open);
    endWait();
    if (!std::exchange(shown_, true)) show();
  }

  // The level in sight isn't the marked one any more: a tap would pay for the wrong place.
  void beginWait() {
    waiting_ = true;
    core::send(core::SHOW_BUSY);
    ui::rest(*this, {"views"}, true);
  }

  void endWait() {
    if (!std::exchange(waiting_, false)) return;
    core::send(core::HIDE_BUSY);
    ui::rest(*this, {"views"}, false);
  }

  // The digs went on while the player was in another application.
  void catchUp() {
    if (!shown_ || !slots_->visible()) return;
    slots_->upDataTime(model::JData::getInstance().timeAdd);
    timer_.start();
  }

  LevelStrip strip_{*this};
  platform::Timer& timer_ = every(1s, [this] { slots_->upDataTime(); });
  QVKuangNoBoosItemWin* slots_ = nullptr;
  QVKuangBossItemWin* bosses_ = nullptr;
  net::Reply bossInfo_;  // the last reply for the next closed level
  std::int32_t chosen_ = 0;
  bool waiting_ = false, shown_ = false;
};

}  // namespace

void onceMineIsKnown(ui::Window& window, std::function<void()> go) {
  if (info().kuangIsOpenNum != 0) return go();
  net::CommandWatch::run(ui_kuang_chk_end_net, window.whileLiving([go](bool) { go(); }));
}

std::unique_ptr<ui::GameNewWindow> digTab() {
  return std::make_unique<QVKuangdongWin>();
}

}  // namespace mine
