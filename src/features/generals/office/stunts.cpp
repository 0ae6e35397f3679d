/*
 * Reads a general's stunts from their packed text and draws them, along with the books that teach
 * them. stuntsOf turns the text into six slots, and StuntTallies::show words each slot through
 * stuntName and getSkillInfo. stuntBooks picks the matching rows from the bag, and a BookCell
 * draws one such row and reports taps on it through picked.
 */
#include "features/generals/office/stunts.h"

#include "actions/steps.h"
#include "core/language.h"
#include "ui/blocks/pack_icon.h"
#include "ui/blocks/single_line.h"

namespace generals {
namespace {

using core::Language;

constexpr std::int32_t STUNT_KINDS = 14;

// The names are the texts qv_ac_610 to 623, and the descriptions follow them.
std::string stuntName(std::int32_t stunt) {
  // An id outside the known kinds is shown as its bare number.
  if (stunt < 1 || stunt > STUNT_KINDS) return std::to_string(stunt);
  return Language::getstr("qv_ac_" + std::to_string(609 + stunt));
}

std::string bracketed(const std::string& name) {
  return "【" + name + "】";
}

}  // namespace

Stunts stuntsOf(const model::QVWujiangData& general) {
  const std::vector<std::string_view> entries = core::split(general.stunt, '|');
  Stunts stunts;
  // Slots beyond the last entry keep their default and stay locked, and entries beyond the sixth
  // are ignored. The entry "3,2,45" is an open slot with stunt 3 at level 2 and degree 45.
  for (std::size_t slot = 0; slot < std::min(stunts.size(), entries.size()); ++slot) {
    if (entries[slot].empty()) continue;
    std::vector<std::string_view> fields = core::split(entries[slot], ',');
    // Makes all three fields exist, so that a short entry can be indexed below.
    fields.resize(3);
    stunts[slot] = {true, core::toInteger(fields[0]), core::toInteger(fields[1]),
                    core::toInteger(fields[2])};
  }
  return stunts;
}

// Stunts 1 and 2 use the harvest table, 3 the silver one, 4 has words alone and the rest use the
// battle table. At level 5 that is +40%, +16k, no figure and +17%.
std::string getSkillInfo(std::int32_t stunt, std::int32_t level) {
  constexpr std::int32_t HARVEST_PERCENT[] = {0, 5, 10, 20, 30, 40, 50, 65, 80, 100};
  constexpr std::int32_t THOUSANDS_OF_SILVER[] = {0, 2, 4, 8, 12, 16, 20, 26, 32, 40};
  constexpr std::int32_t BATTLE_PERCENT[] = {0, 3, 5, 8, 12, 17, 23, 30, 38, 50};
  if (stunt < 1 || stunt > STUNT_KINDS) return "";
  const std::string words = Language::getstr("qv_ac_" + std::to_string(623 + stunt));
  // The tables have ten entries, for levels 0 to 9, and the clamp keeps the index inside them.
  level = std::clamp(level, 0, TOP_STUNT_LEVEL);
  if (stunt == 4) return words;
  if (stunt == 3)
    return words + "+" + std::to_string(THOUSANDS_OF_SILVER[level]) + "k" +
           Language::getstr("qv_ac_531");
  return words + "+" + std::to_string((stunt < 3 ? HARVEST_PERCENT : BATTLE_PERCENT)[level]) + "%";
}

// The panel is looked up only once the window is built, and its name is captured by value for that
// moment. Until then the pointers in tallies_ are null, so show must not be called earlier.
StuntTallies::StuntTallies(ui::Window& owner, std::string panel) : Block(owner) {
  owner.whenBuilt([=, this] {
    constexpr auto LEFT = display::HAlign::Left;
    for (std::size_t slot = 0; slot < tallies_.size(); ++slot) {
      auto& place = owner_.ui<ui::BrelPanel>(panel)->add<display::Container>();
      place.setName("stunt_" + std::to_string(slot + 1));
      // Slots fill the rows from left to right: index 3 lands at x 468, y 120.
      place.moveTo(468 * static_cast<double>(slot % 2), 120 * static_cast<double>(slot / 2));
      tallies_[slot] = {&place.add<display::Image>(ui::picture("stunt_tally_locked")),
                        &ui::addSingleLine(place, {36, 10, 320, 48}, 40, ui::INK, "", LEFT),
                        &ui::addSingleLine(place, {54, 58, 304, 42}, 32, ui::INK, "", LEFT)};
    }
  });
}

void StuntTallies::show(const Stunts& stunts) {
  // One office for each slot, in slot order.
  constexpr std::int32_t OPENING_OFFICE[] = {2, 4, 6, 8, 9, 10};
  for (std::size_t slot = 0; slot < tallies_.size(); ++slot) {
    const Stunt& stunt = stunts[slot];
    const Tally& tally = tallies_[slot];
    // A locked slot has id 0 as well, so open has to be tested before the id.
    if (!stunt.open) {
      tally.title->setText(bracketed(Language::getstr("qv_ac_608")));
      tally.effect->setText(Language::getstr("qv_ac_609", {{"num", OPENING_OFFICE[slot]}}));
    } else if (stunt.id == 0) {
      tally.title->setText(bracketed(Language::getstr("qv_ac_607")));
      tally.effect->setText(Language::getstr("qv_ac_607"));
    } else {
      tally.title->setText(bracketed(stuntName(stunt.id)) +
                           Language::getstr("qv_ac_522", {{"num", stunt.level}}));
      tally.effect->setText(getSkillInfo(stunt.id, stunt.level));
    }
    tally.ground->setTexture(ui::picture(!stunt.open     ? "stunt_tally_locked"
                                         : stunt.id == 0 ? "stunt_tally_free"
                                                         : "stunt_tally_held"));
    tally.title->inColor(!stunt.open ? 0xC9B08A : stunt.id == 0 ? 0x634A2E : 0x8A1C14);
    tally.effect->inColor(stunt.open ? ui::INK : 0xB39A76);
  }
}

std::vector<Book> stuntBooks(std::int32_t stunt) {
  constexpr std::int32_t STUNT_BOOK = 27;
  std::vector<Book> books;
  for (const Book& row : actions::getMe().packlib_new.list)
    if (row->isOfKind(STUNT_BOOK) && (stunt == 0 || row->isOf(STUNT_BOOKS + stunt)))
      books.push_back(row);
  return books;
}

BookCell::BookCell() {
  // A copy is sent, so a listener that refills this cell does not change the book it is being
  // handed.
  onTap(*this, [this] { picked(Book(book_)); });
}

void BookCell::setData(const Book& book) {
  constexpr double SIDE = 158;
  const double width = extent().width;
  book_ = book;
  setName("item_" + std::to_string(book->itemid));
  // A cell may be filled again, and what it showed before has to go first.
  clear();
  add<display::Quad>(width, extent().height).setAlpha(0);  // its words can be tapped too
  auto& icon = add<ui::IconQVpackitem>(ui::IconQVpackitem::DESCRIBED, SIDE, SIDE);
  icon.setData(book);
  icon.setX((width - SIDE) / 2);
  // The description is a whole sentence, which takes three lines to be legible.
  icon.Info_text->setWrap(true);
  icon.Info_text->setAlign(display::VAlign::Top);
  icon.Info_text->fSize(30);
  icon.Info_text->resize(width, 112);
  // The text is placed relative to the icon, which stands at (220 - 158) / 2 = 31, so -31 brings
  // it back to the cell's left edge. The icon must have its x by now. The text ends at 158 + 42 +
  // 112 = 312, the foot of the cell.
  icon.Info_text->moveTo(-icon.x(), SIDE + 42);
}

}  // namespace generals
