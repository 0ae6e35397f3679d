#include "support/window_names.h"

#include <algorithm>
#include <fstream>
#include <sstream>

#include "support/documents.h"
#include "support/folders.h"

namespace {

constexpr const char* DIALOG = R"(<main ver="2">
    <cover id="cover" display="stretch" alpha="0.5"/>
    <panel id="rootWin" width="960" height="1200" scalegrid="true" background="AframeBoxEx">
      <button id="close_btn" x="830" y="10" upicon="close_btn"/>
    </panel></main>)";
constexpr const char* PAGE = R"(<main ver="2">
    <cover id="cover" display="stretch"/>
    <panel id="rootWin" width="1080" height="1920" scalegrid="true" background="AframeBox13">
      <panel id="scalingWin" y="275" width="1080" height="1484" scalegrid="true"
             background="AframeBoxEx"/>
      <panel id="bottom" y="1756" width="1080" height="164" scalegrid="true"
             background="AframeBox13"/>
      <button id="close_btn" x="950" y="10" upicon="close_btn"/>
    </panel></main>)";

// A label outside the list becomes the data step, so a new kind of step has to be entered here to
// be told apart.
frame::Step stepCalled(std::string_view label) {
  namespace steps = frame::steps;
  for (const frame::Step& known :
       {steps::add, steps::addToSprites, steps::name, steps::show, steps::hidden, steps::busy,
        steps::announce, steps::showBar, steps::hideBar})
    if (known.label == label) return known;
  return steps::setData.of<StandIn>();
}

// None of them hands the window data or makes it wait.
std::vector<std::string> stepsToShowAtOnce(const WindowName& window) {
  std::vector<std::string> labels{"name", "show", "add"};
  for (const char* bar : {"showBar", "hideBar"})
    if (std::ranges::count(window.then, bar)) labels.emplace_back(bar);
  return labels;
}

}  // namespace

std::vector<WindowName> WindowName::all() {
  std::vector<WindowName> names;
  std::ifstream file(tests::sourceFolder() / "tests/support/window_names.txt");
  for (std::string line; std::getline(file, line);) {
    if (line.empty() || line.front() == '#') continue;
    WindowName& row = names.emplace_back();
    std::istringstream words(line);
    words >> row.name >> row.className >> row.holding;
    for (std::string word; words >> word;) {
      if (word.front() == '@') {
        row.atlas = word.substr(1);
        continue;
      }
      // Steps gather in `then` until a closing bracket moves them to `once`. So "@art [add name]
      // show" gives the atlas art, once = {add, name} and then = {show}; the brackets have to come
      // before the plain steps.
      const bool closes = word.back() == ']';
      std::erase_if(word, [](char letter) { return letter == '[' || letter == ']'; });
      row.then.push_back(word);
      if (closes) row.once = std::exchange(row.then, {});
    }
  }
  return names;
}

StandIn::StandIn(bool page, bool waits) {
  setVisible(!waits);
  readDocument(page ? PAGE : DIALOG, [this](platform::XmlElement root) { loadUIXml(root); });
  onTap("close_btn", [this, page] {
    if (page)
      core::openPage("mainwin");
    else
      hide();
  });
  addListener(core::HEADCOUNT_CHANGED, [this] { journal += "heard "; });
  // Runs last, so that the hook finds the layout loaded and the listeners in place.
  if (built) built(*this);
}

void StandIn::hide() {
  // Asked before the base class acts, so that the journal tells in which state the call found the
  // window.
  journal += has("cover") ? "hide " : "hide(ended) ";
  GameNewWindow::hide();
}

void StandIn::fill(frame::WindowTable& table, Opening opening) {
  for (WindowName each : WindowName::all()) {
    frame::WindowTable::Rows& rows = each.isPage() ? table.pages : table.dialogs;
    if (rows.contains(each.name)) continue;
    // The battle page is made long before it is opened, and mustn't show until then.
    const bool waits = opening == Opening::AtOnce || !std::ranges::count(each.then, "show");
    if (opening == Opening::AtOnce) {
      each.atlas.clear();
      std::erase_if(each.once,
                    [](const auto& step) { return step != "add" && step != "announce"; });
      each.then = stepsToShowAtOnce(each);
    }
    auto row = each.isPage()             ? table.page<StandIn>(each.name)
               : each.holding == "reuse" ? table.reuse<StandIn>(each.name)
                                         : table.recreate<StandIn>(each.name);
    row.atlas(each.atlas).made([page = each.isPage(), waits](const auto&) {
      return std::make_unique<StandIn>(page, waits);
    });
    // A kept window is a page too by isPage(), so it has passed through table.page() above.
    if (each.holding == "kept") row.kept();
    for (const std::string& label : each.once) rows.at(each.name).once.push_back(stepCalled(label));
    for (const std::string& label : each.then) rows.at(each.name).then.push_back(stepCalled(label));
  }
}

void StandIn::fillAllBut(frame::WindowTable& table, const std::vector<std::string>& tested,
                         Opening opening) {
  for (auto* rows : {&table.dialogs, &table.pages})
    std::erase_if(*rows, [&](const auto& row) { return !std::ranges::count(tested, row.first); });
  fill(table, opening);
}
