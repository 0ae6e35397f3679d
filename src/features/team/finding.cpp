/*
 * Runs two dialogs for finding mates: one with players whom the server proposes, one with players
 * who seek a team. Each sends its command when it is set up, and the rows come back by an event,
 * not as a result of the call. A row shows one player and hands a tap on his face to lookAtPlayer.
 * Buttons lead from the first dialog to the second and to the deployment.
 */
#include "core/events.h"
#include "core/language.h"
#include "features/team/commands.h"
#include "features/team/member_row.h"
#include "frame/window_table.h"
#include "net/command_watch.h"
#include "ui/blocks/row_list.h"
#include "ui/blocks/titled_dialog.h"

namespace team {
namespace {

std::string captioned(std::string_view key, const std::string& value) {
  return core::Language::getstr(key) + ":" + value;
}

class IconQvzuduipipeiitem final : public ui::GameItemWindow {
 public:
  IconQvzuduipipeiitem() { loadUIXml(); }

  void setData(const core::Fields& candidate) {
    face_->show(faceOf(candidate));
    write("name_text", candidate.text("username"));
    write("level_text", "Lv." + candidate.text("level"));
    // This reply has the figure under "zhanli"; the deployment dialog shows its own under the same
    // caption from "zdl".
    write("power_text", captioned("qv_ac_132", candidate.text("zhanli")));
  }

 private:
  void onInitUIComplete() override {
    face_ = &ui::addFace(*this, "face", lookAtPlayer);
    ui("level_plate")->setTouchable(false);  // it lies over the face
  }

  ui::FaceButton* face_ = nullptr;
};

// Players whom the server proposes as mates. They are invited from their own pages.
class Qvzuduipipei final : public ui::TitledDialog {
 public:
  Qvzuduipipei() : TitledDialog("Atitle_xitongpipei") { loadUIXml(); }

 private:
  void onInitUIComplete() override {
    setTexts({{"textarea_439", "zd_yaoqingwanjia"},
              {"wuren_text1", "zd_meifuhewanjia"},
              {"wuren_text2", "zd_zhudengjicha"},
              {"btn_shaixuan", "zd_shaixuan"},
              {"btn_chakan", "zd_chakanshangzhen"},
              {"btn_qiuzu", "zd_qiuzuxinxi"}});
    // That nobody was found can be said only after a reply, so the notice stays hidden while the
    // request runs.
    ui("nobody")->setVisible(false);
    onTap("btn_shaixuan", [this] { askOnceMore(); });
    onTap("btn_chakan", team_showsz);
    onTap("btn_qiuzu", [] { core::openWindow("qiuzuxinxi"); });
    addListener(TEAM_AUTO_LIST, [this](const Rows& candidates) { refresh(candidates); });
    // The event tells of a change in the team's members, such as an invited player who has joined,
    // and ends the search.
    addListener(TEAM_SHOW_TEAM_CREATE_NEW, [this] { hide(); });
    // Comes last, so that both listeners stand before a reply can arrive.
    team_autolist();
  }

  // Runs for an empty reply as well, since team_autolist sends its event in any case; the cards
  // are then emptied and the notice appears.
  void refresh(const Rows& candidates) {
    ui("nobody")->setVisible(candidates.empty());
    cards_.show(candidates);
  }

  void askOnceMore() {
    // Nothing here enables the button again, so a window asks at most twice: once when it is set
    // up and once from this button.
    ui<ui::BrelNewButton>("btn_shaixuan")->enabledEx(false);
    team_autolist();
  }

  ui::RowList<IconQvzuduipipeiitem, core::Fields> cards_{*this, "container"};
};

class Iconqiuzuxinxiitem final : public ui::GameItemWindow {
 public:
  Iconqiuzuxinxiitem() { loadUIXml(); }

  void setData(const core::Fields& seeker) {
    face_->show(faceOf(seeker));
    write("level_text", "Lv." + seeker.text("level"));
    write("name_text", captioned("qv_ac_799", seeker.text("username")));
    write("power_text", captioned("qv_ac_800", seeker.text("zdl")));
  }

 private:
  void onInitUIComplete() override { face_ = &ui::addFace(*this, "face", lookAtPlayer); }

  ui::FaceButton* face_ = nullptr;
};

// Players who seek a team.
class Qvzuiduiqiuzu final : public ui::TitledDialog {
 public:
  Qvzuiduiqiuzu() : TitledDialog("Atitle_qiuzuxinxi") { loadUIXml(); }

 private:
  void onInitUIComplete() override {
    setTexts({{"textarea_252", "zd_zuduiwanjia"},
              {"btn_shuaxin", "zd_shuaxin"},
              {"btn_qiuzu", "zd_yaoqiuzu"}});
    onTap("btn_shuaxin", [this] { askForSeekers(); });
    // Enters the player among the seekers but doesn't fetch the list again; the other button does
    // that.
    onTap("btn_qiuzu", team_apply);
    addListener(TEAM_APPLY_LIST, [this](const Rows& seekers) { list_.show(seekers); });
    askForSeekers();
  }

  // The event doesn't come for an empty list.
  void askForSeekers() {
    // The watch reports the end of the command whether or not an event came. If it was answered
    // and the list has no records, show({}) brings up the "zd_no_seekers" text. Rows from an
    // earlier reply stay, and so does everything if no answer came. whileLiving keeps the callback
    // from touching a dialog that is gone.
    net::CommandWatch::run(team_applylist, whileLiving([this](bool answered) {
                             if (answered && list_.records().empty()) list_.show({});
                           }));
  }

  ui::RowList<Iconqiuzuxinxiitem, core::Fields> list_{*this, "container", "zd_no_seekers"};
};

using namespace frame::steps;
const frame::Windows findingRows{[](frame::WindowTable& table) {
  table.recreate<Qvzuduipipei>("zuduipipei").then(add, name, show);
  table.reuse<Qvzuiduiqiuzu>("qiuzuxinxi").once(add).then(name, show);
}};

}  // namespace
}  // namespace team
