/*
 * Explains a tapped thing in a popup, either as a note with a title and a body or as the list of
 * what a gift pack holds. setData looks at the kind of request, fetches the words from the
 * catalogue, the skill library or the language texts, and hands them to showNote or showPack. Both
 * panels start hidden, and the chosen one is made visible just before its card unfolds.
 */
#include "core/language.h"
#include "features/generals/commands.h"
#include "frame/window_table.h"
#include "model/offers.h"
#include "ui/blocks/unfolding.h"
#include "ui/game_area.h"

namespace generals {
namespace {

using namespace std::chrono_literals;

// One line for each reward of a gift pack. Items that the catalogue lacks are left out.
std::vector<std::string> contentsOfPack(std::int32_t pack) {
  const model::ThlbData* bundle = model::ThlbList::getInstance().getById(std::to_string(pack));
  std::vector<std::string> lines;
  if (!bundle) return lines;
  // Entries are parted by '|' and their fields by ','. The first field is the kind, the second an
  // item id and the third the amount, so "coin,0,500" becomes the word for coin followed by *500.
  for (const std::string_view entry : core::split(bundle->items, '|')) {
    const std::vector<std::string> fields = core::splitToKeep(entry, ',');
    // The amount is read from the third field, so a shorter entry has to be passed over.
    if (fields.size() < 3) continue;
    if (fields[0] == "money" || fields[0] == "coin")
      lines.push_back(core::Language::getstr(fields[0] == "money" ? "info_money" : "info_coin") +
                      "*" + fields[2]);
    else if (const auto item = model::ItemLib::getInstance().getItem(std::string_view(fields[1])))
      lines.push_back(item->title + "*" + fields[2]);
  }
  return lines;
}

// Explains one thing that the player has tapped. Any tap closes it.
class QVWujiangSkillInfoWin final : public ui::GameNewWindow {
 public:
  QVWujiangSkillInfoWin() { loadUIXml(); }

  void setData(const InfoRequest& request) {
    const auto& items = model::ItemLib::getInstance();
    switch (request.typa) {
      case InfoRequest::SKILL:
        if (const auto skill = model::QVWJSkillLib::getInstance().getData(request.skillname))
          return showNote(skill->name, skill->desc);
        // A skill that the library lacks still gets a note, with the requested name as its title
        // and no body.
        return showNote(request.skillname, "");
      case InfoRequest::ITEM:
        return showNote(items.id2name(request.id), items.id2fulltext(request.id));
      case InfoRequest::GIFT_PACK:
        return showPack(request);
      case InfoRequest::WING_SKILL:
        // An introduction sent with the request goes before the text stored for the skill id.
        return showNote(request.name,
                        request.introduction.empty()
                            ? core::Language::L["chibang_skill_miaoshu_" + request.skillid]
                            : request.introduction);
    }
  }

 private:
  void onInitUIComplete() override {
    setTexts({{"text_colse", "qv_ac_1023"}});
    ui("panel_note")->setVisible(false);
    ui("panel_pack")->setVisible(false);
  }

  void showNote(std::string_view title, std::string_view body) {
    write("text_tilet", title);
    write("text_info", body);
    ui("panel_note")->setVisible(true);
    note_.start(500ms);
  }

  void showPack(const InfoRequest& request) {
    const std::vector<std::string> lines = contentsOfPack(request.itemid);
    // Five lines fit into 450, and each further one adds 100, so 7 lines give 650. The size is
    // made a double before the 5 is taken off, since an unsigned 3 - 5 would wrap round to a huge
    // number.
    const double height = 450 + 100 * std::max(0.0, static_cast<double>(lines.size()) - 5);
    setFrameHeight("pack_card", height);
    setFrameHeight("pack_paper", height - 15);
    write("text_pack", model::ItemLib::getInstance().id2name(request.itemid));
    write("text_contents", core::join(lines, "\n"));
    ui<display::Text>("text_contents")->setHeight(height - 110);
    ui<display::Text>("text_contents")->setLineGap(18);

    // The list stands right of the cell and hangs down from it, unless the screen ends there.
    const display::Rect screen = ui::gameArea();
    // On a screen 1080 wide, a cell at x 400 puts the list at 570, while one at 600 would pass the
    // edge (1170) and puts it at 218. The height is needed here, so it is worked out first.
    ui("rootWin")->moveTo(
        request.x + 570 > screen.width ? request.x - 382 : request.x + 170,
        request.y + height > screen.height ? request.y - height + 183 : request.y);
    ui("panel_pack")->setVisible(true);
    pack_.start(300ms);
  }

  void setFrameHeight(const char* panel, double height) {
    ui<ui::BrelPanel>(panel)->setHeight(height);
    ui<ui::BrelPanel>(panel)->refurbishSize();
  }

  ui::Unfolding note_{*this, "note_card"};
  ui::Unfolding pack_{*this, "pack_card"};
};

using namespace frame::steps;
const frame::Windows infoPopupRows{[](frame::WindowTable& table) {
  table.reuse<QVWujiangSkillInfoWin>("qvwujiangskillinfowin").once(setData, add).then(name);
}};

}  // namespace
}  // namespace generals
