/*
 * Shows a piece of gear with its four sockets above the gems of the bag, and sends the commands
 * that set gems and take them out. setData() keeps the piece and draws it; a tap sends a command,
 * and the picture changes when its event comes back through refresh(). A general's gear has
 * commands of its own, which also name the wearer. The window for worn gear hooks into
 * onSocketsShown() and onTakenOut() to add buttons for raising a gem, a hint and an offer to go to
 * the market.
 */
#include <algorithm>

#include "actions/goods.h"
#include "core/language.h"
#include "core/sound_control.h"
#include "features/equipment/shared/pieces.h"
#include "features/gems/rules.h"
#include "features/market/commands.h"
#include "frame/window_table.h"
#include "model/guide_flags.h"
#include "ui/blocks/backdrop.h"
#include "ui/blocks/item_icons.h"
#include "ui/blocks/needs.h"
#include "ui/blocks/pointing_hand.h"
#include "ui/blocks/row_list.h"
#include "ui/blocks/stack_tile.h"
#include "ui/blocks/titled_dialog.h"

namespace gems {
namespace {

using core::Language;

struct GemTile final : ui::StackTile {
  GemTile() : StackTile(ui::IconQVpackitem::DESCRIBED, 225) {}
};

// A piece on a jade tray between its four settings, above the gems of the bag.
class InlayWindow : public ui::TitledDialog {
 public:
  void setData(const Row& piece) {
    // A null piece leaves the window as it was. onInitUIComplete() must have run by now, since it
    // sets pieceIcon_ and settings_.
    if (!piece) return;
    piece_ = piece;
    pieceIcon_->clear();
    pieceIcon_->add<ui::IconQVpackitem>(ui::IconQVpackitem::GLOWING, 180, 180).setData(piece);
    const std::string level = "Lv." + core::toText(piece->spdata->level);
    write("text_name", (ofAGeneral() ? "" : level) + piece->spdata->title);
    showSockets();
  }

  void hide() override {
    if (!disposed()) actions::stacksChanged();
    TitledDialog::hide();
  }

 protected:
  InlayWindow() : TitledDialog("Atitle_baoshixiangqian", "close_img") {}

  void onInitUIComplete() override {
    setTexts({{"btn_xiexia", "bs_yijianchaxie"}});
    auto& dragon =
        ui<ui::BrelPanel>("dragon")->add<display::Image>(ui::picture("bigset", "Qvqinglongbg"));
    dragon.resize(641, 422);
    pieceIcon_ = &ui<ui::BrelPanel>("zbinfobg")->add<Container>();
    for (std::size_t at = 0; at < SOCKETS; ++at) {
      ui::BrelPanel& socket = *ui<ui::BrelPanel>("bg_baoshi" + std::to_string(at + 1));
      // A container apart from the socket lets showSockets() clear the setting and leave the panel
      // and its tap handler alone.
      settings_[at] = &socket.add<Container>();
      onTap(socket, [this, at] { takeOut(at); });
    }
    onTap("btn_xiexia", [this] { takeAllOut(); });
    list_.onRows<GemTile::Picked>(&GemTile::picked,
                                  [this](const Row& stack) { inlay(stack->itemid); });
    for (const auto* event : {&UI_GEM_XQ, &UI_WJ_GEM_XQ})
      addListener(*event, [this](const net::Reply& reply) {
        if (reply.ret() == 0) refresh();
      });
    for (const auto* event : {&UI_GEM_XIEX, &UI_WJ_GEM_XIEX, &UI_GEM_ALLXX, &UI_WJ_GEM_ALLXX})
      addListener(*event, [this] {
        refresh();
        onTakenOut();
      });
    showStacks();
  }

  void refresh() {
    if (piece_) showSockets();
    showStacks();
  }

  virtual void onSocketsShown(const Sockets&) {}
  virtual void onTakenOut() {}

  Row piece_;

 private:
  // Reads piece_ unchecked, so each caller makes sure of it first.
  bool ofAGeneral() const { return piece_->spdata->isGeneralsGear(); }

  void showStacks() { list_.show(ui::stacksOfKind(model::ShopItemDataQV::GEM)); }

  void showSockets() {
    constexpr double SIDE = 150;
    const Sockets sockets = socketsOf(*piece_);
    for (std::size_t at = 0; at < SOCKETS; ++at) {
      Container& setting = *settings_[at];
      setting.clear();
      // Sockets open in order from the first: with two usable ones, the settings at 2 and 3 get
      // the seal and the lock.
      if (std::cmp_greater_equal(at, usableSockets(*piece_))) {
        setting.add<display::Image>(ui::picture("gem_setting_sealed"));
        auto& lock = setting.add<display::Image>(ui::picture("canotSlet"));
        lock.setName("lock");
        lock.resize(SIDE / 2, SIDE / 2);
        lock.moveTo(SIDE / 4, SIDE / 4);
      }
      // This comes after the seal, so a gem in a sealed socket is still drawn, on top of it.
      if (sockets[at] == 0) continue;
      setting.add<ui::BrelPanel>("Aframebox19", 170, 68).moveTo(-7, 159);  // behind the captions
      setting.add<ui::IconQVShopItem>(sockets[at], SIDE, SIDE, ui::IconQVShopItem::DESCRIBED);
    }
    onSocketsShown(sockets);
  }

  void inlay(std::int32_t gem) {
    if (!piece_) return;
    const Sockets sockets = socketsOf(*piece_);
    // Empty sockets count as kind 0, which matches no gem, as their kinds run from 6 to 9. With
    // 20017 in a socket, 20047 is refused, since both are of kind 7, while 20046 passes.
    const bool newKind = std::ranges::count(sockets, kindOf(gem), kindOf) == 0;
    // With two zeros among the four entries this is 4 - 2 = 2, and a third gem needs at least
    // three usable sockets.
    const auto inlaid = std::ssize(sockets) - std::ranges::count(sockets, 0);
    if (!ui::met({ui::need(newKind, "qv_ac_284"),
                  ui::need(inlaid < usableSockets(*piece_), "qv_ac_285")})) {
      using core::SoundControl;
      SoundControl::getInstance().playSound(SoundControl::SOUND_baoshi_xiangqian_failed);
    } else if (ofAGeneral()) {
      ui_wj_zb_gemxq_net(piece_->id, gem, equipment::wearerOf(*piece_));
    } else {
      ui_gem_xq_net(piece_->id, gem);
    }
  }

  void takeOut(std::size_t socket) {
    if (!piece_) return;
    // The command names the gem and not the socket, which is enough because a piece holds at most
    // one gem of each kind.
    const std::int32_t gem = socketsOf(*piece_)[socket];
    // Only picks the message for an empty socket; a gem in a sealed one can be taken out.
    const bool usable = std::cmp_less(socket, usableSockets(*piece_));
    if (!ui::met({ui::need(gem != 0, usable ? "bs_socket_empty" : "bs_socket_sealed")})) return;
    if (ofAGeneral())
      ui_wj_zb_gemxx_net(piece_->id, gem, equipment::wearerOf(*piece_));
    else
      ui_s_gem_xiex_net(piece_->id, gem);
  }

  void takeAllOut() {
    if (!piece_) return;
    if (ofAGeneral())
      ui_wj_zb_gemallxx_net(piece_->id, equipment::wearerOf(*piece_));
    else
      ui_s_gem_allxx_net(piece_->id);
  }

  ui::Backdrop tray_{*this, "panel_5", "gem_tray", "png"};
  ui::RowList<GemTile, Row> list_{*this, "bg_const", "bs_no_gems", {.gap = 0, .onWood = true}};
  Container* pieceIcon_ = nullptr;
  std::array<Container*, SOCKETS> settings_{};
};

class QVBaoshixiangqianWin final : public InlayWindow {
 public:
  QVBaoshixiangqianWin() { loadUIXml(); }
};

// For worn gear: each gem can be raised where it sits.
class QVBaoshixiangqianWinin final : public InlayWindow {
 public:
  // Loads here and not in InlayWindow's constructor, during which virtual calls would not reach
  // the overrides of this class.
  QVBaoshixiangqianWinin() { loadUIXml(); }

 private:
  static constexpr const char* GUIDE = "zb_baoshi_shengji_zhiyin20160114";

  static std::string buttonOf(std::size_t socket) { return "button_" + std::to_string(socket + 1); }

  void onInitUIComplete() override {
    InlayWindow::onInitUIComplete();
    for (std::size_t at = 0; at < SOCKETS; ++at) {
      // raise() reads piece_ unchecked. The buttons stay hidden until onSocketsShown(), which runs
      // only once there is a piece.
      ui(buttonOf(at))->setVisible(false);
      onTap(buttonOf(at), [this, at] { raise(at); });
    }
    addListener(BAOSHI_IN_LEVEUP, [this] { refresh(); });
  }

  void onSocketsShown(const Sockets& sockets) override {
    for (std::size_t at = 0; at < SOCKETS; ++at) ui(buttonOf(at))->setVisible(sockets[at] != 0);
    if (sockets[0] != 0 && model::JuqingLib::canJuqing(GUIDE)) showHint();
    const bool hasSpare = actions::getMe().packlib_new.isHaveItemtype(model::ShopItemDataQV::GEM);
    // Equality with Sockets{} means that all four are empty. With a gem in the bag or in the
    // piece, the market isn't offered.
    if (!hasSpare && sockets == Sockets{}) offerTheMarket();
  }

  void onTakenOut() override { removeHint(); }

  void showHint() {
    if (!hand_) hand_ = &ui<ui::BrelPanel>("panel_1")->add<ui::PointingHand>();
    hand_->pointAt(*ui("button_1"));
  }

  void removeHint() {
    // hand_ becomes null before the hand is disposed of, so no stale pointer is left and
    // showHint() makes a new hand next time.
    if (hand_) std::exchange(hand_, nullptr)->dispose();
  }

  void offerTheMarket() {
    const auto go = whileLiving([this] {
      market::getshichangjiaoyiData2();
      hide();
    });
    core::alertWindowTitle(Language::getstr("qv_ac_140"), Language::getstr("qv_ac_182"), go, false,
                           {}, Language::getstr("qv_ac_183"));
  }

  void raise(std::size_t socket) {
    if (socket == 0) {
      // The hand points at the first button, so a tap on it records the guide, even if the gem has
      // reached the top level.
      model::JuqingLib::saveClientData(GUIDE);
      removeHint();
    }
    const std::int32_t gem = socketsOf(*piece_)[socket];
    if (gem != 0 && ui::met({ui::need(levelOf(gem) < TOP_LEVEL, "qv_ac_184")}))
      core::openWindow("qvbaoshileveupwin", RaisedGem{inlaidGem(*piece_, gem), piece_});
  }

  ui::PointingHand* hand_ = nullptr;
};

using namespace frame::steps;
const frame::Windows inlayRows{[](frame::WindowTable& table) {
  using equipment::setPiece;
  table.reuse<QVBaoshixiangqianWin>("qvbaoshixqwin").once(add).then(name, setPiece, show);
  table.reuse<QVBaoshixiangqianWinin>("qvbaoshixqwinin").once(add).then(name, setPiece, show);
}};

}  // namespace
}  // namespace gems
