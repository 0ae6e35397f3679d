/*
 * Shows one tactic with its level, cost and pairings, and lets the player raise it. setData fills
 * the texts and then calls showNeed, which stores the item that the last step costs. raise checks
 * that stored item together with the other conditions, so showNeed has to have run for the current
 * record first. The dialog closes once skill_up has been called, and also when a level-up event
 * names its tactic.
 */
#include "core/convert.h"
#include "core/language.h"
#include "features/cultivation/commands.h"
#include "features/cultivation/tactics/skill_dialog.h"
#include "frame/window_table.h"
#include "model/items.h"
#include "ui/blocks/framed_picture.h"
#include "ui/blocks/needs.h"

namespace cultivation {
namespace {

// Shows a tactic in full, and raises it by one level.
class QVBingfaLeveWin final : public SkillDialog {
 public:
  QVBingfaLeveWin() : SkillDialog("Atitle_bingfashengji") { loadUIXml(); }

  void setData(model::WarSkillLibQV::Skill skill) {
    showSkill(std::move(skill));
    // With a null skill the old texts stay as they are, and raise does nothing.
    if (!skilldata) return;
    write("level_text", core::toText(skilldata->level) + "/10");
    write("cost_text", "x" + core::toText(skilldata->money));
    writeTableMarkup("pairings_text",
                     model::WarSkillLibQV::getInstance().getHaveSkill(skilldata->id));
    showNeed();
  }

 private:
  static constexpr int TOP_LEVEL = 10;

  void onInitUIComplete() override {
    setTexts({{"pairings_label", "jn_dapei"},
              {"level_label", "jn_dengji"},
              {"cost_label", "jn_xiaohao"},
              {"need_label", "jn_shuliandu"},
              {"up_btn", "jn_shengji"}});
    onTap("up_btn", [this] { raise(); });
    // The event carries the id of the raised tactic, so a rise of another one leaves this dialog
    // open.
    addListener(SKILL_LEVE_UP_SUCESS, [this](std::int32_t id) {
      if (skilldata && skilldata->id == id) hide();
    });
  }

  // The last step takes an item, which shows in place of the proficiency.
  void showNeed() {
    // The level is the one held now: the item is asked for at level 9, for the step to 10.
    const bool lastStep = skilldata->level == TOP_LEVEL - 1;
    // Below the last step "0,0" sets both fields to 0, which clears what an earlier tactic left
    // there. A needPack with one part only gives a count of 0.
    const auto pair = core::splitToKeep(lastStep ? skilldata->needPack : "0,0", ',');
    item_ = core::toInteger(pair.front());
    itemCount_ = pair.size() > 1 ? core::toInteger(pair[1]) : 0;

    auto& box = *ui<ui::BrelPanel>("need_item");
    // setData can run again on the same window, so the picture of the previous tactic is taken out
    // first. It is found by the name set further down.
    if (DisplayObject* shown = box.find("item")) shown->removeFromParent();
    ui("need_sign")->setVisible(!lastStep);
    if (!lastStep) {
      setTexts({{"need_label", "jn_shuliandu"}});
      write("need_text",
            std::to_string(skilldata->shuliandu) + "/" + core::toText(skilldata->proficiency));
      return;
    }
    const auto item = model::ItemLib::getInstance().getItem(item_);
    auto& picture = box.add<display::Image>(ui::itemPicture(item.get()));
    picture.setName("item");
    picture.resize(100, 100);
    write("need_label", core::Language::getstr("qv_ac_886") + ":");
    write("need_text", "x" + std::to_string(itemCount_));
  }

  void raise() {
    // All four conditions are tested at every level. At level 10 the third one fails, so skill_up
    // isn't called; below level 9 the item condition asks for zero pieces of item 0.
    if (!skilldata ||
        !ui::met({ui::need(skilldata->shuliandu >= skilldata->proficiency, "qv_ac_351"),
                  ui::silver(skilldata->money, "qv_ac_92"),
                  ui::need(skilldata->level < TOP_LEVEL, "qv_ac_352"),
                  ui::items(item_, itemCount_, "qv_ac_93")}))
      return;
    skill_up(skilldata->SeverId);
    hide();
  }

  std::int32_t item_ = 0, itemCount_ = 0;
};

using namespace frame::steps;
const frame::Windows levelUpRows{[](frame::WindowTable& table) {
  table.reuse<QVBingfaLeveWin>("qvbingfaleveupwin").once(add).then(name, setData, show);
}};

}  // namespace
}  // namespace cultivation
