#pragma once

#include <map>

#include "features/battle/war_field.h"
#include "features/battle/war_log.h"
#include "ui/blocks/block.h"
#include "ui/blocks/marks.h"
#include "ui/chat_window.h"

namespace battle {

// The middle of the battle page: the log box with its four channels, and the line in which the
// player writes to three of them.
class Chat : public ui::Block {
 public:
  Chat(ui::Window& page, WarField& field, WarSpekTextItem& log)
      : Block(page), field_(field), log_(log) {}

  void build();  // call it once the page's middle has its height

  Channel InfoTypa() const { return channel_; }
  bool SpekChange() const { return channel_ != Channel::Battle; }  // the chat view is up
  void select(Channel channel);    // an open text entry goes along, with what was typed
  void setInfoVise(bool visible);  // the log box is only updated while it is visible
  void setPartner(const core::Fields& player);

  void showchat();  // opens the text entry
  void reopenEntry();
  void closeEntry();  // what was typed waits in its line
  void tick();        // counts down the wait before the player may send another line

 private:
  void UpdateInfo();
  void addSenderArea();
  void fit();
  void onOstrelMessageFn(const core::Fields& message);
  void onFasongClick();
  void send(const std::string& text) const;
  bool mayWrite();
  std::string prompt() const;
  std::string& words();
  void showLine();
  display::Text& inputLine() const { return *owner_.ui<display::Text>("text_spekbg"); }
  ui::BrelNewButton& sendButton() const { return *owner_.ui<ui::BrelNewButton>("btn_fasong"); }

  WarField& field_;
  WarSpekTextItem& log_;
  Channel channel_ = Channel::Battle;
  bool InfoVise = false;
  double rise_ = 0;  // how far the strip of the log reaches into the field
  display::Text* infotext = nullptr;
  display::Image* seal_ = nullptr;
  ui::BrelCover* liaotian_bg = nullptr;
  ui::Mark* redQImg = nullptr;
  display::Watch<ui::QVChatWindow> entry_;

  std::string siliaoTarSID, siliaoTarName;  // whom private lines go to
  std::map<std::pair<Channel, std::string>, std::string> unsent_;
  int daojishi_num = 0;
};

}  // namespace battle
