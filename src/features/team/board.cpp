/*
 * Shows the messages that team members leave for each other and lets the player write his own. The
 * board asks for them with team_showly, and the reply comes back as TEAM_LIUYAN_LIST, whose rows
 * are matched by "sid" to the members in the team store. The button for a new message opens the
 * writing dialog and closes the board; that dialog sends the text through team_liuyan.
 */
#include <algorithm>
#include <array>

#include "core/events.h"
#include "core/language.h"
#include "features/team/commands.h"
#include "features/team/member_row.h"
#include "frame/window_table.h"
#include "model/team.h"
#include "ui/blocks/prompt_field.h"
#include "ui/blocks/titled_dialog.h"

namespace team {
namespace {

// The message board: a slip for each member who has left a message.
class Qvzuiduiliuyan final : public ui::TitledDialog {
 public:
  Qvzuiduiliuyan() : TitledDialog("Atitle_liuyanban") { loadUIXml(); }

 private:
  // Slips count from 0 in the code and from 1 in the layout: slip 0 of "face_" is "face_1".
  static std::string ofSlip(const char* id, std::size_t slip) {
    return id + std::to_string(slip + 1);
  }

  void onInitUIComplete() override {
    setTexts({{"btn_gengxinliuyan", "zd_gengxinliuyan"}, {"liuyan_static_text", "zd_liuyanzishu"}});
    for (const char* label : {"textarea_304", "textarea_305", "textarea_306"})
      write(label, core::Language::getstr("zd_liuyan") + ":");
    for (std::size_t slip = 0; slip < faces_.size(); ++slip) {
      faces_[slip] = &ui::addFace(*this, ofSlip("face_", slip));
      // Slips stay hidden until refresh finds a message for them, so a board without a reply shows
      // none.
      ui(ofSlip("panel_", slip))->setVisible(false);
    }
    onTap("btn_gengxinliuyan", [this] {
      core::openWindow("zuiduiliuyanAlert");
      hide();
    });
    // The listener must stand before team_showly asks below, or the event could pass unheard.
    addListener(TEAM_LIUYAN_LIST, [this](const Rows& messages) { refresh(messages); });

    const Rows& members = model::TeamLibQV::getInstance().list1;
    // front() of an empty vector is undefined, so without members the request goes out with 0.
    team_showly(members.empty() ? 0 : members.front().integer("zid"));
  }

  void refresh(const Rows& messages) {
    const Rows& members = model::TeamLibQV::getInstance().list1;
    // A team of two touches slips 1 and 2 and leaves the third hidden; members beyond the third
    // get no slip.
    for (std::size_t slip = 0; slip < std::min(members.size(), faces_.size()); ++slip) {
      const core::Fields& member = members[slip];
      // Slips follow the order of the members, not that of the messages. Of two messages with the
      // same sid the first is shown, and one from a sid outside list1 is left out.
      const auto message = std::ranges::find(
          messages, member.real("sid"), [](const core::Fields& row) { return row.real("sid"); });
      ui(ofSlip("panel_", slip))->setVisible(message != messages.end());
      // `message` is read below, so a member without one must stop here, after his slip has been
      // hidden.
      if (message == messages.end()) continue;
      faces_[slip]->show(faceOf(member));
      write(ofSlip("text_level", slip),
            "Lv." + member.text("level") + " " + member.text("username"));
      write(ofSlip("text_liuyan", slip), message->text("msg"));
    }
  }

  std::array<ui::FaceButton*, 3> faces_{};
};

// Writes the player's own message.
class QvzuiduiliuyanAlert final : public ui::FormDialog {
 public:
  QvzuiduiliuyanAlert() : FormDialog("Atitle_zuduiliuyan") { loadUIXml(); }

 private:
  void onInitUIComplete() override {
    setTexts({{"btn_baochun", "zd_baocun"}});
    onTap("btn_baochun", [this] { save(); });
  }

  void save() {
    // The second need turns down a text of nothing but spaces. If a need fails, the dialog stays
    // open and nothing is sent.
    if (!ui::met({message_.filled(), ui::need(!core::isWhitespace(message_.text()), "qv_ac_726")}))
      return;
    // Closing doesn't wait for the reply; the toast comes from team_liuyan's own step.
    team_liuyan(message_.text());
    hide();
  }

  ui::PromptField message_{
      *this,
      "text_liuyan",
      {.promptKey = "qv_ac_727", .maxnum = 30, .type = "zuduiliuyan", .beginsEmpty = true}};
};

class QvzuiduiliuyannullAlert final : public ui::TitledDialog {
 public:
  QvzuiduiliuyannullAlert() : TitledDialog("qv_ac_140") { loadUIXml(); }

 private:
  void onInitUIComplete() override {
    setTexts({{"textarea_344", "zd_bunengweikong"}, {"btn_queren", "text_ok"}});
    onTap("btn_queren", [this] { hide(); });
  }
};

using namespace frame::steps;
const frame::Windows boardRows{[](frame::WindowTable& table) {
  table.recreate<Qvzuiduiliuyan>("liuyanban").then(add, name, show);
  table.recreate<QvzuiduiliuyanAlert>("zuiduiliuyanAlert").then(add, name, show);
  table.recreate<QvzuiduiliuyannullAlert>("zuiduiliuyannullAlert").then(add, name, show);
}};

}  // namespace
}  // namespace team
