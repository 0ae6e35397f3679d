#pragma once

#include <string>
#include <variant>

namespace platform {

enum class TouchPhase { Began, Moved, Ended, Cancelled };

// One finger (or the mouse, id 0) at a place in device pixels from the window's top left.
struct TouchInput {
  int finger = 0;
  TouchPhase phase = TouchPhase::Began;
  double x = 0;
  double y = 0;
};

enum class Key { Back, Backspace, Delete, Left, Right, Home, End, Done, Copy, Cut };
struct KeyInput {
  Key key;
};

// Text that was pasted or that the player's input method has finished, and the draft that it is
// still composing.
struct TextInput {
  std::string text;
};
struct ComposingInput {
  std::string draft;
  int caret = 0;  // in characters of the draft
};

struct ResizeInput {
  int width;
  int height;
};

// The system has lost the picture, or a part of it: it must be drawn again, changed or not.
struct RedrawInput {};

// The window's close button: the application may still ask the player.
struct QuitInput {};

using Input = std::variant<TouchInput, KeyInput, TextInput, ComposingInput, ResizeInput,
                           RedrawInput, QuitInput>;

// Background and Foreground take turns. After Exiting the system waits for the application to end,
// and doesn't wait for long.
enum class Lifecycle { Background, Foreground, Exiting };

}  // namespace platform
