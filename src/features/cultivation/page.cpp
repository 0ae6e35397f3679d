/*
 * Hosts the four tabs of the page, bars the meridians to players of too low a level, and puts two
 * marks on their button. A choice of tab runs through the `chosen` listener, which tells each page
 * whether it is the chosen one, so that the others can drop their backdrops.
 */
#include "actions/steps.h"
#include "core/home_events.h"
#include "core/language.h"
#include "features/cultivation/tab.h"
#include "frame/window_table.h"
#include "ui/blocks/marks.h"
#include "ui/blocks/needs.h"
#include "ui/blocks/tab_pages.h"
#include "ui/blocks/tab_set.h"
#include "ui/widgets/button.h"

namespace cultivation {
namespace {

using actions::info;

// The page on which the hero grows: tactics, strategies, insight and meridians.
class QVBingfaWindow final : public ui::GameNewWindow {
 public:
  QVBingfaWindow() { loadUIXml(); }

 private:
  static constexpr std::size_t MERIDIANS_TAB = 3;
  static constexpr int MERIDIANS_LEVEL = 7;

  void onInitUIComplete() override {
    coverCloses = false;
    setTexts({{"title", "Atitle_bingfa"}});
    // Must come first: the listener on `chosen` and markAsFresh() both use fresh_, which is null
    // until the marks are added.
    addMarks(tabs_.button(MERIDIANS_TAB));
    tabs_.allowed = [](std::size_t index) {
      // The other tabs pass before the level is looked at. For the meridians level 6 is refused
      // and 7 is enough.
      return index != MERIDIANS_TAB ||
             ui::met({ui::need(info().level >= MERIDIANS_LEVEL, "qv_ac_365")});
    };
    addListener(tabs_.chosen, [this](std::size_t index) {
      if (index == MERIDIANS_TAB) fresh_->show(false);
      for (std::size_t each = 0; each <= MERIDIANS_TAB; ++each)
        if (auto* tab = dynamic_cast<Tab*>(pages_.page(each))) tab->setChosen(each == index);
    });
    addListener(core::XIUXING_NEW_TIP, [this] { markAsFresh(); });
    if (info().is7Hint == 1) markAsFresh();
  }

  void addMarks(ui::BrelNewButton& button) {
    fresh_ = &button.add<ui::RedDot>(button.width() - 54, 34);
    fresh_->setName("red_mark");

    auto& full =
        button.add<ui::Badge>(core::Language::getstr("qv_ac_279"), button.width() - 52, -28);
    full.setName("full_badge");
    full.hideOn(core::LILIAN_MAN_REMOVE_TIP).show(info().zhenqi_value >= info().zhenqi_max);
  }

  void markAsFresh() {
    // Clears the hint in the player's record, so that the next opening of the page doesn't show
    // the mark again.
    info().is7Hint = 0;
    fresh_->show();
  }

  ui::TabSet tabs_{*this, "tabs", {"qv_ac_367", "qv_ac_368", "qv_ac_369", "qv_ac_370"}};
  ui::TabPages pages_{
      *this, tabs_, "scalingWin", {tacticsTab, strategiesTab, insightTab, meridiansTab}};
  ui::Mark* fresh_ = nullptr;  // the meridians have just opened
};

using namespace frame::steps;
const frame::Windows pageRows{[](frame::WindowTable& table) {
  table.page<QVBingfaWindow>("qvbingfawin").once(add).then(name, show, add);
}};

}  // namespace
}  // namespace cultivation
