/*
 * Packs and unpacks whole strings with zlib; unpacking grows its buffer step by step, since the
 * final size isn't known beforehand.
 */
#include "platform/compress.h"

#include <algorithm>
#include <memory>
#include <zlib.h>

namespace platform {

std::string pack(std::string_view bytes) {
  uLongf size = compressBound(bytes.size());
  std::string packed(size, '\0');
  compress(reinterpret_cast<Bytef*>(packed.data()), &size,
           reinterpret_cast<const Bytef*>(bytes.data()), bytes.size());
  packed.resize(size);
  return packed;
}

std::optional<std::string> unpack(std::string_view packed, std::size_t most) {
  z_stream stream{};
  if (inflateInit(&stream) != Z_OK) return {};
  const std::unique_ptr<z_stream, int (*)(z_stream*)> end(&stream, inflateEnd);
  stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(packed.data()));
  stream.avail_in = static_cast<uInt>(packed.size());
  std::string bytes;
  int state = Z_OK;
  while (state == Z_OK && stream.total_out <= most) {
    // The one byte beyond `most` tells a text that is too long from one that just fits. For 10
    // packed bytes and a limit of 100, the sizes are 40, 80 and 101.
    bytes.resize(std::min(most + 1, std::max(bytes.size() * 2, packed.size() * 4)));
    // Set anew each round, because `resize` may have moved the bytes.
    stream.next_out = reinterpret_cast<Bytef*>(bytes.data()) + stream.total_out;
    stream.avail_out = static_cast<uInt>(bytes.size() - stream.total_out);
    state = inflate(&stream, Z_NO_FLUSH);
  }
  if (state != Z_STREAM_END || stream.total_out > most) return {};
  bytes.resize(stream.total_out);
  return bytes;
}

}  // namespace platform
