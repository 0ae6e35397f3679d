/*
 * Fills two windows with lists of activities, both with the same row and the same base. A window
 * asks for its list when it is built, and the reply makes `refresh` turn the activities into
 * `Listed` records with the page that their button opens. Only the first window has red dots,
 * which follow from the player's shared `info()`, and it drops them again when
 * `UPDATE_QIANDAO_TIP` comes.
 */
#include <algorithm>

#include "actions/commands.h"
#include "actions/steps.h"
#include "core/home_events.h"
#include "features/activities/commands.h"
#include "features/activities/shared/activity_dialog.h"
#include "features/activities/shared/pages.h"
#include "frame/window_table.h"
#include "ui/blocks/hidden_until.h"
#include "ui/blocks/marks.h"
#include "ui/blocks/row_list.h"
#include "ui/item_window.h"

namespace activities {
namespace {

using actions::info;

// An activity as its row shows it.
struct Listed {
  std::shared_ptr<const model::QVHdlistData> activity;
  const Page* page;  // null: its button opens nothing
  bool rich;         // has the second title strip
  bool dotted = false;
};

bool isAmong(std::int32_t id, std::initializer_list<std::int32_t> ids) {
  return std::ranges::count(ids, id) > 0;
}

// The tiers 101, 102 and 104 don't count as a first recharge.
bool hasRecharged() {
  if (info().payindex.empty()) return false;
  return std::ranges::any_of(core::split(info().payindex, ','), [](std::string_view tier) {
    return !isAmong(core::toInteger(tier), {101, 102, 104});
  });
}

// Decides about the red dot. An activity without a case here never gets one, so a new kind of
// waiting reward needs its own case.
bool somethingWaitsIn(std::int32_t activity) {
  switch (activity) {
    case 1002:
      return info().isslc == 1;
    case 1005:
      return info().ishyzp == 1;
    case 1021:
      return !info().isPayGetItem.empty();
    default:
      return false;
  }
}

// The row of both lists.
class QVHuodongitem final : public ui::GameItemWindow {
 public:
  QVHuodongitem() { loadUIXml(); }

  // The tap handler is set once and reads `page_` when the button is tapped, so a row that gets
  // other data opens the new page. An activity without a page gets the icon "activity_unknown".
  // `dot_` must have been made by `onInitUIComplete` before.
  void setData(const Listed& listed) {
    page_ = listed.page;
    write("title_text", listed.activity->name);
    write("info_text", listed.activity->titledis);
    ui("item_bg_image")->setVisible(!listed.rich);
    ui("item_bg_image1")->setVisible(listed.rich);
    ui<ui::brelImage>("icon")->setTexture(ui::picture(page_ ? page_->icon : "activity_unknown"));
    dot_->show(listed.dotted);
  }

 private:
  void onInitUIComplete() override {
    dot_ = &ui<ui::BrelNewButton>("chakan_btn")->add<ui::RedDot>();
    onTap("chakan_btn", [this] {
      if (page_) page_->open();
    });
  }

  // Both start values are set before the constructor's body loads the window, so they can't
  // overwrite the `dot_` made during loading.
  const Page* page_ = nullptr;
  ui::RedDot* dot_ = nullptr;
};

class ActivityList : public ActivityDialog {
 protected:
  // While this body runs, the object is not yet the derived window, and an `onInitUIComplete`
  // there would not be reached. So the two windows set up their listeners and requests in their
  // own constructors.
  ActivityList(std::string title, const std::string& picture) : ActivityDialog({std::move(title)}) {
    loadUIXml();
    scene(picture);
  }

  ui::RowList<QVHuodongitem, Listed> list_{*this, "item_list_bg", "hd_wuhuodong"};
};

class QVHoudongWin final : public ActivityList {
 public:
  QVHoudongWin() : ActivityList("huodong_title", "activity_fair") {
    addListener(core::UPDATE_QIANDAO_TIP, [this] { removeSpentDots(); });
    ui::hiddenUntil(*this, actions::UI_HD_INFO_MAIN, [this](const net::Reply&) { refresh(); },
                    {.ask = actions::ui_hd_info, .givesUp = true});
  }

 private:
  void refresh() {
    constexpr std::int32_t FIRST_RECHARGE = 1001;
    std::vector<Listed> rows;
    for (const auto& activity : info().hd_info_list) {
      const std::int32_t id = activity->numberID;
      // The offer for a first recharge is left out once the player has made one.
      if (id == FIRST_RECHARGE && hasRecharged()) continue;
      rows.push_back(
          {activity, pageOf(id), isAmong(id, {1003, 1008, 1009, 1021}), somethingWaitsIn(id)});
    }
    list_.show(std::move(rows));
  }

  // Works on a copy of the shown records and can only take dots away. Something that has begun to
  // wait since then gets its dot with the next `refresh`.
  void removeSpentDots() {
    std::vector<Listed> rows = list_.records();
    for (Listed& row : rows) row.dotted = row.dotted && somethingWaitsIn(row.activity->numberID);
    list_.show(std::move(rows));
  }
};

// The activities of a server that has just opened.
class QVHuodongKaifuWin final : public ActivityList {
 public:
  QVHuodongKaifuWin() : ActivityList("huodong_kaifu_title", "activity_opening") {
    ui::hiddenUntil(*this, UI_HD_KF_INFO, [this](const net::Reply& reply) { refresh(reply); },
                    {.ask = ui_hd_kf_info, .givesUp = true});
  }

 private:
  void refresh(const net::Reply& reply) {
    info().hd_info_kf_list = actions::readActivities(reply);
    std::vector<Listed> rows;
    for (const auto& activity : info().hd_info_kf_list) {
      const std::int32_t id = activity->numberID;
      // Pages come from a lookup of their own, since the same id may mean another activity here
      // than in the first list. `dotted` keeps its default, false.
      rows.push_back({activity, openingServerPageOf(id), isAmong(id, {1003, 1004, 1005})});
    }
    list_.show(std::move(rows));
  }
};

using namespace frame::steps;
const frame::Windows listRows{[](frame::WindowTable& table) {
  table.reuse<QVHoudongWin>("qvhuodongwin").once(add).then(name);
  table.reuse<QVHuodongKaifuWin>("qvhuodongkaifuwin").once(add).then(name);
}};

}  // namespace
}  // namespace activities
