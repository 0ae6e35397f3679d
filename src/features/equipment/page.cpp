/*
 * Shows the hero's portrait, worn gear, nation badge and attributes, with buttons that lead to
 * related windows. Once the layout is loaded, the buttons are bound and the listeners added; the
 * scaling step then places the scene, creates the portrait and fills in the first values. From
 * then on each event redraws just the parts it concerns, reading the current player data anew. The
 * hints about better gear and idle generals are worked out again whenever the page is shown.
 */
#include <algorithm>

#include "actions/steps.h"
#include "core/home_events.h"
#include "core/language.h"
#include "features/bag/commands.h"
#include "features/equipment/shared/portrait.h"
#include "features/equipment/slots.h"
#include "features/role/commands.h"
#include "frame/window_table.h"
#include "resources/res_lib.h"
#include "ui/blocks/confirm.h"
#include "ui/blocks/face_button.h"
#include "ui/widgets/movie.h"

namespace equipment {
namespace {

using actions::info;

// From the first level on, the generals' button works; from the second on, having no general at
// all raises the red dot.
constexpr std::int32_t GENERALS_LEVEL = 2, GENERALS_EXPECTED_LEVEL = 20;
constexpr std::int32_t BRONZE_SOUL = 50001;

// The player should have a general by now, or has some and deploys none.
bool generalsNeedAttention() {
  const auto& generals = actions::getMe().QVWujiangLis;
  // The empty list needs its own answer, because all_of is true for an empty range. Without
  // generals, level 19 gives no dot and level 20 does; with some, a single one whose status isn't
  // 0 is enough to clear it.
  if (generals.empty()) return info().level >= GENERALS_EXPECTED_LEVEL;
  return std::ranges::all_of(generals, [](const auto& general) { return general->status == 0; });
}

// The hero among his gear, above his attributes. The page is kept once it is made, and goes on
// following the events while it is hidden.
class QVZhuangbeiWin final : public ui::GameNewWindow {
 public:
  QVZhuangbeiWin() { loadUIXml(); }

  void show() override {
    GameNewWindow::show();
    slots_.markBetterGear();
    // No listener updates this dot, so it is as fresh as the last call of show.
    redImg_->show(generalsNeedAttention());
  }

 private:
  void onInitUIComplete() override {
    setTexts({{"title", "Atitle_zhuangbei"},
              {"wujiang_btn", "zb_bujiang"},
              {"xiangqing_btn", "zb_xiangqing"},
              {"xueliang_name", "text_zd_5"},
              {"fali_name", "text_zd_7"}});
    redImg_ = &ui<ui::BrelNewButton>("wujiang_btn")->add<ui::RedDot>(184, -8);
    onTap("wujiang_btn", [this] { openGenerals(); });
    onTap("xiangqing_btn", [] { core::openWindow("roleinfo"); });
    onTap("btn_guantong", [] { core::openWindow("guantongbamaiAlert", 0); });
    onTap("btn_gongmin", [] { core::openWindow("baoshigongmingAlert", 0); });
    listen();
  }

  void listen() {
    // The change clears the slot's better-gear mark, so a sender that wants the mark there must
    // send BETTER_GEAR_FOR after this event, not before it.
    addListener(HUAN_ZB_END, [this](std::int32_t position) {
      slots_.mark(position, false);
      slots_.empty(position);
      refresh();
    });
    addListener(HUAN_ZB_END_LONGHUN, [this] {
      slots_.empty(Slots::TOKEN);
      slots_.showWorn();
    });
    addListener(TAOZHUANG_ZHUANYI_UPDATE, [this] { slots_.showWorn(); });
    addListener(TAOZHUANG_SHUXING_UPDATE, [this] { slots_.showWorn(); });
    addListener(model::BETTER_GEAR_FOR, [this](std::int32_t place) { slots_.mark(place, true); });
    addListener(model::UPDATE_ME_ATTRIBUTE, [this] { refresh(); });
    // Unlike the event above, this one leaves the slots as they are and rewrites the texts alone.
    addListener(actions::ONLY_UPDATE_ME_ATTRIBUTE, [this] { updateAttr(); });
    addListener(core::HEADCOUNT_CHANGED, [this] { onCountChange(); });
    addListener(role::UPDATE_ZHENYING_INFO, [this] { showNation(); });
    // The portrait is created in reSetScalingWin, which has to run before a wing event arrives.
    // Passing 0 stands for no wings.
    addListener(core::CHIBANG_WEAR_UPDATE, [this] { portrait_->showWings(info().zbWings_cur_on); });
    addListener(core::CHIBANG_OFF_UPDATE, [this] { portrait_->showWings(0); });
  }

  // Moves the buttons to fit the scene's scaled height, then adds what depends on their final
  // places. It must run once per window: a second run would scale positions that are scaled
  // already, and add the loops and the portrait again.
  void reSetScalingWin() override {
    constexpr std::size_t ABOVE_THE_GROUND = 1;
    ui::BrelPanel& scene = *ui<ui::BrelPanel>("scalingWin");
    for (DisplayObject* child : scene.children()) {
      if (!dynamic_cast<ui::BrelNewButton*>(child)) continue;
      const double half = child->height() / 2;
      // Scales the button's centre and keeps its size. With y = 100, a height of 80 and a
      // proportion of 1.2, the centre moves from 140 to 168, and y becomes 128.
      child->setY((child->y() + half) * scalingProportion - half);
    }
    // The loops copy the buttons' positions, so they come after the move. They also add children
    // to the scene, which mustn't happen while the loop above walks through them.
    addLoop("btn_gongmin", "saneffect_");
    addLoop("btn_guantong", "yuaneffect_");
    portrait_ = &scene.add(std::make_unique<Portrait>(scene.area().width, scalingHeight,
                                                      scalingProportion, info().headUrl),
                           ABOVE_THE_GROUND);
    portrait_->showWings(info().zbWings_cur_on);
    ui<ui::BrelPanel>("rootWin")->put(*ui("panel_title"));  // its board overlaps the scene
    showNation();
    refresh();
  }

  // The loop's frames are as wide as the button, and begin at its corner.
  void addLoop(std::string_view button, std::string_view frames) {
    auto& loop = ui<ui::BrelPanel>("scalingWin")->add<ui::brelMovie>(50);
    loop.images(resources::ResLib::getInstance().getTextures("effect", frames));
    loop.moveTo(ui(button)->x(), ui(button)->y());
    // The loop covers its button, and taps have to reach the button beneath.
    loop.setTouchable(false);
    loop.start();
  }

  void refresh() {
    updateAttr();
    slots_.showWorn();
  }

  void updateAttr() {
    using core::Language;
    const model::UserInfo& hero = info();
    const auto line = [this](std::string_view id, std::string_view key, double value) {
      write(id, Language::getstr(key) + ":" + core::toText(value));
    };
    // These two values stand alone, because their captions are separate texts set in
    // onInitUIComplete.
    write("xueliang_text", core::toText(hero.qixue_attr));
    write("fali_text", core::toText(hero.fali_attr));
    line("liliang_text", "text_zd_1", hero.tongshuai_attr);
    line("wuli_text", "text_zd_2", hero.wuli_attr);
    line("zhili_text", "text_zd_3", hero.zhili_attr);
    line("zhengzhi_text", "text_zd_4", hero.zhengzhi_attr);
    line("gongji_text", "text_zd_9", hero.gongji_attr);
    line("fangyu_text", "text_zd_10", hero.fangyu_attr);
    line("bingfa_text", "qv_ac_903", hero.gongji_moulve_attr);
    line("bingfang_text", "qv_ac_904", hero.fangyu_moulve_attr);
    line("mingzhong_text", "text_zd_13", hero.mingzhong_attr);
    line("shanbi_text", "text_zd_14", hero.shanbi_attr);
    line("baoji_text", "text_zd_15", hero.baoji_attr);
    line("renxing_text", "text_zd_16", hero.renxing_attr);
    write("zhandouli_text", Language::getstr("text_gear_power") + core::toText(hero.zhanli));
    write("chenghao_text", hero.getChenghao());
    onCountChange();
  }

  void onCountChange() { write("name_text", "Lv." + core::toText(info().level) + info().myName); }

  void showNation() {
    Container& place = *ui<ui::BrelPanel>("zhenying_image");
    // The pointer is cleared along with the old badge, so that it doesn't dangle when the nation
    // has no emblem and the method returns early.
    if (zyimage_) std::exchange(zyimage_, nullptr)->removeFromParent();
    const display::Texture emblem = ui::nationBadge(info().zhenying);
    if (!emblem) return;
    zyimage_ = &place.add<display::Image>(emblem);
    zyimage_->resize(100, 100);
  }

  void openGenerals() {
    if (!ui::met({ui::need(info().level >= GENERALS_LEVEL, "text_generals_locked")})) return;
    if (!actions::getMe().QVWujiangLis.empty()) return core::openPage("qvwujiangwin");
    // The request is copied into the handler, since this method has returned by the time the
    // player answers.
    const bag::ExchangeRequest soul{model::ItemLib::getInstance().getItem(BRONZE_SOUL)};
    ui::confirm(*this, {.titleKey = "qv_ac_253",
                        .text = core::Language::getstr("qv_ac_254"),
                        .send = [soul] { core::openWindow("wujiangwupinduihuanWin", soul); }});
  }

  // Exists before the constructor's body loads the layout, so the widgets aren't there yet when it
  // is built.
  Slots slots_{*this};
  Portrait* portrait_ = nullptr;
  ui::RedDot* redImg_ = nullptr;
  display::Image* zyimage_ = nullptr;
};

using namespace frame::steps;
const frame::Windows pageRows{[](frame::WindowTable& table) {
  table.page<QVZhuangbeiWin>("qvzhuangbeiwin").kept().once(add).then(name, show, add);
}};

}  // namespace
}  // namespace equipment
