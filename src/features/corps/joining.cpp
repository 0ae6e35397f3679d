// The dialogs by which a corps is founded and gains its members.

#include "actions/steps.h"
#include "core/formatting.h"
#include "core/language.h"
#include "features/corps/commands.h"
#include "features/friends/commands.h"
#include "features/friends/shared/fetched_list.h"
#include "frame/window_table.h"
#include "ui/blocks/face_button.h"
#include "ui/blocks/prompt_field.h"
#include "ui/blocks/row_list.h"
#include "ui/blocks/titled_dialog.h"
#include "ui/item_window.h"

namespace corps {
namespace {

using core::Language;

// The dialog stays open after the request and closes when CORPS_CREATED comes, so after a refusal
// the player can try another name.
class QVzzchuangjianzhandui final : public ui::TitledDialog {
 public:
  QVzzchuangjianzhandui() : TitledDialog("Atitle_chuangjianzd") { loadUIXml(); }

 private:
  void onInitUIComplete() override {
    setTexts({{"cost_text", "qv_zz_ywtcjzd_cost"},
              {"btn_queding", "qv_queding"},
              {"btn_quxiao", "qv_quxiao"}});
    onTap("btn_queding", [this] { create(); });
    onTap("btn_quxiao", [this] { hide(); });
    addListener(CORPS_CREATED, [this] { hide(); });
  }

  void create() {
    constexpr double PRICE = 800;
    constexpr std::uint32_t SHORTEST = 4, LONGEST = 12;
    // Gold is checked before the name, so a player who lacks it hears of that alone. This check
    // spends nothing: the reply to the request does.
    if (!ui::met({ui::gold(PRICE, "qv_zz_ywtcjzd_notenough")})) return;
    const std::uint32_t length = core::getTextCount(name_.text());
    // Both limits are allowed: a count of 4 or 12 is sent, 3 is told to be too short and 13 too
    // long. The return leaves before the warning below.
    if (length >= SHORTEST && length <= LONGEST) return ZZ_s_corps_cre(name_.text());
    core::alertWindowTitle(
        Language::getstr("qv_zz_ywtcjzd_reminder"),
        Language::getstr(length > LONGEST ? "qv_zz_ywtcjzd_maximum" : "text_shurutaiduan"));
  }

  ui::PromptField name_{*this,
                        "name_text",
                        {.promptKey = "qv_zz_ywtcjzd_inputname", .maxnum = 8, .beginsEmpty = true}};
};

// A letter as its row shows it. The text and the answered mark stand apart from the entry because
// a reply to an answer changes them.
struct Letter {
  core::Fields entry;
  bool invitation = false;  // false for an application
  bool answered = false;
  std::string msg;
};

class Qvyanwutangshouyaoitem final : public ui::GameItemWindow {
 public:
  Qvyanwutangshouyaoitem() { loadUIXml(); }

  void setData(const Letter& letter) {
    letter_ = letter;
    write("date_text", core::getDayFromDateZZ(letter.entry.real("sendt")));
    write("msg_text", letter.msg);
    for (const char* id : {"btn_agree", "btn_refuse"}) ui(id)->setVisible(!letter.answered);
    // The profile can be seen while an application is open; an invitation never offers it.
    ui("btn_see")->setVisible(!letter.answered && !letter.invitation);
  }

 private:
  void onInitUIComplete() override {
    setTexts({{"btn_see", "qv_zz_ywtsyitem_see"},
              {"btn_agree", "qv_zz_ywtsyitem_agree"},
              {"btn_refuse", "qv_zz_ywtsyitem_refuse"}});
    onTap("btn_see", [this] { friends::friend_playerinfo(letter_.entry.text("sid")); });
    onTap("btn_agree", [this] { answer(AGREE); });
    onTap("btn_refuse", [this] { answer(REFUSE); });
  }

  // An invitation needs the corps's id besides its own, while an application is named by its own
  // id alone. The letter isn't marked here: the window does that when the reply's event comes.
  void answer(Answer t) const {
    if (letter_.invitation)
      onZZs_corps_invis(letter_.entry.text("id"), letter_.entry.text("cid"), t);
    else
      ZZ_s_corps_aly_pro(letter_.entry.text("id"), t);
  }

  Letter letter_;
};

// The invitations that the player has received, or the applications to his corps.
class QVzzshouyaoxinxiwin final : public ui::TitledDialog {
 public:
  QVzzshouyaoxinxiwin() : TitledDialog("Atitle_shouyxinxi") { loadUIXml(); }

  void setData(const Letters& given) {
    const bool invitations = given.typa == "shouyao";
    title(Language::getstr(invitations ? "Atitle_shouyxinxi" : "Atitle_shenqiangxinxi"));
    std::vector<Letter> letters;
    for (const core::Fields& entry : given.list)
      letters.push_back({entry, invitations, entry.integer("astatus") != 0, entry.text("msg")});
    list_.show(std::move(letters));
  }

 private:
  void onInitUIComplete() override {
    addListener(CORPS_INVITATION_ANSWERED, [this](const net::Reply& reply, const std::string& id) {
      // Agreeing gives the player a corps, so the window closes with the other invitations; a
      // refusal just marks its own letter.
      if (reply.integer("t") == AGREE)
        hide();
      else
        markAnswered(id, reply);
    });
    addListener(CORPS_DECIDED, [this](const net::Reply& reply, const std::string& id) {
      // A kick is told by the same event, but it answers no letter, so it must not reach the check
      // for a full corps.
      if (id.empty()) return;
      // Here "lst" is compared as a number of members: with 2 the letter is marked, with 3 the
      // player is told that the corps is full and the letter keeps its buttons.
      if (ui::met({ui::need(reply.integer("lst") < MOST_MEMBERS, "qv_zz_ywtsyitem_full")}))
        markAnswered(id, reply);
    });
  }

  // Changes a copy of the records and then shows the whole list again, since the rows hold copies
  // of their own that would otherwise stay as they were. An id that isn't in the list changes no
  // letter.
  void markAnswered(const std::string& id, const net::Reply& reply) {
    std::vector<Letter> letters = list_.records();
    for (Letter& letter : letters) {
      if (letter.entry.text("id") != id) continue;
      letter.answered = true;
      actions::take(reply, "msg", letter.msg);
    }
    list_.show(std::move(letters));
  }

  ui::RowList<Qvyanwutangshouyaoitem, Letter> list_{*this, "container", "corps_no_letters"};
};

class IconQVZZfriendYqitem final : public ui::GameItemWindow {
 public:
  IconQVZZfriendYqitem() { loadUIXml(); }

  void setData(const model::FriendData& record) {
    constexpr display::Rgb ONLINE = 0x23701A, OFFLINE = 0x000000;
    // The handlers of the face and the button are set up earlier and read this copy when tapped.
    friend_ = record;
    face_->show({.sid = record.id, .face = core::toInteger(record.faceurl), .level = record.level});
    write("name_text", record.username);
    write("power_text", core::toText(record.zhanli));
    ui::showVipBadge(*ui<display::Image>("vip"), record.vip);
    setTexts({{"online_text", record.online == 1 ? "qv_ac_805" : "qv_ac_806"}});
    ui<ui::BrelNewText>("online_text")->inColor(record.online == 1 ? ONLINE : OFFLINE);
  }

 private:
  void onInitUIComplete() override {
    // The id that the face hands over isn't used, because the window opened here takes the whole
    // record.
    face_ = &ui::addFace(*this, "face",
                         [this](const std::string&) { core::openWindow("friendinfo", friend_); });
    setTexts({{"btn_invite", "qv_ac_829"}});
    onTap("btn_invite", [this] { ZZ_s_corps_invfriend(friend_.id); });
  }

  model::FriendData friend_;
  ui::FaceButton* face_ = nullptr;
};

// The friends come from the shared FriendLibQV, not from a reply: FRIEND_INIT_LIST is the sign to
// read them from there. The count is written again when the headcount changes, without filling the
// list anew.
class QVZZfriendYQWinEx final : public ui::TitledDialog {
 public:
  QVZZfriendYQWinEx() : TitledDialog("Atitle_fride") { loadUIXml(); }

 private:
  void onInitUIComplete() override {
    setTexts({{"note_text", "qv_zz_ywtcjzd_invitation"}});
    addListener(core::HEADCOUNT_CHANGED, [this] { writeCount(); });
    addListener(friends::FRIEND_INIT_LIST, [this] {
      list_.show(model::FriendLibQV::getInstance().getItemArray());
      writeCount();
    });
    // The listeners above must stand before the friends are fetched, or the list could arrive
    // unheard.
    friends::fetchFor(*this, list_, "corps_no_friends");
  }

  void writeCount() {
    // With 12 friends and room for 50 this reads "12/50".
    write("count_text", std::to_string(model::FriendLibQV::getInstance().getTotal()) + "/" +
                            core::toText(actions::info().friend_max));
  }

  ui::RowList<IconQVZZfriendYqitem, model::FriendData> list_{*this, "container"};
};

using namespace frame::steps;
const frame::Windows joiningRows{[](frame::WindowTable& table) {
  table.recreate<QVzzchuangjianzhandui>("chuangjiangame").then(name, add, show);
  // This window alone is given data, the Letters from the command that fetched them. The other two
  // need none: one starts from an empty field and one fetches the friends.
  table.recreate<QVzzshouyaoxinxiwin>("shouyaoxinxi").then(name, setData, add, show);
  table.recreate<QVZZfriendYQWinEx>("myfriend").then(name, add, show);
}};

}  // namespace
}  // namespace corps
