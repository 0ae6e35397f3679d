/*
 * Lists the guild's members with their sign-up for the challenge, and counts both groups. The
 * window adds its listener first and then sends the command, and the reply fills the two totals
 * and the rows. Rows and totals share one test, hasJoined(), so they can't disagree.
 */
#include <algorithm>

#include "core/language.h"
#include "features/challenge/commands.h"
#include "frame/window_table.h"
#include "ui/blocks/row_list.h"
#include "ui/blocks/titled_dialog.h"
#include "ui/item_window.h"

namespace challenge {
namespace {

using core::Language;

bool hasJoined(const core::Fields& member) {
  return member.integer("isbm") != 0;
}

class QVCanzhanItem final : public ui::GameItemWindow {
 public:
  QVCanzhanItem() { loadUIXml(); }

  void setData(const core::Fields& member) {
    write("text_name", member.text("name"));
    write("text_level", member.text("lv"));
    write("text_power", member.text("zhanli"));
    write("text_status", hasJoined(member) ? "已参战" : "未参战");
    // The colour is set in both cases, so a row that is filled again doesn't keep the colour of
    // its last member.
    for (const char* column : {"text_name", "text_level", "text_power", "text_status"})
      ui<ui::BrelNewText>(column)->inColor(hasJoined(member) ? 0x990000 : 0x777777);
  }
};

// The guild's members, and who of them has signed up.
class QVMJCanzhanWin final : public ui::TitledDialog {
 public:
  QVMJCanzhanWin() : TitledDialog("Atitle_canzhanmingdan") { loadUIXml(); }

 private:
  void onInitUIComplete() override {
    setTexts({{"head_name", "mj_wanjia"},
              {"head_level", "qv_ac_219"},
              {"head_power", "qv_ac_800"},
              {"head_status", "mj_zhuangtai"}});
    addListener(UI_SJTZ_CZMD, [this](const net::Reply& reply) {
      // The command passes on refusals as well, and a refused reply must not be read as an empty
      // guild.
      if (reply.ret() == 0) refresh(reply.list("czmd"));
    });
    ui_s_sjtz_czmd_net();
  }

  void refresh(const std::vector<core::Fields>& members) {
    const auto joined = std::ranges::count_if(members, hasJoined);
    write("text_joined", Language::getstr("qv_ac_990", {{"num", joined}}));
    // Of 30 members with 12 signed up, 18 are absent. ssize() is signed like the count, so the
    // subtraction stays signed, and an empty list gives 0 and 0.
    write("text_absent", Language::getstr("qv_ac_991", {{"num", std::ssize(members) - joined}}));
    list_.show(members);
  }

  ui::RowList<QVCanzhanItem, core::Fields> list_{*this, "list", "mj_no_members"};
};

using namespace frame::steps;
const frame::Windows participantRows{[](frame::WindowTable& table) {
  table.reuse<QVMJCanzhanWin>("qvmjcanzhanwin").once(add).then(name, show);
}};

}  // namespace
}  // namespace challenge
