/*
 * Shows what the player can get for fragments, on three pages that the arrows turn in a circle.
 * setData() picks the page that suits the offered fragment, and setItem() rebuilds the list from
 * that page's row of the exchange table, one group under another. bottom_ carries the height
 * reached from group to group and ends as the height of the scrolled content. A completed exchange
 * comes back as an event that refreshes the counts and rebuilds the current page.
 */
#include "actions/steps.h"
#include "core/language.h"
#include "display/scroller.h"
#include "features/bag/commands.h"
#include "features/bag/shared/exchange_cell.h"
#include "frame/window_table.h"
#include "model/exchanges.h"
#include "ui/blocks/titled_dialog.h"

namespace bag {
namespace {

using Offer = Qvwupinduihuanitem;

// A bar above a group of offers, which tells how many of their fragments the player holds.
struct FragmentBar {
  const char *panel, *label, *opening, *count, *tail;  // ids in the layout
  const char* labelKey;
  std::int32_t fragment;
  const char* tailText;
};
constexpr FragmentBar FRAGMENT_BARS[] = {
    {"pan_wug1", "zhenfa_static_text", "textarea_60", "text_wug_cur1", "text_wug1",
     "duihuan_zhenfa", 21116, "/20)"},
    {"pan_wug2", "tianshu_static_text", "textarea_50", "text_wug_cur2", "text_wug2", "qv_ac_357",
     21117, "/50)"},
    {"pan_longh1", "longhun_static_text1", "textarea_64", "text_longh_cur1", "text_longh1",
     "duihuan_alonghun", 21118, "/20)"},
    {"pan_longh2", "longhun_static_text2", "textarea_56", "text_longh_cur2", "text_longh2",
     "duihuan_slonghun", 21119, "/50)"}};

// The pages are the rows 1 to 3 of the exchange table.
struct ExchangePage {
  const char *titleKey, *firstBar, *secondBar;
};
// Read at page_ - 1, so the order must follow the rows of the table. The pill page has no second
// bar, since the second list of its row holds prices.
constexpr ExchangePage EXCHANGE_PAGES[] = {{"qv_ac_1024", "pan_wug1", "pan_wug2"},
                                           {"qv_ac_1025", "pan_danyao", nullptr},
                                           {"qv_ac_1026", "pan_longh1", "pan_longh2"}};

// Trades fragments for books, pills and soul stones.
class QvwupinduihuanWin final : public ui::TitledDialog {
 public:
  QvwupinduihuanWin() : TitledDialog("Atitle_wupinduihuan") { loadUIXml(); }

  void setData(const ExchangeRequest& request) {
    // A request without an item gives 0. Like the fragments 21116 and 21117 it matches neither
    // test, so page_ keeps its initial value, BOOK.
    const double fragment = request.sdata ? request.sdata->id : 0;
    if (fragment == 21120) page_ = Offer::PILL;
    if (fragment == 21118 || fragment == 21119) page_ = Offer::SOUL_STONE;
    setItem();
  }

 private:
  static constexpr double GAP = 10;
  static constexpr std::size_t ACROSS = 4;

  void onInitUIComplete() override {
    ui::BrelPanel& panel = *ui<ui::BrelPanel>("container");
    list_ = &panel.add<display::Scroller>(panel.area().width, panel.area().height);
    cells_ = &list_->content().add<display::Container>();
    setTexts({{"danyao_static_text", "duihuan_danyao"}});
    for (const FragmentBar& bar : FRAGMENT_BARS) {
      setTexts({{bar.label, bar.labelKey}});
      // The bracket opened here is closed by the tail, with the count between them: 7 fragments
      // held end the first bar with "7/20)".
      write(bar.opening, "(" + core::Language::getstr("duihuan_dangqiansuipian"));
      write(bar.tail, bar.tailText);
    }
    onTap("btn_lift", [this] { turn(-1); });
    onTap("btn_right", [this] { turn(+1); });
    addListener(DUIHUAN_COMPLETE, [this] {
      updateItemNum();
      setItem();
    });
    updateItemNum();
  }

  void updateItemNum() {
    // Hidden bars are written too, so turning a page needs no new count.
    for (const FragmentBar& bar : FRAGMENT_BARS)
      write(bar.count, std::to_string(actions::getMe().getPackCount(bar.fragment)));
  }

  void turn(int pages) {
    // Runs round the numbers 1 to 3 both ways. The added 2 keeps the left side of % from going
    // negative: page 1 turned by -1 gives 2 % 3 + 1 = 3, and page 3 turned by +1 gives 6 % 3 + 1 =
    // 1.
    page_ = static_cast<Offer::Kind>((page_ + 2 + pages) % 3 + 1);
    setItem();
  }

  void setItem() {
    // Only the offers are cleared. The bars come from the layout and are used again, so they are
    // merely hidden until addGroup() shows the ones it needs.
    cells_->clear();
    bottom_ = 0;
    for (const FragmentBar& bar : FRAGMENT_BARS) ui(bar.panel)->setVisible(false);
    // This bar shows no count and is not in FRAGMENT_BARS, so the loop above does not reach it.
    ui("pan_danyao")->setVisible(false);

    const ExchangePage& page = EXCHANGE_PAGES[page_ - 1];
    setTexts({{"text", page.titleKey}});
    // If the table has no such row, the page keeps its title and an empty list.
    if (const auto* row = model::DuihuanQVLib::getInstance().getTypeInfo(page_)) {
      addGroup(page.firstBar, *row, 1);
      if (page.secondBar) addGroup(page.secondBar, *row, 2);
    }
    list_->setContentSize(0, bottom_);
    list_->setPosition({});
  }

  void addGroup(const char* barId, const model::DuihuanData& row, std::size_t list) {
    DisplayObject& bar = *ui(barId);
    // Inside the scroller's content the bar moves along with the offers below it.
    list_->content().put(bar);
    bar.moveTo(0, bottom_);
    bar.setVisible(true);
    // bottom_ moves on here and not just in the loop, so that a group without offers still keeps
    // room for its bar.
    const double top = bottom_ += bar.height() + GAP;

    // Each pill has a price of its own, and those stand where the second list would.
    const auto targets = row.itemsOf(list);
    // Books and soul stones all cost the first number of their group, while the pill at index 3
    // costs the entry at index 3 of the second list. A price that is not there is passed on as 0.
    const auto prices = page_ == Offer::PILL ? row.itemsOf(2) : row.numsOf(list);
    for (std::size_t at = 0; at < targets.size(); ++at) {
      const std::size_t priceAt = page_ == Offer::PILL ? at : 0;
      auto& cell = cells_->add<Offer>();
      cell.setdate(page_, targets[at], priceAt < prices.size() ? prices[priceAt] : 0,
                   static_cast<std::int32_t>(list));
      cell.moveTo(static_cast<double>(at % ACROSS) * (Offer::WIDTH + GAP),
                  top + static_cast<double>(at / ACROSS) * (Offer::HEIGHT + GAP));
      bottom_ = cell.y() + Offer::HEIGHT + GAP;
    }
  }

  Offer::Kind page_ = Offer::BOOK;
  display::Scroller* list_ = nullptr;
  display::Container* cells_ = nullptr;
  double bottom_ = 0;  // where the offers so far end
};

using namespace frame::steps;
const frame::Windows exchangeRows{[](frame::WindowTable& table) {
  table.recreate<QvwupinduihuanWin>("wupinduihuanWin").then(add, setData, name, show);
}};

}  // namespace
}  // namespace bag
