/*
 * Turns one element of a layout document into one widget, placed but without its children.
 * Attributes does the reading and supplies defaults for what is absent or malformed, so the
 * builders need no error handling. makeVer1 and makeVer2 choose a builder by the tag; they differ
 * in the names of the attributes and in the widget classes, but share the panel builder. A tag
 * without a builder gives null, which callers must expect.
 */
#include "ui/layout_elements.h"

#include <charconv>
#include <cmath>

#include "core/convert.h"
#include "core/game.h"
#include "net/string_util.h"
#include "ui/widgets/older_buttons.h"
#include "ui/window.h"

namespace ui {
namespace {

using display::DisplayObject;

// Takes the screen's size in device pixels, not divided by offsetScale as gameArea does.
void stretch(DisplayObject& widget) {
  const core::Game& game = core::Game::getInstance();
  widget.resize(game.screenWidth, game.screenHeight);
}

// The order matters: the panel needs its final size before it can be centred, and centring
// replaces the place that was passed in.
std::unique_ptr<BrelPanel> panel(const Attributes& given, const Window& owner,
                                 const display::Container& parent, display::Point place) {
  auto panel = std::make_unique<BrelPanel>(&owner);
  panel->scalegrid = given.text("scalegrid") == "true";
  panel->crop = given.number("crop");
  if (given.has("background")) panel->setBG(given.text("background"));
  // An absent "display" reads as the empty text, so it also takes the given width and height. Only
  // "normal" leaves the size alone.
  if (const std::string display = given.text("display"); display != "normal") {
    display == "stretch" ? stretch(*panel)
                         : panel->resize(given.number("width"), given.number("height"));
    panel->refurbishSize();
  }
  // The parent's extent is that of the cover, which is still in device pixels.
  if (given.text("alignment") == "center") {
    // With a parent 1080 wide, a scale of 0.5 and a panel 1000 wide, x is (2160 - 1000) / 2 = 580.
    const double scale = core::Game::getInstance().offsetScale;
    place = {(parent.width() / scale - panel->width()) / 2,
             (parent.height() / scale - panel->height()) / 2};
  }
  panel->moveTo(place.x, place.y);
  return panel;
}

std::unique_ptr<DisplayObject> image(const Attributes& given, const Window& owner) {
  auto image = std::make_unique<brelImage>(picture(owner.prefix, given.text("background")));
  given.size(*image);
  return image;
}

std::unique_ptr<DisplayObject> button(const Attributes& given, const Window& owner) {
  auto button =
      std::make_unique<BrelNewButton>(given.text("upicon"), given.text("fonttext"), &owner);
  given.size(*button);  // first, because the label's size depends on the height
  if (given.has("fontsize")) button->fontSize(given.number("fontsize"));
  if (given.has("fontcolor")) button->fontColor(given.colour("fontcolor"));
  return button;
}

std::unique_ptr<DisplayObject> textarea(const Attributes& given) {
  auto text = std::make_unique<BrelNewText>(given.number("width"), given.number("height"),
                                            given.colour("color"), NO_OUTLINE, given.number("size"),
                                            given.text("text"));
  // An absent or unknown alignment sets nothing, so the widget keeps its own.
  const std::string across = given.text("hAlign"), down = given.text("vAlign");
  if (across == "left") text->setAlign(display::HAlign::Left);
  if (across == "right") text->setAlign(display::HAlign::Right);
  if (down == "top") text->setAlign(display::VAlign::Top);
  if (down == "bottom") text->setAlign(display::VAlign::Bottom);
  if (given.has("font")) text->setFont(given.text("font"));
  if (given.has("outline")) text->outColor(static_cast<int>(given.colour("outline")));
  // Runs even without the attribute, so anything but "true" turns the shrinking off.
  text->setAutoShrink(given.text("shrink") == "true");
  return text;
}

std::unique_ptr<DisplayObject> olderImage(const Attributes& given, const Window& owner) {
  auto image = std::make_unique<display::Image>(picture(owner.prefix, given.text("path")));
  given.size(*image);
  return image;
}

std::unique_ptr<DisplayObject> olderButton(const Attributes& given, const Window& owner) {
  auto button = std::make_unique<BrelButton>(given.text("upicon"), given.text("text"),
                                             given.text("downicon"), &owner);
  given.size(*button);
  // This version's button takes no font size from the layout; the label is set to 24 whatever the
  // element says.
  button->textSize(24);
  return button;
}

std::unique_ptr<DisplayObject> textfield(const Attributes& given) {
  auto text = std::make_unique<BrelText>();
  given.size(*text);  // counts only without a text: setting one resizes the box
  if (given.has("text")) text->text(given.text("text"));
  if (given.has("color")) text->inColor(given.colour("color"));
  if (given.has("fontsize")) text->fSize(core::toUnsigned(given.number("fontsize")));
  return text;
}

}  // namespace

std::string Attributes::text(std::string_view name) const {
  return std::string(element.attribute(name).value_or(""));
}

// Text is trimmed first, then read as hexadecimal if it starts with "0x" or "0X", and as a decimal
// otherwise. Infinity and NaN become 0, so they never reach a widget's size or place.
double Attributes::number(std::string_view name) const {
  const std::string value = net::StringUtil::trim(text(name));
  if (!value.starts_with("0x") && !value.starts_with("0X")) {
    const double number = core::toReal(value);
    return std::isfinite(number) ? number : 0;
  }
  std::uint32_t number = 0;
  const char* end = value.data() + value.size();
  // The whole rest must be digits: "0x1F" gives 31, but "0x1G" stops at the G and gives 0. A value
  // beyond 32 bits leaves `number` at its initial 0.
  return std::from_chars(value.data() + 2, end, number, 16).ptr == end ? number : 0;
}

display::Rgb Attributes::colour(std::string_view name) const {
  // Keeps the lower 24 bits, so 0xFF3366CC becomes 0x3366CC and a leading alpha byte has no
  // effect.
  return core::toUnsigned(number(name)) & 0xFFFFFF;
}

// Asks for each attribute before setting it, because an absent one would read as 0 and collapse a
// widget that has a size of its own.
void Attributes::size(DisplayObject& widget) const {
  if (has("width")) widget.setWidth(number("width"));
  if (has("height")) widget.setHeight(number("height"));
}

std::unique_ptr<BrelCover> makeCover(const platform::XmlElement& element) {
  const Attributes given{element};
  auto cover = std::make_unique<BrelCover>(given.number("width"), given.number("height"),
                                           given.colour("color"));
  // Comes after the construction, so the screen's size wins over a given width and height.
  if (given.text("display") == "stretch") stretch(*cover);
  // Without this check an absent alpha would read as 0 and make the cover invisible.
  if (given.has("alpha")) cover->setAlpha(given.number("alpha"));
  cover->moveTo(given.number("positionX"), given.number("positionY"));
  return cover;
}

std::unique_ptr<DisplayObject> makeVer2(const platform::XmlElement& element, const Window& owner,
                                        const display::Container& parent) {
  const Attributes given{element};
  const display::Point place{given.number("x"), given.number("y")};
  const std::string_view tag = element.name();
  // Returns early because a panel has already placed itself; the moveTo below would undo its
  // centring.
  if (tag == "panel") return panel(given, owner, parent, place);
  auto widget = tag == "image"      ? image(given, owner)
                : tag == "button"   ? button(given, owner)
                : tag == "textarea" ? textarea(given)
                                    : nullptr;
  if (widget) widget->moveTo(place.x, place.y);
  return widget;
}

// Reads the place from "positionX" and "positionY" instead of "x" and "y". For a panel,
// "positionX" decides for both: without it the panel starts at 0, 0, even if "positionY" is given.
std::unique_ptr<DisplayObject> makeVer1(const platform::XmlElement& element, const Window& owner,
                                        const display::Container& parent) {
  const Attributes given{element};
  const display::Point place{given.number("positionX"), given.number("positionY")};
  const std::string_view tag = element.name();
  if (tag == "panel")
    return panel(given, owner, parent, given.has("positionX") ? place : display::Point{});
  auto widget = tag == "image"       ? olderImage(given, owner)
                : tag == "button"    ? olderButton(given, owner)
                : tag == "textfield" ? textfield(given)
                                     : nullptr;
  if (widget) widget->moveTo(place.x, place.y);
  return widget;
}

}  // namespace ui
