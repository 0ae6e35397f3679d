// Writes the pictures of the windows' visits, and contact sheets of them.

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <iostream>

#include "app/client.h"
#include "support/play/visit.h"
#include "visits/contact_sheet.h"

namespace {

constexpr const char* USAGE =
    "usage: visits [--size WIDTHxHEIGHT] [--out FOLDER] [--list] [NAME...]\n"
    "  NAME is a feature, a window, or the title of one visit; without any, all are made\n";

struct Wishes {
  ScreenSize screen;
  std::filesystem::path folder = "build/pictures";
  bool onlyList = false;
  std::vector<std::string> names;

  // A name has to match in full. Several names add up: a visit is taken as soon as one of them
  // fits.
  bool cover(const Visit& visit) const {
    return names.empty() || std::ranges::any_of(names, [&](const std::string& name) {
             return name == visit.feature || name == visit.window || name == visit.title();
           });
  }
};

// Returns nothing when the words can't be understood, and main then shows the usage. An option
// that lacks its value, as when --size comes last, fails its own test and ends at the branch that
// refuses unknown words with a dash.
std::optional<Wishes> readWishes(const std::vector<std::string>& words) {
  Wishes wishes;
  for (std::size_t at = 0; at < words.size(); ++at) {
    const bool hasValue = at + 1 < words.size();
    if (words[at] == "--size" && hasValue) {
      ScreenSize& screen = wishes.screen;
      if (std::sscanf(words[++at].c_str(), "%dx%d", &screen.width, &screen.height) != 2) return {};
      if (screen.width <= 0 || screen.height <= 0) return {};
    } else if (words[at] == "--out" && hasValue) {
      wishes.folder = words[++at];
    } else if (words[at] == "--list") {
      wishes.onlyList = true;
    } else if (words[at].starts_with('-')) {
      return {};
    } else {
      wishes.names.push_back(words[at]);
    }
  }
  return wishes;
}

void save(const platform::Bitmap& picture, const std::filesystem::path& file) {
  if (!(std::ofstream(file, std::ios::binary) << platform::encodePng(picture)))
    throw std::runtime_error(file.string() + " can't be written");
  std::cout << file.string() << std::endl;
}

// A visit that fails gets its picture too, since that may tell why.
bool makeVisit(const Visit& visit, const Wishes& wishes, ContactSheets& sheets) {
  // The client lives only as long as this call, so none is left running when main draws the
  // contact sheets.
  Play play(wishes.screen);
  std::string faults;
  try {
    visit.arrive(play);
    visit.reach(play);
    visit.stay(play);
  } catch (const std::exception& fault) {
    // The fault is kept instead of passed on, so that the picture below is still taken and the
    // remaining visits still run.
    faults = std::string(fault.what()) + "\n";
  }
  const platform::Bitmap picture = play.client().picture();
  save(picture, wishes.folder / (visit.title() + ".png"));
  sheets.add(visit.window + " " + visit.name, picture);
  // Anything in the log counts as a failure too, even if all three steps went through.
  faults += play.logged();
  if (!faults.empty()) std::cout << "FAILED: " << faults;
  return faults.empty();
}

}  // namespace

int main(int count, char** arguments) try {
  const std::optional<Wishes> wishes = readWishes({arguments + 1, arguments + count});
  if (!wishes) {
    std::cerr << USAGE;
    return 2;
  }
  std::vector<Visit> visits = Visit::all();
  std::erase_if(visits, [&](const Visit& visit) { return !wishes->cover(visit); });
  if (visits.empty()) throw std::runtime_error("no visit has such a name; --list tells them all");
  // Comes before any folder is made, so --list leaves the disk untouched.
  if (wishes->onlyList) {
    for (const Visit& visit : visits) std::cout << visit.title() << '\n';
    return 0;
  }

  std::filesystem::create_directories(wishes->folder);
  ContactSheets sheets;
  bool sound = true;
  // With &= the visit on the right runs even after an earlier one has failed; && would skip it.
  for (const Visit& visit : visits) sound &= makeVisit(visit, *wishes, sheets);
  // A single visit gets no sheet, as its own picture already shows it.
  if (visits.size() > 1)
    for (std::size_t sheet = 0; sheet < sheets.count(); ++sheet)
      save(sheets.draw(sheet), wishes->folder / ("sheet_" + std::to_string(sheet + 1) + ".png"));
  // The exit code is 1 when a visit failed or an exception ended the run, and 2 for words that
  // can't be understood.
  return sound ? 0 : 1;
} catch (const std::exception& fault) {
  std::cerr << fault.what() << '\n';
  return 1;
}
