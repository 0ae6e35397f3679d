/*
 * Runs one text entry at a time: `setData` prepares the band and opens a focused field, and the
 * text goes to `callbackfn` when the entry ends. Loss of focus and the confirm button both go
 * through `finish`, while cancel hands over an empty text. Each way out passes `closeField`, which
 * empties `field_`, so `typing` tells whether a text is still to be handed over.
 */
#include "ui/chat_window.h"

#include <algorithm>
#include <cmath>

#include "core/game.h"
#include "core/language.h"

namespace ui {
namespace {

constexpr std::string_view OF_DIGITS[] = {"jiahaoyou", "qq", "juntuanruhui"};

}  // namespace

TextEntry TextEntry::read(const core::Fields& event) {
  const core::Fields data = event.has("data") ? event.object("data") : event;
  TextEntry entry{.type = data.text("type"), .initstr = data.text("initstr")};
  if (data.has("title")) entry.title = data.text("title");
  // Without "maxnum" the default of 20 stays; a 0 given here lifts the limit.
  if (data.has("maxnum")) entry.maxnum = data.integer("maxnum");
  return entry;
}

QVChatWindow& QVChatWindow::open(display::Container& opener, const TextEntry& entry,
                                 Callback callback) {
  auto& popup = opener.add<QVChatWindow>();
  popup.callbackfn = std::move(callback);
  popup.setData(entry);
  return popup;
}

QVChatWindow::QVChatWindow() {
  loadUIXml();
  ui("cover")->setTouchable(false);
  showButtons(false);
  onTap("queding_btn", [this] { onConfirm(); });
  onTap("quxiao_btn", [this] { onCancel(); });
}

void QVChatWindow::showButtons(bool shown) {
  for (const char* id : {"queding_btn", "quxiao_btn"}) ui(id)->setVisible(shown);
}

void QVChatWindow::setData(const TextEntry& entry) {
  const bool war = entry.type == "war";
  if (entry.title) ui<display::Text>("shuru_static_text")->setText(*entry.title);
  showButtons(war);
  if (war) setTexts({{"queding_btn", "qv_ac_576"}});

  // A repeated `setData` drops the former field with its text, and the callback isn't called for
  // it.
  closeField();
  display::EntryField& field = addField();
  if (entry.maxnum > 0) field.setLimit(entry.maxnum);
  if (std::ranges::count(OF_DIGITS, entry.type)) field.setAllowed("0-9");
  field.setText(entry.initstr);
  // A "war" entry must outlast the loss of focus, since it waits for its buttons.
  if (!war) focusLoss_ = field.lost.subscribe([this] { finish(); });
  field.focus();
}

// The field starts on a whole pixel of the screen, and its letters scale with the screen's width.
display::EntryField& QVChatWindow::addField() {
  const core::Game& game = core::Game::getInstance();
  const double scale = game.offsetScale;
  const auto onPixel = [scale](double points, double margin, double indent) {
    // The margin joins in before the cut because whole pixels count from the screen's edge. With
    // scale 1.5, 33 points, margin 10 and indent 20, 59.5 is cut to 59 and the result is 46
    // points, which lies at pixel 46 * 1.5 + 10 = 79.
    return (std::trunc(points * scale + margin) + indent - margin) / scale;
  };
  const DisplayObject &band = *ui("rootWin"), &box = *ui("container1");
  field_ = &add<display::EntryField>(1052, 170,
                                     display::TextStyle{.size = 45 * game.offsetScaleX / scale});
  field_->setName("field");
  field_->moveTo(onPixel(band.x() + box.x(), (game.fullScreenWidth - game.screenWidth) / 2.0, 20),
                 onPixel(band.y() + box.y(), (game.fullScreenHeight - game.screenHeight) / 2.0, 0));
  return *field_;
}

std::string QVChatWindow::closeField() {
  // This comes before `unfocus`, whose signal would otherwise lead back into `finish`.
  focusLoss_.end();
  display::EntryField* field = std::exchange(field_, nullptr);
  if (!field) return "";
  field->unfocus();
  field->removeFromParent();
  return field->text();
}

void QVChatWindow::handOver(const std::string& text) {
  // The copy lets the callback set another `callbackfn` while it runs.
  if (const Callback callback = callbackfn) platform::attempt(callback, text);
}

void QVChatWindow::finish() {
  // Once the field is gone, a further `finish` only disposes, so the text is handed over once.
  if (typing()) handOver(closeField());
  dispose();
}

void QVChatWindow::onConfirm() {
  finish();
  core::send(CHAT_MSG_ENTER);
}

void QVChatWindow::onCancel() {
  closeField();
  handOver("");
  hide();
}

}  // namespace ui
