#pragma once

#include <string>

#include "core/view_control.h"

namespace role {

inline constexpr core::ViewEvent<const std::string&> BULUO_NEW_NAME{"buluoNewName"};
inline constexpr core::ViewEvent<> NAME_REFUSED{"name_refused"};  // or no reply has come

// Gives a new role its name, face and nation, and leads home. False where nothing was sent.
bool modifyName(const std::string& name, int face, int camp);

}  // namespace role
