/*
 * Passes one `Tables` object through the registration function of each shared group of tables.
 * Nothing is read here: the calls only bring libraries and say which document fills them. It has
 * to run before `Tables::read`, which passes over a document that has no receiver yet.
 */
#include "model/shared_tables.h"

#include "model/canned_records.h"
#include "model/dark_gold.h"
#include "model/divine_generals.h"
#include "model/exchanges.h"
#include "model/formations.h"
#include "model/friends.h"
#include "model/gates.h"
#include "model/general.h"
#include "model/guild_shop.h"
#include "model/items.h"
#include "model/levels.h"
#include "model/lost_books.h"
#include "model/meridian_grades.h"
#include "model/mines.h"
#include "model/names.h"
#include "model/offers.h"
#include "model/petitions.h"
#include "model/rankings.h"
#include "model/recharges.h"
#include "model/stages.h"
#include "model/suits.h"
#include "model/tasks.h"
#include "model/team_dungeons.h"
#include "model/titles.h"
#include "model/town/tables.h"
#include "model/vip.h"
#include "model/war_skills.h"
#include "model/welfare.h"
#include "model/wings.h"

namespace model {

// The order of these calls doesn't set the order of reading, because `Tables::read` follows its
// own `order()`. It does set the order in which libraries are emptied on a return to the login
// and, where two receivers share a document, which of them gets it first.
void registerSharedTables(Tables& tables) {
  registerNameTables(tables);
  registerItemTables(tables);
  registerSuitTables(tables);
  registerDarkGoldTables(tables);
  registerLostBookTables(tables);
  registerStageTables(tables);
  registerMineTables(tables);
  registerFormationTables(tables);
  registerDivineGeneralTables(tables);
  registerWarSkillTables(tables);
  registerMeridianTables(tables);
  registerGateTables(tables);
  registerLevelTables(tables);
  registerTaskTables(tables);
  registerTitleTables(tables);
  registerGeneralTables(tables);
  registerOfferTables(tables);
  registerExchangeTables(tables);
  registerGuildTables(tables);
  registerTeamDungeonTables(tables);
  registerRankingTables(tables);
  registerVipTables(tables);
  registerWelfareTables(tables);
  registerRechargeTables(tables);
  registerCannedRecords(tables);
  registerPetitionTables(tables);
  registerWingTables(tables);
  registerFriendStores(tables);
  registerTownTables(tables);
}

}  // namespace model
