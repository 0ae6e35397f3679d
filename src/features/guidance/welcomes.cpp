/*
 * Offers two welcomes made from largely the same language keys, one in coloured markup and one in
 * plain text. Both windows fill "welcome_text" by themselves, so no data is handed to them. Only
 * the coloured one reports when it leaves the stage.
 */
#include "core/home_events.h"
#include "core/language.h"
#include "features/guidance/wording.h"
#include "frame/window_table.h"
#include "ui/blocks/titled_dialog.h"
#include "ui/widgets/text.h"

namespace guidance {
namespace {

using core::Language;

// The welcome in colours. However it closes, the guide then points at the fight button.
class QVFirstShuomingWin final : public ui::TitledDialog {
 public:
  QVFirstShuomingWin() : TitledDialog("Atitle_shuoming") { loadUIXml(); }
  void setData() {}  // the window takes no data

 private:
  void onInitUIComplete() override {
    const std::string greeting =
        Language::getstr("guide_greeting") + Language::getstr("guide_come_to");
    ui::BrelNewText& text = *ui<ui::BrelNewText>("welcome_text");
    text.setLineGap(8);
    // The blanks push the last words of the greeting to the right on their own line. They are
    // counted for this size of type, so a change of size or wording may call for another count.
    text.setMarkup("<br>" + boldly(greeting, GREETING_RED, 50) +
                   boldly(Language::getstr("guide_game_name"), GREETING_BLUE, 50) + "<br>" +
                   boldly(blanks(17) + Language::getstr("guide_world"), GREETING_RED, 50) +
                   breaks(4) + Language::getstr("guide_welcome_idle") +
                   Language::getstr("guide_welcome_team") + breaks(3) +
                   Language::getstr("guide_welcome_lord"));
  }

  // The event is sent here and not from a button's handler, so it doesn't depend on which way of
  // closing was used. No type is checked, unlike in VideoFrame.
  void remove_stage_handler() override { core::send(core::SHOW_HINT_ZHANDOU_BTN); }
};

// The shorter welcome, in plain text.
class QvgamefirstAlert final : public ui::TitledDialog {
 public:
  QvgamefirstAlert() : TitledDialog("Atitle_shuoming", "close_btn", "AframeTilteGree") {
    loadUIXml();
    // Plain text breaks its lines with "\n" where the other welcome uses markup. The piece
    // "guide_welcome_team" is left out here.
    write("welcome_text",
          "\n" + Language::getstr("guide_greeting") + Language::getstr("guide_come_to") +
              Language::getstr("guide_game_name") + Language::getstr("guide_world") + "\n\n" +
              Language::getstr("guide_welcome_idle") + "\n" +
              Language::getstr("guide_welcome_lord"));
  }
};

using namespace frame::steps;
const frame::Windows welcomeRows{[](frame::WindowTable& table) {
  table.reuse<QVFirstShuomingWin>("qvfirstshuomingwin").once(add).then(name, setData);
  table.reuse<QvgamefirstAlert>("gamefirstAlert").once(add).then(name, show);
}};

}  // namespace
}  // namespace guidance
