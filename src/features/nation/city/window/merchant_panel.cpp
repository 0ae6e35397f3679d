/*
 * Offers two purchases, free at first for a high enough VIP level and then for gold. A tap on
 * btn_dashangj asks the server, and the reply to that request makes the merchant present,
 * whereupon the changed signal has the window swap its panels. Replies to either command pass
 * through take(), which works out the free purchases and the price afresh.
 */
#include "features/nation/city/window/merchant_panel.h"

#include <algorithm>

#include "actions/steps.h"
#include "core/language.h"
#include "features/nation/city/commands.h"
#include "ui/blocks/needs.h"

namespace nation {
namespace {

constexpr std::int32_t MERCHANT_VIP = 5;  // each level from here on gives one free purchase

}  // namespace

MerchantPanel::MerchantPanel(ui::Window& owner) : Block(owner) {
  owner.whenBuilt([this] { bind(); });
}

void MerchantPanel::bind() {
  owner_.setTexts({{"btn_dashangj", "qv_ty_btdsj"},
                   {"text_dsj_stic", "qv_ty_btdsj"},
                   {"text_dsj_ch", "qv_ty_dqch"},
                   {"textarea_73", "qv_ty_ylewx"},
                   {"textarea_74", "qv_ty_lcwqx"},
                   {"text_dsj_p1", "qv_ty_mf"},
                   {"text_dsj_p2", "qv_ty_mf"},
                   {"btn_sj_gm1", "qv_ty_btgm"},
                   {"btn_sj_gm2", "qv_ty_btgm"},
                   {"btn_dsjfh", "qv_ty_btfh"}});
  owner_.ui<display::Text>("text_dsj_stic")->setBold(true);
  owner_.ui<display::Image>("image_merchant")
      ->setTexture(ui::picture("char_head", "charhead_50029"));
  owner_.ui("image_merchant")->resize(179, 179);

  owner_.onTap("btn_dashangj", [this] {
    if (!ui::met({ui::need(actions::info().vip >= MERCHANT_VIP, "qv_ty_xychy")})) return;
    asked_ = true;
    ui_ty_dsj_opennet();
  });
  owner_.onTap("btn_sj_gm1", [this] { buy(1); });
  owner_.onTap("btn_sj_gm2", [this] { buy(2); });
  owner_.onTap("btn_dsjfh", [this] {
    dismiss();
    changed();
  });
  owner_.addListener(UI_TY_DSJ, [this](const net::Reply& reply) { take(reply); });
  owner_.addListener(UI_TY_DSJ_OPEN, [this](const net::Reply& reply) {
    // The request is used up even if the reply is a refusal. After dismiss() a late reply finds
    // asked_ false and is dropped.
    if (!std::exchange(asked_, false) || reply.ret() != 0) return;
    take(reply);
    present_ = true;
    changed();
  });
}

void MerchantPanel::take(const net::Reply& reply) {
  // VIP 7 gives 7 - 5 + 1 = 3 free purchases, and a freenum of 2 leaves one. The bound of 0 keeps
  // lower levels from going negative.
  freeLeft_ = std::max(0, actions::info().vip - MERCHANT_VIP + 1 - reply.integer("freenum"));
  // Rises by 20 with num: 20 at 0, 60 at 2.
  price_ = (reply.integer("num") + 1) * 20;
  owner_.write("text_dsj_freNum", core::Language::getstr("qv_ty_jtmf") + std::to_string(freeLeft_) +
                                      core::Language::getstr("qv_ty_times"));
  owner_.write("text_dsj_ch", actions::info().getChenghao());
  for (const std::string offer : {"1", "2"}) {
    owner_.ui("text_dsj_p" + offer)->setVisible(freeLeft_ > 0);
    owner_.ui("image_dsj" + offer)->setVisible(freeLeft_ == 0);
    owner_.ui("text_dsj_ned" + offer)->setVisible(freeLeft_ == 0);
    owner_.write("text_dsj_ned" + offer, "x" + std::to_string(price_));
    owner_.ui<ui::BrelNewButton>("btn_sj_gm" + offer)
        ->actsOn(std::to_string(freeLeft_ > 0 ? 0 : price_));
  }
}

void MerchantPanel::buy(std::int32_t index) const {
  // A free purchase skips the check for gold.
  if (freeLeft_ > 0 || ui::met({ui::gold(price_, "qv_ty_tsybbz")})) ui_ty_dsj_net(index);
}

}  // namespace nation
