#pragma once

// A text of the layout that the player fills through the entry popup. While he has entered nothing
// it shows its prompt, paler, and `text` is empty: so a prompt can never be sent.
//
//   ui::PromptField code_{*this, "text_code", {.promptKey = "qv_ac_470", .maxnum = 16}};
//   if (ui::met({code_.filled()})) redeem(code_.text());

#include "ui/blocks/block.h"
#include "ui/blocks/needs.h"

namespace ui {

struct Prompt {
  std::string promptKey;  // also the popup's title
  int maxnum = 20;
  std::string type{};        // see TextEntry
  bool beginsEmpty = false;  // the popup doesn't begin with what was entered before
  std::string againKey{};    // another prompt, for after an entry that was left empty
};

class PromptField : public Block {
 public:
  PromptField(Window& owner, std::string id, Prompt prompt);

  const std::string& text() const { return text_; }
  Need filled() const {
    return need(!text_.empty(), prompt_.promptKey);
  }  // refuses with the prompt

 private:
  void openEntry();
  void show(const std::string& promptKey);

  const Prompt prompt_;
  std::string text_;
  BrelNewText* shown_ = nullptr;
  display::Watch<Component> popup_;
};

}  // namespace ui
