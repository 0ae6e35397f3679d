/*
 * Shows the recruitable generals on two pages, each with five tiers stacked in one scroller. The
 * setup moves the tier headers into the scroller and adds a container for the tablets; refresh
 * then reads the page's row of the exchange table, empties that container and lays out everything
 * from the top. Both arrows and a completed exchange end in refresh, so it is the one place that
 * decides what is visible and where.
 */
#include "display/scroller.h"
#include "features/bag/commands.h"
#include "features/bag/shared/exchange_cell.h"
#include "frame/window_table.h"
#include "model/exchanges.h"
#include "model/general.h"
#include "ui/blocks/titled_dialog.h"

namespace generals {
namespace {

// Tiers count from 1 in the exchange table and in the header ids, but from 0 in the key arrays,
// hence the "tier - 1" below.
constexpr std::size_t TIER_COUNT = 5;

// The window turns pages with 1 - page_, so this must hold exactly two entries unless that changes
// too.
constexpr struct ExchangePage {
  const char* titleKey;
  std::int32_t row;  // the page's row in the exchange table
  const char* headerKeys[TIER_COUNT];
} EXCHANGE_PAGES[] = {
    {"wj_fujiang",
     4,
     {"duihuan_jizhaomu20", "duihuan_jizhaomu40", "duihuan_jizhaomu60", "duihuan_jizhaomu80",
      "duihuan_jizhaomu100"}},
    {"wj_junshi",
     5,
     {"duihuan_jizhaomu20junshi", "duihuan_jizhaomu40junshi", "duihuan_jizhaomu60junshi",
      "duihuan_jizhaomu80junshi", "duihuan_jizhaomu100junshi"}}};

// The wall of name tablets: every general who can be recruited, in a tier for each class.
class QVWujiangDuihuanWin final : public ui::TitledDialog {
 public:
  QVWujiangDuihuanWin() : TitledDialog("wj_recruit_title") { loadUIXml(); }

  void setData(const bag::ExchangeRequest&) { refresh(); }  // any soul opens the first page

 private:
  void onInitUIComplete() override {
    ui::BrelPanel& wall = *ui<ui::BrelPanel>("container");
    view_ = &wall.add<display::Scroller>(wall.area().width, wall.area().height);
    // The headers are placed once and afterwards only moved or hidden. The tablets get a container
    // of their own, so that clearing them leaves the headers alone.
    for (std::size_t tier = 1; tier <= TIER_COUNT; ++tier) view_->content().put(header(tier));
    tablets_ = &view_->content().add<display::Container>();
    // With two pages, back and forward lead to the same one, so both arrows share a handler.
    for (const char* arrow : {"btn_lift", "btn_right"}) {
      onTap(arrow, [this] {
        page_ = 1 - page_;
        refresh();
      });
    }
    addListener(bag::DUIHUAN_COMPLETE, [this] { refresh(); });
  }

  DisplayObject& header(std::size_t tier) const { return *ui("jianghun_" + std::to_string(tier)); }

  void refresh() {
    constexpr const char* HEADER_TEXTS[] = {"textarea_221", "textarea_223", "textarea_225",
                                            "textarea_42", "textarea_45"};
    const ExchangePage& page = EXCHANGE_PAGES[page_];
    // Null if the table has nothing for this row. Each tier then stays empty, all headers are
    // hidden and the content height is 0.
    const model::DuihuanData* offers = model::DuihuanQVLib::getInstance().getTypeInfo(page.row);
    setTexts({{"text", page.titleKey}});
    tablets_->clear();
    double top = 0;
    for (std::size_t tier = 1; tier <= TIER_COUNT; ++tier) {
      std::vector<std::int32_t> types;
      if (offers) types = offers->itemsOf(tier);
      // Types without a person record go before the header is decided on, so a tier made up of
      // nothing else is hidden as well.
      std::erase_if(types, [](std::int32_t type) {
        return !model::QVWjpersonLib::getInstance().getData(type);
      });
      setTexts({{HEADER_TEXTS[tier - 1], page.headerKeys[tier - 1]}});
      header(tier).setVisible(!types.empty());
      header(tier).setY(top);
      // An empty tier leaves top as it was, and the next one closes the gap.
      if (!types.empty()) top = addTablets(types, static_cast<std::int32_t>(tier), top);
    }
    view_->setContentSize(0, top);
    view_->setPosition({});
  }

  // Returns the y below them.
  double addTablets(const std::vector<std::int32_t>& types, std::int32_t tier, double top) {
    using Tablet = bag::Qvwupinduihuanitem;
    // With six types in a tier, the last has n = 5: column 1, row 1, so x is 27 + 212 = 239 and y
    // is top + 100 + 340. The returned bottom is one row further, top + 780.
    constexpr std::size_t COLUMNS = 4;
    constexpr double HEADER = 100, COLUMN_PITCH = 212, ROW_PITCH = 340, WIDTH = 204, LEFT = 27;
    double bottom = top;
    for (std::size_t n = 0; n < types.size(); ++n) {
      auto& tablet = tablets_->add<Tablet>();
      tablet.setdate(Tablet::GENERAL, types[n], 0, tier);  // 0: the price comes from the person
      // Scales the shared tablet to a width of 204, which leaves 8 between columns at a pitch of
      // 212.
      tablet.setScale(WIDTH / Tablet::WIDTH);
      tablet.moveTo(LEFT + COLUMN_PITCH * static_cast<double>(n % COLUMNS),
                    top + HEADER + ROW_PITCH * static_cast<double>(n / COLUMNS));
      bottom = tablet.y() + ROW_PITCH;
    }
    return bottom;
  }

  display::Scroller* view_ = nullptr;
  display::Container* tablets_ = nullptr;
  std::size_t page_ = 0;
};

using namespace frame::steps;
const frame::Windows recruitingRows{[](frame::WindowTable& table) {
  table.recreate<QVWujiangDuihuanWin>("wujiangwupinduihuanWin").then(add, setData, name, show);
}};

}  // namespace
}  // namespace generals
