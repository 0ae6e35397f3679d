/*
 * Shows one of several texts of rules, chosen by the string that the window is opened with. The
 * text is put together from numbered language keys, and the same string decides how high the frame
 * is. An empty string means the challenge's own rules, and an unknown one gives an empty text.
 */
#include "core/language.h"
#include "features/challenge/tall_dialog.h"
#include "frame/window_table.h"
#include "ui/blocks/rules_text.h"
#include "ui/blocks/titled_dialog.h"

namespace challenge {
namespace {

// The texts of the keys `prefix` + `first` to `prefix` + `last`, each with a line break after it.
std::string ruleLines(const std::string& prefix, int first, int last) {
  std::string lines;
  for (int number = first; number <= last; ++number)
    lines += core::Language::getstr(prefix + std::to_string(number)) + "\n";
  return lines;
}

std::string challengeRules() {
  std::string lines;
  for (int number = 1; number <= 7; ++number)
    lines += std::to_string(number) + "." + ruleLines("mj_info", number, number);
  // Each of the seven rules ends with a line break, so the text can't be empty here and only the
  // last break goes.
  lines.pop_back();
  return lines;
}

std::string rulesOf(const std::string& kind) {
  if (kind.empty()) return challengeRules();
  // Each group already ends with a line break, so the extra one leaves a blank line between
  // groups.
  if (kind == "zhandui")
    return ruleLines("zhandui_", 1, 4) + "\n" + ruleLines("zhandui_", 5, 8) + "\n" +
           ruleLines("zhandui_", 9, 11);
  if (kind == "bwdh") return ruleLines("biwudahui_", 1, 6);
  if (kind == "bzt")
    return ruleLines("bazhentu_", 1, 1) + "\n" + ruleLines("bazhentu_", 2, 2) + "\n" +
           ruleLines("bazhentu_", 3, 3);
  return "";
}

// The rules of the challenge, the corps, their tournament or the formation.
class QVMJInfoWin final : public ui::TitledDialog {
 public:
  QVMJInfoWin() : TitledDialog("Atitle_wanfashuoming") { loadUIXml(); }

  void setData(const std::string& kind) {
    const bool tall = kind == "zhandui" || kind == "bwdh";
    const double change =
        setFrameHeight(*this, tall ? TALL : USUAL, {"con", "panel_14", "container"});
    // Moving up by half the change keeps the frame's middle in place. Growing from 1058 to 1558
    // moves it up by 250, and a frame limited by the screen moves by less. On shrinking, the
    // change is negative and the frame moves down.
    ui("rootWin")->setY(ui("rootWin")->y() - change / 2);
    rules_.show({ui::written(rulesOf(kind))});
  }

 private:
  static constexpr double USUAL = 1058, TALL = 1558;  // the frame's heights

  ui::RulesText rules_{*this, "container", {.edge = 5, .margin = 20}};
};

using namespace frame::steps;
const frame::Windows rulesRows{[](frame::WindowTable& table) {
  table.reuse<QVMJInfoWin>("qvmjinfowin").once(add).then(name, setData, show);
}};

}  // namespace
}  // namespace challenge
