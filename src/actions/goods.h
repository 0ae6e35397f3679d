#pragma once

// Steps that tell the player of goods which he has bought, unpacked or been given.
//
//   addPairs(reply, "items", toastGift);
//   stacksChanged();

#include "actions/steps.h"

namespace actions {

void stacksChanged();  // sends PACK_ITEM_CHANGE for the bag's item tab

void toastGift(const Pair& pair);      // 获得3个陨铁
void toastObtained(const Pair& pair);  // 获得陨铁x3

// Adds the nation war's "grain" and "gredit" (merit), each with its toast, unless it is 0.
void gainsSupplies(const Reply& reply);

}  // namespace actions
