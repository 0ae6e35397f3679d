#include <gtest/gtest.h>
#include <iostream>
#include <regex>
#include <sstream>

#include "app/client.h"
#include "core/snsdata.h"
#include "display/text.h"
#include "features/guild/commands.h"
#include "features/mine/commands.h"
#include "frame/window_table.h"
#include "net/jconnector.h"
#include "practice_server/world.h"
#include "support/play/agreement.h"
#include "wanderer.h"

namespace {

using namespace std::chrono_literals;

// The veteran walks about, while the practice server now and then refuses, fails, delays and throws
// him out. After each step he looks whether all is well.
class Walk {
 public:
  explicit Walk(unsigned seed) : wanderer_(play_, seed) { enter(); }

  void go(int steps) {
    for (step_ = 1; step_ <= steps; ++step_) {
      try {
        wanderer_.step();
        look();
        if (step_ % 100 == 0) findTheWayHome();
        if (step_ % 50 == 0) compareRecords();
      } catch (const std::runtime_error& fault) {
        note(fault.what());
        enter();
      }
    }
  }

  // A line for each kind, with how often it was met and what led to it first.
  std::string faults() const {
    std::ostringstream lines;
    for (const auto& [kind, fault] : faults_)
      lines << fault.times << " x " << fault.text << "\n    after" << fault.trail << "\n";
    return lines.str();
  }
  std::string windowsNeverSeen() const {
    std::string names;
    const frame::WindowTable table = frame::WindowTable::ofTheGame();
    for (const auto* rows : {&table.pages, &table.dialogs})
      for (const auto& [name, row] : *rows)
        if (!wanderer_.windows.contains(name)) names += " " + name;
    return names;
  }

 private:
  static constexpr int UNTIL_THE_NEXT_ENTRY = 1'000'000;
  struct Fault {
    int times = 0;
    std::string text, trail;
  };

  void enter() {
    sent_ += play_.commands();
    while (net::JConnector::getInstance().busy()) play_.pass(100ms);
    // Time has gone by since he was here last, and something has happened.
    play_.order("later " + std::to_string(wanderer_.pick(20 * 3600)));
    play_.order(wanderer_.any<std::string>(
        {"activity 1006", "activity 1011", "activity 1012", "activity 1014", "activity 1016",
         "activity 1017", "activity 1018", "activity 1020", "activity 1023", "recharge 6",
         "mail pack,21104,2", "declare 3", "adventure 6", "muster", "dislodge 1", "disband",
         R"(veteran {"gpos": 4})"}));
    play_.enter();
    day_ = today();
    struckUntil_ = 0;
    deniedGuild_ = deniedFight_ = false;
    beginMischief();
  }
  void beginMischief() {
    mischief_ = net::JConnector::getInstance().leaving.subscribe(
        [this](const std::string& query) { befall(query); });
  }

  // What befalls the command that is just leaving.
  void befall(const std::string& query) {
    if (!wanderer_.chance(6)) return;
    const int what = wanderer_.pick(100);
    const int code = wanderer_.pick(12) + 1;
    if (what < 55)
      refuse(query, code);
    else if (what < 80)
      delay(wanderer_.pick(wanderer_.chance(20) ? 20'000 : 5'000) * 1ms);
    else
      strike(wanderer_.any<std::string>({"error 9000", "error 9000", "error 7777", "error 5000",
                                         "status 502", "break 5", "answer <html>"}),
             UNTIL_THE_NEXT_ENTRY);
  }
  void refuse(const std::string& query, int code) {
    deniedGuild_ |= code == guild::NOT_IN_A_GUILD && query.find("_gang_") != query.npos;
    deniedFight_ |= code == mine::SEIZURE_LOST && query.find("kuang_wa&") != query.npos;
    strike(R"(answer {"netac":"any","ret":)" + std::to_string(code) + "}");
  }
  void strike(const std::string& order, int steps = 5) {
    struckUntil_ = std::max(struckUntil_, step_ + steps);
    wanderer_.trail.push_back("(" + order + ")");
    play_.order(order);
  }
  void delay(platform::Duration time) {
    struckUntil_ = std::max(struckUntil_, step_ + (time < 5s ? 5 : UNTIL_THE_NEXT_ENTRY));
    wanderer_.trail.push_back("(a late reply)");
    play_.delayReply(time);
  }
  bool struck() const { return step_ < struckUntil_; }

  bool awaitsReply() const { return net::JConnector::getInstance().busy(); }
  bool isAtTheLogin() {
    return std::ranges::any_of(play_.client().views(), [](const app::View& view) {
      return view.kind == "panel" && view.object->isShown();
    });
  }

  void look() {
    readLog();
    readTexts(play_.client().stage);
    if (isAtTheLogin()) {
      play_.pass(3s);
      if (!play_.shows("start")) note("the login screen has no start button");
      enter();
      return;
    }
    if (awaitsReply()) return;
    if (!play_.covered()) return lookForSomethingToTap();
    // A page whose data doesn't come is given up after the time that a reply may take.
    play_.pass(struck() ? net::JConnector::TIME_OUT : 5s);
    if (play_.covered())
      note("a cover stays");
    else if (!struck())
      note("a cover ends only by itself");
  }

  // An animation may hold him up, and a touch anywhere may end it.
  void lookForSomethingToTap() {
    const platform::Duration patience = struck() ? net::JConnector::TIME_OUT : 5s;
    for (platform::Duration time = 0s; !wanderer_.findsSomethingToTap(); time += 1s) {
      if (time >= patience && !awaitsReply()) {
        note("nothing takes a tap");
        return enter();
      }
      wanderer_.touchInHaste();
      play_.pass(1s);
    }
  }

  void readLog() { noteFaults(play_.logged()); }

  void readTexts(const display::DisplayObject& object) {
    if (!object.visible()) return;
    if (const auto* text = dynamic_cast<const display::Text*>(&object))
      read(text->text(), object.name());
    if (const auto* container = dynamic_cast<const display::Container*>(&object))
      for (const display::DisplayObject* child : container->children()) readTexts(*child);
  }
  void read(const std::string& text, const std::string& where) {
    static const std::regex BROKEN(
        R"(undefined|null|%[a-zA-Z_]+%|(^|[^a-zA-Z])-?(nan|inf)($|[^a-zA-Z])|21474836|[0-9]\.[0-9]{5})");
    if (std::regex_search(text, BROKEN))
      note("broken text in \"" + where + "\": " + text.substr(0, 200));
  }

  // He finds it by taps alone, from wherever he is.
  void findTheWayHome() {
    if (isAtTheLogin()) return;
    if (!wanderer_.closesDialogs()) {
      if (isAtTheLogin()) return;
      std::string open;
      for (const std::string& dialog : play_.dialogs()) open += " " + dialog;
      note("no way out of" + open);
      play_.goHome();
    }
    if (play_.shows("mainwin") || !play_.shows("bar", "btMain") || play_.covered()) return;
    play_.tap("bar", "btMain");
    if (!awaitsReply() && !play_.shows("mainwin")) note("no way to the home page");
  }

  // The seven-day pack's goods arrive with the game data, which the comparison asks for: so there
  // is none once he has bought it.
  void compareRecords() {
    sent_ += play_.commands();
    if (hasSent("s_hd_hebdo_buy") || struck() || isAtTheLogin() || awaitsReply()) return;
    mischief_.end();
    noteFaults(lastingDifferences(play_));
    beginMischief();
  }

  void noteFaults(const std::string& text) {
    std::istringstream lines(text);
    for (std::string line; std::getline(lines, line);)
      if (!isExplained(line)) note(line);
  }

  // What the walk itself has told the client is no fault, nor is what the player learns only later:
  // that a new day has begun, or that a captain has accepted him.
  bool isExplained(const std::string& line) const {
    static const std::regex OF_MISCHIEF(
        ".*: error .+|A command got no reply: .*|.*: its reply can't be read|"
        "practice server: the client complains: RET_ERROR.*"),
        OF_A_FIGHT(".*complains: NOHASWARLOG_ERROR.*"), OF_THE_GUILD("clan(id|name|post): .*"),
        OF_THE_DAY("(clan_juan_num|winc|buyc|kswarc): .*"),
        OF_THE_CORPS("corps: the client has 0, the server ([0-9]+)");
    std::smatch parts;
    const auto is = [&](const std::regex& kind) { return std::regex_match(line, parts, kind); };
    return (struck() && is(OF_MISCHIEF)) || (deniedFight_ && is(OF_A_FIGHT)) ||
           (deniedGuild_ && is(OF_THE_GUILD)) || (today() != day_ && is(OF_THE_DAY)) ||
           (is(OF_THE_CORPS) && hasSent("s_corps_aly&cid=" + parts.str(1) + " "));
  }
  bool hasSent(const std::string& command) const { return sent_.find(command) != sent_.npos; }
  static std::int64_t today() {
    return practice::dayOf(std::int64_t(core::snsdata::getInstance().ServerTime));
  }

  void note(const std::string& text) {
    const std::string kind = std::regex_replace(text, std::regex("[0-9]+"), "#");
    Fault& fault = faults_[kind];
    if (fault.times++ > 0) return;
    fault.text = text;
    const auto& trail = wanderer_.trail;
    for (std::size_t at = trail.size() - std::min<std::size_t>(trail.size(), 20); at < trail.size();
         ++at)
      fault.trail += " | " + trail[at];
    if (tells_)
      std::cerr << "step " << step_ << ": " << text << "\n    after" << fault.trail << std::endl;
  }

  Play play_;
  Wanderer wanderer_;
  platform::Subscription mischief_;
  int struckUntil_ = 0;  // until this step, the effects of what the server has done may show
  int step_ = 0;
  std::int64_t day_ = 0;  // on which he entered
  // In this entry, a refusal has told him that he is in no guild, or of a fight without its record.
  bool deniedGuild_ = false, deniedFight_ = false;
  std::string sent_;  // all his commands
  const bool tells_ = std::getenv("MORVANE_WALK") != nullptr;
  std::map<std::string, Fault> faults_;
};

// MORVANE_WALK="20000 7" walks farther, from another seed, and tells what it finds as it goes.
TEST(WalkTest, TheVeteranMeetsNoFault) {
  int steps = 250;
  unsigned seed = 1;
  if (const char* wanted = std::getenv("MORVANE_WALK")) std::istringstream(wanted) >> steps >> seed;
  Walk walk(seed);
  walk.go(steps);
  EXPECT_EQ(walk.faults(), "");
  if (steps > 250) std::cerr << "never seen:" << walk.windowsNeverSeen() << std::endl;
}

}  // namespace
