// The player's friends, each of whom he may send grain in two ways a day.

#include "actions/steps.h"
#include "core/language.h"
#include "features/friends/shared/fetched_list.h"
#include "features/nation/city/commands.h"
#include "features/nation/tall_dialog.h"
#include "frame/window_table.h"
#include "ui/blocks/face_button.h"
#include "ui/blocks/needs.h"
#include "ui/blocks/row_list.h"
#include "ui/item_window.h"

namespace nation {
namespace {

class QVFriendYZLCItemWin final : public ui::GameItemWindow {
 public:
  QVFriendYZLCItemWin() { loadUIXml(); }

  void setData(const model::FriendData& record) {
    // The row keeps its own copy, since the taps on the face and on the aid buttons come later and
    // need the whole record or its id.
    friend_ = record;
    face_->show({.sid = record.id, .face = core::toInteger(record.faceurl), .level = record.level});
    write("name_text", record.username);
    ui::showVipBadge(*ui<display::Image>("vip"), record.vip);
    const bool online = record.online == 1;
    write("online_text", core::Language::getstr(online ? "qv_zaixian" : "qv_lixian"));
    ui<ui::BrelNewText>("online_text")->inColor(online ? 0x52A42E : 0x000000);
    ui<display::Image>("online_tag")
        ->setTexture(ui::picture(online ? "friend_here" : "friend_away"));
    // The two kinds of aid are tracked apart: a non-zero yuanzhuV3 or yuanzhuV6 disables its own
    // button and leaves the other usable.
    ui<ui::BrelNewButton>("yuanzhuBtn1")->enabledEx(record.yuanzhuV3 == 0);
    ui<ui::BrelNewButton>("yuanzhuBtn2")->enabledEx(record.yuanzhuV6 == 0);
  }

 private:
  void onInitUIComplete() override {
    face_ = &ui::addFace(*this, "face",
                         [this](const std::string&) { core::openWindow("friendinfo", friend_); });
    setTexts({{"yuanzhuBtn1", "qv_jiejilc"}, {"yuanzhuBtn2", "qv_qinangxc"}});
    onTap("yuanzhuBtn1", [this] { aid(1, 3, "qv_xuyaov3"); });
    onTap("yuanzhuBtn2", [this] { aid(2, 6, "qv_xuyaov6"); });
  }

  // Kind 1 asks for VIP level 3 and kind 2 for level 6. The buttons don't show this condition, so
  // a tap by a player of level 4 on the second one ends here with the refusal text and no request.
  void aid(std::int32_t kind, std::int32_t vip, std::string_view refusalKey) const {
    if (ui::met({ui::need(actions::info().vip >= vip, refusalKey)}))
      ui_s_ty_lc_send_net(kind, friend_.id);
  }

  model::FriendData friend_;
  ui::FaceButton* face_ = nullptr;
};

class QVTyYZLiangcaoWin final : public TallDialog {
 public:
  QVTyYZLiangcaoWin() : TallDialog("Atitle_tyyzliangcao") { loadUIXml(); }

 private:
  // The listeners below redraw from the shared friend library; none of them reads a list out of
  // the event itself. They are added before the list is fetched, so that news of its arrival finds
  // them in place.
  void onInitUIComplete() override {
    setTexts({{"button_kuozhan", "qv_tyliangcang"},
              {"text_stic", "qv_lcStatic"},
              {"text_genxin", "qv_mtgx"},
              {"text_v3", "qv_jiejiv3"},
              {"text_v6", "qv_jiejiv6"}});
    onTap("button_kuozhan", [] { core::openWindow("qvtyliangcangtwin"); });
    addListener(friends::FRIEND_INIT_LIST, [this] { refresh(); });
    addListener(core::HEADCOUNT_CHANGED, [this] { showCount(); });
    // Rows are drawn again after aid was sent, because a button's state is worked out only when
    // its row gets its record. Without this the button just used would keep its old look.
    addListener(GET_TY_LC_SEND, [this] {
      refresh();
      core::alertWindowQV(core::Language::getstr("qv_yuanzhu"));
    });
    friends::fetchFor(*this, list_, "qv_ty_no_friends", friends::friend_YZinitlist);
  }

  // Takes both rows and count from the library as it is now, so it can be called at any time and
  // as often as needed.
  void refresh() {
    list_.show(model::FriendLibQV::getInstance().getItemArray());
    showCount();
  }

  // Shows the friends the player has against the most he may have, as in "12/50". It stands apart
  // from refresh() so that a change in the count alone doesn't rebuild the rows.
  void showCount() {
    write("num_text", std::to_string(model::FriendLibQV::getInstance().getTotal()) + "/" +
                          std::to_string(actions::info().friend_max));
  }

  ui::RowList<QVFriendYZLCItemWin, model::FriendData> list_{*this, "friends", "", {.onWood = true}};
};

using namespace frame::steps;
const frame::Windows grainAidRows{[](frame::WindowTable& table) {
  table.reuse<QVTyYZLiangcaoWin>("qvtyzylcwin").once(add).then(name);
}};

}  // namespace
}  // namespace nation
