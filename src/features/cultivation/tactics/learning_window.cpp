#include "actions/steps.h"
#include "core/convert.h"
#include "core/language.h"
#include "features/bag/commands.h"
#include "features/cultivation/commands.h"
#include "features/cultivation/tactics/skill_dialog.h"
#include "features/smithy/commands.h"
#include "frame/window_table.h"
#include "ui/blocks/confirm.h"
#include "ui/blocks/needs.h"

namespace cultivation {
namespace {

using core::Language;

// What a tactic asks of the player's aptitudes.
struct Requirements {
  std::string lines, shortfall;
  bool met = false;
};

Requirements requirementsOf(const model::WarSkillDataQV& skill) {
  const std::string answer = model::WarSkillLibQV::getInstance().canLearnSkill(skill.id);
  const std::size_t first = answer.find("&&"), last = answer.rfind("&&");
  return {answer.substr(0, first), answer.substr(first + 2, last - first - 2),
          answer.ends_with("&&1")};
}

// The books of stratagems can't be taken apart; they are sold once they have been learned.
bool isStratagemBook(const model::PackItemDataQV& book) {
  return book.itemid >= 20211 && book.itemid <= 20224;
}

const char* whereToFindKey(const model::WarSkillDataQV& skill) {
  const int kind = core::toInteger(skill.id) / 10'000;
  return kind == 13 ? "qv_ac_880" : kind == 12 ? "qv_ac_881" : "qv_ac_882";
}

// Teaches a tactic from its book. Opened from the bag, it also gets rid of the book, or leads to
// the smithy, where the book trains a tactic that is learned already.
class QVBingfaLeanWin final : public SkillDialog {
 public:
  QVBingfaLeanWin() : SkillDialog("Atitle_moresbingfa") { loadUIXml(); }

  void setData(const TacticBook& book) {
    showSkill(book.data);
    itemdata = book.itemdata && book.itemdata->spdata ? book.itemdata : nullptr;
    is_xiulian = itemdata && skilldata && skilldata->SeverId > 0;
    showButtons();
    if (skilldata) showRequirements();
  }

 private:
  static constexpr display::Rgb LACKING = 0xD63C3A, READY = 0x00AA00;
  static constexpr double MIDDLE_X = 300, RIGHT_X = 490;  // where the learn button stands

  void onInitUIComplete() override {
    for (const char* id : {"requirements_text", "book_text", "note_text"})
      ui<ui::BrelNewText>(id)->outColorone(0x3A2412);  // bright green alone is faint on paper
    setTexts({{"requirements_label", "jn_xuexitiaojian"}, {"book_label", "jn_dengji"}});
    onTap("learn_btn", [this] { OnLeanClick(); });
    onTap("fenjie_btn", [this] { Onfenjie_btnClick(); });
    addListener(SKILL_STAR_SUCESS, [this](std::int32_t id) {  // with its first level
      if (skilldata && core::toInteger(skilldata->id) / 100 == id / 100) hide();
    });
  }

  void showButtons() {
    const bool sells = itemdata && isStratagemBook(*itemdata);
    const bool second = itemdata && (!sells || is_xiulian);
    ui("fenjie_btn")->setVisible(second);
    ui("learn_btn")->setX(second ? RIGHT_X : MIDDLE_X);
    write("fenjie_btn", Language::getstr(sells ? "qv_ac_156" : "jn_fenjie"));
    write("learn_btn", Language::getstr(is_xiulian ? "qv_ac_774" : "jn_xuexi"));
  }

  void showRequirements() {
    const Requirements asked = requirementsOf(*skilldata);
    writeTableMarkup("requirements_text", asked.lines);
    if (hasBook())
      showLine("book_text", "《" + bookTitle() + "》x1", READY);
    else
      showLine("book_text", Language::getstr(whereToFindKey(*skilldata), {{"name", bookTitle()}}));

    if (!asked.shortfall.empty())
      showLine("note_text", Language::getstr("qv_ac_883", {{"name", asked.shortfall}}));
    else if (hasBook())
      showLine("note_text", Language::getstr("qv_ac_884"), READY);
    else
      showLine("note_text", Language::getstr("qv_ac_885"));
  }

  void showLine(std::string_view id, const std::string& words, display::Rgb colour = LACKING) {
    write(id, words);
    ui<display::Text>(id)->setColour(colour);
  }

  bool hasBook() const {
    return actions::getMe().getPackCount(core::toInteger(skilldata->consume_prop)) >= 1;
  }

  // A tactic whose book the catalogue lacks lends it its own name.
  std::string bookTitle() const {
    const auto book = model::ItemLib::getInstance().getItem(skilldata->consume_prop);
    return book ? book->title : skilldata->name;
  }

  void OnLeanClick() {
    if (!skilldata) return;
    if (is_xiulian) {
      using smithy::SmithyRequest;
      core::openPage("qvronglianwin", SmithyRequest{itemdata, SmithyRequest::SECLUSION});
      hide();
    } else if (ui::met({{hasBook(), Language::getstr("qv_ac_349", {{"name", bookTitle()}})},
                        ui::need(requirementsOf(*skilldata).met, "qv_ac_350")})) {
      skill_study(core::toInteger(skilldata->id));
    }
  }

  // The question closes this dialog, so its OK acts on copies.
  void Onfenjie_btnClick() {
    if (!itemdata) return;
    const double book = itemdata->spdata->id, count = itemdata->itemcount;
    if (isStratagemBook(*itemdata))
      ui::confirm(
          {.text = Language::getstr("qv_ac_159", {{"num", itemdata->spdata->price * count}}),
           .okKey = "qv_ac_156",
           .send = [book, count] { bag::sell_items(book, count); }});
    else
      ui::confirm({.text = Language::getstr("ui_fenjie_info"),
                   .okKey = "qv_ac_157",
                   .send = [book] { bag::item_fenjie(core::toText(book)); }});
    hide();
  }

  model::PackItemLibQV::Row itemdata;
  bool is_xiulian = false;  // the learn button leads to training
};

using namespace frame::steps;
const frame::Windows learningRows{[](frame::WindowTable& table) {
  table.reuse<QVBingfaLeanWin>("qvbingfaleanwin").once(add).then(name, setData, show);
}};

}  // namespace
}  // namespace cultivation
