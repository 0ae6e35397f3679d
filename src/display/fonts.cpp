#include "display/fonts.h"

namespace display {

class Fonts::Faces {};
Fonts::Fonts() : faces_(std::make_unique<Faces>()) {}
Fonts::~Fonts() = default;

}  // namespace display
