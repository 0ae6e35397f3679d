#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <vector>

#include "actions/centres.h"
#include "app/client.h"
#include "app/surround.h"
#include "channel/local_sdk.h"
#include "channel/platform_center.h"
#include "core/client_data.h"
#include "core/events.h"
#include "core/game.h"
#include "core/public_data.h"
#include "core/snsdata.h"
#include "core/sound_control.h"
#include "features/login/loginframe.h"
#include "features/town/shared/game_status.h"
#include "frame/town/top_roll_frame.h"
#include "frame/window_table.h"
#include "model/ini.h"
#include "model/jdata.h"
#include "model/tables.h"
#include "model/town/buildings.h"
#include "net/jconnector.h"
#include "resources/res_lib.h"
#include "resources/res_list_loader.h"
#include "ui/layouts.h"

namespace app {

// The root of the game: holds what there is one of for the whole run, and leads from the start to
// the login screen, into the game and back.
class Game final : public core::Game, public login::Root {
 public:
  explicit Game(Client& client);
  ~Game();

  void initGameFrames() override;                 // enters the game with the chosen role
  void showWithoutRole(const std::string& page);  // for the gallery, which needs no server
  platform::SecretStore& secrets() override { return client_.secrets; }
  std::vector<View> views() const;

  platform::Signal<> loaded;                                     // the start-up is over
  frame::WindowTable windows = frame::WindowTable::ofTheGame();  // used anew by each entry

 private:
  // The steps from the start to the login screen; each one calls the next.
  void loadLoginArt(std::function<void()> done);
  void loadGameRes();
  void hearEvents();
  void loadIni();
  void fetchTable();
  void loadPacks();
  void initFrames();

  void addOtherFrame();
  void addLayers();
  void removeLoginFrame();

  void returnToLogin(std::function<void()> ending);
  void allFree();
  void renewEntry();

  void activate();
  void deactivate();

  Client& client_;
  core::ViewControl events_;
  core::PublicData settings_;
  core::snsdata keys_;
  core::ClientData storage_;
  core::SoundControl sound_;
  net::HTTPRequest http_;
  std::unique_ptr<net::JConnector> channel_;   // belongs to one entry into the game
  std::unique_ptr<actions::Centres> centres_;  // lives for one entry, like `channel_`
  actions::RecordActions recordActions_;
  resources::ResLib art_;
  model::Tables tables_;
  model::JData session_;
  model::BuildLib buildings_;
  model::INI remote_;
  std::optional<resources::ResListLoader> portraits_;  // lives for one entry
  channel::LocalSdk sdk_;
  channel::PlatformCenter platform_;
  ui::Layouts layouts_;
  std::optional<frame::TopRollFrame> viewport_;  // made once the screen is known
  std::optional<town::GameStatus> status_;  // lives for one entry, and never comes onto the stage

  display::Container& root_;
  display::Container& layers_;  // empty until the game is entered
  login::Loginframe loginFrame_;
  Surround& surround_;

  platform::Subscription artLoading_;
  net::HTTPRequest::RequestHandle tableLoading_;
  std::size_t tablesLoaded_ = 0;  // counts only tables that a server sends
  std::vector<resources::Pack> packs_;
  platform::Subscription platformReady_;
  std::string login_;  // the session keys with which this entry began
  std::vector<platform::Subscription> entering_;
  std::vector<platform::Subscription> listening_;
  std::function<void()> ending_;  // runs when the return to the login that is under way is over
};

}  // namespace app
