/*
 * Opens one SDL window with an OpenGL ES 3 context and turns SDL's events into a list of inputs.
 * `poll` pumps SDL and passes each event to `Device::take`, whose helpers append to `inputs`;
 * `poll` then hands the list over and leaves it empty. Lifecycle changes take a shorter way:
 * `watch` hears them while SDL queues them and calls the listener at once through `enter`.
 * Positions are reported in pixels of the drawable, which may be finer than SDL's window units.
 */
#include "platform/window.h"

#include <GLES3/gl3.h>
#include <SDL.h>
#include <SDL_syswm.h>
#include <algorithm>
#include <optional>
#include <stdexcept>
#include <utility>

namespace platform {
namespace {

constexpr int WIDTH = 1080;
constexpr int HEIGHT = 1920;

#if defined(__ANDROID__) || defined(__IPHONEOS__)
constexpr Uint32 SHAPE = SDL_WINDOW_FULLSCREEN;
#else
constexpr Uint32 SHAPE = SDL_WINDOW_RESIZABLE;
#endif

[[noreturn]] void fail(const std::string& what) {
  throw std::runtime_error(what + ": " + SDL_GetError());
}

// Without a display, SDL silently falls back to a driver that shows nothing.
bool showsNothing() {
  // SDL returns null before the video subsystem is up, so this must follow its start.
  const std::string driver = SDL_GetCurrentVideoDriver();
  return driver == "offscreen" || driver == "dummy" || driver == "evdev";
}

SDL_Rect sizeFor(const WindowOptions& options) {
  if (options.width > 0 && options.height > 0) return {0, 0, options.width, options.height};
  SDL_Rect screen;
  if (options.headless || SDL_GetDisplayUsableBounds(0, &screen) != 0) return {0, 0, WIDTH, HEIGHT};
  constexpr double BESIDE_TITLE_BAR = 0.95;
  // Never enlarges. A usable area of 1920 by 1040 gives 1.78 and 0.51 beside 1.0, so the window
  // becomes about 555 by 988.
  const double scale =
      std::min({1.0, screen.w / double{WIDTH}, screen.h * BESIDE_TITLE_BAR / double{HEIGHT}});
  return {0, 0, static_cast<int>(WIDTH * scale), static_cast<int>(HEIGHT * scale)};
}

std::optional<Key> keyOf(SDL_Keycode code) {
  switch (code) {
    case SDLK_AC_BACK:
    case SDLK_ESCAPE:
      return Key::Back;
    case SDLK_BACKSPACE:
      return Key::Backspace;
    case SDLK_DELETE:
      return Key::Delete;
    case SDLK_LEFT:
      return Key::Left;
    case SDLK_RIGHT:
      return Key::Right;
    case SDLK_HOME:
      return Key::Home;
    case SDLK_END:
      return Key::End;
    case SDLK_RETURN:
    case SDLK_KP_ENTER:
      return Key::Done;
    default:
      return {};
  }
}

}  // namespace

// The SDL side of a window. Its address is registered with SDL in `open`, so it must stay in place
// until `close`; `Window` therefore holds it by pointer.
struct Window::Device {
  SDL_Window* window = nullptr;
  SDL_GLContext context = nullptr;
  const SDL_threadID thread = SDL_ThreadID();
  int width = 0;
  int height = 0;
  bool headless = false;
  int connection = -1;
  Lifecycle state = Lifecycle::Foreground;
  std::function<void(Lifecycle)> heard;
  std::vector<Input> inputs;

  // SDL's id and the last position of each finger that is down. Its index in `fingers` is the id
  // that we report; index 0 is the mouse.
  struct Finger {
    SDL_TouchID screen = 0;
    SDL_FingerID finger = 0;
    bool down = false;
    double x = 0;
    double y = 0;
  };
  // Grows with the largest number of fingers down at once and never shrinks, so an index stays
  // valid as an id.
  std::vector<Finger> fingers{Finger{SDL_MOUSE_TOUCHID}};

  explicit Device(const WindowOptions& options);
  ~Device() { close(); }
  void open(const WindowOptions& options);
  void close();

  static int watch(void* device, SDL_Event* event);
  void enter(Lifecycle next);
  void take(const SDL_Event& event);
  void takeWindow(const SDL_WindowEvent& event);
  void takeMouse(TouchPhase phase, Uint32 mouse, int x, int y);
  void takeFinger(TouchPhase phase, const SDL_TouchFingerEvent& event);
  void touch(Finger& finger, TouchPhase phase, double x, double y);
  void takeShortcut(const SDL_Keysym& key);
  void cancelTouches();
  void measure();
};

Window::Device::Device(const WindowOptions& options) : headless(options.headless) {
  try {
    open(options);
  } catch (...) {
    // A constructor that throws doesn't run the destructor, so a half-opened device is closed
    // here.
    close();
    throw;
  }
}

void Window::Device::open(const WindowOptions& options) {
  // The override beats a driver named in the environment; `close` takes it back, so that a later
  // window can choose again.
  if (headless) SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "offscreen", SDL_HINT_OVERRIDE);
  SDL_SetHint(SDL_HINT_ORIENTATIONS, "Portrait");
  // Android then sends the back button as a key instead of leaving the application.
  SDL_SetHint(SDL_HINT_ANDROID_TRAP_BACK_BUTTON, "1");
  SDL_SetHint(SDL_HINT_QUIT_ON_LAST_WINDOW_CLOSE, "0");  // SDL_QUIT then only comes from the system
  SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1");  // else long drafts come in pieces
  SDL_SetHint(SDL_HINT_VIDEO_X11_FORCE_EGL, "1");
  if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) fail("no display");
  if (!headless && showsNothing()) throw std::runtime_error("no display");

  // SDL reads these when it creates the window and the context, so they must be set before.
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
  SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);
  const SDL_Rect size = sizeFor(options);
  window = SDL_CreateWindow(options.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                            size.w, size.h, SDL_WINDOW_OPENGL | SDL_WINDOW_ALLOW_HIGHDPI | SHAPE);
  if (!window) fail("no window");
  context = SDL_GL_CreateContext(window);
  if (!context) fail("no OpenGL ES 3");
  SDL_GL_SetSwapInterval(headless ? 0 : 1);
  SDL_DisableScreenSaver();
  SDL_StopTextInput();  // on a desktop SDL begins with it

#ifdef SDL_VIDEO_DRIVER_X11
  SDL_SysWMinfo info;
  // SDL refuses to fill the structure unless its version is set first.
  SDL_VERSION(&info.version);
  if (SDL_GetWindowWMInfo(window, &info) && info.subsystem == SDL_SYSWM_X11)
    connection = ConnectionNumber(info.info.x11.display);
#endif
  measure();
  // The first `measure` has queued a resize, but the owner can already ask for the size.
  inputs.clear();
  // Comes last, so that no callback meets a half-opened device.
  SDL_AddEventWatch(watch, this);
}

void Window::Device::close() {
  // Goes first, since destroying the window can raise events that would still reach the listener.
  SDL_DelEventWatch(watch, this);
  if (context) SDL_GL_DeleteContext(context);
  if (window) SDL_DestroyWindow(window);
  SDL_QuitSubSystem(SDL_INIT_VIDEO);
  if (headless) SDL_ResetHint(SDL_HINT_VIDEODRIVER);
}

// SDL calls this when an event is put into its queue. Lifecycle events are handled here, because a
// phone may freeze the application before the next poll.
int Window::Device::watch(void* self, SDL_Event* event) {
  auto& device = *static_cast<Device*>(self);
  if (SDL_ThreadID() != device.thread) return 0;  // on another thread: left to `poll`
  switch (event->type) {
    case SDL_APP_WILLENTERBACKGROUND:
      device.enter(Lifecycle::Background);
      break;
    case SDL_APP_DIDENTERFOREGROUND:
      device.enter(Lifecycle::Foreground);
      break;
    case SDL_APP_TERMINATING:
      device.enter(Lifecycle::Exiting);
      break;
    case SDL_WINDOWEVENT:
      switch (event->window.event) {
        case SDL_WINDOWEVENT_HIDDEN:
        case SDL_WINDOWEVENT_MINIMIZED:
          device.enter(Lifecycle::Background);
          break;
        case SDL_WINDOWEVENT_SHOWN:
        case SDL_WINDOWEVENT_RESTORED:
        case SDL_WINDOWEVENT_MAXIMIZED:
          device.enter(Lifecycle::Foreground);
          break;
      }
  }
  return 0;
}

void Window::Device::enter(Lifecycle next) {
  // Several events can tell of one change, such as hidden and minimized; only the first counts.
  // Exiting is final. The state is set before the listener is called, so an event raised meanwhile
  // is compared with the new one.
  if (state == next || state == Lifecycle::Exiting) return;
  state = next;
  if (heard) heard(next);
}

void Window::Device::take(const SDL_Event& event) {
  switch (event.type) {
    case SDL_FINGERDOWN:
      return takeFinger(TouchPhase::Began, event.tfinger);
    case SDL_FINGERMOTION:
      return takeFinger(TouchPhase::Moved, event.tfinger);
    case SDL_FINGERUP:
      return takeFinger(TouchPhase::Ended, event.tfinger);
    case SDL_MOUSEMOTION:
      return takeMouse(TouchPhase::Moved, event.motion.which, event.motion.x, event.motion.y);
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
      if (event.button.button != SDL_BUTTON_LEFT) return;
      return takeMouse(event.type == SDL_MOUSEBUTTONDOWN ? TouchPhase::Began : TouchPhase::Ended,
                       event.button.which, event.button.x, event.button.y);
    case SDL_KEYDOWN:
      // A held Back key counts once, so that holding it doesn't go back again and again; the other
      // keys repeat.
      if (const auto key = keyOf(event.key.keysym.sym))
        if (*key != Key::Back || !event.key.repeat) inputs.emplace_back(KeyInput{*key});
      return takeShortcut(event.key.keysym);
    case SDL_TEXTINPUT:
      inputs.emplace_back(TextInput{event.text.text});
      return;
    case SDL_TEXTEDITING:
      // The position is the end of the marked part: start 2 and length 3 give 5.
      inputs.emplace_back(ComposingInput{event.edit.text, event.edit.start + event.edit.length});
      return;
    case SDL_TEXTEDITING_EXT:
      inputs.emplace_back(
          ComposingInput{event.editExt.text, event.editExt.start + event.editExt.length});
      // SDL hands the extended text over to the receiver, who must free it.
      SDL_free(event.editExt.text);
      return;
    case SDL_APP_WILLENTERBACKGROUND:
      return cancelTouches();
    case SDL_APP_DIDENTERFOREGROUND:
      inputs.emplace_back(RedrawInput{});
      return;
    case SDL_APP_TERMINATING:
    case SDL_QUIT:
      // `watch` doesn't handle SDL_QUIT, so it takes effect here. For a termination that `watch`
      // has already passed on, `enter` does nothing.
      return enter(Lifecycle::Exiting);
    case SDL_WINDOWEVENT:
      return takeWindow(event.window);
  }
}

void Window::Device::takeWindow(const SDL_WindowEvent& event) {
  switch (event.event) {
    case SDL_WINDOWEVENT_SIZE_CHANGED:
      return measure();
    case SDL_WINDOWEVENT_EXPOSED:
      inputs.emplace_back(RedrawInput{});
      return;
    case SDL_WINDOWEVENT_CLOSE:
      // Only an input for the application to act on, unlike SDL_QUIT, which leads to Exiting at
      // once.
      inputs.emplace_back(QuitInput{});
      return;
    case SDL_WINDOWEVENT_HIDDEN:
    case SDL_WINDOWEVENT_MINIMIZED:
    case SDL_WINDOWEVENT_FOCUS_LOST:
      return cancelTouches();  // this window won't get their release events
  }
}

void Window::Device::takeMouse(TouchPhase phase, Uint32 mouse, int x, int y) {
  if (mouse == SDL_TOUCH_MOUSEID) return;  // a finger that SDL reports a second time
  int across = 1;
  int down = 1;
  SDL_GetWindowSize(window, &across, &down);
  // The mouse comes in window units. In a window 540 wide with a drawable of 1080, an x of 100
  // becomes 200.
  touch(fingers[0], phase, x * double(width) / across, y * double(height) / down);
}

void Window::Device::takeFinger(TouchPhase phase, const SDL_TouchFingerEvent& event) {
  if (event.touchId == SDL_MOUSE_TOUCHID) return;  // the mouse, reported a second time
  const auto same = [&](const Finger& finger) {
    return finger.down && finger.screen == event.touchId && finger.finger == event.fingerId;
  };
  // Starts at 1, because index 0 belongs to the mouse.
  auto finger = std::find_if(fingers.begin() + 1, fingers.end(), same);
  if (finger == fingers.end() && phase == TouchPhase::Began) {
    // Takes the lowest free place: when finger 1 of two lifts, the next one down is 1 again.
    finger = std::find_if(fingers.begin() + 1, fingers.end(),
                          [](const Finger& place) { return !place.down; });
    if (finger == fingers.end()) finger = fingers.insert(finger, Finger{});
    finger->screen = event.touchId;
    finger->finger = event.fingerId;
  }
  // Finger positions are fractions of the window, so 0.5 across 1080 pixels is 540. A move or an
  // end of an unknown finger is dropped.
  if (finger != fingers.end()) touch(*finger, phase, event.x * width, event.y * height);
}

void Window::Device::touch(Finger& finger, TouchPhase phase, double x, double y) {
  const bool begins = phase == TouchPhase::Began;
  // The finger must be an element of `fingers`, since its offset there is its id.
  const int name = static_cast<int>(&finger - fingers.data());
  if (begins && finger.down)  // its end was never told
    inputs.emplace_back(TouchInput{name, TouchPhase::Cancelled, finger.x, finger.y});
  // Drops mouse motion without a pressed button, and a release that follows a cancel.
  if (!begins && !finger.down) return;
  finger.down = begins || phase == TouchPhase::Moved;
  finger.x = x;
  finger.y = y;
  inputs.emplace_back(TouchInput{name, phase, x, y});
}

void Window::Device::cancelTouches() {
  // `touch` ignores places that are not down, so each open touch gets exactly one cancel.
  for (Finger& finger : fingers) touch(finger, TouchPhase::Cancelled, finger.x, finger.y);
}

// AltGr counts as Ctrl with Alt, and writes letters.
void Window::Device::takeShortcut(const SDL_Keysym& key) {
  if (!(key.mod & KMOD_CTRL) || (key.mod & KMOD_ALT)) return;
  if (key.sym == SDLK_c) inputs.emplace_back(KeyInput{Key::Copy});
  if (key.sym == SDLK_x) inputs.emplace_back(KeyInput{Key::Cut});
  if (key.sym != SDLK_v) return;
  // SDL allocates the text, so SDL_free must release it. What is pasted arrives as if it were
  // typed.
  const std::unique_ptr<char, void (*)(void*)> text(SDL_GetClipboardText(), SDL_free);
  if (text && *text) inputs.emplace_back(TextInput{text.get()});
}

void Window::Device::measure() {
  const int formerWidth = std::exchange(width, 0);
  const int formerHeight = std::exchange(height, 0);
  SDL_GL_GetDrawableSize(window, &width, &height);
  // A size event can come without a change in pixels; it then causes no input.
  if (width != formerWidth || height != formerHeight)
    inputs.emplace_back(ResizeInput{width, height});
}

Window::Window(const WindowOptions& options) : device_(std::make_unique<Device>(options)) {}

Window::~Window() = default;

int Window::width() const {
  return device_->width;
}

int Window::height() const {
  return device_->height;
}

std::vector<Input> Window::poll() {
  // Pumps until nothing comes. Handling an event may read further events from the display's socket
  // into SDL's queue, and the main loop would then sleep on the socket while they wait.
  for (bool silent = false; !silent;) {
    silent = true;
    SDL_PumpEvents();
    SDL_Event event;
    while (SDL_PeepEvents(&event, 1, SDL_GETEVENT, SDL_FIRSTEVENT, SDL_LASTEVENT) > 0) {
      device_->take(event);
      silent = false;
    }
  }
  return std::exchange(device_->inputs, {});
}

void Window::present() {
  // Swapping a hidden window may block for ever.
  if (device_->state == Lifecycle::Foreground) SDL_GL_SwapWindow(device_->window);
  // With no display to wait for, the driver would pile up frames by the thousand.
  if (device_->headless) glFinish();
}

// Replaces the former listener. It can be called in the midst of `poll`, before the inputs of that
// call are returned.
void Window::onLifecycle(std::function<void(Lifecycle)> heard) {
  device_->heard = std::move(heard);
}

// For the main loop to sleep on. The descriptor stays SDL's, so the caller must not close it.
std::vector<int> Window::eventSources() const {
  if (device_->connection < 0) return {};
  return {device_->connection};
}

Duration Window::longestSleep() const {
  if (device_->headless) return 1s;
  // Without X11 there is no descriptor to sleep on, so input is polled often. An input method
  // doesn't use that descriptor either, hence the shorter sleep during text entry.
  if (device_->connection < 0) return 8ms;
  return SDL_IsTextInputActive() ? Duration{40ms} : Duration{1s};
}

void Window::startTextInput(int x, int y, int width, int height) {
  int across = 1;
  int down = 1;
  SDL_GetWindowSize(device_->window, &across, &down);
  // The way back from pixels to window units. Multiplying first matters with whole numbers: 300 *
  // 540 / 1080 is 150, while 300 / 1080 would already be 0.
  const SDL_Rect place{x * across / device_->width, y * down / device_->height,
                       width * across / device_->width, height * down / device_->height};
  SDL_SetTextInputRect(&place);
  SDL_StartTextInput();
}

void Window::stopTextInput() {
  SDL_StopTextInput();
}

void Window::copy(const std::string& text) {
  SDL_SetClipboardText(text.c_str());
}

std::string operatingSystem() {
  const std::string name = SDL_GetPlatform();
  if (name == "Android") return "Linux";
  return name == "iOS" ? "iPhone" : name;
}

}  // namespace platform
