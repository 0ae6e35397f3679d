/*
 * Shows the rules of the guild war or of the adventures in one dialog. The type given to the
 * constructor decides title, picture, paragraphs and height, and is fixed for the object's life.
 * The window row at the end reads that type from the request's data.
 */
#include "frame/window_table.h"
#include "ui/blocks/backdrop.h"
#include "ui/blocks/rules_text.h"
#include "ui/blocks/titled_dialog.h"

namespace guild_war {
namespace {

constexpr const char* WAR_RULES = "jt";

// The rules of the guild war or, for any other type, the shorter ones of the adventures.
class QvjuntuanshuomingAlert final : public ui::TitledDialog {
 public:
  explicit QvjuntuanshuomingAlert(const std::string& typa = WAR_RULES)
      : TitledDialog(typa == WAR_RULES ? "Atitle_jtguize" : "Atitle_shuoming"),
        ofTheWar_(typa == WAR_RULES) {
    loadUIXml();
  }

 private:
  void onInitUIComplete() override {
    if (ofTheWar_) return showParagraphs(1, 5);
    for (const char* id : {"rootWin", "container1", "panel_14", "container"})
      ui<ui::BrelPanel>(id)->lengthen(-400);
    showParagraphs(6, 9);
  }

  void showParagraphs(int first, int last) {
    std::vector<ui::Paragraph> paragraphs;
    for (int number = first; number <= last; ++number)
      paragraphs.push_back({"juntuan_shuoming" + std::to_string(number), 37});
    rules_.show(paragraphs);
  }

  // Must stay declared before frieze_, whose initialiser reads it: members are initialised in the
  // order of their declaration.
  const bool ofTheWar_;
  ui::Backdrop frieze_{*this, "frieze", ofTheWar_ ? "rules_of_war" : "rules_of_adventure", "jpg"};
  ui::RulesText rules_{*this, "container", {.edge = 0, .margin = 20}};
};

using namespace frame::steps;
const frame::Windows rulesDialogRows{[](frame::WindowTable& table) {
  table.reuse<QvjuntuanshuomingAlert>("juntuanshuomingAlert")
      .made([](const core::WindowRequest& request) {
        // adventureRules() gives "qysm" as both key and value, which differs from "jt" and so
        // picks the adventures; a request without the key gets the war's rules.
        const auto data = frame::dataOf<core::Fields>(request);
        return std::make_unique<QvjuntuanshuomingAlert>(data.has("qysm") ? data.text("qysm")
                                                                         : WAR_RULES);
      })
      .once(add)
      .then(name, show);
}};

}  // namespace
}  // namespace guild_war
