#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "core/fields.h"
#include "core/single.h"

namespace model {

struct GiftData {
  std::int32_t id = 0;
  std::int32_t fromid = 0;  // the sender; 0 for the game itself
  std::string fromname;
  std::int32_t type = 0;
  std::int32_t itemid = 0, itemcount = 0;
  std::string senddate, sendtime, getdatetime;
  std::int32_t status = 0;

  void setData(const core::Fields& row);  // a field that the row lacks stays as it is
  std::string toString() const;
};

// The gifts that the player has received, in the order of their arrival. The list lasts for the
// whole run: a return to the login doesn't empty it.
class GiftLib : public core::Single<GiftLib> {
 public:
  std::vector<GiftData> list;

  // Like `reset`, and then asks for the window "giftwin" if there is a gift. It doesn't for a new
  // role, or when the login has brought a gift of its own.
  void init(const std::vector<core::Fields>& rows);
  void reset(const std::vector<core::Fields>& rows);  // replaces all gifts
  void addGift(const core::Fields& row);
  void deleteGift(std::int32_t id);  // deletes all gifts with this id
  void deleteAll() { list.clear(); }
  const GiftData* getGiftData(double id) const;  // the first with this id, or null
};

}  // namespace model
