/*
 * Lists the past tournaments of the corps and shows the record of a chosen one on a card. The list
 * window asks for the history itself, and the reply's rows become Appearances, which fill the row
 * windows. The record's text already came with the list, so the card is opened with it and needs
 * no request.
 */
#include "core/events.h"
#include "core/formatting.h"
#include "features/corps/commands.h"
#include "frame/window_table.h"
#include "ui/blocks/row_list.h"
#include "ui/blocks/titled_dialog.h"
#include "ui/blocks/unfolding.h"
#include "ui/item_window.h"

namespace corps {
namespace {

struct Appearance {  // one tournament of the corps
  std::string members, stage, record;
  double time = 0;
};

// A row is an array that holds the members, the stage, the record and the time, in this order.
// Shorter rows and other values are dropped, because the reads below need four places; further
// places are ignored.
std::vector<Appearance> appearancesOf(const platform::Json& list) {
  std::vector<Appearance> appearances;
  for (const platform::Json& row : list)
    if (row.is_array() && row.size() >= 4)
      appearances.push_back(
          {core::toText(row[0]), core::toText(row[1]), core::toText(row[2]), core::toReal(row[3])});
  return appearances;
}

// Just "1" and "2" have texts of their own; any other stage, an empty one included, gets the
// third.
const char* stageKey(const std::string& stage) {
  if (stage == "1") return "qv_ac_866";
  return stage == "2" ? "qv_ac_867" : "qv_ac_865";
}

class QVyanwutanglishizhanjiitem final : public ui::GameItemWindow {
 public:
  QVyanwutanglishizhanjiitem() { loadUIXml(); }

  void setData(const Appearance& appearance) {
    write("time_text", core::getDayFromDate(appearance.time));
    write("members_text", appearance.members);
    setTexts({{"stage_text", stageKey(appearance.stage)}, {"btn_see", "qv_zz_ywtlszjitem_see"}});
    // The record is captured by value, since the appearance is a reference that needn't outlive
    // this call.
    onTap("btn_see",
          [record = appearance.record] { core::openWindow("chakanlishizhanji", record); });
  }
};

class QVzzlishizhanjiwin final : public ui::TitledDialog {
 public:
  // loadUIXml() stands in the constructor's body, so list_ is already built when the window's
  // set-up uses it.
  QVzzlishizhanjiwin() : TitledDialog("Atitle_lishizhanji", "closebtn") { loadUIXml(); }

 private:
  void onInitUIComplete() override {
    setTexts({{"textarea_10", "qv_zz_ywtlszj_time"},
              {"textarea_11", "qv_zz_ywtlszj_member"},
              {"textarea_13", "qv_zz_ywtlszj_result"},
              {"textarea_14", "qv_zz_ywtlszj_details"}});
    addListener(CORPS_HISTORY,
                [this](const net::Reply& reply) { list_.show(appearancesOf(reply.json("ls"))); });
    // Asked for last, when the listener stands, so that the reply finds it.
    onZZ_s_corps_hismsgFn();
  }

  ui::RowList<QVyanwutanglishizhanjiitem, Appearance> list_{
      *this, "pan_zhanji", "corps_no_history", {.stripes = {"AframeBox22", "AframeBox21"}}};
};

class QVzzchakanlishizhanji final : public ui::GameNewWindow {
 public:
  QVzzchakanlishizhanji() { loadUIXml(); }

  void setData(const std::string& record) {
    write("text_info", record);
    // The text is written before the card starts to unfold, so it is there from the beginning.
    card_.start();
  }

 private:
  void onInitUIComplete() override {
    setTexts({{"text_tilet", "qv_zz_ywtlszj_date"}, {"text_colse", "qv_zz_ywtlszj_closeagain"}});
  }

  ui::Unfolding card_{*this, "card", 180};
};

using namespace frame::steps;
const frame::Windows historyRows{[](frame::WindowTable& table) {
  // This window gets no data step because it fetches its own; the card below is filled before it
  // is added.
  table.recreate<QVzzlishizhanjiwin>("lishizhanji").then(name, add, show);
  table.recreate<QVzzchakanlishizhanji>("chakanlishizhanji").then(setData, add, name);
}};

}  // namespace
}  // namespace corps
