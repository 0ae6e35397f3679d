#include "display/cell_list.h"
#include "support/places.h"
#include "support/play/play.h"

namespace {

display::CellList* listIn(display::DisplayObject& root) {
  if (!root.visible()) return nullptr;
  if (auto* list = dynamic_cast<display::CellList*>(&root)) return list;
  if (auto* container = dynamic_cast<display::Container*>(&root))
    for (display::DisplayObject* child : container->children())
      if (auto* list = listIn(*child)) return list;
  return nullptr;
}

// If the view ended with a whole row, a player would take the rows in it for all.
TEST(LowScreensTest, APartOfTheNextRowTellsThatAListGoesOn) {
  constexpr double ENOUGH = 30;  // shows of the last row in view, and is missing
  const std::pair<const char*, std::any> PAGES[] = {{"Task", {}}, {"pack", 1}, {"Group", {}}};
  for (const int height : {1482, 1645, 1728}) {
    Play play({1080, height});
    play.enter();
    for (const auto& [page, data] : PAGES) {
      SCOPED_TRACE(page + (" on " + std::to_string(height)));
      play.open(page, data);
      display::CellList* list = listIn(play.part(page, ""));
      ASSERT_TRUE(list);
      display::Rect last;
      for (const display::DisplayObject* row : list->content().children())
        if (const display::Rect place = row->boundsIn(*list); row->visible() && place.y > last.y)
          last = place;
      const double shows = list->extent().height - last.y;
      EXPECT_GE(shows, ENOUGH);
      EXPECT_LE(shows, last.height - ENOUGH);
      play.goHome();
    }
  }
}

}  // namespace
