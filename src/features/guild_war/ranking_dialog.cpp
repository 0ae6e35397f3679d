/*
 * Lists guilds in the order in which the server sends them, one row for each line of the reply's
 * "rank". The window is filled by setdata, which gives it the last season's title; for the running
 * season JUNTUANBIAOTI has to come afterwards, as it replaces only the title.
 */
#include "core/language.h"
#include "features/guild/shared/emblem.h"
#include "features/guild_war/commands.h"
#include "frame/window_table.h"
#include "ui/blocks/ranking_row.h"
#include "ui/blocks/row_list.h"
#include "ui/blocks/titled_dialog.h"
#include "ui/item_window.h"

namespace guild_war {
namespace {

class IconQvJTpaihang final : public ui::GameItemWindow {
 public:
  IconQvJTpaihang() {
    loadUIXml();
    mark_.moveTo(10, 43);
  }

  void setData(const std::string& line, std::size_t index) {  // "id,name,score,nation"
    std::vector<std::string> fields = core::splitToKeep(line, ',');
    // A short line leaves empty texts instead of reads past the end. "7,A,120,2" at index 0 shows
    // mark 1, name A, score 120 and the emblem of nation 2.
    fields.resize(4);
    mark_.show(static_cast<std::int32_t>(index) + 1);
    write("text_name", fields[1]);
    write("text_jifen", fields[2]);
    ui<display::Image>("emblem")->setTexture(guild::emblemOf(core::toInteger(fields[3])));
  }

 private:
  ui::RankMark& mark_ = add<ui::RankMark>();
};

// The guilds by their score, of the last season or of the running one.
class QVJuntuanzhanpaihang final : public ui::TitledDialog {
 public:
  QVJuntuanzhanpaihang() : TitledDialog("Atitle_shangqipaihang") { loadUIXml(); }

  void setdata(const core::Fields& reply) {
    // Set on each call, because an earlier use of the window may have left the other title.
    title(core::Language::getstr("Atitle_shangqipaihang"));
    std::vector<std::string> lines;
    // If "rank" is missing or no array, the list is shown with no rows.
    if (const platform::Json& rank = reply.json("rank"); rank.is_array())
      for (const platform::Json& line : rank) lines.push_back(core::toText(line));
    list_.show(std::move(lines));
    list_.scrollTo(0);
  }

 private:
  void onInitUIComplete() override {
    setTexts({{"textarea_1", "qv_ac_807"},
              {"textarea_2", "qv_ac_976"},
              {"textarea_3", "qv_ac_977"},
              {"textarea_4", "qv_ac_223"}});
    addListener(JUNTUANBIAOTI, [this] { title(core::Language::getstr("Atitle_jifenpaihang")); });
  }

  ui::RowList<IconQvJTpaihang, std::string> list_{
      *this, "container", "juntuan_wupaihang", {.gap = 0, .onWood = true}};
};

using namespace frame::steps;
const frame::Windows warRankingRows{[](frame::WindowTable& table) {
  table.reuse<QVJuntuanzhanpaihang>("Juntuanzhanpaihang").once(add).then(name, setdata, show);
}};

}  // namespace
}  // namespace guild_war
