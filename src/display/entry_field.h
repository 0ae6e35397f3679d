#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "display/container.h"
#include "display/text.h"
#include "platform/input.h"
#include "platform/timers.h"

namespace display {

class Toolkit;

// Text that the player types. One field at a time has the focus: it opens the device's
// keyboard and takes what comes from it. A touch gives the focus; the Done key, or a touch
// elsewhere, ends it. Ctrl+C and Ctrl+X take the whole text, unless it is a password.
class EntryField final : public Container {
 public:
  EntryField(double width, double height, TextStyle style = {});
  ~EntryField() override;

  // The application hands over every input before anything else sees it. True when it was typing,
  // and has been dealt with.
  static bool take(const platform::Input& input);
  // A touch elsewhere ends the typing. Returns what may still hear it. `left` tells that another
  // finger of the same touch has ended the typing; if this one does, it becomes true.
  static DisplayObject* leaveFor(DisplayObject* touched, bool& left);

  std::string text() const;
  void setText(std::string_view text);       // any text: the limits below hold for typing only
  void setLimit(std::size_t units);          // UTF-16 units, as servers count
  void setAllowed(std::string_view ranges);  // such as "0-9A-Z"; all characters when empty
  void setMasked(bool masked);               // a password: shows dots
  void setMultiLine();  // the text begins at the top, and wraps instead of scrolling sideways

  void focus();
  void unfocus();
  bool focused() const;
  platform::Signal<> gained;
  platform::Signal<> lost;  // the player is done; not when the field leaves the stage

  void setWidth(double width) override;
  void setHeight(double height) override;
  bool actsWhileTyping() const override { return true; }
  DisplayObject* hit(Point own) override;
  void draw(Painter& painter) const override;
  void onTouch(TouchEvent& event) override;

 private:
  void onAdded() override;
  void onRemoved() override;
  bool release();
  void openKeyboard();
  void compose(std::u32string draft, int caret);
  void type(std::u32string_view characters);
  void press(platform::Key key);
  std::size_t next(std::size_t at) const;
  std::size_t previous(std::size_t at) const;
  double widthOf(std::u32string_view characters) const;
  std::u32string withDraft() const;
  void breakLines(std::u32string_view all);
  Point placeOf(std::size_t at) const;  // where a caret's upper end stands, before scrolling
  void placeCaret(Point touched);
  void refresh();

  Toolkit& toolkit_;
  Text& shown_;
  std::u32string text_;
  std::size_t caret_ = 0;
  std::u32string draft_;  // what is being composed at the caret
  std::size_t draftCaret_ = 0;
  std::size_t limit_ = static_cast<std::size_t>(-1);
  std::u32string allowed_;
  bool masked_ = false;
  bool multiLine_ = false;
  std::vector<std::size_t> lineStarts_{0};
  double linePitch_ = 0;
  Point scroll_{};  // moves a text that is larger than the field
  platform::Timer blinking_;
  int blinks_ = 0;
};

}  // namespace display
