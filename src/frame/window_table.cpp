/*
 * Gathers the functions that `Windows` objects register and runs them to fill a table, refusing a
 * name entered twice among the dialogs or among the pages.
 */
#include "frame/window_table.h"

#include <stdexcept>

namespace frame {
namespace {

// Made on first use, so global `Windows` objects can register in whatever order their sources are
// initialised.
std::vector<void (*)(WindowTable&)>& registered() {
  static std::vector<void (*)(WindowTable&)> all;
  return all;
}

}  // namespace

Windows::Windows(void (*enter)(WindowTable&)) {
  registered().push_back(enter);
}

WindowTable WindowTable::ofTheGame() {
  WindowTable table;
  for (const auto enter : registered()) enter(table);
  return table;
}

Row& WindowTable::enter(Rows& rows, std::string name, Row row) {
  const auto [entered, fresh] = rows.try_emplace(std::move(name), std::move(row));
  if (!fresh) throw std::logic_error("two windows are called " + entered->first);
  return entered->second;
}

}  // namespace frame
