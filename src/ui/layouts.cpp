/*
 * Parses a layout on its first use and keeps the document for later calls. Once watch has been
 * called, a file in the folder replaces the built-in document, and a timer looks twice a second
 * for newer files among the layouts used so far. Each successful reading there sends
 * LAYOUT_CHANGED.
 */
#include "ui/layouts.h"

#include <algorithm>
#include <fstream>
#include <sstream>
#include <stdexcept>

#include "platform/log.h"

namespace ui {

platform::XmlDocument Layouts::uixml(std::string_view name) {
  if (const auto known = used_.find(name); known != used_.end()) return known->second.document;
  const auto source = std::ranges::find(builtIn(), name, &BuiltIn::name);
  std::string fault = "there is none";
  const auto document =
      source == builtIn().end() ? std::nullopt : platform::XmlDocument::parse(source->text, fault);
  if (!document) throw std::runtime_error("the layout of " + std::string(name) + ": " + fault);
  Layout& layout = used_.emplace(name, Layout{*document, source->path}).first->second;
  // `saved` still has its default value, so an existing file counts as changed and is read at
  // once.
  if (watching_) readAgain(layout);
  return layout.document;
}

void Layouts::watch(std::filesystem::path folder, platform::Timers& timers) {
  folder_ = std::move(folder);
  watching_.emplace(timers, std::chrono::milliseconds{500}, [this] {
    for (auto& [name, layout] : used_)
      if (readAgain(layout)) core::send(LAYOUT_CHANGED, name);
  });
  watching_->start();
}

bool Layouts::readAgain(Layout& layout) const {
  const std::filesystem::path file = folder_ / layout.path;
  std::error_code missing;
  const auto saved = std::filesystem::last_write_time(file, missing);
  // The new time is stored before the parsing, so a damaged file is logged once and not at every
  // tick. It is tried again when its time changes.
  if (missing || std::exchange(layout.saved, saved) == saved) return false;
  std::ostringstream text;
  text << std::ifstream(file).rdbuf();
  std::string fault;
  const auto document = platform::XmlDocument::parse(text.view(), fault);
  if (document)
    layout.document = *document;
  else
    platform::log(layout.path, ": ", fault);
  return document.has_value();
}

}  // namespace ui
