/*
 * Shows a map with six city buttons and three strongholds, and opens the window or page behind
 * whichever is tapped. Server data arrives in onGetSeverData, which stores each stronghold's
 * status and period, redraws its label and movie, and rebuilds the gatherings. Single gatherings
 * are also added and ended by events in between. Cities are found by their place in MAP_CITIES,
 * strongholds by their number less one, and the ids in the layout count from 1 in both cases.
 * Whatever is pinned to the map picture has to move by mapShift with it.
 */
#include <algorithm>
#include <array>
#include <cstdlib>
#include <deque>

#include "actions/steps.h"
#include "core/convert.h"
#include "core/language.h"
#include "features/nation/city/commands.h"
#include "features/nation/commands.h"
#include "features/nation/stronghold/commands.h"
#include "features/nation/stronghold/rules.h"
#include "frame/window_table.h"
#include "resources/res_lib.h"
#include "ui/blocks/countdown.h"
#include "ui/blocks/hidden_until.h"
#include "ui/blocks/needs.h"
#include "ui/widgets/movie.h"

namespace nation {
namespace {

using namespace std::chrono_literals;
using actions::info;
using core::Language;

// The cities in the order of the map's buttons, which isn't that of their numbers.
struct MapCity {
  // Neither value is a nation's number, since those run from 1 to 3.
  static constexpr std::int32_t ALL = 0, NOBODY = -1;
  std::int32_t city, openLevel;
  std::int32_t nation;  // the nation that may enter the city
};
// A row's place picks its button, picture and label, so city 6 belongs to button_1. Reordering the
// rows moves cities to other buttons.
constexpr std::array<MapCity, 6> MAP_CITIES{{{6, 200, MapCity::NOBODY},
                                             {2, 1, 1},
                                             {5, 200, MapCity::NOBODY},
                                             {3, 1, 2},
                                             {4, 1, 3},
                                             {1, 1, MapCity::ALL}}};

// Type 2, for example, lasts 28800 seconds.
constexpr std::array<double, 4> leftTimeArr{0, 14400, 28800, 43200};  // seconds, by the time type

// Positions on the map picture before mapShift is added. They differ by status because each status
// plays its own movie.
struct EffectPlaces {
  display::Point contested, held;
};
constexpr std::array<EffectPlaces, 3> EFFECT_PLACES{
    {{{183, 414}, {153, 404}}, {{874, 609}, {844, 609}}, {{465, 772}, {435, 772}}}};
// Below this level the status text is still written, but no movie is shown.
constexpr std::int32_t LEVEL_FOR_EFFECTS = 45;

// By a stronghold's status: 0 is contested, any other the nation that holds it.
constexpr const char* STATUS_KEYS[] = {"qv_zheduozhong", "qv_weiguozlz", "qv_shuguozlz",
                                       "qv_wuguozlz"};
// Indexed by the same status as STATUS_KEYS, so the two lists must keep the same order.
constexpr const char* STATUS_MOVIES[] = {"zlz100", "wei000", "shu000", "wu000"};

std::string numbered(const char* id, std::size_t index) {
  return id + std::to_string(index + 1);
}

// A gathering whose time is up keeps its label, which then shows the finished text instead of a
// time.
std::string gatheringTime(double seconds) {
  return seconds > 0 ? core::timeStr(seconds) : Language::getstr("qv_mjwancheng");
}

// The map of the three kingdoms, from which the cities and the strongholds are entered.
class QVTyMainWindow final : public ui::GameNewWindow {
 public:
  QVTyMainWindow() {
    // The countdowns exist before the layout is loaded, so later callbacks can index them. A deque
    // adds elements at its end without moving the earlier ones.
    for (std::size_t index = 0; index < MAP_CITIES.size(); ++index)
      gatheringLeft_.emplace_back(*this, numbered("textarea_", index), gatheringTime);
    loadUIXml();
  }

 private:
  // The status is 0 or the holding nation, and periodStart is in server time. The movie belongs to
  // the panel it was added to; effect only points to it and is null while none is shown.
  struct Site {
    std::int32_t status = 0;
    double periodStart = 0;
    ui::brelMovie* effect = nullptr;
  };

  void onInitUIComplete() override {
    setTexts({{"title", "Atitle_taoyuant"},
              {"buttond_1", "qv_zhangsp"},
              {"buttond_2", "qv_yanzhulc"},
              {"btn_wfsm", "qv_wanfsm"},
              {"text_jdnm1", "qv_judiannamem1"},
              {"text_jdnm2", "qv_judiannamem2"},
              {"text_jdnm3", "qv_judiannamem3"}});
    onTap("btn_wfsm", [] { core::openWindow("qvtyshuomingwin"); });
    onTap("buttond_1", [] { core::openWindow("qvtyzhangongwin"); });
    onTap("buttond_2", [] { core::openWindow("qvtyzylcwin"); });

    addListener(core::HEADCOUNT_CHANGED, [this] { onHeadCountChange(); });
    addListener(STAR_MJ_GO_FN, [this](const GatheringNews& news) {
      addGathering(news.cityid, news.TimeSta, news.starTime);
    });
    addListener(END_MJ_GO_FN, [this](std::int32_t city) { endGathering(city); });
    // Fills in the stocks once, as the event above reports only later changes.
    onHeadCountChange();
    ui::hiddenUntil(*this, GET_TY_MAIN_DATA,
                    [this](const net::Reply& reply) { onGetSeverData(reply); },
                    {.ask = onGeTYMainData, .givesUp = true, .toastKey = "qv_ty_no_news"});
  }

  // The map is higher than its area, so the panels above and below it cover its ends.
  void reSetScalingWin() override {
    ui<ui::BrelPanel>("rootWin")->put(*ui("panel_32"));
    ui<ui::BrelPanel>("rootWin")->put(*ui("panel_bottom"));
    ui("buttond_1")->setY(scalingHeight - 100);
    ui("buttond_2")->setY(scalingHeight - 100);
    auto map = std::make_unique<display::Image>(ui::picture("tystageicon", "qvtymainbg"));
    map->setName("map");
    map->setY(mapShift());
    ui<ui::BrelPanel>("scalingWin")->add(std::move(map), 1);
    for (std::size_t index = 0; index < MAP_CITIES.size(); ++index) placeCity(index);
    for (std::size_t index = 0; index < sites_.size(); ++index) placeSite(index);
  }

  // Centres a map 1390 high in the area. At a height of 1136 this is -127, so the map loses the
  // same amount at both ends.
  double mapShift() const { return (scalingHeight - 1390) / 2; }

  void placeCity(std::size_t index) {
    const MapCity& city = MAP_CITIES[index];
    const bool open = info().level >= city.openLevel;
    auto& button = *ui<ui::BrelNewButton>(numbered("button_", index));
    // A city that the player's level hasn't opened gets the picture with "h" at its end, such as
    // taoyuan_bt_1h.
    button.TopPic(numbered("taoyuan_bt_", index) + (open ? "" : "h"));
    // The button shrinks with the screen, and stays centred over its city as it does.
    const double scale = (scalingHeight - 315) / (scalingoldHeight - 315);
    // Half of the width lost by shrinking is added to x: a button 200 wide at scale 0.8 moves 20
    // to the right.
    button.moveTo(button.x() + button.width() * (1 - scale) / 2,
                  button.y() + mapShift() * scalingProportion);
    button.setScale(scale);
    // The reference stays valid because MAP_CITIES lives as long as the program.
    onTap(button, [&city] { enterCity(city); });
    if (open) {
      // The swing time depends on the place, so the buttons don't all move in step: the first
      // takes 1080 ms, the fifth 1000. The cast comes before the subtraction because an unsigned
      // index below 4 would wrap around.
      const ui::Duration swing = 1000ms + 20ms * std::abs(static_cast<int>(index) - 4);
      tween(swing).moveTo(button, button.x(), button.y() + 40).repeat(0).reverse();
    }
    DisplayObject& label = *ui(numbered("textarea_", index));
    label.setY(label.y() + mapShift());
    // A label appears only once addGathering has something to count down.
    label.setVisible(false);
  }

  void placeSite(std::size_t index) {
    ui<ui::BrelNewText>(numbered("text_jdnm", index))->setBold(true);
    ui<ui::BrelNewText>(numbered("text_jdsta", index))->setBold(true);
    DisplayObject& hotSpot = *ui(numbered("btnjudian_", index));
    hotSpot.setY(hotSpot.y() + mapShift());
    // The hot spot is a transparent tap area over the picture, so it is hidden by alpha and not by
    // visibility.
    hotSpot.setAlpha(0);
    onTap(hotSpot, [this, index] { enterSite(index); });
    periodLeft_[index].askAtEnd(onGeTYMainData);
  }

  void onHeadCountChange() {
    write("text_coin", core::toText(info().coin));
    write("text_liangcao", core::toText(info().ty_grain));
    write("text_zhangong", core::toText(info().ty_gredit));
  }

  // A reply may carry only some of the fields, and what it leaves out keeps its last value. Each
  // stronghold's countdown and display are still renewed from the stored state.
  void onGetSeverData(const net::Reply& reply) {
    const std::string jdi = reply.text("jdi"), addtime = reply.text("addtime");
    auto statuses = core::split(jdi, ','), starts = core::split(addtime, ',');
    // A shorter list is filled up with empty texts, so that each stronghold has an entry to read.
    statuses.resize(sites_.size());
    starts.resize(sites_.size());
    for (std::size_t index = 0; index < sites_.size(); ++index) {
      if (reply.has("jdi")) sites_[index].status = core::toInteger(statuses[index]);
      if (reply.has("addtime")) sites_[index].periodStart = core::toReal(starts[index]);
      periodLeft_[index].start(
          stronghold::secondsLeft(stronghold::PERIOD, sites_[index].periodStart));
      setJudianDis(index);
    }
    if (reply.has("mujii")) showGatherings(reply.json("mujii"));
  }

  void setJudianDis(std::size_t index) {
    Site& site = sites_[index];
    // The old movie goes first, before any early return, so that repeated updates don't pile up
    // movies. The pointer is cleared in the same step and can't outlast it.
    if (site.effect) std::exchange(site.effect, nullptr)->removeFromParent();
    const auto& rules = stronghold::strongholdOf(static_cast<std::int32_t>(index) + 1);
    const bool contested = site.status == 0;
    // A holder must be one of the two contestants, or the label keeps its last text. This also
    // keeps the status within the lists indexed below.
    if (!contested && !rules.admits(site.status)) return;

    auto& label = *ui<ui::BrelNewText>(numbered("text_jdsta", index));
    label.setText(Language::getstr(STATUS_KEYS[site.status]));
    label.inColor(contested ? 0xFF3C00 : 0x45D224);

    if (info().level < LEVEL_FOR_EFFECTS) return;
    // The nation that can't take part sees no battle movie, as nation 3 in city 1. A held
    // stronghold shows its movie to every nation.
    if (contested && info().zhenying == rules.barred()) return;
    const auto place = contested ? EFFECT_PLACES[index].contested : EFFECT_PLACES[index].held;
    site.effect = &ui<ui::BrelPanel>("scalingWin")->add<ui::brelMovie>(100);
    site.effect->setName(numbered("effect_", index));
    site.effect->images(
        resources::ResLib::getInstance().getTextures("effect", STATUS_MOVIES[site.status]));
    site.effect->moveTo(place.x, place.y + mapShift());
    // The movie takes no touches, so it can't catch taps meant for what lies beneath it.
    site.effect->setTouchable(false);
    site.effect->start();
  }

  // Each row holds a city, a time type and a start.
  void showGatherings(const platform::Json& rows) {
    // The rows replace all that was known. As endGathering removes one at a time, it is repeated
    // until the city has none; otherwise each reply would add to the old counts.
    for (const MapCity& city : MAP_CITIES)
      while (endGathering(city.city)) continue;
    for (const platform::Json& row : rows)
      if (row.is_array() && row.size() >= 3)
        addGathering(core::toInteger(row[0]), core::toInteger(row[1]), core::toReal(row[2]));
  }

  static std::size_t buttonOf(std::int32_t city) {  // past the last for an unknown city
    return static_cast<std::size_t>(std::ranges::find(MAP_CITIES, city, &MapCity::city) -
                                    MAP_CITIES.begin());
  }

  // Only this city's label starts: the server's time has stood still since the others began.
  void addGathering(std::int32_t city, std::int32_t timeType, double start) {
    const std::size_t index = buttonOf(city);
    if (index == MAP_CITIES.size()) return;
    const bool known = timeType >= 0 && timeType < std::ssize(leftTimeArr);
    // An unknown time type counts as a span of 0, so the label shows the gathering as finished.
    const double span = known ? leftTimeArr[static_cast<std::size_t>(timeType)] : 0;
    ++gatherings_[index];
    gatheringLeft_[index].start(stronghold::secondsLeft(span, start));
    ui(numbered("textarea_", index))->setVisible(true);
  }

  bool endGathering(std::int32_t city) {  // false if the city has none
    const std::size_t index = buttonOf(city);
    if (index == MAP_CITIES.size() || gatherings_[index] == 0) return false;
    // With two gatherings in a city, the first end only lowers the count to 1; the label goes with
    // the second.
    if (--gatherings_[index] == 0) {
      gatheringLeft_[index].stop();
      ui(numbered("textarea_", index))->setVisible(false);
    }
    return true;
  }

  static void enterCity(const MapCity& city) {
    // City 2 has nation 1, so a player of nation 2 is refused with qv_diducity, while city 1 takes
    // any nation.
    if (ui::met({ui::need(city.nation != MapCity::NOBODY, "qv_zanweikaf"),
                 ui::need(city.nation == MapCity::ALL || city.nation == info().zhenying,
                          "qv_diducity")}))
      core::openWindow("qvtyinfowin", city.city);
  }

  void enterSite(std::size_t index) const {
    using stronghold::StatusRequest;
    const Site& site = sites_[index];
    const std::int32_t number = static_cast<std::int32_t>(index) + 1;
    // The barred nation gets no further whether the place is contested or held: city 2 is
    // contested by 1 and 3, so 6 - 1 - 3 bars 2.
    const bool barred = info().zhenying == stronghold::strongholdOf(number).barred();
    if (!ui::met({ui::need(!barred, "qv_diquxianzhi")})) return;
    if (site.status == 0)
      core::openPage("qvtyjudianwin", number);
    else
      core::openWindow("qvtyzhankuangwin",
                       StatusRequest{number, StatusRequest::HELD, site.periodStart, site.status});
  }

  // Both arrays are indexed by the stronghold's number less one.
  std::array<Site, 3> sites_;
  std::array<ui::Countdown, 3> periodLeft_{ui::Countdown(*this), ui::Countdown(*this),
                                           ui::Countdown(*this)};
  // Both by the cities' buttons. Of several gatherings in one city, the latest shows.
  std::deque<ui::Countdown> gatheringLeft_;
  std::array<int, MAP_CITIES.size()> gatherings_{};
};

using namespace frame::steps;
// The page brings the atlas from which reSetScalingWin takes the map picture.
const frame::Windows territoryMapRows{[](frame::WindowTable& table) {
  table.page<QVTyMainWindow>("qvtymainwin")
      .atlas("tystageicon")
      .once(add)
      .then(name, hidden, busy, add);
}};

}  // namespace
}  // namespace nation
