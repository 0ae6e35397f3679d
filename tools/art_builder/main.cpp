/*
 * Runs the art builder from the command line: without arguments it builds what has changed,
 * otherwise it draws a sheet of a recipe's pictures or of matching icons. The fonts are set up
 * first, since all three ways may draw text. Faults are collected and printed at the end, one to a
 * line, and make the exit code 1; a wrong command line gives 2.
 */
#include <iostream>

#include "art_builder/builder.h"
#include "art_builder/drawing.h"

int main(int count, char** words) try {
  const std::vector<std::string> arguments(words + 1, words + count);
  const std::filesystem::path out = MORVANE_FILES;
  art::useFonts(out / "fonts", out / ".art");
  const art::Studio studio(ART_FOLDER "/shapes", ICONS_FILE);
  std::vector<std::string> faults;
  if (arguments.empty()) {
    faults = art::build(studio, ART_FOLDER, {out / "fonts", ART_BUILDER_SOURCES}, out);
  } else if (arguments.size() >= 3 && arguments[0] == "--sheet") {
    // Faults found here don't stop the sheet: the pictures that could be read are still drawn, and
    // the faults are printed afterwards.
    art::Recipe recipe = studio.read(arguments[2], faults);
    if (arguments.size() > 3)
      std::erase_if(recipe.pictures, [&](const auto& one) { return one.name != arguments[3]; });
    if (recipe.pictures.empty()) faults.push_back("there is no such picture");
    art::drawSheet(recipe.pictures, arguments[1]);
  } else if (arguments.size() == 3 && arguments[0] == "--icons") {
    const art::Recipe icons = studio.iconsLike(arguments[2]);
    if (icons.pictures.empty()) faults.push_back("there is no such icon");
    art::drawSheet(icons.pictures, arguments[1]);
  } else {
    std::cerr << "art_builder                                     builds what has changed\n"
                 "art_builder --sheet FILE.png RECIPE.xml [NAME]  shows its pictures, or one\n"
                 "art_builder --icons FILE.png WORD               shows the icons with that word\n";
    return 2;
  }
  for (const std::string& fault : faults) std::cerr << fault << '\n';
  return faults.empty() ? 0 : 1;
} catch (const std::exception& fault) {
  std::cerr << fault.what() << '\n';
  return 1;
}
