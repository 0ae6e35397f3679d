/*
 * Draws one mail as a row of the mailbox and handles its three buttons. `setData` keeps the ids
 * that the buttons need and redraws paper, currencies and items; the mail's `item_type` decides
 * the height, the visible bands, and whether claiming or deleting is offered. `onInitUIComplete`
 * makes the two containers once, and each mail clears and refills them, so it has to run before
 * `setData`.
 */
#include "features/mail/mail_row.h"

#include <algorithm>
#include <span>

#include "actions/steps.h"
#include "core/language.h"
#include "features/mail/commands.h"
#include "ui/blocks/framed_picture.h"
#include "ui/blocks/needs.h"
#include "ui/blocks/single_line.h"

namespace mail {
namespace {

constexpr display::Rgb ON_SILK = 0xFFEEC9;

void addItemCell(display::Container& cell, const YoujianDataQV::Item& item, double width,
                 double size) {
  const model::ItemLib& catalogue = model::ItemLib::getInstance();
  // Centres the square picture in its cell: a width of 270 and a size of 124 leave 73 on each
  // side.
  const double left = (width - size) / 2;
  auto& icon = cell.add<ui::FramedPicture>(size, size);
  icon.setX(left);
  icon.show(ui::qualityFrame(catalogue.id2pinzhi(item.id)),
            ui::itemPicture(catalogue.getItem(item.id).get()));
  // Right-aligned in the lower right corner of the picture, 12 from its right edge. At size 124
  // the line runs from 78 to 118.
  ui::BrelNewText& count = ui::addSingleLine(cell, {left, size - 46, size - 12, 40}, 32,
                                             display::WHITE, std::to_string(item.num));
  count.setFont("figures");
  count.setAlign(display::HAlign::Right);
  count.outColor(0x1A0D08);
  ui::addSingleLine(cell, {2, size, width - 4, 40}, 30, ON_SILK, catalogue.id2name(item.id));
}

}  // namespace

double IconQVyouxiangitem::heightOf(const YoujianDataQV& mail) {
  // `item_type` is the index here, so it must be 0, 1 or 2, and a further kind of mail would need
  // its own height.
  constexpr double HEIGHTS[] = {310, 350, 525};
  return HEIGHTS[mail.item_type()];
}

void IconQVyouxiangitem::onInitUIComplete() {
  currencies_ = &ui<ui::BrelPanel>("currency_band")->add<Container>();
  items_ = &ui<ui::BrelPanel>("item_band")->add<Container>();
  setTexts({{"btn_claim", "qv_ac_815"}, {"btn_delete", "qv_ac_824"}, {"btn_reply", "qv_ac_825"}});
  onTap("btn_claim", [this] { claim(); });
  onTap("btn_delete", [this] { discard(); });
  onTap("btn_reply", [this] { answer(); });
}

void IconQVyouxiangitem::setData(const YoujianDataQV& mail) {
  id_ = mail.id;
  fromid_ = mail.fromid;
  // An id of 0 stands for a mail without items; `claim` looks this id up later.
  lastItem_ = mail.itemid_list.empty() ? 0 : mail.itemid_list.back().id;
  write("title_text", mail.titletex);
  write("body_text", mail.content);
  const bool offers = mail.item_type() != YoujianDataQV::NOTHING;
  ui("btn_claim")->setVisible(offers);
  ui("btn_delete")->setVisible(!offers);
  ui("btn_reply")->setVisible(mail.fromid != 0);
  showPaper(mail);
  showCurrencies(mail);
  showItems(mail);
}

void IconQVyouxiangitem::showPaper(const YoujianDataQV& mail) {
  const bool claimed = mail.status != 0;
  ui::BrelPanel& paper = *ui<ui::BrelPanel>("paper");
  paper.setBG(claimed ? "mail_paper_pale" : "mail_paper");
  paper.setHeight(heightOf(mail));
  paper.refurbishSize();
  // Depends on the height of the mail, so the foot moves to the lower edge of each new paper.
  ui("foot")->setY(heightOf(mail) - ui<ui::BrelPanel>("foot")->area().height);
  const bool sealed = mail.item_type() != YoujianDataQV::NOTHING;
  // The claimed state is tested first, so a mail that was claimed shows the broken seal whether or
  // not it held anything.
  const char* seal = claimed ? "mail_seal_broken" : sealed ? "mail_seal" : "mail_feather";
  ui<display::Image>("seal")->setTexture(ui::picture(seal));
}

// Three in a line, and the lines in the middle of the band.
void IconQVyouxiangitem::showCurrencies(const YoujianDataQV& mail) {
  constexpr double COLUMN = 200, LINE = 38, ICON = 36, LEFT = 26;
  constexpr int ACROSS = 3;
  currencies_->clear();
  int shown = 0;
  for (std::size_t n = 0; n < CURRENCIES.size(); ++n) {
    if (mail.amounts[n] <= 0 || mail.item_type() == YoujianDataQV::NOTHING) continue;
    const Currency& currency = CURRENCIES[n];
    display::Rect place{LEFT + COLUMN * (shown % ACROSS), LINE * (shown / ACROSS), COLUMN - 8,
                        LINE};
    ++shown;
    if (currency.icon) {
      auto& icon = currencies_->add<display::Image>(ui::picture(currency.icon));
      icon.resize(ICON, ICON);
      icon.moveTo(place.x, place.y);
      // The text starts behind the icon and gets narrower by the same 40, so it still ends within
      // its column.
      place.x += ICON + 4;
      place.width -= ICON + 4;
    }
    const std::string name = currency.nameKey ? core::Language::getstr(currency.nameKey) : "";
    ui::addSingleLine(*currencies_, place, 32, ON_SILK,
                      name + "x" + std::to_string(mail.amounts[n]))
        .setAlign(display::HAlign::Left);
  }
  ui::BrelPanel& band = *ui<ui::BrelPanel>("currency_band");
  band.setVisible(shown > 0);
  // The number of lines is rounded up: four currencies take two lines, 76 high, and half of the
  // height left over goes above them.
  currencies_->setY((band.area().height - LINE * ((shown + ACROSS - 1) / ACROSS)) / 2);
}

// A few items have room for the longest names. Of more than fit side by side, the pictures shrink,
// and of very many only the first show.
void IconQVyouxiangitem::showItems(const YoujianDataQV& mail) {
  constexpr double PITCH = 270, PICTURE = 124, NAME = 40, MARGIN = 12;
  constexpr std::size_t MOST = 24;
  ui::BrelPanel& band = *ui<ui::BrelPanel>("item_band");
  items_->clear();
  band.setVisible(mail.item_type() == YoujianDataQV::ITEMS);
  if (mail.item_type() != YoujianDataQV::ITEMS) return;
  const auto items = std::span(mail.itemid_list).first(std::min(mail.itemid_list.size(), MOST));
  const double room = band.area().width - 2 * MARGIN;
  // In a room of 1080, up to four items keep the full 270. Eight get 135 each, with the picture
  // still at 124, and 24 get 45 each, with the picture at 37.
  const double pitch = std::min(PITCH, room / static_cast<double>(items.size()));
  const double size = std::min(PICTURE, pitch - 8);
  double left = 0;
  for (const YoujianDataQV::Item& item : items) {
    auto& cell = items_->add<Container>();
    addItemCell(cell, item, pitch, size);
    cell.setX(left);
    left += pitch;
  }
  items_->moveTo(MARGIN, (band.area().height - size - NAME) / 2 + 3);
}

void IconQVyouxiangitem::claim() const {
  const auto item = model::ItemLib::getInstance().getItem(lastItem_);
  const bool isFull = actions::getMe().packlib_new.getPackEquipNum() >= actions::info().pack_max;
  // Equipment needs a free place: the claim is held back if the last item has the type "wear" and
  // the count has reached `pack_max`. An id that is not in the catalogue holds nothing back.
  if (ui::met({ui::need(!(item && item->itemtype == "wear" && isFull), "qv_ac_8")})) openGift(id_);
}

void IconQVyouxiangitem::discard() const {
  const std::int32_t id = id_;  // the event gives this row another mail
  core::send(YOUXIANG_UPDATE_DEL, id);
  delGift(id);
}

void IconQVyouxiangitem::answer() const {
  // The two ids have different types and are compared as text. Nobody can answer a letter that
  // came from their own role.
  if (std::to_string(fromid_) != actions::info().sid)
    core::openWindow("gerenliuyan", LetterRequest{fromid_});
}

}  // namespace mail
