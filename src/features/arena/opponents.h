#pragma once

// The opponents of the personal and the same-nation ladder: their records, their scrolls, and the
// three of them that are on show.

#include <random>
#include <string>
#include <vector>

#include "features/arena/commands.h"
#include "model/rankings.h"
#include "ui/blocks/face_button.h"
#include "ui/blocks/row_list.h"
#include "ui/item_window.h"

namespace arena {

struct Holder {
  std::int32_t rank = 0, sid = 0;
  std::string name;
  std::int32_t face = 1, type = 0, power = 0;

  // "rank,id,name,face,type,power"; the same-nation ladder's records have no type.
  static Holder read(std::string_view record, Ladder ladder);
};

model::LeaderPvpData rewardsOf(std::int32_t rank);  // all rewards are 0 for a place in no bracket

// A challenge scroll, in the form of either ladder.
class OpponentScroll : public ui::GameItemWindow {
 public:
  void setData(const Holder& holder);

 protected:
  explicit OpponentScroll(Ladder ladder);

 private:
  void challenge() const;

  const Ladder ladder_;
  Holder holder_;
  ui::FaceButton* face_ = nullptr;
};

struct IconQVgerenjingjiitemNew final : OpponentScroll {
  IconQVgerenjingjiitemNew() : OpponentScroll(PERSONAL) {}
};

struct IconQVgerenjingjiitem final : OpponentScroll {
  IconQVgerenjingjiitem() : OpponentScroll(SAME_NATION) {}
};

// The opponents of the last good reply, of whom three are drawn at a time.
class OpponentPool {
 public:
  explicit OpponentPool(Ladder ladder) : ladder_(ladder) {}

  void take(const core::Fields& reply);
  std::vector<Holder> draw();
  bool wantsNewList();  // counts a tap on "another batch": every seventh asks the server

 private:
  const Ladder ladder_;
  std::vector<Holder> holders_;
  int batch_ = 1;
  std::minstd_rand dice_{std::random_device()()};
};

}  // namespace arena
