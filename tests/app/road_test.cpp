/*
 * Walks the road from the first screen to the home page as a player who knows no plan: he looks at
 * what shows and taps what leads on. `Player::step` makes one such move, and `comesHome` repeats
 * it until `mainwin` shows or the rounds run out. The first test walks it twice for each way of
 * signing in and searches the log and the stored files for secrets. The others spoil one answer of
 * the server and expect him home all the same.
 */
#include <fstream>

#include "core/entry_events.h"
#include "platform/log.h"
#include "support/client_fixture.h"
#include "support/places.h"

namespace {

using namespace std::chrono_literals;

// This and the password are searched for later, so they must be strings that nothing else in the
// log or the files would contain.
constexpr const char* TOKEN = "channeltoken77";
constexpr const char* PASSWORD = "Taoyuan184";

void byChannel(core::Settings& settings) {
  settings.channel_user = {"local", "morvane", "guest", TOKEN};
}
void byAccount(core::Settings& settings) {
  settings.platform = "me";
}

// Somebody who taps whatever leads on.
struct Player : WholeClient {
  std::string log;
  bool registered = false;
  int alerts = 0;

  explicit Player(void (*edition)(core::Settings&)) : WholeClient(edition) {
    // The mutex keeps lines from different threads apart. It sits behind a shared pointer because
    // a mutex can't be copied, and a lambda holding one couldn't be either.
    platform::setLogSink([this, guard = std::make_shared<std::mutex>()](std::string_view line) {
      const std::lock_guard lock(*guard);
      log += std::string(line) + "\n";
    });
  }
  // The sink writes into `log` through `this`, so it must be gone before the members are.
  ~Player() { platform::setLogSink({}); }

  bool shown(const char* in, const char* id) const { return shows(in) && shownAs(*view(in), id); }

  // The first match decides, so the order matters: an alert is answered before the window beneath
  // it, and the start panel comes last. The account road goes from login to registering and, with
  // `registered` set, back to login.
  void step() {
    const std::string password = std::string("type ") + PASSWORD;
    if (shows("alert")) {
      ++alerts;
      play({"tapid alert close_btn"});
    } else if (shows("qvfirstname") && !view("start")) {
      play({"tapid qvfirstname btn_EnterGame"});
    } else if (shows("qvgonggaowin")) {
      play({"wait 200", "tapid qvgonggaowin ok_btn"});
    } else if (shown("server", "server_bg")) {
      play({"tapid server start_btn"});
    } else if (shows("reg") && alerts > 0) {  // he is told that his account exists
      play({"tapid reg close_btn", "tapid login account", "type liubei", "tapid login password",
            password});
    } else if (shows("reg")) {
      registered = true;
      play({"tapid reg account", "type liubei", "tapid reg password", password,
            "tapid reg password2", password, "tapid reg reg_btn", "wait 600"});
    } else if (shows("login")) {
      play({registered ? "tapid login login_btn" : "tapid login reg_btn"});
    } else if (shows("start")) {
      play({"tapid start start_btn"});
    }
  }

  // While a spoiled request is held back, time hurries.
  testing::AssertionResult comesHome(bool hurry = false) {
    for (int round = 0; round < 200 && !shows("mainwin"); ++round) {
      step();
      play({"wait 400"});
      // Adds four steps of 400ms, 1.6 seconds of the client's clock, to each round, without
      // waiting for real. It stops at the first alert, which shows that the client has given up on
      // the request.
      for (int second = 0; hurry && second < 4 && alerts == 0; ++second) {
        clock.advance(400ms);
        client.turn(0ms);
      }
    }
    // The log becomes the failure message, so it tells where the road ended.
    if (!shows("mainwin")) return testing::AssertionFailure() << log;
    return testing::AssertionSuccess();
  }
};

TEST(RoadTest, ANewPlayerComesHomeOnBothRoadsFindsHisRoleAgainAndLeavesNoSecretLying) {
  for (const auto edition : {byChannel, byAccount}) {
    Player player(edition);
    ASSERT_TRUE(player.comesHome());
    EXPECT_EQ(player.alerts, 0);
    const std::string name = player.root.getMe().info.myName;
    EXPECT_NE(name, "");

    // Collected after the first login, when the keys of the session exist, and before the break
    // leads to a second one.
    std::vector<std::string> secrets{TOKEN,
                                     PASSWORD,
                                     player.keys.SSKEY,
                                     player.keys.ssk,
                                     player.client.settings.salt,
                                     player.client.settings.constant};
    player.server.tell("break 5");  // the idle fight meets it
    // This alert is tapped here and not by `step`, so `alerts` stays 0. Otherwise `step` would
    // take a registering window for the one of an account that exists.
    ASSERT_TRUE(player.play({"tapid bar btFight", "until window alert 30000", "tapid alert ok_btn",
                             "until panel start 9000"}));
    ASSERT_TRUE(player.comesHome());
    EXPECT_EQ(player.root.getMe().info.myName, name);

    std::string lying = player.log;
    for (const auto& file : std::filesystem::recursive_directory_iterator(player.folder.path))
      if (file.is_regular_file())
        lying.append(std::istreambuf_iterator<char>(std::ifstream(file.path()).rdbuf()), {});
    // A word that must be there. Without this check an empty search would pass for one that found
    // no secret.
    EXPECT_NE(lying.find("lastserverid"), lying.npos);
    for (const std::string& secret : secrets) EXPECT_EQ(lying.find(secret), lying.npos) << secret;
  }
}

struct Trouble {
  const char* at;  // the command that meets the trouble; empty: the game data
  const char* order;
  void (*edition)(core::Settings&) = byChannel;
};
// GoogleTest calls this to name the case in its messages; otherwise it would print the bytes of
// the struct.
void PrintTo(const Trouble& trouble, std::ostream* out) {
  *out << trouble.at << ": " << trouble.order;
}
using TroubledRoadTest = testing::TestWithParam<Trouble>;

TEST_P(TroubledRoadTest, ThePlayerStillComesHome) {
  Player player(GetParam().edition);
  // Names the request first; the order told next applies to it.
  player.server.tell(std::string("at ") + GetParam().at);
  player.server.tell(GetParam().order);
  // Time hurries only for the delay of 600000ms, ten minutes. The string view makes this a
  // comparison of text, not of pointers.
  EXPECT_TRUE(player.comesHome(GetParam().order == std::string_view("delay 600000")));
}

INSTANTIATE_TEST_SUITE_P(
    EachRequest, TroubledRoadTest,
    testing::Values(Trouble{"check", "answer <html>"}, Trouble{"check", "delay 600000"},
                    Trouble{"check", "delay 600000", byAccount},
                    Trouble{"join", "break 2", byAccount}, Trouble{"notice", "answer ["},
                    Trouble{"notice", "delay 300"}, Trouble{"servers", "answer "},
                    Trouble{"servers", "answer {}"}, Trouble{"servers", "delay 600000"},
                    Trouble{"login", "status 502"}, Trouble{"login", R"(answer {"ret":1})"},
                    Trouble{"login", "delay 600000"}, Trouble{"", "without chenghao"},
                    Trouble{"", "answer {\"level\":"}, Trouble{"", "error 9000"},
                    Trouble{"", "delay 600000"}));

}  // namespace
