// The two dialogs in which an officer chooses a general, and then a difficulty.

#include "actions/steps.h"
#include "core/convert.h"
#include "core/language.h"
#include "features/challenge/commands.h"
#include "features/challenge/difficulty.h"
#include "frame/window_table.h"
#include "model/divine_generals.h"
#include "ui/blocks/framed_picture.h"
#include "ui/blocks/monster_head.h"
#include "ui/blocks/needs.h"
#include "ui/blocks/row_list.h"
#include "ui/blocks/tab_set.h"
#include "ui/blocks/titled_dialog.h"
#include "ui/item_window.h"

namespace challenge {
namespace {

using core::Language;
using model::QVShenjiangData;

constexpr std::int32_t OFFICER = 3;  // the lowest post that may declare

// Both dialogs close as soon as a declaration has been made or refused.
class DeclaringDialog : public ui::TitledDialog {
 protected:
  // The listeners are added in the base, before the derived constructor loads its layout, so both
  // dialogs have them. XUANZHAN_OVER comes from a refusing server and also from declare(), when
  // the guild's level is too low.
  explicit DeclaringDialog(std::string_view titleKey) : TitledDialog(titleKey) {
    addListener(XUANZHAN_END, [this] { hide(); });
    addListener(XUANZHAN_OVER, [this] { hide(); });
  }
};

class QVMJStageItemWin final : public ui::GameItemWindow {
 public:
  QVMJStageItemWin() { loadUIXml(); }

  void setData(const QVShenjiangData& general) {
    head_.show(general.monsterhead);
    write("text_name", "Boss:" + general.name);
    write("text_drop", general.miaoshu);
    // The handler takes its own copy of the general, because the reference is only lent for this
    // call.
    onTap("btn_choose", [general] { core::openWindow("qvmingmennaduwin", general); });
  }

 private:
  ui::MonsterHead head_{*this, "boss_head"};
};

class QVMingmenStageWin final : public DeclaringDialog {
 public:
  QVMingmenStageWin() : DeclaringDialog("Atitle_xuanzeguanqia") { loadUIXml(); }

 private:
  void onInitUIComplete() override {
    setTexts({{"text_notes", "qv_ac_895"},
              {"note_2", "qv_ac_987"},
              {"note_3", "qv_ac_988"},
              {"note_4", "qv_ac_989"}});
    addListener(tabs_.chosen, [this] { refresh(); });
    // The first list is filled directly, without waiting for a tab to be chosen.
    refresh();
  }

  void refresh() {
    // Tabs count from 0 and typa from 1, so the first tab lists the generals of typa 1.
    const auto typa = static_cast<std::int32_t>(tabs_.current()) + 1;
    setTexts({{"note_1", typa == 1 ? "qv_ac_985" : "qv_ac_986"}});
    const model::QVShenjiangLib& table = model::QVShenjiangLib::getInstance();
    std::vector<QVShenjiangData> generals;
    // Ids run from 1 to listLength inclusive, and a gap in the table is passed over.
    for (std::int32_t id = 1; id <= table.listLength; ++id)
      if (const auto* general = table.getData(id); general && general->typa == typa)
        generals.push_back(*general);
    list_.show(std::move(generals));
  }

  // Both members are built before the constructor's body loads the layout, so onInitUIComplete()
  // can already use them.
  ui::TabSet tabs_{*this, "tabs", {"qv_ac_983", "qv_ac_984"}, ui::TabSet::SMALL};
  ui::RowList<QVMJStageItemWin, QVShenjiangData> list_{*this, "list"};
};

// The two checks end differently. Too low a post leaves the dialogs open, while too low a guild
// level sends XUANZHAN_OVER, which closes them without asking the server.
void declare(const QVShenjiangData& general, std::int32_t difficulty) {
  const model::UserInfo& member = actions::info();
  if (!ui::met({ui::need(member.clanpost >= OFFICER, "qv_ac_314")})) return;
  // Typa 1 needs guild level 2, typa 2 needs 4 and typa 3 needs 5. The step from 2 to 4 is why
  // typa 1 is set apart.
  const std::int32_t guildLevel = general.typa == 1 ? 2 : general.typa + 2;
  if (ui::met({ui::need(member.clanleve >= guildLevel, "qv_ac_315")}))
    ui_s_sjtz_xz_net(general.id, difficulty);
  else
    core::send(XUANZHAN_OVER);
}

class QVMJNanduItemWin final : public ui::GameItemWindow {
 public:
  QVMJNanduItemWin() { loadUIXml(); }

  // A difficulty whose reward the catalogue lacks stays blank, and can't be declared.
  void setData(const QVShenjiangData& general, std::size_t place) {
    // The place counts from 0 and the difficulty from 1: place 2 reads nadu.at(2) and declares
    // difficulty 3. A place beyond the general's list throws.
    const QVShenjiangData::Difficulty& terms = general.nadu.at(place);
    // The text up to the first comma is the item's id, so "310,2" gives "310". Without a comma,
    // find() returns npos and substr() takes the whole text.
    const auto reward =
        model::ItemLib::getInstance().getItem(terms.getitem.substr(0, terms.getitem.find(',')));
    ui("panel_terms")->setVisible(reward != nullptr);
    const auto difficulty = static_cast<std::int32_t>(place) + 1;
    // The handler is also set on a blank row, as it comes before the early return, and so it has
    // to test the reward itself. It holds copies, which stay valid after this call.
    onTap("btn_declare", [general, difficulty, reward] {
      if (reward) declare(general, difficulty);
    });
    if (!reward) return;

    constexpr const char* CHANCES[DIFFICULTIES] = {"qv_ac_851", "qv_ac_852", "qv_ac_853",
                                                   "qv_ac_854", "qv_ac_855"};
    icon_->show(ui::qualityFrame(reward->type), ui::itemPicture(reward.get()));
    write("text_reward", reward->title);
    write("text_cost", Language::getstr("qv_ac_850", {{"num", terms.needitem}}));
    write("text_difficulty", Language::getstr("qv_ac_856") + "：" + difficultyWord(difficulty));
    setTexts({{"text_chance", CHANCES[place]}});
  }

 private:
  void onInitUIComplete() override {
    // The panel owns the picture and icon_ only points to it. It is made here once, so the layout
    // must be complete before setData() uses the pointer.
    icon_ = &ui<ui::BrelPanel>("reward")->add<ui::FramedPicture>(120, 120);
  }

  ui::FramedPicture* icon_ = nullptr;
};

class QVMingmenNanduWin final : public DeclaringDialog {
 public:
  QVMingmenNanduWin() : DeclaringDialog("Atitle_xuanzenandu") { loadUIXml(); }

  // The list gets the same general five times, and each row picks its own difficulty by its place.
  void setData(const QVShenjiangData& general) { list_.show(std::vector(DIFFICULTIES, general)); }

 private:
  ui::RowList<QVMJNanduItemWin, QVShenjiangData> list_{*this, "list"};
};

using namespace frame::steps;
const frame::Windows declarationRows{[](frame::WindowTable& table) {
  table.reuse<QVMingmenStageWin>("qvmingmenstagewin").once(add).then(name, show);
  // Only this dialog has a setData step, since it needs the general that was chosen. The one above
  // reads its generals from the library.
  table.reuse<QVMingmenNanduWin>("qvmingmennaduwin").once(add).then(name, setData, show);
}};

}  // namespace
}  // namespace challenge
