#pragma once

#include <filesystem>
#include <map>
#include <optional>
#include <span>
#include <string>
#include <string_view>

#include "core/single.h"
#include "core/view_control.h"
#include "platform/timers.h"
#include "platform/xml.h"

namespace ui {

// The layout of this name was saved again. The layers then rebuild the windows that use it.
inline constexpr core::ViewEvent<const std::string&> LAYOUT_CHANGED{"layout_changed"};

// The layout documents, each under the name of its window's class. They are built into the client.
class Layouts : public core::Single<Layouts> {
 public:
  struct BuiltIn {
    std::string_view name;
    std::string_view path;  // below assets/layouts
    std::string_view text;
  };
  static std::span<const BuiltIn> builtIn();

  platform::XmlDocument uixml(std::string_view name);  // throws where there is none

  // For development: layouts in this folder take the place of the built-in ones, and are watched
  // for changes. While a file is damaged, its last good version is used.
  void watch(std::filesystem::path folder, platform::Timers& timers);

 private:
  struct Layout {
    platform::XmlDocument document;
    std::string_view path;
    std::filesystem::file_time_type saved{};
  };
  bool readAgain(Layout& layout) const;

  std::map<std::string, Layout, std::less<>> used_;
  std::filesystem::path folder_;
  std::optional<platform::Timer> watching_;
};

}  // namespace ui
