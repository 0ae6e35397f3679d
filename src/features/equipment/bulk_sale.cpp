#include "actions/steps.h"
#include "core/language.h"
#include "features/equipment/commands.h"
#include "frame/window_table.h"
#include "ui/blocks/titled_dialog.h"

namespace equipment {
namespace {

constexpr std::int32_t ALL_QUALITIES = 0, BEST_FOR_SALE = 4;

std::int32_t piecesForSale(std::int32_t quality) {
  return actions::getMe().packlib_new.getEquipNum(quality);
}

// Sells the spare hero gear of one quality, or of the lower four at once.
class QVSallEquipWindow final : public ui::TitledDialog {
 public:
  QVSallEquipWindow() : TitledDialog("Atitle_piliangmaichu") { loadUIXml(); }

 private:
  void onInitUIComplete() override {
    setTexts({{"all_sall_btn", "pack_yijianmaichu"}, {"text_tip", "pack_maichuhuode"}});
    onTap("all_sall_btn", [this] { sell(ALL_QUALITIES); });
    for (std::int32_t quality = 1; quality <= BEST_FOR_SALE; ++quality) {
      const std::string button = "sall_btn" + std::to_string(quality);
      setTexts({{button, "pack_maichu"}});
      onTap(button, [this, quality] { sell(quality); });
    }
    // Every reply to a sale sends this event without data. Loot that comes meanwhile has data.
    addListener(actions::PACK_ITEM_CHANGE, [this](const actions::PackItemChange& change) {
      if (change.type.empty() && change.id == 0) selling_ = false;
    });
    afterReplies([this] {
      if (!selling_) refresh();
    });
    refresh();
  }

  // The server sells all that there is. So a button waits until the player has seen the new count.
  void refresh() {
    std::string all;
    for (std::int32_t quality = 1; quality <= BEST_FOR_SALE; ++quality) {
      const std::int32_t count = piecesForSale(quality);
      showCount(quality, count);
      ui<ui::BrelNewButton>("sall_btn" + std::to_string(quality))->actsOn(std::to_string(count));
      all += std::to_string(count) + " ";
    }
    ui<ui::BrelNewButton>("all_sall_btn")->actsOn(all);
  }

  void showCount(std::int32_t quality, std::int32_t count) {
    const std::string number = std::to_string(quality);
    write("info_text" + number,
          core::Language::getstr("text_wear_" + number) + "x" + std::to_string(count));
  }

  void sell(std::int32_t choice) {
    const std::int32_t first = choice == ALL_QUALITIES ? 1 : choice;
    const std::int32_t last = choice == ALL_QUALITIES ? BEST_FOR_SALE : choice;
    std::int32_t pieces = 0;
    for (std::int32_t quality = first; quality <= last; ++quality) pieces += piecesForSale(quality);
    if (pieces == 0) return;
    for (std::int32_t quality = first; quality <= last; ++quality) showCount(quality, 0);
    selling_ = true;
    sallEquip(choice);
  }

  bool selling_ = false;  // what has been sold is shown as gone before the reply
};

using namespace frame::steps;
const frame::Windows bulkSaleRows{[](frame::WindowTable& table) {
  table.reuse<QVSallEquipWindow>("qvsallequipwin").once(add).then(name, show);
}};

}  // namespace
}  // namespace equipment
