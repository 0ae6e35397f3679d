// The three dialogs in which a pill is taken. They differ in how the change is chosen.

#include <algorithm>
#include <random>

#include "actions/steps.h"
#include "core/convert.h"
#include "core/language.h"
#include "features/bag/commands.h"
#include "features/cultivation/pills/pill.h"
#include "features/cultivation/points.h"
#include "frame/window_table.h"
#include "net/command_watch.h"
#include "ui/blocks/needs.h"
#include "ui/blocks/titled_dialog.h"
#include "ui/widgets/text.h"

namespace cultivation {
namespace {

using actions::info;
using core::Language;

constexpr std::size_t ROWS = 4;

// The ids of the aptitudes' values. The last two change places between the layouts.
using ValueIds = std::array<const char*, ROWS>;
constexpr ValueIds ALLOCATION_IDS{"wuxingnum", "gengunum", "fuyuannum", "danshinum"};
constexpr ValueIds OTHER_IDS{"wuxingnum", "gengunum", "danshinum", "fuyuannum"};

std::string numberOf(std::size_t row) {
  return std::to_string(row + 1);
}

// The rows with points come first. Those without follow only if one row has all the points.
std::string pairsOf(const Points& points) {
  std::vector<std::string> pairs, empty;
  for (std::size_t row = 0; row < ROWS; ++row)
    (points[row] ? pairs : empty).push_back(numberOf(row) + "," + std::to_string(points[row]));
  if (pairs.size() == 1) pairs.insert(pairs.end(), empty.begin(), empty.end());
  return core::join(pairs, ",");
}

class AptitudeDialog : public ui::TitledDialog {
 protected:
  explicit AptitudeDialog(std::string closeId = "close_btn")
      : TitledDialog("Atitle_jingxiuzizhi", std::move(closeId)) {}

  // Takes the pill if it is of one of these kinds; with any other item the dialog sends nothing.
  void showPill(std::int32_t id, std::initializer_list<Pill::Kind> kinds) {
    const Pill* found = findPill(id);
    if (found && std::ranges::count(kinds, found->kind)) pill_ = found;
    write("vipnum", "VIP" + std::to_string(info().vip));
    showUsesLeft();
  }

  void showUsesLeft() { write("shiyongcishu", std::to_string(pill_ ? pill_->usesLeft() : 0)); }

  void showAptitudes(const ValueIds& ids, const std::string& suffix = "") {
    const Points values{info().wuxing, info().jiyuan, info().hengxin, info().qiyun};
    for (std::size_t row = 0; row < ROWS; ++row)
      write(ids[row] + suffix, std::to_string(values[row]));
  }

  display::Text& changeText(std::size_t row) const {
    return *ui<display::Text>("text_num" + numberOf(row));
  }

  const Pill* pill_ = nullptr;
};

// A dialog with a plus and a minus on each row. It sends the use once the choice is complete.
class ChoiceDialog : public AptitudeDialog {
 protected:
  explicit ChoiceDialog(std::string closeId = "close_btn") : AptitudeDialog(std::move(closeId)) {}

  virtual void plus(std::size_t row) = 0;
  virtual void minus(std::size_t row) = 0;
  virtual void showChanges() = 0;
  virtual std::string ids() const = 0;

  Points changes_{};

 private:
  void onInitUIComplete() final {
    for (std::size_t row = 0; row < ROWS; ++row) {
      onTap("btn_jia" + numberOf(row), [this, row] { press(&ChoiceDialog::plus, row); });
      onTap("btn_jian" + numberOf(row), [this, row] { press(&ChoiceDialog::minus, row); });
    }
    onTap("btn_shiyong", [this] { use(); });
    onTap("btn_quxiao", [this] { hide(); });
    showChanges();
  }

  void press(void (ChoiceDialog::*button)(std::size_t), std::size_t row) {
    if (!pill_) return;
    (this->*button)(row);
    showChanges();
  }

  void use() {
    const bool complete = pill_ && sumOf(changes_) == pill_->plus + pill_->minus;
    if (!ui::met({ui::need(complete, "qv_ac_397")})) return;
    bag::use_item(pill_->id, ids());
    hide();
  }
};

// The player spreads the pill's points over the aptitudes.
class QvdanyaozizhiAlert final : public ChoiceDialog {
 public:
  QvdanyaozizhiAlert() : ChoiceDialog("") { loadUIXml(); }  // this dialog has no close button

  void setDate(std::int32_t id) {
    showPill(id, {Pill::Spread});
    showAptitudes(ALLOCATION_IDS);
    write("shuxingdiannum", std::to_string(pill_ ? pill_->plus : 0));
  }

 private:
  void plus(std::size_t row) override {
    if (sumOf(changes_) < pill_->plus) ++changes_[row];
  }

  void minus(std::size_t row) override {
    if (changes_[row] > 0) --changes_[row];
  }

  void showChanges() override {
    for (std::size_t row = 0; row < ROWS; ++row)
      changeText(row).setText(std::to_string(changes_[row]));
  }

  std::string ids() const override { return pairsOf(changes_); }
};

// The player raises one aptitude at the cost of another.
class QvdanyaozizhixiaoguoAlert final : public ChoiceDialog {
 public:
  QvdanyaozizhixiaoguoAlert() { loadUIXml(); }

  void setDate(std::int32_t id) {
    showPill(id, {Pill::Traded});
    showAptitudes(OTHER_IDS);
    write("text", Language::getstr("qv_ac_398", {{"num", 5}}) + "\n四种属性+5");
  }

 private:
  void plus(std::size_t row) override { moveChange(pill_->plus, row); }
  void minus(std::size_t row) override { moveChange(pill_->minus, row); }

  void moveChange(int amount, std::size_t row) {
    std::ranges::replace(changes_, amount, 0);
    changes_[row] = amount;
  }

  void showChanges() override {
    for (std::size_t row = 0; row < ROWS; ++row) {
      const int change = changes_[row];
      display::Text& text = changeText(row);
      text.setVisible(change != 0);
      text.setText((change > 0 ? "+" : "") + std::to_string(change));
      text.setColour(change > 0 ? 0x33AD48 : 0xFF0000);
      text.setRim(ui::RED_WORDS_RIM);
    }
  }

  std::string ids() const override {
    const auto rowWith = [this](int amount) {
      return numberOf(std::ranges::find(changes_, amount) - changes_.begin());
    };
    return rowWith(pill_->plus) + "," + rowWith(pill_->minus);
  }
};

// The pill leaves no choice, and is taken as the dialog opens.
class QvdanyaoduibiAlert final : public AptitudeDialog {
 public:
  QvdanyaoduibiAlert() { loadUIXml(); }

  void setDate(std::int32_t id) {
    showPill(id, {Pill::Fixed, Pill::Random});
    showAptitudes(OTHER_IDS);
    showAptitudes(OTHER_IDS, "1");
    if (!pill_) return;
    if (pill_->kind == Pill::Fixed) {
      write("text", Language::getstr("qv_ac_907"));
      take(pill_->row - 1, "0");
      return;
    }
    std::random_device dice;
    const std::size_t row = std::uniform_int_distribution<std::size_t>(0, ROWS - 1)(dice);
    Points points{};
    points[row] = pill_->plus;
    take(row, pairsOf(points));
  }

 private:
  void onInitUIComplete() override {
    for (std::size_t row = 0; row < ROWS; ++row) changeText(row).setVisible(false);
    onTap("btn_queren", [this] { hide(); });
  }

  // The gain shows only when the server has granted it.
  void take(std::size_t row, const std::string& ids) {
    net::CommandWatch::run([&] { bag::use_item(pill_->id, ids); },
                           whileLiving([this, row](bool succeeded) {
                             if (!succeeded) return;
                             changeText(row).setText("+" + std::to_string(pill_->plus));
                             changeText(row).setVisible(true);
                             showUsesLeft();
                           }));
  }
};

using namespace frame::steps;
const frame::Windows aptitudeRows{[](frame::WindowTable& table) {
  table.recreate<QvdanyaozizhiAlert>("danyaozizhiAlert").then(add, setDate, name, show);
  table.recreate<QvdanyaozizhixiaoguoAlert>("danyaozizhixiaoguoAlert")
      .then(add, setDate, name, show);
  table.recreate<QvdanyaoduibiAlert>("danyaoduibiAlert").then(add, setDate, name, show);
}};

}  // namespace
}  // namespace cultivation
