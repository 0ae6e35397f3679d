/*
 * Gathers the visits that features register, adds a bare one for each window in the game's table
 * that has none, and carries a visit out. `reach` opens the window and waits for it; `stay` then
 * runs the visit's own steps, lets time pass and checks that the window still shows.
 */
#include "support/play/visit.h"

#include <algorithm>
#include <filesystem>

#include "frame/system_notice_frame.h"
#include "frame/window_table.h"
#include "ui/layouts.h"

namespace {

// The static is built at first use, so `Visits` objects in other source files can register before
// `main`, in whatever order those files are initialised.
std::vector<Visit>& registeredVisits() {
  static std::vector<Visit> visits;
  return visits;
}

// A window's layout lies in its feature's folder.
std::string featureOf(const frame::Row& row) {
  for (const ui::Layouts::BuiltIn& layout : ui::Layouts::builtIn())
    if (layout.name == row.className)
      return std::string(layout.path.substr(0, layout.path.find('/')));
  return "other";
}

void expectToShow(const Play& play, const std::string& window) {
  play.part(window, "");  // throws, and names the windows that do show
}

}  // namespace

Visits::Visits(std::vector<Visit> visits, std::source_location file) {
  for (Visit& visit : visits) {
    // The caller's file names the feature: "play/bag/visits.cpp" gives "bag".
    visit.feature = std::filesystem::path(file.file_name()).parent_path().filename();
    registeredVisits().push_back(std::move(visit));
  }
}

std::vector<Visit> Visit::all() {
  std::vector<Visit> visits = registeredVisits();
  const frame::WindowTable table = frame::WindowTable::ofTheGame();
  for (const auto* rows : {&table.pages, &table.dialogs})
    for (const auto& [name, row] : *rows)
      if (std::ranges::count(visits, name, &Visit::window) == 0)
        visits.push_back({.window = name, .feature = featureOf(row)});
  // Stable, so within a feature the bare visits stay behind the registered ones.
  std::ranges::stable_sort(visits, {}, &Visit::feature);
  return visits;
}

std::string Visit::title() const {
  return feature + "_" + window + (name.empty() ? "" : "_" + name);
}

void Visit::reach(Play& play) const {
  if (open)
    open(play);
  else
    play.open(window, data);
  // At most five seconds of the driven clock pass; a window that already shows costs none.
  for (int second = 0; second < 5 && !play.shows(window); ++second)
    play.pass(std::chrono::seconds{1});
  expectToShow(play, window);
}

void Visit::stay(Play& play) const {
  if (then) then(play);
  play.pass(rest);
  expectToShow(play, window);
  // The server's greeting comes in real time, and would lie across some pictures and not others.
  frame::SystemNoticeFrame::getInstance().setVisible(false);
}
