/*
 * Turns seconds, language keys and reply fields into what the idle dialogs display. The helpers
 * that write or draw work through element ids, so they expect those ids in the dialog's loaded
 * layout; the time formatter and the reader of item pairs touch no dialog.
 */
#include "features/battle/windows/idle_dialog.h"

#include <cmath>

#include "core/language.h"

namespace battle {

using core::Language;

std::string timeStrEx(double seconds, std::string_view minutesKey) {
  if (seconds < 0) return "00:00:00";
  // NaN is not below zero, so it passes the check above and must be caught here together with
  // infinity.
  if (!std::isfinite(seconds)) seconds = 0;
  const auto padded = [](double figure) { return (figure < 10 ? "0" : "") + core::toText(figure); };
  const double hours = std::trunc(seconds / 3600), days = std::trunc(hours / 24);
  // 93900 seconds are 26 hours, so 1 day and an unpadded 2; the minutes come out as 05.
  const std::string start = days > 0 ? core::toText(days) + Language::getstr("ui_tian") +
                                           core::toText(std::fmod(hours, 24))
                                     : padded(hours);
  return start + Language::getstr("ui_xiaoshi") +
         padded(std::trunc(std::fmod(seconds, 3600) / 60)) + Language::getstr(minutesKey);
}

void IdleDialog::setLabels(Pairs keysById) {
  for (const auto& [id, key] : keysById) write(id, Language::getstr(key) + ":");
}

bool IdleDialog::writeGiven(std::string_view id, const core::Fields& reply, std::string_view key) {
  if (!reply.has(key)) return false;
  write(id, reply.text(key));
  return true;
}

void IdleDialog::eachKnownItem(const core::Fields& reply, std::string_view key,
                               const ShowItem& show) {
  const std::vector<std::string> fields = core::splitToKeep(reply.text(key), ',');
  // Steps over id and count together; a last id without a count is dropped.
  for (std::size_t at = 0; at + 1 < fields.size(); at += 2)
    if (const auto item = model::ItemLib::getInstance().getItem(fields[at]))
      show(*item, core::toInteger(fields[at + 1]));
}

void IdleDialog::showIcons(Pairs picturesById) {
  for (const auto& [id, name] : picturesById) {
    ui::BrelPanel& cell = *ui<ui::BrelPanel>(id);
    // A panel 80 wide gets a margin of 5 and an icon of 70.
    const double side = cell.area().width, margin = side / 16;
    auto& icon = cell.add<display::Image>(ui::picture("item", name));
    icon.resize(side - 2 * margin, side - 2 * margin);
    icon.moveTo(margin, margin);
  }
}

}  // namespace battle
