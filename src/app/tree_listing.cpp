/*
 * Walks the display tree depth first, a parent before its children, to print it, to find an object
 * by name or to count it. The walks share childrenOf(), which gives an empty span for an object
 * that isn't a container, so that leaves need no case of their own.
 */
#include "app/tree_listing.h"

#include <ostream>

#include "display/text.h"
#include "platform/json.h"
#include "platform/type_name.h"

namespace app {
namespace {

std::span<display::DisplayObject* const> childrenOf(const display::DisplayObject& object) {
  const auto* container = dynamic_cast<const display::Container*>(&object);
  return container ? container->children() : std::span<display::DisplayObject* const>{};
}

// `view` is passed by value, so a name found here reaches the whole subtree but not the siblings.
void list(const display::DisplayObject& object, const std::vector<View>& views, std::string view,
          int depth, std::ostream& out) {
  // If several views name this object, the last one wins; without a match the parent's view stays.
  for (const View& each : views)
    if (each.object == &object) view = each.name;
  const display::Rect place = object.stageMatrix().bounds(object.extent());
  platform::Json line{{"depth", depth},
                      {"class", platform::className(typeid(object))},
                      {"id", object.name()},
                      {"window", view},
                      {"x", place.x},
                      {"y", place.y},
                      {"w", place.width},
                      {"h", place.height},
                      {"visible", object.isShown()},
                      {"touchable", object.touchable()}};
  const auto* text = dynamic_cast<const display::Text*>(&object);
  line["text"] = text ? text->text() : "";
  out << platform::writeJson(line) << '\n';
  for (const display::DisplayObject* child : childrenOf(object))
    list(*child, views, view, depth + 1, out);
}

}  // namespace

// With duplicate names the first one in the walk is returned, and the root itself can match.
display::DisplayObject* findById(display::DisplayObject& root, std::string_view id) {
  if (root.name() == id) return &root;
  for (display::DisplayObject* child : childrenOf(root))
    if (display::DisplayObject* found = findById(*child, id)) return found;
  return nullptr;
}

// The root counts too, so the result is at least 1.
std::size_t countObjects(const display::DisplayObject& root) {
  std::size_t count = 1;
  for (const display::DisplayObject* child : childrenOf(root)) count += countObjects(*child);
  return count;
}

void listTree(const display::Stage& stage, const std::vector<View>& views, std::ostream& out) {
  list(stage, views, "", 0, out);
}

}  // namespace app
