/*
 * Shows the dialog that raises a piece's special attribute, with one table of options paid in
 * charms and another paid in gold. The kind of piece decides the table and the limit, so options()
 * and limit() may be called only once data_ is set. setData lays out the options and clears the
 * choice, and a tap checks the tries left and the price before it sends the option's number. The
 * reply comes back as an event, and the window then redraws from the row, which the command's
 * handler has already changed.
 */
#include <span>

#include "actions/steps.h"
#include "core/language.h"
#include "features/crafts/commands.h"
#include "features/equipment/shared/pieces.h"
#include "frame/window_table.h"
#include "ui/blocks/backdrop.h"
#include "ui/blocks/item_slot.h"
#include "ui/blocks/needs.h"
#include "ui/blocks/tick_box.h"
#include "ui/blocks/titled_dialog.h"
#include "ui/blocks/wear_glow.h"

namespace crafts {
namespace {

using core::Language;

// One way to enhance: with a charm, or for gold.
struct Enhancing {
  // `range` is only text for the player. The real gain is the `add` that the reply brings.
  // `refusalKey` goes with the price check of this option.
  const char *labelKey, *range, *refusalKey;
  // Each option sets one of the two and leaves the other at 0, and the piece's kind decides which
  // one is read.
  std::int32_t charm = 0, gold = 0;
};
// The order matters, because the index plus 1 is sent as `t`: the charm 21101 at index 1 goes out
// as 2. Moving a row would ask the server for another option.
constexpr Enhancing WITH_CHARMS[] = {{"qv_ac_678", ": 1%~3%", "qv_ac_669", 21100},
                                     {"qv_ac_679", ": 2%~5%", "qv_ac_669", 21101},
                                     {"qv_ac_680", ": 6%~6%", "qv_ac_669", 21102},
                                     {"qv_ac_681", ": 8%-8%", "qv_ac_669", 21108}};
constexpr Enhancing FOR_GOLD[] = {{"qv_ac_673", ": 1%~2%", "qv_ac_670", 0, 100},
                                  {"qv_ac_674", ": 1%~3%", "qv_ac_671", 0, 200},
                                  {"qv_ac_675", ": 3%~3%", "qv_ac_672", 0, 500}};
// How many times a piece can be enhanced, for hero gear and for a general's. dhnum counts the
// times already used.
constexpr std::int32_t DIANHUA_MAX = 10, WJ_DIANHUA_MAX = 3;

// Raises a piece's special attribute: hero gear with charms, a general's for gold.
class QVZbdianhuaWin final : public ui::TitledDialog {
 public:
  QVZbdianhuaWin() : TitledDialog("Atitle_shenqidianhua") { loadUIXml(); }

  void setData(const Row& piece) {
    if (!piece) return;
    data_ = piece;
    icon_.show(piece->spdata.get());
    ui("set_frame")->setVisible(piece->effect > 0 && piece->sxv > 0);
    write("text_lname", "Lv." + std::to_string(piece->level) + piece->spdata->title);
    placeOptions();
    // Index 3 exists among the charms but not in the gold table, so a choice left from an earlier
    // piece could point past the end of options().
    choice_.chosen(std::nullopt);
    showRange();
    refresh();
  }

 private:
  void onInitUIComplete() override {
    setTexts({{"btn_dianhua", "qv_ac_1030"}, {"text_ci", "qv_ac_684"}});
    write("text_static_xiaoguo", Language::getstr("qv_ac_682") + ":");
    write("text_static_daqian", Language::getstr("qv_ac_676") + ":");
    write("text_static_left", Language::getstr("qv_ac_683") + ":");
    ui::BrelPanel& icon = *ui<ui::BrelPanel>("bg_icon");
    icon.put(*ui("set_frame"));
    glow_ = &icon.add<ui::WearGlow>(icon.area().width, icon.area().height);

    // No piece is known yet when this runs, so all four cards are connected. For a general's piece
    // placeOptions hides the fourth, which has no entry in the gold table.
    for (std::size_t index = 0; index < std::size(WITH_CHARMS); ++index)
      onTap(ofOption("card", index), [this, index] {
        choice_.chosen(index);
        showRange();
      });
    onTap("btn_dianhua", [this] { onDianhuaClick(); });
    addListener(choice_.changed, [this] { showRange(); });
    addListener(UI_S_ZB_DH, [this](const net::Reply& reply) { onDianhuaFn(reply); });
    addListener(UI_WJ_ZB_DH, [this](const net::Reply& reply) { onDianhuaFn(reply); });
  }

  // The layout counts from 1, so index 0 with "card" gives "card1".
  static std::string ofOption(const char* id, std::size_t index) {
    return id + std::to_string(index + 1);
  }
  bool ofGeneral() const { return data_->spdata->isGeneralsGear(); }
  std::int32_t limit() const { return ofGeneral() ? WJ_DIANHUA_MAX : DIANHUA_MAX; }
  std::span<const Enhancing> options() const {
    if (ofGeneral()) return FOR_GOLD;
    return WITH_CHARMS;
  }
  // A piece whose sxid is 0 or less gets the general wording, while an sxid of 5 reads the text
  // "text_zd_5".
  std::string attributeName() const {
    return Language::getstr(data_->sxid > 0 ? "text_zd_" + std::to_string(data_->sxid)
                                            : "role_shenqishuxing");
  }

  // The options share the width evenly, whether they are three or four.
  void placeOptions() {
    // With a panel 600 wide, three options get a pitch of 200 each. One that is 120 wide then
    // stands, at index 1, at 200 + (200 - 120) / 2 = 240, in the middle of its share.
    const double pitch = ui<ui::BrelPanel>("options")->area().width / std::ssize(options());
    ui("option4")->setVisible(!ofGeneral());
    for (std::size_t index = 0; index < options().size(); ++index) {
      ui::BrelPanel& option = *ui<ui::BrelPanel>(ofOption("option", index));
      option.setX(pitch * static_cast<double>(index) + (pitch - option.area().width) / 2);
      // The gold options keep charm at 0. When the library has no item for it, the picture is one
      // of the offerings, numbered from 1 like the layout ids.
      const auto charm = model::ItemLib::getInstance().getItem(options()[index].charm);
      ui<display::Image>(ofOption("image_option", index))
          ->setTexture(charm ? ui::itemPicture(charm.get())
                             : ui::picture(ofOption("crafts_offering_", index)));
    }
  }

  void showRange() {
    if (!data_) return;
    // The chosen index is looked up in the table of the current piece, and with nothing chosen a
    // prompt takes the place of the range.
    const auto chosen = choice_.chosen();
    write("text_xiaoguoifo",
          chosen ? attributeName() + options()[*chosen].range : Language::getstr("qv_ac_523"));
  }

  void refresh() {
    glow_->show(data_->sxv);
    write("text_sqsx_value", attributeName() + "+" + std::to_string(data_->sxv) + "%");
    write("text_leftnum", std::to_string(limit() - data_->dhnum));
    for (std::size_t index = 0; index < options().size(); ++index) {
      const Enhancing& option = options()[index];
      write(ofOption("text_slect_", index),
            Language::getstr(option.labelKey,
                             {{"num", actions::getMe().getPackCount(option.charm)}}));
    }
  }

  void onDianhuaClick() const {
    const auto chosen = choice_.chosen();
    if (!data_ || !chosen) return;
    const Enhancing& option = options()[*chosen];
    const ui::Need price = ofGeneral() ? ui::gold(option.gold, option.refusalKey)
                                       : ui::items(option.charm, 1, option.refusalKey);
    // The test is strict, so a general's piece with a dhnum of 3 is refused, as is hero gear at
    // 10. Nothing is sent unless the price can be met too.
    if (!ui::met({ui::need(data_->dhnum < limit(), "qv_ac_668"), price})) return;

    const auto t = static_cast<std::int32_t>(*chosen + 1);
    if (ofGeneral())
      ui_zb_dh(Wearer::General, data_->id, t, equipment::wearerOf(*data_));
    else
      ui_zb_dh(Wearer::Hero, data_->id, t);
  }

  void onDianhuaFn(const net::Reply& reply) {
    if (!data_) return;
    // Redrawn even when the reply is about another piece, because the charm counts in the labels
    // may have changed all the same. Only the notice below depends on the id.
    refresh();
    // The reply may be meant for an earlier window, whose piece has another attribute.
    if (reply.integer("id") != data_->id) return;
    core::alertWindowQV(Language::getstr("qv_ac_677") + "," + attributeName() + "+" +
                        reply.text("add") + "%");
  }

  Row data_;
  ui::Backdrop scene_{*this, "scene", "crafts_altar", "jpg"};
  ui::ItemSlot icon_{*this, "bg_icon"};
  // The panel bg_icon holds the glow and this only points to it. It is set in onInitUIComplete,
  // which must have run before refresh uses it.
  ui::WearGlow* glow_ = nullptr;
  ui::TickChoice choice_{*this, {"bt_selct1", "bt_selct2", "bt_selct3", "bt_selct4"}};
};

using namespace frame::steps;
const frame::Windows enhancementRows{[](frame::WindowTable& table) {
  table.reuse<QVZbdianhuaWin>("qvzbdianhuawin").once(add).then(name, equipment::setPiece, show);
}};

}  // namespace
}  // namespace crafts
