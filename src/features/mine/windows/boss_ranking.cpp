/*
 * Lists the mine's bosses with the blessing of each and the player who holds it. The window asks
 * the server when its UI is ready and stays hidden until UI_KUANG_BOSS_RANK answers. refresh()
 * then joins the reply's holders to the local boss list and hands the finished rows to the row
 * list.
 */
#include "core/language.h"
#include "features/mine/commands.h"
#include "frame/window_table.h"
#include "model/mines.h"
#include "ui/blocks/hidden_until.h"
#include "ui/blocks/row_list.h"
#include "ui/blocks/titled_dialog.h"
#include "ui/item_window.h"

namespace mine {
namespace {

// One finished row. refresh() fills it by position, so the order of the three strings matters.
struct Blessing {
  std::string boss, description, holder;
};

class BlessingRow final : public ui::GameItemWindow {
 public:
  BlessingRow() { loadUIXml(); }

  void setData(const Blessing& blessing) {
    write("text_boss", blessing.boss);
    write("text_description", blessing.description);
    write("text_holder", blessing.holder);
  }
};

// The seven bosses, with the blessing of each and its holder.
class QVkuangBossInfoWin final : public ui::TitledDialog {
 public:
  QVkuangBossInfoWin() : TitledDialog("Atitle_yaolipaihang") { loadUIXml(); }

  void setdata() {}  // it asks the server itself, whatever it is given

 private:
  void onInitUIComplete() override {
    setTexts({{"head_boss", "kuang_yaoguaipaihang"},
              {"head_description", "kuang_yaolishuoming"},
              {"head_holder", "kuang_shousha"}});
    ui::hiddenUntil(*this, UI_KUANG_BOSS_RANK,
                    [this](const net::Reply& reply) { refresh(reply.object("list")); },
                    {.ask = ui_kuang_boss_rank_net});
  }

  void refresh(const core::Fields& holders) {
    std::vector<Blessing> blessings;
    // The local list decides which rows appear and in what order; the reply only adds holders,
    // found under the same key. A boss without an entry there gets a fixed text in place of a
    // name.
    for (const auto& [key, boss] : model::QVKuangBossList::getInstance().list)
      blessings.push_back({boss.num + " " + boss.name, boss.description,
                           holders.has(key) ? holders.object(key).text("username")
                                            : core::Language::getstr("qv_ac_523")});
    list_.show(std::move(blessings));
  }

  ui::RowList<BlessingRow, Blessing> list_{*this, "list"};
};

using namespace frame::steps;
const frame::Windows bossRankingRows{[](frame::WindowTable& table) {
  table.reuse<QVkuangBossInfoWin>("qvkuangbossinfowin").once(add).then(setdata, name, show);
}};

}  // namespace
}  // namespace mine
