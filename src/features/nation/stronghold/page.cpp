/*
 * Keeps two things in step with the server: the player's own state in the siege and the page of
 * occupiers in sight. One list reply brings both; onList() always takes over the state but fills
 * the slots only if the page is still wanted. showStanding() derives buttons, pictures and
 * countdown from state_, and the end of the countdown asks for the list again, so the server
 * decides what comes next. Occupying and claiming change the state when their replies arrive. Once
 * the stronghold is decided, the page gives way to the map.
 */
#include <algorithm>
#include <array>
#include <map>

#include "actions/steps.h"
#include "core/language.h"
#include "display/scroller.h"
#include "features/nation/stronghold/commands.h"
#include "features/nation/stronghold/rules.h"
#include "features/nation/stronghold/slot.h"
#include "frame/window_table.h"
#include "net/command_watch.h"
#include "ui/blocks/confirm.h"
#include "ui/blocks/countdown.h"
#include "ui/blocks/hidden_until.h"
#include "ui/blocks/tab_set.h"

namespace nation::stronghold {
namespace {

using namespace std::chrono_literals;
using actions::info;
using core::Language;

// Positions are numbered through all the pages from 1 to 7 * 8 = 56.
constexpr std::int32_t PAGES = 7, SLOTS = 8;
// What the player must hold before the command is sent. The amount really taken off comes with the
// reply.
constexpr double GRAIN_TO_OCCUPY = 50000, GRAIN_TO_ATTACK = 25000;

// onList() casts the server's number straight to this, so Free must stay 0 and Defeated 4, with
// the others in this order between them.
enum class OwnState { Free, Occupying, RewardWaits, Resting, Defeated };

// The states that end with a countdown.
struct TimedState {
  OwnState state;
  const char* picture;
  double seconds;
  display::Rgb fill;
  int outline;
};
// Occupying and defeat last an hour, resting a minute. A state without a row here has no picture
// and no countdown.
constexpr TimedState TIMED_STATES[] = {
    {OwnState::Occupying, "img_gongzhan", 3600, 0xFFD800, 0xBB0000},
    {OwnState::Resting, "img_xiuzheng", 60, 0x1EFF00, 0x0D7648},
    {OwnState::Defeated, "img_jibai", 3600, 0xD0E6F1, 0x3B668B}};

ui::Need grain(double amount) {
  return ui::need(info().ty_grain >= amount, "qv_ty_lcbz");
}

// A contested stronghold: the player's own standing in the siege, and the occupiers' camps.
class QVTyJudianWindow final : public ui::GameNewWindow {
 public:
  QVTyJudianWindow() { loadUIXml(); }

  void setData(std::int32_t city) {
    cityId_ = city;
    write("title", Language::getstr(strongholdOf(city).titleKey));
    // The city has to be set before this, as the request reads cityId_.
    ui::hiddenUntil(
        *this, {.ask = [this] { askForList(); }, .givesUp = true, .toastKey = "qv_ty_no_news"});
  }

 private:
  void onInitUIComplete() override {
    setTexts({{"button_zhankuang", "qv_zhankuang"}});
    ui<ui::BrelPanel>("panel_top")
        ->add(std::make_unique<display::Image>(ui::picture("tyjudian", "qvjudianbg")), 1);
    ui<ui::BrelPanel>("time_backdrop")
        ->add<display::Image>(ui::picture("bigset", "QvBiguanbeijing"))
        .resize(733, 197);
    ui<ui::BrelNewText>("text_time")->setBold(true);

    onTap("btn_fanhui", [] { core::openPage("qvtymainwin"); });
    onTap("button_zhankuang", [this] {
      // The time and the holder keep their zeros, as the stronghold is still contested.
      core::openWindow("qvtyzhankuangwin", StatusRequest{cityId_, StatusRequest::CONTESTED});
    });
    onTap("btn_gongzhan", [this] { occupy(); });
    onTap("btn_lingqu", [this] { ui_ty_gzgift_net(cityId_); });
    onTap("btn_left", [this] { turnTo(curPage_ - 1); });
    onTap("btn_right", [this] { turnTo(curPage_ + 1); });

    // The tab number is cast to Filter, so the labels of filter_ must follow the order of its
    // values. The slots are filtered in place, without a new request.
    addListener(filter_.chosen, [this](std::size_t tab) {
      for (QVTyZLitemWin* slot : slots_) slot->setVisDis(static_cast<Filter>(tab));
    });
    addListener(UI_TY_GZLIST,
                [this](const net::Reply& reply, std::int32_t city, std::int32_t page) {
                  // This event also follows failures, so onList() checks the code itself. The two
                  // events below come only after a success.
                  if (city == cityId_) onList(reply, page);
                });
    addListener(UI_TY_GZ, [this](const net::Reply& reply, std::int32_t city) {
      if (city == cityId_) onOccupied(reply);
    });
    addListener(UI_TY_GZGIFT, [this](const net::Reply&, std::int32_t city) {
      if (city == cityId_) onClaimed();
    });
    addListener(ONATACKFN, [this](const core::Fields& occupier) { attack(occupier); });
    addListener(UP_DATA_ZLD, [this](const std::string& zld, std::int32_t city) {
      // A decided stronghold is no longer contested, whoever's reply brought the news, so this
      // page has nothing left to show.
      if (city == cityId_ && Degrees(zld).decided()) core::openPage("qvtymainwin");
    });
    left_.askAtEnd([this] { askForList(); }, 2s);
    setPage(1);
    showStanding();
  }

  // Creates the slots, which are null until then; turning a page and filling the slots both rely
  // on this having run.
  void reSetScalingWin() override {
    auto& paging = *ui<ui::BrelPanel>("paging");
    // The paging bar goes to the bottom first, because its y then serves as the height of the
    // scroller above it.
    paging.setY(scalingHeight - paging.area().height);
    camps_ = &ui<ui::BrelPanel>("scalingWin")
                  ->add<display::Scroller>(2 * QVTyZLitemWin::WIDTH, paging.y());
    for (std::size_t index = 0; index < slots_.size(); ++index) {
      slots_[index] = &camps_->content().add<QVTyZLitemWin>();
      // Two columns, filled row by row: index 5 stands in column 1 of row 2. The division must be
      // done in whole numbers before the cast.
      slots_[index]->moveTo(static_cast<double>(index % 2) * QVTyZLitemWin::WIDTH,
                            static_cast<double>(index / 2) * QVTyZLitemWin::HEIGHT);
    }
  }

  void askForList() const { ui_ty_gzlist_net(cityId_, curPage_); }

  void setPage(std::int32_t page) {
    curPage_ = page;
    write("text_page", std::to_string(page) + "/" + std::to_string(PAGES));
  }

  // Shows the new number at once and hides the camps until the answer is in. From page 2 to 3,
  // curPage_ is 3 while filledPage_ remains 2; a failure goes back to 2, and the camps reappear in
  // either case.
  void turnTo(std::int32_t page) {
    // Further taps are ignored while a page is on its way, and the range check makes the arrows do
    // nothing at either end.
    if (turningTo_ || page < 1 || page > PAGES) return;
    turningTo_ = page;
    setPage(page);
    camps_->setVisible(false);
    // setPage() must have run by now, since the request takes its page from curPage_.
    net::CommandWatch::run([this] { askForList(); }, whileLiving([this](bool succeeded) {
                             turningTo_.reset();
                             if (!succeeded) setPage(filledPage_);
                             camps_->setVisible(true);
                           }));
  }

  void onList(const net::Reply& reply, std::int32_t page) {
    if (reply.ret() != 0) return;
    state_ = static_cast<OwnState>(reply.integer("status"));
    mytime_ = reply.real("mytime");
    actions::take(reply, "lasttime", lasttime_);
    actions::take(reply, "winnum", winnum_);
    actions::take(reply, "killnum", killnum_);
    // The player's state does not depend on the page, so it is shown even if the list itself is
    // dropped below.
    showStanding();
    // While turning to 3, a reply for page 2 ends here. When no page is being turned, value_or()
    // yields the reply's own page and nothing is dropped.
    if (turningTo_.value_or(page) != page) return;  // a countdown has asked before he turned on
    setPage(page);  // an occupation may have turned to another one since
    fillSlots(reply);
  }

  void onOccupied(const net::Reply& reply) {
    state_ = OwnState::Occupying;
    // The position taken may lie on another page than the one in sight. The page is set before
    // fillSlots(), which works out the positions from it, and is kept within 1 to 7.
    if (reply.has("page")) setPage(std::clamp(reply.integer("page"), 1, PAGES));
    fillSlots(reply);
    showStanding();
  }

  // Updates the state and the count of occupations locally, without asking for the list again.
  void onClaimed() {
    state_ = OwnState::Free;
    ++winnum_;
    showStanding();
  }

  void fillSlots(const net::Reply& reply) {
    // A reply without a list leaves the known occupiers in place, and the slots are drawn from
    // them again.
    if (reply.has("list")) occupiers_.clear();
    for (const core::Fields& occupier : reply.list("list"))
      occupiers_[occupier.integer("pos")] = occupier;
    // From here on this is the page to return to if a later turn fails.
    filledPage_ = curPage_;
    camps_->setPosition({0, 0});
    // Starts one below the page's first position, as the loop adds one before it looks. On page 3
    // that is 16, so the slots show 17 to 24.
    std::int32_t position = (curPage_ - 1) * SLOTS;
    for (QVTyZLitemWin* slot : slots_) {
      const auto found = occupiers_.find(++position);
      // A position without an occupier is passed on as empty, which also clears what the slot
      // showed before.
      slot->setData(found == occupiers_.end() ? std::nullopt : std::optional(found->second));
    }
  }

  void showStanding() {
    write("text_zlnum", std::to_string(winnum_));
    write("text_jsnum", std::to_string(killnum_));
    ui("btn_gongzhan")->setVisible(state_ == OwnState::Free);
    ui("btn_lingqu")->setVisible(state_ == OwnState::RewardWaits);
    // Emptied first, because only two of the states write a text here.
    write("text_d_info", "");
    if (state_ == OwnState::RewardWaits) setTexts({{"text_d_info", "qv_ty_judianjianli"}});
    if (state_ == OwnState::Defeated) setTexts({{"text_d_info", "qv_ty_djsjsq"}});

    const auto timed = std::ranges::find(TIMED_STATES, state_, &TimedState::state);
    const bool counts = timed != std::end(TIMED_STATES);
    for (const TimedState& each : TIMED_STATES) ui(each.picture)->setVisible(each.state == state_);
    ui("text_time")->setVisible(counts);
    ui("time_backdrop")->setVisible(counts);
    // The same news again lets the countdown go on, or ask on after its end.
    const std::pair began(state_, state_ == OwnState::Resting ? lasttime_ : mytime_);
    // Resting counts from lasttime_, the other states from mytime_. The pair is stored and
    // compared in one step: the same state with the same start returns here, and a change in
    // either goes on to a new countdown. At the start both are Free and 0, so nothing is begun.
    if (std::exchange(counted_, began) == began) return;
    // Must stand before the lines below, since `timed` points past the table when the state has no
    // countdown.
    if (!counts) return left_.stop();
    ui<ui::BrelNewText>("text_time")->inColor(timed->fill);
    ui<ui::BrelNewText>("text_time")->outColor(timed->outline);
    left_.start(secondsLeft(timed->seconds, began.second), ui::Countdown::AtZero::Ends);
  }

  // The grain is looked up by a function and not beforehand, so the check uses the amount held
  // when it runs, not when the question was put.
  void occupy() {
    const std::string name = Language::getstr(strongholdOf(cityId_).nameKey);
    ui::confirm(*this, {.titleKey = "",
                        .text = Language::getstr("qv_ty_xhgz", {{"judian", name}}),
                        .okKey = "qv_queding",
                        .cancelKey = "qv_quxiao",
                        .needsAfterOk = [] { return std::vector{grain(GRAIN_TO_OCCUPY)}; },
                        .send = [this] { ui_ty_gz_net(cityId_); }});
  }

  void attack(const core::Fields& occupier) {
    // This leaves Free and Defeated as the states from which a player may attack.
    if (!ui::met({ui::need(state_ != OwnState::Resting, "qv_ty_bdxuzheng"),
                  ui::need(state_ != OwnState::Occupying, "qv_ty_bdgzzd"),
                  ui::need(state_ != OwnState::RewardWaits, "qv_ty_lqgzjlhgj")}))
      return;
    // The name was chosen by another player and goes into a text with markup, so its special
    // characters have to be escaped.
    const std::string name = core::escapeMarkup(occupier.text("username"));
    // The id is copied, since the occupier's data may be gone when the player answers. The grain
    // and killnum_ are read only at that moment and so are up to date.
    const auto send = [this, sid = occupier.text("sid")] {
      if (ui::met({grain(GRAIN_TO_ATTACK)})) ui_ty_gj_net(cityId_, sid, killnum_);
    };
    // The question can outlast the page; whileLiving() keeps the answer from reaching a page that
    // is gone.
    core::alertWindowTitle(Language::getstr("qv_ac_234"),
                           Language::getstr("qv_ty_xhwaruser", {{"user", name}}), whileLiving(send),
                           true, {}, Language::getstr("qv_queding"), Language::getstr("qv_quxiao"),
                           40);
  }

  ui::TabSet filter_{*this, "tabs", {"qv_qbbd", "qv_benguo", "qv_diguo"}};
  display::Scroller* camps_ = nullptr;
  std::array<QVTyZLitemWin*, SLOTS> slots_{};
  std::map<std::int32_t, core::Fields> occupiers_;  // by their positions

  std::int32_t cityId_ = 0;
  std::int32_t curPage_ = 1, filledPage_ = 1;  // they differ while a page is being turned
  // Set only while a page is on its way; it both bars a second turn and tells onList() which page
  // is wanted.
  std::optional<std::int32_t> turningTo_;

  OwnState state_ = OwnState::Free;
  double mytime_ = 0, lasttime_ = 0;
  std::int32_t winnum_ = 0, killnum_ = 0;
  ui::Countdown left_{*this, "text_time"};
  std::pair<OwnState, double> counted_;  // what it counts for, and since when
};

using namespace frame::steps;
const frame::Windows strongholdPageRows{[](frame::WindowTable& table) {
  table.page<QVTyJudianWindow>("qvtyjudianwin")
      .atlas("tyjudian")
      .once(add)
      .then(hidden, setData, name, add);
}};

}  // namespace
}  // namespace nation::stronghold
