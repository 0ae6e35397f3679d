/*
 * Runs the anvil, where a recipe and a piece of gear are chosen and sent to be forged. The rows
 * seletPackData_ and saveZbdata_ hold the choice, and the tab is redrawn from them: setData sets
 * the recipe and drops the gear, takeGear sets the gear, and refresh drops whichever row the
 * player no longer owns. A forging leaves through ui_dz_start_net and comes back as UI_DZ_START.
 * The shortage marks compt_13 and compt_14 are also state, because forge reads their visibility.
 */
#include "actions/steps.h"
#include "core/language.h"
#include "features/bag/shared/bag_cell.h"
#include "features/equipment/shared/pieces.h"
#include "features/smithy/commands.h"
#include "features/smithy/tabs.h"
#include "model/suits.h"
#include "ui/blocks/backdrop.h"
#include "ui/blocks/item_slot.h"
#include "ui/blocks/needs.h"
#include "ui/blocks/row_list.h"

namespace smithy {
namespace {

using core::Language;

// What the numbers of a recipe's definition mean.
struct ForgingRecipe {
  explicit ForgingRecipe(const model::ShopItemDataQV& item)
      : gear(item.number1),
        iron(item.number2),
        material(item.number3),
        silver(item.number4),
        set(core::toInteger(item.skillid)),
        parts(core::toInteger(item.neednum)) {}

  static bool isOne(const model::PackItemDataQV& row) {
    constexpr std::int32_t KIND = 10;
    return row.status == 0 && row.isOfKind(KIND) && !row.isHeroGear();
  }

  std::int32_t gear;      // the item that the recipe fits
  std::int32_t iron;      // how much iron it takes
  std::int32_t material;  // the item of which it takes one
  std::int32_t silver;
  // Together they select the entries of getSuitList whose descriptions showRecipe lists.
  std::int32_t set, parts;
};

// The anvil, on which a recipe gives a piece of gear its set.
class QVDuanzaoWin final : public SmithyTab {
 public:
  QVDuanzaoWin() { loadUIXml(); }

  // An empty row leaves the tab as it is. A new recipe drops the gear, which was picked to fit the
  // one before.
  void setData(const Row& recipe) {
    if (!recipe) return;
    seletPackData_ = recipe;
    saveZbdata_ = nullptr;
    setDuanzaoData();
  }

 private:
  void onInitUIComplete() override {
    setTexts({{"compt_7", "qv_ac_84"},
              {"compt_9", "qv_ac_151"},
              {"compt_13", "qv_ac_908"},
              {"compt_14", "qv_ac_908"},
              {"text_static1", "qv_ac_1255"}});
    ui<ui::BrelPanel>("compt_18")
        ->add<display::Image>(ui::picture("bigset", "Qvqinglongbg"))
        .resize(494, 326);

    onTap("compt_2", [this] { askForGear(); });
    onTap("compt_9", [this] { forge(); });
    recipes_.onRows(&bag::SmithyTile::picked, [this](const Row& recipe) { setData(recipe); });
    addListener(equipment::DUANZAO_XZ_ZB_END, [this](const Row& piece) { takeGear(piece); });
    addListener(UI_DZ_START, [this](const net::Reply&, std::int32_t piece, double recipe) {
      endDuanzao(piece, recipe);
    });
    // Replies to other commands can take a chosen row away as well. The test spares the tab a
    // redraw when both rows are still there.
    afterReplies([this] {
      if (isGone(seletPackData_) || isGone(saveZbdata_)) refresh();
    });
    refresh();
  }

  void reSetScalingWin() override {
    fitPainting("compt_bg1");
    for (const char* ground : {"compt_bg2", "compt_bg3", "recipes"}) fitGround(ground);
    fitNumberedControls(19);
    fitTop("text_static1");
    // The lines keep their distance from the heading, which doesn't shrink, and end with the paper.
    DisplayObject& lines = *ui("text_static2");
    const ui::BrelPanel& paper = *ui<ui::BrelPanel>("compt_bg2");
    // At a scale of 0.8 a y of 100 becomes 80 + 12 = 92; at a scale of 1 it stays 100.
    lines.setY(lines.y() * scalingProportion + 60 * (1 - scalingProportion));
    // Needs the y just set and the paper as fitGround left it, so it comes last.
    lines.setHeight(paper.y() + paper.area().height - 16 - lines.y());
  }

  // Spent, sold or smelted.
  static bool isGone(const Row& row) { return row && !equipment::isOwned(row); }

  // What he has chosen since stays. Forged gear does so, too, though unseen, until the next recipe
  // is chosen.
  void endDuanzao(std::int32_t piece, double recipe) {
    const bool isChosen = seletPackData_ && seletPackData_->isOf(recipe);
    // Both ids must match the request, or the player has made a new choice in the meantime. The
    // recipe is cleared here because refresh drops only rows that are no longer owned, and further
    // copies may be left.
    if (isChosen && saveZbdata_ && saveZbdata_->id == piece) seletPackData_ = nullptr;
    refresh();
  }

  void refresh() {
    // Lost rows are emptied before anything is drawn from them.
    for (Row* chosen : {&seletPackData_, &saveZbdata_})
      if (isGone(*chosen)) chosen->reset();
    setDuanzaoData();
    // Has to follow setDuanzaoData, which clears the gear slot and writes the wanted gear over the
    // title. Without a recipe the kept piece isn't shown.
    if (seletPackData_) takeGear(saveZbdata_);
    recipes_.show(bagRowsWhere(ForgingRecipe::isOne));
  }

  void setDuanzaoData() {
    const bool chosen = seletPackData_ != nullptr;
    for (const char* id :
         {"compt_5", "compt_10", "compt_11", "compt_12", "compt_15", "compt_16", "compt_19"})
      ui(id)->setVisible(chosen);
    // Empties the slot on screen only; saveZbdata_ keeps the piece.
    gear_.clear();
    if (chosen)
      showRecipe(*seletPackData_->spdata);
    else
      showNoRecipe();
  }

  void showRecipe(const model::ShopItemDataQV& item) {
    const ForgingRecipe recipe(item);
    recipe_.show(&item);
    iron_.show(METEORIC_IRON);
    material_.show(recipe.material);
    write("compt_10", Language::getstr("qv_ac_405") + "x" + std::to_string(recipe.iron));
    write("compt_12", model::ItemLib::getInstance().id2name(recipe.material));
    // A recipe for 5 iron shows this mark with 4 in the bag and hides it with 5. A wrong mark
    // would also mislead forge.
    ui("compt_13")->setVisible(actions::getMe().getPackCount(METEORIC_IRON) < recipe.iron);
    ui("compt_14")->setVisible(actions::getMe().getPackCount(recipe.material) < 1);
    write("compt_11", wantedGear(recipe.gear));
    write("compt_15", std::to_string(recipe.silver));
    write("text_static1", item.title);

    std::vector<std::string> bonuses;
    for (const auto& part : model::SuitLib::getInstance().getSuitList(recipe.set, recipe.parts))
      bonuses.push_back(part->describe);
    explain(core::join(bonuses, " \n"), 0xDD0000);
  }

  void showNoRecipe() {
    for (ui::ItemSlot* slot : {&recipe_, &iron_, &material_}) slot->clear();
    // With both marks hidden, forge doesn't count anything as lacking while no recipe is chosen.
    for (const char* mark : {"compt_13", "compt_14"}) ui(mark)->setVisible(false);
    explain(Language::getstr("qv_ac_407") + "\n" + Language::getstr("qv_ac_408") + "\n" +
                Language::getstr("qv_ac_1146"),
            0x663300);
  }

  // Gives an empty text for an item that the catalogue lacks. Position 3 is named by the key
  // pack_pos_3; a position outside 1 to 9 leaves the name empty, but the level is still told.
  static std::string wantedGear(std::int32_t item) {
    const auto gear = model::ItemLib::getInstance().getItem(item);
    if (!gear) return "";
    const bool named = gear->position >= 1 && gear->position <= 9;
    const std::string place =
        named ? Language::getstr("pack_pos_" + std::to_string(gear->position)) : "";
    return Language::getstr("qv_ac_406", {{"num", gear->level}, {"name", place}});
  }

  void explain(const std::string& lines, display::Rgb colour) {
    write("text_static2", lines);
    ui<display::Text>("text_static2")->setColour(colour);
  }

  // The gear item comes from the recipe, so without one there is nothing to ask for. The chosen
  // piece arrives through DUANZAO_XZ_ZB_END.
  void askForGear() const {
    if (!seletPackData_) return;
    core::openWindow("qvzbwearwin",
                     equipment::GearPick{ForgingRecipe(*seletPackData_->spdata).gear, "duanzao"});
  }

  // The test serves refresh, which passes saveZbdata_ whether or not a piece is chosen. The title
  // replaces the wanted gear in compt_11.
  void takeGear(const Row& piece) {
    if (!piece) return;
    saveZbdata_ = piece;
    gear_.show(piece->spdata.get());
    write("compt_11", piece->spdata->title);
  }

  void forge() const {
    const bool lacking = ui("compt_13")->visible() || ui("compt_14")->visible();
    // All needs are worked out before met is called, so a missing recipe must give a price of 0
    // here instead of being read.
    const std::int32_t silver = seletPackData_ ? ForgingRecipe(*seletPackData_->spdata).silver : 0;
    // The rows are read for the command only after met has passed, as its needs include that
    // neither is empty. The piece goes by its own id and the recipe by its item's, the same pair
    // that endDuanzao compares.
    if (ui::met({ui::need(!lacking, "qv_ac_179"), ui::need(saveZbdata_ != nullptr, "qv_ac_403"),
                 ui::need(seletPackData_ != nullptr, "qv_ac_404"), ui::silver(silver)}))
      ui_dz_start_net(saveZbdata_->id, seletPackData_->spdata->id);
  }

  Row seletPackData_;  // the chosen recipe
  Row saveZbdata_;     // the chosen gear
  ui::Backdrop workshop_{*this, "compt_bg1", "smithy_workshop", "jpg"};
  ui::Backdrop anvil_{*this, "compt_4", "smithy_anvil", "png"};
  ui::ItemSlot iron_{*this, "compt_1", 18};
  ui::ItemSlot material_{*this, "compt_3", 18};
  ui::ItemSlot recipe_{*this, "compt_6", 18};
  ui::ItemSlot gear_{*this, "compt_2", 5, Language::getstr("qv_ac_249")};
  ui::RowList<bag::SmithyTile, Row> recipes_{
      *this, "recipes", "forge_no_recipes", {.onWood = true}};
};

}  // namespace

std::unique_ptr<ui::GameNewWindow> forgingTab(const Row& recipe) {
  auto tab = std::make_unique<QVDuanzaoWin>();
  // An empty recipe changes nothing, so the tab then opens with none chosen.
  tab->setData(recipe);
  return tab;
}

}  // namespace smithy
