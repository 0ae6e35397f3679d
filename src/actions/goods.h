#pragma once

// Steps that tell the player of goods which he has bought, unpacked or been given.
//
//   addPairs(reply, "items", toastGift);
//   stacksChanged();

#include "actions/steps.h"

namespace actions {

void stacksChanged();  // sends PACK_ITEM_CHANGE for the bag's item tab

// How many of so many the bag lacks, whenever it is called:
// `Command(...).ifNoDearer(lacking(...))`.
std::function<std::int32_t()> lacking(double item, double count);

// A text with the places %num% and %name%: the count, and the name of the item.
void toastPair(std::string_view key, const Pair& pair);
void toastGift(const Pair& pair);      // 获得陨铁x3
void toastObtained(const Pair& pair);  // 获得陨铁x3
void toastCounted(const Pair& pair);   // 获得陨铁x3
void toastSpent(const Pair& pair);     // 消耗陨铁x3
void toastDrawn(const Pair& pair);  // 获得陨铁3; nothing for an item that the catalogue lacks

// What a gift holds. Each stack, and the dragon souls under "toki", are told to the bag and
// toasted.
void addGiftStacks(const Reply& reply, std::string_view key);
void addGiftSouls(const Reply& reply);
void gainsGiftCounters(const Reply& reply);  // silver, prestige, honour and the supplies below

// Adds the nation war's "grain" and "gredit" (merit), each with its toast, unless it is 0.
void gainsSupplies(const Reply& reply);

void addOlderRows(const Reply& reply);  // puts the rows "itemsmd5" into the older bag

// Collects what an older command has given, for the older town's window "getitemwin".
class ReceivedItems {
 public:
  void addOlderGear(const Reply& reply);  // does what `addOlderRows` does, and lists the gear
  void listItem(std::int32_t item, std::int32_t count);
  void listSilver(std::int32_t amount);
  void show() const;  // opens the window, unless there is nothing to show

 private:
  platform::Json items_ = platform::Json::array();
};

}  // namespace actions
