/*
 * Shows one stronghold's standing on four tabs, each fetched when it is first opened. setData()
 * forgets what the last stronghold left behind and calls open(), which draws the tab through
 * refresh() and then asks the server if told_ has no answer for it yet. Replies come back as
 * events with their city; one that fits the request sets told_ and, for the two rankings, fills a
 * list. The degrees and the rewards have panels of their own, made on demand.
 */
#include <array>

#include "actions/steps.h"
#include "core/language.h"
#include "features/nation/stronghold/commands.h"
#include "features/nation/stronghold/panels.h"
#include "features/nation/tall_dialog.h"
#include "features/ranking/shared/rank_row.h"
#include "frame/window_table.h"
#include "net/command_watch.h"
#include "ui/blocks/needs.h"
#include "ui/blocks/row_list.h"
#include "ui/blocks/tab_set.h"

namespace nation::stronghold {
namespace {

using actions::info;
using core::Language;

using ranking::IconQVpaihangitem;
using ranking::Kind;
using ranking::Ranked;

// Cuts a longer ranking down to its first 20 rows; a shorter or empty one stays as it is.
std::vector<Ranked> firstTwenty(const net::Reply& reply, Kind kind) {
  std::vector<Ranked> rows = ranking::ranked(reply.json("list"), kind);
  if (rows.size() > 20) rows.resize(20);
  return rows;
}

// How the contest for a stronghold stands: degrees, two rankings and, once it is won, the rewards.
class QVTyZhankuangWin final : public TallDialog {
 public:
  QVTyZhankuangWin() : TallDialog("Atitle_zhankuang", "AframeTilteGree") { loadUIXml(); }

  // May run again on the same window, so all that belongs to the former request is dropped here,
  // even if the city is the same.
  void setData(const StatusRequest& request) {
    request_ = request;
    // The panels were built for the former request. With the pointer cleared, refresh() makes a
    // new one for the new request when its tab is shown.
    if (degrees_) std::exchange(degrees_, nullptr)->dispose();
    if (rewards_) std::exchange(rewards_, nullptr)->dispose();
    // Must come before open(), which would otherwise take the old answers for this stronghold's.
    told_.fill(false);
    title(Language::getstr(contested() ? "Atitle_zhankuang" : "Atitle_linjiang"));
    // A contested stronghold starts on the degrees, a held one on the rewards, since the rewards
    // tab is barred during the contest.
    tabs_.mark(contested() ? DEGREES : REWARDS);
    open();
  }

 private:
  // The values index both the labels of tabs_ and told_, so the order and the number of all three
  // must agree.
  enum Tab : std::size_t { DEGREES, MERITS, GUILDS, REWARDS };

  void onInitUIComplete() override {
    ownRow_ = &ui<ui::BrelPanel>("own_row")->add<IconQVpaihangitem>();
    tabs_.allowed = [this](std::size_t tab) {
      return ui::met({ui::need(tab != REWARDS || !contested(), "qv_zljudianlq")});
    };
    addListener(tabs_.chosen, [this] { open(); });
    const auto onReply = [this](const CityReply& event, Tab tab, auto show) {
      addListener(event, [this, tab, show](const net::Reply& reply, std::int32_t city) {
        // Drops failures and late replies. If city 1 was asked for and the window has since been
        // opened for city 2, the reply for 1 must not mark the tab as told.
        if (reply.ret() != 0 || city != request_.cityid) return;
        told_[tab] = true;
        show(reply);
      });
    };
    // This window draws nothing from these two replies and only notes that they came.
    const auto byItsPanel = [](const net::Reply&) {};
    onReply(UI_TY_ZK1, DEGREES, byItsPanel);
    onReply(UI_TY_ZK2, MERITS, [this](const net::Reply& reply) { showMerits(reply); });
    onReply(UI_TY_ZK3, GUILDS, [this](const net::Reply& reply) { showGuilds(reply); });
    onReply(UI_TY_WINGIFT4, REWARDS, byItsPanel);
    addListener(ZHANLINGJUDEND, [this] {
      core::alertWindowQV(Language::getstr("qv_zlingjieshu"));
      hide();
    });
  }

  bool contested() const { return request_.typa == StatusRequest::CONTESTED; }

  // Asks for what the chosen tab lacks. After a failure the next tap on it asks again.
  void open() {
    // Comes before the request, so that the tab's panel already exists when the reply arrives.
    refresh();
    const std::size_t tab = tabs_.current();
    if (told_[tab]) return;
    // Tab and city are copied, so the request stays the same even if the player moves to another
    // tab meanwhile.
    const auto ask = [tab, city = request_.cityid] {
      if (tab == DEGREES) ui_ty_zk_1net(city);
      if (tab == MERITS) ui_ty_zk_2net(city);
      if (tab == GUILDS) ui_ty_zk_3net(city);
      if (tab == REWARDS) ui_ty_wingift_net(city, Gift::Status);
    };
    net::CommandWatch::run(ask, whileLiving([this, tab](bool succeeded) {
                             if (!succeeded) tabs_.offerAgain(tab);
                           }));
  }

  void showMerits(const net::Reply& reply) {
    merits_.show(firstTwenty(reply, Kind::Merit));
    // Only the rank and the merit are read from the reply; the rest of the player's own row is put
    // together from the local record.
    const platform::Json own{{"sid", info().sid},         {"username", info().myName},
                             {"headurl", info().headUrl}, {"level", info().level},
                             {"zheny", info().zhenying},  {"gredit", reply.text("mygredit")}};
    ownRow_->setData({reply.integer("myrank"), own, Kind::Merit});
    refresh();
  }

  void showGuilds(const net::Reply& reply) {
    guilds_.show(firstTwenty(reply, Kind::Guild));
    refresh();
  }

  // Brings the whole window in line with the current tab and told_. It can be called at any time,
  // as a panel is only made when its pointer is null.
  void refresh() {
    const std::size_t tab = tabs_.current();
    auto& container = *ui<ui::BrelPanel>("container");
    if (tab == DEGREES && !degrees_) degrees_ = &container.add<QVTyZhlingduWin>(request_.cityid);
    if (tab == REWARDS && !rewards_) rewards_ = &container.add<QVTyLingjiangWin>(request_);
    if (degrees_) degrees_->setVisible(tab == DEGREES);
    if (rewards_) rewards_->setVisible(tab == REWARDS);
    // The rankings stay hidden until their reply is in, so the rows of a stronghold shown earlier
    // are not seen under the new one.
    ui("merit_list")->setVisible(tab == MERITS && told_[MERITS]);
    ui("own_row")->setVisible(tab == MERITS && told_[MERITS]);
    ui("guild_list")->setVisible(tab == GUILDS && told_[GUILDS]);
    ui("headers")->setVisible(tab == MERITS || tab == GUILDS);
    setTexts({{"textarea_1", "qv_paiming"},
              {"textarea_2", tab == MERITS ? "qv_jiaose" : "qv_jutuanming"},
              {"textarea_3", tab == MERITS ? "qv_zhangong" : "qv_ac_1006"},
              {"textarea_4", "qv_guojia"}});
  }

  static constexpr ui::TabSkin SPACED_TABS{"AbuttonTabfr", "AbuttonTabSelectedfr", 40};
  static constexpr ui::ListStyle ON_WOOD{.gap = 0, .onWood = true};

  ui::TabSet tabs_{
      *this, "tabs", {"qv_ljzld", "qv_ljzg", "qv_ljjutuan", "qv_ljlingjiang"}, SPACED_TABS};
  ui::RowList<IconQVpaihangitem, Ranked> merits_{*this, "merit_list", "qv_ty_no_standings",
                                                 ON_WOOD};
  ui::RowList<IconQVpaihangitem, Ranked> guilds_{*this, "guild_list", "qv_ty_no_standings",
                                                 ON_WOOD};
  IconQVpaihangitem* ownRow_ = nullptr;
  QVTyZhlingduWin* degrees_ = nullptr;
  QVTyLingjiangWin* rewards_ = nullptr;
  StatusRequest request_;
  std::array<bool, 4> told_{};  // by the tabs: the server has said what they show
};

using namespace frame::steps;
const frame::Windows battleStatusRows{[](frame::WindowTable& table) {
  table.reuse<QVTyZhankuangWin>("qvtyzhankuangwin").once(add).then(setData, name);
}};

}  // namespace
}  // namespace nation::stronghold
