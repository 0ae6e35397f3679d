#pragma once

#include <functional>
#include <map>
#include <string>
#include <string_view>

#include "core/formatting.h"
#include "platform/xml.h"

namespace core {

// The texts of Game_langxml.xml by their ids. A text of one window may also stand in its layout or
// its source. Filled once, before the first screen is built.
class Language {
 public:
  class Table {
   public:
    const std::string& operator[](std::string_view id) const;  // "" where there is none

   private:
    friend class Language;
    std::map<std::string, std::string, std::less<>> texts_;
  };
  static inline Table L;

  static void init(const platform::XmlElement& root);
  static std::string getstr(std::string_view id);  // "undefined" for an unknown id, which is logged
  // With its placeholders filled: getstr("text_havecount", {{"title", name}, {"count", 3}}).
  static std::string getstr(std::string_view id, std::initializer_list<Filling> fillings) {
    return fillIn(getstr(id), fillings);
  }
};

}  // namespace core
