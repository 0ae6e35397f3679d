#include "core/public_data.h"
#include "core/snsdata.h"
#include "core/town_events.h"
#include "features/town/web_view.h"
#include "frame/window_table.h"
#include "ui/game_area.h"

namespace town {
namespace {

// A web page over the whole screen, with nothing above it but a button that ends it.
class WebViewEx final : public ui::GameWindow {
 public:
  explicit WebViewEx(std::string address) : address_(std::move(address)) {}

  void closeParentWin(std::function<void()> close) { close_ = std::move(close); }

 private:
  static constexpr double STRIP = 70;  // left free above the page

  void onAdded() override {
    if (webView_) return;
    closing_ = addListener(core::CLOSE_WEB_VIEW, [this] { end(); });
    init(address_);
  }

  void init(const std::string& address) {
    const display::Rect screen = ui::gameArea();
    add<ui::BrelCover>(screen.width, screen.height, 0x000000);
    webView_ = &add<WebView>(display::Rect{0, STRIP, screen.width, screen.height - STRIP});
    webView_->load(address);
    auto& button = add<ui::BrelNewButton>("Acui_bt_close");
    button.setName("close_btn");
    button.resize(88, 88);
    button.moveTo(screen.width - button.width(), 0);
    onTap(button, [this] { end(); });
  }

  void end() {
    removeListener(closing_);
    webView_->dispose();
    if (close_) close_();
  }

  const std::string address_;
  std::function<void()> close_;
  WebView* webView_ = nullptr;
  Listener closing_ = 0;
};

// The game's notice. While it is open, the back key does nothing.
class NoticeWinEx final : public ui::GameWindow {
 public:
  NoticeWinEx() {
    add<WebViewEx>(core::snsdata::getInstance().NOTICE_PATH).closeParentWin([this] { close(); });
    core::PublicData::getInstance().isopenNoticeWin = true;
  }

  void close() { hide(); }

 private:
  void otherClear() override { core::PublicData::getInstance().isopenNoticeWin = false; }
};

using namespace frame::steps;
const frame::Windows noticeRows{[](frame::WindowTable& table) {
  table.reuse<NoticeWinEx>("noticewin").once(addToSprites).then(name);
}};

}  // namespace
}  // namespace town
