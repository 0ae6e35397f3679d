/*
 * Keeps one list per tab, draws it at once when it is there, and otherwise clears the rows and
 * asks.
 */
#include "features/ranking/shared/top_lists.h"

#include <algorithm>

#include "net/command_watch.h"
#include "ui/blocks/hidden_until.h"

namespace ranking {

TopLists::TopLists(ui::Window& owner, ui::TabSet& tabs, Steps steps, Cover cover)
    : Block(owner), tabs_(tabs), steps_(std::move(steps)), cover_(cover) {}

void TopLists::open(Cover cover) {
  const std::size_t tab = tabs_.current();
  if (const auto kept = kept_.find(tab); kept != kept_.end()) return steps_.draw(kept->second);

  steps_.clear();
  const auto ask = [this, tab] { steps_.ask(tab); };
  // Holds the tab that was asked for, since the player may have moved to another by the time the
  // request ends.
  const auto ended = owner_.whileLiving([this, tab](bool succeeded) {
    if (!succeeded) tabs_.offerAgain(tab);
  });
  if (cover == Cover::UntilAnswered)
    ui::coverWhile(ask, ended);
  else
    net::CommandWatch::run(ask, ended);
}

void TopLists::take(std::size_t tab, const platform::Json& list) {
  constexpr std::size_t MOST_ROWS = 20;
  // Stored even when empty, so that an empty ranking counts as answered and isn't asked for again.
  platform::Json& kept = kept_[tab] = platform::Json::array();
  const std::size_t count = list.is_array() ? std::min(list.size(), MOST_ROWS) : 0;
  for (std::size_t index = 0; index < count; ++index) kept.push_back(list[index]);
  if (tab == tabs_.current()) steps_.draw(kept);
}

}  // namespace ranking
