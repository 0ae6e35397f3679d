/*
 * Fills one window from a battle report: time, fights, loot and experience, then lays the
 * sentences out around the new figures. The first report fixes the kind on display; reports of the
 * other kind queue up and are opened one after another when the window is hidden. Hiding is also
 * the moment when a daily gift that came with an absence report is offered. Figures missing from a
 * reply mostly leave the earlier text in place, so a second report of the same kind updates the
 * first.
 */
#include "actions/commands.h"
#include "actions/play_time.h"
#include "actions/steps.h"
#include "core/home_events.h"
#include "core/language.h"
#include "features/battle/windows/idle_dialog.h"
#include "frame/window_table.h"
#include "model/stages.h"
#include "ui/blocks/fill_bar.h"
#include "ui/blocks/picture_file.h"

namespace battle {
namespace {

using namespace actions;
using namespace std::chrono_literals;
using core::Language;

constexpr std::size_t QUALITIES = 5;
// The lowest level that gets the offer; level 12 itself qualifies.
constexpr std::int32_t DAY_GIFT_LEVEL = 12;

// Sums up the idle fights of an absence or of a quick battle. They have been credited before.
class QVWarBaogaoWin final : public IdleDialog {
 public:
  QVWarBaogaoWin() : IdleDialog("Atitle_kszhdbaogao") { loadUIXml(); }

  void setData(const WarReport& report) {
    // A report of the same kind may overwrite the figures on screen, but one of the other kind has
    // to wait, or the two would be mixed.
    if (_type && _type != report.type) return later_.push_back(report);
    _type = report.type;
    const Reply& reply = report.data;
    // A later report without a gift leaves the one already held.
    if (reply.has("daypi")) _hd_data = reply.object("daypi");

    for (const auto& [id, key] :
         {std::pair("text_expnum", "exp"), {"text_cionnum", "coin"}, {"text_liliannum", "zhenq"}})
      writeGiven(id, reply, key);
    // Fights and goods must be written before `arrange`, which measures the texts and reads the
    // loot counts back from them.
    showFights(reply);
    showGoods(reply);
    write("text_curlev", Language::getstr("qv_ac_1016", {{"num", info().level}}));
    arrange(reply);
  }

  void hide() override {
    if (disposed()) return;
    // The exchange empties the field whatever the kind of report, so a repeated call can't offer
    // the same gift twice.
    if (const auto gift = std::exchange(_hd_data, {}); gift && _type == ABSENCE)
      offerDayGift(*gift);
    actions::showPlayTimeNotice();
    // The queue is moved into a local before the base class hides the window, so the loop below
    // needs none of this object's members.
    const std::vector<WarReport> later = std::exchange(later_, {});
    IdleDialog::hide();
    for (const WarReport& report : later) {
      core::openWindow("qvbaogaowin", report);
      // Sent only after the window has been opened with its report, because the listener changes
      // the title only if the report on display is one of an absence.
      if (report.type == ABSENCE) core::send(BT_LIXIAN);
    }
  }

 private:
  void onInitUIComplete() override {
    setTexts({{"textarea_4", "war_jisuanjieguo"},
              {"textarea_7", "war_zai"},
              {"textarea_9", "war_nei"},
              {"textarea_18", "war_zb1"},
              {"textarea_19", "war_zb2"},
              {"textarea_20", "war_zb3"},
              {"textarea_21", "war_zb4"},
              {"textarea_22", "war_zb5"},
              {"textarea_23", "war_bingshucanjuan"},
              {"textarea_45", "war_ditu"},
              {"textarea_47", "war_zhandoule"},
              {"textarea_49", "war_ci"},
              {"ok_btn", "war_shouxia"}});
    for (const Loot& loot : LOOT) write(loot.unit, Language::getstr("war_jian"));
    setLabels({{"textarea_17", "war_huode"},
               {"textarea_50", "war_zhansheng"},
               {"textarea_52", "war_zhanbai"},
               {"textarea_54", "war_jingyanhuode"},
               {"textarea_56", "war_yinliang"},
               {"textarea_58", "war_huodelilian"}});
    for (const Loot& loot : LOOT) showIcons({{loot.cell, loot.picture}});
    // Gives the sentence a time of zero until a report brings `wart`.
    write("text_time", timeStrEx(0, "war_fen"));
    showProceeds(false);

    scene_.load("war_report", "jpg", [this](const display::Texture& scene) {
      // Loading may end after the window is gone, or without a picture; either way there is
      // nothing to add to.
      if (!scene || disposed()) return;
      auto& image = ui<ui::BrelPanel>("scene")->add<display::Image>(scene);
      // Starts transparent so that the picture fades in instead of popping up over the open
      // window.
      image.setAlpha(0);
      tween(300ms).fadeTo(image, 1);
    });
    onTap("ok_btn", [this] { hide(); });
    addListener(BT_LIXIAN, [this] {  // that report may still wait
      if (_type == ABSENCE) title(Language::getstr("Atitle_lixianbaogao"));
    });
  }

  void showFights(const Reply& reply) {
    if (reply.has("wart")) write("text_time", timeStrEx(reply.real("wart"), "war_fen"));
    if (writeGiven("text_warnum", reply, "warc")) {
      // The presence of `ptfail` decides, not its value, and it applies to the whole report: 30
      // fights show as 30 won and 0 lost, or the other way round.
      const bool lost = reply.has("ptfail");
      write("text_winnum", lost ? "0" : reply.text("warc"));
      write("text_failnum", lost ? reply.text("warc") : "0");
    }
    // A stage that isn't in the library leaves the map name unchanged.
    if (const auto* stage = model::FubenLib::getInstance().getStageById(reply.real("curfbid")))
      write("text_mapname", stage->stagename);
  }

  void showGoods(const Reply& reply) {
    eachKnownItem(reply, "items", [this](const model::ShopItemDataQV&, std::int32_t count) {
      write("text_itemnum", std::to_string(count));
    });
    if (reply.integer("zbprice") > 0) writeGiven("text_zbmony", reply, "zbprice");

    std::vector<std::string> pieces;
    if (reply.has("getpz")) pieces = core::splitToKeep(reply.text("getpz"), ',');
    bool any = false;
    // The position in `getpz` is the index into LOOT. The limit keeps a longer list from reaching
    // the fragments' row, and a shorter one leaves the remaining counts as they are.
    for (std::size_t quality = 0; quality < std::min(pieces.size(), QUALITIES); ++quality) {
      const std::int32_t got = core::toInteger(pieces[quality]);
      write(LOOT[quality].count, std::to_string(got));
      // For "0,2,0" the second number sets this, and the line about gear is shown. Fragments don't
      // count towards it.
      any |= got != 0;
    }
    write("textarea_info", Language::getstr(any ? "war_maichuzbyl" : "qv_ac_1015"));
  }

  // Closes the gaps around the figures in the sentences, and dims the loot of which none was won.
  void arrange(const Reply& reply) {
    closeUp({"textarea_45", "text_mapname"});
    closeUp({"textarea_7", "text_time", "textarea_9", "textarea_47", "text_warnum", "textarea_49"});
    closeUp({"textarea_50", "text_winnum", "textarea_52", "text_failnum"}, 22);
    for (const Loot& loot : LOOT) {
      closeUp({loot.count, loot.unit});
      // Compares the displayed text, so a count of none must read exactly "0" for its cell to be
      // dimmed.
      ui(loot.cell)->setAlpha(ui<ui::BrelNewText>(loot.count)->text() == "0" ? 0.35 : 1);
    }
    // Without `zbprice` the price and its picture keep their present visibility; with it they show
    // only above zero.
    if (reply.has("zbprice")) showProceeds(reply.integer("zbprice") > 0);
    exp_.glide(info().exp, info().expMax, false, 900ms);
  }

  void showProceeds(bool shown) {
    ui("text_zbmony")->setVisible(shown);
    ui("image_zbmony")->setVisible(shown);
  }

  // Each of these texts begins where the letters of the one before it end.
  void closeUp(std::initializer_list<std::string_view> ids, double gap = 10) {
    // The first text stays where it is and anchors the row, so repeated calls don't make it drift.
    // If it starts at 100 and its letters are 60 wide, the second goes to 170 with the default
    // gap.
    double x = ui(*ids.begin())->x();
    for (const std::string_view id : ids) {
      ui::BrelNewText& text = *ui<ui::BrelNewText>(id);
      text.setX(x);
      x += text.textBounds().width + gap;
    }
  }

  static void offerDayGift(const core::Fields& gift) {
    std::vector<std::string> period = core::splitToKeep(gift.text("actime"), ',');
    // Makes sure that both the start and the end can be indexed even if the field holds fewer
    // parts.
    period.resize(2);
    const double now = core::snsdata::getInstance().ServerTime;
    // Both ends of the period are included; outside it neither the icon nor the window is touched.
    if (!(core::toReal(period[0]) <= now && now <= core::toReal(period[1]))) return;
    // Must come before the comparison below, which reads the same count.
    actions::take(gift, "daypaynum", info().daypaynum);
    // The VIP level is the limit: a count of 2 at VIP 3 still opens the offer, a count of 3 hides
    // the icon.
    if (info().daypaynum >= info().vip || info().level < DAY_GIFT_LEVEL)
      return core::send(core::HIDE_DAY_GIFT_ICON);
    core::send(core::SHOW_DAY_GIFT_ICON);
    core::openWindow("qvdaywin", core::Fields(platform::Json{{"info", gift.json()}}));
  }

  // Gear of each quality, then the fragments.
  static constexpr struct Loot {
    // The order of the rows matters: the first five are indexed by quality, and the last gets its
    // count from the reply's `items`.
    std::string_view cell, picture, count, unit;
  } LOOT[] = {{"cell_1", "10114", "text_zb1num", "textarea_36"},
              {"cell_2", "10123", "text_zb2num", "textarea_37"},
              {"cell_3", "10132", "text_zb3num", "textarea_39"},
              {"cell_4", "10141", "text_zb4num", "textarea_40"},
              {"cell_5", "10154", "text_zb5num", "textarea_41"},
              {"cell_6", "21104", "text_itemnum", "textarea_42"}};

  static constexpr int ABSENCE = 1;  // the `type` of its report
  // Empty until the first report arrives, which is therefore accepted whatever its kind.
  std::optional<int> _type;
  std::vector<WarReport> later_;         // those of the other kind, until he has read this one
  std::optional<core::Fields> _hd_data;  // the daily gift, to be offered on closing
  ui::PictureFile scene_;
  ui::FillBar exp_{*this, "image_exp"};
};

using namespace frame::steps;
const frame::Windows reportRows{[](frame::WindowTable& table) {
  table.reuse<QVWarBaogaoWin>("qvbaogaowin").once(add).then(name, setData, show);
}};

}  // namespace
}  // namespace battle
