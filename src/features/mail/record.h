#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "core/fields.h"

namespace mail {

// A currency that a mail may hold. It shows as its icon or, without one, as its name.
struct Currency {
  std::string_view kind;
  const char* icon;
  const char* nameKey;
};
inline constexpr std::array<Currency, 8> CURRENCIES{{{"money", "iconUIMoney", nullptr},
                                                     {"coin", "nui_icon_coin", nullptr},
                                                     {"sw", nullptr, "qv_ac_810"},
                                                     {"rongy", nullptr, "qv_ac_164"},
                                                     {"contr", nullptr, "qv_ac_785"},
                                                     {"grain", nullptr, "qv_ac_826"},
                                                     {"gredit", nullptr, "qv_ac_827"},
                                                     {"pespect", nullptr, "qv_ac_828"}}};

struct YoujianDataQV {
  explicit YoujianDataQV(const core::Fields& row);

  std::int32_t id;
  std::int32_t fromid;  // 0: the game itself
  double sendtime;
  std::string titletex, content;  // the words as they are shown
  std::int32_t status;            // 0: not claimed

  struct Item {
    std::int32_t id, num;
  };
  std::vector<Item> itemid_list;
  std::array<std::int32_t, CURRENCIES.size()> amounts{};
  std::int32_t wearnum = 0;  // the places that its gear takes in the bag

  enum Offer { NOTHING, CURRENCIES_ONLY, ITEMS };
  Offer item_type() const { return status == 0 ? attached_ : NOTHING; }  // what is left to claim

 private:
  void setItems(std::string_view itemInfo);
  void attach(std::string_view kind, std::int32_t item, std::int32_t count);

  Offer attached_ = NOTHING;
};

}  // namespace mail
