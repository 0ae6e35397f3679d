/*
 * The tournament page asks for the opening reply, stays hidden until it comes, and then fills the
 * sign-up line, the stage tabs, the matches and the carousel of leaders. That reply is kept,
 * because the date of the matches and some conditions of signing up are read from it later. A
 * successful sign-up brings its own reply, which renews the line and the states of the matches but
 * not the carousel.
 */
#include <algorithm>

#include "actions/fights.h"
#include "core/events.h"
#include "core/formatting.h"
#include "core/language.h"
#include "features/tournament/carousel.h"
#include "features/tournament/commands.h"
#include "frame/window_table.h"
#include "ui/blocks/confirm.h"
#include "ui/blocks/hidden_until.h"
#include "ui/blocks/row_list.h"
#include "ui/blocks/rules_text.h"
#include "ui/item_window.h"

namespace tournament {
namespace {

using core::Language;

// `state` is one field of the reply's `status` list. `day` is the date from the opening reply and
// is the same for every match.
struct Match {
  std::string state;
  double day = 0;
};

// Null for a match that can be watched.
const char* keyOfState(const std::string& state) {
  // Only "0", "1" and "4" have a line of text. Any other state leaves the text empty and shows the
  // button instead.
  if (state == "0") return "qv_ac_838";
  if (state == "1") return "qv_ac_839";
  return state == "4" ? "qv_ac_840" : nullptr;
}

class QVBwdhItemWin final : public ui::GameItemWindow {
 public:
  QVBwdhItemWin() { loadUIXml(); }

  void setData(const Match& match, std::size_t index) {
    constexpr std::size_t FIRST_HOUR = 13;
    write("title_text", Language::getstr("qv_ac_836", {{"num", index + 1}}));
    // The matches are an hour apart: index 0 is at 13:00 and index 3 at 16:00.
    write("time_text", getDayFromDateHdEx(match.day) + std::to_string(FIRST_HOUR + index) + "：00" +
                           Language::getstr("qv_ac_837"));
    const char* state = keyOfState(match.state);
    write("state_text", state ? Language::getstr(state) : "");
    setTexts({{"btn_see", "qv_ac_835"}});
    ui("btn_see")->setVisible(!state);
    onTap("btn_see", [index] {
      if (ui::met({actions::noFightRuns("qv_ac_288")})) onZZ_s_biwu_seevidFn(index);
    });
  }

 private:
  static std::string getDayFromDateHdEx(double moment) {        // 01月05日
    const std::string date = core::getDayFromDateHdEx(moment);  // 01/05 08:09
    // From "01/05 08:09" the two cuts take "01" and "05". A shorter text has no full day, and
    // substr(3, 2) would throw if it had fewer than three characters.
    if (date.size() < 5) return "";
    return date.substr(0, 2) + Language::getstr("qv_ac_793") + date.substr(3, 2) +
           Language::getstr("qv_ac_794");
  }
};

// The leading corps on their stage, above the day's four matches.
class QVZZBwdhWindow final : public ui::GameNewWindow {
 public:
  QVZZBwdhWindow() { loadUIXml(); }

  void setData(const std::string& cid) { cidget_ = cid; }

 private:
  void onInitUIComplete() override {
    ui<ui::BrelPanel>("scalingWin")->hideBackground();  // it only gives the panel its size
    ui<ui::BrelPanel>("scene")->add<display::Image>(ui::picture("bigset", "biwubg"));
    setTexts({{"cur_1", "qv_ac_1302"},
              {"cur_2", "qv_ac_1303"},
              {"cur_5", "qv_ac_1304"},
              {"cur_11", "qv_ac_865"},
              {"cur_12", "qv_ac_866"},
              {"cur_13", "qv_ac_867"},
              {"cur_14", "qv_ac_865"},
              {"cur_15", "qv_ac_866"},
              {"cur_16", "qv_ac_867"}});
    for (const char* id : {"cur_11", "cur_12", "cur_13"})
      onTap(id, [] { core::alertWindowQV(Language::getstr("qv_ac_256")); });
    // Each stage has two widgets with the same caption. "cur_11" to "cur_13" answer a tap with a
    // notice, while these are the chosen look, of which showStage() makes one visible.
    for (const char* id : CHOSEN_TABS) {
      ui<ui::BrelNewButton>(id)->bold(true);
      ui(id)->setVisible(false);
    }
    onTap("cur_1", [] { core::openWindow("qvmjinfowin", std::string("bwdh")); });
    onTap("cur_2", [this] { signUp(); });
    onTap("cur_5", [] { core::openWindow("qvzzbwpmwin"); });
    onTap("cur_6", [] { core::openPage("qvzzmainwin"); });

    addListener(S_BIWU_ENROL, [this](const net::Reply& reply) {
      // This reply has the names under `names`, the opening one under `bmnames`, so each caller
      // builds the line itself.
      showSignUp(reply, Language::getstr("qv_ac_257", {{"name", reply.text("names")}}));
      core::alertWindowQV(Language::getstr("qv_ac_258"));
    });
    ui::hiddenUntil(*this, S_BIWU_OPEN, [this](const net::Reply& reply) { refresh(reply); },
                    {.ask = onZZ_s_biwu_openFn, .givesUp = true});
  }

  // On a low screen the stage shrinks, and the board takes what is left below it.
  void reSetScalingWin() override {
    // At a proportion of 0.8 the stage loses 600 * 0.2 = 120 in height. The scene and the board
    // move up by 120, and the board grows by 120 less `getup`.
    const double shrunk = Carousel::HEIGHT * (1 - stageScale());
    ui("scene")->setY(-shrunk);
    ui("board")->setY(ui("board")->y() - shrunk);
    for (const char* id : {"board", "panel_bg_3"}) ui<ui::BrelPanel>(id)->lengthen(shrunk - getup);
  }

  // A proportion above 1 counts as 1, so on a high screen nothing moves up.
  double stageScale() const { return std::min(scalingProportion, 1.0); }

  void refresh(const net::Reply& reply) {
    // Has to come first, as showSignUp() takes the date of the matches from opened_.
    opened_ = reply;
    showSignUp(reply, reply.integer("bmnum") > 0
                          ? Language::getstr("qv_ac_257", {{"name", reply.text("bmnames")}})
                          : Language::getstr("qv_ac_259"));
    showStage(reply.integer("stage"), reply.text("integral"));
    // A further opening reply brings a new carousel. The old one goes first, or both would lie in
    // the panel, each turning by its own timer.
    if (carousel_) carousel_->dispose();
    carousel_ = &ui<ui::BrelPanel>("panel_bg_1")->add<Carousel>(reply.list("rankif"), stageScale());
  }

  void showStage(std::int32_t stage, const std::string& points) {
    constexpr const char* LINES[] = {"qv_ac_260", "qv_ac_261", "qv_ac_262"};
    // An unknown stage leaves the line and the tabs as they were. The check covers both arrays,
    // which have three entries each.
    if (stage < 0 || stage >= std::ssize(LINES)) return;
    write("cur_4", Language::getstr(LINES[stage]) + points);
    for (std::int32_t tab = 0; tab < std::ssize(CHOSEN_TABS); ++tab)
      ui(CHOSEN_TABS[tab])->setVisible(tab == stage);
  }

  void showSignUp(const net::Reply& reply, const std::string& line) {
    constexpr std::size_t MATCHES = 4;
    signedUp_ = reply.integer("isbm") == 1;
    setTexts({{"cur_2", signedUp_ ? "qv_ac_263" : "qv_ac_269"}});
    write("cur_3", line);

    // The position in `status` gives a match its number and hour, so an empty field has to keep
    // its place.
    std::vector<std::string> states = core::splitToKeep(reply.text("status"), ',');
    // The list always gets four rows: "1,1" is filled up with two empty states, and a fifth field
    // is dropped.
    states.resize(MATCHES);
    std::vector<Match> matches;
    for (const std::string& state : states) matches.push_back({state, opened_.real("wardate")});
    matches_.show(std::move(matches));
  }

  void signUp() {
    constexpr double FEE = 100'000;
    // The conditions in `needs` concern the corps and the sign-up. The fee stands apart in a
    // function, so the player's silver is looked at when that is called and not when the question
    // is put together.
    ui::confirm(*this, {.needs = {ui::need(!signedUp_, "qv_ac_263"),
                                  ui::need(opened_.integer("isend") != 1, "qv_ac_264"),
                                  ui::need(opened_.integer("bmnum") < 3, "qv_ac_265")},
                        .titleKey = "qv_ac_266",
                        .text = ui::inked(Language::getstr("qv_ac_267"), 0x663300, 40) + "<br>" +
                                ui::inked(Language::getstr("qv_ac_268"), 0xFF0000, 40),
                        .needsAfterOk = [] { return std::vector{ui::silver(FEE)}; },
                        .send = [this] { onZZ_s_biwu_enrolFn(cidget_); }});
  }

  static constexpr const char* CHOSEN_TABS[] = {"cur_14", "cur_15", "cur_16"};

  // Stands until setData() brings the id of the player's corps.
  std::string cidget_ = "0";
  core::Fields opened_;  // the reply to the opening
  bool signedUp_ = false;
  // The panel owns the carousel, and this pointer only serves to replace it.
  Carousel* carousel_ = nullptr;
  ui::RowList<QVBwdhItemWin, Match> matches_{*this, "panel_bg_3", "", {.gap = 6}};
};

using namespace frame::steps;
const frame::Windows tournamentPageRows{[](frame::WindowTable& table) {
  // `setData` comes before `add` in both chains, so the corps id is set by the time the page is
  // added.
  table.page<QVZZBwdhWindow>("qvzzbwdhwin")
      .once(setData, add)
      .then(name, setData, hidden, busy, add);
}};

}  // namespace
}  // namespace tournament
