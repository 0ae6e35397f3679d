/*
 * Shows the guide for one plaque. setData picks a Guide by the plaque's number, writes its title,
 * joins its groups with a blank line between them and starts the unfolding last, when the texts
 * are in place. The helpers build each group as markup from numbered language texts, so the ranges
 * in guideOf must follow the numbering of those texts.
 */
#include "core/convert.h"
#include "core/language.h"
#include "frame/window_table.h"
#include "ui/blocks/rules_text.h"
#include "ui/blocks/unfolding.h"
#include "ui/game_window.h"

namespace residence {
namespace {

// The guides' texts are numbered.
std::string guideText(int number) {
  // A text may hold a temp placeholder, which becomes a line break.
  return core::Language::getstr("qv_ac_" + std::to_string(number), {{"temp", std::string("\n")}});
}

std::string redWord(int number) {
  return ui::inked(guideText(number), 0xFF0000, 36);
}

// A text in 【】 heads the lines that follow it.
std::string line(int number) {
  const std::string text = guideText(number);
  // The whole text takes the heading's colour and size, not just the part in brackets.
  return text.starts_with("【") ? ui::inked(text, 0xE2BD73, 36) : text;
}

std::string lines(int first, int last) {
  // Both ends are included, and newlines stand only between texts: lines(1092, 1093) gives 1092, a
  // newline, 1093.
  std::string all = line(first);
  for (int number = first + 1; number <= last; ++number) all += "\n" + line(number);
  return all;
}

// A first line that names two things in red.
std::string twoRedWords(int first) {
  // Text 1089 closes this line for every caller. From 1086 the line takes 1086, then 1087 and 1088
  // in red, then 1089, so its group goes on at 1090; from 1098 it uses up only 1098 to 1100, and
  // 1101 follows.
  return guideText(first) + redWord(first + 1) + "及" + redWord(first + 2) + guideText(1089) + "\n";
}

struct Guide {
  std::string title;
  std::vector<std::string> groups{};  // groups of lines, as markup
  bool ownHint = false;               // replaces the layout's hint
};

Guide guideOf(int plaque) {
  switch (plaque) {
    case 1:
      return {guideText(1034), {lines(1035, 1037), lines(1038, 1040), lines(1041, 1043)}};
    case 2:
      return {guideText(1044), {lines(1045, 1047), lines(1048, 1050), lines(1051, 1053)}};
    case 3:
      return {guideText(1054),
              {guideText(1055) + redWord(1056) + lines(1057, 1059), lines(1060, 1063),
               lines(1064, 1066)},
              true};
    case 4:
      return {guideText(1067),
              {guideText(1068) + redWord(1069) + "了！\n" + lines(1070, 1072), lines(1073, 1084)},
              true};
    case 5:
      return {guideText(1085),
              {twoRedWords(1086) + lines(1090, 1091), lines(1092, 1093), lines(1094, 1096)},
              true};
    case 6:
      return {guideText(1097),
              {twoRedWords(1098) + lines(1101, 1102), lines(1103, 1104), lines(1105, 1108)},
              true};
    case 7:
      return {"7"};
    case 8:
      return {guideText(1109), {twoRedWords(1110) + lines(1113, 1122)}};
    default:
      return {""};
  }
}

// What a plaque of the front hall teaches.
class QVzizhaiqiantinginfo final : public ui::GameNewWindow {
 public:
  QVzizhaiqiantinginfo() { loadUIXml(); }

  void setData(const core::Fields& plaque) {
    const Guide guide = guideOf(plaque.integer("uiname"));
    write("text_title", guide.title);
    auto& info = *ui<ui::BrelNewText>("text_info");
    info.setRim(ui::RED_WORDS_RIM);
    info.setMarkup(core::join(guide.groups, "\n\n"));
    if (guide.ownHint) setTexts({{"text_hint", "qv_ac_1023"}});
    unfolding_.start();
  }

 private:
  ui::Unfolding unfolding_{*this, "card", 100};
};

using namespace frame::steps;
const frame::Windows plaqueGuideRows{[](frame::WindowTable& table) {
  table.recreate<QVzizhaiqiantinginfo>("qvzzqiantinginfo").then(add, setData, name, show);
}};

}  // namespace
}  // namespace residence
