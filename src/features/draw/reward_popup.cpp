/*
 * Shows a spin's rewards in a popup with buttons to go on or to cancel. Data and background
 * picture may come in either order: setData stores the data and fills the panel only if it is
 * built, while build, run once the picture has loaded or failed, fills it with whatever is stored.
 * Later data replaces the contents but leaves the background and the buttons. The buttons close
 * the window before they run the caller's action.
 */
#include "core/language.h"
#include "core/snsdata.h"
#include "features/draw/commands.h"
#include "frame/window_table.h"
#include "resources/loaders.h"
#include "resources/res_lib.h"
#include "ui/blocks/single_line.h"
#include "ui/game_area.h"
#include "ui/item_window.h"

namespace draw {
namespace {

using core::Language;

constexpr display::Rgb POPUP_INK = 0xFFEEC9;

// A reward in its slot. Without a `resname` the slot is empty.
class IconGetItem final : public ui::GameItemWindow {
 public:
  // The count of a doubled reward shows as it was before the doubling.
  IconGetItem(const core::Fields& reward, bool doubled) {
    const std::string resname = reward.text("resname");
    add<display::Image>(ui::picture(resname.empty() ? "map_getitembg0" : "map_getitembg1"))
        .resize(SLOT, SLOT);
    // An empty slot ends here, with neither title nor count.
    if (resname.empty()) return;

    auto& icon = add<display::Image>(pictureOf(resname));
    // The longer side is brought to 80 and the proportions are kept: a picture of 160 by 120 is
    // scaled by 0.5.
    icon.setScale(80 / std::max(icon.width(), icon.height()));
    icon.moveTo((SLOT - icon.width()) / 2, (SLOT - icon.height()) / 2);
    addWords({6, 4, SLOT - 12, 30}, reward.text("title"), display::HAlign::Left);
    // A count of 1 gets no number. With doubling, 6 is written as +3 and 2 as +1.
    if (const std::int32_t count = reward.integer("count"); count != 1) {
      addWords({6, SLOT - 36, SLOT - 14, 32}, "+" + std::to_string(doubled ? count / 2 : count),
               display::HAlign::Right);
    }
  }

 private:
  static constexpr double SLOT = 116;

  static display::Texture pictureOf(const std::string& resname) {
    // These three are looked up by name alone, all others on the "item" sheet.
    if (resname == "nui_icon_exp" || resname == "nui_icon_coin" || resname == "iconUIMoney")
      return ui::picture(resname);
    const display::Texture own = resources::ResLib::getInstance().getTexture("item", resname);
    // A name that the sheet lacks gets a stand-by picture, so the slot isn't left blank.
    return own ? own : ui::picture("item", "item_405");
  }

  void addWords(const display::Rect& box, const std::string& words, display::HAlign align) {
    ui::addSingleLine(*this, box, 26, POPUP_INK, words, align).outColor(0x1A0D08);
  }
};

// Tells what a spin has won, and asks whether to go on. No screen opens it. It shows once its
// picture has come, or on a plain frame if that fails.
class ZhuanPGetItemWindowEx final : public ui::GameWindow {
 public:
  void setData(WheelRewards data) {
    data_ = std::move(data);
    // Before the panel is built there is nothing to fill; build makes up for it.
    if (contents_) setDataEx();
  }

 private:
  static constexpr double WIDTH = 1000, HEIGHT = 640, TEXT_LEFT = 360, TEXT_WIDTH = 590;

  // Both listeners are in place before load() is called, so neither outcome can be missed. The
  // cover is sized here too, because build centres the panel by it.
  void onAdded() override {
    cover_.resize(ui::gameArea().width, ui::gameArea().height);
    cover_.setAlpha(0);
    addListener(loader_.completed, [this] {
      panel_.add<display::Image>(loader_.getBitmap());
      build();
    });
    addListener(loader_.failed, [this] {
      panel_.add<ui::BrelPanel>("AframeBoxEx", WIDTH, HEIGHT);
      build();
    });
    loader_.load();
  }

  void build() {
    // A cover 1200 wide puts the panel, which is 1000 wide, at x 100.
    panel_.moveTo((cover_.width() - WIDTH) / 2, (cover_.height() - HEIGHT) / 2);
    // Added after the background and before the buttons, so the contents lie between them.
    contents_ = &panel_.add<Container>();
    // The handlers look into data_ at the tap, so after another setData they run the new actions.
    addButton("ok_btn", "AbuttonCommonYellow", Language::getstr("zhuanpan_tishi4"), {670, 490},
              [this] { closeAndRun(data_.fun); });
    addButton("cancel_btn", "AbuttonCommonBlue", Language::getstr("ui_dialcancel"), {380, 490},
              [this] { closeAndRun(data_.cancelfun); });
    // Closing this way runs neither action.
    addButton("close_btn", "Acui_bt_close", "", {WIDTH - 90, -30}, [this] { dispose(); });
    setDataEx();
  }

  void addButton(const char* id, const char* face, const std::string& words, display::Point place,
                 std::function<void()> handler) {
    auto& button = panel_.add<ui::BrelNewButton>(face, words);
    button.setName(id);
    button.moveTo(place.x, place.y);
    onTap(button, std::move(handler));
  }

  void setDataEx() {
    contents_->clear();
    if (data_.bo == 1) {
      auto& badge = contents_->add<display::Image>(ui::picture("icon_x2"));
      badge.setName("icon_x2");
      badge.moveTo(200, 50);
    }
    const bool withIcons = data_.typa == 1;
    if (withIcons) addIcons();

    // The text's box ends at 470 either way, above the buttons at 490: it is 190 high below the
    // icons and 410 without them.
    const double top = withIcons ? 280 : 60;
    auto& words = contents_->add<ui::BrelNewText>(TEXT_WIDTH, 470 - top, POPUP_INK, 0x1A0D08,
                                                  withIcons ? 40 : 52);
    words.setName("info_text");
    words.setAlign(display::HAlign::Left, display::VAlign::Top);
    words.setAutoShrink(true);
    words.setText(data_.str1 + "\n\n" + Language::getstr("zhuanpan_tishi6"));
    words.moveTo(TEXT_LEFT, top);
  }

  void addIcons() {
    ui::addSingleLine(*contents_, {TEXT_LEFT, 44, 500, 76}, 60, 0xFFD866,
                      Language::getstr("zhuanpan_tishi5"), display::HAlign::Left)
        .setFont("title");
    // Slots start at 360, 495, 630 and so on; being 116 wide, they stand 19 apart.
    for (double x = TEXT_LEFT; const core::Fields& reward : data_.items) {
      contents_->add<IconGetItem>(reward, data_.bo != 0).moveTo(x, 140);
      x += 135;
    }
  }

  // The action is passed by value, so this copy outlives whatever dispose does to the window's
  // data. An empty one is skipped, since calling it would throw.
  void closeAndRun(std::function<void()> action) {
    dispose();
    if (action) action();
  }

  // Members are initialised in the order of declaration, so the cover is added first and lies
  // beneath the panel. Swapping the two lines would turn that round.
  ui::BrelCover& cover_ = add<ui::BrelCover>(0, 0);
  Container& panel_ = add<Container>();
  Container* contents_ = nullptr;  // what the data fills; null until the panel is built
  WheelRewards data_;
  resources::BinaryLoader loader_{
      resources::LibData(core::snsdata::getInstance().RES_PATH + "zhuanpan_tishi.png")};
};

using namespace frame::steps;
const frame::Windows rewardPopupRows{[](frame::WindowTable& table) {
  table.reuse<ZhuanPGetItemWindowEx>("zpgetitemwin").once(add).then(name, setData);
}};

}  // namespace
}  // namespace draw
