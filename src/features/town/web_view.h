#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "ui/blocks/rules_text.h"
#include "ui/game_window.h"

namespace town {

// The words of a web page, a paragraph for each block. Nothing in the page is run, and links are
// plain words. Of an endless page only the beginning is read.
std::vector<ui::Paragraph> readPage(std::string_view html);

// A sheet of paper that shows the text of a web page.
class WebView final : public ui::GameWindow {
 public:
  explicit WebView(const display::Rect& viewport);

  void load(const std::string& address);  // only http and https; says so if there is no address

 private:
  void onInitUIComplete() override;
  void say(const char* key);

  const display::Rect viewport_;
  ui::RulesText page_{*this, "page"};
};

}  // namespace town
