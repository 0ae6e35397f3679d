/*
 * Lists the generals of one kind who aren't deployed and lets the player send one out. The window
 * picks them from the roster, wraps each in a Resting and hands them to the row list, whose rows
 * send the command and close the window by its name. Opening it sets the kind through setData, and
 * a newly recruited general makes it build the list again for that same kind.
 */
#include "actions/steps.h"
#include "core/language.h"
#include "features/generals/openers.h"
#include "features/generals/shared/looks.h"
#include "frame/window_table.h"
#include "model/guide_flags.h"
#include "ui/blocks/pointing_hand.h"
#include "ui/blocks/row_list.h"
#include "ui/blocks/titled_dialog.h"
#include "ui/item_window.h"

namespace generals {
namespace {

constexpr const char* DEPLOY_GUIDE = "hint_wujiang_shangzhen";

struct Resting {
  General general;
  bool guided = false;  // a hand points at his deploy button
};

class QVWujiangShangZhenSubWin final : public ui::GameItemWindow {
 public:
  QVWujiangShangZhenSubWin() { loadUIXml(); }

  // Can be called again for another general: every part is set afresh, the hand included, and the
  // tap handlers read general_ when tapped, so they act on the latest one.
  void setData(const Resting& resting) {
    const General& general = general_ = resting.general;
    setName("general_" + std::to_string(general->severid));
    ui<display::Image>("image_head")->setTexture(headOf(*general));
    ui<display::Image>("image_kind")
        ->setTexture(ui::picture("cn_newui1", tabOf(*general) == 0 ? "fujiang_1" : "jushi_1"));
    write("text_name", nameOf(*general));
    // Each quality gives both the field to write, by its mark, and the member of the general to
    // read.
    for (const Quality& quality : QUALITIES)
      write(std::string("text_") + quality.mark, core::Language::getstr(quality.labelKey) + "：" +
                                                     std::to_string((*general).*quality.value));
    showHand(resting.guided);
  }

 private:
  void onInitUIComplete() override {
    onTap("btn_view", [this] {
      core::send(CHAKAN_WJ, general_);
      core::send(core::CLOSE_WINDOW, "wujiangshagnzhenwin");
    });
    onTap("btn_deploy", [this] {
      ui_wj_sz_net(general_->severid);
      core::send(core::CLOSE_WINDOW, "wujiangshagnzhenwin");
    });
  }

  // An old hand goes first, so repeated calls never leave two. The pointer is cleared in the same
  // step and can't outlive the hand.
  void showHand(bool shown) {
    if (hand_) std::exchange(hand_, nullptr)->dispose();
    if (!shown) return;
    hand_ = &add<ui::PointingHand>();
    hand_->setName("hand");
    hand_->pointAt(*ui("btn_deploy"));
  }

  General general_;
  ui::PointingHand* hand_ = nullptr;
};

// The generals of one kind who aren't deployed.
class QVWujiangShangZhenWin final : public ui::TitledDialog {
 public:
  QVWujiangShangZhenWin() : TitledDialog("Atitle_wujiangshangzhen") { loadUIXml(); }

  // Any value but "0" means the second kind. The list goes back to its start only here, not when
  // an event refreshes it.
  void setData(const std::string& tab) {
    tab_ = tab == "0" ? 0 : 1;
    refresh();
    list_.scrollTo(0);
  }

 private:
  void onInitUIComplete() override {
    setTexts({{"btn_duihuan", "wj_duihuan"},
              {"text_1", "wj_shangzhen_text1"},
              {"text_2", "wj_shangzhen_text2"},
              {"text_3", "wj_shangzhen_text3"},
              {"text_4", "wj_shangzhen_text4"}});
    onTap("btn_duihuan", openExchange);
    addListener(GET_WUJIANG_END, [this] { refresh(); });  // the exchange opens above this list
  }

  void refresh() {
    std::vector<Resting> resting;
    for (const General& general : actions::getMe().QVWujiangLis)
      if (general->status == 0 && tabOf(*general) == tab_) resting.push_back({general});
    // With no rows guides() isn't asked, because asking marks the guide as seen; an empty list
    // leaves it for a later one.
    if (!resting.empty()) resting.front().guided = guides();
    list_.show(std::move(resting));
  }

  // The first list that has somebody to deploy shows how, for as long as it is open.
  bool guides() {
    // The flag is saved at once, so guides_ has to remember the answer: a refresh after the save
    // must still get its hand.
    if (model::JuqingLib::canJuqing(DEPLOY_GUIDE)) {
      model::JuqingLib::saveClientData(DEPLOY_GUIDE);
      guides_ = true;
    }
    return guides_;
  }

  ui::RowList<QVWujiangShangZhenSubWin, Resting> list_{
      *this, "list", "wj_none_resting", {.onWood = true}};
  std::size_t tab_ = 0;
  bool guides_ = false;
};

using namespace frame::steps;
const frame::Windows deployListRows{[](frame::WindowTable& table) {
  // The rows send this same name with CLOSE_WINDOW, so a change here has to be made there too.
  table.reuse<QVWujiangShangZhenWin>("wujiangshagnzhenwin").once(add).then(name, setData, show);
}};

}  // namespace
}  // namespace generals
