/*
 * Words an attribute's value and lays out a line of four columns: name, present amount, arrow and
 * next amount. The columns are placed once, as shares of the width; show() then only changes their
 * texts and the colour of the next amount.
 */
#include "ui/blocks/attribute_line.h"

#include "core/convert.h"
#include "core/language.h"
#include "ui/blocks/single_line.h"

namespace ui {
namespace {

struct Colours {
  display::Rgb name, value, gain, loss;
};

Colours coloursOn(AttributeLine::Ground ground) {
  return ground == AttributeLine::Ground::Paper ? Colours{PALE_INK, INK, 0x1F6B35, 0xA02A1F}
                                                : Colours{0xE2BD73, 0xFFEEC9, 0x7FDC8F, 0xFF8A78};
}

}  // namespace

std::string Attribute::name() const {
  return core::Language::L["text_zd_" + std::to_string(id)];
}

std::string Attribute::amount() const {
  return core::toText(value) + (unit == PERCENT ? "%" : "");
}

std::string Attribute::text() const {
  // A negative value brings its own minus, so only the others, 0 included, get a sign here.
  return name() + (value < 0 ? "" : "+") + amount();
}

AttributeLine::AttributeLine(double width, Ground ground) : ground_(ground) {
  using display::HAlign;
  const Colours colours = coloursOn(ground);
  // With a width of 600, the column from 0.42 to 0.64 starts at 252 and is 132 wide.
  const auto column = [&](double from, double to, display::Rgb colour, HAlign align) {
    return &addSingleLine(*this, {width * from, 0, width * (to - from), HEIGHT}, 36, colour, "",
                          align);
  };
  name_ = column(0, 0.4, colours.name, HAlign::Left);
  now_ = column(0.42, 0.64, colours.value, HAlign::Right);
  arrow_ = column(0.64, 0.78, colours.name, HAlign::Center);
  next_ = column(0.78, 1, colours.gain, HAlign::Left);
  now_->setFont("figures");
  next_->setFont("figures");
}

void AttributeLine::show(const Attribute& now, std::optional<double> next) {
  name_->setText(now.name());
  now_->setText(now.amount());
  // Emptied without a next step, as the line may still show one from an earlier call.
  arrow_->setText(next ? "→" : "");
  next_->setText(next ? Attribute{now.id, *next, now.unit}.amount() : "");
  if (!next) return;
  const Colours colours = coloursOn(ground_);
  // Set at each call, since the last one may have left another colour: 120 to 135 is a gain, 120
  // to 110 a loss.
  next_->setColour(*next > now.value   ? colours.gain
                   : *next < now.value ? colours.loss
                                       : colours.value);
}

}  // namespace ui
