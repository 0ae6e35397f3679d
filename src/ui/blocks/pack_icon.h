#pragma once

// The picture of one bag item, as screens outside the bag put it into their slots and lists. It is
// drawn once: a screen that shows another item makes a new icon. For a cell that is refilled, see
// ItemCell.
//
//   slot.add<IconQVpackitem>(IconQVpackitem::GEAR, 150, 150).setData(row);

#include "model/bag.h"
#include "ui/blocks/framed_picture.h"
#include "ui/blocks/wear_glow.h"
#include "ui/item_window.h"

namespace ui {

// A dragon-soul token. Item 21104 has the tokens' kind, but is none.
bool isDragonSoulToken(const model::PackItemDataQV& item);

class IconQVpackitem : public GameItemWindow {
 public:
  // GEAR and TITLED answer a tap: a hero's gear opens its plain card, a gem its next level.
  enum Style {
    GEAR = 1,            // with its level, set overlay, lock and glow
    TITLED = 2,          // a violet frame with title and count
    DESCRIBED = 4,       // the same, with the description below the title
    GLOWING = 5,         // the frame of its quality, and the glow
    PLAIN = 6,           // only the frame of its quality
    GLOWING_SHIFTED = 7  // like GLOWING, with the glow two points lower and further right
  };
  static constexpr int NO_LOCK = 1;  // a value of `type`

  explicit IconQVpackitem(int style, double width = 158, double height = 158, int type = 0,
                          display::Rgb textColour = 0xFFFFFF);

  void setData(model::PackItemLibQV::Row item, bool caption = true);  // with the level on a plate
  void setNullData();                                                 // shows an empty frame
  void changeNum(std::int32_t count);                                 // for styles with a count
  void setLock();                                                     // after `is_lock` has changed

  model::PackItemLibQV::Row packdata;

  // The parts; those that its style or its item lacks are null.
  FramedPicture* bg = nullptr;
  DisplayObject* taozhuangbg = nullptr;
  BrelNewText* text_info = nullptr;  // level or title
  BrelNewText* wtext_count = nullptr;
  BrelNewText* Info_text = nullptr;
  DisplayObject* iconlock = nullptr;
  WearGlow* war_effect = nullptr;

 private:
  std::string frameName() const;
  void addGearMarks(bool caption);
  void addTitleAndCount();
  void addGlow(double offset, double scale);
  void onClick() const;

  const int style_;
  const double width_, height_;
  const int type_;
  const display::Rgb textColour_;
};

}  // namespace ui
