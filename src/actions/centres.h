#pragma once

#include "actions/action_center.h"
#include "actions/commands.h"
#include "actions/game_data_center.h"
#include "actions/message_hub.h"
#include "model/server_actions.h"

namespace actions {

// What stands beside the command channel of one entry into the game, and goes with it.
struct Centres {
  explicit Centres(ActionCenter::Channel channel) : commands(std::move(channel)) {}

  // They hear nothing more and make way for the next, though a handler of theirs may still run.
  void retire() {
    commands.gonggaoloader.end();
    gameData.retire();
    ActionCenter::destroyInstance();
    GameDataCenter::destroyInstance();
    VadodiCenter::destroyInstance();
  }

  ActionCenter commands;
  GameDataCenter gameData;
  VadodiCenter messages;
};

// By this the records reach the commands above them.
struct RecordActions final : model::ServerActions {
  void GetLixianData() override { actions::GetLixianData(); }
  void ui_hd_info() override { actions::ui_hd_info(); }
  void kuang_chk_end() override { actions::kuang_chk_end(); }
  void gamenoticemsg() override { actions::gamenoticemsg(); }
  void sendsocketHeartbeat(const std::string& state) override {
    actions::sendsocketHeartbeat(state);
  }
};

}  // namespace actions
