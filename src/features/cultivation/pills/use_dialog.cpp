/*
 * Describes one pill from the bag and lets the player take it or take it apart. setDate() keeps
 * only the item's id, and use() looks the pill up again by it, checks the uses left and opens the
 * dialog that fits the pill's kind. That second dialog sends the use; this one sends only the
 * request to take the item apart.
 */
#include "core/events.h"
#include "core/language.h"
#include "features/bag/commands.h"
#include "features/cultivation/pills/pill.h"
#include "frame/window_table.h"
#include "model/bag.h"
#include "ui/blocks/confirm.h"
#include "ui/blocks/framed_picture.h"
#include "ui/blocks/needs.h"
#include "ui/blocks/titled_dialog.h"
#include "ui/widgets/text.h"

namespace cultivation {
namespace {

using core::Language;

// Fixed and Random share the last dialog, which takes the pill as soon as it opens. The check of
// the uses left in use() must therefore come before it.
const char* dialogOf(const Pill& pill) {
  if (pill.kind == Pill::Spread) return "danyaozizhiAlert";
  if (pill.kind == Pill::Traded) return "danyaozizhixiaoguoAlert";
  return "danyaoduibiAlert";
}

// Tells what a pill of the bag does, and leads on to taking it or taking it apart.
class QvdanyaoshiyongAlert final : public ui::TitledDialog {
 public:
  QvdanyaoshiyongAlert() : TitledDialog("Atitle_shiyongyaoshui") { loadUIXml(); }

  void setDate(const model::PackItemLibQV::Row& row) {
    // Without a row itemid stays 0, which no pill has, so use() then does nothing.
    if (!row || !row->spdata) return;
    itemid = row->itemid;
    write("name_text", row->spdata->title);
    ui<ui::BrelPanel>("icon_box")
        ->add<display::Image>(ui::itemPicture(row->spdata.get()))
        .resize(190, 190);

    const Pill* pill = findPill(itemid);
    // An item outside the table of pills still shows its name and picture, but no description.
    if (!pill) return;
    auto& text = *ui<display::Text>("text");
    text.setText(Language::getstr("qv_ac_194",
                                  {{"name", row->spdata->fulltext}, {"num", pill->usesLeft()}}) +
                 "\n（额外：" + pill->extra + "）");
    text.setAlign(pill->kind == Pill::Fixed ? display::HAlign::Center : display::HAlign::Left);
  }

 private:
  void onInitUIComplete() override {
    onTap("btn_shiyong", [this] { use(); });
    onTap("btn_fenjie", [this] { takeApart(); });
    onTap("btn_quxiao", [this] { hide(); });
  }

  void use() {
    const Pill* pill = findPill(itemid);
    if (!pill) return;
    // Where the player has a choice to make first, only a count of exactly 0 stops him here.
    const bool takenAtOnce = pill->kind == Pill::Fixed || pill->kind == Pill::Random;
    const bool allowed = ui::met(
        {ui::need(takenAtOnce ? pill->usesLeft() > 0 : pill->usesLeft() != 0, "qv_ac_193")});
    if (allowed) core::openWindow(dialogOf(*pill), pill->id);
    // A Fixed pill closes the dialog even when it is refused; with the other kinds a refusal
    // leaves it open.
    if (allowed || pill->kind == Pill::Fixed) hide();
  }

  void takeApart() {
    ui::confirm(*this, {.titleKey = "qv_ac_138",
                        .text = Language::getstr("ui_fenjie_info"),
                        .okKey = "qv_ac_157",
                        .send = [this] {
                          // Runs only on the question's OK, so the dialog stays open until then
                          // and itemid can be read here.
                          bag::item_fenjie(std::to_string(itemid));
                          hide();
                        }});
  }

  std::int32_t itemid = 0;
};

using namespace frame::steps;
const frame::Windows useRows{[](frame::WindowTable& table) {
  table.recreate<QvdanyaoshiyongAlert>("danyaoAlert").then(add, setDate, name, show);
}};

}  // namespace
}  // namespace cultivation
