/*
 * Carries out the lines of a script on a running client: touches, typed text, pictures, listings
 * and measurements. startCommand looks up the first word and lets the function found there read
 * the rest of the line and return a Step. Calling the Step gives an answer, or nullopt while the
 * command needs more turns. Quick commands act while they are being started and return a Step that
 * only answers; the longer ones keep their progress inside the Step. Touches, text and keys go
 * through Driver::send into Client::handle, the same way as the player's own.
 */
#include <algorithm>
#include <fstream>
#include <map>
#include <sstream>

#include "app/script.h"
#include "app/tree_listing.h"
#include "core/events.h"
#include "core/memory.h"

namespace app {
namespace {

using platform::Duration;
using platform::TouchPhase;
using Words = std::istringstream;
using Start = Step (*)(Driver&, Words&);

Step answer(bool ok, std::string text) {
  return [ok, text = std::move(text)] { return Answer{ok, text}; };
}
Step done(std::string text = "") {
  return answer(true, std::move(text));
}
Step error(std::string reason) {
  return answer(false, std::move(reason));
}

// Reads exactly these values: a word that doesn't fit fails, and so does one left over, so "tap 3"
// and "tap 3 4 5" are both refused.
template <class... Values>
bool take(Words& words, Values&... values) {
  std::string more;
  return (words >> ... >> values) && !(words >> more);
}

// Drops the blanks before the text but keeps those inside, so a path may contain spaces.
std::string rest(Words& words) {
  std::string text;
  std::getline(words >> std::ws, text);
  return text;
}

Duration milliseconds(double count) {
  return std::chrono::duration_cast<Duration>(std::chrono::duration<double, std::milli>(count));
}

Step wait(Driver& driver, Words& words) {
  double time = 0;
  if (!take(words, time)) return error("wait MS");
  // The end is fixed when the command starts, not at the first call of the step.
  return
      [&driver, end = driver.client.clock.now() + milliseconds(time)]() -> std::optional<Answer> {
        if (driver.client.clock.now() < end) return std::nullopt;
        return Answer{true, ""};
      };
}

// An empty kind matches any. The object may be gone after the next turn, so look it up anew
// instead of keeping the pointer.
display::DisplayObject* find(Client& client, const std::string& kind, const std::string& name) {
  for (const View& view : client.views())
    if ((kind.empty() || view.kind == kind) && view.name == name && view.object->isShown())
      return view.object;
  return nullptr;
}

Step until(Driver& driver, Words& words) {
  std::string kind, name;
  double time = 0;
  if (!take(words, kind, name, time)) return error("until window|page|panel NAME MS");
  return [&driver, kind, name,
          end = driver.client.clock.now() + milliseconds(time)]() -> std::optional<Answer> {
    // Looking comes before the clock, so a time of 0 still looks once.
    if (find(driver.client, kind, name)) return Answer{true, ""};
    if (driver.client.clock.now() < end) return std::nullopt;
    return Answer{false, "no " + kind + " " + name + " shows"};
  };
}

// The finger stays down for one turn, as a real one would at least. One more turn follows, so that
// what the tap leads to has begun when the command answers.
Step tapAt(Driver& driver, double x, double y) {
  return [&driver, x, y, turn = 0]() mutable -> std::optional<Answer> {
    if (turn == 0) driver.touch(TouchPhase::Began, x, y);
    if (turn == 1) driver.touch(TouchPhase::Ended, x, y);
    if (turn++ < 2) return std::nullopt;
    return Answer{true, ""};
  };
}

Step tap(Driver& driver, Words& words) {
  double x = 0, y = 0;
  return take(words, x, y) ? tapAt(driver, x, y) : error("tap X Y");
}

Step tapOn(Driver& driver, const std::string& view, const std::string& id) {
  display::DisplayObject* object = find(driver.client, "", view);
  if (!object) return error("no " + view + " shows");
  object = findById(*object, id);
  if (!object) return error(view + " has no " + id);
  if (!object->isShown()) return error(id + " is hidden");
  // Aims at the middle of what the object covers on the stage: one that starts at x 100 and is 40
  // wide is tapped at 120.
  const display::Rect place = object->stageMatrix().bounds(object->extent());
  return tapAt(driver, place.x + place.width / 2, place.y + place.height / 2);
}

// It says what it means, so it waits until nobody takes it for the second half of a double tap.
Step tapId(Driver& driver, Words& words) {
  std::string view, id;
  if (!take(words, view, id)) return error("tapid WINDOW ID");
  return [&driver, view, id, tap = Step()]() mutable -> std::optional<Answer> {
    // Once the tap has begun, its own touch renews driver.touched; without `!tap` the finger would
    // stay down until DOUBLE_TAP had passed again.
    if (driver.client.clock.now() - driver.touched < display::DOUBLE_TAP && !tap)
      return std::nullopt;
    // The place is worked out only after the wait, because the view may have moved or closed
    // meanwhile.
    if (!tap) tap = tapOn(driver, view, id);
    return tap();
  };
}

Step drag(Driver& driver, Words& words) {
  double x1 = 0, y1 = 0, x2 = 0, y2 = 0, time = 0;
  if (!take(words, x1, y1, x2, y2, time)) return error("drag X1 Y1 X2 Y2 MS");
  // A negative start means that the drag hasn't begun, so the clock must not run below 0.
  return [=, &driver, start = Duration{-1}]() mutable -> std::optional<Answer> {
    const Duration now = driver.client.clock.now();
    if (start < Duration{0}) {
      start = now;
      driver.touch(TouchPhase::Began, x1, y1);
      return std::nullopt;
    }
    // After 150 of 300 ms, part is 0.5, and a drag from x 100 to 200 has come to 150. A time of 0
    // or less goes straight to the end, which also avoids dividing by 0.
    const double part =
        time <= 0 ? 1
                  : std::min(1.0, (now - start) / std::chrono::duration<double, std::milli>(time));
    driver.touch(TouchPhase::Moved, x1 + (x2 - x1) * part, y1 + (y2 - y1) * part);
    if (part < 1) return std::nullopt;
    driver.touch(TouchPhase::Ended, x2, y2);
    return Answer{true, ""};
  };
}

template <TouchPhase phase>
Step touch(Driver& driver, Words& words) {
  double x = 0, y = 0;
  if (!take(words, x, y)) return error("press X Y, move X Y, release");
  driver.touch(phase, x, y);
  return done();
}

Step release(Driver& driver, Words&) {
  // Lifts the finger where the last touch was, which Driver::touch has kept.
  driver.touch(TouchPhase::Ended, driver.finger.x, driver.finger.y);
  return done();
}

Step type(Driver& driver, Words& words) {
  driver.send(platform::TextInput{rest(words)});
  return done();
}

Step key(Driver& driver, Words& words) {
  if (rest(words) != "back") return error("key back");
  driver.send(platform::KeyInput{platform::Key::Back});
  return done();
}

Step shot(Driver& driver, Words& words) {
  const std::string path = rest(words);
  std::ofstream file(path, std::ios::binary);
  const std::string png = platform::encodePng(driver.client.picture());
  // Flushed before the check, so that a write that fails late, as on a full disk, is reported too.
  if (!file.write(png.data(), static_cast<std::streamsize>(png.size())).flush())
    return error(path + " can't be written");
  return done(path);
}

Step tree(Driver& driver, Words& words) {
  const std::string path = rest(words);
  std::ofstream file(path);
  listTree(driver.client.stage, driver.client.views(), file);
  return file.flush() ? done(path) : error(path + " can't be written");
}

Step background(Driver& driver, Words&) {
  driver.client.setForeground(false);
  return done();
}

Step foreground(Driver& driver, Words&) {
  driver.client.setForeground(true);
  return done();
}

template <const auto& event>
Step open(Driver&, Words& words) {
  std::string name;
  words >> name;
  const std::string text = rest(words);
  const auto data = platform::parseJson(text);
  // The data may be left out, and the request then carries an empty any; text that isn't JSON is
  // an error.
  if (name.empty() || (!data && !text.empty())) return error("open NAME [JSON], page NAME [JSON]");
  core::send(event, core::WindowRequest{name, data ? std::any(*data) : std::any()});
  return done();
}

Step events(Driver&, Words& words) {
  const std::string path = rest(words);
  // A stream can't be copied, so the watch shares it by pointer and keeps the file open. A later
  // events command replaces the watch. Each name is flushed at once, so the file can be read while
  // the client runs.
  const auto file = std::make_shared<std::ofstream>(path);
  if (!*file) return error(path + " can't be written");
  core::ViewControl::getInstance().watch = [file](std::string_view type) {
    *file << type << std::endl;
  };
  return done(path);
}

Step stats(Driver& driver, Words&) {
  driver.client.drawOwedFrame();  // the counts are to be those of the present state
  const display::Renderer::Counts& counts = driver.client.renderer.counts();
  std::ostringstream text;
  text << "frames " << driver.client.frames() << " drawcalls " << counts.drawCalls << " quads "
       << counts.quads << " objects " << countObjects(driver.client.stage) << " textures "
       << display::Sheet::held() << " memory " << core::memoryInKilobytes() << " KB";
  return done(text.str());
}

Step quit(Driver& driver, Words&) {
  driver.client.quit();
  return done();
}

const std::map<std::string, Start, std::less<>> COMMANDS{
    {"wait", wait},
    {"until", until},
    {"tap", tap},
    {"tapid", tapId},
    {"drag", drag},
    {"press", touch<TouchPhase::Began>},
    {"move", touch<TouchPhase::Moved>},
    {"release", release},
    {"type", type},
    {"key", key},
    {"open", open<core::OPEN_WINDOW>},
    {"page", open<core::OPEN_MAINWINDOW>},
    {"events", events},
    {"shot", shot},
    {"tree", tree},
    {"background", background},
    {"foreground", foreground},
    {"stats", stats},
    {"quit", quit},
};

}  // namespace

void Driver::send(const platform::Input& input) {
  client.handle({&input, 1});
}

void Driver::touch(platform::TouchPhase phase, double x, double y) {
  finger = {x, y};
  // tapId measures its wait from here: from the finger going down, not from its lifting.
  if (phase == TouchPhase::Began) touched = client.clock.now();
  send(platform::TouchInput{0, phase, x, y});
}

// Errors are steps too, so the caller gets an unknown command or bad arguments as an answer like
// any other.
Step startCommand(Driver& driver, const std::string& line) {
  Words words(line);
  std::string name;
  words >> name;
  const auto command = COMMANDS.find(name);
  return command == COMMANDS.end() ? error("unknown command " + name)
                                   : command->second(driver, words);
}

}  // namespace app
