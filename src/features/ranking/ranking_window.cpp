/*
 * Shows four rankings as tabs of one window. `setData` and the taps on tabs pass through the same
 * consent check before a tab opens. `TopLists` then draws the list it has kept or asks for it
 * through `askForList`, and the answer returns as `RANK_INIT_LIST`, whose type is matched to a
 * tab. The chosen tab decides the headings, the kind of row and the notice for an empty list, so
 * it must be marked before anything is drawn.
 */
#include "actions/steps.h"
#include "core/language.h"
#include "core/public_data.h"
#include "features/guild_war/commands.h"
#include "features/ranking/commands.h"
#include "features/ranking/shared/rank_row.h"
#include "features/ranking/shared/top_lists.h"
#include "frame/window_table.h"
#include "ui/blocks/confirm.h"
#include "ui/blocks/row_list.h"
#include "ui/blocks/titled_dialog.h"

namespace ranking {
namespace {

using core::Language;

// The values index `TAB_LISTS` and follow the order of the labels in `tabs_`, so all three must
// change together. `GUILDS` must stay last, as it bounds the checks and loops below.
enum Tab : std::size_t { POWER, WEALTH, LEVEL, GUILDS };

struct TabList {
  std::int32_t type;  // the type in its command and its event
  Kind kind;
  const char* valueKey;
};
constexpr TabList TAB_LISTS[] = {{3, Kind::Power, "qv_ac_800"},
                                 {2, Kind::Wealth, "qv_ac_218"},
                                 {1, Kind::Level, "qv_ac_219"},
                                 {4, Kind::GuildText, "qv_ac_222"}};

// One channel wants the player asked before he stands in a ranking.
bool channelAsksForConsent() {
  return core::PublicData::getInstance().Loginplatform == "anysdk";
}

void askForList(std::size_t tab) {
  if (tab == GUILDS)
    guild_war::rank_paihang();
  else
    rank_list(TAB_LISTS[tab].type);
}

// The first twenty players by power, wealth and level, and the first twenty guilds.
class QVRankingWindowEx final : public ui::TitledDialog {
 public:
  QVRankingWindowEx() : TitledDialog("Atitle_ranking") { loadUIXml(); }

  void setData(std::int32_t wanted) {
    // Anything outside 0 to 3 opens the power tab. The range is checked while the number is still
    // signed.
    const std::size_t tab = wanted >= 0 && wanted <= std::int32_t{GUILDS} ? wanted : 0;
    // Without consent the tab stays as it was; `consent` opens the wanted one if the player
    // agrees.
    if (!hasConsent(tab)) return;
    tabs_.mark(tab);
    showTab();
  }

 private:
  void onInitUIComplete() override {
    writeHeadings();
    tabs_.allowed = [this](std::size_t tab) { return hasConsent(tab); };
    addListener(tabs_.chosen, [this] { showTab(); });
    addListener(RANK_GUOJIA_SELSCT, [this] { setData(GUILDS); });
    addListener(RANK_INIT_LIST, [this](const RankList& came) {
      // Translates the type into a tab: type 2 goes to `WEALTH`, which is 1. The list is handed
      // over even when another tab is open.
      for (std::size_t tab = POWER; tab <= GUILDS; ++tab)
        if (TAB_LISTS[tab].type == came.type) lists_.take(tab, came.list);
    });
  }

  void showTab(TopLists::Cover cover = TopLists::Cover::None) {
    writeHeadings();
    lists_.open(cover);
  }

  void writeHeadings() {
    const std::size_t tab = tabs_.current();
    const bool plainPower = tab == POWER && channelAsksForConsent();
    setTexts({{"textarea_1", tab == GUILDS ? "qv_ac_220" : "qv_ac_807"},
              {"textarea_2", tab == GUILDS ? "qv_ac_221" : "qv_jiaose"},
              {"textarea_3", plainPower ? "qv_ac_132" : TAB_LISTS[tab].valueKey},
              {"textarea_4", "qv_ac_223"}});
  }

  void clear() {
    // Removes the notice first, so that a list still on its way isn't announced as empty.
    rows_.whenEmpty("");
    rows_.show({});
  }

  void draw(const platform::Json& list) {
    rows_.whenEmpty(tabs_.current() == GUILDS ? "qv_ac_224" : "qv_ac_217");
    rows_.show(ranked(list, TAB_LISTS[tabs_.current()].kind));
    // The rows are shared by the tabs, so a new list must not start where the last one was
    // scrolled to.
    rows_.scrollTo(0);
  }

  // Where the consent is lacking, this asks for it.
  bool hasConsent(std::size_t tab) {
    // Only wealth and level can lack consent. A flag of 0 means not agreed, and `uploadranking`
    // sets it to 1 after the server's reply.
    const bool lacking = (tab == WEALTH && actions::info().order_coin == 0) ||
                         (tab == LEVEL && actions::info().order_level == 0);
    if (!lacking || !channelAsksForConsent()) return true;
    ui::confirm(*this, {.titleKey = "qv_ac_136",
                        .text = Language::getstr(tab == WEALTH ? "qv_ac_215" : "qv_ac_216"),
                        .send = [this, tab] { consent(tab); },
                        .cancel = [this] { hide(); }});
    return false;
  }

  void consent(std::size_t tab) {
    // Marked by hand, because the check had held the tab back, and `showTab` works on the current
    // one.
    tabs_.mark(tab);
    // These numbers aren't the types of the lists: here 1 is wealth and 2 is level, the reverse of
    // `RankList`.
    uploadranking(tab == WEALTH ? 1 : 2);
    showTab(TopLists::Cover::UntilAnswered);
  }

  ui::TabSet tabs_{*this, "tabs", {"qv_zhandouli", "qv_ac_218", "qv_ac_219", "qv_ac_221"}};
  ui::RowList<IconQVpaihangitem, Ranked> rows_{*this, "container", "", {.gap = 6}};
  // Declared after `tabs_`, to which it keeps a reference.
  TopLists lists_{*this,
                  tabs_,
                  {.ask = askForList,
                   .draw = [this](const platform::Json& list) { draw(list); },
                   .clear = [this] { clear(); }},
                  TopLists::Cover::None};
};

using namespace frame::steps;
const frame::Windows rankingRows{[](frame::WindowTable& table) {
  table.reuse<QVRankingWindowEx>("paihangwin").once(add).then(name, setData, show);
}};

}  // namespace
}  // namespace ranking
