#pragma once

#include "model/server_actions.h"

// Notes which commands the records ask for, and sends none.
struct AskedActions : model::ServerActions {
  std::string asked;
  void GetLixianData() override { asked += "idle "; }
  void ui_hd_info() override {}
  void kuang_chk_end() override { asked += "mine "; }
  void gamenoticemsg() override { asked += "notices "; }
  void sendsocketHeartbeat(const std::string& state) override { asked += "heart" + state + " "; }
};
