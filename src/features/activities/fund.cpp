/*
 * Lists what a fund pays at ten levels, from a table in the code, so the window neither asks the
 * server nor listens for a reply. Its constructor copies the table into the row list, and a row
 * writes the level and two amounts under their pictures.
 */
#include "features/activities/shared/activity_dialog.h"
#include "frame/window_table.h"
#include "ui/blocks/framed_picture.h"
#include "ui/blocks/row_list.h"
#include "ui/blocks/rules_text.h"
#include "ui/blocks/single_line.h"
#include "ui/item_window.h"

namespace activities {
namespace {

struct FundTier {
  std::int32_t level, gold;
  const char* silver;  // "w" stands for ten thousand
};
// The first tier pays 200 gold and 50,000 silver at level 10. Silver is kept as the text to show,
// so it can't be used for sums.
constexpr FundTier FUND_TIERS[] = {
    {10, 200, "5w"},   {20, 300, "6w"},   {30, 500, "9w"},   {35, 500, "10w"},  {40, 800, "15w"},
    {45, 1000, "20w"}, {50, 1000, "30w"}, {55, 1200, "45w"}, {60, 1500, "60w"}, {65, 2000, "100w"}};

// A currency in its frame, over its amount.
class IconQVJijinItem final : public ui::FramedPicture {
 public:
  // The amount's line starts 20 left of the picture and is 40 wider, which keeps it centred below.
  // At size 110 it reaches from -20 to 130.
  IconQVJijinItem(std::string_view picture, double size)
      : FramedPicture(size, size),
        count_(ui::addSingleLine(*this, {-20, size, size + 40, 36}, 27, 0x67331F)) {
    show("AframeBox06", ui::picture(picture));
  }

  void count(const std::string& amount) { count_.setText("x" + amount); }

 private:
  ui::BrelNewText& count_;
};

class QVHdJijinItem final : public ui::GameItemWindow {
 public:
  // The amounts' lines are wider than the pictures: they take 280 to 430 and 480 to 630, so the
  // two don't overlap at these places.
  QVHdJijinItem() {
    loadUIXml();
    gold_.moveTo(300, 15);
    silver_.moveTo(500, 15);
  }

  void setData(const FundTier& tier) {
    ui<ui::BrelNewText>("item_name")
        ->setMarkup("达到" + ui::inked(std::to_string(tier.level), 0xFFD800) + "级\n获得");
    gold_.count(std::to_string(tier.gold));
    silver_.count(tier.silver);
  }

 private:
  IconQVJijinItem& gold_ = dynamicBg().add<IconQVJijinItem>("jijin_yuanbao", 110);
  IconQVJijinItem& silver_ = dynamicBg().add<IconQVJijinItem>("nui_icon_coin", 110);
};

// What the fund pays at which level. The server pays it without being asked.
class QVHdJijinWin final : public ActivityDialog {
 public:
  QVHdJijinWin() : ActivityDialog({"jijin_title"}) {
    loadUIXml();
    scene("activity_fund");
    tiers_.show({std::begin(FUND_TIERS), std::end(FUND_TIERS)});
  }

 private:
  ui::RowList<QVHdJijinItem, FundTier> tiers_{*this, "item_list_bg", "", {.gap = 5}};
};

using namespace frame::steps;
const frame::Windows fundRows{[](frame::WindowTable& table) {
  table.reuse<QVHdJijinWin>("qvjijinwin").once(add).then(name);
}};

}  // namespace
}  // namespace activities
