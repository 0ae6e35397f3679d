#pragma once

#include <fstream>
#include <sstream>

#include "frame/window_table.h"
#include "support/documents.h"

// A line of window_names.txt.
struct WindowName {
  bool built;
  std::string name, className, holding, atlas;
  std::vector<std::string> once, then;

  bool isPage() const { return holding == "page" || holding == "kept"; }

  static std::vector<WindowName> all() {
    std::vector<WindowName> names;
    std::ifstream file(MORVANE_SOURCE "/tests/support/window_names.txt");
    for (std::string line; std::getline(file, line);) {
      if (line.empty() || line.front() == '#') continue;
      WindowName& row = names.emplace_back(WindowName{line.front() == '+', "", "", "", "", {}, {}});
      std::istringstream words(line.substr(1));
      words >> row.name >> row.className >> row.holding;
      for (std::string word; words >> word;) {
        if (word.front() == '@') {
          row.atlas = word.substr(1);
          continue;
        }
        const bool closes = word.back() == ']';
        std::erase_if(word, [](char letter) { return letter == '[' || letter == ']'; });
        row.then.push_back(word);
        if (closes) row.once = std::exchange(row.then, {});
      }
    }
    return names;
  }
};

// In place of a window whose feature is still to come, for the tests of what holds windows. Where
// its row doesn't show it, it waits unseen until the test does.
class StandIn final : public ui::GameNewWindow {
 public:
  inline static std::function<void(StandIn&)> built;  // runs within the constructor
  std::string journal;                                // what has been done to it

  StandIn(bool page, bool waits) {
    setVisible(!waits);
    readDocument(page ? PAGE : DIALOG, [this](platform::XmlElement root) { loadUIXml(root); });
    onTap("close_btn", [this, page] { page ? core::openPage("mainwin") : hide(); });
    addListener(core::HEADCOUNT_CHANGED, [this] { journal += "heard "; });
    if (built) built(*this);
  }

  void setData(const std::string& data) { journal += "data(" + data + ") "; }
  void hide() override {
    journal += has("cover") ? "hide " : "hide(ended) ";
    GameNewWindow::hide();
  }

  // Enters a stand-in under each name that has no row yet.
  static void fill(frame::WindowTable& table) {
    for (const WindowName& each : WindowName::all()) {
      if ((each.isPage() ? table.pages : table.dialogs).contains(each.name)) continue;
      auto row = each.isPage()             ? table.page<StandIn>(each.name)
                 : each.holding == "reuse" ? table.reuse<StandIn>(each.name)
                                           : table.recreate<StandIn>(each.name);
      const bool waits = !std::ranges::count(each.then, "show");
      row.atlas(each.atlas).made([page = each.isPage(), waits](const auto&) {
        return std::make_unique<StandIn>(page, waits);
      });
      if (each.holding == "kept") row.kept();
      frame::Row& entered = (each.isPage() ? table.pages : table.dialogs).at(each.name);
      for (const std::string& label : each.once) entered.once.push_back(step(label));
      for (const std::string& label : each.then) entered.then.push_back(step(label));
    }
  }

 private:
  static frame::Step step(std::string_view label) {
    namespace steps = frame::steps;
    for (const frame::Step& known :
         {steps::add, steps::addToSprites, steps::name, steps::show, steps::hidden, steps::busy,
          steps::announce, steps::showBar, steps::hideBar})
      if (known.label == label) return known;
    return steps::setData.of<StandIn>();
  }

  static constexpr const char* DIALOG = R"(<main ver="2">
    <cover id="cover" display="stretch" alpha="0.5"/>
    <panel id="rootWin" width="960" height="1200" scalegrid="true" background="AframeBoxEx">
      <button id="close_btn" x="830" y="10" upicon="close_btn"/>
    </panel></main>)";
  static constexpr const char* PAGE = R"(<main ver="2">
    <cover id="cover" display="stretch"/>
    <panel id="rootWin" width="1080" height="1920" scalegrid="true" background="AframeBox13">
      <panel id="scalingWin" y="275" width="1080" height="1484" scalegrid="true"
             background="AframeBoxEx"/>
      <panel id="bottom" y="1756" width="1080" height="164" scalegrid="true"
             background="AframeBox13"/>
      <button id="close_btn" x="950" y="10" upicon="close_btn"/>
    </panel></main>)";
};
