/*
 * Writes a model's members as packed bytes and reads them back, field by field in the order of
 * `fieldSequence`. The bytes carry no names, types or lengths, so sender and receiver need the
 * same sequence. Numbers are little-endian with a fixed size, and texts are UTF-16LE in a field of
 * `len` bytes. Writing takes the sequence from the model itself, but reading looks it up by class
 * name, so the class has to be registered first.
 */
#include "net/byte_array_utils.h"

#include <algorithm>
#include <bit>
#include <map>
#include <utility>

#include "core/convert.h"
#include "platform/utf8.h"

namespace net {
namespace {

enum class Kind { Signed, Unsigned, Boolean, Real };
struct Number {
  std::string_view name;  // what follows "read" or "write" in a method's name
  std::size_t size;
  Kind kind;
};
constexpr Number NUMBERS[] = {
    {"Boolean", 1, Kind::Boolean},
    {"Byte", 1, Kind::Signed},
    {"UnsignedByte", 1, Kind::Unsigned},
    {"Short", 2, Kind::Signed},
    {"UnsignedShort", 2, Kind::Unsigned},
    {"Int", 4, Kind::Signed},
    {"UnsignedInt", 4, Kind::Unsigned},
    {"Float", 4, Kind::Real},
    {"Double", 8, Kind::Real},
};

// Strips the operation and compares the whole remainder: "writeInt" leaves "Int", which can't be
// confused with "UnsignedInt". Null means that the field is no number, as with "readBytes", or
// that its type belongs to the other direction.
const Number* numberOf(std::string_view vtype, std::string_view operation) {
  const auto* number = std::find_if(std::begin(NUMBERS), std::end(NUMBERS), [&](const Number& n) {
    return vtype.starts_with(operation) && vtype.substr(operation.size()) == n.name;
  });
  return number == std::end(NUMBERS) ? nullptr : number;
}

std::uint64_t bitsOf(const platform::Json& value, const Number& number) {
  const double real = core::toReal(value);
  switch (number.kind) {
    case Kind::Boolean:
      return real != 0;
    case Kind::Unsigned:
      return core::toUnsigned(value);
    case Kind::Signed:
      // A negative number also fills the bits above its size, which `littleEndian` then cuts off.
      // A Short of -2 is written as FE FF.
      return static_cast<std::uint64_t>(core::toInteger(value));
    case Kind::Real:
      break;
  }
  // A Float has to be narrowed before its bits are taken, because the upper or lower half of a
  // double is not a float.
  return number.size == 4 ? std::bit_cast<std::uint32_t>(static_cast<float>(real))
                          : std::bit_cast<std::uint64_t>(real);
}

platform::Json valueOf(std::string_view bytes, const Number& number) {
  std::uint64_t bits = 0;
  // The first byte is the lowest, so 34 12 gives 0x1234. The caller has to pass at least
  // `number.size` bytes.
  for (std::size_t i = 0; i < number.size; ++i)
    bits |= std::uint64_t{static_cast<unsigned char>(bytes[i])} << 8 * i;
  const int unused = 64 - 8 * static_cast<int>(number.size);
  switch (number.kind) {
    case Kind::Boolean:
      return bits != 0;
    case Kind::Unsigned:
      return bits;
    case Kind::Signed:
      // Moves the number's sign bit to the top and back, which copies it into the unused bits. For
      // a Byte FE, `unused` is 56 and 254 becomes -2.
      return static_cast<std::int64_t>(bits << unused) >> unused;
    case Kind::Real:
      break;
  }
  return number.size == 4 ? std::bit_cast<float>(static_cast<std::uint32_t>(bits))
                          : std::bit_cast<double>(bits);
}

std::map<std::string, std::vector<FieldDescriptor>>& classes() {
  // Created at the first call, so classes can be registered even while other globals are being
  // initialised.
  static std::map<std::string, std::vector<FieldDescriptor>> all;
  return all;
}

}  // namespace

void ObjectTWLUtils::registerClass(const std::string& name,
                                   std::vector<FieldDescriptor> fieldSequence) {
  // Registering a name again replaces its sequence. Models made earlier have their own copy and
  // don't change.
  classes()[name] = std::move(fieldSequence);
}

std::optional<BaseModel> ObjectTWLUtils::getClassByName(const std::string& name) {
  const auto found = classes().find(name);
  if (found == classes().end()) return {};
  return BaseModel{found->second};
}

// `size` may be 8 at most, since shifting by 64 bits or more is undefined. 0x1234 in 2 bytes gives
// 34 12.
std::string ByteArrayUtils::littleEndian(std::uint64_t value, std::size_t size) {
  std::string bytes;
  for (std::size_t i = 0; i < size; ++i) bytes += static_cast<char>(value >> 8 * i);
  return bytes;
}

std::string ByteArrayUtils::convertObjectToByteArray(const BaseModel& model) {
  std::string bytes;
  for (const FieldDescriptor& field : model.fieldSequence) {
    // A missing member counts as null, so its field still takes up its space and those after it
    // stay in place.
    const platform::Json value = model.members.value(field.vname, platform::Json());
    if (field.vtype == "writeMultiByte") {
      std::string text = platform::recode(core::toText(value), "UTF-8", "UTF-16LE");
      // Pads with zero bytes or cuts to exactly `len` bytes. "Hi" in 8 bytes is 48 00 69 00 and
      // four zeros.
      text.resize(std::max(0, field.len));
      bytes += text;
    } else if (const Number* number = numberOf(field.vtype, "write")) {
      // A field of any other type adds no bytes.
      bytes += littleEndian(bitsOf(value, *number), number->size);
    }
  }
  return bytes;
}

std::optional<BaseModel> ByteArrayUtils::convertByteArrayToObject(std::string_view bytes,
                                                                  const std::string& className) {
  std::optional<BaseModel> model = ObjectTWLUtils::getClassByName(className);
  if (!model) return {};
  for (const FieldDescriptor& field : model->fieldSequence) {
    const Number* number = numberOf(field.vtype, "read");
    const bool rest = field.vtype == "readBytes" && field.len == -1;
    // A number has its own size, "readBytes" with -1 takes all that is left, and the rest take
    // `len`, where a negative length counts as 0.
    const std::size_t size = number ? number->size : rest ? bytes.size() : std::max(0, field.len);
    if (size > bytes.size()) return {};
    const std::string_view piece = bytes.substr(0, size);
    bytes.remove_prefix(size);
    platform::Json& value = model->members[field.vname];
    if (number) {
      value = valueOf(piece, *number);
    } else if (field.vtype == "readBytes") {
      value = piece;
    } else {
      const std::string text = platform::recode(piece, "UTF-16LE", "UTF-8");
      value = text.substr(0, text.find('\0'));  // a short text is padded with zeros
    }
    // The fields after it stay absent from `members`. So a reply that ends after its "result" of 1
    // still gives a model, where reading on would run out of bytes.
    if (field.vname == "result" && core::toReal(value) >= 1) break;
  }
  return model;
}

}  // namespace net
