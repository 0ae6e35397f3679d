/*
 * Shows the player's record on two pages, one visible at a time. The window builds both sheets,
 * subscribes to changes, then calls the same handlers once itself, so the first display and later
 * updates share one path. Level, name and zhanli are written only while the window is built; the
 * figures and the emblem follow their events.
 */
#include "actions/steps.h"
#include "features/role/commands.h"
#include "features/role/record_sheet.h"
#include "frame/window_table.h"
#include "ui/blocks/titled_dialog.h"
#include "ui/widgets/pictures.h"

namespace role {
namespace {

using actions::info;

// The role's service record: all its figures, on two pages of a scroll.
class QvRoledatawin final : public ui::TitledDialog {
 public:
  QvRoledatawin() : TitledDialog("Atitle_moreshuxi") { loadUIXml(); }

 private:
  void onInitUIComplete() override {
    setTexts({{"btn_shuoming", "role_shuoming"},
              {"change1", "role_next_page"},
              {"change2", "role_previous_page"}});
    // Both sheets must exist before onUpdateMeAttribute runs, since it uses the two pointers
    // without a test.
    first_ = &addSheet("sheet1");
    first_->addBasicAttributes();
    first_->addGroups(FIRST_PAGE);
    second_ = &addSheet("sheet2");
    second_->addGroups(SECOND_PAGE);

    onTap("change1", [this] { turnTo(2); });
    onTap("change2", [this] { turnTo(1); });
    onTap("btn_shuoming", [] { core::openWindow("roleshuoming"); });
    addListener(model::UPDATE_ME_ATTRIBUTE, [this] { onUpdateMeAttribute(); });
    addListener(UPDATE_ZHENYING_INFO, [this] { onUpdateZhenyingInfoFn(); });

    write("level_text", "lv" + std::to_string(info().level));
    write("name_text", info().myName);
    write("zhanli_text", std::to_string(info().zhanli));
    onUpdateZhenyingInfoFn();
    onUpdateMeAttribute();
    turnTo(1);
  }

  RecordSheet& addSheet(std::string_view panelId) {
    ui::BrelPanel& panel = *ui<ui::BrelPanel>(panelId);
    return panel.add<RecordSheet>(panel.area().width);
  }

  void onUpdateMeAttribute() {
    // The hidden page is filled too, so turnTo only has to switch visibility.
    first_->fill(info());
    second_->fill(info());
  }

  void onUpdateZhenyingInfoFn() {
    constexpr const char* EMBLEMS[] = {"wei1", "shu1", "wu1"};
    const std::int32_t nation = info().zhenying;
    // Nations count from 1 and the array from 0: 3 picks EMBLEMS[2], while 0 or 4 hides the
    // emblem.
    const bool known = nation >= 1 && nation <= std::ssize(EMBLEMS);
    if (known) ui<display::Image>("emblem")->setTexture(ui::picture(EMBLEMS[nation - 1]));
    ui("emblem")->setVisible(known);
  }

  void turnTo(int page) {
    ui("page1")->setVisible(page == 1);
    ui("page2")->setVisible(page == 2);
  }

  RecordSheet *first_ = nullptr, *second_ = nullptr;
};

using namespace frame::steps;
const frame::Windows roleDataRows{[](frame::WindowTable& table) {
  table.reuse<QvRoledatawin>("roleinfo").once(add).then(name, show);
}};

}  // namespace
}  // namespace role
