#include "actions/commands.h"
#include "actions/steps.h"
#include "channel/platform_center.h"
#include "features/home/activity_icons.h"
#include "features/home/feature_buttons.h"
#include "features/home/hero.h"
#include "features/home/top_buttons.h"
#include "frame/window_table.h"
#include "net/command_watch.h"
#include "resources/res_lib.h"
#include "ui/blocks/face_button.h"
#include "ui/blocks/fill_bar.h"

namespace home {
namespace {

using actions::info;
using namespace std::chrono_literals;

// The home page. It is made once for each entry into the game; while another page shows, it is
// hidden and its animation pauses, but its listeners keep it up to date.
class MainWindow final : public ui::GameNewWindow {
 public:
  MainWindow() {
    coverCloses = false;
    loadUIXml();
  }

  void show() override {
    hero_->play(true);
    GameNewWindow::show();
  }

  void hideUI() {
    hero_->play(false);
    setVisible(false);
  }

 private:
  void onInitUIComplete() override {
    ui::BrelPanel& strip = *ui<ui::BrelPanel>("bg_status");
    auto& bar = strip.add(std::make_unique<ui::BrelNewImage>("GameStatusBar", 1080, 315), 1);
    bar.setName("status_bar");
    onTap(bar, [] { core::openWindow("gerenxinxi"); });
    for (const char* id : {"img_exp", "img_face", "img_vip"}) ui(id)->setTouchable(false);
    strip.put(*ui("img_face"), 1);
    for (const char* id : {"img_face", "img_vip", "cover"}) ui(id)->setVisible(false);
    for (const char* id : {"xulian_time_text", "dayfNum_text"})
      ui<ui::BrelNewText>(id)->setBold(true);

    afterReplies([this] { onCountChange(); });
    // What a fight or a spin has won is credited only when the player sees it.
    addListener(core::HEADCOUNT_CHANGED, [this] { onCountChange(); });
    addListener(core::LEVEL_UP, [this] { onLevelUp(); });
    if (!info().isFirst) return;
    core::send(core::WAR_START);
    info().isFirst = false;
  }

  void reSetScalingWin() override {
    ui::BrelPanel& middle = *ui<ui::BrelPanel>("scalingWin");
    ui<ui::BrelPanel>("rootWin")->put(middle, 1);
    middle.hideBackground();
    middle.add(std::make_unique<ui::BrelNewImage>("qvMainBg", 1080, PICTURE_HEIGHT, ".", "jpg"), 1)
        .setY(scalingHeight - PICTURE_HEIGHT);
    hero_ = &middle.add(std::make_unique<Hero>(), 2);
    hero_->standOn(scalingHeight);
    features_.arrange(scalingHeight, scalingProportion);

    onCountChange();
    if (info().hd_info_list.empty()) askForActivities();  // they may be on their way
    if (!std::exchange(info().lixianFist, true)) actions::GetLixianData();
  }

  // Nothing else would ask for them before the next entry, so this does it once more.
  void askForActivities() {
    const auto again = whileLiving([this](bool succeeded) {
      if (!succeeded) after(5s, actions::ui_hd_info);
    });
    net::CommandWatch::run(actions::ui_hd_info, again);
  }

  // Shows the role's figures. A role without a nation is still being created, and has none to show.
  void onCountChange() {
    const model::UserInfo& role = info();
    if (role.zhenying == 0) return;
    const std::string face = role.headUrl == "0" ? "1" : role.headUrl;
    top_.updateQiandaoTip();
    features_.refresh();
    hero_->showFace(face);
    draw("img_face", "user_face_" + face);
    ui::showVipBadge(*ui<display::Image>("img_vip"), role.vip);
    write("text_usename", role.myName);
    write("text_leve", std::to_string(role.level));
    write("text_fight", std::to_string(role.zhanli));
    write("text_chenghao", role.getChenghao());
    write("text_monay", core::toText(role.money));
    write("text_icon", core::toText(role.coin));
    exp_.show(role.exp, role.expMax);
  }

  // Hides the image if there is no such picture, as for a face that only a newer server knows.
  void draw(std::string_view id, const std::string& picture) {
    const display::Texture texture = resources::ResLib::getInstance().getTexture(prefix, picture);
    ui(id)->setVisible(bool(texture));
    if (texture) ui<display::Image>(id)->setTexture(texture);
  }

  void onLevelUp() {
    channel::PlatformCenter::getInstance().YijieSetData("levelup");
    channel::PlatformCenter::getInstance().YijieInGame();
    top_.updateGiftTip();
    if (info().level == 45) actions::regetList();  // new tasks open
  }

  ui::FillBar exp_{*this, "img_exp", "text_exp"};
  TopButtons top_{*this};
  FeatureButtons features_{*this};
  ActivityIcons activities_{*this};
  Hero* hero_ = nullptr;
};

using namespace frame::steps;
const frame::Windows mainWindowRows{[](frame::WindowTable& table) {
  table.page<MainWindow>("mainwin")
      .kept(&MainWindow::hideUI)
      .once(add, announce)
      .then(name, show, add, showBar);
}};

}  // namespace
}  // namespace home
