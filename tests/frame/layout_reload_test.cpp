/*
 * Saves new layouts while a page and a dialog of one class are open and checks where their panel
 * then stands. The watch on the storage folder starts before the windows open, and each save moves
 * the test's clock on so that the change is noticed.
 */
#include "support/layers_fixture.h"
#include "support/small_atlas.h"

namespace {

using namespace std::chrono_literals;

// Its name gives it a layout that is built in; the test saves others in that one's place.
class QVChatWindow final : public ui::GameNewWindow {
 public:
  QVChatWindow() { loadUIXml(); }
  void setData(int number) { data = number; }
  int data = 0;

 private:
  void onInitUIComplete() override { ui("container1")->setAlpha(1); }
};

struct LayoutReloadTest : LayersFixture {
  int saves = 0;
  void save(const std::string& elements) {
    const auto file = storage.path / "ui/QVChatWindow.xml";
    writeFile(file, "<main ver='2'>" + elements + "</main>");
    // Gives the saves distinct, rising times, 1 h, 2 h and so on, as two in quick succession could
    // otherwise bear the same one. It must follow the write, which sets the time itself.
    std::filesystem::last_write_time(file, std::filesystem::file_time_type(++saves * 1h));
    pass(500ms);
  }
};

TEST_F(LayoutReloadTest, ASavedLayoutChangesTheWindowsThatAreOpen) {
  using namespace frame::steps;
  table.reuse<QVChatWindow>("dialog").once(add).then(name, setData, show);
  table.page<QVChatWindow>("page").once(add).then(name, setData, show).kept();
  layouts.watch(storage.path, timers);
  enter();
  core::openPage("page", 1);
  core::openWindow("dialog", 2);
  const auto seen = [] {
    std::string places;
    for (ui::Window* window : {static_cast<ui::Window*>(pages().page("page")), dialog("dialog")})
      if (window && window->isShown())
        places += std::to_string(static_cast<QVChatWindow*>(window)->data) + " at " +
                  core::toText(window->ui("container1")->y()) + " ";
    return places;
  };
  EXPECT_EQ(seen(), "1 at 67 2 at 67 ");

  save("<panel id='container1' y='5'/>");
  EXPECT_EQ(seen(), "1 at 5 2 at 5 ");
  // Cut off within an attribute, the file cannot be parsed, so both windows keep y 5.
  save("<panel id='container1' y=");
  EXPECT_EQ(seen(), "1 at 5 2 at 5 ");
  EXPECT_TRUE(logged().starts_with("ui/QVChatWindow.xml: "));
  // This one parses, but onInitUIComplete asks for container1, which it lacks.
  save("<panel id='mistyped'/>");
  EXPECT_NE(logged().find("container1"), std::string::npos);
  save("<panel id='container1' y='6'/>");
  EXPECT_EQ(seen(), "1 at 6 2 at 6 ") << "they come back once it is mended";
}

}  // namespace
