#include "features/ranking/shared/top_lists.h"

#include <algorithm>

#include "core/events.h"
#include "net/command_watch.h"

namespace ranking {

TopLists::TopLists(ui::Window& owner, ui::TabSet& tabs, Steps steps, Cover cover)
    : Block(owner), tabs_(tabs), steps_(std::move(steps)), cover_(cover) {}

void TopLists::open(Cover cover) {
  const std::size_t tab = tabs_.current();
  if (const auto kept = kept_.find(tab); kept != kept_.end()) return steps_.draw(kept->second);

  const bool covered = cover == Cover::UntilAnswered;
  const auto fail = owner_.whileLiving([this, tab] { refused(tab); });
  const auto ended = [covered, fail](bool succeeded) {
    if (covered) core::send(core::HIDE_BUSY);
    if (!succeeded) fail();
  };
  const bool sent = net::CommandWatch::run([&] { steps_.ask(tab); }, ended);
  if (sent && covered) core::send(core::SHOW_BUSY);
}

void TopLists::take(std::size_t tab, const platform::Json& list) {
  constexpr std::size_t MOST_ROWS = 20;
  platform::Json& kept = kept_[tab] = platform::Json::array();
  const std::size_t count = list.is_array() ? std::min(list.size(), MOST_ROWS) : 0;
  for (std::size_t index = 0; index < count; ++index) kept.push_back(list[index]);
  if (tab == tabs_.current()) steps_.draw(kept);
}

void TopLists::refused(std::size_t tab) {
  if (tab != tabs_.current()) return;
  steps_.clear();
  tabs_.offerAgain(tab);
}

}  // namespace ranking
