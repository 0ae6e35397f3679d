/*
 * Shows either the player's team, with its seats, strongest name and level countdown, or the
 * garden. Events and setData lead to showMembers or showCamp(false). showMembers takes the list
 * from the team model, seats the members, and starts two countdowns on one number, which the
 * functions at the top turn into the level and the time to the next. The rows' own records serve
 * as the memory for the seating.
 */
#include <algorithm>
#include <cmath>

#include "actions/steps.h"
#include "core/language.h"
#include "core/snsdata.h"
#include "features/team/commands.h"
#include "features/team/member_row.h"
#include "frame/window_table.h"
#include "model/team.h"
#include "ui/blocks/backdrop.h"
#include "ui/blocks/countdown.h"
#include "ui/blocks/row_list.h"

namespace team {
namespace {

constexpr const char* PAGE_ATLAS = "qvzuduibg";
constexpr std::size_t SEATS = 3;
constexpr int HIGHEST_LEVEL = 5;
constexpr double SECONDS_A_LEVEL = 86'400;

// The header counts the seconds until the team is six days old: then its last countdown ends.
double levelsAhead(double seconds) {
  // A full day left still belongs to the level already reached, hence the ceil less one: 86,400
  // seconds give 0 levels ahead, 86,401 give 1. The lower bound holds the result at 0 once the
  // time has run out.
  return std::max(std::ceil(seconds / SECONDS_A_LEVEL) - 1, 0.0);
}

// With 302,400 seconds left, three and a half days, 3 levels are ahead and the team is at level 2.
std::string levelReached(double seconds) {
  return "Lv." + core::toText(HIGHEST_LEVEL - levelsAhead(seconds));
}

// Takes off the whole days that belong to later levels: 302,400 seconds less 3 times 86,400 leaves
// 43,200, which is twelve hours.
std::string untilNextLevel(double seconds) {
  return "(" + core::Language::getstr("qv_ac_1123") + ":" +
         core::timeStr(seconds - levelsAhead(seconds) * SECONDS_A_LEVEL) + ")";
}

std::string strongestOf(const Rows& members) {
  std::string name;
  double power = 0;
  for (const core::Fields& member : members) {
    // The bar starts at 0, so members without power are passed over and the name stays empty if
    // nobody has any.
    if (member.real("zdl") <= power) continue;
    power = std::trunc(member.real("zdl"));
    name = member.text("username");
  }
  return name;
}

// The team's age in seconds, counted from the last member who has a time.
double ageOf(const Rows& members) {
  const double now = core::snsdata::getInstance().ServerTime;
  // Starting from now gives a team without times the age 0. A time ahead of the server's clock
  // ends at 0 too, so the countdown never gets more than six days.
  double since = now;
  for (const core::Fields& member : members)
    if (member.real("addtime") != 0) since = member.real("addtime");
  return since < now ? now - since : 0;
}

// The team around its camp fire, or the peach garden while the player has none.
class Qvzuduiwin final : public ui::GameNewWindow {
 public:
  Qvzuduiwin() { loadUIXml(); }

  void setData(std::int32_t type) {
    if (type == 0 || type == 1)
      showMembers();
    else
      showCamp(false);
  }

 private:
  void onInitUIComplete() override {
    ui<ui::BrelPanel>("garden")->add<display::Image>(ui::picture(PAGE_ATLAS, "qvzuduibg"));
    ui<ui::BrelPanel>("title")->add<display::Image>(ui::picture(PAGE_ATLAS, "qvzuiduiAtitle"));
    ownFace_ = &ui::addFace(*this, "head_bg");
    setTexts({{"textarea_10", "zd_duiwudengji"},
              {"textarea_14", "zd_zuigaozhanli"},
              {"btn_chakan", "zd_shangzhenqueren"},
              {"btn_qiuzu", "zd_qiuzuxinxi"},
              {"btn_liuyan", "zd_liuyanban"},
              {"btn_zuduiguize", "zd_zuduiguize"},
              {"btn_pipei", "zd_kaishipipei"}});
    onTap("btn_chakan", team_showsz);
    onTap("btn_qiuzu", [] { core::openWindow("qiuzuxinxi"); });
    onTap("btn_liuyan", [] { core::openWindow("liuyanban"); });
    onTap("btn_zuduiguize", [] { core::openWindow("zuduiguize"); });
    onTap("btn_pipei", [] { core::openWindow("zuduipipei"); });

    addListener(TEAM_SHOW_TEAM_CREATE_NEW, [this] { showMembers(); });
    addListener(TEAM_SHOW_TEAM_LIST, [this] { showMembers(); });
    addListener(TEAM_DELETE, [this] { showCamp(false); });
    addListener(TEAM_SHOW_SYSTEM_LIST, [this] { showCamp(false); });
    addListener(TEAM_SHOW_TEAM_CLOSE, [this] { hideEx(); });

    model::TeamLibQV::getInstance().is_zudui_ui_open = true;
    // The garden stands until setData or an event brings a team.
    showCamp(false);
  }

  void remove_stage_handler() override { model::TeamLibQV::getInstance().is_zudui_ui_open = false; }

  // The three rows keep their height on a low screen, which cuts off the pictures' sky instead.
  void reSetScalingWin() override {
    ui("scalingWin")->setHeight(scalingoldHeight);
    for (const char* id : {"camp", "panel_wu", "scalingWin"}) ui(id)->setY(ui(id)->y() - getup);
  }

  void showCamp(bool hasTeam) {
    for (const char* id : {"camp", "header", "scalingWin"}) ui(id)->setVisible(hasTeam);
    ui("panel_wu")->setVisible(!hasTeam);
    // seated() starts from these records, so emptying them keeps a former team's places from
    // shaping the next one.
    if (!hasTeam) seats_.show({});
  }

  // While the page shows a team, everybody keeps his place. So whoever taps once more where he has
  // dismissed one mate doesn't dismiss the other.
  std::vector<Seat> seated(Rows members) const {
    std::vector<Seat> seats = seats_.records();
    // Fewer records than seats are filled up with vacant places.
    seats.resize(SEATS);
    for (Seat& seat : seats) {
      if (!seat) continue;
      const auto found =
          std::ranges::find(members, seat->text("sid"),
                            [](const core::Fields& member) { return member.text("sid"); });
      // Must follow the search, which reads the sid from this very seat.
      seat.reset();
      if (found == members.end()) continue;
      seat = *found;
      members.erase(found);
    }
    // With A, B, C seated and A, C, D in the list, D gets B's place. A vacant seat is certain only
    // while there are no more members than SEATS. That is why showMembers cuts the list first: a
    // miss here would dereference the end.
    for (const core::Fields& newcomer : members)
      *std::ranges::find_if(seats, [](const Seat& seat) { return !seat; }) = newcomer;
    return seats;
  }

  void showMembers() {
    Rows members = model::TeamLibQV::getInstance().list1;
    members.resize(std::min(members.size(), SEATS));
    seats_.show(seated(members));

    ownFace_->show({.face = core::toInteger(actions::info().headUrl)});
    write("text_name", strongestOf(members));
    // A team aged 216,000 seconds has 518,400 - 216,000 = 302,400 left.
    const double left = (HIGHEST_LEVEL + 1) * SECONDS_A_LEVEL - ageOf(members);
    level_.start(left);
    rise_.start(left);
    showCamp(true);
  }

  ui::FaceButton* ownFace_ = nullptr;
  ui::Backdrop camp_{*this, "camp", "team_camp", "jpg"};
  ui::Countdown level_{*this, "text_level", levelReached};
  ui::Countdown rise_{*this, "time_text", untilNextLevel};
  ui::RowList<Iconzuduiwinitem, Seat> seats_{*this, "scalingWin", "", {.gap = 5}};
};

using namespace frame::steps;
const frame::Windows teamPageRows{[](frame::WindowTable& table) {
  table.page<Qvzuduiwin>("qvzudui").atlas(PAGE_ATLAS).once(add).then(name, setData, show, add);
}};

}  // namespace
}  // namespace team
