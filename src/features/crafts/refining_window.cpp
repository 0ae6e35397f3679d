/*
 * Lets the player roll a piece's dark gold anew and then choose between the old and the new
 * values. The dialog has two states, switched by showPending: one offers the price and the roll
 * button, the other shows the rolled values with the buttons to replace or keep. A roll goes out
 * through refine and comes back as REFINED, which opens the second state, and the callback of
 * settleRefining returns to the first. updateAnjin derives the number of refinable lines from the
 * stored text, and the locks, the price and the ids all rely on that number.
 */
#include <algorithm>
#include <array>

#include "actions/steps.h"
#include "features/crafts/commands.h"
#include "features/equipment/shared/pieces.h"
#include "frame/window_table.h"
#include "model/dark_gold.h"
#include "ui/blocks/backdrop.h"
#include "ui/blocks/needs.h"
#include "ui/blocks/tick_box.h"
#include "ui/blocks/titled_dialog.h"

namespace crafts {
namespace {

constexpr std::size_t REFINABLE_ROWS = 3;
// Row 0 on the screen is entry 3 and row 2 is entry 5. The entries before them are shown but never
// sent for rolling.
constexpr std::size_t FIRST_REFINABLE = 3;  // the commands count the dark gold's entries from 1

// Rolls a piece's dark gold anew, but for the lines that the player locks. He then sees the new
// values beside the old ones, and takes one or the other.
class QvzhbeixilianWin final : public ui::TitledDialog {
 public:
  QvzhbeixilianWin() : TitledDialog("Atitle_xilian") { loadUIXml(); }

  void setData(const Row& piece) {
    data_ = piece;
    if (piece) write("text_piece", piece->spdata->title);
    showPending(false);
    showStoredLines();
  }

 private:
  void onInitUIComplete() override {
    // Remembered from the layout before updateAnjin first moves the panel, as the position
    // couldn't be recovered later.
    rowsTop_ = ui("pan_shuxing")->y();
    for (ui::TickBox& lock : locks_) {
      // One line must stay open. With three lines a second lock passes, as 1 + 1 < 3, and a third
      // fails, as 2 + 1 is not below 3. A piece with a single line can't lock it.
      lock.allowed = [this] {
        return ui::met({ui::need(locked() + 1 < putong_num_, "qv_ac_686")});
      };
      addListener(lock.changed, [this] { showPrice(); });
    }
    onTap("btn_xilian", [this] { xilianClick(); });
    onTap("btn_tihuan", [this] { settle(Settling::Replace); });
    onTap("btn_baoliu", [this] { settle(Settling::Keep); });
    addListener(equipment::UPDATE_XILIAN_ITEM_INFO, [this] { showStoredLines(); });
    afterReplies([this] { showPrice(); });  // a discount may have ended
    addListener(REFINED, [this](const net::Reply& reply, const Row& piece, const Row& refined) {
      // The event goes to whoever listens, so the row that was sent is compared with the one on
      // show, and the roll of another piece is ignored.
      if (piece == data_) an_xlFn(reply, refined);
    });
  }

  static std::string ofRow(const char* id, std::size_t row) { return id + std::to_string(row + 1); }

  std::size_t locked() const {
    // Only the boxes of lines that the piece has are counted, so a tick on a hidden row can't
    // raise the price.
    return std::count_if(locks_.begin(), locks_.begin() + putong_num_,
                         [](const ui::TickBox& lock) { return lock.ticked(); });
  }

  std::string getxilianids() const {
    std::vector<std::string> open;
    // With three lines and the middle one locked, rows 0 and 2 are open and the result is "3,5".
    for (std::size_t row = 0; row < putong_num_; ++row)
      if (!locks_[row].ticked()) open.push_back(std::to_string(FIRST_REFINABLE + row));
    return core::join(open, ",");
  }

  double price() const { return data_ ? refiningPrice(data_, locked()) : 0; }

  std::string storedLines() const { return data_ ? data_->anjin : ""; }
  void showStoredLines() { updateAnjin(storedLines()); }

  void showPrice() {
    write("moneytext", core::toText(price()));
    auto& button = *ui<ui::BrelNewButton>("btn_xilian");
    button.visible() ? button.actsOn(storedLines(), price()) : button.actsOn("a roll");
  }

  void updateAnjin(const std::string& darkGold) {
    std::vector<std::string> entries = core::splitToKeep(darkGold, '|');
    // Brings the list to between 2 and 5 entries. Five entries give three refinable lines, "a|b|c"
    // gives one, and an empty text is padded to two empty entries, so front() below is valid and
    // no line is refinable.
    entries.resize(
        std::clamp(entries.size(), FIRST_REFINABLE - 1, FIRST_REFINABLE - 1 + REFINABLE_ROWS));
    putong_num_ = entries.size() - (FIRST_REFINABLE - 1);
    write("shuxingsuo1", model::darkGoldAttributeText(entries.front()));

    const std::string skill = model::darkGoldSkillText(entries[model::DARK_GOLD_SKILL_ENTRY]);
    write("shuxingsuo2", skill);
    ui("pan_suo")->setVisible(!skill.empty());
    // Without a skill the lines move up into the place of its panel, and with one they go back to
    // where the layout had them.
    ui("pan_shuxing")->setY(skill.empty() ? ui("pan_suo")->y() : rowsTop_);

    // The vector counts from 0 and the commands from 1, so row 0 reads entries[2], which is entry
    // 3.
    for (std::size_t row = 0; row < REFINABLE_ROWS; ++row) {
      const bool used = row < putong_num_;
      ui(ofRow("row", row))->setVisible(used);
      if (used)
        write(ofRow("shuxingtext", row),
              model::darkGoldAttributeText(entries[FIRST_REFINABLE - 1 + row]));
    }
    showPrice();
  }

  // Either way the rolled values go; those of a pending result are written after this. The buttons
  // change places, also under a finger that taps twice.
  void showPending(bool pending) {
    for (const char* id : {"texthuafei", "imagemoney", "moneytext", "btn_xilian"})
      ui(id)->setVisible(!pending);
    for (const char* id : {"btn_tihuan", "btn_baoliu"}) {
      ui(id)->setVisible(pending);
      ui<ui::BrelNewButton>(id)->actsOn(pending ? "a roll" : "the stored lines");
    }
    showPrice();
    for (std::size_t row = 0; row < REFINABLE_ROWS; ++row) {
      // The locks can't be changed while a result is pending, so they still show the choice that
      // the roll was made with.
      ui(ofRow("btn_xuan", row))->setTouchable(!pending);
      showRolled(row, "");
    }
  }

  void showRolled(std::size_t row, const std::string& entry) {
    ui(ofRow("jiantou_image", row))->setVisible(!entry.empty());
    write(ofRow("shuxingbian", row), model::darkGoldAttributeText(entry));
  }

  void xilianClick() {
    // Without a piece updateAnjin has left no refinable lines, so `ids` is empty and refine isn't
    // reached with a null row.
    const std::string ids = getxilianids();
    if (ui::met({ui::need(!ids.empty(), "qv_ac_685"), ui::gold(price())})) refine(data_, ids);
  }

  void an_xlFn(const net::Reply& reply, const Row& refined) {
    // An added line that no row of the bag has taken is shown all the same.
    if (const std::string added = reply.text("add"); !refined && !added.empty())
      updateAnjin(data_->anjin + "|" + added);
    showPending(true);
    // The rolled values are keyed by entry number and not by row, so row 0 reads "3". An empty
    // text hides the row's arrow.
    const core::Fields rolled(reply.json("new"));
    for (std::size_t row = 0; row < REFINABLE_ROWS; ++row)
      showRolled(row, rolled.text(std::to_string(FIRST_REFINABLE + row)));
  }

  void settle(Settling choice) {
    // The reply may come after the dialog has closed, so the callback, which uses `this`, is bound
    // to the dialog's life.
    settleRefining(data_, choice, whileLiving([this](const Row& settled) {
                     // Later rolls are sent with data_ and compared with it, so it follows the row
                     // from the reply. If the reply names none, the old row stays and is drawn
                     // again.
                     if (settled) data_ = settled;
                     showPending(false);
                     showStoredLines();
                   }));
  }

  Row data_;
  std::size_t putong_num_ = 0;  // the refinable lines that the piece has
  double rowsTop_ = 0;          // where the lines stand below a skill line
  ui::Backdrop scene_{*this, "scene", "crafts_spring", "jpg"};
  std::array<ui::TickBox, REFINABLE_ROWS> locks_{
      {{*this, "btn_xuan1"}, {*this, "btn_xuan2"}, {*this, "btn_xuan3"}}};
};

using namespace frame::steps;
const frame::Windows refiningRows{[](frame::WindowTable& table) {
  table.recreate<QvzhbeixilianWin>("zhbeixilianWin").then(add, equipment::setPiece, name, show);
}};

}  // namespace
}  // namespace crafts
