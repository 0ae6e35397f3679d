/*
 * Offers two ways to find new friends: a list of recommended players, and a form for typing an id.
 * The list window asks for rows while it is built and again when the player wants others; the rows
 * come back through an event and are kept with a mark for those already asked. Both ways end in
 * `friend_add`, which reports the outcome to the player by itself.
 */
#include "actions/steps.h"
#include "features/friends/choice_dialog.h"
#include "features/friends/commands.h"
#include "frame/window_table.h"
#include "ui/blocks/face_button.h"
#include "ui/blocks/prompt_field.h"
#include "ui/blocks/row_list.h"
#include "ui/item_window.h"

namespace friends {
namespace {

struct Stranger {
  core::Fields entry;
  bool asked = false;  // the player has applied to him, whatever came of it
};

class Iconfrtuijianitem final : public ui::GameItemWindow {
 public:
  Iconfrtuijianitem() { loadUIXml(); }

  platform::Signal<std::size_t> chosen;  // tells the row's index

  void setData(const Stranger& stranger, std::size_t index) {
    const core::Fields& entry = stranger.entry;
    index_ = index;
    face_->show({.sid = entry.text("sid"), .face = entry.integer("headurl")});
    write("level_text", "Lv." + entry.text("level"));
    write("name_text", entry.text("username"));
    write("power_text", entry.text("zdl"));
    ui("btn_add")->setVisible(!stranger.asked);
  }

 private:
  void onInitUIComplete() override {
    face_ = &ui::addFace(*this, "face", [](const std::string& sid) { friend_playerinfo(sid); });
    setTexts({{"btn_add", "qv_ac_798"}});
    onTap("btn_add", [this] { chosen(index_); });
  }

  ui::FaceButton* face_ = nullptr;
  std::size_t index_ = 0;
};

// Players whom the server recommends.
class Qvfrtuijianwin final : public ui::TitledDialog {
 public:
  Qvfrtuijianwin() : TitledDialog("Atitle_zaixiantuijian") { loadUIXml(); }

 private:
  void onInitUIComplete() override {
    setTexts({{"tuijian_btn", "friend_huanyipi"}});
    onTap("tuijian_btn", [this] { askForOthers(); });
    list_.onRows(&Iconfrtuijianitem::chosen, [this](std::size_t index) { applyTo(index); });
    addListener(FRIEND_TUIJIAN_LIST, [this](const Rows& entries) { append(entries); });
    friend_online();
  }

  // The player himself is left out, so a row's index counts in `strangers_`, not in the reply: of
  // A, the player and B, B gets index 1.
  void append(const Rows& entries) {
    for (const core::Fields& entry : entries)
      if (entry.text("sid") != actions::info().sid) strangers_.push_back({entry});
    list_.show(strangers_);
  }

  // `append` adds to what is there, so the old strangers must go first, or the new ones would only
  // follow them.
  void askForOthers() {
    strangers_.clear();
    list_.cells().setCount(0);  // only the answer tells whether there is nobody
    friend_online();
  }

  // The mark is set without looking at the outcome, even where `friend_add` sent nothing because
  // he is already a friend. The redraw then hides his button.
  void applyTo(std::size_t index) {
    friend_add(strangers_.at(index).entry.text("sid"));
    strangers_.at(index).asked = true;
    list_.show(strangers_);
  }

  std::vector<Stranger> strangers_;
  ui::RowList<Iconfrtuijianitem, Stranger> list_{*this, "container", "friend_none_recommended"};
};

// Applies to the role whose id the player types.
class Qvfrtianjiaalert final : public ChoiceDialog {
 public:
  Qvfrtianjiaalert() : ChoiceDialog("Atitle_tianjiahaoyou") {
    coverCloses = false;  // a form isn't closed by a tap beside it
    loadUIXml();
  }

 private:
  // An empty id and the player's own stop here and leave the form open. An id that already belongs
  // to a friend is caught in `friend_add`, after which the form closes.
  void confirm() override {
    const std::string id = id_.text();
    if (!ui::met(
            {ui::need(!id.empty(), "qv_ac_421"), ui::need(id != actions::info().sid, "qv_ac_422")}))
      return;
    friend_add(id);
    hide();
  }

  ui::PromptField id_{*this,
                      "text_name",
                      {.promptKey = "qv_ac_916",
                       .maxnum = 8,
                       .type = "jiahaoyou",
                       .beginsEmpty = true,
                       .againKey = "friend_enter_id"}};
};

using namespace frame::steps;
const frame::Windows findingRows{[](frame::WindowTable& table) {
  table.reuse<Qvfrtuijianwin>("friendtuijian").once(add).then(name, show);
  table.reuse<Qvfrtianjiaalert>("friendtianjia").once(add).then(name, show);
}};

}  // namespace
}  // namespace friends
