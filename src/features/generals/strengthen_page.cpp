#include "features/generals/rules.h"
#include "features/generals/tabs.h"
#include "frame/window_table.h"
#include "ui/blocks/needs.h"
#include "ui/blocks/tab_pages.h"

namespace generals {
namespace {

// Hosts the tabs in which one general gains stars, grades and offices.
class QVWJQianghuaWindow final : public ui::GameNewWindow {
 public:
  explicit QVWJQianghuaWindow(const General& general) : general_(general) { loadUIXml(); }

  void setData(const General& general) { general_ = general; }

 private:
  void onInitUIComplete() override {
    constexpr std::size_t ADVANCEMENT = 1;
    setTexts({{"title", "Atitle_bujiang"}});
    onTap("btn_fanhui", [] { core::openPage("qvwujiangwin"); });
    // With a new grade he has other skills and slots, which the roster shows.
    addListener(UI_WJ_JJ, [this](const net::Reply& reply) {
      const bool raised = reply.text("is") != "false";
      if (raised && reply.integer("id") == general_->severid) core::openPage("qvwujiangwin");
    });
    tabs_.allowed = [this](std::size_t tab) {
      return ui::met({ui::need(tab != ADVANCEMENT || general_->pinjie < TOP_GRADE, "qv_ac_692")});
    };
  }

  General general_;
  ui::TabSet tabs_{*this, "tabs", {"qv_ac_689", "qv_ac_690", "qv_ac_691"}};
  ui::TabPages pages_{*this,
                      tabs_,
                      "scalingWin",
                      {ui::anew([this] { return starUpTab(general_); }),
                       ui::anew([this] { return advancementTab(general_); }),
                       ui::anew([this] { return officeTab(general_); })}};
};

using namespace frame::steps;
const frame::Windows strengthenRows{[](frame::WindowTable& table) {
  // The first tab is made when the page is added, so the page needs its general before that.
  const auto make = [](const core::WindowRequest& request) {
    return std::make_unique<QVWJQianghuaWindow>(requestedGeneral(request));
  };
  table.page<QVWJQianghuaWindow>("qvwjqianghuawin")
      .made(make)
      .once(add)
      .then(setGeneral, name, show, add);
}};

}  // namespace
}  // namespace generals
