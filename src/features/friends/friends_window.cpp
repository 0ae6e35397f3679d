/*
 * Shows the player's friends as cards with their number and the cap, and leads to the windows for
 * applications, recommendations, adding by id and buying a place. The main window fetches the
 * friends while it is built and redraws from FriendLibQV whenever FRIEND_INIT_LIST arrives. The
 * purchase runs through a dialog that sends `friend_max`; its reply raises the cap and sends
 * HEADCOUNT_CHANGED, at which the main window rewrites the count.
 */
#include "actions/steps.h"
#include "features/friends/choice_dialog.h"
#include "features/friends/commands.h"
#include "features/friends/shared/fetched_list.h"
#include "features/friends/shared/friend_row.h"
#include "frame/window_table.h"
#include "ui/blocks/backdrop.h"
#include "ui/blocks/marks.h"
#include "ui/blocks/needs.h"
#include "ui/blocks/row_list.h"

namespace friends {
namespace {

using actions::info;

// The price follows from the present cap: 0 at 5 places, 300 at 8 and 900 at 14, the last cap at
// which a place can still be bought.
int priceOfAPlace() {
  return (info().friend_max - 5) * 100;
}

ui::Need capCanRise() {
  return ui::need(info().friend_max < 15, "qv_ac_417");
}

// The friends' visiting cards under a peach bough.
class QVfriendwindowEx final : public ui::TitledDialog {
 public:
  QVfriendwindowEx() : TitledDialog("Atitle_fride") { loadUIXml(); }

 private:
  void onInitUIComplete() override {
    setTexts({{"textarea_14", "friend_zhushi"},
              {"textarea_16", "friend_zengjiadian"},
              {"button_kuozhan", "friend_kuochongshangxian"},
              {"btn_shenqing", "friend_shenqing"},
              {"btn_tuijian", "friend_tuijian"},
              {"btn_tianjia", "friend_tianjia"}});
    ui::BrelNewButton& applications = *ui<ui::BrelNewButton>("btn_shenqing");
    // The mark follows events alone: a fetch of the friends can raise it, and the applications
    // window raises or clears it at each of its redraws.
    applications.add<ui::RedDot>(applications.width() - 50, -10)
        .showOn(FRIEND_APPLY_TIP)
        .hideOn(FRIEND_APPLY_REMOVE_TIP)
        .setName("applications_mark");
    onTap("btn_shenqing", [] { core::openWindow("friendshenqing"); });
    onTap("btn_tuijian", [] { core::openWindow("friendtuijian"); });
    onTap("btn_tianjia", [] { core::openWindow("friendtianjia"); });
    onTap("button_kuozhan", [] { offerAPlace(); });

    // Both listeners stand before the fetch, whose reply brings the first FRIEND_INIT_LIST.
    addListener(FRIEND_INIT_LIST, [this] { refresh(); });
    addListener(core::HEADCOUNT_CHANGED, [this] { showCount(); });
    fetchFor(*this, cards_, "friend_none");
  }

  void refresh() {
    cards_.show(model::FriendLibQV::getInstance().getItemArray());
    showCount();
  }

  void showCount() {
    write("num_text", std::to_string(model::FriendLibQV::getInstance().getTotal()) + "/" +
                          std::to_string(info().friend_max));
  }

  // The needs are tested before the dialog opens, so at 15 places it doesn't appear at all.
  static void offerAPlace() {
    if (ui::met({capCanRise(), ui::gold(priceOfAPlace(), "qv_ac_418")}))
      core::openWindow("friendkuochong");
  }

  ui::Backdrop garden_{*this, "scene", "friends_garden", "jpg"};
  ui::RowList<IconQVfrienditem, model::FriendData> cards_{
      *this, "container", "", {.drawings = false}};
};

// Buys one more place in the list.
class QvfriendkuochongAlert final : public ChoiceDialog {
 public:
  QvfriendkuochongAlert() : ChoiceDialog("Atitle_shangxian") { loadUIXml(); }

  void setData() {
    const std::string price = std::to_string(priceOfAPlace());
    write("moneytext", price + " ,");
    ui<ui::BrelNewButton>("btn_queren")->actsOn(price);
  }

 private:
  void onInitUIComplete() override {
    setTexts({{"textarea_65", "friend_huafei"},
              {"textarea_68", "friend_zengjiashangxian"},
              {"textarea_69", "friend_goumai"}});
    // A reply can change the cap, and with it the price, so the figures are set anew.
    afterReplies([this] { setData(); });
  }

  // The needs are tested again here, because the gold or the cap may have changed since the dialog
  // was opened.
  void confirm() override {
    if (!ui::met({ui::gold(priceOfAPlace()), capCanRise()})) return;
    friend_max();
    hide();
  }
};

// An earlier form of that offer, which no screen opens. Only its close button acts.
class QvfriendshangxianAlert final : public ui::TitledDialog {
 public:
  QvfriendshangxianAlert() : TitledDialog("Atitle_shangxian") { loadUIXml(); }

 private:
  void onInitUIComplete() override {
    setTexts({{"textarea_13", "friend_zengjiashangxian"},
              {"textarea_17", "friend_goumai"},
              {"btn_queren", "text_ok"},
              {"btn_quxiao", "text_cancel"}});
  }
};

using namespace frame::steps;
const frame::Windows friendsRows{[](frame::WindowTable& table) {
  table.reuse<QVfriendwindowEx>("friendQV").once(add).then(name, show);
  table.recreate<QvfriendkuochongAlert>("friendkuochong").then(add, setData, name, show);
  table.reuse<QvfriendshangxianAlert>("friendshangxian").once(add).then(name, show);
}};

}  // namespace
}  // namespace friends
