/*
 * Reads files whole, and writes them by way of a draft that is renamed into place, so a failed
 * write leaves the old file as it was.
 */
#include "art_builder/files.h"

#include <fstream>
#include <sstream>
#include <unistd.h>

#include "art_builder/expression.h"

namespace art {

namespace fs = std::filesystem;

std::string readFile(const fs::path& file) {
  std::ifstream in(file, std::ios::binary);
  std::ostringstream text;
  text << in.rdbuf();
  // Tests the input, not `text`, which also reports failure when the file is merely empty.
  if (!in) throw Fault("can't read " + file.string());
  return std::move(text).str();
}

void replaceFile(const fs::path& file, const std::function<void(const fs::path&)>& write) {
  fs::create_directories(file.parent_path());
  fs::path draft = file;
  // The process number keeps builds that run at the same time from sharing a draft.
  draft += "." + std::to_string(getpid());
  write(draft);
  fs::rename(draft, file);
  fs::remove(draft);  // left over when both were links to the same file
}

void writeFile(const fs::path& file, std::string_view bytes) {
  replaceFile(file, [&](const fs::path& draft) {
    std::ofstream out(draft, std::ios::binary);
    out << bytes;
    if (!out.flush()) throw Fault("can't write " + draft.string());
  });
}

}  // namespace art
