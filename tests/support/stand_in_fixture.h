#pragma once

#include "support/layers_fixture.h"
#include "support/small_atlas.h"
#include "support/window_names.h"

// The layers with a stand-in under every name. The rows' atlases are stand-ins too, and are missing
// until a test provides them, whatever the game's own art holds.
struct StandInFixture : LayersFixture {
  StandInFixture() {
    table = {};
    StandIn::fill(table);
    for (auto* rows : {&table.dialogs, &table.pages})
      for (auto& [name, row] : *rows)
        if (!row.atlas.empty()) row.atlas = standIn(row.atlas);
    enter();
  }
  ~StandInFixture() override { StandIn::built = nullptr; }

  void provide(const std::string& atlas) {
    writeAtlas(storage.path, standIn(atlas), {"in_" + atlas});
  }
  bool loaded(const std::string& atlas) const {
    return bool(art.getTexture(standIn(atlas), "in_" + atlas));
  }

 private:
  static std::string standIn(const std::string& atlas) { return "stand_in_" + atlas; }
};
