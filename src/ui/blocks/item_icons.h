#pragma once

// Two icons that are complete once they are made. For one that is filled anew, see ItemCell.
//
//   panel.add<IconQVShopItem>(21100, 156, 156, IconQVShopItem::HELD);
//   row.add<IconQV7dayitem>("iconUIMoney", Language::getstr("info_money"), 115, 115, "50");

#include "ui/blocks/framed_picture.h"
#include "ui/item_window.h"

namespace ui {

// An item of the catalogue. One that isn't there has the stand-in's picture and no words.
class IconQVShopItem : public GameItemWindow {
 public:
  enum Style {
    PLAIN = 0,
    DESCRIBED = 1,  // its title and description below it
    VIOLET = 2,     // a violet frame, whatever its quality
    HELD = 3,       // its title, and how many of it the bag holds
  };
  explicit IconQVShopItem(std::int32_t item, double width = 156, double height = 156,
                          int style = PLAIN);

  const model::ItemLib::Definition shopItem;
  FramedPicture& bg;
  BrelNewText* text_info = nullptr;  // the first line, in the styles that have one
  BrelNewText* Info_text = nullptr;  // the second line
};

// Any picture as a reward, under its caption. The words are for paper, and for a cell of 115.
class IconQV7dayitem : public GameItemWindow {
 public:
  IconQV7dayitem(const std::string& texture, const std::string& caption, double width = 156,
                 double height = 156, const std::string& count = "0",
                 const std::string& atlas = "cn_newui", bool gemStyle = false);

  FramedPicture& bg;
  BrelNewText& text_info;  // the count
  BrelNewText& name_text;
};

}  // namespace ui
