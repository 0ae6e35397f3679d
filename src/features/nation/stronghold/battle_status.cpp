#include "actions/steps.h"
#include "core/language.h"
#include "features/nation/stronghold/commands.h"
#include "features/nation/stronghold/panels.h"
#include "features/nation/tall_dialog.h"
#include "features/ranking/shared/rank_row.h"
#include "frame/window_table.h"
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

std::vector<Ranked> firstTwenty(const net::Reply& reply, Kind kind) {
  std::vector<Ranked> rows = ranking::ranked(reply.json("list"), kind);
  if (rows.size() > 20) rows.resize(20);
  return rows;
}

// How the contest for a stronghold stands: degrees, two rankings and, once it is won, the rewards.
class QVTyZhankuangWin final : public TallDialog {
 public:
  QVTyZhankuangWin() : TallDialog("Atitle_zhankuang", "AframeTilteGree") { loadUIXml(); }

  void setData(const StatusRequest& request) {
    request_ = request;
    if (degrees_) std::exchange(degrees_, nullptr)->dispose();
    if (rewards_) std::exchange(rewards_, nullptr)->dispose();
    hasMerits_ = hasGuilds_ = false;
    title(Language::getstr(contested() ? "Atitle_zhankuang" : "Atitle_linjiang"));
    tabs_.mark(contested() ? DEGREES : REWARDS);
    refresh();
  }

 private:
  enum Tab : std::size_t { DEGREES, MERITS, GUILDS, REWARDS };

  void onInitUIComplete() override {
    ownRow_ = &ui<ui::BrelPanel>("own_row")->add<IconQVpaihangitem>();
    tabs_.allowed = [this](std::size_t tab) {
      return ui::met({ui::need(tab != REWARDS || !contested(), "qv_zljudianlq")});
    };
    addListener(tabs_.chosen, [this] { refresh(); });
    // A ranking is fetched by a tap on its tab, chosen or not, so that a failure can be made good.
    onTap(tabs_.button(MERITS), [this] {
      if (!hasMerits_) ui_ty_zk_2net(request_.cityid);
    });
    onTap(tabs_.button(GUILDS), [this] {
      if (!hasGuilds_) ui_ty_zk_3net(request_.cityid);
    });
    addListener(UI_TY_ZK2, [this](const net::Reply& reply, std::int32_t city) {
      if (reply.ret() == 0 && city == request_.cityid) onMerits(reply);
    });
    addListener(UI_TY_ZK3, [this](const net::Reply& reply, std::int32_t city) {
      if (reply.ret() == 0 && city == request_.cityid) onGuilds(reply);
    });
    addListener(ZHANLINGJUDEND, [this] {
      core::alertWindowQV(Language::getstr("qv_zlingjieshu"));
      hide();
    });
  }

  bool contested() const { return request_.typa == StatusRequest::CONTESTED; }

  void onMerits(const net::Reply& reply) {
    hasMerits_ = true;
    merits_.show(firstTwenty(reply, Kind::Merit));
    const platform::Json own{{"sid", info().sid},         {"username", info().myName},
                             {"headurl", info().headUrl}, {"level", info().level},
                             {"zheny", info().zhenying},  {"gredit", reply.text("mygredit")}};
    ownRow_->setData({reply.integer("myrank"), own, Kind::Merit});
    refresh();
  }

  void onGuilds(const net::Reply& reply) {
    hasGuilds_ = true;
    guilds_.show(firstTwenty(reply, Kind::Guild));
    refresh();
  }

  void refresh() {
    const std::size_t tab = tabs_.current();
    tabs_.button(tab).setTouchable(true);
    auto& container = *ui<ui::BrelPanel>("container");
    if (tab == DEGREES && !degrees_) degrees_ = &container.add<QVTyZhlingduWin>(request_.cityid);
    if (tab == REWARDS && !rewards_) rewards_ = &container.add<QVTyLingjiangWin>(request_);
    if (degrees_) degrees_->setVisible(tab == DEGREES);
    if (rewards_) rewards_->setVisible(tab == REWARDS);
    ui("merit_list")->setVisible(tab == MERITS && hasMerits_);
    ui("own_row")->setVisible(tab == MERITS && hasMerits_);
    ui("guild_list")->setVisible(tab == GUILDS && hasGuilds_);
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
  bool hasMerits_ = false, hasGuilds_ = false;
};

using namespace frame::steps;
const frame::Windows battleStatusRows{[](frame::WindowTable& table) {
  table.reuse<QVTyZhankuangWin>("qvtyzhankuangwin").once(add).then(setData, name);
}};

}  // namespace
}  // namespace nation::stronghold
