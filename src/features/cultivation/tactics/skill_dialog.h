#pragma once

#include "core/events.h"
#include "core/formatting.h"
#include "display/image.h"
#include "model/war_skills.h"
#include "ui/blocks/skill_tile.h"
#include "ui/blocks/titled_dialog.h"
#include "ui/widgets/panel.h"

namespace cultivation {

// A dialog about one tactic. It shows its picture, name and introduction, and gives way to any
// other dialog that opens.
class SkillDialog : public ui::TitledDialog {
 protected:
  explicit SkillDialog(std::string_view titleKey) : TitledDialog(titleKey) {
    whenBuilt([this] {
      setTexts({{"introduction_label", "jn_jianjie"}});
      icon_ = &ui<ui::BrelPanel>("icon_box")->add<display::Image>();
      icon_->setVisible(false);
    });
    addListener(core::OPEN_WINDOW, [this](const core::WindowRequest& request) {
      if (!windowName.empty() && request.windowName != windowName) hide();
    });
  }

  void showSkill(model::WarSkillLibQV::Skill skill) {
    skilldata = std::move(skill);
    if (!skilldata) return;
    icon_->setTexture(ui::skillPicture(skilldata->icon));
    icon_->resize(164, 164);
    icon_->setVisible(true);
    write("name_text", skilldata->name);
    write("introduction_text", skilldata->introduction);
  }

  void writeTableMarkup(std::string_view id, std::string markup) {
    ui<display::Text>(id)->setMarkup(core::changeHtmlText(std::move(markup)));
  }

  model::WarSkillLibQV::Skill skilldata;  // null if the dialog was opened without one

 private:
  display::Image* icon_ = nullptr;
};

}  // namespace cultivation
