#pragma once

#include <gtest/gtest.h>

#include "core/documents.h"
#include "core/language.h"
#include "documents.h"
#include "model/town/tables.h"
#include "session.h"

// The records and tables of the older town, without anything in them.
struct TownFixture : testing::Test, Session {
  Catalogue catalogue;
  model::Tables tables;
  model::MyGameData& me;

  TownFixture() : me((root.initGameData(), root.getMe())) {
    registerTownTables(tables);
    readDocument(*core::builtInDocument("Game_langxml"), core::Language::init);
  }

  static core::Fields fields(std::string_view json) {
    return core::Fields(platform::Json::parse(json));
  }
};
