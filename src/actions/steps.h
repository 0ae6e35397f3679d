#pragma once

// Steps that the replies of many commands share. Sending an event runs its listeners at once, and
// they may change the bag or close the window that asked: so don't keep a reference to a bag row,
// or an iterator, across `core::send`.

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "actions/command.h"
#include "core/events.h"
#include "model/jdata.h"

namespace actions {

inline model::MyGameData& getMe() {
  return model::JData::getInstance().getMe();
}
inline model::UserInfo& info() {
  return getMe().info;
}

// Copies the key's value into `field` and returns true, if the reply has the key. For a numeric
// field, a value that is no number counts as 0.
bool take(const core::Fields& reply, std::string_view key, std::int32_t& field);
bool take(const core::Fields& reply, std::string_view key, double& field);
bool take(const core::Fields& reply, std::string_view key, std::string& field);
bool take(const core::Fields& reply, std::string_view key, platform::Json& field);

// Whole steps: .on(3, toast("qv_ac_47")), .done(tell(UI_S_SIGN)).
Step toast(std::string key, core::ToastColour colour = core::ToastColour::PaleGold);
template <class... Data>
Step tell(const core::ViewEvent<Data...>& event) {  // passes the reply on, if the event takes one
  if constexpr (sizeof...(Data) == 0)
    return [event] { core::send(event); };
  else
    return [event](const Reply& reply) { core::send(event, reply); };
}
// For a question about one of several things, such as a city: the event also says which was asked
// for, since the player may be looking at another one by the time of the reply.
template <class... Asked>
Step tell(const core::ViewEvent<const Reply&, Asked...>& event,
          std::decay_t<Asked>... asked) requires(sizeof...(Asked) > 0) {
  return [event, ... asked = std::move(asked)](const Reply& reply) {
    core::send(event, reply, asked...);
  };
}

// Change a counter ("money", "coin", "rongyu", "sw", "pespect", "exp") by the amount under `key`,
// with a toast unless quietly. If the amount doesn't meet `when`, they do nothing and return false.
enum class If { Present, NotZero, AboveZero, Always };
bool gains(std::string_view kind, const Reply& reply, std::string_view key, If when = If::Present);
bool gainsQuietly(std::string_view kind, const Reply& reply, std::string_view key,
                  If when = If::Present);
bool spends(std::string_view kind, const Reply& reply, std::string_view key, If when = If::Present);

// The bag has changed: its gear, its stacks, or one stack.
struct PackItemChange {
  std::string type{};  // "pack1" or "pack2"
  std::int32_t id = 0, count = 0;
};
inline constexpr core::ViewEvent<const PackItemChange&> PACK_ITEM_CHANGE{"PackItemChange"};

// For lists of "item,count,item,count". `each` is called for every pair, after the bag has changed.
struct Pair {
  std::int32_t id, count;
  std::int32_t now;  // what the stack holds afterwards
};
using EachPair = std::function<void(const Pair&)>;
enum class OddList { Skipped, WholePairs };
void addPairs(const Reply& reply, std::string_view key, const EachPair& each = {},
              OddList odd = OddList::Skipped);
void removePairs(const Reply& reply, std::string_view key, const EachPair& each = {},
                 OddList odd = OddList::Skipped);
void stackChanged(const Pair& pair);  // sends PACK_ITEM_CHANGE for that stack

// Put the rows under `key` into the bag. For gear, `each` is called with every piece's item id, and
// PACK_ITEM_CHANGE is sent after the last.
void addGearRows(const Reply& reply, std::string_view key,
                 const std::function<void(std::int32_t itemid)>& each = {});
void addDragonSoulRows(const Reply& reply, std::string_view key);

void resetAttributes(const Reply& reply);
void taskUpdate(const Reply& reply);

inline constexpr core::ViewEvent<> ONLY_UPDATE_ME_ATTRIBUTE{"onlyUpdateMeAttribute"};
void powerCheck(const Reply& reply);  // takes the new attributes, unless "zdl" is 0 (no change)

using General = std::shared_ptr<model::QVWujiangData>;
inline constexpr core::ViewEvent<const General&> WJ_HUAN_ZB_END{"WJHuanZBEND"};
General generalUpdate(const Reply& reply);  // updates and returns the general "wjid", or null

inline constexpr core::ViewEvent<> OPEN_NEW_WJ_POIN_END{"OpenNewWJPoinEnd"};
void levelUpStep(const Reply& reply);  // stores the new level, or else adds the experience

// More toasts; the common ones are core::alertWindowQV and, for a dialog, core::alertWindowTitle.
void alertWindow(std::string text);  // a green toast
void addItemMsg(std::int32_t itemid);
void decPickupCount(std::int32_t count);

}  // namespace actions
