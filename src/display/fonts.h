#pragma once

#include <filesystem>
#include <memory>
#include <string>
#include <string_view>

#include "display/texture.h"

namespace display {

// The typefaces by name, and the letters drawn so far.
class Fonts {
 public:
  Fonts();
  ~Fonts();
  Fonts(const Fonts&) = delete;
  Fonts& operator=(const Fonts&) = delete;

  // A file that can't be read leaves one line in the log, and the name with the fallback face.
  void add(std::string name, const std::filesystem::path& file);
  void alias(std::string name, std::string known);  // another name for the same face
  // Pictures as letters, such as damage figures: a picture for each character, as wide as it is.
  void addPictures(std::string name, double lineHeight, std::map<char32_t, Texture> letters);

  class Faces;  // for Text
  Faces& faces() const { return *faces_; }

 private:
  std::unique_ptr<Faces> faces_;
};

}  // namespace display
