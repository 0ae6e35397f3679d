#pragma once

#include <functional>
#include <memory>
#include <string_view>
#include <vector>

#include "platform/xml.h"

namespace model {

// The game's tables: libraries that features bring, filled from documents that are built into the
// client. A feature registers both, in any order:
//
//   ItemLib& items = tables.add<ItemLib>();
//   tables.document("Game_itemdataxml", [&](auto root) { items.init(root); });
//
class Tables {
 public:
  // The library lives as long as the tables. One that has `freedata` is emptied by it on a return
  // to the login.
  template <class Library>
  Library& add() {
    auto library = std::make_shared<Library>();
    if constexpr (requires { library->freedata(); })
      freeing_.push_back([library = library.get()] { library->freedata(); });
    libraries_.push_back(library);
    return *library;
  }
  void document(std::string_view name, std::function<void(platform::XmlElement root)> receive);

  void read();       // at the start: reads each document that has a receiver, in `order()`
  void readAgain();  // called on a return to the login

  static const std::vector<std::string_view>& order();

 private:
  struct Receiver {
    std::string_view document;
    std::function<void(platform::XmlElement)> receive;
  };
  void hand(std::string_view document) const;

  std::vector<std::shared_ptr<void>> libraries_;
  std::vector<std::function<void()>> freeing_;
  std::vector<Receiver> receivers_;
};

}  // namespace model
