/*
 * Three dialogs that advertise what a recharge brings. They are filled once when built, from fixed
 * captions, item numbers and the activity's record, and have no setData and no events to refresh
 * them. Only the first looks at the player's own state, and its items can be tapped for a
 * description.
 */
#include "actions/steps.h"
#include "core/language.h"
#include "features/activities/shared/activity_dialog.h"
#include "frame/window_table.h"
#include "ui/blocks/framed_picture.h"

namespace payback {
namespace {

using activities::ActivityDialog;

// Shows the pack that a first recharge earns. The pack itself comes by mail.
class QVShouchongWindow final : public ActivityDialog {
 public:
  QVShouchongWindow() : ActivityDialog({"shouchong_title", 661, 213}) { loadUIXml(); }

 private:
  void onInitUIComplete() override {
    scene("payback_first_gift");
    setTexts({{"huodong_static_1", "qv_ac_1169"},
              {"textarea_21", "qv_ac_1170"},
              {"huodong_static_2", "qv_ac_1171"},
              {"textarea_24", "qv_ac_1172"},
              {"textarea_30", "qv_ac_1173"},
              {"textarea_31", "qv_ac_1174"},
              {"textarea_32", "qv_ac_1175"},
              {"textarea_33", "qv_ac_1176"},
              {"textarea_34", "qv_ac_1177"},
              {"textarea_36", "qv_ac_1178"},
              {"textarea_37", "qv_ac_1179"}});
    // Tells a player who has recharged to fetch the pack from his mail. For others the line keeps
    // the text that the layout gives it. The check is made once, so a recharge while the window is
    // open doesn't change it.
    if (actions::info().vipexp > 0) write("tishi_text", "已充值，请到邮件领取礼包");
    // The order of the items decides their panels: 21103 goes to "itembg1" and 21130 to "itembg5".
    // One more item would need a panel "itembg6" in the layout.
    int place = 0;
    for (const std::int32_t item : {21103, 20069, 20068, 20211, 21130})
      showItem("itembg" + std::to_string(++place), item);
  }

  void showItem(const std::string& panel, std::int32_t item) {
    const model::ItemLib& items = model::ItemLib::getInstance();
    auto& picture =
        ui<ui::BrelPanel>(panel)->add<display::Image>(ui::itemPicture(items.getItem(item).get()));
    // Sets a fixed size whatever the picture's own, so all items look alike: with the offset of 14
    // each covers 14 to 114 in its panel.
    picture.resize(100, 100);
    picture.moveTo(14, 14);
    // The text is looked up now and kept in the handler, so the tap needs neither the item nor
    // this function's locals.
    onTap(panel, [text = items.id2fulltext(item)] {
      core::alertWindowTitle(core::Language::getstr("qv_ac_138"), text);
    });
  }
};

// Tells that the first recharge of each tier is rebated threefold.
class QVShouchongfanliWindow final : public ActivityDialog {
 public:
  QVShouchongfanliWindow() : ActivityDialog({"shouchong_fanli_title", 500, 281}) {
    loadUIXml();
    // Follows loadUIXml, because the widgets written to below come from the layout.
    scene("payback_triple");
    write("textarea_21", activities::period(activities::activityRecord(1003)));
  }
};

// The gift packs of a recharge. There are none yet, and no button opens it.
class QVCZlibaoWindow final : public ActivityDialog {
 public:
  QVCZlibaoWindow() : ActivityDialog({"czlibao_title"}) {
    loadUIXml();
    scene("payback_packs");
  }
};

using namespace frame::steps;
const frame::Windows firstRechargeRows{[](frame::WindowTable& table) {
  table.reuse<QVShouchongWindow>("qvshouchongwin").once(add).then(name);
  table.reuse<QVShouchongfanliWindow>("qvshouchongfanliwin").once(add).then(name);
  table.reuse<QVCZlibaoWindow>("qvczlibaowin").once(add).then(name);
}};

}  // namespace
}  // namespace payback
