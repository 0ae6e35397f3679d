/*
 * Shows the page on which the player chooses one of three pairs of wings and sees its picture,
 * attributes and ten skills. A tap on a box goes to select(), which stores the record in wing_ and
 * redraws; the four buttons then act on wing_ by opening a dialog or sending a command. Replies
 * come back as events, and each leads to updateAllInfo(), which reads the records afresh. So wing_
 * must be set before any button or event is handled.
 */
#include "core/home_events.h"
#include "core/language.h"
#include "features/generals/commands.h"
#include "features/wings/records.h"
#include "frame/window_table.h"
#include "ui/blocks/backdrop.h"
#include "ui/blocks/framed_picture.h"
#include "ui/blocks/needs.h"
#include "ui/blocks/row_list.h"
#include "ui/blocks/single_line.h"
#include "ui/blocks/skill_tile.h"
#include "ui/item_window.h"

namespace wings {
namespace {

using core::Language;

// One of a wing's ten skills, or the stage that will teach it.
class QVChibangjinengitem final : public ui::GameItemWindow {
 public:
  QVChibangjinengitem() {
    box_.setX((WIDTH - SIDE) / 2);
    // Fits the longer side to 100: a picture of 50 by 80 gets the scale 100 / 80 = 1.25.
    lock_.setScale(100 / std::max(lock_.width(), lock_.height()));
    lock_.moveTo((SIDE - lock_.width()) / 2, (SIDE - lock_.height()) / 2);
    label_.outColor(0x000000);
    onTap(*this, [this] { describe(); });
  }

  void setData(const WingSkill& skill) {
    skill_ = skill;
    const bool locked = skill.key.empty();
    setName("skill_" + std::to_string(skill.number));
    // A locked skill has an empty key, so the box gets an empty texture and the lock is shown in
    // its place.
    box_.show(ui::FramedPicture::EMPTY, locked ? display::Texture() : ui::skillPicture(skill.key));
    lock_.setVisible(locked);
    label_.setText(locked ? core::getDx(skill.number) + Language::getstr("qv_ac_1165")
                          : skill.name);
  }

  // A fixed size keeps the tiles even, however long a name is. The label ends at 160 + 54 = 214,
  // which leaves 20 below it.
  display::Rect extent() const override { return {0, 0, WIDTH, 234}; }
  // Names DisplayObject's version outright, so that no override in the classes between is used.
  DisplayObject* hit(display::Point own) override { return DisplayObject::hit(own); }

 private:
  static constexpr double WIDTH = 195, SIDE = 154;

  void describe() const {
    if (skill_.key.empty()) return;
    using generals::InfoRequest;
    core::openWindow("qvwujiangskillinfowin", InfoRequest{.typa = InfoRequest::WING_SKILL,
                                                          .name = skill_.name,
                                                          .skillid = skill_.key,
                                                          .introduction = skill_.introduction});
  }

  WingSkill skill_;
  ui::FramedPicture& box_ = add<ui::FramedPicture>(SIDE, SIDE);
  // Is added to box_, so box_ must be declared first: members are initialized in the order of
  // their declaration.
  display::Image& lock_ = box_.add<display::Image>(ui::picture("cn_newui1", "wujiangLock"));
  ui::BrelNewText& label_ = ui::addSingleLine(*this, {0, 160, WIDTH, 54}, 30, 0xFFFFFF);
};

// The three pairs of wings, the chosen one before the moon.
class QVChibangWin final : public ui::GameNewWindow {
 public:
  QVChibangWin() { loadUIXml(); }

  void setData() { select(1); }

 private:
  // The plate names an active pair in the list; the colour is for the name of the chosen one.
  struct Look {
    const char* plateKey;
    display::Rgb colour;
  };
  static constexpr Look LOOKS[] = {
      {"qv_ac_393", 0x0BCEFF}, {"qv_ac_394", 0xFF3B0E}, {"qv_ac_395", 0x12D412}};
  // The count follows LOOKS, but a further pair also needs its own box, name text and language
  // keys in the same numbering.
  static constexpr std::int32_t PAIRS = std::size(LOOKS), FIRST_ADVANCE_LEVEL = 5;

  void onInitUIComplete() override {
    setTexts({{"title", "Atitle_chibang"},
              {"textarea_58", "qv_ac_1295"},
              {"textarea_72", "qv_ac_1296"}});
    ui<ui::BrelPanel>("rootWin")->hideBackground();
    ui<ui::BrelPanel>("scalingWin")->hideBackground();
    for (std::int32_t id = 1; id <= PAIRS; ++id) {
      boxOf(id).add<display::Image>(ui::picture("skillicon", "chibang_sel_" + std::to_string(id)));
      onTap(boxOf(id), [this, id] { select(id); });
    }
    // One marker serves all the boxes; select() moves it from one to another.
    selection_ = &boxOf(1).add<display::Image>(ui::picture("cn_newui", "wujiang_select"));
    selection_->resize(150, 150);
    selection_->moveTo(13, 16);

    onTap("cunrt_1", [this] { levelUp(); });
    onTap("cunrt_2", [this] { advance(); });
    // The dialog gets the table's id, not php_id, and compares it with the id in the activation
    // event.
    onTap("cunrt_3", [this] { core::openWindow("qvchibangalertwin", core::toInteger(wing_->id)); });
    onTap("cunrt_4", [this] { wearOrTakeOff(); });
    // A reply may come after another pair was chosen, so each redraws the chosen one.
    for (const auto* event :
         {&CHIBANG_JIHUO_UPDATE, &core::CHIBANG_WEAR_UPDATE, &core::CHIBANG_OFF_UPDATE})
      addListener(*event, [this] { updateAllInfo(); });
    // These events carry a Growth instead of an id, so they can't stand in the list above, whose
    // elements share one type.
    for (const auto* event : {&CHIBANG_UP_UPDATE, &CHIBANG_JINJIE_UPDATE})
      addListener(*event, [this] { updateAllInfo(); });
  }

  // The skills give up most of the height that a low screen lacks, and scroll instead. The pair
  // shrinks a little, so that the second row can be seen.
  void reSetScalingWin() override {
    constexpr double MOON = 416;  // its middle, in the panel of the pair
    ui::BrelPanel& pair = *ui<ui::BrelPanel>("pair");
    // Takes half of the shrinking: a scalingProportion of 0.8 gives 0.9, and anything above 1 is
    // held at 1.
    const double scale = std::min((1 + scalingProportion) / 2, 1.0);
    const double saved = pair.area().height * (1 - scale);
    pair.setScale(scale);
    // Half of the lost width goes to the left, which keeps the smaller panel centred.
    pair.setX(pair.area().width * (1 - scale) / 2);
    // At a scale of 0.9 the point 416 moves up to 374.4, so the sky rises by the same 41.6.
    ui("sky")->setY(-MOON * (1 - scale));  // which stays behind the chosen pair
    // Counts from the present position, so each further call would move the panel again.
    ui("cunrt_bg3")->setY(ui("cunrt_bg3")->y() - saved);
    // What the pair saved is given back to the skills: with 50 saved and a getup of 120 both
    // panels change by -70.
    for (const char* id : {"cunrt_bg3", "tiles"}) ui<ui::BrelPanel>(id)->lengthen(saved - getup);
  }

  // The callback of a running load uses this page's widgets, so it must not come after they are
  // cleared.
  void otherClear() override { pictureFile_.cancel(); }

  ui::BrelPanel& boxOf(std::int32_t id) { return *ui<ui::BrelPanel>("cunr_" + std::to_string(id)); }

  void select(std::int32_t id) {
    const Wing wing = model::WingsLib::getInstance().getWData(id);
    // A second tap on the chosen pair would otherwise remove its picture and load it again.
    if (wing == wing_) return;
    wing_ = wing;
    const std::string number = std::to_string(id);
    boxOf(id).put(*selection_);
    write("cunrt_6", Language::getstr("qv_chibang_miaoshu" + number));
    write("cunrt_7", Language::getstr("qv_chibang_name" + number));
    ui<display::Text>("cunrt_7")->setColour(LOOKS[id - 1].colour);
    showPicture("chibang_" + number);
    updateAllInfo();
  }

  void showPicture(const std::string& name) {
    // The old picture goes at once, so that it isn't seen beside the new name while the file
    // loads. The pointer is cleared in the same step and stays null if the load fails.
    if (picture_) std::exchange(picture_, nullptr)->removeFromParent();
    pictureFile_.load(name, "png", [this](const display::Texture& texture) {
      if (!texture) return;
      picture_ = &ui<ui::BrelPanel>("cunrt_5")->add<display::Image>(texture);
      picture_->resize(417, 380);
    });
  }

  void updateAllInfo() {
    for (std::int32_t id = 1; id <= PAIRS; ++id) {
      const bool active = model::WingsLib::getInstance().getWData(id)->stage != 0;
      write("chibang_name" + std::to_string(id),
            Language::getstr(active ? LOOKS[id - 1].plateKey : "qv_ac_392"));
    }
    // Stage and php_id answer different questions: a stage other than 0 allows levelling and
    // advancing, while the sign of php_id chooses between activating and wearing, so just one of
    // those two buttons is in sight.
    ui("cunrt_1")->setVisible(wing_->stage != 0);
    ui("cunrt_2")->setVisible(wing_->stage != 0);
    ui("cunrt_3")->setVisible(wing_->php_id <= 0);
    ui("cunrt_4")->setVisible(wing_->php_id > 0);
    setTexts({{"cunrt_4", wing_->isuse == 0 ? "qv_ac_390" : "qv_ac_389"}});
    // Reads back the text that was set just above, so the order of these two lines matters.
    ui<ui::BrelNewButton>("cunrt_4")->actsOn(ui<ui::BrelNewButton>("cunrt_4")->text());
    writeAttributes(*this, "shuxing_text", attributesOf(*wing_));
    write("cunrt_8", Language::getstr("qv_ac_391",
                                      {{"num", core::getDx(wing_->stage)}, {"count", wing_->lv}}));
    skills_.show(skillsOf(*wing_));
  }

  void levelUp() {
    // Checked before opening, because the dialog would hide itself if there were no next level.
    if (ui::met({ui::need(nextLevel(*wing_) != nullptr, "qv_ac_382")}))
      core::openWindow("qvchibangupwin", wing_);
  }

  void advance() {
    // This is only the lowest bar, that of stage 1. A wing at stage 3 and level 6 gets into the
    // dialog, which then asks for level 15.
    if (ui::met({ui::need(wing_->lv >= FIRST_ADVANCE_LEVEL, "qv_ac_384"),
                 ui::need(nextStage(*wing_) != nullptr, "qv_ac_383")}))
      core::openWindow("qvchibangjinjiewin", wing_);
  }

  void wearOrTakeOff() {
    if (wing_->isuse == 0)
      chibang_wear(wing_->php_id);
    else
      chibang_off(wing_->php_id);
  }

  ui::Backdrop sky_{*this, "sky", "wings_sky", "jpg"};
  ui::RowList<QVChibangjinengitem, WingSkill> skills_{*this, "tiles"};
  ui::PictureFile pictureFile_;
  // picture_ is null while no picture is loaded; selection_ is set once, in onInitUIComplete.
  display::Image *picture_ = nullptr, *selection_ = nullptr;
  Wing wing_;
};

using namespace frame::steps;
const frame::Windows wingsPageRows{[](frame::WindowTable& table) {
  table.page<QVChibangWin>("qvchibangwin").once(add).then(name, setData, show, add);
}};

}  // namespace
}  // namespace wings
