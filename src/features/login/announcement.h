#pragma once

#include <string>

#include "core/fields.h"
#include "display/scroller.h"
#include "ui/game_window.h"

namespace login {

inline constexpr core::ViewEvent<> LOGING_GONGGAO_HIDE{"LogingGonggaohide"};  // the login goes on

// What the login server has to say, on the way in and in the game. With it come the version that
// the server wants, and the one server that a build under review may see.
class QVGonggaoWindow final : public ui::GameNewWindow {
 public:
  QVGonggaoWindow();

  void setDataEx();  // shows what is known, or asks
  void setData(std::string mode = "no") { mode_ = std::move(mode); }  // "login" on the way in

 private:
  void onInitUIComplete() override;
  void onReply(const core::Fields& reply);
  void confirm();
  std::string downloadLink() const;

  std::string mode_;
  display::Scroller* view_ = nullptr;
};

// Opens the page of a new version. The application ends if the server has said that it must.
void gotoUrl(const std::string& link);

}  // namespace login
