/*
 * Shows the campaign's stages as marks on a map that scrolls sideways, and opens a stage's dialog
 * when its mark is tapped. The scroller is made first, and then the pictures are loaded in a chain
 * in which each reply lays one picture and asks for the next. After the last one the marks are
 * added, so that they lie above the pictures, and only then does the window lift the busy cover
 * and show itself. The marks read the player's progress once, while they are being made.
 */
#include <algorithm>
#include <array>

#include "actions/steps.h"
#include "core/language.h"
#include "core/war_events.h"
#include "display/scroller.h"
#include "frame/window_table.h"
#include "model/stages.h"
#include "resources/res_lib.h"
#include "ui/blocks/needs.h"
#include "ui/blocks/picture_file.h"
#include "ui/widgets/movie.h"

namespace campaign {
namespace {

using actions::info;

// Ids from 1 up to and including this one are looked up, and those without a record get no mark.
constexpr std::int32_t LAST_STAGE = 82;
constexpr double PICTURE_WIDTH = 1080, PICTURE_HEIGHT = 1622;
// The second picture starts at 1079 and covers the last column of the first, which is 1080 wide.
// The third follows without overlap, as 1079 + 1080 = 2159.
constexpr std::array<double, 3> PICTURE_PLACES{0, 1079, 2159};
constexpr double SCROLLER_TOP = 10;
constexpr display::Rgb PLAIN_PAPER = 0xE3D2AD;

// These marks have their landmark on the right of their picture; the others have it on the left.
constexpr std::int32_t LANDMARK_ON_THE_RIGHT[] = {
    3,  4,  7,  9,  14, 15, 16, 17, 18, 20, 21, 22, 25, 27, 28, 29, 30, 31, 32, 33, 36,
    37, 39, 40, 44, 46, 49, 51, 53, 54, 55, 58, 59, 60, 61, 62, 63, 74, 76, 77, 82};

// Stage 7 looks for "fuben_07" and stage 12 for "fuben_12". A stage without a picture of its own
// borrows that of stage 1.
display::Texture markOf(std::int32_t stage) {
  const std::string name = (stage < 10 ? "fuben_0" : "fuben_") + std::to_string(stage);
  const display::Texture own = resources::ResLib::getInstance().getTexture("stageicon", name);
  return own ? own : ui::picture("stageicon", "fuben_01");
}

// A stage's mark on the map. It keeps the look that it had when it was made.
class StageItem final : public display::Container {
 public:
  explicit StageItem(const model::StageData& stage) {
    setName("stage" + std::to_string(stage.id));
    auto& icon = add<ui::brelImage>(markOf(stage.id));
    icon.setName("icon");
    if (stage.id > info().fubenid) icon.setGrey(1);
    if (stage.id == info().curfbid) showFighting(stage.id);
  }

 private:
  void showFighting(std::int32_t stage) {
    auto& fighting = add<ui::brelMovie>(200);
    fighting.setName("fighting");
    fighting.images(resources::ResLib::getInstance().getTextures("effect", "zlz100"));
    // The movie stands on the landmark's side: stage 3 is in the list and gets 172, stage 5 isn't
    // and gets -3.
    fighting.setX(std::ranges::count(LANDMARK_ON_THE_RIGHT, stage) > 0 ? 172 : -3);
    fighting.setTouchable(false);
    fighting.start();
  }
};

// The realm as one long scroll. It stays unseen until its three pictures have come, one by one.
class QVStageMapWindow final : public ui::GameNewWindow {
 public:
  QVStageMapWindow() {
    setVisible(false);
    loadUIXml();
  }

 private:
  void onInitUIComplete() override {
    setTexts({{"title", "Atitle_map"}});
    onTap("close_btn", [this] { hide(); });
    // The stage is noted when the listener is added. An event that leaves curfbid at that value
    // keeps the map open, and a real move closes it.
    addListener(core::CHAGE_CUR_STAGE_ID, [this, opening = info().curfbid] {
      if (info().curfbid != opening) hide();
    });
  }

  void reSetScalingWin() override {
    ui<ui::BrelPanel>("rootWin")->hideBackground();
    ui("panel_bottom")->setVisible(false);
    map_ = &ui<ui::BrelPanel>("scalingWin")
                ->add<display::Scroller>(PICTURE_WIDTH, scalingHeight - SCROLLER_TOP,
                                         display::Scroller::Way::Horizontal);
    map_->setName("map");
    map_->setY(SCROLLER_TOP);
    map_->setElastic(false);
    map_->setContentSize(PICTURE_PLACES.back() + PICTURE_WIDTH, 0);
    ui<ui::BrelPanel>("rootWin")->put(*ui("header"));
    loadPicture(0);
  }

  // A map that closes while it is loading mustn't leave its busy cover behind.
  void remove_stage_handler() override {
    // complete() has already lifted the cover if the flag is set, so it is lifted here only for a
    // map that never got that far.
    if (!complete_) core::send(core::HIDE_BUSY);
  }

  // Centres the pictures' height on the window's. A scalingHeight of 1400 gives (1400 - 1622) / 2
  // = -111, so the pictures start 111 above the scroller's top. Marks must be moved by the same
  // amount to stay on their landmarks.
  double shift() const { return (scalingHeight - PICTURE_HEIGHT) / 2; }

  // Index 0 loads "qvstagemap1", and the call with index 3 finds no file left and finishes the
  // map. The next load starts inside the reply to the last, so the pictures are laid from left to
  // right.
  void loadPicture(std::size_t index) {
    if (index == files_.size()) return complete();
    files_[index].load("qvstagemap" + std::to_string(index + 1), "jpg",
                       whileLiving([this, index](const display::Texture& picture) {
                         layPicture(picture).moveTo(PICTURE_PLACES[index], shift());
                         loadPicture(index + 1);
                       }));
  }

  DisplayObject& layPicture(const display::Texture& picture) {
    // A picture that didn't come is replaced by a plain sheet of the same size, so the chain goes
    // on and the marks keep their places.
    if (!picture)
      return map_->content().add<display::Quad>(PICTURE_WIDTH, PICTURE_HEIGHT, PLAIN_PAPER);
    auto& image = map_->content().add<display::Image>(picture);
    image.resize(PICTURE_WIDTH, PICTURE_HEIGHT);
    return image;
  }

  void complete() {
    for (std::int32_t id = 1; id <= LAST_STAGE; ++id)
      if (const auto* stage = model::FubenLib::getInstance().getStageById(id)) addMark(*stage);
    // The content is 2159 + 1080 = 3239 wide and the view 1080, so this is the far right end.
    map_->setPosition({PICTURE_PLACES.back(), 0});  // the campaign begins in the east
    complete_ = true;
    core::send(core::HIDE_BUSY);
    show();
  }

  void addMark(const model::StageData& stage) {
    auto& mark = map_->content().add<StageItem>(stage);
    mark.moveTo(stage.x, stage.y + shift());
    // The handler keeps a reference to the library's record, not a copy, so that record must stay
    // in place for as long as the mark can be tapped.
    onTap(mark, [&stage] {
      // The limit here is sxfb, while the grey look goes by fubenid. With fubenid 12 and sxfb 15,
      // the mark of stage 14 is grey and still opens its dialog.
      if (ui::met({ui::need(stage.id <= info().sxfb, "qv_ac_294")}))
        core::openWindow("qvstagerk", stage);
    });
  }

  display::Scroller* map_ = nullptr;
  std::array<ui::PictureFile, PICTURE_PLACES.size()> files_;
  bool complete_ = false;
};

using namespace frame::steps;
const frame::Windows stageMapRows{[](frame::WindowTable& table) {
  // There is no show step, because complete() shows the window itself. The busy step comes first
  // and is answered by HIDE_BUSY.
  table.reuse<QVStageMapWindow>("qvstagemap").atlas("stageicon").once(busy, add).then(name);
}};

}  // namespace
}  // namespace campaign
