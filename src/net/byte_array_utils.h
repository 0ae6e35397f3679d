#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "platform/json.h"

namespace net {

// One value of a model, as it stands in a binary call: "writeInt", "readDouble" and the like, or
// "writeMultiByte", "readMultiByte" and "readBytes", which take `len` bytes.
struct FieldDescriptor {
  std::string vname;
  std::string vtype;
  int len = 0;
};

struct BaseModel {
  std::vector<FieldDescriptor> fieldSequence;
  platform::Json members = platform::Json::object();
};

// A registry of model classes, so that a model can be made from its class name.
class ObjectTWLUtils {
 public:
  static void registerClass(const std::string& name, std::vector<FieldDescriptor> fieldSequence);
  static std::optional<BaseModel> getClassByName(const std::string& name);
};

class ByteArrayUtils {
 public:
  static std::string littleEndian(std::uint64_t value, std::size_t size);
  static std::string convertObjectToByteArray(const BaseModel& model);

  // None for an unknown class, and where the bytes end too early. Reading stops after a field
  // "result" of 1 or more.
  static std::optional<BaseModel> convertByteArrayToObject(std::string_view bytes,
                                                           const std::string& className);
};

}  // namespace net
