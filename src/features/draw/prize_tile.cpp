/*
 * Builds the tile of one prize out of a light, a framed picture and a caption, and animates its
 * entrance. The order of calls matters: canShow must have accepted the prize before setData, which
 * reads the catalogue's item without testing for null, and setData must come before reveal, which
 * needs to know whether the prize is rare. A tile can be used again with another prize.
 */
#include "features/draw/prize_tile.h"

#include <algorithm>

#include "core/convert.h"
#include "core/language.h"

namespace draw {
namespace {

using namespace std::chrono_literals;

constexpr std::string_view ITEM_KINDS[] = {"pack", "pack1", "items", "gem"};
constexpr display::Rgb PLAIN = 0xFFEEC9, GOLD = 0xFFD866;
// Indexed by quality less one, so quality 1 is plain and 5 takes the last colour.
constexpr display::Rgb BY_QUALITY[] = {PLAIN, 0x9BE3A6, 0x9CCDFF, 0xDDB4FF, 0xFFB85C};
constexpr int RARE = 4;  // prizes of this quality and better are rare

bool isItem(const model::Reward& prize) {
  return std::ranges::count(ITEM_KINDS, prize.kind) > 0;
}

}  // namespace

QVNanhuaGetItem::QVNanhuaGetItem()
    : light_(add<display::Image>(ui::picture("cn_newui2", "prize_light"))),
      icon_(add<ui::FramedPicture>(SIZE, SIZE)),
      caption_(add<ui::BrelNewText>(SIZE, 90, PLAIN, 0x1A0D08, 36)) {
  // With the pivot in the middle, the light grows and turns about the tile's centre, (90, 90), and
  // not about a corner.
  light_.setPivot(light_.width() / 2, light_.height() / 2);
  light_.moveTo(SIZE / 2, SIZE / 2);
  light_.setAdditive(true);
  icon_.setPivot(SIZE / 2, SIZE / 2);
  icon_.moveTo(SIZE / 2, SIZE / 2);
  caption_.setName("caption");
  caption_.moveTo(0, 200);
  caption_.setAlign(display::VAlign::Top);
  caption_.setAutoShrink(true);
  caption_.setBold(true);
  setTouchable(false);
}

bool QVNanhuaGetItem::canShow(const model::Reward& prize) {
  // Kinds that aren't items, such as coins, need no entry in the catalogue.
  return !isItem(prize) || model::ItemLib::getInstance().getItem(prize.id);
}

void QVNanhuaGetItem::setData(const model::Reward& prize) {
  const std::string count = std::to_string(prize.count);
  const auto show = [&](display::Texture picture, const std::string& words, display::Rgb colour,
                        bool rare) {
    icon_.show("AframeBox06", std::move(picture));
    caption_.setWrap(isItem(prize));  // an amount stays on one line
    caption_.setText(words);
    caption_.setColour(colour);
    light_.setTint(colour);
    rare_ = rare;
  };
  using core::Language;
  if (isItem(prize)) {
    const auto item = model::ItemLib::getInstance().getItem(prize.id);
    // The clamp keeps the index within the five colours: a type of 0 counts as 1, and a type of 7
    // counts as 5 and is therefore rare.
    const int quality = std::clamp(core::toInteger(item->type), 1, 5);
    show(ui::itemPicture(item.get()), item->title + "x" + count, BY_QUALITY[quality - 1],
         quality >= RARE);
  } else if (prize.kind == "coin" || prize.kind == "addcoin") {
    show(ui::picture("cn_newui2", "huodong_coin"), count + Language::getstr("info_coin"), PLAIN,
         false);
  } else {
    // Whatever is neither an item nor coins ends up here, shown as gold and treated as rare.
    show(ui::picture("cn_newui2", "huodong_money"), count + Language::getstr("info_money"), GOLD,
         true);
  }
}

void QVNanhuaGetItem::reveal(ui::Duration delay) {
  // Tweens of an earlier reveal may still be running; they are detached so that they don't work
  // against the new ones on the same objects.
  for (const auto& running : running_)
    if (running && running->clock()) running->clock()->detach(*running);
  icon_.setScale(0);
  caption_.setAlpha(0);
  light_.setAlpha(0);
  light_.setScale(0.5);
  light_.setRotation(-0.5);

  using namespace display::curves;
  // The light's two tweens don't overlap: with a delay of 110 ms the flash ends at 350 ms, and the
  // settling starts at 370 ms and ends at 1270 ms. There rare_ serves as the final alpha, 1 for a
  // rare prize and 0 for others.
  running_ = {Running(tween(320ms, easeOutBack).delay(delay).scaleTo(icon_, 1).fadeTo(caption_, 1)),
              Running(tween(240ms, easeOut).delay(delay).fadeTo(light_, 1).scaleTo(light_, 1.6)),
              Running(tween(900ms, easeOut)
                          .delay(delay + 260ms)
                          .fadeTo(light_, rare_)
                          .scaleTo(light_, 1.4)
                          .turnTo(light_, 0))};
}

}  // namespace draw
