/*
 * Runs the page where a new player picks a figure, a nation and a name. The strip holds one figure
 * per page, and the page at rest decides the face, the description and whether a drawn name is a
 * man's or a woman's. Pictures load in a chain by face number: each figure, once done, sends
 * COMPLOC_BG for the next, and the event for face 2 also lifts the veil. enter() checks the name's
 * width and sends the choice through modifyName, holding off further requests until NAME_REFUSED.
 */
#include <algorithm>

#include "core/language.h"
#include "display/scroller.h"
#include "features/role/commands.h"
#include "features/role/name_width.h"
#include "frame/window_table.h"
#include "model/names.h"
#include "ui/blocks/picture_file.h"
#include "ui/chat_window.h"
#include "ui/game_area.h"

namespace role {
namespace {

using core::Language;
using namespace std::chrono_literals;

constexpr double WIDTH = 1080;
// Page and face number differ: page 0 shows face 2, page 1 face 1. Buttons and pictures go by
// face, descriptions by page.
constexpr int FACES[] = {2, 1, 6, 5, 3, 4, 7, 8};  // the faces from the first page to the last
constexpr bool isWoman(int face) {
  return face == 2 || face == 6 || face == 8;
}
constexpr const char* NATIONS[] = {"btn_wei", "btn_shu", "btn_wu"};

// Tells the figure with this face number to load its pictures.
constexpr core::ViewEvent<int> COMPLOC_BG{"complocbg"};

// One figure in its landscape. They load one after the other; a picture that fails is passed over.
class QVFirstNameItem final : public ui::Component {
 public:
  // `floor` is where the lower strip begins.
  QVFirstNameItem(int face, double floor, double proportion)
      : face_(face), floor_(floor), proportion_(proportion) {
    addListener(COMPLOC_BG, [this](int indx) {
      if (indx == face_) loadMapJS();
    });
  }

  void loadMapJS(int step = 0) {
    constexpr std::pair<const char*, const char*> PICTURES[] = {
        {"choiesJiaose_", "jpg"}, {"jiaose_", "png"}, {"shi_", "png"}};
    // After the last picture the turn passes on by event: face 1 calls face 2, and so on to 8,
    // whose call for 9 finds no figure and ends the chain.
    if (step == std::ssize(PICTURES)) return core::send(COMPLOC_BG, face_ + 1);
    const auto [name, type] = PICTURES[step];
    file_.load(name + std::to_string(face_), type, [this, step](const display::Texture& texture) {
      if (texture) place(step, add<display::Image>(texture));
      // Called even when the texture is empty, or one missing picture would stop the later figures
      // and could leave the veil up.
      loadMapJS(step + 1);
    });
  }

 private:
  // A load still under way would otherwise call back into a figure that has been cleared.
  void otherClear() override { file_.cancel(); }

  void place(int step, display::Image& image) const {
    const double shift = face_ == 6 ? -50 * proportion_ : 0;  // this figure stands off the middle
    image.setScale(step == 0 ? 2 : step == 1 ? proportion_ : 1.5 * proportion_);
    // The landscape's lower edge lies 20 below the floor: with floor 1900 and height 1500, y is
    // 420.
    if (step == 0) image.setY(floor_ + 20 - image.height());
    // At width 800 the figure's x is 140, or 90 for face 6 at proportion 1; its lower edge stays
    // 120 above the floor.
    if (step == 1) image.moveTo((WIDTH - image.width()) / 2 + shift, floor_ - 120 - image.height());
    if (step == 2) image.moveTo(WIDTH - image.width(), 220);
  }

  const int face_;
  const double floor_, proportion_;
  ui::PictureFile file_;
};

// Where a new player chooses his figure, his nation and his name.
class QVFirstNameWin final : public ui::GameNewWindow {
 public:
  QVFirstNameWin() {
    coverCloses = false;
    loadUIXml();
  }

 private:
  void onInitUIComplete() override {
    for (std::size_t page = 0; page < std::size(FACES); ++page)
      onTap(buttonOf(page), [this, page] {
        if (strip_->moving()) return;
        turnTo(page);
        putRingOn(page);
      });
    for (int nation = 1; nation <= 3; ++nation)
      onTap(NATIONS[nation - 1], [this, nation] { chooseNation(nation); });
    onTap("rand_btn", [this] { drawName(); });
    onTap("textNameIn", [this] { typeName(); });
    onTap("btn_EnterGame", [this] { enter(); });
    // busy_ is cleared only here; after success it stays set, as the reply's handler leads on to
    // the main page.
    addListener(NAME_REFUSED, [this] { busy_ = false; });
    addListener(COMPLOC_BG, [this](int indx) {
      if (indx == 2) reveal();
    });

    chooseNation(1);
    ring_ = &ui<ui::BrelPanel>("bg_btnlis")->add<display::Image>(ui::picture("wujiang_select"));
    ring_->setName("ring");
    ring_->setTouchable(false);
    putRingOn(0);
  }

  void reSetScalingWin() override {
    ui::BrelPanel &root = *ui<ui::BrelPanel>("rootWin"), &middle = *ui<ui::BrelPanel>("scalingWin");
    root.put(middle, 1);
    middle.hideBackground();
    strip_ = &middle.add<display::Scroller>(WIDTH, root.area().height,
                                            display::Scroller::Way::Horizontal);
    strip_->setName("strip");
    strip_->setContentSize(WIDTH * std::size(FACES), 0);
    strip_->setPage(WIDTH);
    strip_->setElastic(false);
    name().setText(model::NamesLib::getInstance().randGetBoy());
    auto& shade = root.add<display::Quad>(WIDTH, 84, 0x1A0D08);
    shade.setY(scalingHeight - 100);
    shade.setAlpha(0.55);
    shade.setTouchable(false);
    description_ = &root.add<ui::BrelNewText>(WIDTH, 115, display::WHITE, 0x1A0D08, 40);
    description_->setY(scalingHeight - 115);

    veil_ = &add<ui::BrelCover>(WIDTH, ui::gameArea().height, 0);
    // The veil is faded but not removed, so it must let touches through or it would go on covering
    // the buttons.
    veil_->setTouchable(false);
    overlay_.load("choisebgbw", "png",
                  [this](const display::Texture& overlay) { addFigures(overlay); });
  }

  void otherClear() override { overlay_.cancel(); }

  void addFigures(const display::Texture& overlay) {
    QVFirstNameItem* first = nullptr;
    for (std::size_t page = 0; page < std::size(FACES); ++page) {
      auto& figure =
          strip_->content().add<QVFirstNameItem>(FACES[page], scalingHeight, scalingProportion);
      figure.setX(WIDTH * static_cast<double>(page));
      if (FACES[page] == 1) first = &figure;
    }
    // Connected before turnTo below, so that the first turn already reaches both handlers.
    addListener(strip_->scrolled, [this] { showThoseInView(); });
    addListener(strip_->rested, [this] { onRest(); });
    showThoseInView();
    if (overlay) {
      auto& image = ui<ui::BrelPanel>("rootWin")->add(std::make_unique<display::Image>(overlay), 2);
      image.resize(1085, 1920);
      image.setTouchable(false);
    }
    // Face 1 must begin, as the chain runs upward from it. It stands on page 1, which is also
    // where the strip turns first.
    first->loadMapJS();
    turnTo(1);
  }

  void reveal() {
    core::send(core::FIRST_NAME_READY);
    tween(1s).fadeTo(*veil_, 0);
  }

  // Hides the figures outside the screen, so that they take no graphics memory.
  void showThoseInView() {
    // A neighbour exactly one page away is hidden. At rest at 1080 only the figure there shows; at
    // 1500 those at 1080 and 2160 both do.
    for (DisplayObject* figure : strip_->content().children())
      figure->setVisible(std::abs(figure->x() - strip_->position().x) < WIDTH);
  }

  DisplayObject& buttonOf(std::size_t page) { return *ui("btn_" + std::to_string(FACES[page])); }
  void putRingOn(std::size_t page) { ring_->moveTo(buttonOf(page).x(), buttonOf(page).y()); }
  void turnTo(std::size_t page) { strip_->scrollToPage(page, 500ms); }

  void onRest() {
    putRingOn(strip_->page());
    // jiaoseid_ takes the new page at once, and a rest on the same page stops here, so a typed
    // name isn't drawn over. The first turn, from 1 to 2, gets through and fills the description.
    if (std::exchange(jiaoseid_, strip_->page() + 1) == strip_->page() + 1) return;
    description_->setText(Language::L["text_sel_char_" + std::to_string(jiaoseid_)]);
    drawName();
  }

  void chooseNation(int nation) {
    nation_ = nation;
    for (int each = 1; each <= 3; ++each) {
      // Choosing 2 hides btn_shu and shows btn_shu1, while the other two nations show their plain
      // buttons.
      ui(NATIONS[each - 1])->setVisible(each != nation);
      ui(NATIONS[each - 1] + std::string("1"))->setVisible(each == nation);
    }
  }

  int face() const { return FACES[jiaoseid_ - 1]; }
  ui::BrelNewText& name() const { return *ui<ui::BrelNewText>("textNameIn"); }

  void drawName() {
    model::NamesLib& names = model::NamesLib::getInstance();
    name().setText(isWoman(face()) ? names.randGetGirl() : names.randGetBoy());
  }

  void typeName() {
    name().setText("");
    ui::QVChatWindow::open(
        *this, {.title = "请输入名字", .maxnum = 12, .type = "createplayer"},
        [this](const std::string& typed) { typed.empty() ? drawName() : name().setText(typed); });
  }

  void enter() {
    if (!checkNameWidth(name().text())) return;
    // busy_ takes modifyName's answer, so a request that was not sent leaves the button working; a
    // tap while busy sends nothing.
    if (!busy_) busy_ = modifyName(name().text(), face(), nation_);
  }

  std::size_t jiaoseid_ = 1;  // the page at rest, from 1
  int nation_ = 1;
  bool busy_ = false;
  display::Scroller* strip_ = nullptr;
  DisplayObject *ring_ = nullptr, *veil_ = nullptr;
  ui::BrelNewText* description_ = nullptr;
  ui::PictureFile overlay_;
};

using namespace frame::steps;
const frame::Windows firstNamePageRows{[](frame::WindowTable& table) {
  table.page<QVFirstNameWin>("qvfirstname")
      .atlas("choisejs")
      .once(add)
      .then(name, show, add, hideBar);
}};

}  // namespace
}  // namespace role
