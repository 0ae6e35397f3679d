/*
 * Runs `fetch` behind the cover; the callback holds `list` by reference, so `whileLiving` ties it
 * to the window's life.
 */
#include "features/friends/shared/fetched_list.h"

#include "ui/blocks/hidden_until.h"

namespace friends {

void fetchFor(ui::Window& window, ui::RowListBase& list, std::string noneKey, void (*fetch)()) {
  ui::coverWhile(fetch, window.whileLiving([&list, noneKey = std::move(noneKey)](bool listed) {
    if (listed) list.whenEmpty(noneKey);
  }));
}

}  // namespace friends
