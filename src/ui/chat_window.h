#pragma once

#include <functional>
#include <optional>
#include <string>

#include "core/fields.h"
#include "display/entry_field.h"
#include "ui/game_window.h"

namespace ui {

// The player has confirmed a line in the popup of a battle, and its callback has had the text.
inline constexpr core::ViewEvent<> CHAT_MSG_ENTER{"Chat_msg_enter"};

struct TextEntry {
  std::optional<std::string> title{};  // replaces the usual prompt
  int maxnum = 20;                     // UTF-16 units; 0 for any length
  // "jiahaoyou", "qq" and "juntuanruhui" take digits only. "war" has buttons, and waits for them.
  std::string type{};
  std::string initstr{};

  static TextEntry read(const core::Fields& event);  // reads a script's event
};

// The band at the top of the screen in which the player types. The entry ends with the Done key or
// a touch elsewhere, which does nothing more unless it meets a button or another field.
//
//   QVChatWindow::open(*this, {.title = "请输入名字", .maxnum = 12},
//                      [this](const std::string& name) { showName(name); });
class QVChatWindow final : public GameWindow {
 public:
  using Callback = std::function<void(const std::string&)>;

  // Opens the band on top of a window that stands at the corner of the game's area. If that window
  // closes first, the band goes with it and the callback isn't called.
  static QVChatWindow& open(display::Container& opener, const TextEntry& entry, Callback callback);

  QVChatWindow();
  void setData(const TextEntry& entry);   // also opens the keyboard
  bool typing() const { return field_; }  // the entry hasn't ended yet
  void finish();                          // ends the entry, as the Done key does

  Callback callbackfn;  // gets the text as it was typed, or "" on cancel

 private:
  void remove_stage_handler() override { closeField(); }
  void showButtons(bool shown);
  display::EntryField& addField();
  std::string closeField();  // returns the text that was typed
  void handOver(const std::string& text);
  void onConfirm();
  void onCancel();

  display::EntryField* field_ = nullptr;
  platform::Subscription focusLoss_;
};

}  // namespace ui
