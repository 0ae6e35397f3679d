#pragma once

#include <cstdint>
#include <string>

#include "features/tasks/commands.h"
#include "features/tasks/notice.h"

namespace tasks {

inline constexpr std::int32_t BOUNTIES_IN_A_RING = 10;
inline constexpr std::int32_t RINGS_IN_ALL = 10;

// An errand: so many of an item are handed in, for silver.
struct Bounty {
  std::int32_t task_type = 0;
  std::int32_t item = 0, count = 0;
  std::string coin;
  bool handedIn = false;
  bool isget = false;            // the last reward has been claimed, which closes the board
  bool showsSubstitutes = true;  // the progress counts substitutes with the goods

  static Bounty read(const std::string& text);  // "2_pack,21105,3_coin,0,8000_0"
  bool operator==(const Bounty&) const = default;
};

// A bounty's poster.
class IconQVTaskXSitem final : public Notice {
 public:
  IconQVTaskXSitem() { loadUIXml(); }
  void setData(const Bounty& bounty);

 private:
  void onMouseAddClick() override;

  Bounty bounty_;
};

// The plaque for the present ring's reward, or for the last reward.
class RingPlaque final : public Notice {
 public:
  explicit RingPlaque(Claim claim);

  void showTitle(const std::string& title) { write("title_text", title); }
  // `reached` of the ten bounties or rings that it takes.
  void setData(std::int32_t reached, const std::string& getcoin, bool claimed);

 private:
  void onMouseAddClick() override;
  bool isLast() const { return claim_ == Claim::LastReward; }
  std::int32_t goal() const { return isLast() ? RINGS_IN_ALL : BOUNTIES_IN_A_RING; }

  const Claim claim_;
  std::int32_t reached_ = 0;
};

}  // namespace tasks
