#include "platform/json.h"

#include <iterator>

namespace platform {
namespace {

constexpr std::size_t DEEPEST = 64;

// Builds each list and object in one go, at its end. The library's own parser is quadratic for
// ordered objects: it searches the earlier names for each new one, and copies all members on
// growth.
class Builder {
 public:
  Json result() { return std::move(values_.front()); }

  bool null() { return add(nullptr); }
  bool boolean(bool value) { return add(value); }
  bool number_integer(std::int64_t value) { return add(value); }
  bool number_unsigned(std::uint64_t value) { return add(value); }
  bool number_float(double value, const std::string&) { return add(value); }
  bool string(std::string& value) { return add(std::move(value)); }
  bool binary(Json::binary_t&) { return false; }

  bool start_array(std::size_t) { return begin(); }
  bool end_array() {
    const auto first = values_.begin() + starts_.back();
    return end(Json::array_t(std::move_iterator(first), std::move_iterator(values_.end())));
  }

  bool start_object(std::size_t) { return begin(); }
  bool key(std::string& name) {
    names_.push_back(std::move(name));
    return true;
  }
  bool end_object() {
    const auto first = values_.begin() + starts_.back();
    auto name = names_.end() - (values_.end() - first);
    Json::object_t members;
    members.reserve(values_.end() - first);
    for (auto value = first; value != values_.end(); ++value)
      members.emplace_back(std::move(*name++), std::move(*value));
    names_.resize(names_.size() - members.size());
    return end(std::move(members));
  }

  bool parse_error(std::size_t, const std::string&, const Json::exception&) { return false; }

 private:
  bool add(Json value) {
    values_.push_back(std::move(value));
    return true;
  }
  bool begin() {
    starts_.push_back(values_.size());
    return starts_.size() <= DEEPEST;
  }
  bool end(Json value) {
    values_.resize(starts_.back());
    starts_.pop_back();
    return add(std::move(value));
  }

  std::vector<Json> values_;         // the values of all open lists and objects, in order
  std::vector<std::string> names_;   // the names of the open objects' values
  std::vector<std::size_t> starts_;  // where the values of each list and object begin
};

}  // namespace

std::optional<Json> parseJson(std::string_view text) {
  // The parser would take a zero byte for the end, whatever came after it.
  if (text.find('\0') != text.npos) return {};
  Builder builder;
  if (!Json::sax_parse(text, &builder)) return {};
  return builder.result();
}

std::string writeJson(const Json& json) {
  return json.dump(-1, ' ', false, Json::error_handler_t::replace);
}

}  // namespace platform
