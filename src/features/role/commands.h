#pragma once

#include <string>

#include "core/view_control.h"

namespace role {

inline constexpr core::ViewEvent<const std::string&> BULUO_NEW_NAME{"buluoNewName"};
inline constexpr core::ViewEvent<const std::string&> FIRST_NEW_NAME{"FirstNewName"};
inline constexpr core::ViewEvent<> NAME_REFUSED{"name_refused"};  // also sent when no reply comes
// The player has changed his nation; the record already has the new one.
inline constexpr core::ViewEvent<> UPDATE_ZHENYING_INFO{"UpdateZhenyingInfo"};

// Gives a new role its name, face and nation, and leads home. False where nothing was sent.
bool modifyName(const std::string& name, int face, int camp);

void resetInfoName(const std::string& rename);  // buys a new name for gold

// No screen sends these two: the older way to take a name (with `t` 2 the face stays as it is), and
// the choice of a title.
void reBuluoName(const std::string& name, int t = 2, int face = 1);
void set_setch(double ctype, double cid);

}  // namespace role
