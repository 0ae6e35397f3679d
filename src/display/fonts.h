#pragma once

#include <filesystem>
#include <map>
#include <memory>
#include <string>

#include "display/texture.h"

namespace display {

// The typefaces by name, and the letters drawn so far.
class Fonts {
 public:
  Fonts();
  ~Fonts();
  Fonts(const Fonts&) = delete;
  Fonts& operator=(const Fonts&) = delete;

  // The face "text" lends its letters to all others: where they lack one, where a file can't be
  // read (one line in the log says so), and for names that nobody added. What it lacks itself is a
  // coloured picture of the face "emoji", whose file is opened when a text first needs it.
  void add(std::string name, const std::filesystem::path& file);
  void alias(std::string name, std::string known);  // another name for the same face
  // Pictures as letters, such as damage figures: a picture for each character, as wide as it is.
  // A text of size `lineHeight` shows them in their own size.
  void addPictures(std::string name, double lineHeight, std::map<char32_t, Texture> letters);
  bool knows(std::string_view name) const;

  class Faces;  // for Text
  Faces& faces() const { return *faces_; }

 private:
  std::unique_ptr<Faces> faces_;
};

}  // namespace display
