/*
 * Shows one picture through a row of display filters, then a scene with a fading trail and a small
 * live copy of the stage. For each piece an empty room is placed on the shelf, which gives it a
 * caption and a position, and the piece itself is laid at the same position in a container above.
 * A timer moves the light, the wave and the firefly; drawing keeps it running, and it stops by
 * itself when a tick finds that nothing was drawn since the last one.
 */
#include "display/filters/filters.h"

#include <cmath>
#include <memory>
#include <optional>
#include <utility>
#include <vector>

#include "display/filters/effect_scene.h"
#include "display/filters/screenshot.h"
#include "display/frame_timers.h"
#include "display/image.h"
#include "display/painter.h"
#include "display/stage.h"
#include "features/gallery/town.h"
#include "ui/blocks/picture_file.h"
#include "ui/widgets/pictures.h"

namespace gallery {
namespace {

using namespace display;

constexpr double SIDE = 512;  // a view's side; a filter's texture has powers of two
// This is 476 / 512, about 0.93: each view is 476 wide on the shelf, and two of them leave 28
// between them.
constexpr double SCALE = (Shelf::WIDTH / 2 - 14) / SIDE;  // two of them fill the shelf

Texture plain(std::uint8_t brightness) {
  return Texture(Sheet::fromCoverage(1, 1, {brightness}));
}

// Looks to the upper left there, and to the lower right in the other corner, as a round mirror
// does.
Texture dome() {
  // Red falls with x and green with y, from 215 at 0 to 215 - 191 = 24 at 255, so both stay within
  // a byte. Pixels are appended row by row, hence y in the outer loop.
  constexpr int PIXELS = 256;
  platform::Bitmap bitmap{PIXELS, PIXELS, {}};
  for (int y = 0; y < PIXELS; ++y)
    for (int x = 0; x < PIXELS; ++x)
      bitmap.rgba.insert(bitmap.rgba.end(),
                         {std::uint8_t(215 - x * 3 / 4), std::uint8_t(215 - y * 3 / 4), 255, 255});
  return Texture(Sheet::fromBitmap(std::move(bitmap)));
}

// One of the game's pictures through every filter. It lies above all captions of the shelf, so that
// the filters follow one another and everything else is drawn at once.
class Filters final : public Container {
 public:
  explicit Filters(Shelf& shelf);
  void draw(Painter& painter) const override;

 private:
  template <class T>
  T& lay(const char* caption, std::unique_ptr<T> piece);
  Container& view(const char* caption);
  // Hands the filter back because the view shares it: what is changed on it later, as move does
  // with light_ and wave_, changes that view.
  template <class T>
  std::shared_ptr<T> through(const char* caption, std::shared_ptr<T> filter) {
    view(caption).setFilter(filter);
    return filter;
  }
  void onAdded() override;
  void onRemoved() override { screenshot_.reset(); }
  void move(int frame);

  Shelf& shelf_;
  // Whatever is listed here gets the picture once it has loaded. The pointers own nothing.
  std::vector<Container*> views_;
  ui::PictureFile river_;
  std::shared_ptr<LightFilter> light_;
  std::shared_ptr<WaveFilter> wave_;
  Container veil_;  // the picture once more, so faint that the trail fades
  Image firefly_{ui::picture("cn_newui2", "prize_light")};
  Image* canvas_;
  std::optional<Screenshot> screenshot_;
  // Both are mutable because draw, which is const, has to start the timer and note that it was
  // seen.
  mutable Timer2D frames_{16};  // the frames rest while nobody sees them
  mutable bool seen_ = false;   // was seen since the timer last fired
};

Filters::Filters(Shelf& shelf) : shelf_(shelf) {
  view("原图");
  through("马赛克", std::make_shared<MosaicFilter>(16, 16));
  const auto shadow = through("暗影", std::make_shared<ShadowFilter>(SIDE / 2, SIDE / 2));
  shadow->scopeX = shadow->scopeY = 1.3;
  light_ = through("光照", std::make_shared<LightFilter>());
  through("浮雕", std::make_shared<ReliefFilter>(ui::picture("cn_newui2", "mail_paper"), 3, 3));
  through("加色", std::make_shared<AdvancedFilter>(0.3, 0, 0.1));
  through("凹凸", std::make_shared<BumpMakerFilter>(dome(), plain(24), plain(255)));
  through("遮罩", std::make_shared<MaskFilter>(ui::picture("cn_newui1", "role_scroll")));
  through("高动态", std::make_shared<HdrFilter>(1));
  wave_ = through("水波", std::make_shared<WaveFilter>(250, 10, 20, 0.02));

  auto& trail = lay("残影", std::make_unique<EffectScene>(SIDE, SIDE));
  veil_.setAlpha(0.2);
  views_.push_back(&veil_);
  firefly_.setPivot(120, 120);
  firefly_.setScale(0.4);
  // The veil is added before the firefly, so it pales the older marks and not the firefly of this
  // frame.
  trail.addChild(veil_);
  trail.addChild(firefly_);

  canvas_ = &lay("截屏", std::make_unique<Image>(plain(255)));
  // The texture is a single pixel until the first screenshot comes, so the image needs an explicit
  // size.
  canvas_->resize(SIDE * SCALE, SIDE * SCALE);

  // Loading starts after all views are listed, veil_ included, so none of them can miss the
  // picture. A square of 700 is cut out of it and fitted to a view's 512.
  river_.load("big", "mail_river", "jpg", [this](Texture river) {
    river.area = {180, 190, 700, 700};
    river.content = {0, 0, SIDE, SIDE};
    river.width = river.height = SIDE;
    for (Container* each : views_) each->add<Image>(river);
  });
  // Gives everything its first position, as the timer hasn't fired yet. It needs light_ and wave_
  // to be set.
  move(0);
  frames_.addEventListener(TimerEvent2D::TIMER, [this](const TimerEvent2D& event) {
    // Clears the mark at each tick; only another drawing sets it again. If it is still clear at
    // the next tick, the timer stops until draw starts it.
    if (!std::exchange(seen_, false)) return frames_.stop();
    move(event.targetRepeatCount);
  });
}

void Filters::draw(Painter& painter) const {
  Container::draw(painter);
  painter.ifSeen(extent(), [this] {
    seen_ = true;
    frames_.start();
  });
}

template <class T>
T& Filters::lay(const char* caption, std::unique_ptr<T> piece) {
  // The room stays empty. Its clip of 476 by 476 gives the shelf something with a size to arrange,
  // and only then can its position be read. That position is in the shelf's coordinates, so this
  // container must lie unmoved on the shelf.
  auto room = std::make_unique<Container>();
  room->setClip(Rect{0, 0, SIDE * SCALE, SIDE * SCALE});
  const Container& place = shelf_.place(caption, std::move(room));
  piece->moveTo(place.x(), place.y());
  piece->setScale(SCALE);
  return add(std::move(piece));
}

Container& Filters::view(const char* caption) {
  views_.push_back(&lay(caption, std::make_unique<Container>()));
  views_.back()->setClip(Rect{0, 0, SIDE, SIDE});
  return *views_.back();
}

void Filters::onAdded() {
  // Takes the first frame and then every twentieth, so the copy isn't renewed at each one. The
  // count starts afresh whenever the container comes onto the stage.
  const auto show = [this, frames = 0](const platform::Bitmap& frame) mutable {
    if (frames++ % 20 == 0) canvas_->setTexture(Texture(Sheet::fromBitmap(frame)));
  };
  screenshot_.emplace(*stage(), 512, 512, show);
}

void Filters::move(int frame) {
  // The light goes round a circle once in about 209 frames, as 209 * 0.03 is close to a full turn.
  // The firefly's height swings twice as fast as its width, which draws a figure of eight in half
  // that time.
  const double turn = frame * 0.03;
  wave_->direction = 250 + frame;
  light_->centerX = SIDE * (0.5 + 0.3 * std::cos(turn));
  light_->centerY = SIDE * (0.5 + 0.3 * std::sin(turn));
  firefly_.moveTo(SIDE * (0.5 + 0.35 * std::sin(2 * turn)),
                  SIDE * (0.5 + 0.25 * std::sin(4 * turn)));
}

}  // namespace

void fillTownFilters(Shelf& shelf) {
  shelf.heading("滤镜");
  // Added, not placed, since it takes no room in a line itself; its constructor places the rooms
  // on the shelf that it is given.
  shelf.add<Filters>(shelf);
}

}  // namespace gallery
