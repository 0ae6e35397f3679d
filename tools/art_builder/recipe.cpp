/*
 * Turns XML recipes into plain SVG texts. A `Studio` loads the palette, the shapes and the icons
 * once and only reads them afterwards. For each picture a fresh `Drawing` walks the elements, puts
 * in place of shapes and icons what they are made of, fills in values from the current `Scope`,
 * and gathers the text in `out_`. Each use of a shape has a scope of its own, so its attributes
 * work like parameters. Trouble is thrown as a `Fault`: `readInto` turns that of a single line
 * into a message, while that of a whole file goes on to the caller.
 */
#include "art_builder/recipe.h"

#include <algorithm>
#include <cmath>
#include <nlohmann/json.hpp>
#include <set>
#include <tinyxml2.h>

#include "art_builder/expression.h"
#include "art_builder/files.h"

namespace art {
namespace {

namespace fs = std::filesystem;
using tinyxml2::XMLElement;

// What librsvg doesn't know it leaves out without a word, so a misspelt shape has to be found here.
bool isSvg(std::string_view element) {
  // The spaces around each name let only whole names match: `feFunc` isn't found, though `feFuncA`
  // holds it. A new name needs one on both sides too.
  constexpr std::string_view KNOWN =
      " circle clipPath defs ellipse feBlend feColorMatrix feComponentTransfer feComposite "
      "feDiffuseLighting feDisplacementMap feDistantLight feFlood feFuncA feFuncB feFuncG feFuncR "
      "feGaussianBlur feMerge feMergeNode feMorphology feOffset fePointLight feSpecularLighting "
      "feTile feTurbulence filter g line linearGradient mask path pattern polygon polyline "
      "radialGradient rect stop style symbol text tspan use ";
  return KNOWN.find(" " + std::string(element) + " ") != std::string_view::npos;
}

// A colour or filter that isn't there would leave its shape invisible, without a word as well.
void checkReferences(const std::string& svg) {
  constexpr std::string_view MARK = "url(#";
  for (auto at = svg.find(MARK); at != std::string::npos; at = svg.find(MARK, at + 1)) {
    const std::size_t start = at + MARK.size();
    const std::string id = svg.substr(start, svg.find(')', start) - start);
    if (svg.find("id=\"" + id + "\"") == std::string::npos)
      throw Fault("there is no colour or filter " + id);
  }
}

// Enough for text and for attributes in double quotes, which are the two places where `children`
// and `open` put the result.
std::string escaped(std::string_view text) {
  std::string result;
  for (const char c : text) {
    if (c == '&')
      result += "&amp;";
    else if (c == '<')
      result += "&lt;";
    else if (c == '"')
      result += "&quot;";
    else
      result += c;
  }
  return result;
}

// The document stays on the heap because its elements point into it and it can't be copied or
// moved. Whoever uses an element has to keep the document as long.
std::unique_ptr<tinyxml2::XMLDocument> parse(const fs::path& file) {
  auto document = std::make_unique<tinyxml2::XMLDocument>();
  std::string text = readFile(file);
  if (document->Parse(text.data(), text.size()) != tinyxml2::XML_SUCCESS) {
    throw Fault(file.filename().string() + ": " + document->ErrorStr());
  }
  return document;
}

// A fraction rounds up, so 2.25 gives three rounds. Zero or less gives none, since the callers'
// loops then don't start.
int rounds(const XMLElement& repeat, Scope& scope) {
  const char* count = repeat.Attribute("count");
  return static_cast<int>(std::ceil(number(fill(count ? count : "", scope))));
}

}  // namespace

// One picture on its way from shapes to plain SVG.
class Studio::Drawing {
 public:
  // Good for one picture only: `out_` and `calls_` are never reset.
  explicit Drawing(const Studio& studio) : studio_(studio) {}

  // A line is either a `picture`, whose children are drawn as they stand, or a shape by its name,
  // whose attributes go through `enter`. `around` brings the values of the repeats that the line
  // stands in.
  Picture picture(const XMLElement& line, Scope around = {}) {
    Picture picture;
    const char* name = line.Attribute("name");
    if (!name) throw Fault("it has no name");
    picture.name = fill(name, around);
    picture.packed = line.BoolAttribute("packed");
    Scope scope;
    const XMLElement* body = &line;
    if (line.Name() == std::string_view("picture")) {
      scope = around;
      for (auto* at = line.FirstAttribute(); at; at = at->Next())
        scope.values[at->Name()] = fill(at->Value(), around);
    } else {
      body = enter(line, around, scope);
    }
    // Width and height come from the scope and not from the line, so a shape's own `w` and `h`
    // serve where the line gives none.
    picture.width = static_cast<int>(number(fill("{w}", scope)));
    picture.height = static_cast<int>(number(fill("{h}", scope)));
    if (picture.width < 1 || picture.height < 1) throw Fault("it has no size");
    const auto frame = scope.values.find("frame");
    picture.frame = frame != scope.values.end() && frame->second == "1";
    // The client's cut into nine pieces leaves no middle in a smaller or flatter one.
    if (picture.frame && (picture.width < 32 || picture.height * 4 < picture.width * 3))
      throw Fault("a frame is at least 32 wide, and three quarters of that high");
    children(*body, scope);
    std::string size = "width=\"" + std::to_string(picture.width) + "\" height=\"" +
                       std::to_string(picture.height) + "\"";
    picture.svg = "<svg xmlns=\"http://www.w3.org/2000/svg\" " + size + ">" + studio_.palette_ +
                  out_ + "</svg>";
    // The palette is part of the text by now, so its ids count as well as those that the picture
    // defines itself.
    checkReferences(picture.svg);
    return picture;
  }

 private:
  // Brings what the caller gives, and the shape's own values for the rest, into the new scope.
  const XMLElement* enter(const XMLElement& call, Scope& caller, Scope& scope) {
    auto found = studio_.shapes_.find(call.Name());
    if (found == studio_.shapes_.end())
      throw Fault("there is no shape " + std::string(call.Name()));
    const XMLElement* shape = found->second->RootElement();
    // Given values are filled in from the caller's scope, so `w="{w}"` hands on the caller's own.
    // Apart from the five names listed here, which any call may carry, an attribute has to be one
    // that the shape declares, so a misspelt one is found.
    for (auto* at = call.FirstAttribute(); at; at = at->Next()) {
      std::string_view name = at->Name();
      if (name != "name" && name != "x" && name != "y" && name != "if" && name != "packed" &&
          !shape->Attribute(at->Name())) {
        throw Fault(std::string(call.Name()) + " takes no " + at->Name());
      }
      scope.values[at->Name()] = fill(at->Value(), caller);
    }
    // Set after the caller's values and before the shape's, so neither can replace it. It differs
    // for each call within a picture, so ids built with it don't clash when a shape is used twice.
    scope.values["id"] = std::to_string(++calls_);
    // Each call starts with the same dice, so what a shape throws doesn't depend on what was drawn
    // before it.
    scope.dice.seed(1);
    // These are filled in from the new scope and in order, so a value can build on an earlier one:
    // with `w="40" h="{w}"`, a call that gives only w="60" gets h 60 as well.
    for (auto* at = shape->FirstAttribute(); at; at = at->Next()) {
      if (!scope.values.contains(at->Name())) {
        scope.values[at->Name()] = fill(at->Value(), scope);
      }
    }
    return shape;
  }

  void children(const XMLElement& parent, Scope& scope) {
    for (auto* node = parent.FirstChild(); node; node = node->NextSibling()) {
      if (auto* text = node->ToText()) out_ += escaped(fill(text->Value(), scope));
      if (auto* inner = node->ToElement()) element(*inner, scope);
    }
  }

  void element(const XMLElement& at, Scope& scope) {
    std::string_view tag = at.Name();
    // The value is compared as text: empty or exactly "0" drops the element and all that is in it.
    if (const char* condition = at.Attribute("if")) {
      std::string value = fill(condition, scope);
      if (value.empty() || value == "0") return;
    }
    // The values go into the current scope and not into one for the enclosing element, so they
    // hold for what follows, even after a group or a repeat has closed.
    if (tag == "let") {
      for (auto* value = at.FirstAttribute(); value; value = value->Next()) {
        scope.values[value->Name()] = fill(value->Value(), scope);
      }
    } else if (tag == "repeat") {
      // Without a seed the dice go on from where they are. A seed also decides the throws that
      // come after the repeat.
      if (const char* seed = at.Attribute("seed")) {
        scope.dice.seed(static_cast<unsigned>(number(fill(seed, scope))));
      }
      const int count = rounds(at, scope);
      // An inner repeat uses the same `i`, so the outer value has to come back, or the rest of the
      // outer round would count wrongly.
      const std::string outer = scope.values["i"];
      for (int i = 0; i < count; ++i) {
        scope.values["i"] = std::to_string(i);
        children(at, scope);
      }
      scope.values["i"] = outer;
    } else if (tag == "icon") {
      icon(at, scope);
    } else if (isSvg(tag)) {
      open(at, scope, {"if"});
      children(at, scope);
      out_ += "</" + std::string(tag) + ">";
    } else {
      // Counts shapes within shapes, not shapes side by side, since it goes down again below. The
      // twenty-first level is taken for a shape that calls itself, which would otherwise recurse
      // until the stack runs out.
      if (++depth_ > 20) throw Fault("the shape " + std::string(tag) + " is made of itself");
      // The shape starts from an empty scope and sees nothing of the caller's but what the
      // attributes hand over.
      Scope inner;
      const XMLElement* shape = enter(at, scope, inner);
      // Uses the place that the call or the shape gives, or else puts "0" into the scope, so that
      // the shape's body can read `{x}` and `{y}` too.
      auto place = [&](const char* axis) {
        return inner.values.try_emplace(axis, "0").first->second;
      };
      out_ += "<g transform=\"translate(" + place("x") + " " + place("y") + ")\">";
      children(*shape, inner);
      out_ += "</g>";
      --depth_;
    }
  }

  // Writes only the opening tag, and the caller has to close it. `without` names the attributes
  // that mean something to the recipe but not to SVG.
  void open(const XMLElement& at, Scope& scope, std::initializer_list<std::string_view> without) {
    out_ += "<" + std::string(at.Name() == std::string_view("icon") ? "g" : at.Name());
    for (auto* value = at.FirstAttribute(); value; value = value->Next()) {
      if (std::ranges::find(without, value->Name()) != without.end()) continue;
      out_ +=
          std::string(" ") + value->Name() + "=\"" + escaped(fill(value->Value(), scope)) + "\"";
    }
    out_ += ">";
  }

  // <icon of="lantern" x="" y="" size=""> with any SVG attributes for the look.
  void icon(const XMLElement& at, Scope& scope) {
    auto given = [&](const char* name, const char* otherwise) {
      return fill(at.Attribute(name) ? at.Attribute(name) : otherwise, scope);
    };
    std::string name = given("of", "");
    auto found = studio_.icons_.find(name);
    if (found == studio_.icons_.end()) throw Fault("there is no icon " + name + similar(name));
    // The outer group takes the look and the inner one the place and scale, so a `transform` among
    // the given attributes doesn't collide with the one written here.
    open(at, scope, {"if", "of", "x", "y", "size"});
    // Icons are taken to be drawn on a square of 512, so size="128" scales by 0.25.
    double scale = number(given("size", "512")) / 512;
    out_ += "<g transform=\"translate(" + given("x", "0") + " " + given("y", "0") + ") scale(" +
            std::to_string(scale) + ")\">" + found->second + "</g></g>";
  }

  // Lists up to twelve icons that hold the first part of the name: `lantern-old` looks for
  // `lantern`. A part shorter than three letters would match too much and lists none.
  std::string similar(const std::string& name) const {
    std::string list;
    std::string word = name.substr(0, name.find('-'));
    int count = 0;
    for (const auto& [icon, path] : studio_.icons_) {
      if (word.size() < 3 || icon.find(word) == std::string::npos || ++count > 12) continue;
      list += (list.empty() ? "; there are " : ", ") + icon;
    }
    return list;
  }

  const Studio& studio_;
  std::string out_;
  // `calls_` only grows, as it makes ids, while `depth_` falls again when a shape ends.
  int calls_ = 0;
  int depth_ = 0;
};

// A shape's name is its file name alone, so two files of the same name clash even in different
// subfolders.
Studio::Studio(const fs::path& shapes, const fs::path& icons) {
  for (const auto& entry : fs::recursive_directory_iterator(shapes)) {
    if (entry.path().extension() != ".svg") continue;
    std::string name = entry.path().stem().string();
    if (name == "palette") {
      palette_ = readFile(entry.path());
    } else if (!shapes_.emplace(name, parse(entry.path())).second) {
      throw Fault("there are two shapes " + name);
    }
  }
  auto packed = nlohmann::json::parse(readFile(icons));
  for (const auto& [name, icon] : packed.at("icons").items()) {
    std::string path = icon.at("body");
    // The colour is the recipe's.
    const std::string colour = " fill=\"currentColor\"";
    // A colour on the path itself would win over the one that it inherits from the group around
    // it, so it has to go.
    for (auto at = path.find(colour); at != std::string::npos; at = path.find(colour)) {
      path.erase(at, colour.size());
    }
    icons_[name] = path;
  }
}

Studio::~Studio() = default;

Recipe Studio::read(const fs::path& path, std::vector<std::string>& faults) const {
  Recipe recipe;
  recipe.name = path.stem().string();
  if (!fs::is_directory(path)) {
    readInto(path, path.filename().string(), recipe, faults);
    return recipe;
  }
  // The set sorts the files, as a folder is listed in no fixed order: so the pictures come in the
  // same order on every machine.
  for (const fs::path& file : std::set<fs::path>(fs::directory_iterator(path), {})) {
    if (file.extension() != ".xml") continue;
    const std::string shownAs = recipe.name + "/" + file.filename().string();
    readInto(file, shownAs, recipe, faults);
    if (!recipe.atlas) throw Fault(shownAs + ": the recipes in a folder are parts of an atlas");
  }
  return recipe;
}

void Studio::readInto(const fs::path& file, const std::string& shownAs, Recipe& recipe,
                      std::vector<std::string>& faults) const {
  auto document = parse(file);
  const XMLElement* root = document->RootElement();
  recipe.atlas = root->Name() == std::string_view("atlas");
  if (!recipe.atlas && root->Name() != std::string_view("files")) {
    throw Fault(shownAs + ": it is neither an atlas nor files");
  }
  // In a folder the recipe already holds the pictures of the earlier files, so a name has to be
  // unique across the whole atlas.
  std::set<std::string> names;
  for (const Picture& picture : recipe.pictures) names.insert(picture.name);
  // A lambda can't call itself by name, so it is handed to itself as `self`.
  const auto readLines = [&](auto& self, const XMLElement& parent, Scope scope) -> void {
    for (auto* line = parent.FirstChildElement(); line; line = line->NextSiblingElement()) {
      const std::string source = shownAs + ":" + std::to_string(line->GetLineNum()) + ": " +
                                 (line->Attribute("name") ? line->Attribute("name") : line->Name());
      // Caught for each line, so one bad picture doesn't keep the others from being read.
      try {
        if (line->Name() == std::string_view("repeat")) {
          Scope round = scope;
          for (int i = 0, count = rounds(*line, scope); i < count; ++i) {
            round.values["i"] = std::to_string(i);
            self(self, *line, round);
          }
          continue;
        }
        Picture picture = Drawing(*this).picture(*line, scope);
        if (!names.insert(picture.name).second) throw Fault("the name is taken");
        picture.source = source;
        recipe.pictures.push_back(std::move(picture));
      } catch (const Fault& fault) {
        const std::string told = source + ": " + fault.what();
        // A repeat can bring the same fault from the same line in every round, and it is told
        // once.
        if (std::ranges::find(faults, told) == faults.end()) faults.push_back(told);
      }
    }
  };
  readLines(readLines, *root, {});
}

// Writes a small recipe line for each icon and draws it the usual way. The palette has to define
// `gold`, or `checkReferences` throws, and nothing here catches that.
Recipe Studio::iconsLike(std::string_view word) const {
  Recipe recipe;
  for (const auto& [name, path] : icons_) {
    if (name.find(word) == std::string::npos) continue;
    tinyxml2::XMLDocument line;
    std::string text = "<picture name=\"" + name +
                       "\" w=\"128\" h=\"128\"><icon fill=\"url(#gold)\" size=\"128\" of=\"" +
                       name + "\"/></picture>";
    line.Parse(text.c_str());
    recipe.pictures.push_back(Drawing(*this).picture(*line.RootElement()));
  }
  return recipe;
}

}  // namespace art
