#include "actions/steps.h"
#include "frame/window_table.h"

namespace town {
namespace {

// The older menu of training. Its figures stand in the layout, and its four offers do nothing.
class QVxiulianwindowEx final : public ui::GameNewWindow {
 public:
  QVxiulianwindowEx() {
    coverCloses = false;
    loadUIXml();
  }

 private:
  void onInitUIComplete() override {
    for (const char* offer : {"btn_1", "btn_2", "btn_3", "btn_4"})
      setTexts({{offer, "qv_ac_1028"}});
    onTap("close_btn", [this] { hide(); });
    onTap("button_shuoming", [] { actions::alertWindow("说明"); });
  }
};

using namespace frame::steps;
const frame::Windows trainingMenuRows{[](frame::WindowTable& table) {
  table.reuse<QVxiulianwindowEx>("xiulian").once(add).then(name, show);
}};

}  // namespace
}  // namespace town
