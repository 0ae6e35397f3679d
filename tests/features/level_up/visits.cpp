#include "support/play/visit.h"

namespace {

const Visits levelUpVisits{{
    {.window = "qvleveupwin", .rest = std::chrono::milliseconds{300}},  // it fades by itself
    {.window = "levelupwin"},
}};

}  // namespace
