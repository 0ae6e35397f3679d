/*
 * Shows the state of the guild's challenge and lets the player act on it. The state lies in four
 * fields, which change through three events: the fetched state, the reply to a sign-up, and a
 * declaration made in another dialog. Each handler updates the fields and then calls refresh(),
 * which writes them to the page, and act() reads the same fields to decide what the great button
 * does. The listeners are added before the state is asked for, so that the reply finds them.
 */
#include "actions/steps.h"
#include "core/language.h"
#include "features/challenge/commands.h"
#include "features/challenge/difficulty.h"
#include "frame/window_table.h"
#include "model/divine_generals.h"
#include "ui/blocks/needs.h"
#include "ui/blocks/picture_file.h"

namespace challenge {
namespace {

using core::Language;

// The challenge's page. Its one great button declares the challenge, and then signs up for it.
class QVMingmenWindow final : public ui::GameNewWindow {
 public:
  QVMingmenWindow() { loadUIXml(); }

 private:
  static constexpr int CONTROLS = 8;
  // A reply with any other code passes without a message and changes nothing.
  enum SignUpCode { SIGNED_UP = 0, NOTHING_DECLARED = 2, SIGNED_UP_BEFORE = 3 };

  void onInitUIComplete() override {
    setTexts({{"title", "Atitle_shenjtiaozhan"},
              {"scalin_3", "qv_ac_1314"},
              {"scalin_6", "qv_ac_1315"},
              {"scalin_7", "qv_ac_1316"},
              {"scalin_8", "qv_ac_1317"}});
    // This text stands until the first refresh() writes the count in its place.
    write("scalin_5", Language::getstr("mj_yibaomingshuliang") + ":");
    onTap("scalin_4", [this] { act(); });
    onTap("scalin_6", [] { core::openWindow("qvmjcanzhanwin"); });
    onTap("scalin_7", [] { core::openWindow("qvmjzhankuangwin"); });
    onTap("scalin_8", [] { core::openWindow("qvmjinfowin"); });

    addListener(UI_S_SJTZ_DK, [this](const net::Reply& reply) { takeState(reply); });
    addListener(UI_S_SJTZ_BM, [this](const net::Reply& reply) { takeSignUp(reply); });
    addListener(XUANZHAN_END, [this](const Declaration& made) { takeDeclaration(made); });
    // Without a guild nothing is asked, and the fields keep their first values.
    if (ui::met({ui::need(actions::info().clanid > 0, "qv_ac_325")})) ui_s_sjtz_dk_net();
  }

  // Each control keeps its middle on the same spot of the stretched picture.
  void reSetScalingWin() override {
    for (int number = 1; number <= CONTROLS; ++number) {
      DisplayObject& control = *ui("scalin_" + std::to_string(number));
      const double half = control.height() / 2;
      // A control 100 high at y 200 has its middle at 250. With a proportion of 1.5 the middle
      // goes to 375 and the control to y 325, its height unchanged.
      control.setY((control.y() + half) * scalingProportion - half);
    }
    ui<ui::BrelPanel>("rootWin")->put(*ui("header"));
    ground_.load("shengjiangbg", "jpg",
                 whileLiving([this](const display::Texture& picture) { layGround(picture); }));
  }

  void layGround(const display::Texture& picture) {
    // The page works without its picture, so a failed load just leaves the ground as it was.
    if (!picture) return;
    ui::BrelPanel& area = *ui<ui::BrelPanel>("scalingWin");
    area.add(std::make_unique<display::Image>(picture), 1).resize(area.area().width, scalingHeight);
  }

  void takeState(const net::Reply& reply) {
    hasXuanzhan_ = reply.integer("isxz") != 0;
    isbaom_ = reply.integer("isbaom") != 0;
    declared_ = {reply.integer("fbid"), reply.integer("stageid")};
    baomingnum_ = reply.integer("baomc");
    refresh();
  }

  // The event comes for refusals too, so the code has to be looked at here. Only a success touches
  // the fields.
  void takeSignUp(const net::Reply& reply) {
    if (reply.ret() == NOTHING_DECLARED) core::alertWindowQV(Language::getstr("qv_ac_495"));
    if (reply.ret() == SIGNED_UP_BEFORE) core::alertWindowQV(Language::getstr("qv_ac_496"));
    if (reply.ret() != SIGNED_UP) return;
    isbaom_ = reply.integer("isbaom") != 0;
    // The count is raised here and not fetched again: 7 becomes 8 until the next full state
    // replaces it.
    ++baomingnum_;
    core::alertWindowQV(Language::getstr("qv_ac_494"));
    refresh();
  }

  // The officer who declares the challenge is the first to be signed up for it.
  void takeDeclaration(const Declaration& made) {
    hasXuanzhan_ = isbaom_ = true;
    declared_ = made;
    baomingnum_ = 1;
    refresh();
  }

  void refresh() {
    write("scalin_2", stageLine());
    setTexts({{"scalin_4", hasXuanzhan_ ? "qv_ac_487" : "qv_ac_485"}});
    write("scalin_5", Language::getstr("qv_ac_486") + "：" + std::to_string(baomingnum_));
  }

  std::string stageLine() const {
    const auto* general = model::QVShenjiangLib::getInstance().getData(declared_.fbid);
    // Both tests are needed. Before a declaration declared_ holds its defaults, general 1 and
    // difficulty 1, which would otherwise be shown as if they had been chosen. A general that the
    // library doesn't know gives an empty line as well.
    if (!hasXuanzhan_ || !general) return "";
    return general->name + "(" + difficultyWord(declared_.stageid) + ")";
  }

  // Before a declaration the button opens the choice of a general, and the result comes back
  // through XUANZHAN_END. After it the button signs up, unless isbaom_ already tells that the
  // player has done so.
  void act() const {
    if (!hasXuanzhan_)
      core::openWindow("qvmingmenstagewin");
    else if (ui::met({ui::need(!isbaom_, "qv_ac_493")}))
      ui_s_sjtz_bm_net();
  }

  ui::PictureFile ground_;
  bool hasXuanzhan_ = false;  // the guild has declared its challenge
  bool isbaom_ = false;       // the player has signed up
  Declaration declared_;
  std::int64_t baomingnum_ = 0;  // how many have signed up
};

using namespace frame::steps;
const frame::Windows altarRows{[](frame::WindowTable& table) {
  table.page<QVMingmenWindow>("qvmingmenwin").once(add).then(name, show, add);
}};

}  // namespace
}  // namespace challenge
