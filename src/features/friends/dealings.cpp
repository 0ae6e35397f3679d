// The small dialogs that a friend's details open.

#include "actions/steps.h"
#include "features/friends/choice_dialog.h"
#include "features/friends/commands.h"
#include "features/team/commands.h"
#include "frame/window_table.h"
#include "model/team.h"
#include "ui/blocks/needs.h"

namespace friends {
namespace {

// Hires a friend, or a member of the guild.
class QvfriendguyongAlert final : public ChoiceDialog {
 public:
  QvfriendguyongAlert() : ChoiceDialog("Atitle_guyong") { loadUIXml(); }

  // The request is copied because `confirm` needs it later, when the player taps.
  void setData(const HireRequest& request) {
    request_ = request;
    showPrice();
  }

 private:
  void onInitUIComplete() override {
    setTexts({{"textarea_11", "friend_guyonghuafei"},
              {"textarea_12", "friend_suinichuzhan"},
              {"textarea_13", "friend_querenguyong"},
              {"btn_querenshangzhen", "qv_ac_914"}});
    onTap("btn_querenshangzhen", [this] {
      team::team_showsz();
      hide();
    });
    // A reply may have changed the price, so the label and the button are brought up to date
    // afterwards.
    afterReplies([this] { showPrice(); });
  }

  void showPrice() {
    const std::string price = core::toText(team::priceOfAHire());
    write("text_money", price);
    ui<ui::BrelNewButton>("btn_queren")->actsOn(price);
  }

  // The needs are tested before anything is sent. Intimacy counts only for a friend: type 0 with a
  // `qinmi` of 0 fails, while type 1 with 0 passes that test, since a guild member's request need
  // carry only his id. Any type but 0 hires through the guild.
  void confirm() override {
    const model::FriendData& him = request_.info;
    const bool isFriend = request_.type == 0;
    if (!ui::met({ui::need(!isFriend || him.qinmi >= 1, "qv_ac_416"),
                  ui::silver(team::priceOfAHire()),
                  ui::need(!model::TeamLibQV::getInstance().hasHired(him.id), "qv_ac_36")}))
      return;
    if (isFriend)
      friend_gy(him.id);
    else
      team::juntuan_gy(him.id);
    hide();
  }

  HireRequest request_;
};

// Explains what friends gain from each other.
class QvfriendhuhuiAlert final : public ui::TitledDialog {
 public:
  QvfriendhuhuiAlert() : TitledDialog("Atitle_huhui") { loadUIXml(); }

  void setData() { setTexts({{"info_text", "qv_ac_915"}}); }

 private:
  void onInitUIComplete() override {
    onTap("btn_know", [this] { hide(); });
  }
};

class QvfriendzengliAlert final : public ChoiceDialog {
 public:
  QvfriendzengliAlert() : ChoiceDialog("Atitle_zengli") { loadUIXml(); }

  // The whole record is kept, as `confirm` reads both the intimacy and the id.
  void setData(const model::FriendData& him) { friend_ = him; }

 private:
  void onInitUIComplete() override { setTexts({{"text_money", "friend_zengli"}}); }

  // Both conditions must hold: a `qinmi` of 3 with a `vip` of 1 passes, while a `qinmi` of 2 fails
  // at any `vip`. The dialog closes without waiting for the reply, whose toast comes later.
  void confirm() override {
    if (!ui::met({ui::need(friend_.qinmi >= 3, "qv_ac_419"),
                  ui::need(actions::info().vip >= 1, "qv_ac_420")}))
      return;
    friend_sendgift(friend_.id);
    hide();
  }

  model::FriendData friend_;
};

class QvfriendshanchuAlert final : public ChoiceDialog {
 public:
  QvfriendshanchuAlert() : ChoiceDialog("Atitle_shanchuhaoyou") { loadUIXml(); }

  void setData(const model::FriendData& him) { id_ = him.id; }

 private:
  void onInitUIComplete() override { setTexts({{"textarea_13", "friend_shanchu"}}); }

  // The event closes the friend's details at once, so they don't go on showing someone who is
  // being removed. The list itself changes only when a good reply to `friend_del` arrives, and
  // stays as it is if the server refuses.
  void confirm() override {
    friend_del(id_);
    core::send(DEL_FRIEND_HANDLER);
    hide();
  }

  std::string id_;
};

using namespace frame::steps;
const frame::Windows dealingsRows{[](frame::WindowTable& table) {
  table.reuse<QvfriendguyongAlert>("friendguyong").once(add).then(name, setData, show);
  table.reuse<QvfriendhuhuiAlert>("friendhuhui").once(add).then(name, setData, show);
  table.reuse<QvfriendzengliAlert>("friendzengli").once(add).then(name, setData, show);
  table.reuse<QvfriendshanchuAlert>("friendshanchu").once(add).then(name, setData, show);
}};

}  // namespace
}  // namespace friends
