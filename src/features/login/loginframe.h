#pragma once

#include <any>
#include <map>
#include <string>
#include <vector>

#include "core/single.h"
#include "display/image.h"
#include "features/login/panel.h"
#include "frame/loading_time_frame.h"
#include "platform/secrets.h"

namespace login {

// What the login screen asks of the game that it belongs to.
class Root {
 public:
  virtual void initGameFrames() = 0;  // enters the game with the role of the session's keys
  virtual platform::SecretStore& secrets() = 0;

 protected:
  ~Root() = default;
};

// The screen before the game: dusk over the red cliffs, the bar while the game loads, the button
// that leads in, and the panels of the way there. It works in the points of the game's area, and
// lies above the game's layers until their first page is ready.
class Loginframe final : public display::Container, public core::Single<Loginframe> {
 public:
  void setRootGame(Root& game);
  Root& game() const { return *game_; }

  void showLoading();  // hides the start button
  void showProgress();
  void progressValue(std::size_t current, std::size_t total);
  void loadingLabel(const std::string& text);  // writes under the bar, while there is one
  void showLogin();                            // called when everything has loaded
  void showStartBtn();
  void start();  // does what the start button does

  // "login", "reg", "server", "char", "update", "alert" with a Message, or "none".
  void showwin(std::string_view name, std::any data = {});
  void alert(Message message) { showwin("alert", std::move(message)); }
  void showGonggao();  // shows the announcement, and after it the servers

  void showLoadingFrame();
  void hideLoadingFrame();
  void showWaiting();  // shows "entering the game", since the spinner may end before a reply
  void leadOn();       // shows the start button if nothing else is left to tap

  static void spread(DisplayObject& cover);  // covers the whole screen, beyond the game's area
  static void spreadPicture(display::Image& picture);

  std::vector<std::pair<std::string, DisplayObject*>> views() const;  // named as scripts name them
  ui::Window* panel(std::string_view name) const;                     // none while it isn't made
  ui::BrelNewButton* startButton() const { return start_; }
  bool entered = false;  // OlderStart has begun a login, so it ignores further attempts

 private:
  // The children are built when the frame is added to the stage and freed when it is removed, so
  // that the login's art takes no memory during the game.
  void onAdded() override;
  void onRemoved() override;
  void listen();
  void close(std::string_view name);
  void askToLeave();
  void rebuild(const std::string& layout);

  Root* game_ = nullptr;
  ui::BrelNewButton* start_ = nullptr;
  display::Container* loading_ = nullptr;
  display::Image* fill_ = nullptr;
  display::Text* loadingLabel_ = nullptr;
  DisplayObject* waiting_ = nullptr;
  display::Watch<frame::BusyIndicator> busy_;
  std::map<std::string, display::Watch<ui::Window>, std::less<>> panels_;
  std::any data_;  // what the last `showwin` was given
  platform::Subscription announcement_;
  std::vector<platform::Subscription> listening_;  // active while the frame is on the stage
};

}  // namespace login
