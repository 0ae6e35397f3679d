#include <ctime>
#include <gtest/gtest.h>
#include <iostream>
#include <regex>
#include <set>
#include <sstream>

#include "actions/action_center.h"
#include "app/client.h"
#include "damage.h"
#include "frame/window_frame.h"
#include "support/play/visit.h"
#include "support/recording_painter.h"
#include "wanderer.h"

namespace {

using namespace std::chrono_literals;

// Goes from window to window. Each command's good reply comes many times in a row, each time with
// another damage: first while its windows are open, then without them, and at last whole.
class SpoiledGame {
 public:
  SpoiledGame(unsigned seed, int timesInARow)
      : times_(timesInARow), damage_(seed), wanderer_(play_, seed) {}

  void go(int replies) {
    const std::vector<Visit> visits = Visit::all();
    while (replies_ < replies) {
      const Visit& visit = wanderer_.any(visits);
      try {
        spoils_ = false;
        visit.arrive(play_);
        listenIn();
        spoils_ = true;
        visit.reach(play_);
        if (visit.then) visit.then(play_);
      } catch (const std::exception&) {  // what should show doesn't, which is the damage's doing
      }
      wander();
    }
  }

  std::string faults;
  std::map<std::string, int> commands;  // how often the reply of each came damaged

 private:
  void wander() {
    try {
      for (int step = 0; step < 10; ++step) wanderer_.step();
      spoils_ = false;
      if (frame::WindowFrame::exists()) play_.goHome();  // or else he is back at the login
    } catch (const std::exception& fault) {
      note(fault.what());
    }
    readLog();
  }

  // Takes the place of what all commands of this entry go through.
  void listenIn() {
    const actions::ActionCenter::Channel send = actions::ActionCenter::getInstance().jnet;
    actions::ActionCenter::destroyInstance();
    const auto listen = [this, send](const std::string& query, net::ReplyHandler handler,
                                     std::function<bool()> mayLeave, bool urgent) {
      const auto hear = [=, this, handler = std::move(handler)](const net::Reply& good) {
        if (spoils_ && !good.unsent) deliverDamaged(query, handler, good);
        handler(good);
      };
      return send(query, hear, std::move(mayLeave), urgent);
    };
    centre_ = std::make_unique<actions::ActionCenter>(listen);
  }

  void deliverDamaged(const std::string& query, const net::ReplyHandler& handler,
                      const net::Reply& good) {
    const std::string command = std::regex_replace(query, std::regex(".*ac=([^&]*).*"), "$1");
    // Each entry sends the same few, of which one is enough in time.
    const int times = commands[command] > 100 + replies_ / 50 ? 2 : times_;
    for (int time = 0; time < times; ++time) {
      if (time == times / 2) closeEverything();
      net::Reply reply(damage_.spoil(good.json()));
      reply.result = good.result;
      reply.url = good.url;
      ++replies_;
      ++commands[command];
      if (tells_) std::cerr << replies_ << " " << command << damage_.done() << "\n";
      const std::clock_t begin = std::clock();
      try {
        handler(reply);
        if (time % 4 == 0) lookAtIt();
      } catch (const std::exception& fault) {
        note(command + " breaks off: " + fault.what());
      }
      if (std::clock() - begin > 2 * CLOCKS_PER_SEC) note(command + " takes its time");
    }
  }

  void lookAtIt() {
    RecordingPainter().record(play_.client().stage);
    play_.client().toolkit.emptyBin();
  }

  void closeEverything() {
    for (const std::string& dialog : play_.dialogs()) play_.leave(dialog);
    play_.leave("mainwin");
    play_.client().toolkit.emptyBin();
  }

  void readLog() {
    // A player's record that can't be filled is refused on purpose.
    static const std::regex REFUSED(".*(there is no level|a player without titles).*");
    std::istringstream lines(play_.logged());
    for (std::string line; std::getline(lines, line);)
      if (line.find("broke off") != line.npos && !std::regex_match(line, REFUSED)) note(line);
  }

  void note(const std::string& text) {
    const std::string kind = std::regex_replace(text, std::regex("[0-9]+"), "#");
    if (!known_.insert(kind).second) return;
    faults += text + "\n    after" + damage_.done() + "\n";
    if (tells_) std::cerr << "FAULT " << text << "\n    after" << damage_.done() << std::endl;
  }

  const int times_;
  Play play_;
  std::unique_ptr<actions::ActionCenter> centre_;
  Damage damage_;
  Wanderer wanderer_;
  bool spoils_ = false;
  int replies_ = 0;
  const bool tells_ = std::getenv("MORVANE_REPLIES") != nullptr;
  std::set<std::string> known_;
};

// MORVANE_REPLIES="1000000 7" spoils more of them, from another seed, and tells what it does.
TEST(DamagedRepliesTest, NoneStopsTheGame) {
  int replies = 3000;
  unsigned seed = 1;
  if (const char* wanted = std::getenv("MORVANE_REPLIES"))
    std::istringstream(wanted) >> replies >> seed;
  SpoiledGame game(seed, replies > 3000 ? 400 : 20);
  game.go(replies);
  EXPECT_EQ(game.faults, "");
  if (replies > 3000)
    for (const auto& [command, times] : game.commands) std::cerr << command << " " << times << "\n";
}

}  // namespace
