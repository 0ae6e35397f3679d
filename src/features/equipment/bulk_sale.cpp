#include <set>

#include "actions/steps.h"
#include "core/language.h"
#include "features/equipment/commands.h"
#include "frame/window_table.h"
#include "net/command_watch.h"
#include "ui/blocks/titled_dialog.h"

namespace equipment {
namespace {

constexpr std::int32_t ALL_QUALITIES = 0, BEST_FOR_SALE = 4;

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
    afterReplies([this] { refresh(); });
    refresh();
  }

  // What is being sold counts as gone before the reply.
  std::int32_t piecesForSale(std::int32_t quality) const {
    const bool goes = selling_.contains(quality) || selling_.contains(ALL_QUALITIES);
    return goes ? 0 : actions::getMe().packlib_new.getEquipNum(quality);
  }

  // The server sells all that there is. So a button waits until the player has seen the new count.
  void refresh() {
    std::string all;
    for (std::int32_t quality = 1; quality <= BEST_FOR_SALE; ++quality) {
      const std::string number = std::to_string(quality);
      const std::string count = std::to_string(piecesForSale(quality));
      write("info_text" + number, core::Language::getstr("text_wear_" + number) + "x" + count);
      ui<ui::BrelNewButton>("sall_btn" + number)->actsOn(count);
      all += count + " ";
    }
    ui<ui::BrelNewButton>("all_sall_btn")->actsOn(all);
  }

  void sell(std::int32_t choice) {
    const std::int32_t first = choice == ALL_QUALITIES ? 1 : choice;
    const std::int32_t last = choice == ALL_QUALITIES ? BEST_FOR_SALE : choice;
    std::int32_t pieces = 0;
    for (std::int32_t quality = first; quality <= last; ++quality) pieces += piecesForSale(quality);
    if (pieces == 0) return;
    selling_.insert(choice);
    net::CommandWatch::run([choice] { sallEquip(choice); },
                           whileLiving([this, choice](bool) { selling_.erase(choice); }));
    refresh();
  }

  std::set<std::int32_t> selling_;  // the choices whose replies are still to come
};

using namespace frame::steps;
const frame::Windows bulkSaleRows{[](frame::WindowTable& table) {
  table.reuse<QVSallEquipWindow>("qvsallequipwin").once(add).then(name, show);
}};

}  // namespace
}  // namespace equipment
