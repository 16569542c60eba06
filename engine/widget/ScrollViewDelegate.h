#pragma once

#include "engine/base/Log.h"

namespace engine {

class Scroller;

class ScrollViewDelegate {
public:
    virtual ~ScrollViewDelegate() = default;

    // The content offset was set, or an animation has moved it a step further.
    virtual void scrollViewDidScroll(Scroller*) { }
    virtual void scrollViewDidZoom(Scroller*) { }
    // A drag or a tap has ended. Content beyond its limits only begins to glide back now.
    virtual void scrollOver(Scroller*) { }
    // The content came to rest after a drag, or has reached the offset given to startMove.
    virtual void scrollViewDidStopMove(Scroller*) { log(LogLevel::Debug, "scrollViewDidStopMove"); }
    // A pinch has ended, since one of the two fingers was lifted.
    virtual void scrollViewDidStopZoom(Scroller*) { log(LogLevel::Debug, "scrollViewDidStopZoom"); }
};

} // namespace engine
