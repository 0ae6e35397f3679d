/*
 * Builds short pieces of markup by repeating a tag or wrapping a text.
 */
#include "features/guidance/wording.h"

#include "ui/blocks/rules_text.h"

namespace guidance {
namespace {

// A count of zero or less gives an empty string, so breaks(0) leaves an empty font tag.
std::string repeated(std::string_view piece, int count) {
  std::string all;
  for (int n = 0; n < count; ++n) all += piece;
  return all;
}

}  // namespace

std::string breaks(int count) {
  return "<font size='6'>" + repeated("<br>", count) + "</font>";
}

std::string blanks(int count) {
  return repeated("&nbsp;", count);
}

std::string boldly(std::string_view markup, display::Rgb colour, int size) {
  return "<b>" + ui::inked(markup, colour, size) + "</b>";
}

}  // namespace guidance
