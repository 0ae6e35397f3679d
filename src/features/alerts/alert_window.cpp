/*
 * Builds the general alert with its words and up to two answers besides the close button. The data
 * has to be set before the window is added, because `onAdded` reads it to choose the background,
 * the text and the buttons; the window table keeps that order and makes a new window for each
 * alert. Words can change while the alert is open: they are fetched again after replies, and the
 * buttons are told what they now act on.
 */
#include "core/language.h"
#include "frame/window_table.h"
#include "model/jdata.h"
#include "ui/game_area.h"

namespace {

constexpr double WIDTH = 901, HEIGHT = 647;
constexpr double BUTTON_WIDTH = 230, BUTTON_MARGIN = 100;

// Parts two lines after a pause instead of where the first is full, which might leave a single
// character for the second.
void partAtPause(ui::BrelNewText& body, const std::string& markup) {
  constexpr std::string_view PAUSE = "，";
  for (std::size_t at = markup.find(PAUSE); at != std::string::npos && body.lineCount() == 2;
       at = markup.find(PAUSE, at)) {
    // Steps behind the comma, which then ends the first line. It also makes the next search start
    // after this comma, so the loop comes to an end.
    at += PAUSE.size();
    body.setMarkup(markup.substr(0, at) + "\n" + markup.substr(at));
    // Still two lines means that both halves fit. If a half is too long it wraps and makes a third
    // line; then the whole text is put back and the next comma is tried. Text that fits no comma
    // keeps its usual wrapping.
    if (body.lineCount() == 2) return;
    body.setMarkup(markup);
  }
}

// The game's general dialog for messages and questions. A new alert replaces an open one, whose
// handlers are then never called.
class AlertWindowEx final : public ui::GameNewWindow {
 public:
  AlertWindowEx() { windowName = "alert"; }
  void setData(core::Alert data) { data_ = std::move(data); }
  void resetpos() {
    panel_->moveTo((ui::gameArea().width - WIDTH) / 2, (ui::gameArea().height - HEIGHT) / 2);
  }

 private:
  void onAdded() override {
    add<ui::BrelCover>(ui::gameArea().width, ui::gameArea().height, 0).setAlpha(0);
    const bool titled = !data_.title.empty();
    panel_ = &add<ui::BrelPanel>(titled ? "alert_bg" : "alert_bg_untitled", WIDTH, HEIGHT);
    if (!titled) addBell(*panel_);
    resetpos();
    addWords(*panel_);
    addButtons(*panel_);
    showWords(data_.text());
    afterReplies([this] { reword(); });
  }

  static void addBell(ui::BrelPanel& panel) {  // heads a message that has no title
    auto& bell = panel.add<ui::brelImage>(ui::picture("nui_icon_alert"));
    bell.moveTo((WIDTH - bell.width()) / 2, 40);
  }

  void addWords(ui::BrelPanel& panel) {
    auto& title = panel.add<ui::BrelNewText>(669, 88, 0xFFE241, ui::NO_OUTLINE, 50, data_.title);
    title.setName("title");
    title.moveTo(116, 14);
    title.setFont("title");
    title.setAutoShrink(true);

    body_ = &panel.add<ui::BrelNewText>(779, 300, 0x642809);
    body_->setName("text");
    body_->moveTo(52, 160);
    body_->fSize(data_.fontsize);
    body_->setAutoShrink(true);
  }

  void showWords(const std::string& words) {
    words_ = words;
    body_->setMarkup(words);
    partAtPause(*body_, words);
    for (ui::BrelNewButton* answer : answers_) answer->actsOn(words);
  }

  // Asks `data_` for its words again. Equal words are left alone, which spares a new layout, and
  // empty words close the alert because it has nothing more to say.
  void reword() {
    const std::string words = data_.text();
    if (words == words_) return;
    words.empty() ? hide() : showWords(words);
  }

  void addButtons(ui::BrelPanel& panel) {
    auto& close = panel.add<ui::BrelNewButton>("alert_colse_btn");
    close.setName("close_btn");
    close.resize(76, 76);
    close.moveTo(810, 15);
    // Closing this way is no answer: neither `fun` nor `cancelfun` is called.
    onTap(close, [this] {
      model::JData::getInstance().getMe().info.pack2_is_update = true;
      hide();
    });

    const bool asks = data_.fun && !data_.nobtn;
    // If `cancel` equals true, OK moves to 901 - 230 - 100 = 571 and the cancel button stands at
    // 100. If it equals false, OK is alone in the middle. If it equals neither, OK stays in the
    // middle at 335.5, and the cancel button ends at 330, just left of it.
    const bool aside = asks && data_.cancel == true;
    auto& ok = addButton(panel, "alert_btn", "ok_btn", data_.oktext, "ui_ok",
                         aside ? WIDTH - BUTTON_WIDTH - BUTTON_MARGIN : (WIDTH - BUTTON_WIDTH) / 2);
    // With `nobtn` the OK button is still shown but can't be pressed, which leaves the close
    // button.
    ok.enabled(!data_.nobtn);
    onTap(ok, [this] {
      if (data_.fun) platform::attempt(data_.fun);
      hide();
    });
    if (!asks || data_.cancel == false) return;

    auto& cancel = addButton(panel, "alert_cancel_btn", "cancel_btn", data_.canceltext, "ui_cancel",
                             BUTTON_MARGIN);
    onTap(cancel, [this] {
      // The alert goes first and the handler follows, the reverse of the OK button, where `fun`
      // runs before the alert closes.
      hide();
      if (data_.cancelfun) data_.cancelfun();
    });
  }

  ui::BrelNewButton& addButton(ui::BrelPanel& panel, const char* face, const char* id,
                               const std::string& label, const char* usualLabel, double x) {
    auto& button = panel.add<ui::BrelNewButton>(
        face, label.empty() ? core::Language::getstr(usualLabel) : label);
    button.setName(id);
    button.resize(BUTTON_WIDTH, 100);
    button.moveTo(x, 480);
    button.fontoutColor(0);
    button.fontSize(34);
    // Remembered so that `showWords` can tell each answer the current words. The close button
    // isn't among them.
    answers_.push_back(&button);
    return button;
  }

  core::Alert data_;
  ui::BrelPanel* panel_ = nullptr;
  ui::BrelNewText* body_ = nullptr;
  std::vector<ui::BrelNewButton*> answers_;
  std::string words_;
};

using namespace frame::steps;
const frame::Windows alertWindowRows{
    [](frame::WindowTable& table) { table.recreate<AlertWindowEx>("alert").then(setData, add); }};

}  // namespace
