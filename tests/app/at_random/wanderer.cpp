/*
 * Each step draws one action by weight, notes in trail what it does, lets the application settle
 * and counts the views then shown. Tapping is the action that learns: the parts that take taps are
 * gathered, each gets a figure for how well it is known, and the draw favours low figures. Where a
 * tap leads is remembered, so the figure of a window's least known part reaches the buttons that
 * lead there. All draws come from one seeded generator, so an added or reordered draw changes the
 * whole run.
 */
#include "wanderer.h"

#include <algorithm>
#include <cmath>
#include <set>

#include "app/client.h"
#include "display/entry_field.h"
#include "display/scroller.h"
#include "frame/main_activity_frame.h"
#include "frame/window_frame.h"
#include "ui/widgets/button.h"
#include "ui/widgets/older_buttons.h"

namespace {

using namespace std::chrono_literals;
using display::DisplayObject;
using platform::TouchPhase;

bool takesTaps(const DisplayObject& object) {
  return object.touched.heard() || dynamic_cast<const ui::BrelNewButton*>(&object) ||
         dynamic_cast<const ui::BrelButton*>(&object) ||
         dynamic_cast<const display::EntryField*>(&object);
}

bool isFigure(char letter) {
  return letter >= '0' && letter <= '9';
}

// Shares the map leadsTo_ with window names, so no window may be called this.
constexpr const char* BACK = "back";

std::string withoutFigures(std::string text) {
  std::erase_if(text, isFigure);
  return text;
}

// What tells a nameless part from its neighbours: its first words.
std::string wordsOf(const DisplayObject& object) {
  if (const auto* text = dynamic_cast<const display::Text*>(&object))
    return withoutFigures(text->text());
  if (const auto* container = dynamic_cast<const display::Container*>(&object))
    for (const DisplayObject* child : container->children())
      if (const std::string words = child->visible() ? wordsOf(*child) : ""; !words.empty())
        return words;
  return "";
}

void collectParts(DisplayObject& object, const std::string& place, const auto& found) {
  // A hidden or untouchable object takes its whole subtree out of the search.
  if (!object.visible() || !object.touchable()) return;
  const std::string name = object.name().empty() ? place : place + "/" + object.name();
  if (takesTaps(object)) found(object, name);
  if (const auto* container = dynamic_cast<const display::Container*>(&object))
    for (DisplayObject* child : container->children()) collectParts(*child, name, found);
}

void collectLists(DisplayObject& object, std::vector<display::Scroller*>& lists) {
  if (!object.visible()) return;
  if (auto* list = dynamic_cast<display::Scroller*>(&object)) lists.push_back(list);
  if (const auto* container = dynamic_cast<const display::Container*>(&object))
    for (DisplayObject* child : container->children()) collectLists(*child, lists);
}

}  // namespace

void Wanderer::step() {
  // Of 100 draws, 66 tap a part, 8 touch a random point, 6 drag, 4 type, 3 press back, 2 leave and
  // 11 wait.
  const int what = pick(100);
  if (what < 66) {
    if (chance(20)) leafThroughLists();
    tapWhatIsLeastKnown();
  } else if (what < 74) {
    trail.push_back("tap anywhere");
    touchInHaste();
  } else if (what < 80) {
    drag();
  } else if (what < 84) {
    type();
  } else if (what < 87) {
    trail.push_back("back");
    const platform::Input back = platform::KeyInput{platform::Key::Back};
    play_.client().handle({&back, 1});
  } else if (what < 89) {
    trail.push_back("leave the application");
    play_.client().setForeground(false);
    play_.pass(pick(20'000) * 1ms);
    play_.client().setForeground(true);
  } else {
    trail.push_back("wait");
    play_.pass(pick(chance(10) ? 60'000 : 5'000) * 1ms);
  }
  play_.settle();
  noteWindows();
}

// The page, and the dialogs that lie over it.
std::vector<std::string> Wanderer::openWindows() const {
  std::vector<std::string> names;
  for (const app::View& view : play_.client().views())
    if (view.object->isShown()) {
      // Pages go to the front and windows keep the order of views(). The result is never empty,
      // and callers take back() unchecked.
      if (view.kind == "window")
        names.push_back(view.name);
      else if (view.kind == "page")
        names.insert(names.begin(), view.name);
    }
  return names.empty() ? std::vector<std::string>{"login"} : names;
}

std::vector<Wanderer::Part> Wanderer::partsOnTop() {
  std::vector<Part> parts;
  const std::string highest = openWindows().back();
  const bool isDialog = std::ranges::count(play_.dialogs(), highest) > 0;
  for (const app::View& view : play_.client().views())
    if (view.object->isShown() && (!isDialog || view.name == highest))
      collectParts(*view.object, "", [&](DisplayObject& object, const std::string& place) {
        // "pack/list/row3" and "pack/list/row12" keep names of their own but share the kind
        // "pack/list/row". The words of a nameless part go into its name alone.
        const std::string words = object.name().empty() ? " " + wordsOf(object) : "";
        parts.push_back({&object, view.name + place + words, withoutFigures(view.name + place)});
      });
  return parts;
}

// Says whether a finger reaches it.
bool Wanderer::tap(const Part& part) {
  const display::Point at = play_.bringIntoView(*part.object);
  const DisplayObject* met = play_.client().stage.hit(at);
  // A hit on a child of the part counts. Otherwise something covers it, and nothing is touched or
  // added to trail.
  if (!met || !met->isInside(*part.object)) return false;
  const bool slips = chance(5);
  trail.push_back((slips ? "slip off " : "tap ") + part.name);
  // Asked before the touches, whose handlers could remove the object.
  const bool isField = dynamic_cast<const display::EntryField*>(part.object);
  touch(TouchPhase::Began, at);
  touch(TouchPhase::Ended, slips ? somewhere() : at);
  if (isField) type();
  return true;
}

// Of alike parts, such as a list's rows, a new one counts as tapped before. One that leads to a
// window is known no better than what he has left there; one that closes its dialog, than what he
// has left below.
double Wanderer::knows(const Part& part, const std::vector<std::string>& open) {
  // After two taps on its kind an untapped row counts 0.67, from three on 1.
  const double taps = taps_[part.name] + std::min(1.0, tapsOnAlike_[part.kind] / 3);
  const auto way = leadsTo_.find(part.name);
  if (way == leadsTo_.end()) return taps;
  // With three open, the second from the top is open[1]; with one alone, max() keeps the index at
  // 0.
  const std::string& goal =
      way->second == BACK ? open[std::max<int>(open.size(), 2) - 2] : way->second;
  // A button tapped eight times counts only 0.1 when its window still holds something untapped.
  // The 0.1 keeps it behind an untapped part here, and adds up over the windows in between.
  return std::min(taps, 0.1 + known_[goal]);
}

void Wanderer::tapWhatIsLeastKnown() {
  const std::vector<std::string> before = openWindows();
  std::set<std::string> tried;  // the earlier ones lie under other things
  while (true) {
    std::vector<Part> parts = partsOnTop();
    std::erase_if(parts, [&](const Part& part) { return tried.contains(part.name); });
    if (parts.empty()) return;
    std::vector<double> known, weights;
    for (const Part& part : parts) known.push_back(knows(part, before));
    // An untapped part weighs 1, one tapped once 1/32, twice 1/243, so the draw leans hard towards
    // the new but rules nothing out.
    for (const double each : known) weights.push_back(1 / std::pow(1 + each, 5));
    // knows() reads this when a part of another window leads here.
    known_[before.back()] = std::ranges::min(known);
    std::discrete_distribution<std::size_t> choice(weights.begin(), weights.end());
    const Part& part = parts[choice(random)];
    tried.insert(part.name);
    if (!tap(part)) continue;
    // The covered ones count as tapped too, so that later steps don't keep choosing them.
    for (const std::string& each : tried) ++taps_[each];
    ++tapsOnAlike_[part.kind];
    play_.settle();
    const std::string after = openWindows().back();
    // Learned anew after each tap, since the same button may lead elsewhere or nowhere next time.
    // Landing in a window that was already open counts as a way back.
    leadsTo_.erase(part.name);
    if (after != before.back())
      leadsTo_[part.name] = std::ranges::count(before, after) > 0 ? BACK : after;
    return;
  }
}

// A long list has no cells for what lies far down.
void Wanderer::leafThroughLists() {
  trail.push_back("leaf through the lists");
  std::vector<display::Scroller*> lists;
  for (const app::View& view : play_.client().views())
    if (view.object->isShown() && view.name == openWindows().back())
      collectLists(*view.object, lists);
  for (display::Scroller* list : lists) {
    const display::Point limit = list->limit();
    list->setPosition({limit.x * pick(101) / 100, limit.y * pick(101) / 100});
  }
}

void Wanderer::touchInHaste() {
  const display::Point at = somewhere();
  touch(TouchPhase::Began, at);
  touch(TouchPhase::Ended, at);
}

void Wanderer::drag() {
  trail.push_back("drag");
  const display::Point from = somewhere(), to = somewhere();
  touch(TouchPhase::Began, from);
  // From x 10 to 50 the finger moves to 20, 30, 40 and 50, so it is lifted where the last move
  // ended.
  for (int part = 1; part <= 4; ++part) {
    play_.pass(100ms);
    touch(TouchPhase::Moved,
          {from.x + (to.x - from.x) * part / 4, from.y + (to.y - from.y) * part / 4});
  }
  touch(TouchPhase::Ended, to);
}

void Wanderer::type() {
  static const std::vector<std::string> TEXTS{
      "1",       "7",
      "250000",  "-3",
      "",        "桃园结义",
      "a&b=c+d", "<font color='#ff0000'>",
      "[b]",     "滚滚长江东逝水，浪花淘尽英雄。是非成败转头空，青山依旧在，几度夕阳红。"};
  const std::string& text = any(TEXTS);
  trail.push_back("type " + text);
  const platform::Input typed[] = {platform::TextInput{text},
                                   platform::KeyInput{platform::Key::Done}};
  play_.client().handle(typed);
}

// A dialog's cover doesn't count, since not every one closes its dialog.
bool Wanderer::findsSomethingToTap() {
  const auto answers = [this](display::Point at) {
    // A label inside a button may be what is hit, so the search goes up through the parents.
    for (const DisplayObject* met = play_.client().stage.hit(at); met; met = met->parent())
      if (takesTaps(*met) && met->name() != "cover") return true;
    return false;
  };
  // The place found last is asked first; the sweep below runs only when it no longer answers.
  if (answers(answered_)) return true;
  constexpr int STEP = 30;  // no button is smaller
  const auto& window = play_.client().window;
  for (int y = window.height() - STEP / 2; y > 0; y -= STEP)
    for (int x = STEP / 2; x < window.width(); x += STEP)
      if (answers(answered_ = {x + 0.5, y + 0.5})) return true;
  return false;
}

bool Wanderer::closesDialogs() {
  std::map<std::string, int> tries;
  const auto cost = [&](const Part& part) {
    const bool looksLikeWayOut = part.name.find("close") != std::string::npos ||
                                 part.name.find("image_15") != std::string::npos;
    // A likely way out costs 0, 2, then 4, and another part 3 at first, so after two vain taps on
    // "close" the others get their turn.
    return 2 * tries[part.name] + (looksLikeWayOut ? 0 : 3);
  };
  const auto closed = [this] {  // some may wait unseen for a reply that never came
    return std::ranges::none_of(play_.dialogs(),
                                [this](const std::string& dialog) { return play_.shows(dialog); });
  };
  for (int taps = 0; taps < 100; ++taps) {
    if (closed()) return true;
    const std::vector<Part> parts = partsOnTop();
    if (parts.empty()) {  // an animation that ends by itself
      play_.pass(1s);
      continue;
    }
    const auto best = std::ranges::min_element(parts, {}, cost);
    // The cheapest part has had six tries here, and by the costs the rest have had at least five.
    if (tries[best->name] > 5) break;
    ++tries[best->name];
    tap(*best) ? play_.settle() : play_.pass(1s);  // the busy cover may lie over it
  }
  // The hundredth tap may have closed the last one.
  return closed();
}

void Wanderer::noteWindows() {
  for (const app::View& view : play_.client().views())
    if (view.object->isShown()) ++windows[view.name];
}

display::Point Wanderer::somewhere() {
  // Gives the middle of a pixel. Width and height must be above 0, since pick() divides by them.
  return {pick(play_.client().window.width()) + 0.5, pick(play_.client().window.height()) + 0.5};
}

void Wanderer::touch(TouchPhase phase, display::Point at) {
  const platform::Input input = platform::TouchInput{0, phase, at.x, at.y};
  play_.client().handle({&input, 1});
}
