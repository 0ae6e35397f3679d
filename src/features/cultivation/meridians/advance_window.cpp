/*
 * Compares a meridian's present grade with the next one and starts the attempt to raise it. The
 * chosen tab picks the entry of MERIDIANS, whose grade in info() leads to the table row with the
 * costs and the bonus. advance() checks the price and sends the command; the reply handler updates
 * info(), and UI_MERIDIAN_ADVANCED then makes refresh() draw the window anew.
 */
#include "actions/steps.h"
#include "core/formatting.h"
#include "core/language.h"
#include "features/cultivation/commands.h"
#include "features/cultivation/meridians/meridian.h"
#include "frame/window_table.h"
#include "model/meridian_grades.h"
#include "ui/blocks/item_icons.h"
#include "ui/blocks/needs.h"
#include "ui/blocks/tab_set.h"
#include "ui/blocks/tick_box.h"
#include "ui/blocks/titled_dialog.h"
#include "ui/widgets/panel.h"

namespace cultivation {
namespace {

using actions::info;
using core::Language;

std::string gradeName(std::int32_t grade) {
  return (grade == TOP_GRADE + 1 ? "??" : core::getDx(grade)) + Language::getstr("qv_ac_448");
}

// Tries to raise a meridian's grade by one. A failure costs as much as a success.
class QVJingmaiJinjieWin final : public ui::TitledDialog {
 public:
  QVJingmaiJinjieWin() : TitledDialog("Atitle_xiulianjinjie") { loadUIXml(); }

 private:
  using Grades = model::JingMaiLibQV;

  void onInitUIComplete() override {
    setTexts({{"textarea_7", "jingmai_dangqianxinxi"},
              {"textarea_8", "jingmai_xiajixinxi"},
              {"textarea_16", "jingmai_jinjiexiaohao"},
              {"textarea_18", "jingmai_suoxushuliang"},
              {"need_money_text", "jingmai_cailiaobuzu"},
              {"shengji_chenggong_text", "jingmai_chenggonggailv"},
              {"btn_jingjie", "jingmai_jinjie"}});
    onTap("btn_jingjie", [this] { advance(); });
    addListener(tabs_.chosen, [this] { refresh(); });
    addListener(UI_MERIDIAN_ADVANCED, [this](const net::Reply& reply) {
      if (reply.ret() == 0) refresh();
    });
    refresh();
  }

  const Meridian& meridian() const { return MERIDIANS[tabs_.current()]; }
  std::int32_t grade() const { return meridian().gradeOf(info()); }

  void refresh() {
    // Done before the check for a row, so that no old icon stays behind when there is none.
    // Without it, each refresh would add one more icon to the panel.
    if (material_) material_->dispose();
    const Grades::Grade row = Grades::getInstance().getData(grade());
    write("text_needcion", row ? "x" + std::to_string(row->money_number) : "0");
    write("text_needitem",
          std::to_string(row ? actions::getMe().getPackCount(row->item) : 0) + "/1");
    if (!row) return;

    write("text_curjie", gradeName(grade()));
    write("text_curjie_info", bonusAt(grade()));
    write("text_nextjie", gradeName(grade() + 1));
    write("text_nextjieinfo", bonusAt(grade() + 1));
    write("shengji_chenggong_text", row->txt_success + "\n" + row->txt_failure);
    write("need_money_text", Language::getstr("qv_ac_451", {{"num", row->cost}, {"temp", "\n"}}));
    material_ = display::Watch(
        ui<ui::BrelPanel>("iconPanl")
            ->add<ui::IconQVShopItem>(row->item, 164, 164, ui::IconQVShopItem::HELD));
    ui<ui::BrelNewButton>("btn_jingjie")->actsOn(std::to_string(grade()));
  }

  std::string bonusAt(std::int32_t grade) const {
    const std::string attribute = Language::getstr(meridian().attributeKey);
    const Grades::Grade row = Grades::getInstance().getData(grade);
    // A grade without a row, as can happen for the next one, gets a text that names the attribute
    // but no number.
    return row ? Language::getstr("qv_ac_449", {{"name", attribute}, {"num", row->per}})
               : Language::getstr("qv_ac_450", {{"name", attribute}});
  }

  void advance() {
    const Grades::Grade row = Grades::getInstance().getData(grade());
    // The grade is checked ahead of the row, so the top grade is answered by its own text even if
    // the table has no row for it. Below this line the row is dereferenced.
    if (!ui::met({ui::need(grade() < TOP_GRADE, "qv_ac_438")}) || !row) return;
    const bool gold = payGold_.ticked();
    // Silver is due either way; the tick only decides whether gold or one piece of the material
    // goes with it. Tabs count from 0 and meridians from 1, so the third tab, index 2, sends 3.
    if (ui::met({ui::silver(row->money_number, "qv_ac_230"),
                 gold ? ui::gold(row->cost) : ui::items(row->item, 1, "qv_ac_439")}))
      ui_meridian_advanced(static_cast<std::int32_t>(tabs_.current()) + 1, gold ? 1 : 0);
  }

  ui::TabSet tabs_{
      *this, "tabs", {"qv_ac_440", "qv_ac_442", "qv_ac_444", "qv_ac_446"}, ui::TabSet::SMALL};
  ui::TickBox payGold_{*this, "btnSelect_2"};
  display::Watch<ui::IconQVShopItem> material_;
};

using namespace frame::steps;
const frame::Windows advanceRows{[](frame::WindowTable& table) {
  table.reuse<QVJingmaiJinjieWin>("qvjingmaijinwin").once(add).then(name, show);
}};

}  // namespace
}  // namespace cultivation
