#pragma once

// A mark on a button that says that something waits behind it: a red dot, or a badge with a word.
// Both begin hidden, take no touches, and don't add to the button's size.
//
//   button.add<RedDot>().follow(core::CHANGE_ISSJTZR, [&shared] { return shared.issjtzr == 1; });
//   bag.add<Badge>(Language::getstr("qv_ac_279")).showOn(PACK_FULL).hideOn(PACK_HAS_ROOM);

#include "ui/component.h"

namespace ui {

class Mark : public Component {
 public:
  void show(bool shown = true);
  bool shown() const { return !children().empty(); }

  // Shows or hides the mark by the condition: now, and again at each such event.
  template <class... Data>
  Mark& follow(const core::ViewEvent<Data...>& event, std::function<bool()> waiting) {
    show(waiting());
    addListener(event, [this, waiting] { show(waiting()); });
    return *this;
  }
  template <class... Data>
  Mark& showOn(const core::ViewEvent<Data...>& event) {
    addListener(event, [this] { show(true); });
    return *this;
  }
  template <class... Data>
  Mark& hideOn(const core::ViewEvent<Data...>& event) {
    addListener(event, [this] { show(false); });
    return *this;
  }

  display::Rect extent() const override { return {}; }

 protected:
  explicit Mark(display::Point place);
  // The sign exists only while the mark shows, because a badge's animation never rests.
  virtual void addSign() = 0;
};

class RedDot : public Mark {
 public:
  explicit RedDot(double x = 120, double y = -10) : Mark({x, y}) {}

 private:
  void addSign() override;
};

class Badge : public Mark {
 public:
  explicit Badge(std::string word, double x = 85, double y = -16)
      : Mark({x, y}), word_(std::move(word)) {}

  void word(std::string word);

 private:
  void addSign() override;

  std::string word_;
};

}  // namespace ui
