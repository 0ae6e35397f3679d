/*
 * Checks how Window turns SDL events into its own inputs, and that it can draw without a display.
 * The fixture opens a hidden window of 200 by 400, pushes made-up events into SDL's queue, and
 * compares the inputs that poll() returns as one line of words. Lifecycle changes take another
 * path: they reach their listener while the event is being pushed, before any poll().
 */
#include "platform/window.h"

#include <GLES3/gl3.h>
#include <SDL.h>
#include <array>
#include <cstring>
#include <gtest/gtest.h>
#include <sstream>

#include "support/environment.h"

namespace platform {
namespace {

// What came in, in words that a test can compare at a glance.
std::string told(const std::vector<Input>& inputs) {
  // std::visit needs an overload for each alternative of Input, so a new kind of input does not
  // compile until it has its words here.
  struct Words {
    std::ostringstream& out;
    void operator()(const TouchInput& touch) {
      // The phase is the index into the words, so their order must be that of the enumerators.
      out << "finger " << touch.finger << " "
          << std::array{"began", "moved", "ended", "cancelled"}[static_cast<int>(touch.phase)]
          << " " << touch.x << "," << touch.y;
    }
    void operator()(const KeyInput& input) { out << "key " << static_cast<int>(input.key); }
    void operator()(const TextInput& input) { out << "text " << input.text; }
    void operator()(const ComposingInput& input) {
      out << "draft " << input.draft << " at " << input.caret;
    }
    void operator()(const ResizeInput& input) {
      out << "size " << input.width << "x" << input.height;
    }
    void operator()(const RedrawInput&) { out << "redraw"; }
    void operator()(const QuitInput&) { out << "quit"; }
  };
  std::ostringstream out;
  for (const Input& input : inputs) {
    std::visit(Words{out}, input);
    out << "; ";
  }
  return out.str();
}

struct WindowTest : testing::Test {
  Window window{{.title = "test", .width = 200, .height = 400, .headless = true}};

  // Opening a window queues events of its own; they are drained here so that a test sees only what
  // it pushes.
  WindowTest() { window.poll(); }

  // SDL copies the event into its queue, so a local one will do. SDL also calls its event watchers
  // during the push, which is how a listener can hear of it before poll().
  static void push(Uint32 type, const std::function<void(SDL_Event&)>& fill = {}) {
    SDL_Event event{};
    event.type = type;
    if (fill) fill(event);
    SDL_PushEvent(&event);
  }
  // SDL gives a finger's place as a fraction of the window: 0.5 and 0.25 become 100,100 here.
  // Mouse positions are in pixels already.
  static void finger(Uint32 type, SDL_FingerID id, float x, float y, SDL_TouchID screen = 7) {
    push(type, [=](SDL_Event& event) {
      event.tfinger.touchId = screen;
      event.tfinger.fingerId = id;
      event.tfinger.x = x;
      event.tfinger.y = y;
    });
  }
  static void mouseMoved(int x, int y) {
    push(SDL_MOUSEMOTION, [=](SDL_Event& event) {
      event.motion.x = x;
      event.motion.y = y;
    });
  }
  static void mouse(Uint32 type, int x, int y, Uint32 which = 0, Uint8 button = SDL_BUTTON_LEFT) {
    push(type, [=](SDL_Event& event) {
      event.button.which = which;
      event.button.button = button;
      event.button.x = x;
      event.button.y = y;
    });
  }
  static void key(SDL_Keycode code, bool repeat = false, int held = KMOD_NONE) {
    push(SDL_KEYDOWN, [=](SDL_Event& event) {
      event.key.keysym.sym = code;
      event.key.keysym.mod = static_cast<Uint16>(held);
      event.key.repeat = repeat;
    });
  }
  static void windowEvent(Uint8 what) {
    push(SDL_WINDOWEVENT, [=](SDL_Event& event) { event.window.event = what; });
  }
};

TEST_F(WindowTest, DrawsWithoutADisplay) {
  EXPECT_EQ(window.width(), 200);
  EXPECT_EQ(window.height(), 400);
  // The second frame shows that drawing still works after present(). The pixel read is the last
  // one of 200 by 400, so a surface that is too small fails too. 0.4 of 255 is 102 and 0.6 is 153.
  for (const float red : {0.2f, 1.0f}) {
    glClearColor(red, 0.4f, 0.6f, 1);
    glClear(GL_COLOR_BUFFER_BIT);
    std::array<unsigned char, 4> pixel{};
    glReadPixels(199, 399, 1, 1, GL_RGBA, GL_UNSIGNED_BYTE, pixel.data());
    EXPECT_EQ(pixel,
              (std::array<unsigned char, 4>{static_cast<unsigned char>(red * 255), 102, 153, 255}));
    window.present();
  }
}

TEST_F(WindowTest, SeveralFingersAndTheMouseAreToldApart) {
  // This id does not fit in 32 bits, so ids must be mapped to small numbers and not cut short. The
  // mouse is finger 0 and touches take the lowest free number from 1: the first gets 1, the second
  // 2, and finger 6 gets 1 again once the first is lifted. The right button, and moves with no
  // button held, yield nothing.
  finger(SDL_FINGERDOWN, 90'000'000'000, 0.5f, 0.25f);
  finger(SDL_FINGERDOWN, 5, 0, 0);
  mouseMoved(1, 1);
  mouse(SDL_MOUSEBUTTONDOWN, 20, 30);
  mouse(SDL_MOUSEBUTTONDOWN, 20, 30, 0, SDL_BUTTON_RIGHT);
  mouseMoved(21, 31);
  finger(SDL_FINGERMOTION, 5, 0.5f, 0.5f);
  finger(SDL_FINGERUP, 90'000'000'000, 0.5f, 0.5f);
  finger(SDL_FINGERDOWN, 6, 1, 1);
  mouse(SDL_MOUSEBUTTONUP, 22, 32);
  mouseMoved(23, 33);
  EXPECT_EQ(told(window.poll()),
            "finger 1 began 100,100; finger 2 began 0,0; finger 0 began 20,30; "
            "finger 0 moved 21,31; finger 2 moved 100,200; finger 1 ended 100,200; "
            "finger 1 began 200,400; finger 0 ended 22,32; ");
}

TEST_F(WindowTest, WhatSdlReportsTwiceCountsOnce) {
  // SDL can imitate touches from the mouse and mouse clicks from touches. These special ids mark
  // the copies, which would otherwise double each press.
  finger(SDL_FINGERDOWN, 1, 0, 0, SDL_MOUSE_TOUCHID);
  mouse(SDL_MOUSEBUTTONDOWN, 20, 30, SDL_TOUCH_MOUSEID);
  mouse(SDL_MOUSEBUTTONUP, 20, 30, SDL_TOUCH_MOUSEID);
  EXPECT_EQ(told(window.poll()), "");
}

TEST_F(WindowTest, TouchesAreCancelledWhenTheApplicationIsLeft) {
  // The plus turns each lambda into a plain function pointer; without it the three would have
  // different types and the list could not be deduced.
  const auto leave = {+[] { push(SDL_APP_WILLENTERBACKGROUND); },
                      +[] { windowEvent(SDL_WINDOWEVENT_FOCUS_LOST); },
                      +[] { windowEvent(SDL_WINDOWEVENT_MINIMIZED); }};
  for (const auto& left : leave) {
    finger(SDL_FINGERDOWN, 1, 0.5f, 0.5f);
    mouse(SDL_MOUSEBUTTONDOWN, 20, 30);
    left();
    // These releases come after the cancelling and must add nothing, or a touch would end twice.
    finger(SDL_FINGERUP, 1, 0.5f, 0.5f);
    mouse(SDL_MOUSEBUTTONUP, 20, 30);
    EXPECT_EQ(told(window.poll()),
              "finger 1 began 100,200; finger 0 began 20,30; "
              "finger 0 cancelled 20,30; finger 1 cancelled 100,200; ");
  }
}

TEST_F(WindowTest, KeysAndTextComeInOrder) {
  key(SDLK_ESCAPE);
  key(SDLK_ESCAPE, true);  // held down it must not close one window after another
  key(SDLK_AC_BACK);
  key(SDLK_BACKSPACE);
  key(SDLK_BACKSPACE, true);
  key(SDLK_a);
  // The caret is the start plus the length of the marked part: 2 + 1 gives 3.
  push(SDL_TEXTEDITING, [](SDL_Event& event) {
    std::strcpy(event.edit.text, "ni hao");
    event.edit.start = 2;
    event.edit.length = 1;
  });
  const std::string longDraft(100, 'n');
  push(SDL_TEXTEDITING_EXT, [&](SDL_Event& event) {
    // SDL's short editing event has a fixed buffer, so a draft of 100 letters needs the extended
    // one. Its text is on SDL's heap and belongs to the receiver, hence SDL_strdup and not a
    // pointer into the local string.
    event.editExt.text = SDL_strdup(longDraft.c_str());
    event.editExt.start = 100;
  });
  push(SDL_TEXTINPUT, [](SDL_Event& event) { std::strcpy(event.text.text, "你好"); });
  windowEvent(SDL_WINDOWEVENT_EXPOSED);
  windowEvent(SDL_WINDOWEVENT_CLOSE);
  // Escape and the back key are both key 0, and only the first Escape counts. Backspace is key 1
  // and does repeat. The letter alone gives nothing, since text has its own events.
  EXPECT_EQ(told(window.poll()), "key 0; key 0; key 1; key 1; draft ni hao at 3; draft " +
                                     longDraft + " at 100; text 你好; redraw; quit; ");
}

TEST_F(WindowTest, TheClipboardComesAsText) {
  key(SDLK_v, false, KMOD_LCTRL);
  EXPECT_EQ(told(window.poll()), "") << "it is empty";
  window.copy("云梯\nXH-2087");
  key(SDLK_v);
  key(SDLK_v, false, KMOD_LCTRL);
  key(SDLK_c);
  key(SDLK_c, false, KMOD_RCTRL);
  key(SDLK_x, false, KMOD_LCTRL);
  // Control with the right Alt is how some keyboards report AltGr, which types characters, so it
  // must not cut.
  key(SDLK_x, false, KMOD_LCTRL | KMOD_RALT);
  EXPECT_EQ(told(window.poll()), "text 云梯\nXH-2087; key 8; key 9; ");
}

TEST_F(WindowTest, TheLifecycleIsToldAtOnceAndNeverTwice) {
  std::string heard;
  // The state is the index into these letters: background, foreground, end.
  window.onLifecycle([&](Lifecycle state) { heard += "BFE"[static_cast<int>(state)]; });
  windowEvent(SDL_WINDOWEVENT_SHOWN);
  push(SDL_APP_WILLENTERBACKGROUND);
  EXPECT_EQ(heard, "B");
  // These repeat what is already known, so B is heard once however many events announce it.
  push(SDL_APP_DIDENTERBACKGROUND);
  windowEvent(SDL_WINDOWEVENT_MINIMIZED);
  window.present();
  push(SDL_APP_WILLENTERFOREGROUND);
  push(SDL_APP_DIDENTERFOREGROUND);
  windowEvent(SDL_WINDOWEVENT_RESTORED);
  EXPECT_EQ(heard, "BF");
  window.poll();
  windowEvent(SDL_WINDOWEVENT_HIDDEN);
  EXPECT_EQ(heard, "BFB");
  push(SDL_QUIT);
  window.poll();
  push(SDL_APP_TERMINATING);
  // After the end even a window that is shown again must not report the foreground.
  windowEvent(SDL_WINDOWEVENT_SHOWN);
  EXPECT_EQ(heard, "BFBE");
}

TEST(WindowWithoutDisplay, SaysWhyThereIsNone) {
  // Both variables name displays that do not exist, and the window is not headless, so opening it
  // has to throw.
  const EnvironmentValue display{"DISPLAY", ":4711"}, wayland{"WAYLAND_DISPLAY", "none"};
  try {
    const Window window({.title = "test"});
    ADD_FAILURE() << "a window without a display";
  } catch (const std::runtime_error& error) {
    EXPECT_NE(std::string(error.what()).find("display"), std::string::npos) << error.what();
  }
}

}  // namespace
}  // namespace platform
