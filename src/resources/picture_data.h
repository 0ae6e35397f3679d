#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "core/single.h"
#include "display/geometry.h"
#include "platform/bitmap.h"

namespace resources {

struct AssetData;
struct Drawing;

// A picture, and where its upper left corner stands as seen from the origin of what it shows.
struct BDUnit {
  display::Point offset;
  platform::Bitmap bd;
};

// Frames in their order; those that show nothing are empty.
struct BDData {
  std::vector<std::optional<BDUnit>> units;
  const BDUnit* getBDUnit(int index) const;
};

// Pictures made from what library files hold, each made once.
class BDUtil : public core::Single<BDUtil> {
 public:
  using Frames = std::shared_ptr<const BDData>;  // none: there is nothing to make them from

  Frames getRESSWFBDData(const AssetData& asset);     // frames of the library's main sequence
  Frames getSWFBDData(const std::string& key) const;  // the same frames, if they have been made
  Frames getBDData(const AssetData& asset);           // frames of one of its sequences
  Frames addSWFBDData(const std::string& key, const std::vector<Drawing>& sequence);
  // Cells side by side, or one below the other, out of one of its pictures.
  Frames cutBD(const AssetData& asset, int width, int height, int x = 0, int y = 0,
               bool downwards = false);
  void clear() { made_.clear(); }

  static platform::Bitmap getResizeBD(const platform::Bitmap& source, int width, int height);
  static display::Rect getCutRect(const platform::Bitmap& picture);  // its non-transparent bounds
  // Scales the picture and crops its transparent border. The offset is counted from the middle of
  // the uncropped picture's lower edge.
  static std::optional<BDUnit> getResizeCutBD(const platform::Bitmap& picture, double factor);

 private:
  std::map<std::string, Frames> made_;
};

}  // namespace resources
