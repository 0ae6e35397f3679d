// One city of the nation war: its view, and three tabs over four panels.

#include "core/language.h"
#include "features/nation/city/rules.h"
#include "features/nation/city/window/merchant_panel.h"
#include "features/nation/city/window/petition_panel.h"
#include "features/nation/city/window/workshop_panel.h"
#include "frame/window_table.h"
#include "resources/res_lib.h"
#include "ui/blocks/hidden_until.h"
#include "ui/blocks/tab_set.h"
#include "ui/blocks/titled_dialog.h"

namespace nation {
namespace {

// Both fields are language keys, which showCity() turns into words.
struct CityTexts {
  std::string_view title, about;
};
// City n takes row n - 1, so city 4 gets the row of Atitle_jianye. The length of the table is also
// the upper bound in setData(): a row added here lets one more city through.
constexpr CityTexts CITY_TEXTS[] = {{"Atitle_taoyuan", "qv_ty_tyinfo"},
                                    {"Atitle_xuchang", "qv_ty_wginfo"},
                                    {"Atitle_chengdu", "qv_ty_qvinfo"},
                                    {"Atitle_jianye", "qv_ty_wuginfo"}};

// Owns the panels and decides which of them shows. Apart from the opening request for the
// gathering, which setData() sends, the panels send their own commands, and their signals lead
// back to showPanel().
class QVTyInfoWindow final : public ui::TitledDialog {
 public:
  QVTyInfoWindow() : TitledDialog("Atitle_taoyuan") { loadUIXml(); }

  // The range check comes first because showCity() indexes the table with city - 1. The panels
  // then forget the earlier city before the new one is asked for.
  void setData(std::int32_t city) {
    city_ = city;
    // Luoyang and Chang'an have nothing to show: nothing is asked, so the window gives up.
    if (city < 1 || city > std::ssize(CITY_TEXTS))
      return ui::hiddenUntil(*this, {.ask = [] {}, .givesUp = true});
    showCity();
    gathering_.enter(city);
    petitions_.enter(city);
    merchant_.dismiss();
    // Gathering passes both conditions of tabs_.allowed in every city. Petitions would not, since
    // enter() has just left the city without a general on duty.
    tabs_.mark(GATHERING);
    showPanel();
    ui::hiddenUntil(
        *this,
        {.ask = [city] { ui_s_ty_mj_open_net(city); }, .givesUp = true, .toastKey = "qv_ac_100"});
  }

 private:
  enum Tab : std::size_t { WORKSHOP, GATHERING, PETITIONS };

  void onInitUIComplete() override {
    tabs_.allowed = [this](std::size_t tab) {
      return ui::met({ui::need(tab != WORKSHOP || city_ == TAOYUAN_CITY, "qv_ty_zwkf"),
                      ui::need(tab != PETITIONS || gathering_.manned(), "qv_ty_apbj")});
    };
    addListener(tabs_.chosen, [this](std::size_t tab) { openTab(tab); });
    // Data may come well after its tab was chosen, so each arrival has the visibility worked out
    // anew.
    for (auto* signal : {&petitions_.filled, &workshop_.filled, &merchant_.changed})
      addListener(*signal, [this] { showPanel(); });
  }

  // Closing claims a reward that is still owed for the outcome on show.
  void remove_stage_handler() override { petitions_.close(); }

  void showCity() {
    const bool village = city_ == TAOYUAN_CITY;
    const CityTexts& texts = CITY_TEXTS[city_ - 1];
    title(core::Language::getstr(texts.title));
    write("text_cityInfo", core::Language::getstr(texts.about));
    write("text_zhiwei", core::Language::getstr(village ? "qv_ty_xwbt" : "qv_ty_tsbt"));
    tabs_.button(WORKSHOP).text(core::Language::getstr(village ? "qv_ac_1260" : "qv_ac_1263"));
    tabs_.button(GATHERING).text(core::Language::getstr(village ? "qv_ac_1261" : "qv_ac_1264"));
    ui("btn_dashangj")->setVisible(!village);

    // The views come with the map's atlas. Without the map the panel's own frame shows.
    const display::Texture view = resources::ResLib::getInstance().getTexture(
        "tystageicon", "ty_cticon_" + std::to_string(city_));
    display::Container& host = *ui<ui::BrelPanel>("panel_view");
    // The window can show several cities in turn. The earlier view goes first, or the two would
    // lie on each other.
    if (view_) view_->removeFromParent();
    view_ = view ? &host.add<display::Image>(view) : nullptr;
  }

  void openTab(std::size_t tab) {
    // Only a failure is passed to the tabs. Success shows through the panel's own signal.
    const auto asked = whileLiving([this, tab](bool succeeded) {
      if (!succeeded) tabs_.offerAgain(tab);
    });
    merchant_.dismiss();
    if (tab == WORKSHOP) workshop_.open(asked);
    if (tab == PETITIONS)
      petitions_.open(asked);
    else
      petitions_.leave();
    showPanel();
  }

  // A tab whose data has not come shows no panel at all. The merchant has no tab: while GATHERING
  // is current, his presence swaps panel_caiji for panel_dashangjia.
  void showPanel() {
    const std::size_t tab = tabs_.current();
    ui("panel_gongfang")->setVisible(tab == WORKSHOP && workshop_.ready());
    ui("panel_caiji")->setVisible(tab == GATHERING && !merchant_.present());
    ui("panel_dashangjia")->setVisible(tab == GATHERING && merchant_.present());
    ui("panel_chenqing")->setVisible(tab == PETITIONS && petitions_.ready());
  }

  std::int32_t city_ = 0;
  display::Image* view_ = nullptr;
  ui::TabSet tabs_{*this,
                   "tabs",
                   {"qv_ac_1260", "qv_ac_1261", "qv_ac_1262"},
                   {"AbuttonTab", "AbuttonTabSelected", 50}};
  // Stands before petitions_, which keeps a reference to it. Members are destroyed in reverse
  // order, so the reference holds as long as the petitions live.
  GatheringPanel gathering_{*this};
  PetitionPanel petitions_{*this, gathering_};
  WorkshopPanel workshop_{*this};
  MerchantPanel merchant_{*this};
};

using namespace frame::steps;
const frame::Windows cityRows{[](frame::WindowTable& table) {
  table.reuse<QVTyInfoWindow>("qvtyinfowin").once(add).then(busy, hidden, setData, name, add);
}};

}  // namespace
}  // namespace nation
