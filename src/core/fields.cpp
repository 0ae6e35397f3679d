/*
 * Reads members out of a shared JSON reply without failing on absent ones. All readers go through
 * json(key), which answers with one common null, and the conversions turn that into 0 or empty
 * text.
 */
#include "core/fields.h"

namespace core {

// Lives until the program ends, so references to it stay valid after the Fields that gave them is
// gone.
std::shared_ptr<const platform::Json> Fields::nothing() {
  static const auto NOTHING = std::make_shared<const platform::Json>();
  return NOTHING;
}

const platform::Json& Fields::json(std::string_view key) const {
  if (!value_->is_object()) return *nothing();
  const auto member = value_->find(key);
  return member == value_->end() ? *nothing() : *member;
}

bool Fields::has(std::string_view key) const {
  return !json(key).is_null();
}

std::int32_t Fields::integer(std::string_view key) const {
  return toInteger(json(key));
}

double Fields::real(std::string_view key) const {
  return toReal(json(key));
}

std::string Fields::text(std::string_view key) const {
  return toText(json(key));
}

Fields Fields::object(std::string_view key) const {
  const platform::Json& member = json(key);
  // The new pointer aims at the member but shares ownership of the whole reply, so nothing is
  // copied.
  return member.is_object() ? Fields({value_, &member}) : Fields();
}

std::vector<Fields> Fields::list(std::string_view key) const {
  std::vector<Fields> rows;
  const platform::Json& member = json(key);
  // Objects pass as well as arrays, so rows stored under keys are listed by their values.
  if (member.is_structured())
    for (const platform::Json& row : member)
      if (row.is_object()) rows.push_back(Fields({value_, &row}));
  return rows;
}

}  // namespace core
