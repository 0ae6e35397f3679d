/*
 * Runs the bag page, from a change in the player's data to the two grids that draw it. Events
 * reach the listeners set in onInitUIComplete, which either refresh a grid's cells in place or
 * rebuild its rows from packlib_new. The item grid also heeds pack2_is_update, a flag shared with
 * the tap dialogs: while it is false, a rebuild is put off until ITEM_OFFER_CLOSED arrives. The
 * glow switch lives in the player's data, and the cells learn of it by events.
 */
#include "features/bag/pack_window.h"

#include <algorithm>

#include "core/language.h"
#include "features/bag/commands.h"
#include "features/bag/sale_panel.h"
#include "features/bag/tap_table.h"
#include "features/equipment/commands.h"
#include "frame/window_table.h"

namespace bag {
namespace {

using actions::getMe;
using actions::info;

constexpr std::size_t GEAR_TAB = 0, ITEM_TAB = 1;
constexpr double CHEST_WALL = 30;  // the grids end above the chest's front wall

void announceGlow() {
  core::send(getMe().pack_effect ? PACK_ITEM_EFFECT_SHOW : PACK_ITEM_EFFECT_HIDE);
}

// A script sends its whole event, so there the member "data" counts.
bool carriesData(const core::WindowRequest& request) {
  // An object such as {"data": 1} counts, one without that member doesn't, and neither does a bare
  // null. Data that isn't loose counts by being there.
  const auto loose = frame::looseData(request.data);
  if (!loose) return request.data.has_value();
  return loose->is_object() ? core::Fields(*loose).has("data") : !loose->is_null();
}

using namespace frame::steps;
const frame::Windows packWindowRows{[](frame::WindowTable& table) {
  const auto itemTab = step("showTypa2", [](QVPackWindowEx& page, const auto& request) {
    if (carriesData(request)) page.showTypa2();
  });
  table.page<QVPackWindowEx>("pack").once(add).then(name, itemTab, show, add);
}};

}  // namespace

void QVPackWindowEx::onInitUIComplete() {
  setTexts({{"title", "Atitle_pack"},
            {"maichu_btn", "pack_maichu"},
            {"ronglian_btn", "pack_ronglian"},
            {"kuozhan_btn", "pack_kuozhan"},
            {"textarea_55", "pack_texiaokaiguan"}});
  lid_.load("big", "bag_lid", "jpg", [this](const display::Texture& lid) {
    if (lid) ui<display::Image>("lid")->setTexture(lid);
  });
  onTap("maichu_btn", [] { core::openWindow("qvsallequipwin"); });
  onTap("ronglian_btn", [] { core::openPage("qvronglianwin"); });
  onTap("kuozhan_btn", [] { core::openWindow("qvpackalertwin"); });
  // Both the track and its knob take the tap, so the switch works wherever it is touched.
  for (const char* part : {"texiao_btn", "texiao_btn1"}) {
    onTap(part, [this] {
      getMe().pack_effect = !getMe().pack_effect;
      placeGlowKnob();
      announceGlow();
    });
  }

  addListener(tabs_.chosen, [this](std::size_t tab) {
    // Raised before the tab is shown, so that the next updatePack2 lists the items instead of
    // putting it off.
    if (tab == ITEM_TAB) info().pack2_is_update = true;
    showTab();
  });
  addListener(actions::PACK_ITEM_CHANGE, [this](const auto& change) { onPackChanged(change); });
  addListener(equipment::RESET_ZB_CONT, [this] {
    gear_.refresh();
    items_.refresh();  // a general's piece lies among the items
  });
  addListener(UPDATE_PACK_MAX_NUM, [this] {
    writeCount();
    updatePack1();
  });
  addListener(ITEM_OFFER_CLOSED, [this] {
    if (itemsOutdated_) updatePack2();
  });

  writeCount();
  placeGlowKnob();
  showTab();
  listGear();
  listItems();
}

void QVPackWindowEx::reSetScalingWin() {
  // On a low screen the items and their heading lie higher and closer, so that more of them are in
  // sight.
  constexpr double SPARE = 16;
  // With getup at 40 the rise stops at 16, and the headings move up by half of that, 8. A negative
  // getup moves nothing.
  const double rise = std::clamp(getup, 0.0, SPARE);
  ui("container_itemlist")->setY(ui("container_itemlist")->y() - rise);
  for (const char* id : {"title_static_text", "title_ornament"})
    ui(id)->setY(ui(id)->y() - rise / 2);
  for (const char* id : {"containerlist", "container_itemlist"}) {
    ui::BrelPanel& grid = *ui<ui::BrelPanel>(id);
    // Reads the grid's place after the move above, so an item grid raised by 16 also grows by 16
    // and still ends at the same height.
    grid.setHeight(scalingHeight - CHEST_WALL - grid.y());
  }
}

void QVPackWindowEx::show() {
  announceGlow();
  GameNewWindow::show();
}

void QVPackWindowEx::remove_stage_handler() {
  announceGlow();
}

void QVPackWindowEx::showTypa2() {
  tabs_.mark(ITEM_TAB);
  showTab();
}

void QVPackWindowEx::showSalePanel() {
  if (salePanel_) salePanel_->dispose();
  salePanel_ = display::Watch<ui::GameWindow>(ui<ui::BrelPanel>("rootWin")->add<QVchushouEx>());
}

// When only the count of one stack has changed, its grid keeps its rows and redraws them.
void QVPackWindowEx::onPackChanged(const actions::PackItemChange& change) {
  // Without an id, or with a count of 0, rows may have come or gone, so the lists are built again.
  // A type that is neither "pack1" nor "pack2" rebuilds both.
  if (change.id == 0 || change.count == 0) {
    if (change.type != "pack2") updatePack1();
    if (change.type != "pack1") updatePack2();
  } else if (change.type == "pack1") {
    gear_.refresh();
  } else {
    items_.refresh();
  }
  writeCount();
  // Sent again at each change while the gear fills the bag. The tool bar answers it with a badge
  // on the bag's button.
  if (getMe().packlib_new.getPackEquipNum() >= info().pack_max) core::send(model::PACK_FULL);
}

void QVPackWindowEx::listGear() {
  constexpr std::int32_t MOST_PLACES = 10000;  // the limit, whatever capacity a server names
  // Works on a copy, because the erasing, sorting and padding below mustn't touch the player's own
  // list.
  std::vector<Row> gear = getMe().packlib_new.list;
  std::erase_if(gear, [](const Row& row) { return row->status != 0 || !row->isHeroGear(); });
  // Best quality first. The sort is stable, so pieces of equal quality keep their order from the
  // list.
  std::ranges::stable_sort(gear, std::greater(), &model::PackItemDataQV::pinzhi);
  // Pads with null rows, which the cells draw as empty places: 12 pieces and a pack_max of 60 give
  // 48 of them. If there are more pieces than places, the last ones, of the lowest quality, are
  // cut off.
  gear.resize(static_cast<std::size_t>(std::clamp(info().pack_max, 0, MOST_PLACES)));
  gear_.show(std::move(gear));
}

void QVPackWindowEx::listItems() {
  std::vector<Row> items = getMe().packlib_new.list;
  std::erase_if(items, [](const Row& row) {
    return row->status != 0 || row->isuse != 0 || row->isHeroGear();
  });
  items_.show(std::move(items));
}

void QVPackWindowEx::updatePack1() {
  listGear();
  model::MyGameData::checkNewWear();
}

void QVPackWindowEx::updatePack2() {
  // While an offer is open this only notes that the rows are out of date. The listener for
  // ITEM_OFFER_CLOSED calls again once the flag is back.
  itemsOutdated_ = !info().pack2_is_update;
  if (!itemsOutdated_) listItems();
}

void QVPackWindowEx::writeCount() {
  const std::int32_t used = getMe().packlib_new.getPackEquipNum();
  write("item_num_text", std::to_string(used) + "/" + std::to_string(info().pack_max));
  // The colour changes as soon as the last place is taken, at 50/50, not when the count goes
  // beyond it.
  ui<display::Text>("item_num_text")->setColour(used >= info().pack_max ? 0xFF8A70 : 0xFFEEC9);
}

void QVPackWindowEx::showTab() {
  const bool gear = tabs_.current() == GEAR_TAB;
  setTexts({{"title_static_text", gear ? "qv_ac_992" : "qv_ac_993"}});
  for (const char* id : {"panel_50", "containerlist", "maichu_btn", "ronglian_btn"})
    ui(id)->setVisible(gear);
  ui("container_itemlist")->setVisible(!gear);
}

void QVPackWindowEx::placeGlowKnob() {
  const DisplayObject& track = *ui("texiao_btn1");
  DisplayObject& knob = *ui("texiao_btn");
  knob.setX(track.x() + (getMe().pack_effect ? track.extent().width - knob.extent().width : 0));
}

}  // namespace bag
