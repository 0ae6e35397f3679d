/*
 * Declares the events that MyGameData::resetAbt() sends after reading the player's attributes.
 */
#pragma once

#include "core/view_control.h"

namespace model {

inline constexpr core::ViewEvent<> UPDATE_ME_ATTRIBUTE{"UpdateMeAttribute"};
inline constexpr core::ViewEvent<> GET_NEW_WAR_EFFCT_DATA{"GetNewWarEffctData"};  // idle fight

}  // namespace model
