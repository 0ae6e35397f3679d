#pragma once

#include <functional>

#include "display/container.h"
#include "features/role/record_entries.h"
#include "ui/widgets/text.h"

namespace role {

// A page of the role's record: groups of figures under brush headings, each below the one before.
// A figure's widget is named after the key of its label.
class RecordSheet final : public display::Container {
 public:
  explicit RecordSheet(double width) : width_(width) {}

  void addBasicAttributes();
  void addGroups(const std::vector<RecordGroup>& groups);
  void fill(const model::UserInfo& info);

 private:
  using Reading = std::function<std::string(const model::UserInfo&)>;
  struct Figure {
    ui::BrelNewText* text;
    Reading read;
  };

  void addHeading(const char* key);
  void addBand(double height);
  void addBasicAttribute(const BasicAttribute& basic);
  void addEntry(const RecordEntry& entry, const display::Rect& cell);
  ui::BrelNewText& addFigure(const char* key, const display::Rect& box, double size,
                             display::HAlign align, Reading read);

  const double width_;
  double bottom_ = 0;  // where the next line begins
  std::vector<Figure> figures_;
};

}  // namespace role
