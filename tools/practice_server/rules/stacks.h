#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "practice_server/lists.h"

namespace practice {

struct Stack {
  int item;
  std::int64_t count = 0;
  std::optional<int> luck{};  // only gems have it
};

// A role's `packdata` ("id,count|id,count") or `gems` ("id,count,luck|..."), read for changing.
struct Stacks {
  std::vector<Stack> all;

  explicit Stacks(const Json& text) {
    for (const std::string& entry : core::splitToKeep(text.get<std::string>(), '|')) {
      const std::vector<int> fields = numbersOf(entry);
      if (fields.size() >= 2) all.push_back({fields[0], fields[1]});
      if (fields.size() >= 3) all.back().luck = fields[2];
    }
  }

  // An empty stack is added if there is none of this item.
  Stack& operator[](int item) {
    for (Stack& stack : all)
      if (stack.item == item) return stack;
    return all.emplace_back(Stack{item});
  }

  // Empty stacks are left out.
  std::string text() const {
    std::string list;
    for (const auto& [item, count, luck] : all)
      if (count > 0) append(list, '|', luck ? joined(item, count, *luck) : joined(item, count));
    return list;
  }
};

}  // namespace practice
