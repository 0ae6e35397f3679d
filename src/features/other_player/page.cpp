/*
 * Shows another player's figure, gear, attributes and tactics, with buttons to write to him, chat,
 * befriend, invite or fight him. The parts read his record through him() at the moment they need
 * it, so the record must stay in place until the page has ended. The page starts hidden: fill()
 * hands the figure to a Scene, whose callback makes the page visible. setData then adds what only
 * the request knows, the nation's badge and whether the action buttons are offered.
 */
#include <utility>

#include "actions/steps.h"
#include "core/language.h"
#include "core/war_events.h"
#include "features/friends/commands.h"
#include "features/mail/commands.h"
#include "features/other_player/belongings.h"
#include "features/other_player/generals_view.h"
#include "features/other_player/scene.h"
#include "features/team/commands.h"
#include "frame/window_table.h"
#include "model/team.h"
#include "resources/res_lib.h"
#include "ui/blocks/face_button.h"
#include "ui/blocks/needs.h"
#include "ui/blocks/titled_dialog.h"
#include "ui/widgets/movie.h"

namespace other_player {
namespace {

using platform::Json;

constexpr int FIGHT_VIEW = 1, PRIVATE_CHAT_VIEW = 3;  // channels of the battle page

// The battle page closes all dialogs at these events, and the viewed record goes with this one.
void goToBattlePage(int view, const core::WarStart& event, Json data) {
  core::openPage("qvwarwindow", core::Fields(Json{{"infotypa", view}}));
  // `data` was gathered from him() before this call, so the event still has its fields when the
  // viewed record is gone.
  core::send(event, core::Fields(std::move(data)));
}

// Another player in full. While the page is open, `getMyData` gives his record.
class QVChakanwin final : public ui::TitledDialog {
 public:
  QVChakanwin() : TitledDialog("Atitle_chakanzhuangbei") {
    // From here on `getMyData` no longer gives the viewed record. exists() is asked first, so that
    // a page ending after the session doesn't reach for it through getInstance.
    ended.listen([] {
      if (model::JData::exists()) session().setOtherDataNull();
    });
    setVisible(false);  // hidden until his figure stands
    loadUIXml();
  }

  void setData(const friends::ProfileRequest& request) {
    constexpr double ROW_OF_SEALS = 150;
    const display::Texture nation = ui::nationBadge(request.data.integer("zheny"));
    ui("zhengyingbg")->setVisible(static_cast<bool>(nation));
    if (nation) ui<display::Image>("zhengyingbg")->setTexture(nation);
    // A request with a type takes the action buttons away and shortens the panel by their row of
    // 150. The exchange lets this happen once: a second such request would otherwise shorten the
    // panel by 300 in all.
    if (!request.type || std::exchange(onlyViewed_, true)) return;
    ui<ui::BrelPanel>("rootWin1")->lengthen(-ROW_OF_SEALS);
    showButtons();
  }

 private:
  static model::JData& session() { return model::JData::getInstance(); }
  static const model::UserInfo& him() { return session().getMyData().info; }

  void onInitUIComplete() override {
    onAction("bingfa_btn", [this] { toggle("bingfa_bg"); });
    onAction("liuyan_btn", [] {
      core::openWindow("gerenliuyan", mail::LetterRequest{core::toInteger(him().sid)});
    });
    onAction("siliao_btn", [] {
      goToBattlePage(PRIVATE_CHAT_VIEW, core::OPEN_WAR,
                     {{"infotypa", PRIVATE_CHAT_VIEW}, {"sid", him().sid}, {"name", him().myName}});
    });
    onAction("haoyou_btn", [] { friends::friend_add(him().sid); });
    onAction("zudui_btn", [] { invite(him().sid); });
    onAction("qiecuo_btn", [] {
      goToBattlePage(FIGHT_VIEW, core::STAR_WAR_WITH_USER, {{"sid", him().sid}});
    });
    onTap("xiangqing_btn", [this] { toggle("info_bg"); });
    onTap("wujiang_btn", [this] { toggleGenerals(); });
    bindPopup("btn_guantong", "yuaneffect_", "guantongbamaiAlert");
    bindPopup("btn_gongmin", "saneffect_", "baoshigongmingAlert");
    addListener(team::TEAM_SHOW_TEAM_CREATE_NEW, [this] { hide(); });

    rollUpPapers();
    fill();
  }

  // The player may be looking at himself; these buttons then do nothing. The ids are compared at
  // the tap, not when the button is bound.
  void onAction(std::string_view button, std::function<void()> act) {
    onTap(button, [act = std::move(act)] {
      if (him().sid != actions::info().sid) act();
    });
  }

  void bindPopup(std::string_view id, std::string_view frames, const char* window) {
    constexpr int OF_ANOTHER = 1;
    onTap(id, [window] { core::openWindow(window, int{OF_ANOTHER}); });
    auto& loop = ui<ui::BrelPanel>("rootWin")->add<ui::brelMovie>(50);
    loop.images(resources::ResLib::getInstance().getTextures("effect", frames));
    loop.moveTo(ui(id)->x(), ui(id)->y());  // the frames are made to the button's measure
    // The loop lies over the button and must let the taps through to it.
    loop.setTouchable(false);
    loop.start();
  }

  // A script may open the page without a viewed player: it then shows the own record, whose wings
  // and tactics are kept in another form.
  void fill() {
    // The face picks pictures and a row of Scene's table of eight, so it has to be from 1 to 8. A
    // `headUrl` of "5" gives 5, while "12" or a text without a number gives face 1.
    const std::int32_t stated = core::toInteger(him().headUrl);
    const std::int32_t face = stated >= 1 && stated <= 8 ? stated : 1;
    write("name_text", "Lv." + std::to_string(him().level) + him().myName);
    write("chenghao_text", him().getChenghao());
    showAttributes(*this, him());
    showGear(*this, session().getMyData().packlib_new);
    if (session().isFriend) showTactics(*this, face);
    // The scene takes the panel's size. Its callback comes even when the figure's picture fails,
    // so a lost picture doesn't keep the page hidden.
    ui::BrelPanel& place = *ui<ui::BrelPanel>("scene");
    place.add<Scene>(place.area().width, place.area().height)
        .show(face, session().isFriend ? him().zbWings_cur_on : 0, [this] { show(); });
  }

  void toggle(std::string_view paper) { ui(paper)->setVisible(!ui(paper)->visible()); }

  void rollUpPapers() {
    ui("info_bg")->setVisible(false);
    ui("bingfa_bg")->setVisible(false);
  }

  // Opens or closes the generals' view inside the page. `wjWin_` is also the mark that it is open,
  // so it is cleared before the view is disposed and showButtons comes last, when it has its new
  // value.
  void toggleGenerals() {
    if (wjWin_) {
      std::exchange(wjWin_, nullptr)->dispose();
    } else {
      if (!ui::met({ui::need(!session().getMyData().QVWujiangLis.empty(), "qv_ac_376")})) return;
      wjWin_ = &ui<ui::BrelPanel>("scalingWin1")->add<QVChakanWjWin>();
      // The view's own button would dispose it without clearing `wjWin_`, which would then point
      // to a view that is gone.
      wjWin_->hideCloseButton();
      // "xiangqing_btn" is hidden while the generals show, so an open "info_bg" could not be
      // closed by it.
      rollUpPapers();
    }
    showButtons();
  }

  // Derives the buttons from `wjWin_` and `onlyViewed_`; call it after a change to either.
  void showButtons() {
    ui("actions")->setVisible(!wjWin_ && !onlyViewed_);
    ui("xiangqing_btn")->setVisible(!wjWin_);
    setTexts({{"wujiang_btn", wjWin_ ? "qv_ac_377" : "qv_ac_253"}});
  }

  static void invite(const std::string& sid) {
    if (ui::met({ui::need(!model::TeamLibQV::getInstance().hasHired(sid), "qv_ac_374")}))
      team::team_add(sid);
  }

  bool onlyViewed_ = false;  // he lives on another server
  // Null while the generals' view is closed. The panel "scalingWin1" holds the view; this only
  // points to it.
  QVChakanWjWin* wjWin_ = nullptr;
};

using namespace frame::steps;
const frame::Windows otherPlayerRows{[](frame::WindowTable& table) {
  table.reuse<QVChakanwin>("chakanfriendinfo").once(add).then(name, setData);
}};

}  // namespace
}  // namespace other_player
