// The two dialogs that show one stage with its boss.

#include "actions/steps.h"
#include "core/language.h"
#include "features/campaign/commands.h"
#include "frame/window_table.h"
#include "model/stages.h"
#include "ui/blocks/monster_head.h"
#include "ui/blocks/needs.h"
#include "ui/blocks/titled_dialog.h"

namespace campaign {
namespace {

using actions::info;
using core::Language;

// The picture is stretched to the panel's own size and takes child place 0, so that it lies
// beneath what the panel already holds.
void layGround(ui::BrelPanel& panel) {
  auto ground = std::make_unique<display::Image>(ui::picture("bigset", "qvfbtishi"));
  ground->resize(panel.area().width, panel.area().height);
  panel.add(std::move(ground), 0);
}

// Moves the idle fight to the stage, or says what the stage still needs.
class QVStageRukouWin final : public ui::TitledDialog {
 public:
  QVStageRukouWin() : TitledDialog("Atitle_fubenrukou", "closeImg") { loadUIXml(); }

  void setData(const model::StageData& stage) {
    // The stage has to be kept before anything is written, because isOpen() compares against
    // stage_.
    stage_ = stage;
    boss_.show(stage.monsterhead);
    write("text_name", stage.stagename);
    write("text_info", stage.miaoshu);
    write("text_need", Language::getstr("qv_ac_512", {{"lev", stage.level}}));
    ui("text_need")->setVisible(!isOpen());
    write("btn_jinru", Language::getstr(isOpen() ? "qv_ac_511" : "qv_ac_513"));
    // The button makes room for the line beside it: an open stage has no such line and puts the
    // button at 340, a closed one puts it at 636.
    ui("btn_jinru")->setX(isOpen() ? ALONE : BESIDE_THE_NEED);
  }

 private:
  static constexpr double ALONE = 340, BESIDE_THE_NEED = 636;  // where the button stands

  void onInitUIComplete() override {
    layGround(*ui<ui::BrelPanel>("panel_bg"));
    onTap("btn_jinru", [this] { enter(); });
  }

  // With fubenid 40, stage 40 is open and stage 41 isn't. The answer is worked out anew at each
  // call, so enter() goes by the progress at the tap and not by that at setData().
  bool isOpen() const { return info().fubenid >= stage_.id; }

  void enter() {
    // A player below the stage's level keeps the dialog. Past this check it closes in either case,
    // but the command goes out only for an open stage.
    if (!ui::met({ui::need(info().level >= stage_.level, "qv_ac_87")})) return;
    if (isOpen()) ui_s_fuben_map_net(stage_.id);
    hide();
  }

  ui::MonsterHead boss_{*this, "boss_head"};
  model::StageData stage_;
};

// Introduces the famous boss of a stage that a victory has just opened.
class QVStageTishiWin final : public ui::GameNewWindow {
 public:
  QVStageTishiWin() { loadUIXml(); }

  void setData(const model::StageData& stage) {
    boss_.show(stage.monsterhead);
    const model::MonsterData* boss = model::FubenLib::getInstance().getMonster(stage.bossPTId);
    // The catalogue may lack the boss, and then the title is left empty.
    write("text_title", boss ? boss->name + ":" : "");
    write("text_info", Language::L["text_bossAir_" + stage.bossPTId]);
    ui<display::Text>("text_drop")->setMarkup(Language::L["text_bossget_" + stage.bossPTId]);
  }

 private:
  void onInitUIComplete() override {
    layGround(*ui<ui::BrelPanel>("panel_bg"));
    setTexts({{"btn_ok", "qv_ac_138"}});
    onTap("btn_ok", [this] { hide(); });
  }

  ui::MonsterHead boss_{*this, "boss_head"};
};

using namespace frame::steps;
const frame::Windows stageDialogRows{[](frame::WindowTable& table) {
  table.reuse<QVStageRukouWin>("qvstagerk").once(add).then(name, setData, show);
  table.reuse<QVStageTishiWin>("qvstagetishiwin").once(add).then(name, setData, show);
}};

}  // namespace
}  // namespace campaign
