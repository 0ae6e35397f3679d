#include <algorithm>
#include <iterator>

#include "actions/steps.h"
#include "core/client_data.h"
#include "core/convert.h"
#include "core/home_events.h"
#include "features/level_up/commands.h"
#include "model/war_skills.h"

namespace level_up {
namespace {

using actions::info;
using Levels = std::vector<std::int32_t>;

bool usesTactics() {
  return std::ranges::any_of(model::WarSkillLibQV::getInstance().list,
                             [](const auto& entry) { return entry.second->place > 0; });
}

// Sent in this order.
struct Tip {
  Levels levels;
  core::ViewEvent<> event;
  std::int32_t model::UserInfo::*flag = nullptr;  // the mark that the window behind the hint reads
  bool (*comesTooLate)() = nullptr;  // at an entry, the hint would then only be in the way

  bool isFor(std::int32_t level) const { return std::ranges::count(levels, level) > 0; }
  void send() const {
    if (flag) info().*flag = 1;
    core::send(event);
  }
};
const Tip TIPS[] = {
    {{5, 10, 15, 20, 25, 30}, core::JINENG_NEW_TIP},
    {{12}, core::SHOW_DAY_GIFT_ICON_12_LEVEL},
    {{11, 20, 35, 45}, core::UPDATE_VIDEO_PLAY_TIP, &model::UserInfo::isvideoHint},
    {{5}, core::SHOW_HINT_BINGFA_BTN, nullptr, usesTactics},
    {{7}, core::XIUXING_NEW_TIP, &model::UserInfo::is7Hint},
    {{11}, core::ZUDUI_NEW_TIP},
};

// The last level that the player was told of, and those with hints that he has skipped since he
// entered. The device keeps them.
struct Told {
  static constexpr const char* NAME = "level_tips";

  std::int32_t level = 0;  // 0: this role is new to the device
  Levels skipped;

  Told() {
    const core::Fields kept(core::ClientData::getInstance().getObject(NAME));
    level = kept.integer("level");
    for (const std::string& each : core::splitToKeep(kept.text("skipped"), ','))
      if (!each.empty()) skipped.push_back(core::toInteger(each));
  }

  void skipTo(std::int32_t next) {
    if (level > 0)
      for (const Tip& tip : TIPS)
        std::ranges::copy_if(tip.levels, std::back_inserter(skipped),
                             [&](std::int32_t each) { return each > level && each < next; });
    level = next;
  }

  void save() const {
    std::string list;
    for (const std::int32_t each : skipped) list += std::to_string(each) + ",";
    core::ClientData::getInstance().setObject(NAME, {{"level", level}, {"skipped", list}});
  }
};

}  // namespace

void sendTips() {
  const std::int32_t level = info().level;
  Told told;
  told.skipTo(level);
  told.save();
  for (const Tip& tip : TIPS)
    if (tip.isFor(level)) tip.send();
}

void sendMissedTips() {
  Told told;
  told.skipTo(info().level + 1);
  told.level = info().level;
  const Levels missed = std::exchange(told.skipped, {});
  told.save();
  for (const Tip& tip : TIPS)
    if (std::ranges::any_of(missed, [&](std::int32_t level) { return tip.isFor(level); }) &&
        !(tip.comesTooLate && tip.comesTooLate()))
      tip.send();
}

}  // namespace level_up
