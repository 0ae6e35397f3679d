#pragma once

#include <functional>
#include <memory>
#include <string>

#include "ui/component.h"
#include "ui/widgets/button.h"

namespace gallery {

// Where a section of the gallery lays out its pieces: side by side, then line below line, each
// over its caption.
class Shelf : public ui::Component {
 public:
  static constexpr double WIDTH = 980;

  void heading(const std::string& text);  // begins a new line

  // `T` must have its size when it is made; what is to be seen on paper is put into a panel.
  template <class T, class... Args>
  T& place(const std::string& caption, Args&&... args) {
    return place(caption, std::make_unique<T>(std::forward<Args>(args)...));
  }
  template <class T>
  T& place(const std::string& caption, std::unique_ptr<T> piece) {
    T& placed = add(std::move(piece));
    arrange(placed, caption);
    return placed;
  }
  // Adds a button, for things that can't lie on the shelf, such as dialogs and toasts. Scripts tap
  // it by its id.
  void action(const std::string& id, const std::string& label, std::function<void()> act);

  static void press(display::DisplayObject& button);  // puts a button into its pressed look

 private:
  void arrange(display::DisplayObject& piece, const std::string& caption);
  void newLine() {
    x_ = 0;
    top_ = bottom_;
  }

  double x_ = 0, top_ = 0, bottom_ = 0;
};

// Registers a section of the gallery; scripts reach it by `tapid gallery buttons`. In its source:
//
//   const Section buttonsSection{10, "buttons", "按钮", fill};
struct Section {
  Section(int order, const char* id, const char* label, void (*fill)(Shelf&));
  static const std::map<int, const Section*>& all();

  const char* id;
  const char* label;
  void (*fill)(Shelf&);
};

}  // namespace gallery
