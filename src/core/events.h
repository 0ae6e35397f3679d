#pragma once

#include <any>
#include <concepts>
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "core/fields.h"
#include "core/view_control.h"

namespace core {

// Asks for a dialog or a page by its name, with whatever that one wants to be given.
struct WindowRequest {
  std::string windowName;
  std::any data{};
};

// A text that stands as it is, or one that is worded from the records whenever it is asked for.
struct Wording : std::function<std::string()> {
  Wording(std::string text) : function([text = std::move(text)] { return text; }) {}
  Wording(const char* text) : Wording(std::string(text)) {}
  Wording(std::invocable auto words) : function(std::move(words)) {}
};

// What the dialog "alert" is given.
struct Alert {
  // Worded anew after each reply. When nothing is left of it, the alert closes: what it asked about
  // is gone.
  Wording text = "";
  std::string title{};
  std::function<void()> fun{};  // runs on OK; without it there is no cancel button
  // With `fun`: true gives a cancel button with OK to its right, false gives none, and unset gives
  // one while OK stays in the middle.
  std::optional<bool> cancel{};
  std::function<void()> cancelfun{};
  std::string oktext{}, canceltext{};
  int fontsize = 46;
  bool nobtn = false;  // leaves only the corner button

  static Alert read(const Fields& event);  // reads a script's event
};

// A short line that rises over the picture.
enum class ToastColour {
  Loss = 1,
  Gain = 2,
  White = 3,
  Green = 4,
  Blue = 5,
  Violet = 6,
  Orange = 7,
  PaleGold = 8
};
struct Toast {
  std::string info_msg;
  ToastColour colortype = ToastColour::PaleGold;
  double color = 0;  // any other makes it orange
};

inline constexpr ViewEvent<const WindowRequest&> OPEN_WINDOW{"openwindow"};
inline constexpr ViewEvent<const WindowRequest&> OPEN_MAINWINDOW{"open_mainwindow"};
// Close the dialog or page of that name. Without a name they close nothing, which is how
// CLOSE_WINDOW is sent before SHOW_RECONNECT.
inline constexpr ViewEvent<const std::optional<std::string>&> CLOSE_WINDOW{"closewindow"};
inline constexpr ViewEvent<const std::optional<std::string>&> CLOSE_MAINWINDOW{"close_mainwindow"};
// Hide a dialog or page by its name without closing it, and show it again.
inline constexpr ViewEvent<const std::string&> HIDE_WINDOW{"hidewindow"};
inline constexpr ViewEvent<const std::string&> SHOW_WINDOW{"showwindow"};
inline constexpr ViewEvent<const std::string&> HIDE_MAINWINDOW{"hide_mainwindow"};
inline constexpr ViewEvent<const std::string&> SHOW_MAINWINDOW{"show_mainwindow"};

inline constexpr ViewEvent<> FIRST_NAME_READY{"FirstNameReady"};  // the home page has been made
inline constexpr ViewEvent<> WAR_START{"WARSTAR"};  // the battle page is to be made, unseen
// The bottom bar's row of small buttons, which shows at home only.
inline constexpr ViewEvent<> LITTLE_VISIBLE_TRUE{"Litlevasibletrue"};
inline constexpr ViewEvent<> LITTLE_VISIBLE_FALSE{"Litlevasiblefalse"};

inline constexpr ViewEvent<const std::string&> SHOW_RECONNECT{"show_reconnect"};
inline constexpr ViewEvent<const Toast&> TOP_TIP_ALERT{"Top_Tip_Alert"};

inline constexpr ViewEvent<> HEADCOUNT_CHANGED{"HeadCountChange"};
inline constexpr ViewEvent<> LEVEL_UP{"leve_up"};
// A red mark of the main page, one of the members of PublicData, has come or gone.
inline constexpr ViewEvent<> CHANGE_ISGWARR{"Changeisgwarr"};
inline constexpr ViewEvent<> CHANGE_ISJYSCR{"Changeisjyscr"};
inline constexpr ViewEvent<> CHANGE_ISTYMJR{"Changeistymjr"};
inline constexpr ViewEvent<> CHANGE_ISSJTZR{"Changeissjtzr"};
inline constexpr ViewEvent<> CHANGE_ISZIZHAI{"ChangeisziZhai"};

// The cover that keeps the player from tapping while a reply is awaited.
inline constexpr ViewEvent<> SHOW_BUSY{"show_busy"};
inline constexpr ViewEvent<> HIDE_BUSY{"hide_busy"};

inline constexpr ViewEvent<> SERVER_NEW_EMAIL{"SERVER_NEW_EMAIL"};
// From the message server. Its "msg" begins with the kind, and has a "|" between its fields.
inline constexpr ViewEvent<const Fields&> OSTREL_MESSAGE{"onOstrelMessage"};

inline constexpr ViewEvent<> STOP_WAR_PROCESS{"StopWarProess"};
inline constexpr ViewEvent<> RESET_WAR_PROCESS{"ResetWarProess"};

// A channel's login doesn't send this, but CHANNEL_LOGIN of entry_events.h.
inline constexpr ViewEvent<const std::vector<std::string>&> PLATFORM_LOGIN_SUCCESS{
    "PLATFORM_LOGIN_SUCCESS1"};
inline constexpr ViewEvent<> PLATFORM_LOGIN_FAILE{"PLATFORM_LOGIN_FAILE"};

inline void openWindow(std::string windowName, std::any data = {}) {
  send(OPEN_WINDOW, WindowRequest{std::move(windowName), std::move(data)});
}

inline void openPage(std::string windowName, std::any data = {}) {
  send(OPEN_MAINWINDOW, WindowRequest{std::move(windowName), std::move(data)});
}

// The usual way to tell or ask the player something. The text is markup.
void alertWindowTitle(std::string title, Wording text, std::function<void()> fun = {},
                      bool cancel = false, std::function<void()> cancelfun = {},
                      std::string oktext = "", std::string canceltext = "", int fontsize = 48);

inline void alertWindowQV(std::string text, ToastColour colortype = ToastColour::PaleGold,
                          double color = 0) {
  send(TOP_TIP_ALERT, Toast{std::move(text), colortype, color});
}

}  // namespace core
