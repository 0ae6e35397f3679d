#include "features/corps/shared/martial_hall.h"

#include <stdexcept>

namespace corps {

std::unique_ptr<ui::GameNewWindow> martialHall() {
  throw std::runtime_error("the martial hall is still to come");
}

}  // namespace corps
