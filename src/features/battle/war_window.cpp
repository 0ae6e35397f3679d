/*
 * Joins the parts of the battle page and drives them by one timer. Each second `tick` moves the
 * field, the chat, the boss and the replay on, in that order, whether the page is visible or not,
 * so hiding it doesn't halt the fights. The box under the field shows the battle log or one of the
 * chats; changes go through `select`, because the button labels and the hint have to follow.
 * `show` and `hideui` switch the field between the frames' clock and the tick.
 */
#include "features/battle/war_window.h"

#include "actions/steps.h"
#include "core/home_events.h"
#include "core/language.h"
#include "core/public_data.h"
#include "core/war_events.h"
#include "frame/window_frame.h"
#include "ui/blocks/guide_overlay.h"

namespace battle {
namespace {

using namespace std::chrono_literals;
using actions::info;
using core::Language;
using ui::BrelNewButton;

// The four buttons under the log have other labels and actions in the chat view.
struct RowButton {
  const char *id, *fightLabel, *chatLabel;
  Channel channel;
  void (*inFightView)();
};
// The null action of the last button marks it as the switch between the two views, so its handler
// returns before it would read the channel.
constexpr RowButton ROW[] = {{"btn_kssj", "qv_ac_557", "qv_ac_553", Channel::World,
                              [] { core::openWindow("qvkuaisuwar", std::string("kuaisu")); }},
                             {"btn_gjbp", "qv_ac_558", "qv_ac_554", Channel::Guild,
                              [] { core::openWindow("qvguajishezhiwin"); }},
                             {"btn_fbgr", "qv_ac_559", "qv_ac_555", Channel::Private,
                              [] { core::openWindow("qvstagemap"); }},
                             {"btn_spekAll", "qv_ac_553", "qv_ac_556", Channel::Battle, nullptr}};

void closeDialogs() {
  frame::WindowFrame::getInstance().closeWhere(
      [](const frame::WindowFrame::Open& dialog) { return dialog.name != "qvleveupwin"; });
}

}  // namespace

QVWarWindowOld::QVWarWindowOld() {
  setVisible(false);
  coverCloses = false;
  loadUIXml();
}

void QVWarWindowOld::onInitUIComplete() {
  bindButtons();
  ZPImag = &ui<BrelNewButton>("btn_baoxiang")->add<ui::RedDot>(79, 0);
  ZPImag->follow(core::ZP_HAS_NO, [] { return info().hasZPNum == 1; }).setName("ZPImag");

  addListener(modes_.started, [](FightKind kind) {
    if (kind == FightKind::UseFight) closeDialogs();
  });
  addListener(core::OPEN_WAR, [this](const core::Fields& data) { onOpenWARFn(data); });
  addListener(core::SHOW_HINT_ZHANDOU_BTN, [this] { showHint(Hint::Challenge); });
  addListener(modes_.quickBattleOpened, [this] { showHint(Hint::QuickBattle); });
  addListener(core::GET_ONE_C_END, [this] { takeAverages(); });
  takeAverages();  // the offline report may have sent its event before this page was made

  // The handlers below keep a reference to this timer, so it must live as long as they do.
  // Stopping it halts the chat, the boss and the fights together, as `tick` moves them all.
  platform::Timer& actionTimer = every(1s, [this] { tick(); });
  addListener(core::STOP_WAR_PROCESS, [&] { actionTimer.stop(); });
  addListener(core::RESET_WAR_PROCESS, [this, &actionTimer] {
    actionTimer.stop();
    actionTimer.start();
    boss_.resume();
  });
}

void QVWarWindowOld::bindButtons() {
  // `ROW` has static storage, so the reference that each handler keeps to its button stays valid
  // after the loop.
  for (const RowButton& button : ROW)
    onTap(button.id, [this, &button] {
      if (!button.inFightView) {
        core::send(core::CLEAR_MSG_RED_IMAGE);
        return select(chat_.SpekChange() ? Channel::Battle : Channel::World);
      }
      // In the fight view the button's own action comes first, so a player without a guild still
      // gets the window of `btn_gjbp` there; the refusal below concerns the chat alone.
      if (!chat_.SpekChange()) return button.inFightView();
      if (button.channel == Channel::Guild && info().clanid == 0)
        return core::alertWindowQV(Language::getstr("qv_ac_548"));
      select(button.channel);
    });
  // `btn_kssj` has its row handler besides. This one only puts the hint away, whichever of the two
  // it is.
  for (const char* id : {"btn_kssj", "btn_tiaozhan"})
    onTap(*ui(id), [this] {
      if (!chat_.SpekChange()) showHint(Hint::None);  // behind the chat it waits to be seen
    });
  onTap("btn_baoxiang", [] { core::openWindow("qvzhuanpanwarwin"); });
  onTap("btn_Tongji", [this] { onChangeClick(); });
}

void QVWarWindowOld::reSetScalingWin() {
  ui::BrelPanel& root = *ui<ui::BrelPanel>("rootWin");
  // The black quad goes to place 1 next and pushes `scalingWin` up to 2, so it lies beneath the
  // page's content.
  root.put(*ui("scalingWin"), 1);
  // A narrow gap above the bottom bar would show pieces of two frames.
  root.add(std::make_unique<display::Quad>(root.area().width, root.area().height, 0), 1);
  ui<ui::BrelPanel>("panel_139")->hideBackground();
  chat_.build();
  select(Channel::Battle);
  lineUp_.clearOtherWarcher(false);
}

void QVWarWindowOld::remove_win() {
  field_.setWatched(false);
  // This flag outlives the entry, and would refuse the next entry's boss challenges.
  core::PublicData::getInstance().isWar = false;
}

void QVWarWindowOld::tick() {
  // Comes first because it plays the time that has already passed. A tween that the replay starts
  // in this tick would otherwise be advanced by time from before its start.
  field_.catchUp();
  chat_.tick();
  boss_.tick();
  replay_.onActionTimerTry();
}

void QVWarWindowOld::setData(const core::Fields& data) {
  selectBy(data);
  chat_.showchat();
}

void QVWarWindowOld::show() {
  field_.setWatched(true);
  lineUp_.reAddToStage();
  GameNewWindow::show();
  ZPImag->show(info().hasZPNum == 1);
  chat_.setInfoVise(true);
  boss_.setBossInfoWin();
  // Has to follow the call that makes the page visible, since `showHint` draws nothing on a hidden
  // page.
  showHint(hint_);
}

void QVWarWindowOld::hideui() {
  setVisible(false);
  field_.setWatched(false);
  chat_.setInfoVise(false);
  // Removes the overlay, as the page is no longer visible, but keeps `hint_` for the next `show`.
  showHint(hint_);
}

void QVWarWindowOld::select(Channel channel) {
  chat_.select(channel);
  for (const RowButton& button : ROW)
    setTexts({{button.id, chat_.SpekChange() ? button.chatLabel : button.fightLabel}});
  showHint(hint_);
}

void QVWarWindowOld::selectBy(const core::Fields& data) {
  const std::int32_t wanted = data.integer("infotypa");
  // A number outside 1 to 4 keeps the channel that is selected now.
  select(wanted >= 1 && wanted <= 4 ? static_cast<Channel>(wanted) : chat_.InfoTypa());
}

void QVWarWindowOld::onOpenWARFn(const core::Fields& data) {
  chat_.setPartner(data);
  selectBy(data);
  closeDialogs();
  chat_.reopenEntry();
}

void QVWarWindowOld::takeAverages() {
  state_.onceTime = info().onceTime;
  state_.onceCoin = info().onceCoin;
  state_.onceExp = info().onceExp;
  state_.onceLilian = info().onceLilian;
}

void QVWarWindowOld::onChangeClick() const {
  // Nine wins in ten fights give 0.9; without the cast, the integer division would give 0. Both
  // counters start at 1, so the rate starts at 1.0.
  const double winop = std::min(double(state_.fightWinNum) / state_.fightNum, 1.0);
  core::openWindow("qvwarzdinfowin", core::Fields(platform::Json{{"onetime", state_.onceTime},
                                                                 {"onecoin", state_.onceCoin},
                                                                 {"oneexp", state_.onceExp},
                                                                 {"onelilian", state_.onceLilian},
                                                                 {"winop", winop}}));
}

// The guide's overlay exists only while it is visible: a hint may wait for hours, and its moving
// arrow would keep the client drawing.
void QVWarWindowOld::showHint(Hint hint) {
  // Stored before the checks, so a hint that can't be seen now appears when `show` or `select`
  // calls this again.
  hint_ = hint;
  if (guide_) guide_->dispose();
  if (hint == Hint::None || !visible() || chat_.SpekChange()) return;
  auto guide = hint == Hint::Challenge
                   ? std::make_unique<ui::GuideOverlay>(*ui<BrelNewButton>("btn_tiaozhan"),
                                                        Language::getstr("qv_ac_594"))
                   : std::make_unique<ui::GuideOverlay>(
                         *ui<BrelNewButton>("btn_kssj"),
                         Language::getstr("qv_ac_591") + "\n" + Language::getstr("qv_ac_592"));
  guide->dims = hint == Hint::Challenge;
  guide->setName("guide");
  guide_ = display::Watch<ui::Component>(add(std::move(guide)));
}

namespace {

using namespace frame::steps;
// `setData` stands before `show`, so the channel is chosen by the time the page appears and the
// hint is placed for the right view.
const frame::Windows warWindowRows{[](frame::WindowTable& table) {
  table.page<QVWarAndroidWindowOld>("qvwarwindow")
      .kept(&QVWarWindowOld::hideui)
      .once(add)
      .then(setData, name, show, add);
}};

}  // namespace
}  // namespace battle
