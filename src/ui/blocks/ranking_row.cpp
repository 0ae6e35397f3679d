/*
 * Draws one row of a ranking: its place, a face or a nation's badge, name, note and value. The
 * constructor makes the parts once and `show` refills them, so a row can serve one entry after
 * another. An extra column is added before the entry is shown, since `show` fills the server's
 * text only if it exists. `addNationColumn` adds the server's column itself, so a row calls one of
 * the two, not both.
 */
#include "ui/blocks/ranking_row.h"

#include <algorithm>

#include "ui/blocks/single_line.h"
#include "ui/widgets/pictures.h"

namespace ui {
namespace {

using display::HAlign;

constexpr std::int32_t LAST_WITH_A_PICTURE = 20;
constexpr double FACE = 130, FACE_LEFT = 190, NAME_LEFT = 346, VALUE = 230, RIGHT = 36;
constexpr double NAME = 60, NOTE = 44;  // heights

// What is left between the name's start and the value, less a gap of 12: a row of 900 leaves 900 -
// 346 - 230 - 36 - 12 = 276.
double nameWidth(double row) {
  return row - NAME_LEFT - VALUE - RIGHT - 12;
}

// Sets font, colour and size in both cases, because a refilled row may have stood out before.
void makeStandOut(BrelNewText& text, bool standsOut) {
  text.setFont(standsOut ? "figures" : "text");
  text.inColor(standsOut ? 0x8A2119 : INK);
  text.fSize(standsOut ? 46 : 38);
}

}  // namespace

void RankMark::show(std::int32_t place) {
  clear();
  if (place < 0) return;
  constexpr const char* MEDALS[] = {"1st", "2nd", "3rd"};
  // From 21 on a place is spelled in digits, 137 as 1, 3 and 7. Anything above 9999 shows as 9999,
  // so there are at most four pieces.
  std::vector<display::Texture> pieces;
  if (place >= 1 && place <= 3)
    pieces.push_back(picture(MEDALS[place - 1]));
  else if (place <= LAST_WITH_A_PICTURE)
    pieces.push_back(picture(std::to_string(place) + "dd"));
  else
    for (const char digit : std::to_string(std::min(place, 9999)))
      pieces.push_back(picture(digit + std::string("dd")));

  // Takes all digits to be as wide as the first. Several digits are scaled to fill WIDTH exactly,
  // so three of 40 get the scale WIDTH / 120; a single picture keeps its size and is centred.
  const double all = pieces[0].width * static_cast<double>(pieces.size());
  const double scale = pieces.size() > 1 ? WIDTH / all : 1;
  double x = (WIDTH - all * scale) / 2;
  for (const display::Texture& piece : pieces) {
    const double width = piece.width * scale, height = piece.height * scale;
    add(piece, {x, (HEIGHT - height) / 2, width, height});
    x += width;
  }
}

RankingRow::RankingRow(double width, FaceButton::LookAt lookAt)
    : odd_(add<BrelPanel>("AframeBox21", width, HEIGHT)),
      even_(add<BrelPanel>("AframeBox22", width, HEIGHT)),
      mark_(add<RankMark>()),
      face_(add<FaceButton>(FACE, std::move(lookAt))),
      nation_(add<display::Image>(nationBadge(1))),
      name_(
          addSingleLine(*this, {NAME_LEFT, 0, nameWidth(width), NAME}, 42, INK, "", HAlign::Left)),
      note_(addSingleLine(*this, {NAME_LEFT, 0, nameWidth(width), NOTE}, 30, PALE_INK, "",
                          HAlign::Left)),
      value_(addSingleLine(*this, {width - RIGHT - VALUE, 0, VALUE, HEIGHT}, 46, INK, "",
                           HAlign::Right)) {
  mark_.moveTo(16, 43);
  face_.setName("face");
  face_.moveTo(FACE_LEFT, (HEIGHT - FACE) / 2);
  nation_.resize(FACE, FACE);
  nation_.moveTo(face_.x(), face_.y());
  show({.place = -1});
}

void RankingRow::addServerColumn() {
  constexpr double SERVER = 140, NARROW_VALUE = 180, GAP = 10;
  const double serverLeft = odd_.area().width - SERVER - 16;
  server_ = &addSingleLine(*this, {serverLeft, 0, SERVER, HEIGHT}, 38, INK);
  value_.setAlign(HAlign::Center);
  value_.setWidth(NARROW_VALUE);
  // Laid out from right to left: with an area 900 wide the server starts at 744, the value at 744
  // - 10 - 180 = 554, and the name keeps 554 - 346 = 208.
  value_.setX(serverLeft - GAP - NARROW_VALUE);
  name_.setWidth(value_.x() - NAME_LEFT);
  note_.setWidth(name_.width());
}

void RankingRow::addNationColumn() {
  constexpr double BADGE = 104;
  addServerColumn();
  nationColumn_ = true;
  nation_.resize(BADGE, BADGE);
  nation_.moveTo(server_->x() + (server_->width() - BADGE) / 2, (HEIGHT - BADGE) / 2);
}

void RankingRow::show(const Entry& entry) {
  // Compares with 0 and not with 1, because -1 % 2 is -1: the empty row that the constructor shows
  // gets the odd panel.
  odd_.setVisible(entry.place % 2 != 0);
  even_.setVisible(!odd_.visible());
  mark_.show(entry.place);

  face_.setVisible(entry.player.has_value());
  face_.show(entry.player.value_or(PlayerFace{}));
  // Without a nation column the badge lies on the same spot as the face, so an entry with a player
  // asks for badge 0 instead of its nation's. The badge shows only if a texture comes back.
  const display::Texture nation = nationBadge(entry.player && !nationColumn_ ? 0 : entry.nation);
  nation_.setVisible(static_cast<bool>(nation));
  if (nation) nation_.setTexture(nation);

  if (nationColumn_) {
    // Without a player the name moves into the face's room and is centred there. Its width is
    // worked out from the new x, so the move must come first.
    name_.setX(entry.player ? NAME_LEFT : FACE_LEFT);
    name_.setWidth(value_.x() - name_.x() - 12);
    name_.setAlign(entry.player ? HAlign::Left : HAlign::Center);
  }
  name_.setText(entry.name);
  note_.setText(entry.note);
  value_.setText(entry.value);
  // Either the value or the server stands out, depending on what the list ranks by.
  makeStandOut(value_, !entry.ranksByServer);
  if (server_) {
    server_->setText(entry.server);
    makeStandOut(*server_, entry.ranksByServer);
  }
  // Centres name and note as one block: 104 high with a note, 60 without one.
  name_.setY((HEIGHT - NAME - (entry.note.empty() ? 0 : NOTE)) / 2);
  note_.setY(name_.y() + NAME);
}

}  // namespace ui
