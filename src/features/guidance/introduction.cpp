/*
 * Shows either the welcome, for level 0, or the notes on the features around one of four levels.
 * setData keeps the request and fills the window from it, and hide looks at the same request to
 * decide whether the guide has to go on. Besides its button, three events from elsewhere close the
 * window.
 */
#include "core/events.h"
#include "core/home_events.h"
#include "core/language.h"
#include "features/guidance/commands.h"
#include "features/guidance/wording.h"
#include "frame/window_table.h"
#include "ui/blocks/rules_text.h"
#include "ui/widgets/pictures.h"
#include "ui/widgets/text.h"

namespace guidance {
namespace {

using core::Language;

// The notes on the features that open around a level. `tag` is the number in their ids and keys.
struct NotePanel {
  // The level and the tag may differ: the row for level 11 has the tag "12", so it uses "bg12" and
  // the notes "video_12_0" to "video_12_2".
  std::int32_t level;
  const char* tag;
  int notes;
};
// These levels, together with 0, are the ones that the replay list offers. For any other level the
// window has neither heading nor notes.
constexpr NotePanel NOTE_PANELS[] = {{11, "12", 3}, {20, "20", 3}, {35, "35", 4}, {45, "45", 3}};

class VideoFrame final : public ui::GameNewWindow {
 public:
  VideoFrame() { loadUIXml(); }

  void setData(const Introduction& introduction) {
    shown_ = introduction;
    addWarText();
  }

  void hide() override {
    // Several listeners can ask for hiding. On a disposed window the call ends here, so the hint
    // isn't sent once more.
    if (disposed()) return;
    // A replay of the welcome also has level 0, so the type must be checked too, or the replay
    // would bring up the hint again.
    if (shown_.lv == 0 && shown_.showtype == Introduction::FIRST_ENTRY)
      core::send(core::SHOW_HINT_ZHANDOU_BTN);
    GameNewWindow::hide();
  }

 private:
  void onInitUIComplete() override {
    onTap("close_btn", [this] { hide(); });
    onTap("down_btn", [this] { turn(true); });
    onTap("up_btn", [this] { turn(false); });
    addListener(core::OPEN_WINDOW, [this] { hide(); });
    addListener(core::STOP_WAR_PROCESS, [this] { hide(); });
    addListener(core::SHOW_RECONNECT, [this] { hide(); });
    body_.view().setFade(0);  // the arrow tells that it goes on
    turn(false);
  }

  void addWarText(double size = 40) {
    // The window is reused, so the texts of the last request are cleared before new ones are
    // written.
    body_.show({});
    showHeading("");
    if (shown_.lv == 0) showWelcome(size);
    for (const NotePanel& panel : NOTE_PANELS) {
      // The visibility is set for every panel, not just the matching one, which hides the panel of
      // an earlier request.
      ui(std::string("bg") + panel.tag)->setVisible(panel.level == shown_.lv);
      if (panel.level == shown_.lv) showNotes(panel);
    }
  }

  void showWelcome(double size) {
    showHeading("<br>" + boldly(blanks(13) + Language::getstr("guide_greeting"), GREETING_RED, 50) +
                "<br>" + boldly(Language::getstr("guide_come_to"), GREETING_RED, 50) +
                boldly(Language::getstr("guide_game_name"), GREETING_BLUE, 46) +
                boldly(Language::getstr("guide_world"), GREETING_RED, 50));
    body_.show({ui::written(Language::getstr("qv_video_first_0") + breaks(5) +
                                Language::getstr("qv_video_first_1") + breaks(3) +
                                Language::getstr("qv_video_first_2") + breaks(2),
                            size, WELCOME_BROWN)});
  }

  void showNotes(const NotePanel& panel) {
    for (int note = 0; note < panel.notes; ++note) {
      // The id of the field is also the end of its language key: the first note for level 20 goes
      // into "video_20_0" and comes from "qv_video_20_0".
      const std::string id = std::string("video_") + panel.tag + "_" + std::to_string(note);
      write(id, Language::getstr("qv_" + id));
    }
    showHeading("<br>" + boldly(blanks(15) + Language::getstr("guide_greeting"), GREETING_RED, 46) +
                "<br>" + boldly(blanks(2) + Language::getstr("guide_reached"), GREETING_RED, 46) +
                boldly(std::to_string(panel.level), GREETING_BLUE, 46) +
                boldly(Language::getstr("guide_look_below"), GREETING_RED, 46));
  }

  void showHeading(const std::string& markup) {
    ui<ui::BrelNewText>("heading")->setLineGap(8);
    ui<ui::BrelNewText>("heading")->setMarkup(markup);
  }

  // Only the welcome has a text that scrolls; on the other pages the arrows just take turns.
  void turn(bool down) {
    ui("down_btn")->setVisible(!down);
    ui("up_btn")->setVisible(down);
    // There are just two positions, 0 and 400, so a tap jumps between them instead of scrolling
    // step by step.
    body_.view().setPosition({0, down ? 400.0 : 0.0});
  }

  Introduction shown_;
  ui::RulesText body_{*this, "body", {.edge = 0, .margin = 34.5}};
};

using namespace frame::steps;
const frame::Windows introductionRows{[](frame::WindowTable& table) {
  // setData comes before show, so the texts are in place when the window appears.
  table.reuse<VideoFrame>("videowin").once(add).then(name, setData, show);
}};

}  // namespace
}  // namespace guidance
