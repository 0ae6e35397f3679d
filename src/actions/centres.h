#pragma once

#include "actions/action_center.h"
#include "actions/commands.h"
#include "actions/game_data_center.h"
#include "actions/message_hub.h"
#include "model/server_actions.h"

namespace actions {

// The objects that send commands during one entry into the game. They end with that entry.
struct Centres {
  explicit Centres(ActionCenter::Channel channel) : commands(std::move(channel)) {}

  // Ends their subscriptions and frees their `getInstance` for the next entry. The objects
  // themselves stay alive, because one of their handlers may still be running.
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

// Lets the model send commands, though it may not include this layer.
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
