#pragma once

// An activity's page: a dialog under a painted title. Its layout has "cover", "rootWin" and what is
// its own. The title and "close_btn" are laid over the upper edge of "rootWin"; they reach 70
// points into it, and the title stands out by 91 less than its height. So a frame of 1290 points
// still fits the lowest screen.
//
//   class FundDialog final : public activities::ActivityDialog {
//    public:
//     FundDialog() : ActivityDialog({"jijin_title"}) { loadUIXml(); }  // title/jijin_title.png

#include <memory>
#include <string>

#include "core/formatting.h"
#include "model/user_info.h"
#include "ui/blocks/picture_file.h"
#include "ui/game_window.h"

namespace activities {

// The record of a running activity, or null. The opening-server list also opens pages whose record
// is only in that list.
std::shared_ptr<model::QVHdlistData> activityRecord(std::int32_t id);

using DateForm = std::string (*)(double moment);
// "2026/01/05 08:00 - 2026/01/12 08:00". Without a record it says that the time is unlimited.
std::string period(double start, double end, DateForm form = core::getDayFromDateHd);
std::string period(const std::shared_ptr<model::QVHdlistData>& activity,
                   DateForm form = core::getDayFromDateHd);

struct Title {
  std::string picture{};  // empty: no title
  double width = 660, height = 281;
};

class ActivityDialog : public ui::GameNewWindow {
 protected:
  explicit ActivityDialog(Title title = {}, std::string closeId = "close_btn");

  void title(Title title);  // replaces the earlier title
  // Paints the layout's panel "scene" with big/<picture>.jpg, below what the panel holds.
  void scene(const std::string& picture);
  // "活动时间：" and "活动内容：", into the texts of these ids.
  void writeCaptions(std::string_view timeId, std::string_view contentId);

 private:
  void addCloseButton(const std::string& id);

  Container titlePlace_;
  display::Image* scene_ = nullptr;
  ui::PictureFile titleFile_, sceneFile_;
};

}  // namespace activities
