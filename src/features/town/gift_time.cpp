/*
 * Counts down to a gift and shows what it will be, in a window that is driven by one event. Each
 * UPDATE_GIFT_TIME_ITEMS either hides the window, when it carries no items, or fills in the gift,
 * restarts the countdown and shows the window. After that a timer of one second keeps the time and
 * the button's words up to date until the wait is over.
 */
#include "core/convert.h"
#include "core/formatting.h"
#include "core/language.h"
#include "core/snsdata.h"
#include "core/town_events.h"
#include "frame/window_table.h"
#include "model/items.h"

namespace town {
namespace {

using core::Language;

// The gift for the time online. It is made unseen, and shows itself when it hears of a gift.
class GiftTimeWindowEx final : public ui::GameNewWindow {
 public:
  GiftTimeWindowEx() {
    coverCloses = false;
    loadUIXml();
  }

 private:
  void onInitUIComplete() override {
    setVisible(false);
    // The timer rests until `offer` has given it a time to count.
    timer_.stop();
    onTap("close_btn", [this] { hide(); });
    addListener(core::UPDATE_GIFT_TIME_ITEMS, [this](const core::GiftTime& gift) { offer(gift); });
  }

  void offer(const core::GiftTime& gift) {
    if (gift.items.empty()) return hide();
    showGift(gift.items);
    index_ = gift.index;
    // `lasttime` is a moment on the server's clock, so the difference is the wait: 1000 against
    // 940 gives 60 seconds. A moment already past counts as 0, and `caption` then offers the gift
    // at once.
    count_ = gift.lasttime - core::snsdata::getInstance().ServerTime;
    if (count_ <= 0) count_ = 0;
    caption();
    write("time_text", core::timeStr(count_));
    timer_.start();
    show();
  }

  void showGift(std::string_view items) {
    // Padding to four fields keeps the reads below in range when the text is short. "x,coin,500"
    // is 500 coins, with the amount third; "x,y,401,3" is three of item 401, with the amount
    // fourth. The first field is not read.
    auto fields = core::split(items, ',');
    fields.resize(4);
    const bool silver = fields[1] == "coin", gold = fields[1] == "money";
    const std::string amount(silver || gold ? fields[2] : fields[3]);
    const std::int32_t item = core::toInteger(fields[2]);
    const model::ItemLib& catalogue = model::ItemLib::getInstance();
    std::string title = silver || gold ? Language::getstr(fields[1]) : catalogue.id2name(item);
    // Three of an item read "name*3"; a single one gets no suffix.
    if (core::toInteger(amount) > 1) title += "*" + amount;
    write("item_name", title);

    ui::BrelPanel& box = *ui<ui::BrelPanel>("item_bg");
    if (icon_) icon_->removeFromParent();
    icon_ = &box.add<display::Image>(ui::picture("item", silver ? "item_99991"
                                                         : gold ? "item_9450"
                                                                : catalogue.id2res(item)));
    icon_->resize(90, 90);
  }

  // The button says that the gift can be claimed one tick after the time has run down.
  void tick() {
    if (count_ > 0) {
      --count_;
    } else {
      timer_.stop();
      caption();
    }
    write("time_text", core::timeStr(count_));
  }

  void caption() {
    write("get_btn", Language::getstr(count_ > 0 ? "ui_giftlingqu_later" : "ui_giftlingqu"));
  }

  platform::Timer& timer_ = every(std::chrono::seconds{1}, [this] { tick(); });
  display::Image* icon_ = nullptr;
  std::int32_t index_ = 0;
  double count_ = 0;  // seconds left
};

using namespace frame::steps;
const frame::Windows giftTimeRows{[](frame::WindowTable& table) {
  table.reuse<GiftTimeWindowEx>("gifttimewin").once(add).then(name);
}};

}  // namespace
}  // namespace town
