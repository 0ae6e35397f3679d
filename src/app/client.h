#pragma once

#include <functional>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "app/options.h"
#include "app/screen_fit.h"
#include "core/settings.h"
#include "display/renderer.h"
#include "display/stage.h"
#include "display/toolkit.h"
#include "platform/audio.h"
#include "platform/clock.h"
#include "platform/files.h"
#include "platform/inbox.h"
#include "platform/network.h"
#include "platform/secrets.h"
#include "platform/signal.h"
#include "platform/timers.h"
#include "platform/window.h"

namespace app {

// A screen that can be asked for by name: the login frame's panels, pages, dialogs.
struct View {
  std::string kind;  // "panel", "page" or "window"
  std::string name;
  display::DisplayObject* object;
};

// The device, the stage, and the turns that everything runs in: lifecycle and input, what the
// network and other threads brought, due timers, movement, the picture, and the bin.
class Client {
 public:
  Client(const Options& options, core::Settings settings,
         const platform::Clock& time = platform::SYSTEM_CLOCK);
  ~Client();

  void turn(platform::Duration longestRest = std::chrono::hours{1});
  void quit() { running_ = false; }
  bool running() const { return running_; }

  void handle(std::span<const platform::Input> turn);  // takes the player's input, or a script's
  void setForeground(bool foreground);
  platform::Bitmap picture();  // shows the present state, even if its frame is held back
  // Something has changed so soon after the last frame that the next one has to wait.
  bool owesFrame() const { return foreground_ && changed_; }
  void drawOwedFrame();  // draws the frame that is held back

  const core::Settings settings;
  const platform::Clock& clock;
  platform::Timers timers{clock};
  platform::Network network;
  platform::Inbox inbox{[this] { network.wake(); }};
  platform::Files files;
  platform::SecretStore secrets;
  platform::Window window;
  platform::Audio audio;
  display::Renderer renderer;
  display::Toolkit toolkit{clock, timers};
  display::Stage stage{clock};  // as large as the window at the start, in device pixels
  const ScreenFit fit;

  platform::Signal<> backPressed;
  platform::Signal<bool> foregroundChanged;
  std::function<std::vector<View>()> views = [] { return std::vector<View>{}; };
  std::size_t frames() const { return frames_; }

 private:
  void addFonts();
  bool moving() const { return foreground_ && toolkit.motion.moving(); }
  platform::Duration nextFrame() const;
  bool frame();
  void draw();
  void resize(int width, int height);

  const int width_, height_;     // the stage's size
  platform::Duration lastMove_;  // when movement last went on
  platform::Duration lastFrame_;
  std::size_t frames_ = 0;
  bool running_ = true;
  bool foreground_ = true;
  bool changed_ = false;    // something has changed since the last frame, or the picture was lost
  bool answering_ = false;  // there was input since the last frame
};

}  // namespace app
