#pragma once

#include "core/language.h"
#include "support/dialog_fixture.h"

// The page and its dialogs, without a server.
struct CultivationFixture : DialogFixture {
  CultivationFixture()
      : DialogFixture({"qvbingfawin", "qvbingfaleveupwin", "qvbingfaleanwin", "qvzhenqiwin",
                       "qvjingmaijinwin", "qvcuilian", "guantongbamaiAlert", "danyaoAlert",
                       "danyaozizhiAlert", "danyaozizhixiaoguoAlert", "danyaoduibiAlert"}) {}

  static model::WarSkillLibQV::Skill skill(int id) {
    return model::WarSkillLibQV::getInstance().getById(id);
  }

  // Its server id is its id in the table plus one million.
  static model::WarSkillLibQV::Skill learn(int id, int place = 0) {
    skill(id)->SeverId = 1'000'000 + id;
    skill(id)->place = place;
    skill(id / 100 * 100)->curId = id;
    return skill(id);
  }

  model::PackItemLibQV::Row stack(int item, int count) {
    me.buySetPack(item, count);
    return *std::ranges::find(me.packlib_new.list, item, &model::PackItemDataQV::itemid);
  }

  void openThePage() {
    core::openPage("qvbingfawin");
    filesCome();
  }

  bool shows(std::string_view id) { return shownAs(stage, id) != nullptr; }
  static std::string toast(std::string_view key) {
    return "8 " + core::Language::getstr(key) + "|";
  }

  // What a tap on this button brings about: a toast, or a command.
  std::string outcomeOf(std::string_view button) {
    toasts();
    forgetCommands();
    tapOn(button);
    return toasts() + commands();
  }
};
