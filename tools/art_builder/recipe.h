#pragma once

#include <filesystem>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace tinyxml2 {
class XMLDocument;
}

namespace art {

struct Picture {
  std::string name;
  std::string source;  // file and line, for messages
  int width = 0;
  int height = 0;
  bool frame = false;   // drawn out in nine pieces, so it keeps its transparent borders
  bool packed = false;  // a single file that is one zlib stream, for `resources::BinaryLoader`
  std::string svg;
};

// The pictures of an atlas, or single picture files.
struct Recipe {
  std::string name;
  bool atlas = true;
  std::vector<Picture> pictures;
};

// The shapes that recipes are made of, and the icons.
class Studio {
 public:
  Studio(const std::filesystem::path& shapes, const std::filesystem::path& icons);
  ~Studio();

  // Reads a recipe file, or a folder whose recipe files make one atlas together. Every fault is one
  // line in `faults`, and that picture is missing.
  Recipe read(const std::filesystem::path& path, std::vector<std::string>& faults) const;
  // All icons whose names hold the word, to choose from.
  Recipe iconsLike(std::string_view word) const;

 private:
  class Drawing;
  void readInto(const std::filesystem::path& file, const std::string& shownAs, Recipe& recipe,
                std::vector<std::string>& faults) const;

  std::string palette_;
  std::map<std::string, std::unique_ptr<tinyxml2::XMLDocument>, std::less<>> shapes_;
  std::map<std::string, std::string, std::less<>> icons_;
};

}  // namespace art
