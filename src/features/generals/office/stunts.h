#pragma once

// A general's six stunt slots and the books that fill them, as the office tab and its two stunt
// dialogs show them.

#include <array>
#include <vector>

#include "features/generals/commands.h"
#include "ui/blocks/block.h"
#include "ui/blocks/row_list.h"

namespace generals {

inline constexpr std::int32_t STUNT_BOOKS = 70000;  // a book's id is this plus its stunt's
inline constexpr std::int32_t TOP_STUNT_LEVEL = 9;

struct Stunt {
  bool open = false;
  std::int32_t id = 0;  // 0 in a slot that is locked or free
  std::int32_t level = 0, degree = 0;
};
using Stunts = std::array<Stunt, 6>;

Stunts stuntsOf(const model::QVWujiangData& general);
std::string getSkillInfo(std::int32_t stunt, std::int32_t level);  // the stunt's effect at a level

// Fills a panel of 924 by 352 points with six tallies, in two columns.
class StuntTallies : public ui::Block {
 public:
  StuntTallies(ui::Window& owner, std::string panel);

  void show(const Stunts& stunts);

 private:
  struct Tally {
    display::Image* ground;
    ui::BrelNewText *title, *effect;
  };
  std::array<Tally, 6> tallies_{};
};

using Book = model::PackItemLibQV::Row;
std::vector<Book> stuntBooks(std::int32_t stunt = 0);  // books in the bag; 0: those of every stunt

class BookCell final : public ui::Component {
 public:
  BookCell();
  void setData(const Book& book);
  display::Rect extent() const override { return {0, 0, 220, 312}; }

  platform::Signal<const Book&> picked;

 private:
  Book book_;
};
using BookList = ui::RowList<BookCell, Book>;

}  // namespace generals
