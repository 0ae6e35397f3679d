/*
 * Builds the bar that stays at the foot of the screen and leads to the main pages and small
 * windows. Taps open a page or window directly, while the highlight follows OPEN_MAINWINDOW, so it
 * is also right when something else opens the page. Badges, dots and guides hang on the buttons
 * and are driven by events; state from before the bar existed is read once at the end of
 * addBadges. Buttons are found by name, so they have to be made before anything is hung on them.
 */
#include "actions/steps.h"
#include "core/home_events.h"
#include "core/language.h"
#include "core/public_data.h"
#include "features/mail/commands.h"
#include "features/ranking/commands.h"
#include "features/team/commands.h"
#include "frame/window_table.h"
#include "model/guide_flags.h"
#include "model/tasks.h"
#include "ui/blocks/guide_overlay.h"
#include "ui/blocks/marks.h"
#include "ui/game_area.h"

namespace bar {
namespace {

using actions::info;
using core::Language;
using ui::Badge;
using ui::BrelNewButton;

// The left margin of a row of buttons, and the gap between them.
constexpr double LEFT = 10, GAP = 46;
constexpr int BATTLE_VIEW = 1, CHAT_VIEW = 2;

struct MainButton {
  const char *name, *picture, *page;
};
// They stand in this order from the left, 138 + 46 = 184 apart: the first at 10, the second at
// 194. The page names are also what select() compares.
constexpr MainButton MAIN_BUTTONS[] = {{"btMain", "Aniu_bt_shouye", "mainwin"},
                                       {"btFight", "Aniu_bt_zhandou", "qvwarwindow"},
                                       {"btWujiang", "Aniu_bt_wujiang", "qvzhuangbeiwin"},
                                       {"btPackn", "Aniu_bt_baoguo", "pack"},
                                       {"btBingfa", "Aniu_bt_bingfa", "qvbingfawin"},
                                       {"btTask", "Aniu_bt_renwu", "Task"}};

void openBattle(int view) {
  core::openPage("qvwarwindow", core::Fields(platform::Json{{"infotypa", view}}));
}

// One channel wants the player asked before his power is published.
void openRanking() {
  const auto open = [] { core::openWindow("paihangwin", std::string("0")); };
  // The question comes up only on that channel, and only while order_zdl is 0.
  if (core::PublicData::getInstance().Loginplatform != "anysdk" || info().order_zdl != 0)
    return open();
  const auto agree = [open] {
    ranking::uploadranking(3);
    // Consent publishes the power at any level, but the ranking opens only from level 30.
    if (info().level >= 30) open();
  };
  core::alertWindowTitle(Language::getstr("qv_ac_136"), Language::getstr("qv_ac_137"), agree, true,
                         {}, Language::getstr("qv_ac_138"), Language::getstr("qv_ac_139"));
}

// The bottom bar: buttons for the six main pages, a row of small buttons above them that shows only
// at home, and the badges and red dots on both.
class GameMainToolBar final : public ui::GameWindow {
 public:
  // Both rows come first, because the highlight, the badges and the guides look their buttons up
  // by name.
  GameMainToolBar() {
    resetMainBar();
    resetLitleBar();
    addListener(core::OPEN_MAINWINDOW, [this](const auto& request) { select(request.windowName); });
    addListener(core::LITTLE_VISIBLE_TRUE, [this] { _mylitebar.setVisible(true); });
    addListener(core::LITTLE_VISIBLE_FALSE, [this] { _mylitebar.setVisible(false); });
    select("mainwin");
    addBadges();
    addGuides();
  }

 private:
  static double bottom() { return ui::gameArea().height; }

  BrelNewButton& button(std::string_view name) const { return *ui<BrelNewButton>(name); }

  BrelNewButton& addButton(Container& row, const char* name, const char* picture, double size,
                           display::Point place) {
    auto& made = row.add<BrelNewButton>(picture);
    made.setName(name);
    made.resize(size, size);
    made.moveTo(place.x, place.y);
    // Enters the button under its name, for the lookups by button().
    UIDic.emplace(name, display::Watch<DisplayObject>(made));
    return made;
  }

  void resetMainBar() {
    bg_zapan.setY(bottom() - bg_zapan.height());
    btn_bg.setName("btn_bg");
    double x = LEFT;
    // The handlers keep a reference to their entry, which lasts because the table is a constant of
    // the whole program.
    for (const MainButton& each : MAIN_BUTTONS) {
      onTap(addButton(_mybar, each.name, each.picture, 138, {x, bottom() - 138 - 13}),
            [this, &each] {
              leave();
              open(each.page);
            });
      x += 138 + GAP;
    }
  }

  void open(const std::string& page) {
    // Other pages leave the flag as it was: going from home to the bag keeps it true. The chat
    // button opens the battle page without passing here, so it doesn't change the flag either.
    if (page == "mainwin" || page == "qvwarwindow") is_shoye_page = page == "mainwin";
    if (page == "qvbingfawin") jinengupImg->show(false);
    page == "qvwarwindow" ? openBattle(BATTLE_VIEW) : core::openPage(page);
  }

  void resetLitleBar() {
    _mybar.put(_mylitebar);
    const double y = bottom() - 139 - 164;
    // Starts one step before the margin, as each button first adds the step: 10 - 185 = -175, and
    // then 10 for the first and 195 for the second.
    double x = LEFT - 139 - GAP;
    const auto place = [&](const char* name, const char* picture, std::function<void()> act) {
      onTap(addButton(_mylitebar, name, picture, 139, {x += 139 + GAP, y}), [this, act] {
        act();
        leave();
      });
    };
    onTap(addButton(_mylitebar, "btMaseg", "liaotian", 139, {x += 139 + GAP, y}), [this] {
      redQImg->show(false);
      openBattle(CHAT_VIEW);
      hideHint();
    });
    place("btFriend", "haoyou", [] { core::openWindow("friendQV"); });
    place("btZudui", "zudui", [this] {
      // Below level 11 the badge stays and no login is sent, but leave() still runs after the
      // message.
      if (info().level < 11) return core::alertWindowQV(Language::getstr("qv_ac_133"));
      zuduiCpImg->show(false);
      team::team_login();
    });
    place("btClan", "bangpai",
          [] { info().clanid > 0 ? core::openPage("Group") : core::openWindow("Groupno"); });
    place("btPaihang", "paihanag", openRanking);
    place("btYoujia", "youjian", [this] {
      emailCpImg->show(false);
      mail::getYoujianData();
    });
    // With bOsa at 0 the extra button is never made, so nothing may look it up without a check.
    if (info().bOsa == 0) return;
    // The step isn't added here, so x is still that of the sixth small button, 10 + 5 * 185 = 935,
    // and this one stands 140 above it.
    onTap(addButton(_mylitebar, "btzhaocaimao", "Aniu_bt_zhaocaimao", 139, {x, y - 140}), [this] {
      core::openWindow("qvhuodongkaifuwin");
      leave();
    });
  }

  // Called for every button except the chat's: ends the guide, and closes the chat's text entry.
  void leave() {
    hideHint();
    core::send(core::HIDE_FRIEND_FRAME_SPEED);
  }

  // Highlights the button of the requested page, even if that page then fails to open.
  void select(std::string_view page) {
    // Hidden first, so that a page without a main button leaves none highlighted.
    btn_bg.setVisible(false);
    for (const MainButton& each : MAIN_BUTTONS) {
      if (each.page != page) continue;
      btn_bg.setVisible(true);
      // Two points up and to the left of the button, whose place was set in resetMainBar.
      btn_bg.moveTo(button(each.name).x() - 2, button(each.name).y() - 2);
    }
  }

  void addBadges() {
    const auto badge = [this](const char* on, double x, const std::string& word) -> Badge& {
      return button(on).add<Badge>(word, x);
    };
    const std::string fresh = Language::getstr("qv_ac_278"), full = Language::getstr("qv_ac_279");
    badge("btTask", 65, fresh).showOn(model::TASK_COMPLETE).hideOn(model::TASK_REWARDS_TAKEN);
    badge("btPackn", 85, full).showOn(model::PACK_FULL).hideOn(model::PACK_HAS_ROOM);
    badge("btWujiang", 95, fresh).showOn(model::BETTER_GEAR).hideOn(model::NO_BETTER_GEAR);
    emailCpImg = &badge("btYoujia", 65, fresh).showOn(core::SERVER_NEW_EMAIL);
    zuduiCpImg = &badge("btZudui", 65, "新").showOn(core::ZUDUI_NEW_TIP);

    // These two badges have the same place; the tactics' badge hides that of full true qi.
    Badge& tactics = badge("btBingfa", 85, fresh);
    jinengupImg = &tactics.hideOn(core::JINENG_TIP_REMOVE);
    ui::Mark& lilianupImg = badge("btBingfa", 85, full).hideOn(core::LILIAN_MAN_REMOVE_TIP);
    const auto showTactics = [&](const char* key) {
      // Holds the two badges, which belong to their button, and a literal, so it can run long
      // after addBadges has returned.
      return [&tactics, &lilianupImg, key] {
        lilianupImg.show(false);
        tactics.word(Language::getstr(key));
        tactics.show();
      };
    };
    addListener(core::JINENG_UP_TIP, showTactics("qv_ac_280"));
    addListener(core::JINENG_NEW_TIP, showTactics("qv_ac_278"));
    addListener(core::XIUXING_NEW_TIP, showTactics("qv_ac_278"));
    // The badge of full true qi gives way if the other is up. It doesn't come back by itself when
    // that one goes: the tip has to be sent again.
    addListener(core::LILIAN_MAN_TIP, [&] { lilianupImg.show(!tactics.shown()); });

    // Kind 5 is the marquee, and 1 no message at all.
    redQImg = &button("btMaseg").add<ui::RedDot>(90, 0).hideOn(core::CLEAR_MSG_RED_IMAGE);
    addListener(core::OSTREL_MESSAGE, [this](const core::Fields& message) {
      const std::string line = message.text("msg");
      // The kind stands before the first bar: "7|hello" gives 7 and lights the dot, "5|hello"
      // doesn't. Without a bar the whole line is read as the number.
      const std::int32_t kind = core::toInteger(line.substr(0, line.find('|')));
      if (kind != 1 && kind != 5) redQImg->show();
    });

    // Comes after the badges have begun to listen, since an event sent earlier would pass them by.
    model::MyGameData::checkNewWear();
    // The flags of info stand in for tips that arrived before this bar was there to hear them.
    if (info().isjinengup) showTactics("qv_ac_280")();
    emailCpImg->show(info().is_new_email);
  }

  void addGuides() {
    addListener(core::SHOW_HINT_ZHANDOU_BTN, [this] {
      showHint("btFight", "qv_ac_283", 1080, 300);
      model::JuqingLib::saveClientData("hint_qv_zhandou_1");
    });
    addListener(core::SHOW_HINT_ZHANDOU_BTN_LV6, [this] {
      // Shown only while the home flag holds, and unlike the other two hints it isn't recorded
      // with saveClientData.
      if (is_shoye_page) showHint("btFight", "qv_ac_282", 700, 200);
    });
    addListener(core::SHOW_HINT_BINGFA_BTN, [this] {
      if (!is_shoye_page) return;
      showHint("btBingfa", "qv_ac_281", 900, 250);
      model::JuqingLib::saveClientData("hint_qv_bingfa_1");
    });
  }

  void showHint(const char* on, const char* key, double width, double height) {
    // Takes the former guide away first, so that there is at most one at a time.
    hideHint();
    guide_ =
        display::Watch(add<ui::GuideOverlay>(button(on), Language::getstr(key), width, height));
    guide_->setName("guide");
  }

  void hideHint() {
    // Nearly every tap on the bar comes through here, mostly without a guide, hence the test.
    if (guide_) guide_->dispose();
  }

  // Must stay ahead of the three members below, which are built into it as they are initialised.
  Container& _mybar = add<Container>();
  display::Image& bg_zapan = _mybar.add<display::Image>(ui::picture("Aframebiaoti"));
  display::Image& btn_bg = _mybar.add<display::Image>(ui::picture("Atitle_btnlian"));
  Container& _mylitebar = _mybar.add<Container>();
  ui::Mark *emailCpImg = nullptr, *zuduiCpImg = nullptr, *jinengupImg = nullptr, *redQImg = nullptr;
  display::Watch<ui::GuideOverlay> guide_;
  bool is_shoye_page = true;  // the player hasn't chosen the fight since he was last at home
};

const frame::Windows toolBarRows{[](frame::WindowTable& table) {
  // Stores a way to make the bar, so filling the table doesn't build one yet.
  table.toolBar = [] { return std::make_unique<GameMainToolBar>(); };
}};

}  // namespace
}  // namespace bar
