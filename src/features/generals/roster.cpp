/*
 * Runs the window of deployed generals, with a tab for each of the two kinds, three tiles and a
 * scroll showing one general. Replies that can change who is deployed lead to rebuild, which sorts
 * the generals into corps_, fills the tiles and settles the selection. Replies about a single
 * general only redraw his sheet, and only if he is the one selected. select and view both end in
 * showOnScroll, which sets selected_ and marks the matching tab.
 */
#include <algorithm>
#include <array>

#include "actions/steps.h"
#include "core/language.h"
#include "features/generals/openers.h"
#include "features/generals/shared/general_sheet.h"
#include "features/generals/shared/head_tile.h"
#include "frame/window_table.h"
#include "ui/blocks/backdrop.h"
#include "ui/blocks/confirm.h"
#include "ui/blocks/tab_set.h"
#include "ui/widgets/hints.h"

namespace generals {
namespace {

// The generals of one tab.
struct Corps {
  bool anyOwned = false;
  std::vector<General> deployed;  // in the order of their places
};

// The order text lists server ids, so with "41,7,12" general 7 gets paixu 1. That number is
// written into the shared general itself, not into a copy.
Corps corpsOf(std::size_t tab) {
  const std::string& order = actions::info().wjpos[tab];
  const std::vector<std::string_view> ids = core::split(order, ',');
  Corps corps;
  for (const General& general : actions::getMe().QVWujiangLis) {
    if (tabOf(*general) != tab) continue;
    corps.anyOwned = true;
    // Clears the place of an earlier call, also for generals that are no longer deployed.
    general->paixu = 0;
    if (general->status != 1 || order.empty()) continue;
    const auto place = std::ranges::find(ids, std::to_string(general->severid));
    // A deployed general missing from the list keeps 0 and sorts level with the first place.
    if (place != ids.end()) general->paixu = static_cast<std::int32_t>(place - ids.begin());
    corps.deployed.push_back(general);
  }
  // Generals with equal places stay in the order of the player's own list.
  std::ranges::stable_sort(corps.deployed, {}, &Record::paixu);
  return corps;
}

// The command tent: the deployed generals of one kind, and one general on the scroll above them.
class QVWujiangWindow final : public ui::GameNewWindow {
 public:
  QVWujiangWindow() { loadUIXml(); }

 private:
  static constexpr std::size_t PLACES = 3;

  void onInitUIComplete() override {
    setTexts({{"title", "Atitle_bujiang"},
              {"btn_shuoming", "qv_ac_895"},
              {"btn_duihuan", "wj_duihuan"},
              {"cunrt_10", "qv_ac_659"},
              {"cunrt_11", "wj_qianghua"}});
    for (std::size_t place = 0; place < PLACES; ++place) {
      tiles_[place] = &ui<ui::BrelPanel>("panel_tiles")->add<QVWJHeadItemWin>();
      tiles_[place]->setX(192 * static_cast<double>(place));
    }
    bindButtons();
    listen();
    rebuild();
  }

  void bindButtons() {
    tabs_.allowed = [this](std::size_t tab) { return mayShow(tab); };
    addListener(tabs_.chosen, [this] {
      // Keeps a deploy reply that comes later from pulling the player away from the tab he chose.
      hasTurned_ = true;
      rebuild();
    });
    addListener(sheet_.slotTapped, [this](std::int32_t slot) { openSlot(slot); });
    onTap("btn_shuoming", [] { core::openWindow("bujiangshuoming"); });
    onTap("btn_duihuan", openExchange);
    onTap("button_98", [this] {
      // The pointer is emptied as the hint goes, so that it does not dangle and rebuild can put up
      // a new one.
      if (hint_) std::exchange(hint_, nullptr)->dispose();
      deployOne(tabs_.current());
    });
    // These three show only while a deployed general is selected.
    onTap("cunrt_10", [this] {
      if (selected_) ui_wj_xz_net(selected_->severid);
    });
    onTap("cunrt_11", [this] {
      if (selected_) core::openPage("qvwjqianghuawin", selected_);
    });
    onTap("cunrt_12", [this] {
      if (selected_) core::openWindow("wujiangchuanchengwin", selected_);
    });
  }

  void listen() {
    const auto rebuildIfDone = [this](const net::Reply& reply) {
      if (reply.ret() == 0) rebuild();
    };
    addListener(UI_WJ_XZ, rebuildIfDone);
    addListener(UI_WJ_LF, rebuildIfDone);
    addListener(UI_WJ_SZ, [this](const net::Reply& reply) {
      const General deployed = generalOf(reply.integer("id"));
      // He is shown, unless the player has turned to somebody else meanwhile.
      if (!hasTurned_) {
        // The tab is marked before rebuild, which takes its generals from the current tab. With
        // the selection cleared, rebuild then settles on the last of them.
        if (deployed) tabs_.mark(tabOf(*deployed));
        selected_ = nullptr;
      }
      rebuild();
    });
    addListener(actions::OPEN_NEW_WJ_POIN_END, [this] { rebuild(); });
    addListener(GET_WUJIANG_END, [this] { rebuild(); });
    addListener(CHANG_SELCET_WJ, [this](const General& general) {
      hasTurned_ = true;
      select(general);
    });
    addListener(CHAKAN_WJ, [this](const General& general) { view(general); });
    const auto redrawGeneral = [this](const General& general) {
      // The event may carry no general, and then there is nothing to redraw.
      if (general) redraw(general->severid);
    };
    const auto redrawNamed = [this](const net::Reply& reply) { redraw(reply.integer("id")); };
    addListener(actions::WJ_HUAN_ZB_END, redrawGeneral);
    addListener(UI_WJ_CHUANCHENG, redrawNamed);
    // These replies may come after the player has returned from the strengthen page.
    addListener(SHOW_GXZ_END, redrawGeneral);
    addListener(UI_WJ_JJ, redrawNamed);
    addListener(UI_WJ_SX, [this](const net::Reply&, std::int32_t id) { redraw(id); });
  }

  // The tent is cut off at the top; the scroll shrinks, and the buttons beside it close ranks.
  void reSetScalingWin() override {
    constexpr double TABS = 112;
    // The strip of 112 at the top keeps its height, and only the space below it shrinks: from 812
    // to 612 the share is 500 / 700, about 0.71.
    const double share = (scalingHeight - TABS) / (scalingoldHeight - TABS);
    ui<ui::BrelPanel>("scalingWin")->setClip(display::Rect{0, 0, 1080, scalingHeight});
    ui("panel_tent")->setY(scalingHeight - scalingoldHeight);
    // On a taller window the scroll stays at full size, while the buttons below use the plain
    // share and spread out.
    const double scale = std::min(1.0, share);
    ui("panel_scroll")->setScale(scale);
    ui("panel_scroll")->setX(540 - 360 * scale);
    // Must follow the lines above, since it reads the scroll's new position.
    if (scale < 0.68) hangBesideTheScroll(scale);
    for (const char* id : {"cunrt_1", "cunrt_2", "cunrt_3", "cunrt_4", "cunrt_11", "cunrt_12"}) {
      // The middle of a button is what moves, not its top edge: at a share of 0.8 a middle at 412
      // goes to 112 + 300 * 0.8 = 352.
      const double half = ui(id)->height() / 2;
      ui(id)->setY(TABS + (ui(id)->y() + half - TABS) * share - half);
    }
  }

  // The name and the stars keep their size where the scroll is too small for them.
  void hangBesideTheScroll(double scale) {
    constexpr double TOP = 150, SLOTS_END = 167;
    const double left = ui("panel_scroll")->x(), middle = (SLOTS_END + left) / 2;
    for (const auto& [id, x] : {std::pair{"panel_name", middle}, {"panel_rank", 1080 - middle}}) {
      ui::BrelPanel& panel = *ui<ui::BrelPanel>(id);
      // Cancels the scale of the scroll, so the panel appears at its full size.
      panel.setScale(1 / scale);
      // Turns a place in the window into one inside the scaled scroll. At scale 0.5 the scroll's
      // left is 360 and the middle 263.5, so a name panel 100 wide goes to (263.5 - 50 - 360) /
      // 0.5 = -293.
      panel.moveTo((x - panel.area().width / 2 - left) / scale,
                   (TOP - ui("panel_scroll")->y()) / scale);
    }
  }

  // The steps depend on their order: the tiles are filled from corps_, and select finds the tile
  // to mark by the general it holds.
  void rebuild() {
    corps_ = {corpsOf(0), corpsOf(1)};
    fillTiles(true);
    const std::vector<General>& deployed = corps_[tabs_.current()].deployed;
    // A selected general who is still deployed stays selected. Otherwise the last one deployed
    // takes his place, or nobody if the tab is empty.
    if (!std::ranges::count(deployed, selected_))
      selected_ = deployed.empty() ? nullptr : deployed.back();
    select(selected_);
    // The check on hint_ keeps repeated rebuilds from stacking up hints.
    if (!selected_ && !hint_) pointAtTheAddButton();
  }

  void fillTiles(bool selectable) {
    const std::size_t tab = tabs_.current();
    const std::vector<General>& deployed = corps_[tab].deployed;
    for (std::size_t place = 0; place < PLACES; ++place)
      tiles_[place]->setData(static_cast<std::int32_t>(place) + 1,
                             place < deployed.size() ? deployed[place] : nullptr, TileMode::wjwin,
                             static_cast<std::int32_t>(tab), selectable);
  }

  // The buttons appear only for a deployed general, whose status is 1. Without a general the
  // scroll is shown as vacant and no tile is marked.
  void select(const General& general) {
    showOnScroll(general, general && general->status == 1);
    for (QVWJHeadItemWin* tile : tiles_)
      if (general && tile->wjData == general) tile->setChoise(true);
  }

  // A general of the deploy list: his gear may be changed, but nothing else.
  void view(const General& general) {
    showOnScroll(general, false);
    // Comes second because showOnScroll may have changed the tab that the tiles are filled from.
    fillTiles(false);
  }

  void showOnScroll(const General& general, bool withButtons) {
    selected_ = general;
    if (general) tabs_.mark(tabOf(*general));
    sheet_.show(general, actions::getMe().packlib_new);
    for (const char* id : {"cunrt_10", "cunrt_11", "cunrt_12"}) ui(id)->setVisible(withButtons);
    if (general) ui<ui::BrelNewButton>("cunrt_10")->actsOn(std::to_string(general->severid));
    ui("image_vacant")->setVisible(!general);
  }

  // The selection stays, whichever general has changed.
  void redraw(std::int32_t changed) {
    if (selected_ && selected_->severid == changed)
      sheet_.show(selected_, actions::getMe().packlib_new);
  }

  void pointAtTheAddButton() {
    hint_ = &ui<ui::BrelNewButton>("button_98")->add<ui::HintEffect>("down");
    hint_->setName("hint");
    hint_->setScale(0.7);
    hint_->moveTo(ui("button_98")->width() / 2, -20);
  }

  void deployOne(std::size_t tab) {
    // From here on, the reply to a deployment may move the selection, until the player turns to
    // another general.
    hasTurned_ = false;
    openDeployList(tab);
  }

  // A tab with nobody to show stays shut, and a question leads to what would fill it.
  bool mayShow(std::size_t tab) {
    // Indexed by tab, with vice generals first and advisors second.
    constexpr struct {
      const char *title, *noneOwned, *noneDeployed;
    } KEYS[] = {{"qv_ac_243", "qv_ac_244", "wj_shangzhentishi1"},
                {"qv_ac_245", "qv_ac_246", "wj_shangzhentishi2"}};
    if (!corps_[tab].deployed.empty()) return true;
    const bool owned = corps_[tab].anyOwned;
    // The answer leads to the deploy list if he owns generals of this kind, and to the exchange if
    // not. The lambda holds copies of owned and tab, as they stood when the question was put.
    ui::confirm(*this, {.titleKey = KEYS[tab].title,
                        .text = core::Language::getstr(owned ? KEYS[tab].noneDeployed
                                                             : KEYS[tab].noneOwned),
                        .send = [this, owned, tab] { owned ? deployOne(tab) : openExchange(); }});
    return false;
  }

  void openSlot(std::int32_t slot) const {
    if (!selected_) return;
    // Whether the slot holds a piece decides which of the two windows opens, and the piece travels
    // with the request.
    const GearSlot request{selected_->severid, slot, sheet_.pieceIn(slot)};
    core::openWindow(request.packdata ? "qvwjzbwearwinhas" : "qvwjzbwear", request);
  }

  ui::Backdrop tent_{*this, "panel_tent", "generals_tent", "jpg"};
  ui::Backdrop scroll_{*this, "panel_silk", "generals_scroll", "png"};
  ui::TabSet tabs_{*this, "tabs", {"wj_fujiang", "wj_junshi"}};
  GeneralSheet sheet_{*this};
  // Indexed by tab, like the order texts in wjpos.
  std::array<Corps, 2> corps_;
  std::array<QVWJHeadItemWin*, PLACES> tiles_{};
  // Null when nobody is on the scroll, so each use has to check it.
  General selected_;
  bool hasTurned_ = false;  // to another general, since he last wanted to deploy one
  ui::HintEffect* hint_ = nullptr;
};

using namespace frame::steps;
const frame::Windows rosterRows{[](frame::WindowTable& table) {
  table.page<QVWujiangWindow>("qvwujiangwin").once(add).then(name, show, add);
}};

}  // namespace
}  // namespace generals
