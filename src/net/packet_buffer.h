#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/fields.h"

namespace net {

// Cuts what the message server sends into messages. Each is preceded by four characters that mean
// nothing to us, and by four digits: its length in UTF-16 units, whatever it takes in bytes.
class PacketBuffer {
 public:
  void append(std::string_view bytes) { bytes_ += bytes; }
  void clear() { bytes_.clear(); }

  // Removes and returns all complete messages. After a damaged one the boundaries can't be trusted,
  // so the whole buffer is dropped and reading starts anew with the next bytes.
  std::vector<core::Fields> getPackets();

 private:
  std::string bytes_;
};

}  // namespace net
