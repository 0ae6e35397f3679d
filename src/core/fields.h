#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/convert.h"

namespace core {

// A key-value object out of a server's reply. It shares the whole reply, so it is cheap to copy and
// may be kept. A key that is missing, or null, reads as 0, as "" or as an empty object or list.
class Fields {
 public:
  Fields() = default;
  explicit Fields(platform::Json object)
      : Fields(std::make_shared<const platform::Json>(std::move(object))) {}

  bool has(std::string_view key) const;
  std::int32_t integer(std::string_view key) const;
  double real(std::string_view key) const;
  std::string text(std::string_view key) const;
  Fields object(std::string_view key) const;
  std::vector<Fields> list(std::string_view key) const;  // skips entries that aren't objects

  const platform::Json& json() const { return *value_; }  // null where there was nothing
  const platform::Json& json(std::string_view key) const;
  bool empty() const { return value_->empty(); }

 private:
  explicit Fields(std::shared_ptr<const platform::Json> value) : value_(std::move(value)) {}
  static std::shared_ptr<const platform::Json> nothing();

  std::shared_ptr<const platform::Json> value_ = nothing();
};

}  // namespace core
