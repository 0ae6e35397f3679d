#pragma once

#include "core/home_events.h"
#include "support/command_fixture.h"
#include "support/window_names.h"
#include "ui/blocks/marks.h"

// A player of level 12 at home. The windows that he opens are stand-ins, and their names are noted.
struct HomeFixture : CommandFixture {
  model::UserInfo& info = me.info;

  HomeFixture() {
    StandIn::fillAllBut(table, {"mainwin", "alert", "qvleveupwin", "levelupwin"},
                        StandIn::Opening::AtOnce);
    info.level = 12;
    info.zhenying = 1;
    info.headUrl = "1";
    info.daysign = 1;
    info.getgiftlevel = "5,10";
  }

  void comeHome() {
    enter();
    core::openPage("mainwin");
    filesCome();
    sent();
    opened_.clear();
  }

  // The windows, commands and toasts that a tap on this button brings. Afterwards he is at home
  // again.
  std::string tapping(std::string_view name) {
    forgetCommands();
    tap(named(stage, name));
    const std::string all = std::exchange(opened_, "") + commands() + toasts();
    dialogs().closeWhere([](const auto&) { return true; });
    core::openPage("mainwin");
    core::send(core::HIDE_BUSY);
    opened_.clear();
    return all;
  }

  std::string text(std::string_view name) { return named<display::Text>(stage, name).text(); }

  // The words of the badges on a button, and "." for a dot.
  std::string marksOn(std::string_view button) {
    std::string marks;
    for (display::DisplayObject* child : named<display::Container>(stage, button).children()) {
      const auto* mark = dynamic_cast<ui::Mark*>(child);
      if (!mark || !mark->shown()) continue;
      const auto* badge = dynamic_cast<display::Container*>(mark->children().front());
      marks += badge ? dynamic_cast<display::Text&>(*badge->children().back()).text() : ".";
    }
    return marks;
  }

 private:
  void note(const core::WindowRequest& request) {
    const auto data = frame::looseData(request.data);
    opened_ += request.windowName + (data ? platform::writeJson(*data) : "") + " ";
  }
  std::string opened_;
  const platform::Subscription noting_[2] = {
      bus.addEventListener(core::OPEN_WINDOW, [this](const auto& request) { note(request); }),
      bus.addEventListener(core::OPEN_MAINWINDOW, [this](const auto& request) { note(request); })};
};
