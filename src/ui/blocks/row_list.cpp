/*
 * Lays out a scrolling list of rows inside a panel, along with the words and drawings that go with
 * an empty or short one. The widgets are made once the owner is built, with one row made early to
 * learn the size of the cells. From then on a new count, new words or a new panel size leads back
 * to the same fitting code, which reads the present state of the cells and the text. The subclass
 * fills the rows and hears of each one that is made.
 */
#include "ui/blocks/row_list.h"

#include <cmath>

#include "core/language.h"

namespace ui {
namespace {

constexpr double FRAME_EDGE = 7;    // the width of the panel's frame, which rows pass beneath
constexpr double LIST_MARGIN = 12;  // before the first row and after the last
constexpr double GLIMPSE = 44;      // so much of the next row tells that the list goes on
constexpr double SCENE_WIDTH = 560, SCENE_HEIGHT = 360;  // the drawing of an empty list
constexpr double ROOM_FOR_SCENE = 520;                   // includes the text below it

void stripe(display::DisplayObject& row, const char* background) {
  const auto* window = dynamic_cast<Window*>(&row);
  if (!window || !window->has("stripe")) return;
  BrelPanel& paper = *window->ui<BrelPanel>("stripe");
  paper.setBG(background);
  paper.refurbishSize();
}

}  // namespace

RowListBase::RowListBase(Window& owner, std::string panel, std::string emptyKey, ListStyle style,
                         Make make, Height height)
    : Block(owner), style_(style) {
  // Until this has run, the panel, the cells and the text are null, so nothing may set a count or
  // scroll before. The arguments are captured by copy because the callback can outlive the
  // constructor.
  owner.whenBuilt([=, this] {
    panel_ = owner_.ui<BrelPanel>(panel);
    addCells(make, height);
    empty_ = &panel_->add<BrelNewText>(0, 0, style.onWood ? 0xE2BD73 : 0x6E5033, NO_OUTLINE, 44);
    empty_->setName("empty_text");
    empty_->setVisible(false);  // shown once it is known that there is nothing
    // Comes after the cells and the text are made, since it fits the drawings, which reads both.
    whenEmpty(emptyKey);
    fit();
    owner_.fitted.listen([this] { fit(); });
  });
}

void RowListBase::addCells(Make make, Height height) {
  measured_ = make();
  display::CellLayout layout{measured_->width(), measured_->height()};
  layout.gap = style_.gap;
  const bool down = style_.way == display::Scroller::Way::Vertical;
  // One gap is added because the last column needs none after it. A panel 940 wide with a gap of
  // 10 gives 936; rows 300 wide have a pitch of 310, so three stand side by side with a margin of
  // 3.
  const double room =
      (down ? panel_->area().width : panel_->area().height) - 2 * FRAME_EDGE + style_.gap;
  const double pitch = std::max(1.0, (down ? layout.width : layout.height) + style_.gap);
  rowLength_ = down ? layout.height : layout.width;
  // Rows with heights of their own always get a single column.
  const double across = height ? 1 : std::max(1.0, std::floor(room / pitch));
  layout.length = std::move(height);
  layout.across = static_cast<std::size_t>(across);
  layout.left = layout.right = layout.top = layout.bottom = LIST_MARGIN;
  (down ? layout.left : layout.top) = (room - across * pitch) / 2;

  cells_ = &panel_->add<display::CellList>(
      0, 0, layout,
      [this, make] {
        // The row made for measuring is handed out first; the move leaves the pointer null, so
        // later calls make new ones. A row is announced here, not when it is refilled, so its
        // listeners are attached once.
        auto row = measured_ ? std::move(measured_) : make();
        announce(*row);
        return row;
      },
      [this](display::DisplayObject& row, std::size_t index) {
        stripe(row, style_.stripes[index % 2]);
        fill(row, index);
      },
      style_.way);
}

void RowListBase::fit() {
  const display::Rect area = panel_->area();
  cells_->moveTo(FRAME_EDGE, FRAME_EDGE);
  cells_->resize(area.width - 2 * FRAME_EDGE, area.height - 2 * FRAME_EDGE);
  // Follows the resize, because the gap is worked out from the new extent.
  cells_->setLineGap(fittingGap());
  fitDrawings();
}

// For a view of 600, rows of 100 and a gap of 10, the room is 588 and five rows count as whole.
// They leave 38 for the sixth, 6 short of the glimpse, so each gap shrinks by 6 / 5 to 8.8.
// `leastGap` must not exceed `gap`, or the clamp is undefined.
double RowListBase::fittingGap() const {
  const display::Rect view = cells_->extent();
  const bool down = style_.way == display::Scroller::Way::Vertical;
  const double room = (down ? view.height : view.width) - LIST_MARGIN;
  const double pitch = rowLength_ + style_.gap;
  // A row that lacks no more than its lower edge seems whole.
  const double whole = std::max(1.0, std::floor((room + style_.gap + GLIMPSE / 2) / pitch));
  if (static_cast<double>(cells_->lines()) <= whole) return style_.gap;
  const double lacking = GLIMPSE - (room - whole * pitch);
  return std::clamp(style_.gap - lacking / whole, style_.leastGap, style_.gap);
}

void RowListBase::fitDrawings() {
  const display::Rect area = panel_->area();
  const bool nothing = empty_->visible(), draws = style_.drawings && !empty_->text().empty();
  const bool drawn = draws && area.width >= SCENE_WIDTH && area.height >= ROOM_FOR_SCENE;
  // In a panel 720 high the text starts at 100 + 360 = 460, and the drawing ends there, having
  // begun at 100.
  const double top = drawn ? (area.height - ROOM_FOR_SCENE) / 2 + SCENE_HEIGHT : 0;
  empty_->moveTo(area.width * 0.1, top);
  empty_->resize(area.width * 0.8, drawn ? ROOM_FOR_SCENE - SCENE_HEIGHT : area.height);
  if (drawn && nothing && !scene_)
    scene_ = &panel_->add<brelImage>(picture(style_.onWood ? "empty_scene_dark" : "empty_scene"));
  if (scene_) {
    scene_->setVisible(drawn && nothing);
    scene_->moveTo((area.width - SCENE_WIDTH) / 2, top - SCENE_HEIGHT);
  }
  const double rows = cells_->content().height();
  draws && !nothing && !style_.onWood && rows > 0
      ? foot_.fit(*panel_, *cells_, rows + 2 * LIST_MARGIN)
      : foot_.hide();
}

void RowListBase::whenEmpty(std::string_view key) {
  empty_->setMarkup(key.empty() ? "" : core::Language::getstr(key));
  fitDrawings();
}

void RowListBase::setCount(std::size_t count) {
  cells_->setCount(count);
  // The gap depends on the number of lines, so the count is set first; likewise the text's
  // visibility is set before the drawings, which take it as the sign of an empty list.
  cells_->setLineGap(fittingGap());
  empty_->setVisible(count == 0);
  fitDrawings();
}

}  // namespace ui
