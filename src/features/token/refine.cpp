/*
 * A dialog that spends gold or silver on a try to raise one aptitude of the token it was opened
 * with. A tap sends the command if tries are left and the price can be paid. The reply's event
 * then redraws the aptitudes, the luck bar and the number of tries left.
 */
#include "core/language.h"
#include "features/token/parts.h"
#include "frame/window_table.h"
#include "ui/blocks/fill_bar.h"
#include "ui/blocks/needs.h"
#include "ui/blocks/titled_dialog.h"

namespace token {
namespace {

// Tries to raise one of the four aptitudes that a token adds.
class Qvlonghuntilian final : public ui::TitledDialog {
 public:
  Qvlonghuntilian() : TitledDialog("Atitle_longhtilian") { loadUIXml(); }

  void setData(const TokenView& view) {
    token_ = view.data;
    showOn(*ui<ui::BrelNewButton>("button_zhbei"), token_->spdata.get(), 180);
    // The currency depends on the item alone, so this text needs no update in refresh().
    setTexts({{"textinfo", costsGold() ? "qv_ac_473" : "qv_ac_474"}});
    refresh();
  }

 private:
  static constexpr int GOLD = 40, SILVER = 40'000;

  void onInitUIComplete() override {
    std::int32_t t = 0;
    // The count rises before each capture, so "btn_wuXing" sends 1 and "btn_qiYun" sends 4. The
    // order of APTITUDES therefore decides which aptitude the server is asked to raise.
    for (const std::string aptitude : APTITUDES)
      onTap("btn_" + aptitude, [this, t = ++t] { refine(t); });
    addListener(UI_TOKEN_REFINE, [this] { refresh(); });
  }

  // A token with this item id costs 40 gold a try, any other 40,000 silver.
  bool costsGold() const { return token_->itemid == 21103; }
  std::int32_t refinesLeft() const { return token_->maxrefinec - token_->refinec; }

  void refresh() {
    if (!token_) return;
    showAptitudes(*this, *token_);
    luck_.show(token_->tokexp, token_->tokme);
    write("text_left", core::Language::getstr("qv_ac_472", {{"num", refinesLeft()}}));
  }

  void refine(std::int32_t t) {
    if (token_ && ui::met({ui::need(refinesLeft() > 0, "qv_ac_471"),
                           costsGold() ? ui::gold(GOLD) : ui::silver(SILVER, "qv_ac_230")}))
      ui_s_token_refine_net(t, token_->id);
  }

  ui::Backdrop altar_{*this, "altar", "token_altar", "png"};
  ui::FillBar luck_{*this, "exp_img", "exp_text"};
  Row token_;
};

using namespace frame::steps;
const frame::Windows refineRows{[](frame::WindowTable& table) {
  table.reuse<Qvlonghuntilian>("longhuntilian").once(add).then(name, setToken, show);
}};

}  // namespace
}  // namespace token
