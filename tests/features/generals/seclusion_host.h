#pragma once

#include "features/generals/shared/seclusion_tab.h"
#include "support/play/play.h"

// The seclusion tab needs a page to lie on, and any will do.
inline constexpr const char* SECLUSION_HOST = "qvwjqianghuawin";

inline void openSeclusion(Play& play) {
  play.open(SECLUSION_HOST);
  auto tab = generals::seclusionTab();
  tab->ui("cover")->setVisible(false);
  play.part(SECLUSION_HOST, "rootWin").parent()->add(std::move(tab));
  play.settle();
}
