#pragma once

#include <functional>
#include <string_view>

#include "core/events.h"
#include "frame/window_data.h"
#include "ui/window.h"

namespace frame {

// What the steps of a row work on.
struct Opening {
  ui::Window& window;
  const core::WindowRequest& request;
  display::Container& layer;
};

struct Step {
  std::string_view label;
  std::function<void(const Opening&)> run;
};

// A step of one window's own: step("showTypa2", [](Bag& bag, const auto& request) { ... }).
template <class Run>
struct OwnStep {
  std::string_view label;
  Run run;

  template <class W>
  Step of() const {
    return {label, [run = run](const Opening& opening) {
              run(static_cast<W&>(opening.window), opening.request);
            }};
  }
};

// Calls the window's member of that name with the request's data, as the kind that it takes.
template <class Pick>
struct Setter {
  std::string_view label;
  Pick pick;

  template <class W>
  Step of() const {
    return {label, [setter = pick(static_cast<W*>(nullptr))](const Opening& opening) {
              hand(static_cast<W&>(opening.window), setter, opening.request);
            }};
  }

 private:
  template <class W, class Owner>
  static void hand(W& window, void (Owner::*setter)(), const core::WindowRequest&) {
    (window.*setter)();
  }
  template <class W, class Owner, class Data>
  static void hand(W& window, void (Owner::*setter)(Data), const core::WindowRequest& request) {
    (window.*setter)(dataOf<std::remove_cvref_t<Data>>(request));
  }
};

namespace steps {

extern const Step add;  // puts the window on top of its layer
extern const Step addToSprites;
extern const Step name;
extern const Step show;    // shows the window, unless it waits unseen for a reply
extern const Step hidden;  // hides the window until it shows itself
extern const Step busy;    // shows the busy indicator until the window ends it

extern const Step announce;  // for pages: sends FIRST_NAME_READY
extern const Step showBar;   // for pages: shows the bottom bar
extern const Step hideBar;

inline constexpr Setter setData{"setData", []<class W>(W*) { return &W::setData; }};
inline constexpr Setter setdata{"setdata", []<class W>(W*) { return &W::setdata; }};
inline constexpr Setter setDate{"setDate", []<class W>(W*) { return &W::setDate; }};
inline constexpr Setter setDataEx{"setDataEx", []<class W>(W*) { return &W::setDataEx; }};

template <class Run>
OwnStep<Run> step(std::string_view label, Run run) {
  return {label, std::move(run)};
}

}  // namespace steps
}  // namespace frame
