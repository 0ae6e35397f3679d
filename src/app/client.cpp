#include "app/client.h"

#include <algorithm>
#include <utility>

#include "display/entry_field.h"
#include "display/fonts.h"
#include "platform/folders.h"

namespace app {
namespace {

using namespace std::chrono_literals;

// The least time from one frame to the next: while anything is quick, and otherwise.
constexpr platform::Duration QUICK_FRAME = 16ms, SLOW_FRAME = 33ms;
// After a stall, movement goes on from where it stood instead of jumping to its end.
constexpr platform::Duration LONGEST_STEP = 100ms;

std::filesystem::path storageFor(const Options& options) {
  return options.storage.empty() ? platform::storageFolder()
                                 : std::filesystem::absolute(options.storage);
}

// Only tests and scripts run without a display, and they must leave the player's keyring alone.
std::unique_ptr<platform::Keyring> keyringFor(const Options& options) {
  return options.headless ? nullptr : platform::systemKeyring(storageFor(options).string());
}

platform::WindowOptions windowOptions(const Options& options) {
  return {"Morvane", options.width, options.height, options.headless};
}

}  // namespace

Client::Client(const Options& options, core::Settings given, const platform::Clock& time)
    : settings(std::move(given)),
      clock(time),
      files(platform::applicationFolder(), storageFor(options), inbox),
      secrets(files, keyringFor(options)),
      window(windowOptions(options)),
      audio(files, inbox,
            options.headless ? platform::Audio::Output::Silence : platform::Audio::Output::Device),
      fit(fitScreen(window.width(), window.height())),
      width_(window.width()),
      height_(window.height()),
      lastMove_(clock.now()),
      lastFrame_(lastMove_ - SLOW_FRAME) {
  addFonts();
  stage.point = fit.scale;
  toolkit.keyboard = [this](const std::optional<display::Rect>& place) {
    if (!place) return window.stopTextInput();
    window.startTextInput(static_cast<int>(place->x), static_cast<int>(place->y),
                          static_cast<int>(place->width), static_cast<int>(place->height));
  };
  toolkit.copy = [this](const std::string& text) { window.copy(text); };
  window.onLifecycle([this](platform::Lifecycle change) {
    if (change == platform::Lifecycle::Exiting) return quit();
    setForeground(change == platform::Lifecycle::Foreground);
  });
}

Client::~Client() = default;

// Running text is LXGW WenKai under whatever name a screen asks for; titles are written with the
// brush, figures lean.
void Client::addFonts() {
  const std::filesystem::path folder = platform::applicationFolder() / "pro_res/fonts";
  for (const char* name : {"text", "title", "figures", "emoji"})
    toolkit.fonts->add(name, folder / (std::string(name) + ".ttf"));
  for (const char* name : {"Sans", "Heiti SC", "微软雅黑", "yuan"})
    toolkit.fonts->alias(name, "text");
}

void Client::turn(platform::Duration longestRest) {
  // What begins to move after a rest begins with its first step, however long the rest was.
  if (!moving()) lastMove_ = clock.now();
  const std::vector<platform::Input> inputs = window.poll();
  handle(inputs);
  inbox.deliver();
  network.update();
  timers.update();
  const bool drawn = frame();
  toolkit.emptyBin();

  // After input or a picture the window may hold more events, which wouldn't end the sleep.
  if (drawn || !inputs.empty()) return;
  longestRest = std::min(longestRest, window.longestSleep());
  if (moving() || owesFrame()) longestRest = std::min(longestRest, nextFrame() - clock.now());
  network.wait(timers.untilNext(longestRest), window.eventSources());
}

// A timer that ticks faster than the slow frames moves something by itself, such as a running text.
platform::Duration Client::nextFrame() const {
  const bool quick = answering_ || stage.touches() > 0 || toolkit.motion.hurrying() ||
                     timers.anyFasterThan(SLOW_FRAME);
  return lastFrame_ + (quick ? QUICK_FRAME : SLOW_FRAME);
}

// Things move only right before a frame, so that each frame shows them one even step further. Says
// whether it has drawn.
bool Client::frame() {
  changed_ |= stage.takeChange();
  const platform::Duration now = clock.now();
  if (!(moving() || owesFrame()) || now < nextFrame()) return false;
  lastFrame_ = now;
  answering_ = false;
  toolkit.motion.advance(std::min(now - std::exchange(lastMove_, now), LONGEST_STEP));
  const std::size_t before = frames_;
  drawOwedFrame();
  return frames_ != before;
}

void Client::drawOwedFrame() {
  changed_ |= stage.takeChange();
  if (!owesFrame()) return;
  changed_ = false;
  draw();
  window.present();
}

void Client::handle(std::span<const platform::Input> turn) {
  answering_ |= !turn.empty();
  std::vector<platform::TouchInput> touches;
  for (const platform::Input& input : turn) {
    if (display::EntryField::take(input)) continue;
    if (const auto* touch = std::get_if<platform::TouchInput>(&input)) touches.push_back(*touch);
    if (const auto* size = std::get_if<platform::ResizeInput>(&input))
      resize(size->width, size->height);
    if (const auto* key = std::get_if<platform::KeyInput>(&input);
        key && key->key == platform::Key::Back)
      backPressed();
    if (std::holds_alternative<platform::RedrawInput>(input)) changed_ = true;
    if (std::holds_alternative<platform::QuitInput>(input)) quit();
  }
  stage.touch(touches);
}

// The design is fitted to the window once, at the start. When the window's size changes later, the
// whole stage is scaled.
void Client::resize(int width, int height) {
  const double scale =
      std::min(static_cast<double>(width) / width_, static_cast<double>(height) / height_);
  stage.setScale(scale);
  stage.moveTo((width - width_ * scale) / 2, (height - height_ * scale) / 2);
}

void Client::setForeground(bool foreground) {
  if (foreground_ == foreground) return;
  foreground_ = foreground;
  if (foreground) {
    audio.resume();
  } else {
    stage.cancelTouches();
    audio.pause();
  }
  foregroundChanged(foreground);
}

void Client::draw() {
  stage.drawInPlace(renderer.begin(window.width(), window.height()));
  renderer.end();
  ++frames_;
}

platform::Bitmap Client::picture() {
  draw();
  return renderer.capture();
}

}  // namespace app
