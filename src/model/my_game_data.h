#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "core/fields.h"
#include "model/bag.h"
#include "model/general.h"
#include "model/user_info.h"

namespace model {

// One player's game: the own one, or that of somebody who is being looked at.
class MyGameData {
 public:
  UserInfo info;
  PackItemLibQV packlib_new;
  std::vector<std::shared_ptr<QVWujiangData>> QVWujiangLis;  // screens hold on to the list itself
  HostInfo myhostinfo;

  // What the server says of the whole player. A reply that breaks the form throws; what was read
  // before that stays.
  void setInfo(const core::Fields& reply);     // of the own one
  void setInfo2(const core::Fields& profile);  // of another

  // Takes over whichever attribute lists a reply carries, and shows the change of fighting power.
  void resetAbt(const core::Fields& reply, bool quiet = false);
};

}  // namespace model
