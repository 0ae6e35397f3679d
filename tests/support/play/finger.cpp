// What the player of a `Play` sees, and what his finger does.

#include "display/scroller.h"
#include "display/text.h"
#include "frame/loading_time_frame.h"
#include "frame/main_activity_frame.h"
#include "frame/window_frame.h"
#include "support/play/play.h"
#include "support/play/running.h"

namespace {

using display::DisplayObject;
using PartTest = std::function<bool(const DisplayObject&)>;

// Collects them in the order in which they are drawn.
void collectShown(DisplayObject& object, const PartTest& fits, std::vector<DisplayObject*>& found) {
  // What is hidden hides all that it holds, so its children aren't looked at.
  if (!object.visible()) return;
  if (fits(object)) found.push_back(&object);
  if (const auto* container = dynamic_cast<const display::Container*>(&object))
    for (DisplayObject* child : container->children()) collectShown(*child, fits, found);
}

std::vector<DisplayObject*> shownParts(DisplayObject& root, const PartTest& fits) {
  std::vector<DisplayObject*> found;
  collectShown(root, fits, found);
  return found;
}

// Counts from 0 in the order of drawing. With one match, `nth` 1 throws, and the message says that
// it shows 1 times.
DisplayObject& nthShown(DisplayObject& root, const PartTest& fits, int nth, std::string_view window,
                        std::string_view what) {
  const std::vector<DisplayObject*> found = shownParts(root, fits);
  if (std::cmp_less(nth, found.size())) return *found[nth];
  throw std::runtime_error(std::string(window) + " shows \"" + std::string(what) + "\" " +
                           std::to_string(found.size()) + " times");
}

PartTest withId(std::string_view id) {
  // Only the view of the id is kept, so the test must not outlive the caller's string.
  return [id](const DisplayObject& object) { return object.name() == id; };
}

PartTest withWords(std::string_view words) {
  return [words](const DisplayObject& object) {
    const auto* text = dynamic_cast<const display::Text*>(&object);
    // Empty words are found in every text that has letters, which `Play::text` uses to collect
    // them all.
    return text && !text->text().empty() && text->text().find(words) != std::string::npos;
  };
}

// For a text it is the middle of its letters, since its box may reach far beyond what they label.
display::Point middleOnStage(const DisplayObject& object) {
  const auto* text = dynamic_cast<const display::Text*>(&object);
  const display::Rect own = text && !text->text().empty() ? text->textBounds() : object.extent();
  return object.toStage({own.x + own.width / 2, own.y + own.height / 2});
}

void scrollIntoView(const DisplayObject& object) {
  // Goes from the innermost list outwards and measures the part's place anew for each, since
  // moving an inner list has moved the part on the stage.
  for (display::Container* around = object.parent(); around; around = around->parent()) {
    auto* list = dynamic_cast<display::Scroller*>(around);
    if (!list) continue;
    const display::Point at = list->fromStage(middleOnStage(object));
    const display::Rect view = list->extent();
    if (view.contains(at)) continue;
    // Asks for the position that brings the point to the middle of the view. In a list 200 high at
    // position 50, a point at 500 asks for 50 + 500 - 100 = 450.
    list->setPosition(
        {list->position().x + at.x - view.width / 2, list->position().y + at.y - view.height / 2});
  }
}

}  // namespace

DisplayObject* Play::Running::shownView(std::string_view name) const {
  // A view of this name that doesn't show is passed over, as a later one may.
  for (const app::View& each : game.views())
    if (each.name == name && each.object->isShown()) return each.object;
  return nullptr;
}

DisplayObject& Play::view(std::string_view window) const {
  if (DisplayObject* found = running_->shownView(window)) return *found;
  std::string others;
  for (const app::View& each : running_->game.views())
    if (each.object->isShown()) others += " " + each.name;
  throw std::runtime_error(std::string(window) + " doesn't show, but these do:" + others);
}

// Without an id it asks for the window alone. Unlike `part`, it doesn't throw when the window is
// missing.
bool Play::shows(std::string_view window, std::string_view id) const {
  DisplayObject* found = running_->shownView(window);
  return found && (id.empty() || !shownParts(*found, withId(id)).empty());
}

bool Play::covered() const {
  return frame::LoadingTimeFrame::getInstance().visible() ||
         frame::MainActivityFrame::getInstance().isOpenIng();
}

std::vector<std::string> Play::dialogs() const {
  std::vector<std::string> names;
  if (!frame::WindowFrame::exists()) return names;  // he is at the login
  for (const auto& open : frame::WindowFrame::getInstance().windows()) names.push_back(open.name);
  return names;
}

DisplayObject& Play::part(std::string_view window, std::string_view id, int nth) const {
  // Without an id the window itself is the part, and `nth` plays no role.
  return id.empty() ? view(window) : nthShown(view(window), withId(id), nth, window, id);
}

std::string Play::text(std::string_view window, std::string_view id, int nth) const {
  std::string all;
  // The part may itself be a text or hold several, which are joined in the order of drawing:
  // "Level" and "12" give "Level|12". The cast holds because `withWords` lets only texts through.
  for (const DisplayObject* each : shownParts(part(window, id, nth), withWords("")))
    all += (all.empty() ? "" : "|") + static_cast<const display::Text*>(each)->text();
  return all;
}

void Play::tap(std::string_view window, std::string_view id, int nth) {
  tap(part(window, id, nth));
}

void Play::tapText(std::string_view window, std::string_view words, int nth) {
  tap(nthShown(view(window), withWords(words), nth, window, words));
}

display::Point Play::bringIntoView(const DisplayObject& part) {
  scrollIntoView(part);
  // Measured after the scrolling, which may have moved the part.
  return middleOnStage(part);
}

void Play::tap(DisplayObject& part) {
  // A tap is a drag without steps: the finger goes down and up at the same place.
  drag(part, {});
}

void Play::drag(DisplayObject& part, const std::vector<display::Point>& way) {
  touch(part, way);
  settle();
}

void Play::tapAtOnce(std::string_view window, std::string_view id, int nth) {
  // Doesn't settle, so the test goes on before any further turn of the game is taken.
  touch(part(window, id, nth), {});
}

void Play::touch(DisplayObject& part, const std::vector<display::Point>& way) {
  display::Point at = bringIntoView(part);
  // Found after the scrolling, at the very point that will be touched.
  const DisplayObject* met = client().stage.hit(at);
  // What the finger meets must lie in the same view as the part, but needn't be the part: a label
  // on a button passes. If something of another view lies above, or nothing is met, it throws
  // instead of tapping the wrong thing.
  for (const app::View& each : running_->game.views())
    if (part.isInside(*each.object) && !(met && met->isInside(*each.object))) {
      std::string above = covered() ? " the busy cover" : "";
      for (const std::string& name : dialogs()) above += " " + name;
      throw std::runtime_error("no finger reaches \"" + part.name() + "\" of " + each.name +
                               "; open are:" + above);
    }
  const display::Point start = at;
  touch(platform::TouchPhase::Began, at);
  for (const display::Point& step : way) {
    // Steps count from the start, not from each other: from y 200, steps of -30 and -60 lead to
    // 170 and 140. The finger is lifted at the last of them.
    at = {start.x + step.x, start.y + step.y};
    touch(platform::TouchPhase::Moved, at);
  }
  touch(platform::TouchPhase::Ended, at);
}

void Play::touch(platform::TouchPhase phase, display::Point place) {
  const platform::Input input = platform::TouchInput{0, phase, place.x, place.y};
  // Each phase is handed over by itself, so the client has dealt with one before the next comes.
  client().handle({&input, 1});
}

void Play::type(const std::string& text) {
  // The text and the key that ends the entry come in one batch.
  const platform::Input typed[] = {platform::TextInput{text},
                                   platform::KeyInput{platform::Key::Done}};
  client().handle(typed);
  settle();
}

void Play::scroll(std::string_view window, double points, int nth) {
  const auto isList = [](const DisplayObject& object) {
    return dynamic_cast<const display::Scroller*>(&object) != nullptr;
  };
  auto& list = static_cast<display::Scroller&>(nthShown(view(window), isList, nth, window, "list"));
  // Moves the list itself, without a finger, along its own direction: 50 points from position 30
  // lead to 80, and negative points lead back.
  display::Point position = list.position();
  if (list.way() == display::Scroller::Way::Horizontal)
    position.x += points;
  else
    position.y += points;
  list.setPosition(position);
  settle();
}

void Play::leave(const std::string& window) {
  // Dialogs are closed by name. Any other name is taken for a page, which is left by opening the
  // home page. Nothing settles here; `close` adds that.
  if (running_->game.windows.dialogs.contains(window))
    frame::WindowFrame::getInstance().closeWhere(
        [&](const frame::WindowFrame::Open& open) { return open.name == window; });
  else
    core::openPage("mainwin");
}

void Play::close(const std::string& window) {
  leave(window);
  settle();
}

// One dialog may open the next as it closes.
void Play::goHome() {
  // `open` settles, which gives a following dialog time to appear before the next check. Ten
  // rounds are the limit, so that dialogs which keep coming back end in an error and not in an
  // endless loop.
  for (int round = 0; !dialogs().empty() || !shows("mainwin"); ++round) {
    if (round == 10) throw std::runtime_error("there is no way home");
    frame::WindowFrame::getInstance().closeWhere([](const auto&) { return true; });
    open("mainwin");
  }
}
