#pragma once

#include <functional>

#include "features/generals/rules.h"
#include "ui/blocks/backdrop.h"
#include "ui/blocks/fill_bar.h"
#include "ui/item_window.h"

namespace generals {

// The upper part of the star-up and the advancement tab: the general as he is and as he will be,
// the luck that he has gathered, and his attributes with what they would gain.
class Comparison final : public ui::GameItemWindow {
 public:
  struct Standing {
    std::int32_t grade, stars;
  };
  using Gain = std::function<std::string(const Quality&)>;

  explicit Comparison(const General& general);

  void fit(double height);
  void show(const Standing& next, const Gain& gain);
  void showLuck(std::int32_t luck, std::int32_t cap, bool succeeded);
  platform::Signal<>& luckShown() { return luck_.arrived; }

 private:
  void onInitUIComplete() override;
  void showSide(const std::string& side, const Standing& standing);

  const General general_;
  ui::Backdrop dais_{*this, "panel_ground", "generals_dais", "jpg"};
  ui::FillBar luck_{*this, "image_luck", "text_luck"};
};

}  // namespace generals
