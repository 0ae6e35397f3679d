/*
 * Shows the current stage's boss and turns taps on its buttons into a challenge, a sweep or a move
 * to the next stage. setBossInfoWin redraws the panel when the stage changes or another tab is
 * chosen, reading the chosen boss type from the shared WarState. It also brings back the wait
 * after a defeat, which tick counts down and showRest displays. A tap has to meet its list of
 * needs before a fight is started or a command is sent.
 */
#include "features/battle/boss_panel.h"

#include <algorithm>
#include <array>

#include "actions/steps.h"
#include "core/language.h"
#include "core/public_data.h"
#include "core/war_events.h"
#include "features/battle/commands.h"
#include "features/battle/portraits.h"
#include "ui/blocks/needs.h"

namespace battle {
namespace {

using actions::info;
using core::Language;
using ui::met;
using ui::need;

constexpr std::int32_t TICKET = 20100;
constexpr double REST = 120;  // seconds
constexpr double HEAD = 153;

// Finds the stage whose id lies the given distance after the current one, so stages are expected
// to have consecutive ids: with curfbid 12, stage(1) asks for 13. The result may be null, and
// callers test it.
const model::StageData* stage(double ahead = 0) {
  return model::FubenLib::getInstance().getStageById(info().curfbid + ahead);
}

// When no tries are left, the server takes a ticket from the bag; a toast warns the player of that.
bool mayTry() {
  // The bag is only looked at once the tries are used up, and the warning only appears if a ticket
  // is there. Nothing is taken from the bag here.
  if (triesLeft() > 0) return true;
  if (!met({ui::items(TICKET, 1, "qv_ac_83")})) return false;
  core::alertWindowQV(Language::getstr("qv_ac_550"));
  return true;
}

// The limit is exclusive: with sxfb at 40, stage 39 is open and stage 40 is not.
ui::Need stageOpen() {
  return need(info().curfbid < info().sxfb, "qv_ac_294");
}

ui::Need bossBeaten() {
  return need(info().fubenid != info().curfbid, "qv_ac_551");
}

// Fighting the boss takes a try, but that isn't counted before the rewards come, or those of a
// sweep.
bool hasTheLastTry(const std::shared_ptr<Fight>& fight) {
  // A null fight makes this false, and that keeps the next line from reading through the pointer.
  const bool uncounted = fight && (fight->win == Result::None || fight->winc == info().winc);
  // With 3 free tries, none bought and winc at 2, one try is left; if such a boss fight is still
  // uncounted, that try belongs to it and a sweep must not use it.
  return uncounted && fight->kind == FightKind::Boss && !fight->settled &&
         !fight->terms.takesTicket && triesLeft() == 1;
}

// Equal strength gives 35, and each percent above or below the boss moves that by three points:
// 1100 against 1000 gives about 65, 900 about 5. The clamp keeps it a percentage. An absent boss
// or one with no force gives 0, which also avoids dividing by zero.
std::int32_t winRate(const model::MonsterData* boss) {
  if (!boss || boss->force == 0) return 0;
  const double force = boss->force;
  return std::clamp(core::toInteger(35 + (info().zhanli - force) / force * 300), 0, 100);
}

}  // namespace

BossPanel::BossPanel(ui::Window& page, WarState& state, FightModes& modes, WarField& field)
    : Block(page), state_(state), modes_(modes), field_(field) {
  page.whenBuilt([this] { bind(); });
}

void BossPanel::bind() {
  owner_.setTexts({{"btn_nextfb", "qv_ac_596"},
                   {"btn_zaodang", "qv_ac_597"},
                   {"btn_buy", "qv_ac_169"},
                   {"btn_tiaozhan", "qv_ac_593"}});
  tabs_.button(1).setX(200);
  owner_.ui<ui::BrelNewButton>("btn_buy")->offsetx(18);  // the ingot lies on the button's left end
  owner_.ui("image_138")->setTouchable(false);
  auto& card = *owner_.ui<ui::BrelPanel>("panel_bossbg");
  BoosImg = &card.add<display::Image>();
  BoosImg->setName("BoosImg");
  BoosImg->moveTo(22, 25);
  const display::DisplayObject& tipBag = *owner_.ui("btn_jinnang");
  jnEffect = &card.add<ui::brelMovie>(100);
  jnEffect->images(resources::ResLib::getInstance().getTextures("effect", "jinnang_"));
  jnEffect->moveTo(tipBag.x(), tipBag.y());
  // The movie is placed where btn_jinnang stands, so it must not catch the taps meant for that
  // button.
  jnEffect->setTouchable(false);

  owner_.onTap("btn_tiaozhan", [this] { onTiaozhanClick(); });
  owner_.onTap("btn_zaodang", [this] { onZaodangClick(); });
  owner_.onTap("btn_nextfb", [this] { onNextFbClick(); });
  owner_.onTap("btn_jinnang", [this] { onJinNangClick(); });
  owner_.onTap("btn_buy", [] { core::openWindow("qvkuaisuwar", std::string("buy")); });
  owner_.addListener(tabs_.chosen, [this](std::size_t tab) {
    // Set before the redraw, which picks the boss by this value.
    state_.BoosTypa = tab == 0 ? WarState::NORMAL_BOSS : WarState::ELITE_BOSS;
    setBossInfoWin();
  });
  owner_.addListener(core::CHAGE_CUR_STAGE_ID, [this] { setBossInfoWin(); });
  owner_.addListener(core::SAODANG_UPDATE_NUM, [this] { onSaodangUpdateNum(); });
  owner_.addListener(owner_.ended, [this] { jnEffect->stop(); });
  // Comes last because it uses BoosImg and jnEffect, which are null until the lines above have
  // run.
  setBossInfoWin();
}

// A stage or a boss that the tables lack leaves its line empty.
void BossPanel::setBossInfoWin() {
  const model::StageData here = stage() ? *stage() : model::StageData{};
  const bool normal = state_.BoosTypa == WarState::NORMAL_BOSS;
  const auto* boss =
      model::FubenLib::getInstance().getMonster(normal ? here.bossPTId : here.bossJYId);
  state_.shenlv = winRate(boss);

  // While another war is on, the field is left as it is and only the panel's own lines change.
  if (!state_.isOtherWar()) field_.showCurrentStage();
  owner_.write("text_stageinfo",
               here.stagename + "（" + Language::getstr(normal ? "qv_ac_560" : "qv_ac_561") + "）");
  owner_.write("text_bossname", boss ? boss->name : "");
  owner_.write("text_shenglv",
               "（" + Language::getstr("qv_ac_562") + "：" + std::to_string(state_.shenlv) + "%)");
  owner_.write("text_nextneed", stage(1) ? Language::getstr("qv_ac_563", {{"lev", stage(1)->level}})
                                         : Language::getstr("qv_ac_564"));
  BoosImg->setTexture(monsterHead(here.monsterhead));
  BoosImg->resize(HEAD, HEAD);
  onSaodangUpdateNum();
  // A running countdown is kept, so changing tabs halfway doesn't restart it from the server's
  // older time. Only at zero is the wait worked out again.
  warBossLeftTime > 0 ? showRest() : rest(0);
}

void BossPanel::onSaodangUpdateNum() {
  owner_.write("text_bosstznum",
               Language::getstr("qv_ac_565") + "：" + std::to_string(triesLeft()));
  const Attempt attempt = Attempt::now();
  for (const char* id : {"btn_tiaozhan", "btn_zaodang"})
    owner_.ui<ui::BrelNewButton>(id)->actsOn(std::to_string(attempt.stage), attempt.takesTicket);
}

// Unlike a redraw, this replaces a running countdown too, counting timeAdd as time already waited.
void BossPanel::resume() {
  rest(model::JData::getInstance().timeAdd);
}

void BossPanel::rest(double away) {
  // With the server at 1000, the defeat at 970 and 20 seconds away, 50 have passed and 70 remain.
  // A defeat longer ago than REST gives a negative number, which showRest treats as no wait.
  const double since = double(core::snsdata::getInstance().ServerTime) - info().failtime + away;
  restingFor_ = info().failtime;
  warBossLeftTime = restedFor_ == restingFor_ ? 0 : core::toInteger(REST - since);
  showRest();
}

void BossPanel::tick() {
  if (warBossLeftTime <= 0) return;
  --warBossLeftTime;
  showRest();
}

void BossPanel::showRest() {
  const bool resting = warBossLeftTime > 0;
  // Remembers the defeat as waited out, so rest() gives 0 for it from now on. A new defeat has
  // another failtime and starts a new wait.
  if (!resting) restedFor_ = restingFor_;
  owner_.ui("text_bosscd")->setVisible(resting);
  owner_.write("text_bosscd", core::timeStrfen(warBossLeftTime));
  const bool advice = resting && state_.BoosTypa == WarState::NORMAL_BOSS && info().bosst == 2;
  owner_.ui("btn_jinnang")->setVisible(advice);
  jnEffect->setVisible(advice);
  advice&& owner_.visible() ? jnEffect->start() : jnEffect->stop();
}

void BossPanel::onTiaozhanClick() {
  const bool fighting =
      core::PublicData::getInstance().isWar || (state_.fight && state_.fight->BossWar);
  // mayTry stands last because it may show the ticket warning, which would mislead if another need
  // then stopped the challenge.
  if (met({stageOpen(), need(!fighting, "qv_ac_288"), need(warBossLeftTime <= 0, "qv_ac_549")}) &&
      mayTry())
    modes_.StarOtherWar(FightKind::Boss);
}

void BossPanel::onZaodangClick() {
  // Copies the pointers to both fights at the moment of the tap, but reads their state anew on
  // each call. That matters because the command gets this check as well and can ask it again
  // later.
  const auto tryIsFree = [fights = std::array{state_.fight, state_.shown}] {
    return std::ranges::none_of(fights, hasTheLastTry);
  };
  if (met({bossBeaten(), need(info().headUrl == "2" || info().vip >= 3, "qv_ac_552"),
           need(tryIsFree(), "qv_ac_288")}) &&
      mayTry() && met({stageOpen()}))
    ui_s_fuben_sweep_net(tryIsFree);
}

void BossPanel::onNextFbClick() {
  const model::StageData* next = stage(1);
  // The next stage is tested in a met() of its own: the second list reads next->level while it is
  // being built, before any need in it is judged.
  if (!met({need(next, "qv_ac_121")}) ||
      !met({need(info().level >= next->level, "qv_ac_87"), bossBeaten(), stageOpen()}))
    return;
  actions::Command("s_fuben_map")
      .with("fbid", next->id)
      .done([](const net::Reply& reply) {
        // The new stage id is stored before the second handler redraws the panel. This handler
        // touches only the player's data; the redraw needs whileLiving because the page may be
        // gone when the reply comes.
        actions::take(reply, "fbid", info().curfbid);
        if (info().level >= 5) core::send(model::GET_NEW_WAR_EFFCT_DATA);
      })
      .done(owner_.whileLiving([this] { setBossInfoWin(); }))
      .send();
}

void BossPanel::onJinNangClick() {
  core::openWindow("qvjinangwin", stage() ? stage()->bossPTId : std::string());
}

}  // namespace battle
