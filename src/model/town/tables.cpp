/*
 * Registers the older town's tables with `tables`, and names the documents that fill two of them:
 * the sounds and the blocked words.
 */
#include "model/town/tables.h"

#include "core/public_data.h"
#include "model/town/activities.h"
#include "model/town/blocked_words.h"
#include "model/town/bosses.h"
#include "model/town/characters.h"
#include "model/town/daily.h"
#include "model/town/illnesses.h"
#include "model/town/pets.h"
#include "model/town/sounds.h"
#include "model/town/tasks.h"
#include "model/town/training.h"
#include "model/town/treasures.h"

namespace model {

void registerTownTables(Tables& tables) {
  tables.add<OlderItemLib>();
  tables.add<CharDataLib>();
  tables.add<IllnessLib>();
  tables.add<XunlianLib>();
  tables.add<PetDataLib>();
  tables.add<MapBossXmlLib>();
  tables.add<GameTaskLib>();
  tables.add<GameTaskDialogLib>();
  tables.add<HuodongLib>();
  tables.add<DailyDataLib>();
  tables.add<DaoDataLib>();

  // The handlers keep references to the tables, so these must live as long as a handler may still
  // run.
  EffectsoundLib& sounds = tables.add<EffectsoundLib>();
  tables.document("Game_effectsoundxml", [&](platform::XmlElement root) { sounds.setData(root); });
  WordLib& words = tables.add<WordLib>();
  tables.document("Game_nowordxml", [&](platform::XmlElement root) {
    // The channel is read when the handler runs, not at registration. On other channels than these
    // two, the handler leaves the words untouched.
    const std::string& channel = core::PublicData::getInstance().Loginplatform;
    if (channel == "letv" || channel == "sfonline") words.init(root);
  });
}

}  // namespace model
