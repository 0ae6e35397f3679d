#pragma once

#include <cstdint>
#include <functional>
#include <iterator>
#include <map>
#include <mutex>
#include <string>
#include <string_view>
#include <utility>

#include "platform/xml.h"
#include "practice_server/refusal.h"

namespace practice {

// A row of a document, while it is being read. A field that is missing is "" or 0.
struct TableRow {
  int id;
  platform::XmlElement element;

  std::string text(int place) const;              // for a row of strings, counted from 0
  std::string text(std::string_view name) const;  // an attribute, or else a child's text
  int number(int place) const;
  int number(std::string_view name) const;
};

// Where a table's rows stand in one of the documents that are built into the client.
struct TableSource {
  const char* document;
  const char* path =
      nullptr;            // such as "items/item"; none where keys and rows of strings alternate
  const char* id = "id";  // the field that names a row; none numbers the rows from 1

  void eachRow(const std::function<void(const TableRow&)>& take) const;  // throws if there is none
};

// What one feature needs of a document, by the rows' ids. It is read when it is first used:
//
//   const Table<Vip> VIPS({"Game_vipxml"}, [](const TableRow& row) {
//     return Vip{.tries = row.number(4), .quickBattles = row.number(8)};
//   });
template <class Entry>
class Table {
 public:
  Table(TableSource source, Entry (*read)(const TableRow&)) : source_(source), read_(read) {}

  const Entry& at(int id) const { return rows().at(id); }
  // The highest up to this one, for players who have risen beyond the table.
  const Entry& lastUpTo(int id) const { return std::prev(rows().upper_bound(id))->second; }
  bool contains(std::int64_t id) const { return std::in_range<int>(id) && rows().contains(id); }
  // For an id that the client has sent: the command is refused if there is no such row.
  const Entry& need(std::int64_t id, int ret = 1) const {
    require(contains(id), ret);
    return at(id);
  }

  std::size_t size() const { return rows().size(); }
  auto begin() const { return rows().begin(); }
  auto end() const { return rows().end(); }

 private:
  const std::map<int, Entry>& rows() const {
    const std::lock_guard lock(guard_);
    if (rows_.empty())
      source_.eachRow([this](const TableRow& row) { rows_.emplace(row.id, read_(row)); });
    return rows_;
  }

  TableSource source_;
  Entry (*read_)(const TableRow&);
  mutable std::mutex guard_;  // several servers may run in one process
  mutable std::map<int, Entry> rows_;
};

}  // namespace practice
