#pragma once

// The two views of a level. Both stand on the ledges of one picture, stretched to `height`.

#include <array>
#include <vector>

#include "core/fields.h"
#include "ui/item_window.h"

namespace mine {

struct Cavern {
  static constexpr double WIDTH = 1080;
  static constexpr std::array<double, 3> LEDGES{540, 875, 1210};  // heights in the picture

  display::Texture picture;
  double height;
  double scale;  // `height`, divided by the picture's own
};

inline constexpr core::ViewEvent<> HAS_SELF_OWN{"HasSelfOWN"};  // a tile shows the player's dig

class QVKuangOpenItemWin;

// An open level: nine slots. The second page would hold the slots 10 to 18.
class QVKuangNoBoosItemWin final : public ui::GameItemWindow {
 public:
  explicit QVKuangNoBoosItemWin(const Cavern& cavern, std::int32_t page = 0);

  void resetData(const core::Fields& reply, std::int32_t level);
  void upDataTime(double seconds = 1);  // so much time has passed

 private:
  std::vector<QVKuangOpenItemWin*> tiles_;
};

// A closed level: its seven bosses, and who holds each of them.
class QVKuangBossItemWin final : public ui::GameItemWindow {
 public:
  explicit QVKuangBossItemWin(const Cavern& cavern);

  void resetData(const core::Fields& reply, std::int32_t level);  // an empty reply: no holders

 private:
  struct Boss {
    display::Image *figure, *marker;
    ui::BrelNewText* holder;
  };
  void addBoss(display::Point foot, double scale);
  core::Fields holderOf(std::size_t place) const;
  void attack(std::size_t place) const;

  std::vector<Boss> bosses_;
  core::Fields holders_;
  std::int32_t level_ = 0;
};

}  // namespace mine
