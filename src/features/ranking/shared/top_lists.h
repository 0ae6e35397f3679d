#pragma once

// The first twenty of a ranking for each tab. A list is asked for when its tab is first opened, and
// then kept. No rows show before it has come. After a refusal a tap on the same tab asks again.

#include <functional>
#include <map>
#include <optional>

#include "platform/json.h"
#include "ui/blocks/tab_set.h"

namespace ranking {

class TopLists : public ui::Block {
 public:
  struct Steps {
    std::function<void(std::size_t tab)> ask;
    std::function<void(const platform::Json& list)> draw;  // takes an array
    std::function<void()> clear;
  };
  enum class Cover { None, UntilAnswered };

  TopLists(ui::Window& owner, ui::TabSet& tabs, Steps steps, Cover cover);

  void open() { open(cover_); }  // shows the chosen tab's list
  void open(Cover cover);
  void take(std::size_t tab, const platform::Json& list);  // draws the list only for the chosen tab

 private:
  ui::TabSet& tabs_;
  const Steps steps_;
  const Cover cover_;
  std::map<std::size_t, platform::Json> kept_;
};

}  // namespace ranking
