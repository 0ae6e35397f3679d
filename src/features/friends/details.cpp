/*
 * Shows one friend's card with a list of what the player can do with him. The list is drawn from a
 * constant table: a tapped row signals its entry, and the window calls that entry's function with
 * the friend it holds. The functions open a further dialog, except the team invitation, which
 * tests its needs and sends its command directly. When a parting is announced, the card closes
 * itself.
 */
#include <cstdlib>

#include "actions/steps.h"
#include "features/friends/commands.h"
#include "features/team/commands.h"
#include "frame/window_table.h"
#include "model/team.h"
#include "ui/blocks/face_button.h"
#include "ui/blocks/needs.h"
#include "ui/blocks/row_list.h"
#include "ui/blocks/titled_dialog.h"
#include "ui/item_window.h"

namespace friends {
namespace {

using model::FriendData;

// The gap counts in both directions and its limit is included: for a player of level 30, a friend
// of level 40 passes and one of 41 does not. The level is widened to 64 bits before the
// subtraction.
void inviteToTheTeam(const FriendData& him) {
  constexpr std::int64_t WIDEST_GAP = 10;  // the greatest difference of levels in a team
  if (him.id == actions::info().sid) return;
  const std::int64_t gap = std::abs(std::int64_t{actions::info().level} - him.level);
  if (ui::met({ui::need(gap <= WIDEST_GAP, "qv_ac_375"),
               ui::need(!model::TeamLibQV::getInstance().hasHired(him.id), "qv_ac_36")}))
    team::team_add(him.id);
}

struct FriendAction {
  const char* labelKey;
  const char* descriptionKey;
  const char* intimacy;  // how much it takes; only shown, for the dialogs check it
  const char* picture;
  // A plain function pointer admits only lambdas without captures, so the friend has to come in as
  // an argument.
  void (*begin)(const FriendData&);
};

constexpr FriendAction FRIEND_ACTIONS[] = {
    {"friend_info_guyong", "friend_info_guyong_msg", "1", "friend_hire",
     [](const FriendData& him) { core::openWindow("friendguyong", HireRequest{him}); }},
    {"friend_info_huhui", "friend_info_huhui_msg", "2", "friend_aid",
     [](const FriendData& him) { core::openWindow("friendhuhui", him); }},
    {"friend_info_zengli", "friend_info_zengli_msg", "3", "friend_gift",
     [](const FriendData& him) { core::openWindow("friendzengli", him); }},
    {"friend_info_zudui", "friend_info_zudui_msg", "0", "friend_team", inviteToTheTeam},
    {"friend_info_shanchu", "friend_info_shanchu_msg", "0", "friend_parting",
     [](const FriendData& him) { core::openWindow("friendshanchu", him); }}};

class QVFiendinfoItem final : public ui::GameItemWindow {
 public:
  QVFiendinfoItem() { loadUIXml(); }

  platform::Signal<const FriendAction&> chosen;

  void setData(const FriendAction& action) {
    setTexts({{"btn_guyong", action.labelKey}, {"info_text", action.descriptionKey}});
    write("text_guyongnum", action.intimacy);
    ui<display::Image>("picture")->setTexture(ui::picture(action.picture));
    // The entry is captured by value, so the tap doesn't depend on the list's copy of it living
    // on.
    onTap("btn_guyong", [this, action] { chosen(action); });
  }
};

// One friend's card, and what the player can do with him.
class Qvfriendinfo final : public ui::TitledDialog {
 public:
  Qvfriendinfo() : TitledDialog("Atitle_haoyouxiangqing") { loadUIXml(); }

  // `face_` is set while the interface is built, so that must have happened before this is called.
  // The friend is kept for the actions, which read him at the time of the tap.
  void setData(const FriendData& him) {
    friend_ = him;
    face_->show({.sid = him.id, .face = core::toInteger(him.faceurl)});
    ui::showVipBadge(*ui<display::Image>("player_info_bg"), him.vip);
    write("text_rolename", him.username);
    write("text_level", std::to_string(him.level));
    write("text_zhanli", core::toText(him.zhanli));
    write("text_frinum", std::to_string(him.qinmi));
    actions_.show({std::begin(FRIEND_ACTIONS), std::end(FRIEND_ACTIONS)});
  }

 private:
  void onInitUIComplete() override {
    face_ = &ui::addFace(*this, "head_bg", [](const std::string& sid) { friend_playerinfo(sid); });
    actions_.onRows(&QVFiendinfoItem::chosen,
                    [this](const FriendAction& action) { action.begin(friend_); });
    addListener(DEL_FRIEND_HANDLER, [this] { hide(); });
  }

  FriendData friend_;
  ui::FaceButton* face_ = nullptr;
  ui::RowList<QVFiendinfoItem, FriendAction> actions_{*this, "container"};
};

using namespace frame::steps;
const frame::Windows detailsRows{[](frame::WindowTable& table) {
  table.reuse<Qvfriendinfo>("friendinfo").once(add).then(name, setData, show);
}};

}  // namespace
}  // namespace friends
