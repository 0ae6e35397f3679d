/*
 * Makes a lost book from copies of a chosen book and two further items. The book is picked in the
 * window "qvlingwu" and arrives through GET_SELECT_ITEM_LINGWU; setHechengDis looks up its recipe,
 * draws the costs and leaves selectItem_, coinNum_ and cailiaoBool_ behind. These three are what
 * synthesise checks before it calls s_zz_hecheng. When YJUANCHENG_END reports the result, the tab
 * either recounts the costs of a newly picked book or returns to its defaults.
 */
#include "actions/steps.h"
#include "core/language.h"
#include "features/smithy/commands.h"
#include "features/smithy/tabs.h"
#include "model/lost_books.h"
#include "ui/blocks/backdrop.h"
#include "ui/blocks/item_slot.h"
#include "ui/blocks/needs.h"

namespace smithy {
namespace {

using core::Language;
using model::YjbsData;

constexpr const char* CAPTION_PANELS[] = {"compt_4", "compt_5", "compt_6"};

// The scroll on which copies of a book, a material and a pill become a lost book.
class QVyijuanbingshuxi final : public SmithyTab {
 public:
  QVyijuanbingshuxi() { loadUIXml(); }

 private:
  void onInitUIComplete() override {
    setTexts(
        {{"compt_3", "qv_ac_1258"}, {"txt_xiaohao", "qv_xiaohao"}, {"compt_btn", "qv_ac_1029"}});
    // Each ink goes in at the very back, so the second one ends up beneath the first.
    addInk("panel_ink", "QvBiguanbeijing", {100, 543, 867, 203});
    addInk("panel_ink", "Qvqinglongbg", {53, 75, 973, 636});
    for (const char* caption : CAPTION_PANELS) addInk(caption, "QvBiguanbeijing", {0, 0, 280, 120});

    onTap("btn_choice", [] { core::openWindow("qvlingwu"); });
    onTap("compt_btn", [this] { synthesise(); });
    addListener(GET_SELECT_ITEM_LINGWU, [this](const Row& book) { setHechengDis(book); });
    addListener(YJUANCHENG_END, [this](std::int32_t book) { heChengEnd(book); });
    showDefaults();
  }

  void reSetScalingWin() override {
    fitPainting("compt_bg1");
    fitGround("compt_bg2");
    fitNumberedControls(10);
    fitTop("compt_needbg");
    fitTop("compt_btn");
  }

  // Behind all that the panel holds.
  void addInk(std::string_view panel, std::string_view name, const display::Rect& place) {
    auto ink = std::make_unique<display::Image>(ui::picture("bigset", name));
    ink->resize(place.width, place.height);
    ink->moveTo(place.x, place.y);
    // The image is sized and placed beforehand, because ink is empty once it has been moved into
    // the panel.
    ui<ui::BrelPanel>(panel)->add(std::move(ink), 0);
  }

  void showDefaults() {
    // cailiaoBool_ needs no reset: without a book synthesise stops anyway, and the next pick sets
    // it anew.
    selectItem_ = nullptr;
    coinNum_ = 0;
    for (ui::ItemSlot* slot : {&book_, &product_, &breach_, &pellet_}) slot->clear();
    write("compt_1", Language::getstr("qv_ac_664"));
    write("compt_2", Language::getstr("qv_ac_665") + "\n" + Language::getstr("qv_ac_666") + "\n" +
                         Language::getstr("qv_ac_667"));
    // A std::string, so that the "a" of the mark can be appended: "txt_4" gives "txt_4a".
    for (const std::string line : {"txt_4", "txt_5", "txt_6"}) {
      write(line, "");
      ui(line + "a")->setVisible(false);
    }
    write("txt_coin", "0");
    for (const char* caption : CAPTION_PANELS) ui(caption)->setVisible(false);
  }

  void setHechengDis(const Row& book) {
    const auto recipe = model::YjbsList::getInstance().getById(book->spdata->id);
    // Nothing has been changed up to here, so a book without a recipe leaves the earlier pick and
    // its costs whole.
    if (!ui::met({ui::need(recipe != nullptr, "lost_book_no_recipe")})) return;
    selectItem_ = book;
    coinNum_ = recipe->coin;
    write("txt_coin", std::to_string(coinNum_));

    const std::int32_t product = YjbsData::itemOf(recipe->books);
    product_.show(product);
    write("compt_1", model::ItemLib::getInstance().id2name(product));
    write("compt_2", model::ItemLib::getInstance().id2fulltext(product));

    for (const char* caption : CAPTION_PANELS) ui(caption)->setVisible(true);
    // Must be set before the three calls. showCost only ever lowers it, so one short line is
    // enough to block the making.
    cailiaoBool_ = true;
    showCost(breach_, "txt_4", YjbsData::itemOf(recipe->breach), YjbsData::countOf(recipe->breach));
    showCost(book_, "txt_5", book->itemid, recipe->num);
    showCost(pellet_, "txt_6", YjbsData::itemOf(recipe->pellet), YjbsData::countOf(recipe->pellet));
  }

  // The id of a line's shortage mark is its own with an "a".
  void showCost(ui::ItemSlot& slot, const std::string& line, std::int32_t item,
                std::int32_t count) {
    // Needing 3 with 2 in the bag is short; with 3 it isn't.
    const bool lacking = actions::getMe().getPackCount(item) < count;
    slot.show(item);
    write(line, model::ItemLib::getInstance().id2name(item) + "×" + std::to_string(count));
    ui(line + "a")->setVisible(lacking);
    if (lacking) cailiaoBool_ = false;
  }

  void synthesise() const {
    // Shortage is judged by the flag from the last drawing of the costs, not by a new count.
    // selectItem_ is read only after met has passed the test for it.
    if (ui::met({ui::need(selectItem_ != nullptr, "qv_ac_661"), ui::silver(coinNum_, "qv_ac_230"),
                 ui::need(cailiaoBool_, "qv_ac_662")}))
      s_zz_hecheng(std::to_string(selectItem_->itemid));
  }

  // A book that he has picked since stays, but may lack now what this one has taken.
  void heChengEnd(std::int32_t book) {
    core::alertWindowQV(Language::getstr("qv_ac_663"));
    // The event carries the itemid that synthesise sent. For another book setHechengDis runs again
    // to recount the bag; for the same one, or with none chosen, the tab is emptied.
    if (selectItem_ && selectItem_->itemid != book)
      setHechengDis(selectItem_);
    else
      showDefaults();
  }

  Row selectItem_;
  std::int32_t coinNum_ = 0;
  bool cailiaoBool_ = true;  // nothing was short when the book was picked
  ui::Backdrop study_{*this, "compt_bg1", "smithy_study", "jpg"};
  ui::ItemSlot book_{*this, "btn_choice", 10, Language::getstr("qv_ac_1147")};
  ui::ItemSlot product_{*this, "panel_bs4"};
  ui::ItemSlot breach_{*this, "panel_bs1"};
  ui::ItemSlot pellet_{*this, "panel_bs3"};
};

}  // namespace

std::unique_ptr<ui::GameNewWindow> lostBookTab() {
  return std::make_unique<QVyijuanbingshuxi>();
}

}  // namespace smithy
