#pragma once

#include <optional>

#include "core/fields.h"
#include "ui/blocks/countdown.h"
#include "ui/item_window.h"

namespace nation::stronghold {

// An occupier's attack button was tapped. The data is his record, with "sid" and "username".
inline constexpr core::ViewEvent<const core::Fields&> ONATACKFN{"ONATACKFN"};

enum class Filter { All, OwnNation, Enemies };

// One position of a stronghold: a friend's camp, an enemy's, or empty ground.
class QVTyZLitemWin final : public ui::GameItemWindow {
 public:
  static constexpr double WIDTH = 540, HEIGHT = 240;

  QVTyZLitemWin() { loadUIXml(); }

  void setData(std::optional<core::Fields> occupier);
  void setVisDis(Filter filter);  // an occupier whom it leaves out is drawn as empty ground

 private:
  void onInitUIComplete() override;
  void refresh();

  std::optional<core::Fields> occupier_;
  ui::Countdown stay_{*this};
  Filter filter_ = Filter::All;
};

}  // namespace nation::stronghold
