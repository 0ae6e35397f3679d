/*
 * Shows the prizes of ten draws or spins and offers to go on. The script's `typa` steers
 * everything: how the reply is read, which buttons and prices appear, and what the second button
 * does. One window serves all three sources in turn, so each setData must set again whatever
 * another source may have changed. Tiles are kept between deals and only added or removed as the
 * number of prizes differs.
 */
#include "actions/steps.h"
#include "core/language.h"
#include "features/draw/commands.h"
#include "features/draw/prize_tile.h"
#include "frame/window_table.h"
#include "ui/blocks/needs.h"
#include "ui/blocks/titled_dialog.h"

namespace draw {
namespace {

using namespace std::chrono_literals;
using core::Language;
using model::Reward;

constexpr std::size_t ACROSS = 4, MOST_TILES = 11;  // the most that fit

// The tiles lie in rows of four; the third row starts one column in, to centre the last two of ten.
display::Point placeOfTile(std::size_t index) {
  // Index 5 gives row 1, column 1, hence (235, 320). Index 8 gives row 2, and column 0 moves to 1,
  // hence (235, 640). Index 10 takes the last column of that row; one more would land in a fifth
  // column, which is why eleven is the limit.
  const std::size_t row = index / ACROSS, column = index % ACROSS + (row == 2);
  return {15 + 220 * static_cast<double>(column), 320 * static_cast<double>(row)};
}

// Ten prizes, dealt one after the other. They have been credited before.
class QVNanhuaGetWindow final : public ui::TitledDialog {
 public:
  QVNanhuaGetWindow() : TitledDialog("qv_ac_140") { loadUIXml(); }

  void setData(const core::Fields& data) {
    // Stored first, because showButtons, showPrice and goOn all read it.
    typa_ = data.integer("typa");
    const core::Fields reply = data.object("getdata");
    showButtons();
    deal(typa_ == MANUALS ? model::readItemPairs(reply.text("items")) : battle::prizesOfTen(reply));
  }

 private:
  void onInitUIComplete() override {
    setTexts({{"congratulations_text", "draw_congratulations"},
              {"danchou_static_text", "hd_chouyici"},
              {"bide_static_text", "hd_bidemiji"}});
    for (const char* id : {"money_image1", "money_image2"}) ui(id)->setTouchable(false);
    for (const char* id : {"danchou_static_text", "lianchou_static_text"})
      ui<ui::BrelNewText>(id)->setBold(true);
    // Read before showButtons overwrites both, as the layout's values are needed again whenever
    // the source changes.
    besideTheOther_ = ui("ten_more")->x();
    priceWidth_ = ui("lianchou_static_text")->width();
    onTap("chou_btn1", [] { setSlc(1); });
    onTap("chou_btn2", [this] { goOn(); });
    afterReplies([this] { showPrice(); });
  }

  void showButtons() {
    const bool manuals = typa_ == MANUALS, again = manuals || typa_ == LUCKY_WHEEL;
    ui("one_more")->setVisible(manuals);
    ui("bide_static_text")->setVisible(manuals);
    ui("money_image2")->setVisible(again);

    const double width = ui("chou_btn2")->width();
    // A lone button is centred: in an area 1000 wide, a button of 300 goes to x 350.
    const double middle = (ui<ui::BrelPanel>("rootWin")->area().width - width) / 2;
    ui("ten_more")->setX(manuals ? besideTheOther_ : middle);
    ui::BrelNewText& label = *ui<ui::BrelNewText>("lianchou_static_text");
    // Without a price the label spans the button, keeping its own x as the margin on both sides:
    // width 300 and x 20 leave 260.
    label.setWidth(again ? priceWidth_ : width - 2 * label.x());
    label.fSize(again ? 42 : 45);
    showPrice();
  }

  // Of ten more.
  void showPrice() {
    // The battle wheel's words carry no price, since goOn only closes the window for it.
    const std::string words =
        typa_ == MANUALS       ? Language::getstr("qv_ac_209") + std::to_string(priceOfTenDraws())
        : typa_ == LUCKY_WHEEL ? Language::getstr("qv_ac_499", {{"num", priceOfTenSpins()}})
                               : Language::getstr("qv_ac_138");
    write("lianchou_static_text", words);
    // The words include the price, so a changed price also counts as a change in what the button
    // does.
    ui<ui::BrelNewButton>("chou_btn2")->actsOn(words);
  }

  void deal(std::vector<Reward> prizes) {
    // Prizes that can't be shown go before the cut to eleven, so they don't take the place of
    // others. This also spares setData an item that the catalogue lacks.
    std::erase_if(prizes, std::not_fn(QVNanhuaGetItem::canShow));
    prizes.resize(std::min(prizes.size(), MOST_TILES));
    // Surplus tiles are removed from the end. Those that stay needn't be moved, because a place
    // depends on the index alone.
    for (; IconArr_.size() > prizes.size(); IconArr_.pop_back()) IconArr_.back()->dispose();
    for (std::size_t index = 0; index < prizes.size(); ++index) {
      if (index == IconArr_.size()) {
        const display::Point place = placeOfTile(index);
        IconArr_.push_back(&ui<ui::BrelPanel>("item_list_bg")->add<QVNanhuaGetItem>());
        IconArr_.back()->moveTo(place.x, place.y);
      }
      IconArr_[index]->setData(prizes[index]);
      // The first tile appears after 110 ms, the tenth after 1100 ms.
      IconArr_[index]->reveal(110ms * static_cast<int>(index + 1));
    }
  }

  void goOn() {
    if (typa_ == MANUALS) {
      if (ui::met({ui::gold(priceOfTenDraws(), "qv_ac_498")})) setSlc(10);
    } else if (typa_ == LUCKY_WHEEL) {
      if (ui::met({ui::gold(priceOfTenSpins())})) zhuanpanten();
    } else {
      hide();
    }
  }

  std::int32_t typa_ = 0;
  std::vector<QVNanhuaGetItem*> IconArr_;
  // The second button's x, and the width of its label, as the layout has them.
  double besideTheOther_ = 0, priceWidth_ = 0;
};

using namespace frame::steps;
const frame::Windows resultWindowRows{[](frame::WindowTable& table) {
  table.reuse<QVNanhuaGetWindow>("qvnanhuagetwin").once(add).then(name, setData);
}};

}  // namespace
}  // namespace draw
