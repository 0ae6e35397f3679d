#pragma once

#include "support/command_fixture.h"
#include "support/window_names.h"

// One dialog at a time, as a player reads and taps it. All windows but the alert and those that the
// test names are stand-ins.
struct DialogFixture : CommandFixture {
  model::UserInfo& info = me.info;
  std::vector<core::WindowRequest> opened;

  explicit DialogFixture(std::vector<std::string> tested) {
    tested.emplace_back("alert");
    StandIn::fillAllBut(table, tested, StandIn::Opening::AtOnce);
    info.headUrl = "1";
    enter();
    sent();
  }

  static net::Reply reply(std::string_view json) { return net::Reply(platform::Json::parse(json)); }

  // What these texts say, with a blank after each.
  std::string texts(std::initializer_list<std::string_view> ids) {
    std::string all;
    for (const std::string_view id : ids) all += named<display::Text>(stage, id).text() + " ";
    return all;
  }
  void tapOn(std::string_view id) { tap(named(stage, id)); }

  // The events of `sent` that are among the wanted ones.
  std::string sentOf(std::initializer_list<std::string_view> wanted) {
    std::string kept;
    for (const std::string& type : core::splitToKeep(sent(), ' '))
      if (std::ranges::count(wanted, type)) kept += type + " ";
    return kept;
  }

 private:
  const platform::Subscription noting_ = bus.addEventListener(
      core::OPEN_WINDOW, [this](const auto& request) { opened.push_back(request); });
};
