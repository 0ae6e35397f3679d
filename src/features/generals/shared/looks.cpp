/*
 * Turns a general's record and table entry into what is drawn: texts, inks, skill icons and the
 * full-length portrait. The free functions keep nothing between calls, so a window calls them
 * again after each change. Portrait remembers the face it was last given and loads a file only
 * when that changes.
 */
#include "features/generals/shared/looks.h"

#include "core/events.h"

namespace generals {
namespace {

constexpr std::size_t SKILL_FRAMES = 5;

class SkillIcon final : public ui::Component {
 public:
  SkillIcon(const model::QVWJSkillData& skill, bool open) {
    const std::string id = std::to_string(skill.id);
    setName("skill");
    setGrey(open ? 0 : 1);
    // The id is captured by value, because the tap comes long after the reference to the skill has
    // gone.
    onTap(add<display::Image>(ui::picture("skillicon", skill.icon)), [id] {
      core::openWindow("qvwujiangskillinfowin",
                       InfoRequest{.typa = InfoRequest::SKILL, .skillname = id});
    });
  }
};

}  // namespace

std::string nameOf(const model::QVWujiangData& general) {
  return general.WujiangRes ? general.WujiangRes->name : std::to_string(general.id);
}

display::Texture headOf(const model::QVWujiangData& general) {
  return ui::picture("char_head", general.WujiangRes ? general.WujiangRes->head : "charhead_10000");
}

void inkByGrade(ui::BrelNewText& name, std::int32_t grade) {
  constexpr struct {
    display::Rgb fill, outline;
  } INKS[] = {{0xC248FC, 0x4E0053}, {0xFF6000, 0x681E01}, {0xFFEA00, 0x871203}};
  // Grade 2 takes the second pair; grades below 1 or above 3 take the first or the last.
  const auto& ink = INKS[std::clamp(grade, 1, 3) - 1];
  name.inColor(ink.fill);
  name.outColor(static_cast<int>(ink.outline));
}

void showSkills(ui::Window& window, const General& general) {
  std::vector<std::string> ids;
  if (general && general->WujiangRes) ids = core::splitToKeep(general->WujiangRes->skill, ',');
  // Exactly five entries, padded or cut, so that the loop visits each panel and clears it even
  // when there are fewer skills or no general.
  ids.resize(SKILL_FRAMES);
  for (std::int32_t n = 0; n < std::ssize(ids); ++n) {
    ui::BrelPanel& frame = *window.ui<ui::BrelPanel>("cunrtl_" + std::to_string(n + 1));
    if (display::DisplayObject* old = frame.find("skill")) old->removeFromParent();
    const auto skill = model::QVWJSkillLib::getInstance().getData(ids[n]);
    if (!skill) continue;
    // With skillOpenNum 2 the icons at n = 0 and 1 are lit, and the others grey.
    auto& icon = frame.add<SkillIcon>(*skill, n < general->skillOpenNum);
    icon.moveTo((frame.area().width - icon.width()) / 2, (frame.area().height - icon.height()) / 2);
  }
}

void Portrait::show(const General& general) {
  const std::string face = general && general->WujiangRes ? general->WujiangRes->face : "";
  // The new face is stored and the former one compared in one step. An equal face leaves the
  // picture, or its loading, undisturbed.
  if (std::exchange(face_, face) == face) return;
  // Without this a slow file of the former general could still arrive and be added to the new
  // portrait.
  file_.cancel();
  clear();
  if (face.empty()) return;
  file_.load("charbody", face, "png", [this](const display::Texture& picture) {
    if (picture) add<display::Image>(picture).resize(size_.width, size_.height);
  });
}

}  // namespace generals
