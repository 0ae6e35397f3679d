/*
 * Steps that work on a window whatever its class; Slot::run calls those of a row in turn and skips
 * the rest once the window is disposed.
 */
#include "frame/steps.h"

#include "frame/layer.h"
#include "frame/loading_time_frame.h"

namespace frame::steps {

const Step add{"add", [](const Opening& opening) { opening.layer.put(opening.window); }};

const Step addToSprites{
    "addToSprites", [](const Opening& opening) { SpriteFrame::getInstance().put(opening.window); }};

const Step name{
    "name", [](const Opening& opening) { opening.window.windowName = opening.request.windowName; }};

const Step show{"show", [](const Opening& opening) {
                  // While the content is awaited the step does nothing, so an unfilled window
                  // doesn't appear.
                  if (opening.window.content != ui::Window::Content::Awaited) opening.window.show();
                }};

const Step hidden{"hidden", [](const Opening& opening) { opening.window.setVisible(false); }};

// Nothing here ends the indicator, so a row with this step needs a window that does.
const Step busy{"busy", [](const Opening&) { LoadingTimeFrame::getInstance().startShow(); }};

const Step announce{"announce", [](const Opening&) { core::send(core::FIRST_NAME_READY); }};

const Step showBar{"showBar", [](const Opening&) { GameBottom::getInstance().setVisible(true); }};

const Step hideBar{"hideBar", [](const Opening&) { GameBottom::getInstance().setVisible(false); }};

}  // namespace frame::steps
