/*
 * Puts the game help together as one long string of markup and shows it in a dialog. The small
 * helpers fetch numbered language pieces and colour them, gameHelp joins them in reading order,
 * and the window asks for the result once its layout is ready.
 */
#include "core/events.h"
#include "core/language.h"
#include "features/guidance/wording.h"
#include "frame/window_table.h"
#include "ui/blocks/rules_text.h"
#include "ui/blocks/titled_dialog.h"

namespace guidance {
namespace {

// The help is cut into numbered pieces, so that single words can stand out.
std::string piece(int number) {
  // The number goes straight into the key, so piece(17) reads "shuoming_info17".
  return core::Language::getstr("shuoming_info" + std::to_string(number));
}

std::string stressed(std::string_view words) {
  return ui::inked(words, 0xD00A0A);
}

std::string section(int number) {
  return ui::inked(piece(number), 0x303AD1, 40);
}

constexpr const char* INDENT = "    ";

// A paragraph of the pieces from `first` to `last`, of which every second one is stressed.
std::string paragraph(int first, int last) {
  // The stress is counted from `first`, not from the piece's own number: paragraph(1, 3) stresses
  // piece 2, and paragraph(4, 6) stresses piece 5. A paragraph of one piece, such as paragraph(33,
  // 33), has no stress.
  std::string text = INDENT;
  for (int number = first; number <= last; ++number)
    text += (number - first) % 2 == 1 ? stressed(piece(number)) : piece(number);
  return text;
}

std::string qualities() {
  return ui::inked(piece(17), 0xFFFFFF) + "->" + ui::inked(piece(18), 0x2C9620) + "->" +
         ui::inked(piece(19), 0x008BB3) + "->" + ui::inked(piece(20), 0x8210CB) + "->" +
         ui::inked(piece(21), 0xD74B06) + "。";
}

std::string gameHelp() {
  // The pieces 1 to 39 are used once each and in order, with 17 to 21 inside qualities(). A piece
  // put in between shifts the numbers of all later keys and the parity within its paragraph.
  std::string help = breaks(1);
  help += paragraph(1, 3) + breaks(4) + paragraph(4, 6) + breaks(4) + paragraph(7, 9) + breaks(6);
  help += section(10) + breaks(3) + piece(11) + breaks(6);
  help += section(12) + breaks(2);
  help += INDENT + piece(13) + stressed("10") + piece(14) + stressed("10") + piece(15) + breaks(1);
  help += INDENT + piece(16) + qualities() + breaks(6);
  help += section(22) + breaks(2) + paragraph(23, 31) + breaks(6);
  help += section(32) + breaks(2) + paragraph(33, 33) + breaks(6);
  help += section(34) + breaks(2) + paragraph(35, 37) + breaks(1);
  help += INDENT + piece(38) + stressed("100%") + piece(39);
  return help;
}

class Qvgameshuoming final : public ui::TitledDialog {
 public:
  Qvgameshuoming() : TitledDialog("Atitle_shuoming") {
    windowName = "gameshuoming";
    loadUIXml();
  }
  void setData() {}  // the window takes no data

 private:
  void onInitUIComplete() override {
    help_.show({ui::written(gameHelp(), 34, 0x5A3614)});
    // The help gives way as soon as another window is announced.
    addListener(core::OPEN_WINDOW, [this] { hide(); });
  }

  ui::RulesText help_{*this, "container"};
};

using namespace frame::steps;
const frame::Windows gameHelpRows{[](frame::WindowTable& table) {
  table.recreate<Qvgameshuoming>("gameshuoming").then(add, setData, name, show);
}};

}  // namespace
}  // namespace guidance
