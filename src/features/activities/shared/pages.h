#pragma once

// Where an activity's icon on the home page, or its row in a list, leads.

#include <any>
#include <cstdint>

namespace activities {

struct Page {
  std::int32_t id;
  const char* icon;
  const char* window;
  std::any type{};           // the data with which the window is opened
  bool onlyInLists = false;  // the home page has no icon for it

  void open() const;
};

// Both give null for an activity without a page. The ids 1002 to 1005 mean other activities in the
// opening-server list.
const Page* pageOf(std::int32_t id);
const Page* openingServerPageOf(std::int32_t id);

}  // namespace activities
