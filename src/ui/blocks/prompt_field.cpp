/*
 * Shows the entered text or a paler prompt, and opens the entry popup on a tap. The popup's
 * callback stores what was typed and draws the field anew; the prompt is written only to the
 * display, never to `text_`.
 */
#include "ui/blocks/prompt_field.h"

#include "core/language.h"
#include "ui/chat_window.h"

namespace ui {

PromptField::PromptField(Window& owner, std::string id, Prompt prompt)
    : Block(owner), prompt_(std::move(prompt)) {
  owner.whenBuilt([this, id = std::move(id)] {
    shown_ = owner_.ui<BrelNewText>(id);
    shown_->setTouchable(true);
    owner_.onTap(id, [this] { openEntry(); });
    show(prompt_.promptKey);
  });
}

void PromptField::openEntry() {
  // Closes a popup that is still open, so that only one at a time can write to `text_`.
  if (popup_) popup_->dispose();
  if (prompt_.beginsEmpty) text_.clear();
  shown_->setText(text_);
  const TextEntry entry{.title = core::Language::getstr(prompt_.promptKey),
                        .maxnum = prompt_.maxnum,
                        .type = prompt_.type,
                        .initstr = text_};
  popup_ =
      display::Watch<Component>(QVChatWindow::open(owner_, entry, [this](const std::string& typed) {
        text_ = typed;
        // The key matters only if the entry was left empty, since `show` prefers the text.
        show(prompt_.againKey.empty() ? prompt_.promptKey : prompt_.againKey);
      }));
}

void PromptField::show(const std::string& promptKey) {
  constexpr double PROMPT_ALPHA = 0.78;
  shown_->setText(text_.empty() ? core::Language::getstr(promptKey) : text_);
  shown_->setAlpha(text_.empty() ? PROMPT_ALPHA : 1);
}

}  // namespace ui
