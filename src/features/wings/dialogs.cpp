/*
 * Builds the three dialogs that spend gold or material on a wing: one activates it, one adds
 * experience towards the next level, one adds growth towards the next stage. Each confirming
 * button checks its needs first and then sends a command; experience and growth on the screen move
 * when the matching event arrives, not at the tap. The rows at the end connect window names with
 * these classes. The level and stage dialogs accept either a Wing or a table id, and hide
 * themselves if nothing comes next.
 */
#include "actions/steps.h"
#include "core/language.h"
#include "features/wings/records.h"
#include "frame/window_table.h"
#include "ui/blocks/backdrop.h"
#include "ui/blocks/fill_bar.h"
#include "ui/blocks/framed_picture.h"
#include "ui/blocks/needs.h"
#include "ui/blocks/skill_tile.h"
#include "ui/blocks/tick_box.h"
#include "ui/blocks/titled_dialog.h"

namespace wings {
namespace {

using namespace std::chrono_literals;

void showMaterial(ui::FramedPicture& box, std::int32_t item) {
  box.show("", ui::itemPicture(model::ItemLib::getInstance().getItem(item).get()));
}

class QVChibangAlertWin final : public ui::TitledDialog {
 public:
  QVChibangAlertWin() : TitledDialog("Atitle_tishi") { loadUIXml(); }

  // The id goes into the command and also decides which announcement closes the dialog, so it must
  // be set before the button is tapped.
  void setData(std::int32_t id) { id_ = id; }

 private:
  static constexpr int PRICE = 50'000;

  void onInitUIComplete() override {
    setTexts({{"text_info", "qv_ac_906"}, {"btn_queding", "ui_ok"}, {"btn_quxiao", "ui_cancel"}});
    onTap("btn_quxiao", [this] { hide(); });
    onTap("btn_queding", [this] {
      // The price is only checked here; the command carries the id alone. If the gold is lacking,
      // the dialog stays open.
      if (!ui::met({ui::gold(PRICE, "qv_ty_tsybbz")})) return;
      chibang_jihuo(id_);
      hide();
    });
    addListener(CHIBANG_JIHUO_UPDATE, [this](std::int32_t id) {
      // Announcements about other wings leave this dialog open.
      if (id == id_) hide();
    });
  }

  std::int32_t id_ = 0;
};

// Each try adds experience, until the wing reaches its next level.
class QVChibangupWin final : public ui::TitledDialog {
 public:
  QVChibangupWin() : TitledDialog("Atitle_chibangsj") { loadUIXml(); }

  void setData(const Wing& wing) {
    wing_ = wing;
    experience_.show(1, 1);  // the bar runs down to its place
    updateInfo(1000ms);
  }

 private:
  void onInitUIComplete() override {
    material_ = &ui<ui::BrelPanel>("image_27")->add<ui::FramedPicture>(128, 128, 10);
    onTap("up_btn", [this] { levelUp(); });
    addListener(CHIBANG_UP_UPDATE, [this] {
      if (wing_) updateInfo(1500ms);
    });
    // Replies may change how much material the pack holds, so the price is worked out again;
    // level_ is null until a wing has been set.
    afterReplies([this] {
      if (level_) showPrice();
    });
  }

  void updateInfo(ui::Duration fullRun) {
    // Read again on each update, because a try may have raised lv. At the last level there is no
    // next row, and the dialog hides.
    level_ = model::WingsLib::getInstance().getLevelData(wing_->lv);
    const auto next = nextLevel(*wing_);
    if (!level_ || !next) return hide();

    writeAttributes(*this, "text_arr_", attributesOf(*wing_));
    writeAttributes(*this, "text_arr_n_", attributesAtLevel(*wing_, *next));
    write("text_zhenqi", std::to_string(wing_->lv));
    // The full length of the bar is the maxexp of the present level, not of the next.
    experience_.glideAtPace(wing_->lexp, level_->maxexp, fullRun);
    showPrice();
  }

  void showPrice() {
    const Material material = materialOf(level_->needitems);
    const std::string count = "x" + std::to_string(material.count);
    const std::int32_t gold = goldForWhatLacks();
    showMaterial(*material_, material.item);
    write("text_need", count);
    write("cailiaobuzu_text2", core::Language::getstr("text_gold_instead", {{"num", gold}}));
    ui<ui::BrelNewButton>("up_btn")->actsOn(count, gold);
  }

  // Only the missing part is paid: with 10 needed, 7 in the pack and a moneynum of 20, this gives
  // 3 * 20 = 60. With 12 in the pack the difference is -2, which max turns into 0.
  std::int32_t goldForWhatLacks() const {
    const Material material = materialOf(level_->needitems);
    const std::int32_t lacking = material.count - actions::getMe().getPackCount(material.item);
    return std::max(0, lacking) * level_->moneynum;
  }

  void levelUp() {
    if (!level_) return;
    const Material material = materialOf(level_->needitems);
    // Read once, so that the need that is checked and the payment that is sent belong together.
    const bool gold = payGold_.ticked();
    if (ui::met({gold ? ui::gold(goldForWhatLacks(), "qv_ac_381")
                      : ui::items(material.item, material.count, "qv_ac_338")}))
      chibang_up(wing_->php_id, gold ? Payment::GoldForWhatLacks : Payment::Material);
  }

  ui::Backdrop night_{*this, "night", "wings_night", "png"};
  ui::FillBar experience_{*this, "img_exp", "text_exp"};
  ui::TickBox payGold_{*this, "btn_sel"};
  // Null until onInitUIComplete adds the picture to its panel.
  ui::FramedPicture* material_ = nullptr;
  Wing wing_;
  std::shared_ptr<const model::WingLevelData> level_;
};

// Each try adds growth, until the wing reaches its next stage and learns a skill.
class QVChibangJinjieWin final : public ui::TitledDialog {
 public:
  QVChibangJinjieWin() : TitledDialog("Atitle_chibangjj") { loadUIXml(); }

  // Works only after onInitUIComplete, which sets skill_ and material_.
  void setData(const Wing& wing) {
    const auto next = nextStage(*wing);
    if (!next) return hide();
    wing_ = wing;
    // nextStage found the next row through this same one, so the present row exists.
    stage_ = model::WingsLib::getInstance().getStageData(wing->stageid);

    // The skill comes from the next stage, the material below from the present one.
    const WingSkill skill = skillTaughtBy(*next);
    skill_->show(ui::FramedPicture::EMPTY, ui::skillPicture(skill.key));
    write("info_name_text", skill.name);
    write("text_zhenqi", std::to_string(wing->stage));
    const Material material = materialOf(stage_->needitems);
    showMaterial(*material_, material.item);
    write("text_need", "x" + std::to_string(material.count));
    update_info();
  }

 private:
  static constexpr int LEVELS_PER_STAGE = 5;

  void onInitUIComplete() override {
    write("dangqian_static_text",
          core::Language::getstr("qv_ac_387") + "\n" + core::Language::getstr("qv_ac_388"));
    skill_ = &ui<ui::BrelPanel>("icon_bg")->add<ui::FramedPicture>(154, 154);
    material_ = &ui<ui::BrelPanel>("need_icon_bg")->add<ui::FramedPicture>(128, 128, 10);
    onTap("jinjie_btn", [this] { advance(); });
    addListener(CHIBANG_JINJIE_UPDATE, [this](const Growth& growth) {
      if (!wing_ || growth.data != wing_->php_id) return;
      // stage_ is read only in setData and would be out of date after an advance, so the dialog
      // closes instead of redrawing.
      if (growth.is_up) return hide();
      update_info();
    });
  }

  void update_info() { growth_.glideAtPace(wing_->sexp, stage_->maxexp, 1000ms); }

  void advance() {
    if (!wing_) return;
    const Material material = materialOf(stage_->needitems);
    // A wing at stage 2 needs level 5 * 2 = 10, besides the material.
    if (ui::met({ui::items(material.item, material.count, "qv_ac_338"),
                 ui::need(wing_->lv >= LEVELS_PER_STAGE * wing_->stage, "qv_ac_380")}))
      chibang_jinjie(wing_->php_id);
  }

  ui::Backdrop night_{*this, "night", "wings_night", "png"};
  ui::FillBar growth_{*this, "img_exp", "text_exp"};
  ui::FramedPicture *skill_ = nullptr, *material_ = nullptr;
  Wing wing_;
  std::shared_ptr<const model::WingsStageData> stage_;
};

using namespace frame::steps;

// A script names the wing by the table's id.
const auto setWing = step("setData", [](auto& window, const core::WindowRequest& request) {
  // The pointer form of any_cast gives null for another type instead of throwing, which leads to
  // the lookup by id.
  const auto* given = std::any_cast<Wing>(&request.data);
  const Wing wing =
      given ? *given
            : model::WingsLib::getInstance().getWData(frame::dataOf<std::int32_t>(request));
  if (wing) window.setData(wing);
});

// The first dialog needs only the id and takes the plain setData step; the other two need the
// whole record and go through setWing.
const frame::Windows wingDialogRows{[](frame::WindowTable& table) {
  table.reuse<QVChibangAlertWin>("qvchibangalertwin").once(add).then(name, setData, show);
  table.reuse<QVChibangupWin>("qvchibangupwin").once(add).then(setWing, name);
  table.reuse<QVChibangJinjieWin>("qvchibangjinjiewin").once(add).then(setWing, name);
}};

}  // namespace
}  // namespace wings
