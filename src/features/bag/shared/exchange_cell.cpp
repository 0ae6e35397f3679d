/*
 * Fills one offer of the exchange windows and sends the exchange when the player agrees. setdate
 * works out the name and the price, from its arguments for an item or from the general's own
 * record, and hands the picture to build, which lays out the cell. A tap on the button then asks
 * for confirmation with the stored price and passes the stored target on to the matching command.
 */
#include "features/bag/shared/exchange_cell.h"

#include "actions/steps.h"
#include "core/language.h"
#include "features/bag/commands.h"
#include "features/generals/commands.h"
#include "ui/blocks/confirm.h"
#include "ui/blocks/framed_picture.h"
#include "ui/blocks/single_line.h"

namespace bag {
namespace {

// The list matters for books and soul stones, where a value other than 1 means the second
// fragment: a BOOK of list 2 costs 21117. Pills have one fragment for all lists.
std::int32_t fragmentFor(Qvwupinduihuanitem::Kind kind, std::int32_t list) {
  if (kind == Qvwupinduihuanitem::PILL) return 21120;
  if (kind == Qvwupinduihuanitem::BOOK) return list == 1 ? 21116 : 21117;
  return list == 1 ? 21118 : 21119;
}

}  // namespace

// A second call would lay a second set of parts over the first, as build only adds.
void Qvwupinduihuanitem::setdate(Kind kind, std::int32_t target, std::int32_t price,
                                 std::int32_t list) {
  kind_ = kind;
  itemid_ = target;
  dtype_ = list;
  setName("offer_" + std::to_string(target));
  const auto& items = model::ItemLib::getInstance();
  if (kind != GENERAL) {
    itemname_ = items.id2name(target);
    needitemid_ = fragmentFor(kind, list);
    needitemnum_ = price;
    return build(ui::itemPicture(items.getItem(target).get()));
  }

  const auto general = model::QVWjpersonLib::getInstance().getData(target);
  // For an unknown general the cell stays blank, without a button.
  if (!general) return;
  itemid_ = general->id;
  itemname_ = general->name;
  // The second and third parts are the item and its number: "1,500,20" asks for 20 of item 500.
  // With fewer parts both stay 0.
  if (const auto cost = core::split(general->needitems, ','); cost.size() >= 3) {
    needitemid_ = core::toInteger(cost[1]);
    needitemnum_ = core::toInteger(cost[2]);
  }
  build(ui::picture("char_head", general->head));
}

void Qvwupinduihuanitem::build(display::Texture picture) {
  constexpr double FRAME = 150;
  // The kinds with a count line have their picture and name set higher, to make room for it.
  const bool counts = kind_ == PILL || kind_ == GENERAL;
  add<ui::BrelPanel>("AframeBox21", WIDTH, HEIGHT);

  auto& icon = add<ui::FramedPicture>(FRAME, FRAME);
  // For a general the list number serves as his quality; an item's quality comes from the
  // catalogue.
  const std::int32_t quality =
      kind_ == GENERAL ? dtype_ : model::ItemLib::getInstance().id2pinzhi(itemid_);
  icon.show(ui::qualityFrame(quality), std::move(picture));
  icon.moveTo((WIDTH - FRAME) / 2, counts ? 14 : 26);
  ui::addSingleLine(*this, {8, counts ? 166.0 : 190.0, WIDTH - 16, 42}, 32, ui::INK, itemname_)
      .setName("name");

  if (counts) {
    const std::int32_t held = actions::getMe().getPackCount(needitemid_);
    ui::addSingleLine(*this, {8, 205, WIDTH - 16, 36}, 30,
                      held >= needitemnum_ ? 0x1F6B3A : 0xA32014,
                      "(" + std::to_string(held) + "/" + std::to_string(needitemnum_) + ")")
        .setName("count");
  }

  auto& button = add<ui::BrelNewButton>("AbuttonCommonBlue", core::Language::getstr("qv_ac_144"));
  button.setName("btn_duihuan");
  button.resize(190, 88);
  button.fontSize(40);
  button.moveTo((WIDTH - 190) / 2, HEIGHT - 98);
  onTap(button, [this] { onMouseAddClick(); });
}

// The handler holds copies, because a reply may replace this cell while the question is open.
void Qvwupinduihuanitem::onMouseAddClick() const {
  const std::string fragment = model::ItemLib::getInstance().id2name(needitemid_);
  const char* shortKey = kind_ == GENERAL ? "wj_shangzhenerror3" : "qv_ac_179";
  ui::confirm({.needs = {ui::items(needitemid_, needitemnum_, shortKey)},
               .titleKey = "qv_ac_144",
               .text = core::Language::getstr(
                   "qv_ac_173", {{"num", needitemnum_}, {"name", fragment}, {"name1", itemname_}}),
               .send = [kind = kind_, target = itemid_, list = dtype_] {
                 if (kind == GENERAL)
                   generals::Wj_get_wj(target);
                 else
                   ui_s_exchange_net(kind, target, list);
               }});
}

}  // namespace bag
