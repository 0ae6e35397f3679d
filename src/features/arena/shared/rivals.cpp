/*
 * Formats reward amounts, opens a rival's page and lays out the rows of a reward table. A row can
 * be filled repeatedly, since setData() derives its height, paper, medal and texts from the given
 * bracket alone.
 */
#include "features/arena/shared/rivals.h"

#include "core/convert.h"
#include "core/events.h"
#include "core/language.h"
#include "features/friends/commands.h"

namespace arena {
namespace {

constexpr std::size_t BRACKETS_WITH_A_MEDAL = 3;
constexpr const char* BRACKET_MEDALS[] = {"no.1", "no.2", "no.3"};
// Index 3 reads the first key and index 10 the last, so the keys and the medals together must make
// up BracketRow::BRACKETS.
constexpr const char* BRACKET_KEYS[] = {"jingji_jianglimingci1", "jingji_jianglimingci2",
                                        "jingji_jianglimingci3", "jingji_jianglimingci4",
                                        "jingji_jianglimingci5", "jingji_jianglimingci6",
                                        "jingji_jianglimingci7", "jingji_jianglimingci8"};

}  // namespace

std::string times(double amount) {
  return "x" + core::toText(amount);
}

void lookAtRival(const std::string& sid, std::int32_t type, std::int32_t server) {
  constexpr std::int32_t WITHOUT_A_PROFILE = 2;
  if (type == WITHOUT_A_PROFILE)
    core::alertWindowQV(core::Language::getstr("qv_ac_287"));
  else
    friends::friend_playerinfo(sid, server);
}

double BracketRow::heightOf(const Bracket& bracket) {
  if (bracket.index == 0) return 120;
  return bracket.index < BRACKETS_WITH_A_MEDAL ? 90 : 80;
}

void BracketRow::setData(const Bracket& bracket) {
  const double height = heightOf(bracket);
  ui::BrelPanel& paper = *ui<ui::BrelPanel>("paper");
  paper.setBG(bracket.index % 2 == 0 ? "zhenqibg1" : "zhenqibg2");
  paper.setHeight(height);
  paper.refurbishSize();
  ui::BrelPanel& line = *ui<ui::BrelPanel>("line");
  line.setY((height - line.area().height) / 2);

  // A row filled earlier may still carry a medal, which would otherwise stay on under the next
  // bracket.
  if (medal_) std::exchange(medal_, nullptr)->removeFromParent();
  const bool medalled = bracket.index < BRACKETS_WITH_A_MEDAL;
  if (medalled) {
    // The medal is twice as wide as it is high and leaves 4 free above and below. A height of 120
    // gives 224 by 112 at x 58, and a height of 90 gives 164 by 82 at x 88, so both are centred on
    // x 170.
    const int size = static_cast<int>(height) - 8;
    medal_ = &paper.add<ui::BrelNewImage>(BRACKET_MEDALS[bracket.index], 2 * size, size, "title");
    medal_->moveTo(170 - size, 4);
  }
  write(
      "text_bracket",
      medalled ? "" : core::Language::getstr(BRACKET_KEYS[bracket.index - BRACKETS_WITH_A_MEDAL]));

  const bool silver = bracket.second.empty();
  ui("coin")->setVisible(silver);
  write("text_silver", silver ? bracket.first : "");
  write("text_first", silver ? "" : bracket.first);
  write("text_second", bracket.second);
}

}  // namespace arena
