/*
 * Builds a window's widgets from its XML layout and finds them again by id. `loadUIXml` walks the
 * elements through `initUI`, which fills UIDic; then it runs the waiting `whenBuilt` functions,
 * `onBuilt` and `fitted`, in that order. Lookups go through `lookUp`, and how strictly a miss is
 * treated depends on whether the building is still going on.
 */
#include "ui/window.h"

#include <algorithm>

#include "core/events.h"
#include "core/game.h"
#include "core/language.h"
#include "platform/log.h"
#include "platform/type_name.h"
#include "ui/layout_elements.h"
#include "ui/layouts.h"

namespace ui {
namespace {

// Calls itself down the tree. A nested window answers through `uses`, which checks its own layout
// and then comes back here for its children.
bool usedIn(const display::DisplayObject* object, std::string_view layout) {
  if (const auto* window = dynamic_cast<const Window*>(object)) return window->uses(layout);
  const auto* container = dynamic_cast<const display::Container*>(object);
  return container && std::ranges::any_of(container->children(),
                                          [&](const auto* child) { return usedIn(child, layout); });
}

}  // namespace

Window::Window(std::string atlas) : prefix(std::move(atlas)) {}

void Window::loadUIXml() {
  layout_ = platform::className(typeid(*this));
  const platform::XmlDocument document = Layouts::getInstance().uixml(layout_);
  loadUIXml(document.root());
}

void Window::loadUIXml(const platform::XmlElement& root) {
  // This is 1 or 2 from here on, and `whenBuilt` takes any value but 0 as built. So a function
  // handed over by one of the waiting ones runs at once and isn't left in the list.
  layoutVersion_ = Attributes{root}.number("ver") == 2 ? 2 : 1;
  // Stays set through `onBuilt`, so a wrong id throws there too; listeners of `fitted` get only
  // the log line.
  building_ = true;
  initUI(staticBg_, root);
  // The cover was sized in device pixels, but the window's layer is scaled.
  if (DisplayObject* cover = lookUp("cover")) {
    // At a scale of 1.5, a cover 1920 wide becomes 1280, which the layer's scale brings back to
    // 1920.
    const double scale = core::Game::getInstance().offsetScale;
    cover->resize(cover->width() / scale, cover->height() / scale);
  }
  for (const auto& bind : std::exchange(unbound_, {})) bind();
  onBuilt();
  building_ = false;
  fitted();
}

void Window::whenBuilt(std::function<void()> bind) {
  if (layoutVersion_)
    bind();
  else
    unbound_.push_back(std::move(bind));
}

void Window::initUI(Container& parent, const platform::XmlElement& element) {
  for (const platform::XmlElement& child : element.children()) {
    const Attributes attributes{child};
    std::unique_ptr<DisplayObject> made;
    if (child.name() == "cover")
      made = addCover(child);
    else if (child.name() == "textinput")
      made = addTextInput(child);
    else
      made = (layoutVersion_ == 2 ? makeVer2 : makeVer1)(child, *this, parent);
    // An element for which nothing was made is skipped together with all its children.
    if (!made) continue;

    made->setName(attributes.text("id"));
    // Must come before the move below, which empties `made`. If an id occurs twice, the later
    // widget takes it.
    UIDic.insert_or_assign(made->name(), display::Watch(*made));
    const bool dynamic =
        dynamic_cast<display::Text*>(made.get()) && attributes.text("parant") == "dynamic";
    DisplayObject& widget = (dynamic ? dynamicBg_ : parent).add(std::move(made));
    if (dynamic || child.children().empty()) continue;
    if (auto* container = dynamic_cast<Container*>(&widget)) {
      initUI(*container, child);
    } else {  // a text can't hold children, so they go into a container at its place
      // This container isn't entered in UIDic, so no id leads to it. The children's positions
      // count from the text's place.
      auto& inside = parent.add<Container>();
      inside.moveTo(widget.x(), widget.y());
      initUI(inside, child);
    }
  }
}

std::unique_ptr<BrelCover> Window::addCover(const platform::XmlElement& element) {
  return makeCover(element);
}

display::DisplayObject* Window::lookUp(std::string_view id) const {
  const auto widget = UIDic.find(id);
  return widget == UIDic.end() || spent() ? nullptr : widget->second.get();
}

void Window::lacks(std::string_view id, const std::type_info& kind) const {
  if (spent()) return;
  const std::string fault = platform::className(typeid(*this)) + " has no " +
                            platform::className(kind) + " \"" + std::string(id) + '"';
  if (building_) throw std::logic_error(fault);
  platform::log(fault);
}

void Window::onTap(std::string_view id, std::function<void()> handler) {
  // Dereferencing throws if the widget is missing, also after the building, when `ui` itself would
  // only log.
  DisplayObject& widget = *ui(id);
  // The new listener is added before the old one is removed. On the first call the map supplies an
  // empty Listener to remove.
  removeListener(std::exchange(taps_[&widget], onTap(widget, std::move(handler))));
}

void Window::setTexts(
    std::initializer_list<std::pair<std::string_view, std::string_view>> keysById) {
  for (const auto& [id, key] : keysById) {
    // Goes through `lookUp`, since `ui` would report a fault for each id that belongs to a plain
    // text.
    if (auto* button = dynamic_cast<BrelNewButton*>(lookUp(id)))
      button->text(core::Language::getstr(key));
    else
      ui<display::Text>(id)->setMarkup(core::Language::getstr(key));
  }
}

void Window::write(std::string_view id, std::string_view text) {
  // Unlike `setTexts`, this tests the result for null before using it, so a missing widget doesn't
  // throw here once the window is built.
  if (auto* button = dynamic_cast<BrelNewButton*>(lookUp(id)))
    button->text(text);
  else if (display::Text* widget = ui<display::Text>(id))
    widget->setText(text);
}

void Window::hide() {
  setVisible(false);
  closeSelfWindow();
}

// A closed window must not send its name: a newer window may be open under that name by now.
void Window::closeSelfWindow() {
  const bool named = !windowName.empty() && !disposed();
  core::send(core::CLOSE_WINDOW, named ? std::optional(windowName) : std::nullopt);
}

void Window::destroy(display::Container& container) {
  container.clear();
  container.removeFromParent();
}

bool Window::uses(std::string_view layout) const {
  return layout == layout_ ||
         std::ranges::any_of(children(), [&](const auto* child) { return usedIn(child, layout); });
}

}  // namespace ui
