// With the sanitizers on, GCC 12 takes its own <regex> for faulty.
#pragma GCC diagnostic push
#pragma GCC diagnostic ignored "-Wmaybe-uninitialized"
#include <functional>
#include <regex>
#pragma GCC diagnostic pop
#include <fstream>
#include <set>

#include "support/folders.h"
#include "support/layers_fixture.h"
#include "support/window_names.h"
#include "ui/layout_elements.h"

namespace {

namespace fs = std::filesystem;
using platform::XmlElement;

// What layouts and sources name is checked as they are written, so also what only a late handler
// would ask for.
struct ContentTest : ScreenFixture {
  // In the order of loading, which is also the order in which drawn() searches.
  std::vector<std::string> atlases;

  // Takes every .xml file directly in the built folder for an atlas, named by the file without its
  // extension.
  ContentTest() {
    for (const auto& file : fs::directory_iterator(tests::builtFolder()))
      if (file.path().extension() == ".xml") loadAtlas(atlases.emplace_back(file.path().stem()));
  }

  // The first atlas that has the name wins. An empty texture, which counts as false, means that
  // none has it.
  display::Texture drawn(const std::string& name) const {
    for (const std::string& atlas : atlases)
      if (auto texture = art.getTexture(atlas, name)) return texture;
    return {};
  }

  // Visits what is below `parent`, but not `parent` itself, and an element before its children.
  static void forEachElement(const XmlElement& parent, const auto& visit) {
    for (const XmlElement& child : parent.children()) {
      visit(child, parent);
      forEachElement(child, visit);
    }
  }

  // The text of the files by path, without their comment lines, so that a name which only a
  // comment mentions isn't checked.
  static std::map<std::string, std::string> sources() {
    std::map<std::string, std::string> all;
    for (const auto& file : fs::recursive_directory_iterator(tests::sourceFolder() / "src")) {
      if (!file.is_regular_file()) continue;
      std::ifstream lines(file.path());
      // A line is dropped if its first "//" is also its first character other than a space. In
      // "a(); // x" these are at 5 and 0, so it stays. A blank line gives npos for both and is
      // dropped too.
      for (std::string line; std::getline(lines, line);)
        if (line.find("//") != line.find_first_not_of(' ')) all[file.path()] += line + '\n';
    }
    return all;
  }

  // The pattern is only tried where a text begins with `start`: it is slow.
  static std::vector<std::smatch> matches(const std::string& text, std::string_view start,
                                          const std::regex& pattern) {
    // The pattern has to match right behind `start`, so it can't run on to a later call. The
    // matches point into `text`, which must outlive them.
    std::vector<std::smatch> found;
    for (auto at = text.find(start); at != text.npos; at = text.find(start, at + 1))
      if (std::smatch match; std::regex_search(text.begin() + at + start.size(), text.end(), match,
                                               pattern, std::regex_constants::match_continuous))
        found.push_back(match);
    return found;
  }
};

// A comma or closing bracket must follow the literal, so the first half of a name put together
// with + isn't taken for a whole one.
const std::regex QUOTED(R"re(\s*"([^"]+)"\s*[,)\]])re");
// No semicolon may stand inside, which keeps the match from running past the end of the call.
const std::regex TEXT_TABLE(R"re(\s*\{([^;]*)\}\);)re");
// The first group is the id of a widget, the second the key of its text.
const std::regex TEXT_PAIR(R"re("([^"]+)",\s*"([^"]+)"\})re");

TEST_F(ContentTest, EveryRowSaysWhatTheListOfNamesSays) {
  // Puts a whole row into one line, so a single comparison covers it and a failure shows both
  // sides in full. The steps in brackets are those of `once`, the ones behind them those of
  // `then`.
  const auto describe = [](const std::string& className, const std::string& holding,
                           const std::string& atlas, const auto& once, const auto& then) {
    std::string words = className + " " + holding + " @" + atlas + " [ ";
    for (const auto& label : once) words += std::string(label) + " ";
    words += "]";
    for (const auto& label : then) words += " " + std::string(label);
    return words;
  };
  const auto labels = [](const std::vector<frame::Step>& steps) {
    std::vector<std::string_view> all;
    for (const frame::Step& step : steps) all.push_back(step.label);
    return all;
  };

  // extract() below takes each row out of this table as it is checked. What remains at the end are
  // rows that the list of names lacks, and only those of the gallery may be left.
  frame::WindowTable table = frame::WindowTable::ofTheGame();
  for (const WindowName& wanted : WindowName::all()) {
    const auto entry = (wanted.isPage() ? table.pages : table.dialogs).extract(wanted.name);
    EXPECT_FALSE(entry.empty()) << wanted.name << " has no row";
    if (entry.empty()) continue;
    const frame::Row& row = entry.mapped();
    // The flag that counts depends on the kind of window: putAway for a page, recreate for a
    // dialog.
    const char* holding = wanted.isPage() ? row.putAway ? "kept" : "page"
                          : row.recreate  ? "recreate"
                                          : "reuse";
    EXPECT_EQ(describe(row.className, holding, row.atlas, labels(row.once), labels(row.then)),
              describe(wanted.className, wanted.holding, wanted.atlas, wanted.once, wanted.then));
  }
  for (const auto* rows : {&table.dialogs, &table.pages})
    for (const auto& [name, row] : *rows) EXPECT_TRUE(name.starts_with("gallery")) << name;
}

TEST_F(ContentTest, EveryLayoutKeepsTheRulesAndNamesPicturesThatExist) {
  const std::set<std::string_view> TAGS{"cover", "panel", "image", "button", "textarea"};
  for (const ui::Layouts::BuiltIn& layout : ui::Layouts::builtIn()) {
    const XmlElement root = layouts.uixml(layout.name).root();
    EXPECT_EQ(root.attribute("ver"), "2") << layout.path;
    forEachElement(root, [&](const XmlElement& element, const XmlElement& parent) {
      const ui::Attributes given{element};
      const std::string id = given.text("id");
      SCOPED_TRACE(std::string(layout.path) + ": " + id);
      EXPECT_TRUE(TAGS.contains(element.name()));
      // An element called scalingWin must stand directly in rootWin, and a layout with a cover
      // must have it as the first child of its root.
      EXPECT_TRUE(id != "scalingWin" || parent.attribute("id") == "rootWin");
      EXPECT_TRUE(id != "cover" || root.children().front().attribute("id") == id);

      // Buttons name their picture in upicon, the other tags in background. An element that names
      // none has nothing more to check.
      const char* named = element.name() == "button" ? "upicon" : "background";
      if (!given.has(named)) return;
      const display::Texture texture = drawn(given.text(named));
      ASSERT_TRUE(texture) << given.text(named);
      if (element.name() != "panel") return;
      // A stretched frame must be at least 32 wide and three quarters as high as wide: 40 by 30
      // passes, 40 by 29 doesn't. Any other panel must have exactly the size of its picture.
      if (given.text("scalegrid") == "true")
        EXPECT_TRUE(texture.width >= 32 && texture.height >= 0.75 * texture.width)
            << "such a frame has no middle to stretch";
      else
        EXPECT_TRUE(texture.width == given.number("width") &&
                    texture.height == given.number("height"))
            << "plain art of another size is scaled twice";
    });
  }
}

TEST_F(ContentTest, EveryIdThatASourceAsksForStandsInItsLayoutAsThatKind) {
  // A kind that isn't listed here, such as "widget" or "text" below, fits any tag, so only the id
  // is checked then.
  const std::map<std::string, std::string> TAG_OF{
      {"BrelPanel", "panel"}, {"BrelNewButton", "button"}, {"BrelNewText", "textarea"},
      {"Text", "textarea"},   {"brelImage", "image"},      {"Image", "image"},
      {"BrelCover", "cover"}};
  // Drops the namespace: behind "ui<", both ui::BrelPanel and BrelPanel give BrelPanel.
  const std::regex typed(R"re((?:\w+::)?(\w+)>\(\s*"([^"]+)"\s*\))re");
  std::set<std::string_view> used;
  for (const auto& [path, source] : sources()) {
    std::multimap<std::string, std::string_view> tags;  // tags by id, in the source's own windows
    for (const ui::Layouts::BuiltIn& layout : ui::Layouts::builtIn()) {
      const std::string name(layout.name);
      // A source owns a layout if it declares the class of that name or defines its constructor,
      // so header and implementation both count. The space behind the name keeps longer class
      // names out.
      if (source.find("class " + name + " ") == source.npos &&
          source.find(name + "::" + name + "(") == source.npos)
        continue;
      used.insert(layout.name);
      forEachElement(layouts.uixml(name).root(), [&](const XmlElement& element, const auto&) {
        tags.emplace(element.attribute("id").value_or(""), element.name());
      });
    }
    // Without a layout of its own, a source doesn't show in which window it looks, so its ids
    // can't be checked.
    if (tags.empty()) continue;

    // An id may occur several times, and one element of the right kind is enough. An unknown id
    // gives an empty range, for which any_of is false.
    const auto expect = [&, &path = path](const std::string& id, const std::string& kind) {
      const auto [first, end] = tags.equal_range(id);
      EXPECT_TRUE(std::any_of(first, end,
                              [&](const auto& each) {
                                return !TAG_OF.contains(kind) || TAG_OF.at(kind) == each.second;
                              }))
          << path << " asks for the " << kind << " " << id;
    };
    for (const auto& match : matches(source, "ui<", typed)) expect(match[2], match[1]);
    for (const char* call : {"ui(", "onTap("})
      for (const auto& match : matches(source, call, QUOTED)) expect(match[1], "widget");
    for (const auto& texts : matches(source, "setTexts(", TEXT_TABLE)) {
      // A named copy, because the matches keep iterators into it while the loop runs.
      const std::string pairs = texts[1];
      for (const auto& pair : matches(pairs, "{", TEXT_PAIR)) expect(pair[1], "text");
    }
  }
  // A layout that no source claimed had no ids compared above, so it has to fail here.
  for (const ui::Layouts::BuiltIn& layout : ui::Layouts::builtIn())
    EXPECT_TRUE(used.contains(layout.name)) << layout.path << " belongs to no class";
}

TEST_F(ContentTest, EveryTextAndPictureThatASourceNamesExists) {
  // `alone` only accepts a literal that is the sole argument of its call.
  const std::regex number(R"re((\d+)")re"), alone(R"re(\s*"([^"]+)"\s*\))re");
  for (const auto& [path, source] : sources()) {
    std::vector<std::string> keys, pictures;
    for (const char* call : {"getstr(", "L["})
      for (const auto& match : matches(source, call, QUOTED)) keys.push_back(match[1]);
    // These keys are collected wherever such a literal stands, whatever call it is in. The pattern
    // wants digits and then the closing quote, so a key completed at run time is passed over.
    for (const auto& match : matches(source, "\"qv_ac_", number))
      keys.push_back("qv_ac_" + match.str(1));
    for (const auto& texts : matches(source, "setTexts(", TEXT_TABLE)) {
      const std::string pairs = texts[1];
      for (const auto& pair : matches(pairs, "{", TEXT_PAIR)) keys.push_back(pair[2]);
    }
    for (const auto& match : matches(source, "picture(", alone)) pictures.push_back(match[1]);
    for (const char* call : {"add<ui::BrelNewButton>(", "add<BrelNewButton>(",
                             "add<ui::BrelPanel>(", "add<BrelPanel>(", "setBG(", "ResetBgImg("})
      for (const auto& match : matches(source, call, QUOTED)) pictures.push_back(match[1]);

    // The check relies on getstr answering "undefined" for a key that it doesn't know.
    for (const std::string& key : keys)
      EXPECT_NE(core::Language::getstr(key), "undefined") << path << " names the text " << key;
    for (const std::string& name : pictures)
      EXPECT_TRUE(drawn(name)) << path << " names the picture " << name;
  }
}

}  // namespace
