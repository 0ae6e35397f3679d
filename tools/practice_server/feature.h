#pragma once

// All that a feature's commands are written against. README.md shows how.

#include "practice_server/command.h"
#include "practice_server/lists.h"
#include "practice_server/orders.h"
#include "practice_server/rules/attributes.h"
#include "practice_server/rules/gear.h"
#include "practice_server/rules/goods.h"
#include "practice_server/rules/growth.h"
#include "practice_server/rules/items.h"
#include "practice_server/rules/tasks.h"
#include "practice_server/tables.h"
