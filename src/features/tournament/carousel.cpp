/*
 * Builds a horizontal pager with a stage for each leading corps and turns it every ten seconds.
 * The constructor files the leaders under their place. The pager calls fill() for a page, which
 * looks up the corps of that place and hands it to a stage window. Without any leaders, a single
 * page remains and shows the "nobody" widget.
 */
#include "features/tournament/carousel.h"

#include <algorithm>

#include "core/formatting.h"
#include "core/language.h"
#include "ui/blocks/face_button.h"
#include "ui/blocks/rules_text.h"
#include "ui/item_window.h"

namespace tournament {
namespace {

using namespace std::chrono_literals;

// One corps on the stage, its first member in the middle.
class QVBwdhPMItemWin final : public ui::GameItemWindow {
 public:
  QVBwdhPMItemWin() { loadUIXml(); }

  void setData(const core::Fields& corps) {
    showTitle(corps.integer("pm"));
    const std::string place = core::Language::getstr("qv_ac_868", {{"num", corps.integer("pm")}});
    // The corps "Wolves" of server 3 reads "<S3:Wolves>". Such brackets could pass for markup, so
    // the name is escaped before it is set.
    const std::string name = "<S" + corps.text("sid") + ":" + corps.text("corname") + ">";
    ui<ui::BrelNewText>("header_text")
        ->setMarkup(ui::inked(place, 0x663300, 38) +
                    ui::inked(core::escapeMarkup(name), 0xFF0000, 38));

    const platform::Json& members = corps.json("member");
    // A seat without an entry gets an empty value, which makes showMember() hide it.
    for (std::size_t index = 0; index < std::size(SEATS); ++index)
      showMember(SEATS[index],
                 members.is_array() && index < members.size() ? members[index] : platform::Json());
  }

  void showNobody() {
    showTitle(1);
    ui("corps")->setVisible(false);
    ui("nobody")->setVisible(true);
  }

 private:
  static constexpr const char* SEATS[] = {"middle", "left", "right"};

  void onInitUIComplete() override {
    ui("title")->setVisible(false);
    ui("nobody")->setVisible(false);
  }

  void showTitle(std::int32_t place) {
    // There are four title pictures: place 7 uses the fourth, and a place of 0 the first.
    ui<display::Image>("title")->setTexture(
        ui::picture("Atitle_kf_" + std::to_string(std::clamp(place, 1, 4))));
    ui("title")->setVisible(true);
  }

  void showMember(const std::string& seat, const platform::Json& member) {
    if (!member.is_array() || member.size() < 2) return ui(seat)->setVisible(false);
    write(seat + "_name", core::toText(member[0]));
    ui::addFace(*this, seat + "_face").show({.face = core::toInteger(member[1])});
  }
};

}  // namespace

Carousel::Carousel(const std::vector<core::Fields>& leaders, double scale)
    : scale_(scale),
      pages_(std::max<std::size_t>(leaders.size(), 1)),
      pager_(add<display::CellList>(
          WIDTH, HEIGHT * scale, display::CellLayout{.width = WIDTH, .height = HEIGHT * scale},
          [] { return std::make_unique<display::Container>(); },
          [this](display::Container& page, std::size_t index) { fill(page, index); },
          display::Scroller::Way::Horizontal)) {
  // The map has to be filled before the pager gets its count, because fill() reads it. If two
  // corps share a place, the first one stays.
  for (const core::Fields& corps : leaders) byRank_.emplace(corps.integer("pm"), corps);
  pager_.setName("pager");
  pager_.setPage(WIDTH);
  pager_.setElastic(false);
  pager_.setCount(pages_);
  // Turning needs two pages. With one, turn() would set forward_ to true and then to false, and
  // page 0 - 1 would wrap around, as the type is unsigned.
  if (pages_ > 1) every(10s, [this] { turn(); });
}

void Carousel::fill(display::Container& page, std::size_t index) {
  // A cell may still hold the stage of an earlier page.
  page.clear();
  auto& stage = page.add<QVBwdhPMItemWin>();
  stage.setScale(scale_);
  // Centres the scaled stage: at 0.8 it leaves 1080 * 0.2 / 2 = 108 on either side.
  stage.setX(WIDTH * (1 - scale_) / 2);
  // Places start at 1 and pages at 0. If the leaders have the places 1 and 3, page 1 looks for
  // place 2 and finds none, so neither call below is made.
  const auto corps = byRank_.find(static_cast<std::int32_t>(index + 1));
  if (corps != byRank_.end())
    stage.setData(corps->second);
  else if (byRank_.empty())
    stage.showNobody();
}

// The player may have swiped to either end since the last turn.
void Carousel::turn() {
  // The direction is worked out from the page in view: three pages run 0, 1, 2, 1, 0.
  const std::size_t page = pager_.page();
  if (page == 0) forward_ = true;
  if (page + 1 >= pages_) forward_ = false;
  pager_.scrollToPage(forward_ ? page + 1 : page - 1, 1500ms);
}

}  // namespace tournament
