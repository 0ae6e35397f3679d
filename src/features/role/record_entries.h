#pragma once

// What the role data window lists: each label's text key with its field of the player's record.

#include <string>
#include <variant>
#include <vector>

#include "model/user_info.h"

namespace role {

using RecordField = std::variant<double model::UserInfo::*, std::int32_t model::UserInfo::*>;

struct RecordEntry {
  const char* key;
  RecordField field;
  const char* unit = "";
  std::int32_t model::UserInfo::*cap = nullptr;  // for pills: how many may be taken

  double value(const model::UserInfo& info) const;      // 0 while the server hasn't told it
  std::string text(const model::UserInfo& info) const;  // 12.5%, or 3/15
};

// What a basic attribute yields.
struct Gain {
  const char* key;
  double factor, base;

  double of(double attribute) const;
};

struct BasicAttribute {
  RecordEntry entry;
  std::vector<Gain> gains;
};

struct RecordGroup {
  const char* headingKey;
  std::vector<std::vector<RecordEntry>> lines;
};

extern const std::vector<BasicAttribute> BASIC_ATTRIBUTES;
extern const std::vector<RecordGroup> FIRST_PAGE;  // these stand below the basic attributes
extern const std::vector<RecordGroup> SECOND_PAGE;

}  // namespace role
