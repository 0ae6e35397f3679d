#pragma once

#include "model/tables.h"

namespace model {

// The tables that several features read. Those of one feature are registered with it.
void registerSharedTables(Tables& tables);

}  // namespace model
