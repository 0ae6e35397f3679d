#include "model/town/tables.h"

#include "model/town/characters.h"
#include "model/town/illnesses.h"
#include "model/town/pets.h"
#include "model/town/training.h"

namespace model {

void registerTownTables(Tables& tables) {
  tables.add<OlderItemLib>();
  tables.add<CharDataLib>();
  tables.add<IllnessLib>();
  tables.add<XunlianLib>();
  tables.add<PetDataLib>();
}

}  // namespace model
