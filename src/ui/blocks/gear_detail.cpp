/*
 * Lays out one piece of gear from top to bottom. Each change goes through fill(), which clears the
 * children and builds them again from piece_, look_ and collapsed_. A block of fixed height comes
 * first, with the picture, the head, the attributes on the left and the gems on the right. The
 * optional sections follow, stacked by addSection() through bottom_, which is both the place for
 * the next section and the content height. The helpers ahead of the class turn fields of the piece
 * into texts and decide which rule of enhancement applies.
 */
#include "ui/blocks/gear_detail.h"

#include <algorithm>
#include <utility>

#include "core/convert.h"
#include "core/language.h"
#include "model/dark_gold.h"
#include "model/suits.h"
#include "ui/blocks/framed_picture.h"
#include "ui/blocks/single_line.h"
#include "ui/blocks/wear_glow.h"
#include "ui/widgets/pictures.h"

namespace ui {
namespace {

using core::Language;
using display::HAlign;
using Piece = model::PackItemDataQV;

constexpr double CELL = 150, PICTURE_COLUMN = 210, HEAD_HEIGHT = 196;
constexpr double SOCKET = 60;
constexpr std::size_t SOCKETS = 4, MOST_SET_PARTS = 5;
// At the default width of 880 the gems and the set's bonuses begin at 387.2.
constexpr double LEFT_COLUMN = 0.44;  // a part of the width
constexpr double SECTION_GAP = 10, SECTION_MARGIN = 26, SECTION_HEAD = 54, SECTION_LINE = 38;
constexpr double SECTION_FOOT = 12;

// In a row, these add up to the heights that the lists count on.
constexpr double ROW_BLOCK = 564, ROW_DARK_GOLD = 324, ROW_SET = 266, ROW_SET_BELOW_DARK_GOLD = 276;

constexpr display::Rgb SPECIAL = 0x8F4508, SCORE = 0x8A2119;
constexpr display::Rgb SECTION_HEADING = 0xF7E0A6, DARK_GOLD_INK = 0xE9C981;
constexpr int SECTION_RIM = 0x040000;  // lifts what isn't in force off its ground

// A piece without spdata counts as a hero's, so this can be asked before spdata has been checked.
bool countsAsGenerals(const Piece& piece, GearForm form) {
  return form != GearForm::Hero && piece.spdata && piece.spdata->isGeneralsGear();
}

// Both halves are needed: an attribute whose value is still 0 counts as not enhanced.
bool isEnhanced(const Piece& piece) {
  return piece.sxid > 0 && piece.sxv > 0;
}

// A negative number brings its own sign, so 5 reads "+5", 0 reads "+0" and -5 reads "-5".
std::string attributeText(std::int32_t attribute, std::int32_t value) {
  return Language::L["text_zd_" + std::to_string(attribute)] + (value < 0 ? "" : "+") +
         std::to_string(value);
}

// Quality 1 to 5 maps to qv_ac_642 to qv_ac_646; any other gives an empty text.
std::string gradeOf(std::int32_t quality) {
  if (quality < 1 || quality > 5) return "";
  return Language::getstr("qv_ac_" + std::to_string(641 + quality));
}

// Gives the value if there is one, and otherwise one of two texts, depending on whether the piece
// could still be enhanced.
std::string specialValue(const Piece& piece, GearForm form) {
  if (isEnhanced(piece)) return attributeText(piece.sxid, piece.sxv) + "%";
  return Language::getstr(canBeEnhanced(piece, form) ? "text_zd_dianhua" : "text_zd_nosqstatic");
}

std::string darkGoldLines(std::string_view entries) {
  std::string lines;
  std::size_t place = 0;
  for (const std::string_view entry : core::split(entries, '|')) {
    // The place advances for each entry, also for one that yields no line below, because the skill
    // is recognised by its position alone. Counting only the written lines would shift it.
    const bool skill = place++ == model::DARK_GOLD_SKILL_ENTRY;
    const std::string line =
        skill ? model::darkGoldSkillText(entry) : model::darkGoldAttributeText(entry);
    if (line.empty()) continue;
    // The skill entry takes the locked wording whatever isDarkGoldLocked() would say of it.
    const bool locked = skill || model::isDarkGoldLocked(entry);
    lines += Language::getstr(locked ? "qv_ac_599" : "qv_ac_600") + line + "\n";
  }
  return lines;
}

BrelNewText& addNamedLine(display::Container& parent, std::string name, const display::Rect& box,
                          double size, display::Rgb colour, std::string_view text,
                          HAlign align = HAlign::Left) {
  BrelNewText& line = addSingleLine(parent, box, size, colour, text, align);
  line.setName(std::move(name));
  return line;
}

// The pictures that tell a quality are numbered from 1 to 5.
display::Texture qualityPicture(const char* family, const Piece& piece) {
  return picture(family + std::to_string(std::clamp(piece.pinzhi(), 1, 5)));
}

}  // namespace

// By the hero's rule, quality 4 is enough, or any special attribute. By the general's rule,
// quality 5 always passes, quality 4 never does, and a lower one passes only if it is already
// enhanced. So a general's piece of quality 4 without an attribute is refused under ByType but
// accepted under Row, which falls back to the hero's rule while sxid is 0 or less.
bool canBeEnhanced(const Piece& piece, GearForm form) {
  const std::int32_t quality = piece.pinzhi();
  const bool byHerosRule =
      !countsAsGenerals(piece, form) || (form == GearForm::Row && piece.sxid <= 0);
  if (byHerosRule) return piece.sxid > 0 || quality >= 4;
  return quality == 5 || (quality < 4 && isEnhanced(piece));
}

// Filling at once gives an empty frame and a valid contentHeight() before the first show().
GearDetail::GearDetail(double width, GearLook look) : width_(width), look_(std::move(look)) {
  setTouchable(false);
  fill();
}

void GearDetail::show(model::PackItemLibQV::Row piece) {
  // A row without spdata is treated like null. The add methods rely on this: they read
  // piece_->spdata without checking it again.
  piece_ = piece && piece->spdata ? std::move(piece) : nullptr;
  fill();
}

bool GearDetail::collapsible() const {
  return piece_ && (piece_->effect > 0 || !piece_->anjin.empty());
}

void GearDetail::collapsed(bool collapsed) {
  collapsed_ = collapsed;
  fill();
}

// The order matters: bottom_ must hold the end of the fixed block before a section is added, and
// the order of the section calls is their order on screen. Outside a row, top is 196 + 14 = 210
// and bottom_ starts at 210 + 4 * 61 = 454. In a row they are 232 and 564.
void GearDetail::fill() {
  clear();
  const double top = HEAD_HEIGHT + (look_.inRow ? 36 : 14);
  bottom_ = look_.inRow ? ROW_BLOCK : top + SOCKETS * (SOCKET + 1);
  addPicture();
  if (!piece_) return;
  addHead();
  auto& rule = add<display::Image>(picture("gear_rule"));
  rule.setWidth(width_);
  rule.setY((HEAD_HEIGHT + top - rule.height()) / 2 - 2);
  // Attributes and gems share the same height but divide it differently. Outside a row, 244 gives
  // five attribute lines of 48.8 beside four sockets of 61.
  addAttributes(top, (bottom_ - top) / 5);
  addGems(top, (bottom_ - top) / SOCKETS);
  if (collapsed_) return;
  const bool set = look_.set && piece_->effect > 0;
  if (set && look_.setFirst) addSet();
  if (look_.darkGold && !piece_->anjin.empty()) addDarkGold();
  if (set && !look_.setFirst) addSet();
}

void GearDetail::addPicture() {
  // The halo is added before the frame so that it lies behind it.
  if (piece_) add<display::Image>(qualityPicture("gear_halo_", *piece_)).setY(-12);
  auto& frame = add<FramedPicture>(CELL, CELL);
  frame.setName("bg_icon");
  frame.moveTo((PICTURE_COLUMN - CELL) / 2, 0);
  if (!piece_) return;
  frame.show(gearFrame(piece_->pinzhi()), itemPicture(piece_->spdata.get()));
  if (look_.set && piece_->effect > 0) {
    auto& overlay = frame.add<BrelPanel>("AframeBoxChoice", CELL - 24, CELL - 24);
    overlay.setName("taozhuangbg");
    overlay.moveTo(12, 12);
  }
  if (piece_->sxid > 0 || look_.glowsAlone) frame.add<WearGlow>(CELL, CELL).show(piece_->sxv);
}

void GearDetail::addHead() {
  constexpr double LEFT = PICTURE_COLUMN + 20, LABEL = 164;
  const Piece& piece = *piece_;
  const std::string& title = piece.spdata->title;
  const display::Rgb ink = core::qualityInk(piece.pinzhi());
  const bool generals = countsAsGenerals(piece, look_.form);
  // The seal and a caller's button compete for the same corner, so the seal is drawn only when no
  // width is reserved there.
  if (look_.corner == 0) {
    auto& seal = add<display::Image>(qualityPicture("gear_seal_", piece));
    seal.moveTo(width_ - seal.width(), 52);
  }

  addNamedLine(*this, "name_text", {0, CELL + 6, PICTURE_COLUMN, 38}, 30, ink, title,
               HAlign::Center);
  // A general's piece shows its bare title here; the others have the level in front, as in "Lv.40"
  // followed by the title.
  addNamedLine(*this, "text_lname", {LEFT, 0, width_ - LEFT - look_.corner, 62}, 46, ink,
               generals ? title : "Lv." + std::to_string(piece.level) + title);
  if (generals) {
    addNamedLine(*this, "text_pingfen", {LEFT, 66, 84, 58}, 46, SCORE, gradeOf(piece.pinzhi()),
                 HAlign::Right);
  } else {
    addNamedLine(*this, "text_pingfen", {LEFT, 66, LABEL, 58}, 32, PALE_INK,
                 Language::getstr("qvui_pingfen"));
    addNamedLine(*this, "pingfen_value_text", {LEFT + LABEL, 66, 180, 58}, 50, SCORE,
                 std::to_string(piece.sxid > 0 ? piece.NewScore() : piece.score))
        .setFont("figures");
  }
  addNamedLine(*this, "text_sqsx", {LEFT, 128, LABEL, 52}, 32, PALE_INK,
               Language::getstr("text_zd_sqstatic"));
  // The 124 keeps the text clear of the seal. At width 880 the value gets 880 - 230 - 164 - 124 =
  // 362, or 486 when there is no seal.
  const double valueWidth = width_ - LEFT - LABEL - (look_.corner == 0 ? 124 : 0);
  addNamedLine(*this, "sqsx_value_text", {LEFT + LABEL, 128, valueWidth, 52}, 32,
               isEnhanced(piece) ? SPECIAL : INK, specialValue(piece, look_.form));
}

void GearDetail::addAttributes(double top, double pitch) {
  const Piece& piece = *piece_;
  const std::pair<std::int32_t, std::int32_t> all[] = {{piece.zd, piece.zdv},
                                                       {piece.zd1, piece.zdv1},
                                                       {piece.zd2, piece.zdv2},
                                                       {piece.zd3, piece.zdv3},
                                                       {piece.zd4, piece.zdv4}};
  for (std::size_t line = 0; line < std::size(all); ++line) {
    const bool main = line == 0;
    const auto [attribute, value] = all[line];
    // The main attribute is written even if its number is 0; the others are left out. Since top
    // moves on only after a written line, a skipped one leaves no gap, yet the names keep the
    // field's number: with zd1 empty, "text_zd2" stands on the second line.
    if (!main && attribute <= 0) continue;
    auto& bullet = add<display::Image>(picture(main ? "gear_bullet_main" : "gear_bullet"));
    bullet.moveTo(14, top + (pitch - bullet.height()) / 2);
    addNamedLine(*this, main ? "text_zd" : "text_zd" + std::to_string(line),
                 {52, top, width_ * LEFT_COLUMN - 68, pitch}, main ? 38 : 34, INK,
                 attributeText(attribute, value));
    top += pitch;
  }
}

void GearDetail::addGems(double top, double pitch) {
  const model::ItemLib& items = model::ItemLib::getInstance();
  auto gems = core::split(piece_->bs, ',');
  // A short list is padded with empty entries and a long one is cut, so that gems[socket] exists
  // for each of the four sockets.
  gems.resize(SOCKETS);
  const double left = width_ * LEFT_COLUMN, wordsLeft = left + SOCKET + 16;
  for (std::size_t socket = 0; socket < SOCKETS; ++socket) {
    const std::string number = std::to_string(socket + 1);
    auto& box = add<Container>();
    box.setName("box_" + number);
    box.moveTo(left, top + socket * pitch + (pitch - SOCKET) / 2);
    box.add<display::Image>(picture("gem_socket"));

    // With a hole of 2, sockets 0 and 1 are open. The comparison respects signs, so a negative
    // hole opens none, where a plain one with the unsigned socket would open all.
    const bool open = std::cmp_less(socket, piece_->spdata->hole);
    // A gem listed for a closed socket is ignored.
    const std::int32_t gem = open ? core::toInteger(gems[socket]) : 0;
    std::string caption = Language::getstr(open ? "text_pack_baoshi1" : "text_pack_baoshi2");
    if (!open) box.add<display::Image>(picture("canotSlet")).moveTo(15, 15);
    if (gem != 0) {
      box.add<display::Image>(itemPicture(items.getItem(gem).get())).resize(SOCKET, SOCKET);
      caption = items.id2name(gem) + look_.gemJoint + items.id2fulltext(gem);
    }
    addNamedLine(*this, "box" + number + "_text", {wordsLeft, box.y(), width_ - wordsLeft, SOCKET},
                 32, gem != 0 ? INK : PALE_INK, caption);
  }
}

void GearDetail::addDarkGold() {
  const double width = width_ - 2 * SECTION_MARGIN;
  const double room = ROW_DARK_GOLD - SECTION_HEAD - SECTION_FOOT;
  const std::string text = darkGoldLines(piece_->anjin);
  // The text is built and measured before its section exists, because the section's height depends
  // on it. It is handed over to the section at the end.
  auto lines = std::make_unique<BrelNewText>(width, room, DARK_GOLD_INK, NO_OUTLINE, 32, text);
  lines->setName("anjin_text");
  lines->setAlign(HAlign::Left, display::VAlign::Top);
  lines->setAutoShrink(true);
  lines->moveTo(SECTION_MARGIN, SECTION_HEAD);
  // The break after the last line adds an empty one, which needs no ground.
  const double written = std::max(0.0, lines->textBounds().height - SECTION_LINE);
  // The room is 324 - 54 - 12 = 258. Outside a row, a text measured at 152 counts as 114 written,
  // needs 118 and makes a section of 184.
  const double needed = look_.inRow ? room : std::min(room, written + 4);

  Container& section = addSection("anjin_root", SECTION_HEAD + needed + SECTION_FOOT);
  addNamedLine(section, "anjin_static_text", {SECTION_MARGIN, 8, width, 46}, 38, SECTION_HEADING,
               Language::getstr("zbwear_anjinshuxing"))
      .setFont("title");
  section.add(std::move(lines));
}

void GearDetail::addSet() {
  auto parts = model::SuitLib::getInstance().getSuitJihuoList(piece_);
  // Five lines need 54 + 5 * 38 + 12 = 256, which still fits the 266 of a row.
  if (parts.size() > MOST_SET_PARTS) parts.resize(MOST_SET_PARTS);
  // In a row the empty section is drawn all the same, so that the height stays what the list
  // expects. Elsewhere it is left out.
  if (parts.empty() && !look_.inRow) return;
  const double inRow = piece_->anjin.empty() ? ROW_SET : ROW_SET_BELOW_DARK_GOLD;
  const double needed = SECTION_HEAD + parts.size() * SECTION_LINE + SECTION_FOOT;
  Container& section = addSection("taozhuang_root", look_.inRow ? inRow : needed);
  if (parts.empty()) return;

  const double middle = width_ * LEFT_COLUMN;
  display::Rect left{SECTION_MARGIN, 8, middle - SECTION_MARGIN - 16, 46};
  display::Rect right{middle, 8, width_ - middle - SECTION_MARGIN, 46};
  const std::string& name = parts.back()->name;
  addNamedLine(section, "taozhuang_static_text1", left, 38, SECTION_HEADING, name).setFont("title");
  addNamedLine(section, "taozhuang_static_text2", right, 38, SECTION_HEADING,
               name + Language::getstr("qv_ac_641"))
      .setFont("title");

  // A bonus goes by how many parts are worn, not by which.
  const SetColours& colours = look_.setColours;
  const std::size_t worn = std::ranges::count(parts, 1, &model::SuitData::state);
  left.height = right.height = SECTION_LINE;
  // The left half tells which parts are worn, the right half which bonuses are in force. If the
  // first, third and fifth of five parts are worn, those three names are coloured, but the bonuses
  // lit are those of lines one, two and three.
  for (std::size_t line = 0; line < parts.size(); ++line) {
    const model::SuitData& part = *parts[line];
    const std::string number = std::to_string(line + 1);
    left.y = right.y = SECTION_HEAD + line * SECTION_LINE;
    addNamedLine(section, "tao_name_" + number, left, 30,
                 part.state == 1 ? colours.worn : colours.idle, part.name + "-" + part.partname)
        .outColorone(SECTION_RIM);
    addNamedLine(section, "xiaoguo_text" + number, right, 30,
                 line < worn ? colours.lit : colours.idle, part.describe)
        .outColorone(SECTION_RIM);
  }
}

// Moves bottom_ to the new section's lower edge. After a block ending at 454, a section 184 high
// stands at 464 and the next one begins at 658.
display::Container& GearDetail::addSection(const char* name, double height) {
  auto& section = add<BrelPanel>("lacquer_well", width_, height);
  section.setName(name);
  section.setY(bottom_ + SECTION_GAP);
  bottom_ = section.y() + height;
  return section;
}

}  // namespace ui
