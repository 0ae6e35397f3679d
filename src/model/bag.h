#pragma once

namespace model {

class PackItemLibQV {};

}  // namespace model
