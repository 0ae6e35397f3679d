/*
 * Shows the friend applications that the player has sent or received, and lets him accept or
 * refuse those that wait for him. The window asks for the entries while it is built, keeps them as
 * Application values and hands them to the row list, whose rows take their wording, date and
 * height from those values. A tap on accept or refuse travels back to the window as a row index
 * and a status; `answer` then sends the command and redraws. Each redraw also announces whether an
 * application still waits.
 */
#include <algorithm>

#include "actions/steps.h"
#include "core/language.h"
#include "features/friends/commands.h"
#include "frame/window_table.h"
#include "ui/blocks/needs.h"
#include "ui/blocks/row_list.h"
#include "ui/blocks/titled_dialog.h"
#include "ui/item_window.h"

namespace friends {
namespace {

using core::Language;

struct Application {
  core::Fields entry;
  bool answered = false;  // answered since the window opened: its words stay as they were

  bool isHisOwn() const { return entry.text("fsid") == actions::info().sid; }
  // An entry that names the player as both sender and receiver counts as his own, so it never gets
  // the buttons.
  bool isToHim() const { return !isHisOwn() && entry.text("tsid") == actions::info().sid; }
  bool is(ApplicationStatus status) const { return entry.integer("status") == status; }
  bool awaitsHisAnswer() const { return isToHim() && !answered && !is(ACCEPTED) && !is(REFUSED); }

  std::string words() const {
    if (isHisOwn()) {
      const std::string receiver = entry.text("tname");
      if (!is(ACCEPTED) && !is(REFUSED)) return Language::getstr("qv_ac_788", {{"name", receiver}});
      return "【" + receiver + "】" + Language::getstr(is(ACCEPTED) ? "qv_ac_786" : "qv_ac_787");
    }
    if (!isToHim()) return "";
    const char* key = is(ACCEPTED) ? "qv_ac_789" : is(REFUSED) ? "qv_ac_790" : "qv_ac_791";
    return Language::getstr(key, {{"name", entry.text("fname")}});
  }

  // Uses the entry's own time if it has one, else the device's day read as one number: 20250307
  // gives 2025, 3 and 7, without leading zeros.
  std::string date() const {
    if (!entry.text("time").empty()) return entry.text("time");
    const std::int32_t today = core::toInteger(model::deviceDay());
    return std::to_string(today / 10000) + Language::getstr("qv_ac_792") +
           std::to_string(today / 100 % 100) + Language::getstr("qv_ac_793") +
           std::to_string(today % 100) + Language::getstr("qv_ac_794");
  }
};

class Iconfritem final : public ui::GameItemWindow {
 public:
  Iconfritem() { loadUIXml(); }

  platform::Signal<std::size_t, ApplicationStatus> decided;  // tells the row's index

  static double heightOf(const Application& application) {
    return application.awaitsHisAnswer() ? 240 : application.answered ? 180 : 195;
  }

  void setData(const Application& application, std::size_t index) {
    applicant_ = application.entry.text("fsid");
    index_ = index;
    write("date_text", application.date());
    write("message_text", application.words());
    ui("buttons")->setVisible(application.awaitsHisAnswer());
    ui("accepted")->setVisible(application.is(ACCEPTED));
    ui("refused")->setVisible(application.is(REFUSED));
    ui::BrelPanel& card = *ui<ui::BrelPanel>("card");
    card.setHeight(heightOf(application));
    card.refurbishSize();
    // With buttons the lines start at the top. Without them a block of 150 is centred, so a height
    // of 195 gives 22.5 and one of 180 gives 15.
    ui("lines")->setY(application.awaitsHisAnswer() ? 0 : (heightOf(application) - 150) / 2);
  }

 private:
  void onInitUIComplete() override {
    setTexts({{"btn_view", "qv_ac_795"}, {"btn_accept", "qv_ac_796"}, {"btn_refuse", "qv_ac_797"}});
    onTap("btn_view", [this] { friend_playerinfo(applicant_); });
    onTap("btn_accept", [this] { decided(index_, ACCEPTED); });
    onTap("btn_refuse", [this] { decided(index_, REFUSED); });
  }

  std::string applicant_;
  std::size_t index_ = 0;
};

// The applications that the player has sent and received.
class Qvfrienditem final : public ui::TitledDialog {
 public:
  Qvfrienditem() : TitledDialog("Atitle_shenqingjilu") { loadUIXml(); }

 private:
  void onInitUIComplete() override {
    list_.onRows(&Iconfritem::decided,
                 [this](std::size_t index, ApplicationStatus status) { answer(index, status); });
    // The listener must stand before the request goes out, or the rows of the reply could find
    // nobody to take them.
    addListener(FRIEND_SHENQING_LIST, [this](const Rows& entries) { append(entries); });
    friend_addmsg();
  }

  void append(const Rows& entries) {
    for (const core::Fields& entry : entries) applications_.push_back({entry});
    refresh();
  }

  void refresh() {
    list_.show(applications_);
    const bool oneWaits = std::ranges::any_of(applications_, &Application::awaitsHisAnswer);
    core::send(oneWaits ? FRIEND_APPLY_TIP : FRIEND_APPLY_REMOVE_TIP);
  }

  // With a full list, say 15 friends of 15, accepting stops here but refusing goes through, as it
  // takes no place. The row is marked as answered without waiting for the reply. Its status stays
  // as it was, so the buttons vanish while neither result mark appears.
  void answer(std::size_t index, ApplicationStatus status) {
    const bool hasRoom = model::FriendLibQV::getInstance().getTotal() < actions::info().friend_max;
    if (!ui::met({ui::need(hasRoom || status == REFUSED, "qv_ac_286")})) return;
    Application& application = applications_.at(index);
    friend_confirm(application.entry.integer("id"), application.entry.integer("fsid"), status);
    application.answered = true;
    refresh();
  }

  std::vector<Application> applications_;
  ui::RowList<Iconfritem, Application> list_{*this, "container"};
};

using namespace frame::steps;
const frame::Windows applicationsRows{[](frame::WindowTable& table) {
  table.reuse<Qvfrienditem>("friendshenqing").once(add).then(name, add);
}};

}  // namespace
}  // namespace friends
