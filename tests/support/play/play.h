#pragma once

#include <any>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "display/object.h"
#include "model/my_game_data.h"
#include "net/reply.h"
#include "platform/clock.h"
#include "platform/input.h"

namespace app {
class Client;
}

struct ScreenSize {
  int width = 1080, height = 1920;
};

// Who enters the game, and how he finds it.
struct Arrival {
  std::string player = "veteran";     // one of the practice server's; "newcomer" is a new role
  std::vector<std::string> orders{};  // given to the server before he enters
  // The veteran collects what he won while he was away, and his idle fight runs. Otherwise nothing
  // changes his records behind a test's back until a fight is started or the battle page opened.
  bool idleFight = false;
  // A new role has yet to follow the guide that darkens the screen and points at the fight.
  bool firstGuide = false;
};

// The whole client against a practice server of its own, on a driven clock, with a finger to play
// it. No frame is drawn unless it is asked for. What can't be done throws, with the reason.
// tests/README.md shows its use.
//
// A `window` is the name of a dialog or a page that shows, or "bar". Of several parts with one id,
// `nth` counts those that show, from 0.
class Play {
 public:
  explicit Play(ScreenSize screen = {});
  ~Play();

  // Each of these returns when all commands that follow from it have been answered.
  void enter(const Arrival& arrival = {});       // he is at home then, with no dialog
  void enterAgain(const Arrival& arrival = {});  // leads him back in by way of the login screen
  void open(const std::string& name, std::any data = {});  // a dialog or a page
  void close(const std::string& window);                   // a page is left for the home page
  void goHome();                                           // also closes every dialog
  void tap(std::string_view window, std::string_view id, int nth = 0);  // scrolls it into view
  void tapText(std::string_view window, std::string_view words, int nth = 0);  // by words in it
  void tap(display::DisplayObject& part);
  void tapAtOnce(std::string_view window, std::string_view id, int nth = 0);  // no time passes
  void touch(platform::TouchPhase phase, display::Point place);  // whatever lies there; nor here
  // The finger comes down on it, goes to these places, as seen from there, and is lifted.
  void drag(display::DisplayObject& part, const std::vector<display::Point>& way);
  // Where its middle stands then. Another thing may lie over it.
  display::Point bringIntoView(const display::DisplayObject& part);
  void type(const std::string& text);  // types into the focused field, and then presses Done
  void scroll(std::string_view window, double points, int nth = 0);  // moves its nth list onwards
  void settle();  // lets the game settle after what the test has done by other means

  void leave(const std::string& window);  // does what `close` does, but no time passes

  // Time goes by, for the server too.
  void pass(platform::Duration time);
  void until(const std::function<bool()>& happened,
             platform::Duration atMost = std::chrono::minutes{2});
  // He leaves the game and comes back after that time. The phone has slept: its timers and its
  // steady clock stood still.
  void sleep(platform::Duration time);

  // The server
  void order(const std::string& line);  // "later 3600", "push 5|text": see Server::orders
  void orderAt(const std::string& command, const std::string& line);  // given when it next leaves
  void answerNext(const std::string& command, const std::string& json);  // carries nothing out
  void delayReply(platform::Duration time);  // delays the next reply; the player goes on meanwhile
  void beforeReplyTo(const std::string& command, std::function<void()> action);  // acts once
  void afterReplyTo(const std::string& command, std::function<void()> action);   // in the same turn
  const net::Reply& lastReply(const std::string& command) const;
  core::Fields serverRecord();                   // the game data as the server would send it now
  core::Fields ask(const std::string& command);  // what the server answers; the client isn't told

  // What the player has and sees
  static model::MyGameData& me();
  static model::UserInfo& info() { return me().info; }
  // The id of his corps as the client has heard it in this entry: "0" for none, "" if it hasn't.
  const std::string& corps() const;
  bool shows(std::string_view window, std::string_view id = "") const;
  bool covered() const;                      // the busy cover shows, or a page isn't ready
  std::vector<std::string> dialogs() const;  // the lowest first; those that wait unseen as well
  std::string text(std::string_view window, std::string_view id = "", int nth = 0) const;  // "a|b"
  display::DisplayObject& part(std::string_view window, std::string_view id, int nth = 0) const;
  template <class T>
  T& part(std::string_view window, std::string_view id, int nth = 0) const {
    return dynamic_cast<T&>(part(window, id, nth));
  }

  // Each since it was last asked for, or since `enter`.
  std::string toasts();    // "银币\t+200|背包已满|"
  std::string commands();  // "s_sign s_fuben_map&fbid=3 "
  std::string logged();    // the lines of the client's and the server's log

  app::Client& client();

 private:
  struct Running;
  void step(platform::Duration time);
  void touch(display::DisplayObject& part, const std::vector<display::Point>& way);
  void letFilesCome();
  display::DisplayObject& view(std::string_view window) const;

  const std::unique_ptr<Running> running_;
};
