/*
 * Sets up a player and hand-written tables small enough to reason about in a test. The constructor
 * starts the player's data, begins to record events and toasts, and then feeds the tables through
 * the same document readers that take XML text. `table` and `skill` build that text, and tests can
 * use them and `reply` for data of their own.
 */
#pragma once

#include <gtest/gtest.h>

#include "core/documents.h"
#include "core/events.h"
#include "core/language.h"
#include "documents.h"
#include "model/general.h"
#include "model/levels.h"
#include "model/war_skills.h"
#include "model/wings.h"
#include "session.h"

// A player who has just entered the game, with small tables, and ears for what is shown and told.
struct PlayerFixture : testing::Test, Session {
  Catalogue catalogue;
  model::UseLeveMaxExpLib levels;
  model::WarSkillLibQV skills;
  model::QVWjpersonLib persons;
  model::WingsLib wings;
  // `info` is bound through `me`, so it must stay declared after it: members are initialised in
  // the order of their declaration.
  model::MyGameData& me;
  model::UserInfo& info;

  std::vector<std::string> sent;    // events, but for toasts
  std::vector<std::string> toasts;  // "2 战力 +200"
  // Declared last, so it is destroyed before the `toasts` that its handler writes to.
  platform::Subscription listening;

  // The comma makes `initGameData` run before `getMe` is asked for the player that both references
  // then point into.
  PlayerFixture() : me((root.initGameData(), root.getMe())), info(me.info) {
    readDocument(*core::builtInDocument("Game_langxml"), core::Language::init);
    // The watcher hears toasts as well. They are left out here because the listener below keeps
    // them with their colour and words.
    events.watch = [this](std::string_view type) {
      if (type != core::TOP_TIP_ALERT.type) sent.emplace_back(type);
    };
    listening = events.addEventListener(core::TOP_TIP_ALERT, [this](const core::Toast& toast) {
      toasts.push_back(std::to_string(int(toast.colortype)) + " " + toast.info_msg);
    });
    // Level 7 gets 700, for example, and there is no entry above 60.
    for (int level = 1; level <= 60; ++level) levels.setItem(level, {level, level * 100.0});

    // 101100 leads on to 101101, which has a row; the 101102 that follows it has none, so a test
    // can also meet the end of the table.
    readDocument(table({{"101100", skill("0", "0", "100", "101101", "0,0,0,0", "1,2")},
                        {"101101", skill("21100", "1", "100", "101102", "5,0,3,0", "")},
                        {"110100", skill("0", "0", "50", "110101", "", "9")},
                        {"110109", skill("0", "9", "50", "110110", "", "")}}),
                 [&](auto document) { skills.setData(document); });
    readDocument(table({{"1", {"110100", "攻击提高"}}, {"2", {"101100", "防御提高"}}}),
                 [&](auto document) { skills.setCompData(document); });
    readDocument(R"(<main><values>
                      <value id="12011" name="赵云" skill="23,10,5,52,33"/><value id="22011"/>
                    </values></main>)",
                 [&](auto document) { persons.setData(document); });
    readDocument(table({{"1", {"", "1001", "1", "1,5,2,6,3,7,4,8"}}, {"2", {"", "1001", "1", ""}}}),
                 [&](auto document) { wings.setWingsData(document); });
  }

  using Rows = std::vector<std::pair<std::string, std::vector<std::string>>>;
  // All keys come first and all inner dicts after them, so the nth key belongs to the nth dict.
  // Strings go in unescaped and must not hold "<" or "&".
  static std::string table(const Rows& rows) {
    std::string keys, dicts;
    for (const auto& [key, strings] : rows) {
      keys += "<key>" + key + "</key>";
      dicts += "<dict>";
      for (const std::string& each : strings) dicts += "<string>" + each + "</string>";
      dicts += "</dict>";
    }
    return "<plist><dict>" + keys + dicts + "</dict></plist>";
  }

  static std::vector<std::string> skill(const std::string& book, const std::string& level,
                                        const std::string& proficiency, const std::string& next,
                                        const std::string& asked, const std::string& together) {
    // A row has 24 columns, "0" where nothing is given. Column 17 is made from the level: "1"
    // gives "火攻LV.1".
    std::vector<std::string> row(24, "0");
    row[0] = book, row[1] = level, row[9] = proficiency, row[14] = next;
    row[17] = "火攻LV." + level, row[18] = together, row[20] = asked;
    return row;
  }

  static core::Fields reply(std::string_view json) {
    return core::Fields(platform::Json::parse(json));
  }
};
