/*
 * Sells the VIP packs and hands out one book of the player's choice. Rows report taps through
 * their `picked` signals to QVVipgiftWindow, which checks the needs and sends packs and books
 * alike through setVipLib(). The server's list of what has been taken marks packs as bought and
 * may close the book button. Rows are never changed in place: setBtnState() and choose() build a
 * new list of records and show it again.
 */
#include <algorithm>
#include <array>

#include "actions/steps.h"
#include "core/language.h"
#include "features/activities/shared/activity_dialog.h"
#include "features/vip/commands.h"
#include "frame/window_table.h"
#include "ui/blocks/framed_picture.h"
#include "ui/blocks/hidden_until.h"
#include "ui/blocks/needs.h"
#include "ui/blocks/row_list.h"
#include "ui/item_window.h"

namespace vip {
namespace {

using core::Language;

// A record of one pack, used both as the fixed offer in PACKS and as the row's data. Only `bought`
// changes while the window is in use.
struct Pack {
  std::int32_t level = 0;  // the VIP level from which it is sold, and the pack's name to the server
  std::int32_t price = 0;  // the price in gold
  const char* picture = "";
  const char* nameKey = "";
  const char* noteKey = "";
  std::array<const char*, 4> lineKeys{};  // the pack's contents; null where there are fewer
  bool bought = false;
};

// clang-format off
constexpr Pack PACKS[] = {
    {4,  99,    "vip_item_1", "qv_ac_1180", "qv_ac_1183", {"qv_ac_1181"}},
    {6,  999,   "vip_item_2", "qv_ac_1184", "qv_ac_1189", {"qv_ac_1185", "qv_ac_1187", "qv_ac_1186", "qv_ac_1188"}},
    {8,  5999,  "vip_item_3", "qv_ac_1190", "qv_ac_1195", {"qv_ac_1191", "qv_ac_1193", "qv_ac_1192", "qv_ac_1194"}},
    {10, 9999,  "vip_item_4", "qv_ac_1196", "qv_ac_1200", {"qv_ac_1197", "qv_ac_1198", "qv_ac_1199"}},
    {16, 19999, "vip_item_4", "qv_ac_1201", "qv_ac_1206", {"qv_ac_1202", "qv_ac_1204", "qv_ac_1203", "qv_ac_1205"}},
    {18, 59999, "vip_item_4", "qv_ac_1207", "qv_ac_1212", {"qv_ac_1208", "qv_ac_1210", "qv_ac_1209", "qv_ac_1211"}},
    {20, 69999, "vip_item_4", "qv_ac_1213", "qv_ac_1219", {"qv_ac_1214", "qv_ac_1216", "qv_ac_1215", "qv_ac_1217"}},
};
// clang-format on

constexpr std::int32_t FIRST_BOOK = 20211, LAST_BOOK = 20224;
constexpr std::string_view BOOK_CLAIMED = "99";  // counts among the levels of the packs bought

struct Book {
  std::int32_t id = 0;
  std::string title;
  bool chosen = false;
};

class QVVipgiftInfosubwin final : public ui::GameItemWindow {
 public:
  QVVipgiftInfosubwin() { loadUIXml(); }

  // A row may be given new data again and again, so every part is written each time, including the
  // button's state.
  void setData(const Pack& pack) {
    pack_ = pack;
    ui<display::Image>("item_image")->setTexture(ui::picture(pack.picture));
    write("libao_name", Language::getstr(pack.nameKey));
    write("vip_text", Language::getstr(pack.noteKey));
    write("money_text", std::to_string(pack.price));
    // Lines count from 1 to 4, and a null key writes an empty text, so a shorter pack leaves
    // nothing behind from earlier data.
    for (int line = 0; const char* key : pack.lineKeys)
      write("item_name_" + std::to_string(++line), key ? Language::getstr(key) : "");
    write("buy_btn", Language::getstr(pack.bought ? "qv_ac_524" : "qv_ac_526"));
    ui<ui::BrelNewButton>("buy_btn")->enabledEx(!pack.bought);
  }

  // Carries the row's whole record, so the window needn't look up the level and price.
  platform::Signal<Pack> picked;

 private:
  void onInitUIComplete() override {
    onTap("buy_btn", [this] { picked(pack_); });
  }

  Pack pack_;
};

class QVVipgiftItem final : public ui::GameItemWindow {
 public:
  QVVipgiftItem() { loadUIXml(); }

  void setData(const Book& book) {
    id_ = book.id;
    write("name_text", book.title);
    ui("select_box")->setVisible(book.chosen);
  }

  platform::Signal<std::int32_t> picked;

 private:
  void onInitUIComplete() override {
    ui<display::Image>("book_image")->setTexture(ui::picture("item", "10010"));
    // The whole row is the button. It sends only the id, and the window answers by showing the
    // list again with the new choice marked.
    onTap(*this, [this] { picked(id_); });
  }

  std::int32_t id_ = 0;
};

// Sells a pack to each of seven VIP levels, and gives away one book of the player's choice.
class QVVipgiftWindow final : public activities::ActivityDialog {
 public:
  QVVipgiftWindow() : ActivityDialog({"vipgift_title"}) { loadUIXml(); }

 private:
  void onInitUIComplete() override {
    scene("vip_library");
    setTexts({{"chongzhi_btn", "qv_ac_1014"}, {"textarea_46", "gift_jinengshu"}});
    packs_.onRows(&QVVipgiftInfosubwin::picked, [this](const Pack& pack) { buy(pack); });
    books_.onRows(&QVVipgiftItem::picked, [this](std::int32_t book) { choose(book); });
    onTap("chongzhi_btn", [this] { claimBook(); });
    // Undoes the mark that buy() set before the server had answered.
    addListener(VIP_LB_REFUSED, [this](std::int32_t level) { setBtnState(level, false); });

    packs_.show({std::begin(PACKS), std::end(PACKS)});
    // No book has the id 0, so this fills the list with none chosen.
    choose(0);
    ui::hiddenUntil(*this, UI_VIP_LB_OPEN,
                    [this](const net::Reply& reply) { markTaken(reply.text("getitems")); },
                    {.ask = ui_vip_lb_opennet});
  }

  // The entries are levels separated by commas. "4,8,99" marks the packs of levels 4 and 8 as
  // bought and turns off the book button.
  void markTaken(const std::string& entries) {
    for (const std::string_view entry : core::split(entries, ',')) {
      if (entry != BOOK_CLAIMED) {
        setBtnState(core::toInteger(entry), true);
        continue;
      }
      write("chongzhi_btn", Language::getstr("qv_ac_847"));
      ui<ui::BrelNewButton>("chongzhi_btn")->enabledEx(false);
    }
  }

  // Works on a copy of the records and shows it as a whole. A level that belongs to no pack, such
  // as a refused book's id, leaves every pack as it was.
  void setBtnState(std::int32_t level, bool bought) {
    std::vector<Pack> packs = packs_.records();
    for (Pack& pack : packs)
      if (pack.level == level) pack.bought = bought;
    packs_.show(std::move(packs));
  }

  // The pack counts as bought from the tap on, until the server refuses.
  void buy(const Pack& pack) {
    // Both needs must be met: the pack's VIP level and its price in gold. The pack for level 6,
    // for example, takes VIP 6 and 999 gold.
    if (!ui::met({ui::need(actions::info().vip >= pack.level, "qv_ac_168"), ui::gold(pack.price)}))
      return;
    // If the request wasn't sent, no refusal would ever come to undo the mark, so the pack is
    // marked only when it was.
    if (setVipLib(pack.level)) setBtnState(pack.level, true);
  }

  void choose(std::int32_t book) {
    chosenBook_ = book;
    std::vector<Book> books;
    // Both ends of the range are included, which makes at most 14 books; ids that the item library
    // doesn't know are left out.
    for (std::int32_t id = FIRST_BOOK; id <= LAST_BOOK; ++id) {
      if (const auto item = model::ItemLib::getInstance().getItem(id))
        books.push_back({id, item->title, id == book});
    }
    books_.show(std::move(books));
  }

  void claimBook() const {
    // Book ids start at 20211 and pack levels end at 20, so the two can share the parameter of
    // setVipLib() without being confused.
    if (ui::met({ui::need(chosenBook_ != 0, "gift_choose_book")})) setVipLib(chosenBook_);
  }

  ui::RowList<QVVipgiftInfosubwin, Pack> packs_{*this, "item_list_bg"};
  ui::RowList<QVVipgiftItem, Book> books_{
      *this, "item_container", "", {.way = display::Scroller::Way::Horizontal}};
  std::int32_t chosenBook_ = 0;  // 0: none is chosen yet
};

using namespace frame::steps;
const frame::Windows packRows{[](frame::WindowTable& table) {
  table.reuse<QVVipgiftWindow>("qvvipgiftwin").once(add).then(name);
}};

}  // namespace
}  // namespace vip
