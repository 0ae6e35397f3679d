#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "platform/clock.h"
#include "platform/input.h"

namespace platform {

struct WindowOptions {
  std::string title;
  int width = 0;  // none given: 1080 x 1920, or less of the same shape where the screen is smaller
  int height = 0;
  bool headless = false;  // no display needed: the picture is drawn all the same
};

// The device's window with an OpenGL ES 3 context that is current on this thread, and what the
// player does to it. Throws std::runtime_error, with the reason, where there is none to be had.
class Window {
 public:
  explicit Window(const WindowOptions& options);
  ~Window();
  Window(const Window&) = delete;
  Window& operator=(const Window&) = delete;

  int width() const;  // the picture's, in device pixels
  int height() const;

  std::vector<Input> poll();
  void present();

  // Called at once when the device takes the application away or gives it back, even between two
  // polls: on a phone nothing more may be drawn after Background, nor yet within Foreground.
  void onLifecycle(std::function<void(Lifecycle)> heard);

  // How the main loop may sleep and still answer a touch at once: when a poll brought nothing and
  // nothing was drawn since, until one of these descriptors can be read or `longestSleep` is over.
  std::vector<int> eventSources() const;
  Duration longestSleep() const;

  // Opens the device's input method (on a phone its keyboard); `x` to `height` say where the text
  // stands, so that candidates appear beside it.
  void startTextInput(int x, int y, int width, int height);
  void stopTextInput();
  // Puts a text on the device's clipboard. What the player pastes comes as `TextInput`.
  void copy(const std::string& text);

 private:
  struct Device;
  std::unique_ptr<Device> device_;
};

// The system's name as the device reports it: "Linux" on our desktop and on Android, "iPhone" ...
std::string operatingSystem();

}  // namespace platform
