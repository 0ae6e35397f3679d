/*
 * Fills, places and refreshes a popup over one worker of the town. The constructor builds the
 * fixed parts and subscribes to the events; show() then fills them for the worker an event names,
 * and a timer of one second calls tick() to renew time and price. The methods share `chardata_`:
 * show(), setData() and tick() write it, and the small show methods read it. The session's flags
 * and worker id are set in show() and cleared in hide(), so other code can tell whether the popup
 * is up.
 */
#include "frame/town/work_time_frame.h"

#include <algorithm>
#include <cmath>

#include "core/events.h"
#include "core/language.h"
#include "core/town_events.h"
#include "frame/town/top_roll_frame.h"
#include "model/items.h"
#include "model/jdata.h"
#include "ui/widgets/older_buttons.h"

namespace frame {
namespace {

using core::Language;
using model::CharData;

constexpr double SCALE = 1.5;
constexpr double SPEED_ITEM = 405, SECONDS_AN_ITEM = 600;
constexpr display::Rgb INK = 0x663300;
constexpr const char* TRAINING = "nui_icon_xunlian";

model::JData& session() {
  return model::JData::getInstance();
}

// The worker's plot names his product; his activity counts only if the plot doesn't.
const char* productOf(const CharData& worker) {
  constexpr std::pair<std::string_view, const char*> PLOTS[] = {{"land_fruit", "nui_icon_shiwu"},
                                                                {"land_mutou", "nui_icon_mutou"},
                                                                {"land_shitou", "nui_icon_kuang"},
                                                                {"land_point", "nui_icon_point"}};
  constexpr std::pair<std::string_view, const char*> ACTIVITIES[] = {
      {CharData::ACTION_NONGTIAN, "nui_icon_shiwu"},
      {CharData::ACTION_FAMU, "nui_icon_mutou"},
      {CharData::ACTION_KUANG, "nui_icon_kuang"},
      {CharData::ACTION_YANJIU, "nui_icon_point"},
      {CharData::ACTION_YANGZHI, TRAINING}};
  // The plot goes first: a worker on "land_mutou" gets the wood icon even if his activity is
  // ACTION_NONGTIAN. Only a plot that isn't in the list, such as an empty one, lets the activity
  // decide.
  for (const auto& [plot, icon] : PLOTS)
    if (plot == worker.landtype) return icon;
  for (const auto& [activity, icon] : ACTIVITIES)
    if (activity == worker.action) return icon;
  // show() takes null as the sign to leave the popup closed.
  return nullptr;
}

void addPicture(display::Container& parent, display::Texture picture, const display::Rect& place) {
  auto& image = parent.add<display::Image>(std::move(picture));
  image.moveTo(place.x, place.y);
  image.resize(place.width, place.height);
}

ui::BrelNewText& addLabel(display::Container& parent, const std::string& text, double x,
                          double width) {
  auto& label = parent.add<ui::BrelNewText>(width, 40, INK, ui::NO_OUTLINE, 16, text);
  label.setAlign(display::HAlign::Left);
  label.moveTo(x, 60);
  return label;
}

}  // namespace

WorkTimeFrame::WorkTimeFrame() : workTimer_(every(std::chrono::seconds{1}, [this] { tick(); })) {
  setScale(SCALE);
  addPicture(*this, ui::picture("frameHarvest1"), {0, 0, 181, 128});
  addSpeedUp();
  addClock();
  product_ = &add<Container>();
  // Gives the hidden starting state. It touches `speedUp_`, so it can't come before addSpeedUp().
  hide();

  addListener(model::SHOW_WORK_TIME, [this](const model::WorkerAt& worker) { show(worker); });
  // Brings back the popup with whatever it held last; nothing is filled in again here.
  addListener(core::SHOW_WORK_SPEED, [this] {
    session().isWorkSpeedShow = true;
    setVisible(true);
  });
  addListener(core::HIDE_WORK_TIME, [this] { hide(); });
  // Moving the map would leave the popup behind at its old place, since its position is worked out
  // only in show().
  addListener(core::MAP_CLICK_MOVE, [this] {
    if (session().isWorkSpeedShow) hide();
  });
}

void WorkTimeFrame::addSpeedUp() {
  speedUp_ = &add<Container>();
  addLabel(*speedUp_, Language::getstr("cailiao"), 13, 50);
  stock_ = &addLabel(*speedUp_, "", 63, 100);
  addPicture(*speedUp_, ui::picture("item", "item_405"), {12, 90, 32, 32});
  cost_ = &speedUp_->add<ui::BrelText>(INK, ui::NO_OUTLINE, 20, "-1");
  // Centres the price on the icon, which is 32 high and starts at 90: a text 20 high lands at 96.
  cost_->moveTo(38, 90 + (32 - cost_->height()) / 2);
  auto& button = speedUp_->add<ui::BrelButton>("nui_bt_speed");
  button.moveTo(75, 85);
  addListener(button.triggered, [this] { speedUp(); });
}

void WorkTimeFrame::addClock() {
  add<ui::BrelNewText>(100, 40, INK, ui::NO_OUTLINE, 20, Language::getstr("text_left_time"))
      .moveTo(65, 5);
  addPicture(*this, ui::picture("nui_icon_time"), {65, 32, 30, 30});
  time_ = &add<ui::BrelText>(INK, ui::NO_OUTLINE, 20, "00:00:00");
  time_->Multiline(true);  // its box stays between the clock and the edge
  time_->resize(76, 20);
  time_->moveTo(97, 38);
}

// Leaves visibility, product, price and the session's flags as they are.
void WorkTimeFrame::setData(const CharData& chardata) {
  chardata_ = chardata;
  moveTo(0, 0);
  showTime();
  workTimer_.start();
}

// Also hides `speedUp_`, which only show() makes visible again, so a popup filled by setData()
// afterwards has no price or button.
void WorkTimeFrame::hide() {
  speedUp_->setVisible(false);
  session().isWorkSpeedShow = session().isWorkTimeShow = false;
  session().currentWorkCharId = 0;
  workTimer_.stop();
  setVisible(false);
}

void WorkTimeFrame::show(const model::WorkerAt& worker) {
  chardata_ = worker.chardata;
  // Closed and stopped first, so that a worker without a product doesn't leave the previous
  // worker's popup on the screen.
  setVisible(false);
  workTimer_.stop();
  const char* icon = productOf(chardata_);
  if (!icon) return;

  const TopRollFrame& viewport = TopRollFrame::getInstance();
  const double zoom = viewport.zoom();
  setScale(SCALE * core::Game::getInstance().offsetScale);
  // Turns the worker's place in the scene into one on the screen: scaled by the zoom, then shifted
  // by the viewport. With x 100, zoom 1.5 and the viewport at -30 that is 120, less a margin of 20
  // * 1.5, so 90. The margins grow with the zoom, while the popup's own size doesn't depend on it.
  moveTo(std::trunc(worker.x * zoom + viewport.x()) - 20 * zoom,
         std::trunc(worker.y * zoom + viewport.y()) - 80 * zoom);

  showCost();
  const double stock = session().getMe().getPackCount(SPEED_ITEM);
  stock_->setText(Language::getstr("text_havecount", {{"title", ""}, {"count", stock}}));
  showProduct(icon);
  // With no time left the timer stays off; otherwise the first tick() would close the popup again.
  if (chardata_.actiontime > 0) {
    showTime();
    workTimer_.start();
  }

  session().isWorkSpeedShow = session().isWorkTimeShow = true;
  session().currentWorkCharId = chardata_.id;
  speedUp_->setVisible(true);
  setVisible(true);
}

void WorkTimeFrame::showProduct(const char* icon) {
  product_->clear();
  addPicture(*product_, ui::picture(icon), {5, 5, 60, 60});
  auto& count = product_->add<ui::BrelText>(INK, 0xFFFFFF);
  // This compares pointers, not texts. It works because productOf() hands out `TRAINING` itself;
  // an equal text from elsewhere needn't match. Training shows the next number without a sign, so
  // a `xuncount` of 2 gives "3", while a `landcount` of 40 gives "+40".
  count.text(icon == TRAINING ? core::toText(chardata_.xuncount + 1)
                              : "+" + std::to_string(chardata_.landcount));
  count.moveTo(50 - count.width() / 2, 45);
}

void WorkTimeFrame::showTime() {
  time_->text(core::timeStr(chardata_.actiontime));
}

void WorkTimeFrame::showCost() {
  // Rounds to the nearest 600 seconds, but never below one item: 899 seconds cost 1, 900 cost 2,
  // and 200 would round to 0 and are raised to 1.
  needMoney_ = std::max(1, core::toInteger(std::round(chardata_.actiontime / SECONDS_AN_ITEM)));
  cost_->text("-" + std::to_string(needMoney_));
}

// The popup doesn't count down itself: it shows the time in the household's record, while that
// exists.
void WorkTimeFrame::tick() {
  const auto& household = session().getMyData().man;
  if (const auto record = household.find(core::toInteger(chardata_.id)); record != household.end())
    chardata_ = record->second;
  // The price falls along with the time. Below one second the popup closes, but only if the
  // speed-up flag is set.
  if (chardata_.actiontime >= 1) {
    showTime();
    showCost();
  } else if (session().isWorkSpeedShow) {
    hide();
  }
}

// The speed-up has no command: with enough items, nothing happens.
void WorkTimeFrame::speedUp() {
  // Checks against the price that showCost() worked out last, which is the one on the label.
  if (session().getMe().checkPackItemCount(SPEED_ITEM, needMoney_)) return;
  const std::string item = model::ItemLib::getInstance().id2name(SPEED_ITEM);
  core::openWindow("alert", core::Alert{Language::getstr("text_itemless", {{"item", item}})});
  hide();
}

}  // namespace frame
