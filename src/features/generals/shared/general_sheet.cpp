/*
 * Fills a window's named widgets with one general's particulars and reports taps on his gear
 * slots. The constructor hands bind to the owner, to run once the layout's widgets exist; bind
 * sets up the portrait, the fixed texts and a container inside each slot's button. Calls to show
 * use these, so they must come after it. The sheet keeps the worn pieces between calls: showGear
 * gathers them before showSlot draws them, and pieceIn gives them to the window afterwards.
 */
#include "features/generals/shared/general_sheet.h"

#include "features/generals/rules.h"
#include "ui/blocks/pack_icon.h"

namespace generals {
namespace {

// Slots and stars share one series of ids: cunrt_1 to cunrt_4 are the slots, and cunrt_13 to
// cunrt_17 the five lit stars.
constexpr std::int32_t SLOT_COUNT = 4, FIRST_LIT_STAR = 13;  // the number in the first star's id
constexpr std::size_t UNDER_THE_LABEL = 1;  // the place of what is added to a button's parts

std::string sheetPart(std::int32_t number) {
  return "cunrt_" + std::to_string(number);
}

}  // namespace

GeneralSheet::GeneralSheet(ui::Window& owner) : Block(owner) {
  owner.whenBuilt([this] { bind(); });
}

void GeneralSheet::bind() {
  ui::BrelPanel& place = *owner_.ui<ui::BrelPanel>("panel_portrait");
  // The height alone sets the scale: a panel 260.5 high gives 0.5, and so a portrait 197 wide.
  portrait_ = &place.add<Portrait>(place.area().height / Portrait::HEIGHT);
  owner_.setTexts({{"cunrt_1", "wj_toukui"},
                   {"cunrt_2", "wj_wuqi"},
                   {"cunrt_3", "wj_shipin"},
                   {"cunrt_4", "wj_bingshu"}});
  for (const Quality& quality : QUALITIES)
    owner_.setTexts({{std::string("label_") + quality.mark, quality.labelKey}});
  for (std::int32_t slot = 1; slot <= SLOT_COUNT; ++slot) {
    ui::BrelNewButton& button = *owner_.ui<ui::BrelNewButton>(sheetPart(slot));
    // Slots count from 1 and the arrays from 0. A container of its own lets showSlot clear a
    // slot's pictures without touching the button's face and label.
    inSlots_[slot - 1] = &button.add(std::make_unique<display::Container>(), UNDER_THE_LABEL);
    button.fontoutColor(0x1A0D08);
    owner_.onTap(button, [this, slot] { slotTapped(slot); });
  }
}

void GeneralSheet::show(const General& general, const model::PackItemLibQV& bag) {
  showPerson(general);
  showAttributes(general);
  showSkills(owner_, general);
  showGear(general, bag);
}

void GeneralSheet::showPerson(const General& general) {
  portrait_->show(general);
  owner_.write("text_name", general ? nameOf(*general) : "");
  owner_.write("text_info", general && general->WujiangRes ? general->WujiangRes->desc : "");
  // Stars count from 0 here, so a general with xing 3 lights cunrt_13 to cunrt_15. Without a
  // general all of them are hidden.
  for (std::int32_t star = 0; star < MOST_STARS; ++star)
    owner_.ui(sheetPart(FIRST_LIT_STAR + star))->setVisible(general && star < general->xing);
  owner_.ui("image_grade")->setVisible(general != nullptr);
  owner_.ui("image_kind")->setVisible(general != nullptr);
  // The rest reads the general. The two pictures are hidden by now, so their old textures don't
  // show.
  if (!general) return;

  // A grade outside 1 to 3 takes the nearest picture: 0 gives that of grade 1.
  const std::string grade = std::to_string(std::clamp(general->pinjie, 1, TOP_GRADE));
  const std::string kind = general->typa == VICE_GENERAL ? "fujiang_" : "jushi_";
  inkByGrade(*owner_.ui<ui::BrelNewText>("text_name"), general->pinjie);
  owner_.ui<display::Image>("image_grade")
      ->setTexture(ui::picture("cn_newui1", "qvwujiangp_" + grade));
  owner_.ui<display::Image>("image_kind")->setTexture(ui::picture("cn_newui1", kind + grade));
}

void GeneralSheet::showAttributes(const General& general) {
  for (const Quality& quality : QUALITIES)
    owner_.write(std::string("text_") + quality.mark,
                 std::to_string(general ? (*general).*quality.value : 0));
}

// A piece shows in the slot that its own status names.
void GeneralSheet::showGear(const General& general, const model::PackItemLibQV& bag) {
  // Emptied first, because a slot without a piece is not assigned below and would keep the piece
  // of the general shown before.
  worn_ = {};
  for (const Quality::Field field : GEAR_SLOTS) {
    const auto piece = general ? bag.getwjzbItembyphpid((*general).*field) : nullptr;
    // The status becomes an index, so it must lie in 1 to 4. A piece of status 3 goes to worn_[2],
    // whichever of the four fields named it.
    if (piece && piece->status >= 1 && piece->status <= SLOT_COUNT)
      worn_[piece->status - 1] = piece;
  }
  // The slots are drawn only after all four fields are read, since any field may fill any slot.
  // Without a general no slot is locked.
  for (std::int32_t slot = 1; slot <= SLOT_COUNT; ++slot)
    showSlot(slot, !general || slotIsOpen(*general, slot));
}

void GeneralSheet::showSlot(std::int32_t slot, bool open) {
  constexpr double OVERHANG = 15, FOOT = 42;
  ui::BrelNewButton& button = *owner_.ui<ui::BrelNewButton>(sheetPart(slot));
  const display::Rect face = button.extent();
  // A closed slot takes no touches, which is why slotTapped tells open slots only.
  button.setTouchable(open);
  button.setFontVis(open);
  button.offsety(pieceIn(slot) ? FOOT : 0);  // the label leaves the piece's middle free
  display::Container& inside = *inSlots_[slot - 1];
  inside.clear();
  if (const auto& piece = pieceIn(slot)) {
    auto& icon = inside.add<ui::IconQVpackitem>(ui::IconQVpackitem::PLAIN, face.width + OVERHANG,
                                                face.height + OVERHANG);
    icon.setName("worn");
    icon.setData(piece);
    // The icon is 15 larger than the face each way, so moving it back by 7.5 centres it.
    icon.moveTo(-OVERHANG / 2, -OVERHANG / 2);
    inside.add<ui::WearGlow>(face.width, face.height).show(piece->sxv);
  }
  if (open) return;
  // Added after the piece, so that the lock lies over it if a closed slot holds one.
  auto& lock = inside.add<display::Image>(ui::picture("cn_newui1", "skilllock"));
  lock.setName("lock");
  lock.moveTo((face.width - lock.width()) / 2, (face.height - lock.height()) / 2);
}

}  // namespace generals
