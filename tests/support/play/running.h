#pragma once

#include <map>
#include <mutex>

#include "app/game.h"
#include "practice_server/server.h"
#include "support/play/play.h"
#include "support/temporary_folder.h"

// What a `Play` holds. It stands apart, so that tests needn't compile the client's and the server's
// headers.
struct Play::Running {
  // Takes the log's lines, from all threads, for as long as it lives.
  class Log {
   public:
    Log();
    ~Log();
    std::string take();

   private:
    std::mutex guard_;
    std::string lines_;
  };

  explicit Running(ScreenSize screen);
  void watchCommands();  // watches the entry that has just begun
  display::DisplayObject* shownView(std::string_view name) const;

  Log log;
  const TemporaryFolder storage;
  practice::Server server = practice::Server::onAMorning();
  platform::VirtualClock clock;
  app::Client client;
  app::Game game{client};

  std::string toasts, commands, corps;
  std::map<std::string, net::Reply> lastReplies;     // by the command's name
  std::multimap<std::string, std::string> ordersAt;  // by the command's name
  using Actions = std::multimap<std::string, std::function<void()>>;
  Actions beforeReplies, afterReplies;  // by the command's name
  std::string awaited;                  // the command that left last
  platform::Duration quiet{0};          // the time since the last reply
  platform::Duration delay{0};          // the next reply's delay
  platform::Duration aheadOfServer{0};  // the server's clock moves in whole seconds
  std::vector<platform::Subscription> listening;
};
