/*
 * Fills a gallery section with actions that open sample windows and with three lists, and
 * registers the rules, hub and info windows by the names those actions use. The hub is a set of
 * tabs whose pages are built by factories, and each page stays hidden until its own made-up reply
 * arrives. Nothing here needs a server.
 */
#include <numeric>

#include "core/language.h"
#include "features/gallery/shelf.h"
#include "frame/window_table.h"
#include "ui/blocks/confirm.h"
#include "ui/blocks/hidden_until.h"
#include "ui/blocks/item_cell.h"
#include "ui/blocks/row_list.h"
#include "ui/blocks/rules_text.h"
#include "ui/blocks/tab_pages.h"
#include "ui/blocks/titled_dialog.h"
#include "ui/blocks/unfolding.h"
#include "ui/item_window.h"

namespace gallery {
namespace {

using namespace std::chrono_literals;

class GalleryRules final : public ui::TitledDialog {
 public:
  GalleryRules() : TitledDialog("Atitle_wanfashuoming") {
    loadUIXml();
    rules_.show({ui::heading("gallery_rule_1"),
                 {"gallery_rule_2"},
                 ui::heading("gallery_rule_3"),
                 {"gallery_rule_4"},
                 ui::heading("gallery_rule_5"),
                 {"gallery_rule_6"},
                 {"gallery_rule_7", 34, 0xB01810}});
  }

 private:
  ui::RulesText rules_{*this, "container"};
};

class GalleryInfo final : public ui::GameNewWindow {
 public:
  GalleryInfo() {
    loadUIXml();
    setTexts({{"text_colse", "qv_ac_1023"}});
    unfolding_.start();
  }

 private:
  ui::Unfolding unfolding_{*this, "card"};
};

// A tab that waits for a reply, which it fakes itself after a second.
class GalleryTab final : public ui::GameNewWindow {
 public:
  // Each tab names its event after its own key, so the three tabs of the hub do not wait on one
  // shared name. The key is kept as a bare pointer by the callback below, so it must outlive the
  // tab; the hub passes string literals.
  explicit GalleryTab(const char* key) : answered_{key} {
    loadUIXml();
    ui::hiddenUntil(*this, answered_, [this, key](const auto&) {
      setTexts({{"answer_text", key}});
    });
    after(1s, [this] { core::send(answered_, net::Reply(platform::Json{{"ret", 0}})); });
  }

 private:
  const core::ViewEvent<const net::Reply&> answered_;
};

class GalleryHub final : public ui::TitledDialog {
 public:
  GalleryHub() : TitledDialog("gallery_long_tab") { loadUIXml(); }

 private:
  // Returns a factory and not a page, so a tab's one-second wait starts only when its page is
  // built.
  static ui::TabPages::Make tab(const char* key) {
    return [key] { return std::make_unique<GalleryTab>(key); };
  }

  // Must stay declared before pages_, which takes it in its initializer: members are built in the
  // order of declaration.
  ui::TabSet tabs_{*this, "tabs", {"gallery_rule_1", "gallery_rule_3", "gallery_rule_5"}};
  ui::TabPages pages_{
      *this, tabs_, "pages", {tab("gallery_rule_2"), tab("gallery_rule_4"), tab("gallery_rule_6")}};
};

struct Tile : ui::ItemCell {
  // Five item ids take turns, so neighbouring tiles differ: count 7 shows item 20002 with the
  // number 7, and count 10 shows item 20000.
  void setData(std::int32_t count) { show(20000 + count % 5, count); }
};

class GalleryLists final : public ui::GameItemWindow {
 public:
  GalleryLists() {
    loadUIXml();
    // The counts run from 1 to 10,000, and the grid and the strip are given the same ones.
    std::vector<std::int32_t> counts(10'000);
    std::iota(counts.begin(), counts.end(), 1);
    grid_.show(counts);
    strip_.show(counts);
    empty_.show({});
  }

 private:
  using List = ui::RowList<Tile, std::int32_t>;
  List grid_{*this, "grid"};
  List empty_{*this, "empty", "gallery_nothing_to_sell"};
  List strip_{*this, "strip", "", {.way = display::Scroller::Way::Horizontal}};
};

void fillWindows(Shelf& shelf) {
  shelf.heading("窗口");
  shelf.action("dialog", "样板窗口", [] { core::openWindow("gallery_dialog"); });
  shelf.action("hub", "等候回复", [] { core::openWindow("gallery_hub"); });
  shelf.action("rules", "玩法说明", [] { core::openWindow("gallery_rules"); });
  shelf.action("info", "展开详情", [] { core::openWindow("gallery_info"); });
  // Makes two actions from one body: the first asks for 0 of item 21107, the second for 20. The
  // flag is captured by value because the loop variable is gone when the action runs; the shelf is
  // captured by reference and must still exist then.
  for (const bool lacking : {false, true}) {
    shelf.action(lacking ? "lacking" : "confirm", lacking ? "材料不足" : "确认", [&shelf, lacking] {
      ui::confirm(shelf, {.needs = {ui::items(21107, lacking ? 20 : 0)},
                          .text = core::Language::getstr("gallery_enlarge_question", {{"num", 50}}),
                          .send = [] { core::alertWindowQV("行囊已经扩充"); }});
    });
  }

  shelf.heading("列表");
  shelf.place<GalleryLists>("一万格、空列表、横向一万格");
}

const Section windowsSection{90, "windows", "窗口", fillWindows};

using namespace frame::steps;
// The info window is recreated, not reused, because its constructor starts the unfolding; a reused
// window would play it only once.
const frame::Windows windowsRows{[](frame::WindowTable& table) {
  table.reuse<GalleryRules>("gallery_rules").once(add).then(name, show);
  table.reuse<GalleryHub>("gallery_hub").once(add).then(name);
  table.recreate<GalleryInfo>("gallery_info").then(add, name, show);
}};

}  // namespace
}  // namespace gallery
