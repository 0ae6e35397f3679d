#include "frame/window_table.h"
#include "ui/blocks/titled_dialog.h"

namespace role {
namespace {

// A card of a role's equipment. It only shows its layout's samples, and its buttons do nothing.
class Qvroleinfowin final : public ui::TitledDialog {
 public:
  Qvroleinfowin() : TitledDialog("Atitle_moreshuxi") { loadUIXml(); }
};

using namespace frame::steps;
const frame::Windows equipmentCardRows{[](frame::WindowTable& table) {
  table.recreate<Qvroleinfowin>("roleinfozhuangbei").then(add, name, show);
}};

}  // namespace
}  // namespace role
