/*
 * Lets the player choose which mates and hires fight beside him and sends the choice through
 * team_sz. The dialog copies both groups from the team store into its own records, ticked where
 * the store has them deployed. Rows get pointers to these records and write their ticks straight
 * into them, so deploy reads the records and never asks the rows. A separate prompt just sends an
 * event and leaves the acting to its listeners.
 */
#include "actions/steps.h"
#include "core/language.h"
#include "features/team/commands.h"
#include "frame/window_table.h"
#include "model/team.h"
#include "ui/blocks/face_button.h"
#include "ui/blocks/row_list.h"
#include "ui/blocks/tick_box.h"
#include "ui/blocks/titled_dialog.h"
#include "ui/item_window.h"

namespace team {
namespace {

// Pairs a copy of a stored record with the player's tick. Ticking changes nothing in the store;
// that waits for the reply to team_sz.
struct Companion {
  core::Fields record;
  bool is_select = false;
};

class Iconshangzhenitem final : public ui::GameItemWindow {
 public:
  Iconshangzhenitem() { loadUIXml(); }

  // The tick is written into the dialog's record, because the list reuses its rows.
  void setData(Companion* companion) {
    // Set before the tick is drawn below: if that raises `changed`, the listener must write into
    // this record and not into the one shown before.
    companion_ = companion;
    const core::Fields& record = companion->record;
    face_->show({.face = record.integer("headurl"),
                 .level = record.integer("level"),
                 .nation = record.integer("zheny")});
    write("name_text", record.text("username"));
    write("power_text", core::Language::getstr("qv_ac_132") + ":" + record.text("zdl"));
    tick_.ticked(companion->is_select);
  }

 private:
  void onInitUIComplete() override {
    face_ = &ui::addFace(*this, "face");
    // Reads companion_ at the time of the change, so the one listener serves whatever record the
    // row holds then.
    addListener(tick_.changed, [this](bool ticked) { companion_->is_select = ticked; });
  }

  Companion* companion_ = nullptr;
  ui::FaceButton* face_ = nullptr;
  ui::TickBox tick_{*this, "btn_tick"};
};

// Chooses who fights beside the player.
class Qvzuduishangzhen final : public ui::TitledDialog {
 public:
  Qvzuduishangzhen() : TitledDialog("Atitle_shzhenqueren") { loadUIXml(); }

 private:
  using List = ui::RowList<Iconshangzhenitem, Companion*>;

  void onInitUIComplete() override {
    setTexts({{"title_info_text", "zd_yitongguaji"},
              {"chengyuan_static_text", "zd_duiwuchengyuan"},
              {"guyong_static_text", "zd_guyongchengyuan"},
              {"guyong_info_text", "zd_lingchenguyuan"},
              {"queren_btn", "text_ok"}});
    onTap("queren_btn", [this] { deploy(); });

    const model::TeamLibQV& store = model::TeamLibQV::getInstance();
    // list1 has the player in it too, and he isn't his own companion, so he is left out by sid.
    for (const core::Fields& record : store.list1)
      if (record.text("sid") != actions::info().sid)
        mates_.push_back({record, store.isshangzhen(record.integer("sid"))});
    for (const core::Fields& record : store.list2)
      hires_.push_back({record, store.isshangzhen(record.integer("sid"))});
    // Both vectors must be complete by now. The lists hold pointers into them, and a later
    // push_back could move the records and leave those pointers dangling.
    fill(mateList_, mates_);
    fill(hireList_, hires_);
  }

  static void fill(List& list, std::vector<Companion>& companions) {
    std::vector<Companion*> rows;
    for (Companion& companion : companions) rows.push_back(&companion);
    list.show(std::move(rows));
  }

  // A mate keeps his place even if he stays behind; the chosen hires move up.
  void deploy() {
    // With mates 1001 and 1002 and hires 2001 and 2002, of whom 1002 and 2002 are ticked, this
    // gives "0","1002" and "2002", and "0,1002,2002,0" is sent.
    std::vector<std::string> mates, hires;
    for (const Companion& mate : mates_)
      mates.push_back(mate.is_select ? mate.record.text("sid") : "0");
    for (const Companion& hire : hires_)
      if (hire.is_select) hires.push_back(hire.record.text("sid"));
    // Position alone tells mates from hires, so the mates' part needs its zeros even if nobody in
    // it is chosen.
    team_sz(asPlaces(mates) + "," + asPlaces(hires));
    hide();
  }

  static std::string asPlaces(std::vector<std::string> ids) {
    constexpr std::size_t PLACES = 2;
    // One id "2002" becomes "2002,0" and an empty list "0,0". The padding also makes front() below
    // valid for an empty list.
    if (ids.size() < PLACES) ids.resize(PLACES, "0");
    std::string text = ids.front();
    for (std::size_t place = 1; place < ids.size(); ++place) text += "," + ids[place];
    return text;
  }

  // Declared before the lists, so that they are destroyed after them and the rows' pointers stay
  // valid to the end.
  std::vector<Companion> mates_, hires_;
  List mateList_{*this, "zudui_shangzhen_bg", "zd_no_mates"};
  List hireList_{*this, "container", "zd_no_hires"};
};

// The first is sent for OK and the second for cancel. Both constants are visible only in this
// file.
constexpr core::ViewEvent<> ZUDUI_CLOSE{"zuduiclose"}, ZUDUI_CLOSE_ONLY{"zuduicloseonly"};

// Asks whether a line-up is to be saved, and tells the answer by an event.
class QvzuduiAlert final : public ui::TitledDialog {
 public:
  QvzuduiAlert() : TitledDialog("qv_ac_140") { loadUIXml(); }

 private:
  void onInitUIComplete() override {
    setTexts({{"textarea_9", "zd_baocuntishi"},
              {"btn_queren", "text_ok"},
              {"btn_quxiao", "text_cancel"}});
    onTap("btn_queren", [this] { answer(ZUDUI_CLOSE); });
    onTap("btn_quxiao", [this] { answer(ZUDUI_CLOSE_ONLY); });
  }

  void answer(const core::ViewEvent<>& event) {
    core::send(event);
    hide();
  }
};

using namespace frame::steps;
const frame::Windows deploymentRows{[](frame::WindowTable& table) {
  table.reuse<Qvzuduishangzhen>("zuduishangzhen").once(add).then(name, show);
  table.recreate<QvzuduiAlert>("zuduiAlert").then(add, name, show);
}};

}  // namespace
}  // namespace team
