/*
 * Runs the martial hall, a single window that shows either the corps to apply to or the player's
 * own corps under three tabs. Taps send requests through the corps commands, and the replies come
 * back as events, which listen() ties to the methods that fill the views. An overview decides
 * which of the two sides is shown and brings the corps's id, which the management tab needs for
 * its request. The management reply in turn tells whether the player is the captain, on which the
 * members' buttons and the applications depend.
 */
#include "features/corps/shared/martial_hall.h"

#include <set>

#include "actions/steps.h"
#include "core/formatting.h"
#include "core/language.h"
#include "features/corps/commands.h"
#include "features/corps/hall_rows.h"
#include "ui/blocks/backdrop.h"
#include "ui/blocks/confirm.h"
#include "ui/blocks/hidden_until.h"
#include "ui/blocks/marks.h"
#include "ui/blocks/row_list.h"
#include "ui/blocks/rules_text.h"
#include "ui/blocks/tab_set.h"

namespace corps {
namespace {

using core::Language;

// The messages hold names that players typed, so of their markup only brackets and references
// count.
std::string chronicleOf(const std::vector<core::Fields>& entries) {
  std::string text;
  for (const core::Fields& entry : entries) {
    // The break goes between entries, so the text doesn't begin with an empty line.
    if (!text.empty()) text += "[/br]";
    // Splitting at "<" and joining with "&lt;" escapes that sign: "a<b" becomes "a&lt;b". It has
    // to happen before the text is converted below, or a typed tag would be read as markup.
    text += core::getDayFromDateZZ(entry.real("ctime")) + "[/br]" +
            core::join(core::splitToKeep(entry.text("msg"), '<'), "&lt;");
  }
  return core::changeHtmlText(text);
}

// The home of the player's corps, or the list of corps while he has none.
class QVZZYanwutangWin final : public ui::GameNewWindow {
 public:
  QVZZYanwutangWin() { loadUIXml(); }

 private:
  // The first three values are also the tabs' numbers, and NAMES in showView() keeps the same
  // order, so a change here must be made in all three places. CORPS_LIST has no tab.
  enum View : std::size_t { CHRONICLE, MANAGEMENT, EXCHANGE, CORPS_LIST };  // the tabs come first

  void onInitUIComplete() override {
    // These backgrounds only give sizes: the residence's header and the yard show in their place.
    for (const char* id : {"rootWin", "scalingWin"}) ui<ui::BrelPanel>(id)->hideBackground();
    setTexts({{"btn_history", "qv_ac_1298"},
              {"btn_rules", "qv_ac_895"},
              {"heading", "qv_ac_1132"},
              {"notice", "qv_ac_1133"},
              {"head_name", "qv_ac_1134"},
              {"head_captain", "qv_ac_1135"},
              {"head_count", "qv_ac_1136"},
              {"btn_invitations", "qv_ac_1130"},
              {"btn_create", "qv_ac_1131"},
              {"btn_applications", "qv_ac_1140"},
              {"btn_invite", "qv_ac_1141"}});
    ui<ui::BrelNewText>("notice")->setBold(true);
    captainsFace_ = &ui::addFace(*this, "captain_face");
    dot_ = &ui<ui::BrelNewButton>("btn_applications")->add<ui::RedDot>(220, -10);
    dot_->setName("applications_mark");

    onTap("btn_invitations", ZZ_s_corps_inv);
    onTap("btn_create", [] { core::openWindow("chuangjiangame"); });
    onTap("btn_history", [] { core::openWindow("lishizhanji"); });
    onTap("btn_rules", [] { core::openWindow("qvmjinfowin", std::string("zhandui")); });
    onTap("btn_applications", [this] { readApplications(); });
    onTap("btn_invite", [] { core::openWindow("myfriend"); });
    onTap("btn_disband", [this] { disband(); });
    listen();
    // The first overview is asked for here, after listen(), since its reply arrives through the
    // listener for CORPS_OPEN.
    ui::hiddenUntil(*this, {.ask = [] { ZZ_corps_open(0); }, .givesUp = true});
  }

  void listen() {
    addListener(tabs_.chosen, [this](std::size_t tab) { openTab(tab); });
    addListener(core::HEADCOUNT_CHANGED, [this] { writePrestige(); });
    addListener(CORPS_OPEN, [this](const net::Reply& overview) {
      showOverview(overview);
      // showOverview() has just set view_, so CHRONICLE here means that the overview was that of
      // the player's own corps. A list of corps leaves his id alone.
      if (view_ == CHRONICLE && overview.has("cid"))
        core::send(ON_SET_NEW_CID_DATA, overview.text("cid"));
    });
    addListener(CORPS_EXIT,
                [this](const net::Reply& reply) { showOverview(reply.object("openif")); });
    addListener(CORPS_INVITATION_ANSWERED, [this](const net::Reply& reply, const std::string&) {
      // Not every answer brings an overview; without one the hall stays as it is.
      if (reply.has("openif")) showOverview(reply.object("openif"));
    });
    addListener(CORPS_APPLIED, [this](const net::Reply& reply) { markApplied(reply); });
    addListener(CORPS_ADMIN, [this](const net::Reply& reply) { showManagement(reply); });
    addListener(CORPS_APPLICATIONS, [this](const net::Reply& reply) {
      // Built anew from the reply, so applications settled elsewhere drop out; those with an
      // "astatus" of 0 are still open.
      waiting_.clear();
      for (const core::Fields& letter : reply.list("list"))
        if (letter.integer("astatus") == 0) waiting_.insert(letter.text("id"));
      dot_->show(!waiting_.empty());
    });
    addListener(CORPS_DECIDED, [this](const net::Reply& reply, const std::string& id) {
      if (view_ == MANAGEMENT && reply.has("list")) showMembers(reply);
      const bool full = reply.integer("lst") >= MOST_MEMBERS;
      // In a full corps the application stays open, and so does its mark. A kick's empty id isn't
      // in the set, so erase() gives 0 and the dot is left alone. With two waiting, the first
      // answer keeps the dot and the second puts it out.
      if (!full && waiting_.erase(id) > 0) dot_->show(!waiting_.empty());
    });
    addListener(CORPS_DISBANDING, [this] {
      disbanding_ = true;
      setTexts({{"btn_disband", "qv_ac_272"}});
    });
    addListener(PRESTIGE_GOODS,
                [this](const net::Reply& reply) { showOffers(reply.text("items")); });
  }

  void reSetScalingWin() override {
    for (const char* id : {"corps_list", "chronicle", "members", "offers"})
      ui<ui::BrelPanel>(id)->lengthen(-getup);
  }

  void showView(View view) {
    constexpr const char* NAMES[] = {"chronicle", "management", "exchange", "list"};
    view_ = view;
    // Goes through all four names, so that the parts of one view are shown and those of the other
    // three hidden.
    for (std::size_t index = 0; index < std::size(NAMES); ++index)
      for (const char* part : {"_view", "_foot"})
        ui(NAMES[index] + std::string(part))->setVisible(index == view);
    ui("tabs")->setVisible(view != CORPS_LIST);
    // The list has no tab of its own, so the hidden tabs are set to the first, which is where a
    // corps's overview opens.
    tabs_.mark(view == CORPS_LIST ? CHRONICLE : view);
  }

  void showOverview(const core::Fields& overview) {
    // The two kinds of overview share the key "list": here it holds corps, and below the entries
    // of the chronicle.
    if (overview.integer("lst") == 1) {
      std::vector<ListedCorps> listed;
      for (const core::Fields& entry : overview.list("list"))
        listed.push_back({entry, entry.integer("isapply") != 0});
      corps_.show(std::move(listed));
      return showView(CORPS_LIST);
    }
    // Kept for ZZ_s_corps_admin(), which openTab() sends when the management tab is chosen.
    cid_ = overview.integer("cid");
    chronicle_.show({ui::written(chronicleOf(overview.list("list")))});
    write("count_text", Language::getstr("qv_ac_1137") + overview.text("memnum"));
    showView(CHRONICLE);
  }

  void markApplied(const net::Reply& reply) {
    // An "astatus" of 0 leaves the rows unmarked and tells the player nothing.
    if (reply.integer("astatus") == 0) return;
    // The records are copied, changed and shown again, because a row's tap handler holds the state
    // with which it was filled.
    std::vector<ListedCorps> listed = corps_.records();
    for (ListedCorps& corps : listed) {
      if (corps.entry.integer("id") != reply.integer("cid")) continue;
      corps.applied = true;
      core::alertWindowQV(Language::getstr("qv_zz_ywtsqitem_wait"));
    }
    corps_.show(std::move(listed));
  }

  void showManagement(const net::Reply& reply) {
    const core::Fields head = reply.object("headinfo");
    // Must be set before showMembers() below, which copies it into the rows; otherwise they would
    // get the buttons of the previous state.
    isCaptain_ = reply.integer("iscap") == 1;
    disbanding_ = reply.integer("isdis") == 1;
    write("corps_text", Language::getstr("qv_ac_1142") + head.text("cname"));
    write("leader_text", Language::getstr("qv_ac_1143") + head.text("capname"));
    captainsFace_->show({.face = head.integer("caphead")});
    setTexts({{"btn_disband", disbanding_ ? "qv_ac_1138" : "qv_ac_1139"}});
    // The reply tells whether to show the dot but isn't used to fill waiting_, which gets its ids
    // once the applications are read.
    dot_->show(reply.integer("isaly") == 1);
    showMembers(reply);
  }

  // Also used after a kick or a decided application, whose replies bring new members; isCaptain_
  // is then still that of the last management reply.
  void showMembers(const net::Reply& reply) {
    std::vector<Member> members;
    for (const core::Fields& entry : reply.list("list")) members.push_back({entry, isCaptain_});
    members_.show(std::move(members));
  }

  void showOffers(const std::string& items) {
    std::vector<std::string> offers = core::splitToKeep(items, '|');
    // Empty pieces would become rows without goods: "a||b|" leaves just "a" and "b".
    std::erase(offers, "");
    offers_.show(std::move(offers));
    writePrestige();
  }

  void writePrestige() {
    // Read from the player's own record, not from the reply, so a purchase must have lowered it
    // there before this runs.
    write("prestige_text", Language::getstr("qv_ac_270") + core::toText(actions::info().pespect));
  }

  void openTab(std::size_t tab) {
    // Management is fetched at each choice, as members come and go. The offers are fetched while
    // there are none and then kept, and the chronicle came with the overview, so it is shown at
    // once.
    if (tab == MANAGEMENT)
      waitFor(MANAGEMENT, [this] { ZZ_s_corps_admin(cid_); });
    else if (tab == EXCHANGE && offers_.records().empty())
      waitFor(EXCHANGE, onZZs_pespect_open);
    else
      showView(static_cast<View>(tab));
  }

  // The mark stands on the tab that he wants: he may have chosen another before the reply. After a
  // failure it goes back to the one that shows.
  void waitFor(View view, const std::function<void()>& ask) {
    // whileLiving() guards the callback, which uses this window and may come after it has closed.
    // If he chose management and then the chronicle, current() is no longer management, and the
    // late reply switches nothing.
    ui::coverWhile(ask, whileLiving([this, view](bool filled) {
                     if (tabs_.current() == view) showView(filled ? view : view_);
                   }));
  }

  void readApplications() {
    // isCaptain_ is known from the management reply; anyone else is told the reason and no request
    // goes out.
    if (ui::met({ui::need(isCaptain_, "qv_ac_271")})) ZZ_s_corps_aly_open();
  }

  void disband() {
    // Once disbanding has begun, by the reply or by the event, a further tap does nothing.
    if (disbanding_) return;
    ui::confirm(
        *this,
        {.titleKey = "qv_ac_273", .text = Language::getstr("qv_ac_274"), .send = ZZ_s_corps_dis});
  }

  // Starts as the list, so nothing passes for the player's own corps before an overview has come.
  View view_ = CORPS_LIST;
  std::int32_t cid_ = 0;
  bool isCaptain_ = false, disbanding_ = false;
  std::set<std::string> waiting_;  // the applications that he has read, but not answered
  ui::FaceButton* captainsFace_ = nullptr;
  ui::RedDot* dot_ = nullptr;
  ui::Backdrop yard_{*this, "yard", "corps_yard", "jpg"};
  ui::TabSet tabs_{*this, "tabs", {"qv_ac_275", "qv_ac_276", "qv_ac_277"}};
  ui::RulesText chronicle_{*this, "chronicle"};
  ui::RowList<QVyanwutangliebiaoitem, ListedCorps> corps_{*this, "corps_list", "corps_none"};
  ui::RowList<QVZZzdglItemWin, Member> members_{*this, "members"};
  ui::RowList<PrestigeOffer, std::string> offers_{*this, "offers", "", {.gap = 24}};
};

}  // namespace

// The class stays hidden in this file: the caller owns the window and knows it by its base type.
std::unique_ptr<ui::GameNewWindow> martialHall() {
  return std::make_unique<QVZZYanwutangWin>();
}

}  // namespace corps
