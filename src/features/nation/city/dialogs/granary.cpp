// The granary with its records of aid, and the dialog that enlarges it.

#include <algorithm>

#include "actions/steps.h"
#include "core/language.h"
#include "features/nation/city/commands.h"
#include "features/nation/tall_dialog.h"
#include "frame/window_table.h"
#include "ui/blocks/hidden_until.h"
#include "ui/blocks/needs.h"
#include "ui/blocks/row_list.h"
#include "ui/item_window.h"

namespace nation {
namespace {

// The markup goes in as it is. Text that a player can choose, such as a name, must be escaped by
// the caller first, or its characters would be read as tags.
std::string tinted(const std::string& colour, const std::string& markup) {
  return "<font color='" + colour + "'>" + markup + "</font>";
}

struct AidLine {
  std::string markup;
  bool heading = false;
};

AidLine headingOf(std::string_view key) {
  return {tinted("#ffff00", core::Language::getstr(key)), true};
}

// The records "name,kind,time", with a heading wherever their age in days changes.
std::vector<AidLine> aidLines(const platform::Json& records, double now) {
  constexpr std::string_view AGES[] = {"qv_yzlcqyt", "qv_yzlcqlt", "qv_yzlcqst", "qv_yzlcqstj"};
  std::vector<AidLine> lines{headingOf("qv_yzlcxmljl")};
  if (records.empty()) lines.push_back({tinted("#ffffff", core::Language::getstr("qv_ty_no_aid"))});
  // Starts out empty and so differs from all the ages, which gives the first dated record its
  // heading.
  std::string_view heading;
  for (const platform::Json& record : records) {
    std::vector<std::string> fields = core::splitToKeep(core::toText(record), ',');
    // A record that lacks one of its three fields is skipped, since the lines below read up to
    // fields[2].
    if (fields.size() < 3) continue;
    const double time = core::toReal(fields[2]);
    // A time later than the server's present has no age. Such a record gets no heading of its own
    // and stays under the one before it.
    if (now >= time) {
      // Ages count spans of 86400 seconds, not calendar days. A record 200000 seconds old is 2
      // days old and takes the third heading; from 3 days on, all share the last one.
      const std::string_view age = AGES[std::min(core::toInteger((now - time) / 86400), 3)];
      // The exchange stores the new age and returns the former one, so a heading is added only on
      // a change. The records are not sorted here: if their ages alternated, headings would
      // repeat.
      if (std::exchange(heading, age) != age) lines.push_back(headingOf(age));
    }
    const char* kind = core::toInteger(fields[1]) == 1 ? "qv_yzlcjeji" : "qv_yzlcqingnang";
    lines.push_back({tinted("#ffffff", core::getTyTimeFromDate(time)) +
                     tinted("#00ff00", core::escapeMarkup(fields[0])) +
                     tinted("#ff8000", core::Language::getstr(kind))});
  }
  return lines;
}

class GranaryLine final : public ui::GameItemWindow {
 public:
  GranaryLine() { loadUIXml(); }
  void setData(const AidLine& line) {
    // Font and rule are set for both sorts of line, so a row that showed a heading before can take
    // a plain record.
    ui<display::Text>("line")->setFont(line.heading ? "title" : core::getGameFont());
    ui<display::Text>("line")->setMarkup(line.markup);
    ui("rule")->setVisible(line.heading);
  }
};

class QVTyliangcangWin final : public TallDialog {
 public:
  QVTyliangcangWin() : TallDialog("Atitle_liangcang") { loadUIXml(); }

  // The busy cover rises at each opening, so each opening asks.
  void ask() {
    ui::hiddenUntil(*this, {.ask = ui_s_ty_lc_open_net, .givesUp = true, .toastKey = "qv_ac_100"});
  }

 private:
  void onInitUIComplete() override {
    setTexts({{"button_kuozhan", "qv_lingqu"}, {"textarea_52", "qv_liangcangts"}});
    auto& picture =
        ui<ui::BrelPanel>("rootWin1")->add<display::Image>(ui::picture("bigset", "qvtyLiancang"));
    picture.setName("granary");
    picture.moveTo(246, 70);
    // The capacity is read at the tap, not when the listener is added, so the dialog opens with
    // the latest figure.
    onTap(picture, [this] { core::openWindow("qvtylckrwin", capacity_); });
    onTap("button_kuozhan", [this] { collect(); });

    addListener(UI_S_TY_LC_OPEN, [this](const net::Reply& reply) { take(reply); });
    // Collecting asks for the whole stock, so success shows it as 0 without reading the reply. The
    // capacity stays as it was.
    addListener(UI_S_TY_LC_GET, [this] { showStock(0, capacity_); });
    addListener(TY_LC_UP_END, [this](std::int32_t capacity) { showStock(held_, capacity); });
  }

  // A failed reply leaves the figures and records on show as they were.
  void take(const net::Reply& reply) {
    if (reply.ret() != 0) return;
    std::vector<std::string> granary = core::splitToKeep(reply.text("granary"), ',');
    // Guarantees two fields, so that a short or missing "granary" text can't make the reads below
    // run past the end.
    granary.resize(2);
    showStock(core::toInteger(granary[0]), core::toInteger(granary[1]));
    // The amount collected today comes under either of two names; "lingquNum" wins if it is there.
    collectedToday_ = reply.integer(reply.has("lingquNum") ? "lingquNum" : "lqNum");
    lines_.show(aidLines(reply.json("sendi"), reply.real("curdate")));
  }

  void showStock(std::int32_t held, std::int32_t capacity) {
    held_ = held;
    capacity_ = capacity;
    write("text_curHas", std::to_string(held) + "/" + std::to_string(capacity));
  }

  // Asks for all that is held, after two checks: an empty granary and a used-up day each get their
  // own message. The limit is compared with what has been collected already, so at 749999 a
  // request still goes out, and at 750000 none does.
  void collect() const {
    constexpr std::int32_t MOST_A_DAY = 750000;
    if (held_ <= 0)
      core::alertWindowTitle("", core::Language::getstr("qv_liangcangts"));
    else if (collectedToday_ >= MOST_A_DAY)
      core::alertWindowTitle("", core::Language::getstr("qv_ac_235"));
    else
      ui_s_ty_lc_get_net(held_);
  }

  std::int32_t held_ = 0, capacity_ = 0, collectedToday_ = 0;
  ui::RowList<GranaryLine, AidLine> lines_{*this, "records"};
};

class QVTyLangCangKRWin final : public ui::TitledDialog {
 public:
  QVTyLangCangKRWin() : TitledDialog("Atitle_sjliangcang") { loadUIXml(); }

  // Turns the capacity into a step on the ladder. 200000 is step 2: the next capacity is 250000
  // and the price 400. A capacity that isn't on the ladder is treated as the first step. The top
  // step has no successor, so it shows "-" and hides the price.
  void setData(std::int32_t capacity) {
    const auto found = std::ranges::find(CAPACITIES, capacity);
    step_ = found == std::end(CAPACITIES) ? 0 : found - std::begin(CAPACITIES);
    write("text_curzhenqi", std::to_string(CAPACITIES[step_]));
    write("text_nextzhenqi", atTop() ? "-" : std::to_string(CAPACITIES[step_ + 1]));
    ui("panel_cost")->setVisible(!atTop());
    if (!atTop()) write("text_needmony", std::to_string(COSTS[step_]));
    ui<ui::BrelNewButton>("btn_cuilian")->actsOn(std::to_string(step_));
  }

 private:
  static constexpr std::int32_t CAPACITIES[] = {100000, 150000, 200000, 250000, 300000,
                                                350000, 400000, 450000, 500000};
  // COSTS[i] is the price of going from CAPACITIES[i] to the next one. There must therefore be
  // exactly one price fewer than capacities, 8 for 9, and atTop() relies on that too.
  static constexpr std::int32_t COSTS[] = {200, 300, 400, 500, 600, 800, 1000, 1500};

  void onInitUIComplete() override {
    setTexts({{"textarea_8", "qv_dqrongliang"},
              {"textarea_9", "qv_xjliangcang"},
              {"btn_cuilian", "qv_kuorong"}});
    onTap("btn_cuilian", [this] { enlarge(); });
    // The dialog can be open when the new capacity arrives, so it moves to the new step at once.
    addListener(TY_LC_UP_END, [this](std::int32_t capacity) { setData(capacity); });
  }

  bool atTop() const { return step_ == std::ssize(COSTS); }

  void enlarge() {
    // This check must come first: at the top, step_ is 8 and COSTS[8] would lie past the end.
    if (!ui::met({ui::need(!atTop(), "qv_yidaoshangxian")})) return;
    // Gold that only equals the price is not enough here.
    if (!ui::met({ui::need(actions::info().money > COSTS[step_], "qv_ty_tsybbz")})) return;
    ui_s_ty_lc_up_net();
    hide();
  }

  std::ptrdiff_t step_ = 0;
};

using namespace frame::steps;
const frame::Windows granaryRows{[](frame::WindowTable& table) {
  // Takes the place of setData: whatever the opener passes is ignored, as the contents come from
  // the server's reply.
  const auto hiddenAndAsking =
      step("hidden", [](QVTyliangcangWin& granary, const auto&) { granary.ask(); });
  table.reuse<QVTyliangcangWin>("qvtyliangcangtwin").once(add).then(busy, hiddenAndAsking, name);
  table.reuse<QVTyLangCangKRWin>("qvtylckrwin").once(add).then(name, setData, show);
}};

}  // namespace
}  // namespace nation
