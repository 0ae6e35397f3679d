/*
 * Passes every call on to the Faces object that it owns, which keeps the header free of that
 * class's details.
 */
#include "display/fonts.h"

#include "display/letters.h"

namespace display {

Fonts::Fonts() : faces_(std::make_unique<Faces>()) {}
Fonts::~Fonts() = default;

void Fonts::add(std::string name, const std::filesystem::path& file) {
  faces_->add(std::move(name), file);
}

void Fonts::alias(std::string name, std::string known) {
  faces_->alias(std::move(name), known);
}

void Fonts::addPictures(std::string name, double lineHeight, std::map<char32_t, Texture> letters) {
  faces_->addPictures(std::move(name), lineHeight, std::move(letters));
}

// find() answers TEXT_FACE for a name that it lacks, so "text" itself must be asked for apart.
bool Fonts::knows(std::string_view name) const {
  return name == "text" || faces_->find(name) != TEXT_FACE;
}

}  // namespace display
