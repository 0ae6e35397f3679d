#pragma once

#include <string>
#include <string_view>

#include "ui/component.h"
#include "ui/widgets/frames.h"
#include "ui/widgets/movie.h"

namespace ui {

// The guide's arrow, bouncing about its place. It points "down", "up", "left", "right", "leftup",
// "rightup" or "rightdown"; any other word is "down". It is empty until it comes onto the stage.
class HintEffect : public Component {
 public:
  explicit HintEffect(std::string direction = "down") : direction_(std::move(direction)) {}

  void play(bool playing);  // false hides it, and it stands still meanwhile

 private:
  void onAdded() override;
  void otherClear() override;

  const std::string direction_;
  MultiImage* newEffect_ = nullptr;
  platform::Timer* flyTimer_ = nullptr;  // none with fewer than two frames
  display::Tween bounce_{800ms};
  int curIndex_ = 0;
};

// The bubble with the guide's words.
class HintTextBg : public Component {
 public:
  explicit HintTextBg(double width = 100, double height = 100, std::string_view text = "");

 private:
  void otherClear() override { clear(); }
};

// A twinkling badge with a word on it, for the corner of a button. It is empty until it first comes
// onto the stage, and may leave it and come back.
class QVGameTip : public display::Container {
 public:
  explicit QVGameTip(std::string text) : msg_(std::move(text)) {}

  void dispose() { removeFromParent(); }

 private:
  void onAdded() override;
  void onRemoved() override { effcetsan_->stop(); }

  const std::string msg_;
  brelMovie* effcetsan_ = nullptr;
};

}  // namespace ui
