/*
 * Holds three arena dialogs: buying an attempt, the log of challenges, and the weekly silver of
 * the team ladder. The first two receive their data through setData before they are shown, so
 * setData must overwrite whatever an earlier opening left behind. The third depends on no data and
 * fills its rows once, when its layout is ready.
 */
#include <algorithm>

#include "core/language.h"
#include "features/arena/attempts.h"
#include "features/arena/shared/rivals.h"
#include "frame/window_table.h"
#include "ui/blocks/row_list.h"
#include "ui/blocks/titled_dialog.h"

namespace arena {
namespace {

using core::Language;

// Asks before gold is spent on one more attempt.
class QvjingjicishuAlert final : public ui::TitledDialog {
 public:
  QvjingjicishuAlert() : TitledDialog("Atitle_tishi") { loadUIXml(); }

  void setData(std::int32_t ladder) {
    // The number is cast unchecked, so whoever opens the dialog must pass a Ladder value, as
    // Attempts::offerOneMore does.
    ladder_ = static_cast<Ladder>(ladder);
    showPrice();
  }

 private:
  void onInitUIComplete() override {
    setTexts({{"btn_queding", "qv_queding"}, {"btn_quxiao", "qv_quxiao"}});
    onTap("btn_queding", [this] { buy(); });
    onTap("btn_quxiao", [this] { hide(); });
    // The price follows from the attempts bought so far, which replies can change: after the first
    // purchase it goes from 10 to 30.
    afterReplies([this] { showPrice(); });
  }

  void showPrice() {
    const std::string words = Language::getstr("qv_ac_963", {{"num", Attempts(ladder_).price()}});
    write("text_info", words);
    ui<ui::BrelNewButton>("btn_queding")->actsOn(words);
  }

  void buy() {  // the server decides whether he can pay
    // The dialog closes without waiting for the answer. The ladder's page learns of a purchase
    // through the event that rodeo_tzbuy sends.
    rodeo_tzbuy(ladder_);
    hide();
  }

  Ladder ladder_ = PERSONAL;
};

class IconQvrizhiitem final : public ui::GameItemWindow {
 public:
  IconQvrizhiitem() { loadUIXml(); }

  void setData(const core::Fields& entry) {
    // A result of 1 gives the first text in green; other values give the second in red.
    const bool held = entry.integer("jieguo") == 1;
    write("text_time", core::getDayFromDate(entry.real("tztime")));
    write("text_event", Language::getstr("jingji_challenged", {{"name", entry.text("tzname")}}));
    write("text_result", Language::getstr(held ? "qv_ac_813" : "qv_ac_814"));
    ui<ui::BrelNewText>("text_result")->inColor(held ? 0x1F6135 : 0xA01E16);
  }
};

// The latest challenges that others have made against the player.
class QvjingjirizhiAlert final : public ui::TitledDialog {
 public:
  QvjingjirizhiAlert() : TitledDialog("Atitle_tiaozhantizhi") { loadUIXml(); }

  void setData(const ChallengeLog& log) {
    constexpr std::size_t MOST_ROWS = 20;
    std::vector<core::Fields> entries = log.entries;
    // Keeps the first 20 in the reply's order. Without min, resize would pad a log of 3 entries
    // with 17 blank rows.
    entries.resize(std::min(entries.size(), MOST_ROWS));
    // Set before show() so that it already holds for these rows. A refused log gets no words,
    // since "no challenges" might be untrue.
    rows_.whenEmpty(log.refused ? "" : "jingji_no_challenges");
    rows_.show(std::move(entries));
  }

 private:
  void onInitUIComplete() override {
    setTexts({{"textarea_49", "qv_ac_1162"},
              {"textarea_52", "qv_ac_1163"},
              {"textarea_53", "qv_ac_1164"}});
  }

  ui::RowList<IconQvrizhiitem, core::Fields> rows_{*this, "container", "", {.gap = 6}};
};

struct Iconqvjingjijiangli final : BracketRow {
  Iconqvjingjijiangli() {}
};

// The silver that each place of the team ladder earns in a week.
class QvbiwujiangliAlert final : public ui::TitledDialog {
 public:
  QvbiwujiangliAlert() : TitledDialog("jingji_jianglishuoming") { loadUIXml(); }

 private:
  void onInitUIComplete() override {
    // The position in the table is the bracket's index. BRACKETS must stay in step with it: too
    // many values don't compile, but missing ones would silently become 0.
    constexpr double SILVER[BracketRow::BRACKETS] = {1'000'000, 700'000, 450'000, 390'000,
                                                     300'000,   240'000, 150'000, 90'000,
                                                     60'000,    30'000,  15'000};
    setTexts({{"text_note", "jingji_weekly_note"},
              {"text_place", "qv_ac_807"},
              {"text_reward", "qv_ac_809"}});
    std::vector<BracketRow::Bracket> brackets;
    // The size before each push is the index of the new bracket, so 1'000'000 goes with 0 and
    // 700'000 with 1.
    for (const double silver : SILVER)
      brackets.push_back({brackets.size(), Language::getstr("qv_ac_531") + times(silver)});
    rows_.show(std::move(brackets));
  }

  ui::RowList<Iconqvjingjijiangli, BracketRow::Bracket> rows_{*this, "container", "", {.gap = 4}};
};

using namespace frame::steps;
// Other code opens the dialogs by these names: offerOneMore uses the first with a ladder's number,
// openChallengeLog the second with a ChallengeLog.
const frame::Windows arenaDialogRows{[](frame::WindowTable& table) {
  table.reuse<QvjingjicishuAlert>("qvjingjicishuwin").once(add).then(name, setData, show);
  table.reuse<QvjingjirizhiAlert>("qvjingjirizhiwin").once(add).then(name, setData, show);
  table.reuse<QvbiwujiangliAlert>("biwujiangliAlert").once(add).then(name, show);
}};

}  // namespace
}  // namespace arena
