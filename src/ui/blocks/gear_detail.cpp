#include "ui/blocks/gear_detail.h"

#include <algorithm>

#include "core/convert.h"
#include "core/language.h"
#include "model/war_skills.h"
#include "ui/blocks/attribute_line.h"
#include "ui/blocks/single_line.h"
#include "ui/widgets/pictures.h"

namespace ui {
namespace {

using core::Language;
using core::toInteger;
using Piece = model::PackItemDataQV;

constexpr double CELL = 150, LINE = 50, SOCKET = 60, GAP = 16;
constexpr std::size_t SOCKETS = 4;
constexpr double LEFT_COLUMN = 0.46;  // of the width
constexpr display::Rgb HEADING = 0x8A2119, SPECIAL = 0x9A4F0A, RULE = 0xC2A570;
constexpr display::Rgb IDLE = 0x888888, WORN = 0x999900, LIT = 0x009900;  // the lines of a set

bool isGenerals(const Piece& piece) {
  return piece.spdata && piece.spdata->isGeneralsGear();
}

bool isEnhanced(const Piece& piece) {
  return piece.sxid > 0 && piece.sxv > 0;
}

std::string scoreLine(const Piece& piece) {
  if (isGenerals(piece)) {
    const bool graded = piece.pinzhi() >= 1 && piece.pinzhi() <= 5;
    return graded ? Language::getstr("qv_ac_" + std::to_string(641 + piece.pinzhi())) : "";
  }
  return Language::getstr("qvui_pingfen") +
         std::to_string(piece.sxid > 0 ? piece.NewScore() : piece.score);
}

std::string specialLine(const Piece& piece) {
  return Language::getstr("text_zd_sqstatic") +
         (isEnhanced(piece)
              ? Attribute{piece.sxid, double(piece.sxv), Attribute::PERCENT}.text()
              : Language::getstr(canBeEnhanced(piece) ? "text_zd_dianhua" : "text_zd_nosqstatic"));
}

// From "id,locked,percent,value"; "" for anything shorter.
std::string darkGoldAttribute(std::span<const std::string_view> fields) {
  if (fields.size() < 4) return "";
  const double percent = toInteger(fields[2]), value = toInteger(fields[3]);
  const std::int32_t id = toInteger(fields[0]);
  const Attribute attribute =
      value == 0 && percent > 0 ? Attribute{id, percent, Attribute::PERCENT} : Attribute{id, value};
  return Language::getstr(toInteger(fields[1]) == 1 ? "qv_ac_599" : "qv_ac_600") + attribute.text();
}

// From "skill,unused,bonus"; "" where there is none, or one of the two is unknown.
std::string darkGoldSkill(std::span<const std::string_view> fields,
                          const std::function<std::string(std::int32_t)>& bonusOf) {
  if (fields.size() < 3 || !bonusOf) return "";
  const auto skill = model::WarSkillLibQV::getInstance().getById(100.0 * toInteger(fields[0]));
  const std::string bonus = bonusOf(toInteger(fields[2]));
  if (!skill || bonus.empty()) return "";
  const std::string name = skill->name.substr(0, skill->name.find("LV"));
  return Language::getstr("qv_ac_599") +
         Language::getstr("qv_ac_601", {{"name", name}, {"num", bonus}});
}

}  // namespace

bool canBeEnhanced(const Piece& piece) {
  const std::int32_t quality = piece.pinzhi();
  if (!isGenerals(piece)) return piece.sxid > 0 || quality >= 4;
  return quality == 5 || (quality < 4 && isEnhanced(piece));
}

GearDetail::GearDetail(double width) : width_(width), cell_(add<ItemCell>(CELL)) {
  cell_.setTouchable(false);
}

void GearDetail::show(model::PackItemLibQV::Row piece) {
  cell_.show(std::move(piece));
  fill();
}

bool GearDetail::collapsible() const {
  const auto& piece = cell_.packdata();
  return piece && (piece->effect > 0 || !piece->anjin.empty());
}

void GearDetail::collapsed(bool collapsed) {
  collapsed_ = collapsed;
  fill();
}

void GearDetail::fill() {
  lines_.clear();
  if (!cell_.packdata()) return;
  const Piece& piece = *cell_.packdata();
  addHead(piece);
  const double top = addRule();
  addAttributes(piece, top);
  addGems(piece, top);
  if (collapsed_) return;
  if (!piece.anjin.empty()) addDarkGold(piece.anjin);
  if (piece.effect > 0 && setOf) addSet(setOf(piece));
}

void GearDetail::addHead(const Piece& piece) {
  const double left = CELL + 26, width = width_ - left;
  const std::string level = isGenerals(piece) ? "" : "Lv." + std::to_string(piece.level);
  addWords({left, 0, width, 58}, core::qualityInk(piece.pinzhi()), level + piece.spdata->title, 44);
  addWords({left, 58, width, 46}, INK, scoreLine(piece));
  addWords({left, 104, width, 46}, isEnhanced(piece) ? SPECIAL : PALE_INK, specialLine(piece));
}

void GearDetail::addAttributes(const Piece& piece, double top) {
  const std::pair<std::int32_t, double> all[] = {{piece.zd, piece.zdv},
                                                 {piece.zd1, piece.zdv1},
                                                 {piece.zd2, piece.zdv2},
                                                 {piece.zd3, piece.zdv3},
                                                 {piece.zd4, piece.zdv4}};
  for (const auto& [id, value] : all) {
    if (id <= 0) continue;
    addWords({0, top, width_ * LEFT_COLUMN - GAP, LINE}, INK, Attribute{id, value}.text(), 34);
    top += LINE;
  }
}

void GearDetail::addGems(const Piece& piece, double top) {
  const model::ItemLib& items = model::ItemLib::getInstance();
  const auto gems = core::split(piece.bs, ',');
  const double left = width_ * LEFT_COLUMN, wordsLeft = left + SOCKET + GAP;
  for (std::size_t socket = 0; socket < SOCKETS; ++socket, top += SOCKET + 4) {
    auto& box = lines_.add<display::Image>(picture("gem_socket"));
    box.moveTo(left, top);
    const display::Rect words{wordsLeft, top, width_ - wordsLeft, SOCKET};
    const std::int32_t gem = socket < gems.size() ? toInteger(gems[socket]) : 0;
    if (std::cmp_greater_equal(socket, piece.spdata->hole)) {
      lines_.add<display::Image>(picture("canotSlet")).moveTo(left + 15, top + 15);
      addWords(words, PALE_INK, Language::getstr("text_pack_baoshi2"));
    } else if (gem == 0) {
      addWords(words, INK, Language::getstr("text_pack_baoshi1"));
    } else {
      auto& stone = lines_.add<display::Image>(itemPicture(items.getItem(gem).get()));
      stone.resize(SOCKET, SOCKET);
      stone.moveTo(left, top);
      addWords(words, INK, items.id2name(gem) + "  " + items.id2fulltext(gem));
    }
  }
}

void GearDetail::addDarkGold(std::string_view entries) {
  constexpr std::size_t SKILL = 1;
  double top = addRule();
  addWords({0, top, width_, LINE}, HEADING, Language::getstr("zbwear_anjinshuxing"), 36);
  std::size_t place = 0;
  for (const std::string_view entry : core::split(entries, '|')) {
    const auto fields = core::split(entry, ',');
    const std::string line =
        place++ == SKILL ? darkGoldSkill(fields, darkGoldBonus) : darkGoldAttribute(fields);
    if (!line.empty()) addWords({0, top += LINE, width_, LINE}, SPECIAL, line);
  }
}

void GearDetail::addSet(const GearSet& set) {
  if (set.parts.empty()) return;
  double top = addRule();
  const double middle = width_ * LEFT_COLUMN;
  addWords({0, top, middle - GAP, LINE}, HEADING, set.name, 36);
  addWords({middle, top, width_ - middle, LINE}, HEADING,
           Language::getstr("text_set_effects", {{"name", set.name}}), 36);
  auto lit = std::ranges::count(set.parts, true, &GearSet::Part::worn);
  for (const GearSet::Part& part : set.parts) {
    top += LINE;
    addWords({0, top, middle - GAP, LINE}, part.worn ? WORN : IDLE, set.name + "-" + part.name);
    addWords({middle, top, width_ - middle, LINE}, lit-- > 0 ? LIT : IDLE, part.effect);
  }
}

double GearDetail::addRule() {
  const double y = extent().bottom() + GAP;
  lines_.add<display::Quad>(width_, 2, RULE).setY(y);
  return y + GAP;
}

void GearDetail::addWords(const display::Rect& box, display::Rgb colour, std::string_view text,
                          double size) {
  addSingleLine(lines_, box, size, colour, text, display::HAlign::Left);
}

}  // namespace ui
