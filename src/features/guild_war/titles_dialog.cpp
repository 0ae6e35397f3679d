/*
 * Lists four fixed titles with their descriptions and effects; the words come from the language
 * table by number, and nothing is asked of the server.
 */
#include "frame/window_table.h"
#include "ui/blocks/row_list.h"
#include "ui/blocks/titled_dialog.h"
#include "ui/item_window.h"

namespace guild_war {
namespace {

class IconQvchenghaojuntuanitem final : public ui::GameItemWindow {
 public:
  IconQvchenghaojuntuanitem() { loadUIXml(); }

  // The number is appended to three keys: 3 reads "qv_juntuan_changhao_title3" and its "miaoshu3"
  // and "buff3" fellows. A further title needs all three texts and its number in the list below.
  void setData(int number) {
    const std::string n = std::to_string(number);
    setTexts({{"text_title", "qv_juntuan_changhao_title" + n},
              {"text_miaoshu", "qv_juntuan_changhao_miaoshu" + n},
              {"text_buff", "qv_juntuan_changhao_buff" + n}});
  }
};

// The four titles that guilds can win in the war.
class QVJuntuanzhanChenhao final : public ui::TitledDialog {
 public:
  QVJuntuanzhanChenhao() : TitledDialog("Atitle_zhanhunzhil") { loadUIXml(); }

 private:
  void onInitUIComplete() override {
    setTexts({{"info_text", "qv_ac_975"}});
    titles_.show({1, 2, 3, 4});
  }

  ui::RowList<IconQvchenghaojuntuanitem, int> titles_{*this, "container", "", {.gap = 20}};
};

using namespace frame::steps;
const frame::Windows warTitleRows{[](frame::WindowTable& table) {
  table.recreate<QVJuntuanzhanChenhao>("qvjuntuanchenghaowin").then(add, name, show);
}};

}  // namespace
}  // namespace guild_war
