#include "core/public_data.h"
#include "features/login/loginframe.h"
#include "frame/window_table.h"
#include "resources/res_lib.h"

namespace login {
namespace {

// The dialog for messages and questions during the login. It is made anew for each message.
class LoginAlertWindowEx final : public Panel {
 public:
  LoginAlertWindowEx() : Panel(currentAtlas()) { loadUIXml(); }

  void open(const std::any& data) override {
    setData(std::any_cast<Message>(data));
    show();
  }

  void setData(Message message) {
    message_ = std::move(message);
    ui<ui::BrelNewText>("text")->setText(message_.msg);
    if (message_.cancelhandlerFun) return;
    ui("btn_quxiao")->setVisible(false);
    ui("btn_shiyong")
        ->setX((ui<ui::BrelPanel>("panel_22")->area().width - ui("btn_shiyong")->width()) / 2);
  }

 private:
  void onInitUIComplete() override {
    onTap("btn_shiyong", [this] { answer(message_.handlerFun); });
    onTap("btn_quxiao", [this] { answer(message_.cancelhandlerFun); });
    onTap("close_btn", [this] { answer(message_.cancelhandlerFun); });
    addDusk();
    hide();
  }

  // The alert's cover is opaque, so a darkened copy of the login's backdrop is laid over it, or of
  // the home page's in the game.
  void addDusk() {
    const display::Texture dusk = resources::ResLib::getInstance().getTexture(
        core::PublicData::getInstance().game_load_ui, "Alogin_bg1");
    auto& picture = staticBg().add(
        dusk ? std::make_unique<display::Image>(dusk)
             : std::make_unique<ui::BrelNewImage>("qvMainBg", 1080, 1525, ".", "jpg"),
        1);
    picture.setTint(0x666666);
    Loginframe::spreadPicture(picture);
  }

  // An action may bring the next alert, which takes this one's place.
  void answer(const std::function<void()>& action) {
    hide();
    if (action) action();
    if (message_.afterwards) message_.afterwards();
    if (Loginframe::exists()) Loginframe::getInstance().leadOn();
  }

  Message message_;
};

const Panels row{"alert", Panels::of<LoginAlertWindowEx>};

using namespace frame::steps;
const frame::Windows loginAlertRows{[](frame::WindowTable& table) {
  table.recreate<LoginAlertWindowEx>("loginalert").then(add, setData, name, show);
}};

}  // namespace
}  // namespace login
