#pragma once

#include "support/layers_fixture.h"
#include "support/small_atlas.h"
#include "support/window_names.h"

// The layers with a stand-in under every name.
struct StandInFixture : LayersFixture {
  StandInFixture() {
    table = {};
    StandIn::fill(table);
    enter();
  }
  ~StandInFixture() override { StandIn::built = nullptr; }

  void provide(const std::string& atlas) { writeAtlas(storage.path, atlas, {"in_" + atlas}); }
  bool loaded(const std::string& atlas) const { return bool(art.getTexture(atlas, "in_" + atlas)); }
};
