/*
 * Shows activities that have nothing but a title, a painted scene, a time and a text. The window
 * table hands the opening data to `setData`, which looks up the record of the activity and fills
 * the layout from it. A record may be null, so both pages put an empty text in its place. The page
 * that asks for a rating also cuts an address out of the text and keeps it for the button.
 */
#include "core/entry_events.h"
#include "core/language.h"
#include "features/activities/shared/activity_dialog.h"
#include "frame/window_table.h"
#include "ui/blocks/rules_text.h"

namespace activities {
namespace {

using core::Language;

// A page that only announces an activity.
class TextPage : public ActivityDialog {
 protected:
  void showText(const std::string& dis) {
    text_.show({ui::written(core::changeHtmlText(dis), 36)});
  }

  void onInitUIComplete() override {
    writeCaptions("huodong_static_1", "huodong_static_2");
    setTexts({{"time_num_text", "hd_buxianzhi"},
              {"textarea_36", "hd_tishi"},
              {"textarea_37", "hd_jieshiquan"}});
  }

 private:
  ui::RulesText text_{*this, "info_bg2", {.edge = 0, .margin = 5.5}};
};

struct Announced {
  std::int32_t activity;
  Title title;
  const char* scene;
};
const Announced ANNOUNCED[] = {
    {1010, {"zhekkou_title"}, "activity_discount"},
    {1011, {"xianshi_fanli_title"}, "activity_refund"},
    {1016, {"Atitle_tianjiang", 682, 273}, "activity_windfall"},
    {1017, {"Atitle_leijichongzhi", 682, 273}, "activity_hoard"},
    {1020, {"Atitle_xianshihuodong", 682, 273}, "activity_feast"},
};

class QVHdZhekouWin final : public TextPage {
 public:
  QVHdZhekouWin() { loadUIXml(); }

  void setData(std::int32_t type) {  // counts the announced activities from 1
    // Any other number leaves the window as it was. The signed size from std::ssize keeps the
    // comparison free of a signed and unsigned mix.
    if (type < 1 || type > std::ssize(ANNOUNCED)) return;
    const Announced& page = ANNOUNCED[type - 1];
    const auto activity = activityRecord(page.activity);
    title(page.title);
    scene(page.scene);
    write("time_num_text", period(activity));
    showText(activity ? activity->dis : "");
  }
};

// Asks for a rating. Its activity's text may end in "|" and the address where that is given.
class QVHdHaopingWin final : public TextPage {
 public:
  QVHdHaopingWin() {
    loadUIXml();
    title({"Atitle_wuxing", 693, 281});
    scene("activity_rating");
    ui("left_box")->setTouchable(false);
    ui("right_box")->setTouchable(false);
    onTap("chongzhi_button", [this] { rate(); });
  }

  void setData() {
    const auto activity = activityRecord(1014);
    const std::vector<std::string> parts = core::splitToKeep(activity ? activity->dis : "", '|');
    address_ = parts.size() > 1 && parts[1] != "0" ? parts[1] : "";
    // With "text|0" there is no address and the button only closes the page. With "text|address"
    // the address is kept and the button offers the rating. Three or more parts keep the rating's
    // label even if the second part is "0".
    const bool onlyCloses = address_.empty() && parts.size() <= 2;
    write("time_num_text", Language::getstr(activity ? "qv_ac_954" : "hd_buxianzhi"));
    write("chongzhi_button", Language::getstr(onlyCloses ? "qv_ac_138" : "hd_pinglun"));
    showText(parts[0]);
  }

 private:
  void rate() {
    // Without an address a tap just closes the page.
    if (!address_.empty()) core::send(core::OPEN_IN_BROWSER, address_);
    hide();
  }

  std::string address_;
};

using namespace frame::steps;
const frame::Windows textPageRows{[](frame::WindowTable& table) {
  table.reuse<QVHdZhekouWin>("qvhdzhekouwin").once(add).then(name, setData);
  table.reuse<QVHdHaopingWin>("qvhdhaopingwin").once(add).then(name, setData, show);
}};

}  // namespace
}  // namespace activities
