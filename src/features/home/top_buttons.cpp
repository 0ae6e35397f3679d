/*
 * Fills the row's buttons once the page is built, then keeps their reminders in step with the
 * role's record. The constructor only registers that work, so the mark pointers stay null until
 * the page's callback has run, and the page must not refresh the marks before then. After that the
 * day gift and the training line follow events, while the page itself asks for the sign-in dot and
 * the gift badge to be brought up to date.
 */
#include "features/home/top_buttons.h"

#include "actions/steps.h"
#include "core/formatting.h"
#include "core/home_events.h"

namespace home {

using namespace std::chrono_literals;
using actions::info;
using ui::BrelNewButton;

namespace {

constexpr double TRAINING_LENGTHS[] = {7200, 14400, 28800};  // seconds for the types 1 to 3
constexpr double DOT_X = 96, DOT_Y = 0;

}  // namespace

TopButtons::TopButtons(ui::Window& page) : Block(page) {
  page.whenBuilt([this] {
    redQImg_ = &owner_.ui<BrelNewButton>("btn_qiandao")->add<ui::RedDot>(DOT_X, DOT_Y);
    owner_.onTap("btn_qiandao", [] { core::openWindow("qiandaowin"); });

    gifttip_ = &owner_.ui<BrelNewButton>("btn_chengzhang")->add<ui::Badge>("领", 80, -14);
    owner_.onTap("btn_chengzhang", [this] {
      gifttip_->show(false);
      core::openWindow("qvchengzhangwin");
    });
    updateGiftTip();

    // Decided once, while the page is built; a later change of vipexp does not alter it here.
    owner_.ui("btn_huodong")->setVisible(!(info().vipexp > 0));
    owner_.onTap("btn_huodong", [] { core::openWindow("qvshouchongwin"); });
    bindTraining();
    bindDayGift();
  });
}

void TopButtons::updateQiandaoTip() {
  redQImg_->show(info().daysign == 0);
}

// There is a gift every five levels, up to the fourteenth.
void TopButtons::updateGiftTip() {
  const std::string& taken = info().getgiftlevel;
  const auto claimed = taken.empty() ? 0 : std::ssize(core::split(taken, ','));
  // The record lists the claimed gifts, separated by commas. At level 23, 23 / 5 = 4 gifts are
  // open, so three claimed ones show the badge. With fourteen claimed, the test passes only from
  // level 75 on, and then the badge is hidden. When the counts are equal, the badge stays as it
  // is.
  if (claimed < info().level / 5) gifttip_->show(claimed < 14 || info().level <= 70);
}

void TopButtons::bindDayGift() {
  const auto offer = [this] {
    if (info()._hd_data && info().daypaynum < info().vip) showDayGift(true);
  };
  owner_.addListener(core::SHOW_DAY_GIFT_ICON, [offer] {
    // This event can come at a lower level, so the level is tested here. The level 12 event goes
    // straight to the offer, which still needs the activity data and an unused gift.
    if (info().level >= 12) offer();
  });
  owner_.addListener(core::SHOW_DAY_GIFT_ICON_12_LEVEL, offer);
  owner_.addListener(core::HIDE_DAY_GIFT_ICON, [this] {
    if (info().daypaynum >= info().vip) showDayGift(false);
  });
  owner_.onTap("btn_daygift", [] { core::openWindow("qvdaywin"); });
  showDayGift(false);
}

void TopButtons::showDayGift(bool shown) {
  ui::BrelNewText& count = *owner_.ui<ui::BrelNewText>("dayfNum_text");
  // Widened to 64 bits before the subtraction, so that it can't overflow. With vip 3 and one gift
  // used, the text says 2.
  count.setText("剩余" + std::to_string(std::int64_t{info().vip} - info().daypaynum) + "次");
  count.setVisible(shown);
  owner_.ui("btn_daygift")->setVisible(shown);
}

void TopButtons::bindTraining() {
  auto& dot = owner_.ui<BrelNewButton>("btn_xiulian")->add<ui::RedDot>(DOT_X, DOT_Y);
  dot.showOn(core::UPDATE_VIDEO_PLAY_TIP);
  owner_.onTap("btn_xiulian", [&dot] {
    if (info().level < 10) return core::alertWindowQV("10级开放");
    dot.show(false);
    core::openWindow("xiulianserverwin");
  });

  const auto fromRecord = [this] { showTraining(info().xltime, info().xltimetype); };
  owner_.addListener(core::UP_DATA_MAIN_XIULIAN, fromRecord);
  owner_.addListener(core::XIULAN_SET_END, [this](const core::Fields& reply) {
    // A reply without a start time leaves the countdown alone. The values come from the reply
    // itself, not from the record.
    if (reply.has("xltime")) showTraining(reply.real("xltime"), reply.integer("tt"));
  });
  const auto update = [this] { showTimeLeft(); };
  owner_.addListener(training_.ended,
                     [=, this] { owner_.after(1s, update); });  // its zeros are seen
  owner_.addListener(core::RESET_WAR_PROCESS, update);
  fromRecord();
}

void TopButtons::showTraining(double start, std::int32_t type) {
  // The range test guards the table's index; another type leaves the countdown as it was and only
  // refreshes the line. Type 2, begun 400 seconds ago by the server's time, has 14400 - 400 =
  // 14000 seconds left.
  if (type >= 1 && type <= 3)
    training_.start(TRAINING_LENGTHS[type - 1] - (core::snsdata::getInstance().ServerTime - start));
  showTimeLeft();
}

void TopButtons::showTimeLeft() {
  owner_.ui("xulian_time_text")->setVisible(training_.left() > 0);
}

}  // namespace home
