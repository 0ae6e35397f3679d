/*
 * Fills the player's card from the shared data behind `info()`. When the layout is complete, the
 * face is added, the link buttons get their labels and taps, and the card starts to listen for
 * changes. `setData` then writes the values, the remaining days of two cards, and the texts that
 * belong to the chosen face. It needs the layout step first, because it draws into the face made
 * there.
 */
#include <algorithm>
#include <cmath>

#include "actions/steps.h"
#include "core/game.h"
#include "core/language.h"
#include "core/public_data.h"
#include "frame/window_table.h"
#include "ui/blocks/backdrop.h"
#include "ui/blocks/face_button.h"
#include "ui/blocks/titled_dialog.h"

namespace profile {
namespace {

using actions::info;
using core::Language;

constexpr struct {
  const char *button, *labelKey, *window;
} CARD_LINKS[] = {{"btn_gaim", "qv_ac_1328", "qvgaimingwin"},
                  {"btn_chenghao", "geren_chenghao", "chenghao"},
                  {"btn_shuoming", "geren_shuoming", "gameshuoming"},
                  {"btn_vip", "geren_vip", "gameVip"},
                  {"btn_shezhi", "geren_shezhi", "qvguajishezhiwin"},
                  {"btn_gonggao", "geren_gonggao", "qvgonggaowin"},
                  {"btn_libao", "geren_libao", "libaocdk"}};

struct FigureTexts {
  std::string_view face;
  const char *descriptionKey, *talentKey;
};
// Looked up by the face's text, not by position. Faces "0" and "2" share one pair of texts.
constexpr FigureTexts FIGURE_TEXTS[] = {
    {"0", "qv_ac_936", "qv_ac_937"}, {"1", "qv_ac_934", "qv_ac_935"},
    {"2", "qv_ac_936", "qv_ac_937"}, {"3", "qv_ac_946", "qv_ac_947"},
    {"4", "qv_ac_940", "qv_ac_941"}, {"5", "qv_ac_938", "qv_ac_939"},
    {"6", "qv_ac_932", "qv_ac_933"}, {"7", "qv_ac_942", "qv_ac_943"},
    {"8", "qv_ac_944", "qv_ac_945"}};

// Counts full days only: an end 200000 seconds ahead gives 2, and one less than a day ahead gives
// 0. A past end is raised to 0 before the division, since `floor` would otherwise turn even one
// second ago into -1.
double wholeDaysUntil(double end) {
  return std::floor(std::max(0.0, end - core::snsdata::getInstance().ServerTime) / 86'400);
}

// The player's own card: an official's tally. Only his name follows later changes.
class Qvgerenxinxi final : public ui::TitledDialog {
 public:
  Qvgerenxinxi() : TitledDialog("Atitle_info") { loadUIXml(); }

  void setData() {
    showName();
    write("text_level", Language::getstr("qv_ac_928") + std::to_string(info().level));
    write("text_zhanli", Language::getstr("qv_ac_929") + std::to_string(info().zhanli));
    write("roleID", Language::getstr("qv_ac_930") + info().sid);
    ui::showVipBadge(*ui<display::Image>("imagebg"), info().vip);
    face_->show({.face = core::toInteger(info().headUrl)});
    showCards();
    showNature();
  }

 private:
  void onInitUIComplete() override {
    face_ = &ui::addFace(*this, "container");
    for (const auto& link : CARD_LINKS) {
      setTexts({{link.button, link.labelKey}});
      // The tap runs long after the loop, so it keeps a copy of the pointer to the window's name
      // and not the loop's reference `link`.
      onTap(link.button, [window = link.window] { core::openWindow(window); });
    }
    ui("btn_libao")->setVisible(model::JData::getInstance().excode == 1);
    // The name is read afresh from `info()`, so whoever sends the event must have changed the data
    // before.
    addListener(core::HEADCOUNT_CHANGED, [this] { showName(); });
  }

  void showName() { write("text_name", Language::getstr("qv_ac_927") + info().myName); }

  void showCards() {
    constexpr int IOS = 3;
    const bool onIos = core::Game::getInstance().osIndex == IOS;
    write("yuekashenyu", Language::getstr(onIos ? "qv_ac_923" : "qv_ac_925",
                                          {{"num", wholeDaysUntil(info().vipcard1)}}));
    write("niankashengyu", Language::getstr(onIos ? "qv_ac_924" : "qv_ac_926",
                                            {{"num", wholeDaysUntil(info().vipcard2)}}));
    // Both lines are written in any case; this flag only decides whether they can be seen.
    for (const char* line : {"yuekashenyu", "niankashengyu"})
      ui(line)->setVisible(core::PublicData::getInstance().yuekaDis);
  }

  void showNature() {
    const auto aptitude = [](std::string_view key, std::int32_t value) {
      return Language::getstr(key) + std::to_string(value);
    };
    write("textinfo2",
          Language::getstr("qv_ac_931") +
              core::join(
                  {aptitude("text_zd_27", info().wuxing), aptitude("text_zd_28", info().jiyuan),
                   aptitude("text_zd_29", info().hengxin), aptitude("text_zd_30", info().qiyun)},
                  " "));
    // The projection compares `headUrl` with the `face` of each row, as text. The number given to
    // the face picture above plays no part here.
    const auto* texts = std::ranges::find(FIGURE_TEXTS, info().headUrl, &FigureTexts::face);
    // A face without a row leaves both texts as they are; going on would read past the table's
    // end.
    if (texts == std::end(FIGURE_TEXTS)) return;
    write("textinfo1", Language::getstr(texts->descriptionKey, {{"temp", std::string("\n")}}));
    write("textinfo3", Language::getstr(texts->talentKey));
  }

  ui::Backdrop tally_{*this, "tally", "profile_tally", "png"};
  // Null until `onInitUIComplete` has run; `setData` uses it without a check.
  ui::FaceButton* face_ = nullptr;
};

using namespace frame::steps;
const frame::Windows cardRows{[](frame::WindowTable& table) {
  table.recreate<Qvgerenxinxi>("gerenxinxi").then(add, setData, name, show);
}};

}  // namespace
}  // namespace profile
