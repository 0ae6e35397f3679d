/*
 * Records the quads that a stage draws and replays them through SDL's renderer, to time the same
 * frame there. `quad` stores each one with its view and its corners already transformed. `measure`
 * then opens a window, packs the sheets onto large textures, turns the quads into ready draw calls
 * and times only their replay. The stage must therefore have been drawn into it before `measure`
 * is called.
 */
#include "sdl_frame.h"

#include <algorithm>
#include <map>
#include <stdexcept>

#include "display/layers.h"

using namespace display;

namespace {

constexpr float SIDE = Sheet::LARGEST;

// Where the sheets stand on SDL's textures.
class Pages {
 public:
  explicit Pages(SDL_Renderer* renderer) : renderer_(renderer) {}

  struct Spot {
    SDL_Texture* texture;
    int x, y;
  };
  Spot place(const Sheet& sheet) {
    // Sheets are told apart by address, which works because the recorded quads keep them alive. A
    // new entry stays empty until the last line fills it.
    const auto [at, unknown] = spots_.try_emplace(&sheet);
    if (!unknown) return at->second;
    SDL_Rect area{0, 0, sheet.width(), sheet.height()};
    // `put` writes the place it finds into `area`. Only the newest page is tried, so room left on
    // earlier ones stays unused.
    if (pages_.empty() || !pages_.back().room.put(area.w, area.h, area.x, area.y)) {
      SDL_Texture* page = SDL_CreateTexture(renderer_, SDL_PIXELFORMAT_RGBA32,
                                            SDL_TEXTUREACCESS_STATIC, int(SIDE), int(SIDE));
      // The pixels are already multiplied by their alpha, so the source counts in full; the usual
      // blend would multiply twice and darken soft edges.
      SDL_SetTextureBlendMode(
          page,
          SDL_ComposeCustomBlendMode(SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA,
                                     SDL_BLENDOPERATION_ADD, SDL_BLENDFACTOR_ONE,
                                     SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD));
      SDL_SetTextureScaleMode(page, SDL_ScaleModeLinear);  // our renderer does the same
      pages_.push_back({page, Skyline(int(SIDE))});
      pages_.back().room.put(area.w, area.h, area.x, area.y);
    }
    SDL_UpdateTexture(pages_.back().texture, &area, sheet.pixels().rgba.data(), area.w * 4);
    return at->second = {pages_.back().texture, area.x, area.y};
  }

 private:
  struct Page {
    SDL_Texture* texture;
    Skyline room;
  };
  SDL_Renderer* renderer_;
  std::vector<Page> pages_;
  std::map<const Sheet*, Spot> spots_;
};

}  // namespace

SdlFrame::SdlFrame(int width, int height) {
  view_ = {0, 0, double(width), double(height)};
}

void SdlFrame::quad(const Texture& texture, const Rect& pixels, const Rect& place, Rgb tint) {
  if (!shows(place)) return;
  // The tint is multiplied by the opacity, as the blend of the pages expects: 0x80 at an opacity
  // of 0.5 becomes 64.
  const auto part = [&](int shift) { return Uint8((tint >> shift & 0xFF) * look_.alpha); };
  const SDL_Color colour{part(16), part(8), part(0), Uint8(255 * look_.alpha)};
  const auto corner = [&](double x, double y, double u, double v) {
    const Point at = look_.matrix.apply({x, y});
    return SDL_Vertex{{float(at.x), float(at.y)}, colour, {float(u), float(v)}};
  };
  quads_.push_back({texture.sheet,
                    {int(view_.x), int(view_.y), int(view_.width), int(view_.height)},
                    {corner(place.x, place.y, pixels.x, pixels.y),
                     corner(place.right(), place.y, pixels.right(), pixels.y),
                     corner(place.right(), place.bottom(), pixels.right(), pixels.bottom()),
                     corner(place.x, place.bottom(), pixels.x, pixels.bottom())}});
}

FrameTime SdlFrame::measure(int frames) const {
  // The hints have to be set before the video system and the renderer start, which is when SDL
  // reads them.
  SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
  SDL_SetHint(SDL_HINT_RENDER_DRIVER, "opengles2");
  SDL_SetHint(SDL_HINT_RENDER_BATCHING, "1");  // naming a driver would turn it off
  SDL_InitSubSystem(SDL_INIT_VIDEO);
  SDL_Window* window = SDL_CreateWindow("", 0, 0, int(view_.width), int(view_.height), 0);
  SDL_Renderer* renderer = SDL_CreateRenderer(window, -1, SDL_RENDERER_ACCELERATED);
  if (!renderer) throw std::runtime_error(SDL_GetError());

  struct Call {
    SDL_Texture* texture;
    SDL_Rect view;
    SDL_Vertex corners[4];
  };
  std::vector<Call> calls;
  Pages pages(renderer);
  for (const Quad& quad : quads_) {
    const Pages::Spot spot = pages.place(*quad.sheet);
    Call& call = calls.emplace_back(Call{spot.texture, quad.view, {}});
    std::ranges::copy(quad.corners, call.corners);
    // Turns pixels on the sheet into fractions of the page: pixel 10 of a sheet that stands at 100
    // becomes 110 / SIDE.
    for (SDL_Vertex& corner : call.corners)
      corner.tex_coord = {(corner.tex_coord.x + float(spot.x)) / SIDE,
                          (corner.tex_coord.y + float(spot.y)) / SIDE};
  }
  const auto paint = [&] {
    constexpr int INDICES[] = {0, 1, 2, 0, 2, 3};
    SDL_RenderSetClipRect(renderer, nullptr);
    SDL_RenderClear(renderer);
    const SDL_Rect* view = nullptr;
    for (const Call& call : calls) {
      // Set only when the view changes, so that SDL can join neighbouring quads with the same
      // texture.
      if (!view || !SDL_RectEquals(view, &call.view)) SDL_RenderSetClipRect(renderer, &call.view);
      view = &call.view;
      SDL_RenderGeometry(renderer, call.texture, call.corners, 4, INDICES, 6);
    }
  };
  const FrameTime time = measureFrames(frames, paint, [&] { SDL_RenderFlush(renderer); });
  // This frees the renderer's textures too, so `Pages` needs no destructor for them.
  SDL_DestroyRenderer(renderer);
  SDL_DestroyWindow(window);
  SDL_QuitSubSystem(SDL_INIT_VIDEO);
  return time;
}
