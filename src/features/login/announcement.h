#pragma once

#include <string>

#include "core/fields.h"
#include "ui/blocks/rules_text.h"
#include "ui/game_window.h"

namespace login {

inline constexpr core::ViewEvent<> LOGING_GONGGAO_HIDE{"LogingGonggaohide"};  // the login goes on

// The login server's announcement, shown during the login and in the game. Its reply also names the
// required client version, and the only server that a build under store review may see.
class QVGonggaoWindow final : public ui::GameNewWindow {
 public:
  QVGonggaoWindow();

  void setDataEx();  // shows the stored announcement, or fetches it
  void setData(std::string mode = "no") { mode_ = std::move(mode); }  // "login" on the way in

 private:
  void onInitUIComplete() override;
  void onReply(const core::Fields& reply);
  void confirm();
  std::string downloadLink() const;

  std::string mode_;
  ui::RulesText notice_{*this, "container", {.edge = 10, .margin = 34}};
};

// Opens the page of a new version. The application ends if the server has said that it must.
void gotoUrl(const std::string& link);

}  // namespace login
