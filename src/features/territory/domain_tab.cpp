/*
 * Shows the three domains with their lords, the player's places, the estimated earnings and the
 * attempts left. The tab asks for its data when it is built, and refresh spreads the reply over
 * the scrolls by position, so an entry's index is its domain throughout. Attempts and their price
 * are kept in the player's shared info, which the match and buy buttons read at the tap. A
 * purchase made elsewhere comes back as an event and rewrites the count.
 */
#include <algorithm>
#include <array>

#include "actions/fights.h"
#include "actions/steps.h"
#include "core/language.h"
#include "features/formation/commands.h"
#include "features/territory/commands.h"
#include "features/territory/tabs.h"
#include "ui/blocks/backdrop.h"
#include "ui/blocks/face_button.h"
#include "ui/blocks/hidden_until.h"

namespace territory {
namespace {

using actions::info;
using core::Language;

// What yesterday's place is estimated to earn. The reward dialog has amounts of its own.
struct Estimate {
  // A band reaches from the place after the previous band's last one to its own lastPlace.
  std::int32_t lastPlace, prestige, crystals;
};
// Must stay in ascending order of places, since estimateFor takes the first band that fits.
constexpr Estimate ESTIMATES[] = {{1, 300, 100}, {2, 200, 70},   {3, 180, 60},        {10, 150, 50},
                                  {20, 120, 40}, {50, 100, 30},  {100, 80, 25},       {200, 70, 20},
                                  {500, 60, 18}, {1000, 50, 15}, {10'000'000, 30, 10}};

Estimate estimateFor(std::int32_t place) {
  // Place 0 stands for no place and earns nothing.
  if (place == 0) return {};
  for (const Estimate& band : ESTIMATES)
    if (place <= band.lastPlace) return band;
  return ESTIMATES[0];
}

// Domains count from 0 and the layout's ids from 1: "head_bg" with 0 gives "head_bg1".
std::string ofDomain(std::string_view id, std::size_t index) {
  return std::string(id) + std::to_string(index + 1);
}

// "昨日排名:4"
std::string placeLine(std::string_view captionKey, std::int32_t place) {
  return Language::getstr(captionKey) + ":" + std::to_string(place);
}

// The list has an entry for each domain. One without a lord or a place comes as null or as an empty
// list, and counts all the same.
std::vector<core::Fields> byDomain(const platform::Json& list) {
  std::vector<core::Fields> entries;
  if (!list.is_structured()) return entries;
  for (const platform::Json& entry : list)
    entries.push_back(entry.is_object() ? core::Fields(entry) : core::Fields());
  return entries;
}

// Three hanging scrolls, each with its lord, the player's places and its match button.
class QVJiangshanruhuaWin final : public ui::GameNewWindow {
 public:
  QVJiangshanruhuaWin() { loadUIXml(); }

 private:
  void onInitUIComplete() override {
    setTexts({{"texet_tiaozhaninfo", "qv_ac_969"},
              {"jiangli_static_text", "qv_ac_970"},
              {"text_lingzhu_1", "qv_ac_966"},
              {"text_lingzhu_2", "qv_ac_967"},
              {"text_lingzhu_3", "qv_ac_968"},
              {"shuxin_info_text", "qv_ac_1294"},
              {"rizhi_btn", "jingji_tiaozhanrizhi"},
              {"button_jiangli", "jingji_jianglishuoming"},
              {"button_buy", "jingji_goumaicishu"}});
    ui::addFace(*this, "own_face").show({.face = core::toInteger(info().headUrl)});
    write("text_info_name", info().myName);
    for (std::int32_t domain = 0; domain < DOMAINS; ++domain) {
      lords_[domain] = &ui::addFace(*this, ofDomain("head_bg", domain));
      // A face appears only when a reply names a lord for the domain.
      lords_[domain]->setVisible(false);
      write(ofDomain("pipei_btn_", domain), Language::getstr("jingji_pipeizhandou"));
      // The number is captured by value, because the loop variable is gone when the tap comes.
      onTap(ofDomain("pipei_btn_", domain), [domain] { match(domain); });
    }

    ui("scene")->setAlpha(0.55);  // so that the scrolls stand out
    ui::BrelPanel& banner = *ui<ui::BrelPanel>("banner");
    banner.setClip(banner.area());  // its cloth is drawn out beyond both edges
    onTap("rizhi_btn", jiangshan_tiaozhan_log);
    onTap("button_jiangli", [] { core::openWindow("qvjiangshanjianglialert"); });
    onTap("button_buy", offerAnAttempt);
    addListener(UPDATE_JIANGSHAN_BUY, [this] { showAttempts(); });
    ui::hiddenUntil(*this, UI_S_Z_JSRH_OPEN, [this](const net::Reply& reply) { refresh(reply); },
                    {.ask = ui_z_jsrh_open_net, .givesUp = true});
  }

  // A low screen rolls the scrolls up: their feet stand higher, and hide the rest of the pictures.
  // The scene behind them begins below the banner's rod.
  void reSetScalingWin() override {
    constexpr double ROD = 36, FOOT = 200;
    ui::BrelPanel &scene = *ui<ui::BrelPanel>("scene"), &feet = *ui<ui::BrelPanel>("panel_115");
    ui::BrelPanel& scrolls = *ui<ui::BrelPanel>("panel_infobg");
    // Has to be moved before the clip is worked out, which uses the new height. With the feet at
    // 1000, getup 100 and the scrolls at 200, the clip is 36 + 900 - 200 + 200 = 936 high.
    feet.setY(feet.y() - getup);
    scrolls.setClip(display::Rect{0, -ROD, 1080, ROD + feet.y() - scrolls.y() + FOOT});
    scene.setY(-getup);
    // The clip counts from the scene's own top, which has just moved up by getup. Adding getup
    // again makes the visible part begin level with the scrolls.
    scene.setClip(display::Rect{0, scrolls.y() + getup, 1080, scene.area().height});
  }

  void refresh(const net::Reply& reply) {
    showLords(byDomain(reply.json("rankFir")));
    showPlaces(byDomain(reply.json("myRank")));
    info().jingshan_buyc_cishu = reply.integer("buyc");
    info().jingshan_shengyu_cishu = reply.integer("surc");
    info().jingshan_usec_cishu = reply.integer("usec");
    actions::take(reply, "buymoney", info().jingshan_buymoney);
    // Comes last, as it reads the count that was stored above.
    showAttempts();
  }

  void showLords(const std::vector<core::Fields>& lords) {
    // The bound guards both sides: a short list leaves scrolls without a lord, and a long one
    // can't run past the faces.
    for (std::size_t domain = 0; domain < std::min(lords.size(), lords_.size()); ++domain) {
      const core::Fields& lord = lords[domain];
      if (lord.empty()) continue;
      write(ofDomain("text_mingzi_", domain),
            "s" + lord.text("serverid") + ":" + lord.text("name"));
      lords_[domain]->show({.face = lord.integer("headurl")});
      lords_[domain]->setVisible(true);
    }
  }

  void showPlaces(const std::vector<core::Fields>& places) {
    // Starts at zero for each domain, so the line of crystals below has three numbers even if the
    // list is short.
    std::array<Estimate, DOMAINS> earned{};
    std::int32_t prestige = 0;
    for (std::size_t domain = 0; domain < std::min(places.size(), earned.size()); ++domain) {
      const std::int32_t yesterday = places[domain].integer("yedayRank");
      const std::int32_t today = places[domain].integer("todayRank");
      write(ofDomain("paiming_text_zuo_", domain), placeLine("qv_ac_427", yesterday));
      write(ofDomain("paiming_text_jin_", domain), placeLine("qv_ac_428", today));
      earned[domain] = estimateFor(yesterday);
      // Prestige is one sum over the domains, while crystals stay apart. Yesterday's places 1, 4
      // and none give 300 + 150 + 0 = 450 prestige.
      prestige += earned[domain].prestige;
    }
    const auto crystals = [&](const char* key, std::size_t domain) {
      return Language::getstr(key) + std::to_string(earned[domain].crystals);
    };
    write("text_info_lingyu", Language::getstr("qv_ac_429") + std::to_string(prestige));
    write("text_info_jiejing",
          crystals("qv_ac_430", 2) + crystals("qv_ac_431", 1) + crystals("qv_ac_432", 0));
  }

  void showAttempts() {
    write("texet_tiaozhan",
          Language::getstr("qv_ac_426") + ":" + std::to_string(info().jingshan_shengyu_cishu));
  }

  // The domain's number goes out unchanged as the fight's type, whereas a ranking's type runs the
  // other way.
  static void match(std::int32_t domain) {
    if (ui::met({actions::noFightRuns(), ui::need(info().jingshan_shengyu_cishu > 0, "qv_ac_83")}))
      jiangshan__pipei_war(domain);
  }

  static void offerAnAttempt() {
    // The price is the one from the last reply, whether from opening the tab or from a purchase.
    if (ui::met({ui::gold(info().jingshan_buymoney)}))
      core::openWindow("qvjiangshanruhuabuywin", std::int32_t{formation::TERRITORY_TRY});
  }

  ui::Backdrop camps_{*this, "scene", "biwubg", "jpg"};
  // The pictures are numbered against the scrolls: the first scroll has picture 3, the last
  // picture 1.
  ui::Backdrop marsh_{*this, "lingyu_bg1", "jiangshan_pvp_3", "jpg"};
  ui::Backdrop gorge_{*this, "lingyu_bg2", "jiangshan_pvp_2", "jpg"};
  ui::Backdrop cliff_{*this, "lingyu_bg3", "jiangshan_pvp_1", "jpg"};
  // Filled in onInitUIComplete and null before it, so lords can be shown only after that.
  std::array<ui::FaceButton*, DOMAINS> lords_{};
};

}  // namespace

std::unique_ptr<ui::GameNewWindow> domainTab() {
  return std::make_unique<QVJiangshanruhuaWin>();
}

}  // namespace territory
