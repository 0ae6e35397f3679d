/*
 * Shows the people who have written in one channel of the chat as a scrolling grid of cells, from
 * which the player can open a profile or block and unblock someone. The window is filled through
 * setData(), which empties the grid and builds it again from the senders given, leaving out the
 * player himself. A cell reads its blocked state from the block list when it is filled and again
 * after its button is tapped, so the list, not the cell, decides what is drawn.
 */
#include "actions/steps.h"
#include "core/language.h"
#include "core/war_events.h"
#include "features/friends/commands.h"
#include "frame/window_table.h"
#include "model/block_list.h"
#include "ui/blocks/face_button.h"
#include "ui/blocks/titled_dialog.h"
#include "ui/lists/scroll_container.h"

namespace chat {
namespace {

using core::Language;
namespace SiliaoLib = model::SiliaoLib;

// A player who has written in the chat: the face opens the profile, the button blocks or unblocks.
class IconSiliaoitem final : public ui::GameItemWindow {
 public:
  explicit IconSiliaoitem(std::size_t index) {
    loadUIXml();
    // The index runs along a row first and then down: with three across, index 4 is column 1 of
    // row 1, so the cell stands at x = 18 + 300 = 318 and y = 18 + 450 = 468.
    moveTo(EDGE + COLUMN * static_cast<double>(index % ACROSS),
           EDGE + ROW * static_cast<double>(index / ACROSS));
  }

  void setData(const model::ChatSender& partner) {
    sid_ = partner.sid;
    face_->show({.face = core::toInteger(partner.headurl)});
    ui<ui::BrelNewText>("name_text")->setText(partner.username);
    ui<ui::BrelNewText>("level_text")->setText("Lv." + partner.level);
    ui<ui::BrelNewText>("power_text")
        ->setText(Language::getstr("qv_ac_132") + ":" + partner.zhanli);
    refresh();
  }

  static constexpr double EDGE = 18;

 private:
  static constexpr std::size_t ACROSS = 3;
  static constexpr double COLUMN = 300, ROW = 450, FACE = 196;

  void onInitUIComplete() override {
    // The face is only a picture under a clear pane: a button this large would keep the list from
    // being dragged.
    ui::BrelPanel& place = *ui<ui::BrelPanel>("face");
    face_ = &place.add<ui::FaceButton>(FACE);
    auto& pane = place.add<ui::BrelCover>(FACE, FACE);
    pane.setName("face_btn");
    pane.setAlpha(0);
    // The sid is read when the face is tapped, not now, since setData() has yet to fill it.
    onTap(pane, [this] { friends::friend_playerinfo(sid_); });
    ui("level_badge")->setTouchable(false);
    onTap("block_btn", [this] { toggle(); });
  }

  void refresh() {
    blocked_ = SiliaoLib::isHave(SiliaoLib::keyOf(sid_));
    face_->setGrey(blocked_);
    ui("blocked_seal")->setVisible(blocked_);
    ui::BrelNewButton& button = *ui<ui::BrelNewButton>("block_btn");
    button.ResetBgImg(blocked_ ? "AbuttonCommonBlue" : "AbuttonCommonRed");
    button.text(Language::getstr(blocked_ ? "qv_ac_831" : "qv_ac_830"));
  }

  void toggle() {
    const std::string key = SiliaoLib::keyOf(sid_);
    // blocked_ is what refresh() last read and drew, so a tap does what the button's label says.
    // The refresh() below reads the list again instead of flipping the flag.
    blocked_ ? SiliaoLib::removeID(key) : SiliaoLib::saveClientData(key);
    refresh();
  }

  ui::FaceButton* face_ = nullptr;
  std::string sid_;
  bool blocked_ = false;
};

// Those who have lately spoken in one channel of the chat.
class QVLiaotianListWin final : public ui::TitledDialog {
 public:
  QVLiaotianListWin() : TitledDialog("Atitle_siliao") { loadUIXml(); }

  void setData(const std::vector<model::ChatSender>& partners) {
    list_->reset();
    double foot = 0;
    for (std::size_t index = 0; index < partners.size(); ++index) {
      if (partners[index].sid == actions::info().sid) continue;
      auto& cell = list_->addScrollContainerItem<IconSiliaoitem>(index);
      cell.setData(partners[index]);
      // The cells are added from the top down, so the last one ends lowest and its foot with the
      // margin is the height to scroll. Without a cell it stays 0.
      foot = cell.y() + cell.height() + IconSiliaoitem::EDGE;
    }
    list_->setContentSize(list_->width(), foot);
    // The window is reused, so it may still be scrolled down from an earlier opening.
    list_->setPosition({});
    // The cells are counted, not the partners: if the player alone has spoken, the notice shows
    // too.
    ui("no_player")->setVisible(list_->getNum() == 0);
  }

 private:
  void onInitUIComplete() override {
    ui::BrelPanel& panel = *ui<ui::BrelPanel>("consoPanl");
    list_ = &panel.add<ui::ScrollContainer>(panel.area().width, panel.area().height);
    ui("no_player")->setVisible(false);
    addListener(core::OPEN_WAR, [this] { hide(); });
  }

  ui::ScrollContainer* list_ = nullptr;
};

using namespace frame::steps;
const frame::Windows partnersRows{[](frame::WindowTable& table) {
  // Adding is done once for the reused window, while the name, the data and the showing follow at
  // an opening.
  table.reuse<QVLiaotianListWin>("qvliaotianlistwin").once(add).then(name, setData, show);
}};

}  // namespace
}  // namespace chat
