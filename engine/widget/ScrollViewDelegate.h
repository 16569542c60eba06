#pragma once

#include "engine/base/Log.h"

namespace engine {

class Scroller;

// Hears what happens to a scroller.
class ScrollViewDelegate {
public:
    virtual ~ScrollViewDelegate() = default;

    // The content offset was set, or an animated change of it made a step.
    virtual void scrollViewDidScroll(Scroller*) { }
    virtual void scrollViewDidZoom(Scroller*) { }
    // The content was brought back into its limits, which ends every drag and every tap.
    virtual void scrollOver(Scroller*) { }
    // The content came to rest after a flick, or reached the place it was sent to.
    virtual void scrollViewDidStopMove(Scroller*) { log(LogLevel::Debug, "scrollViewDidStopMove"); }
    // One of two fingers was lifted.
    virtual void scrollViewDidStopZoom(Scroller*) { log(LogLevel::Debug, "scrollViewDidStopZoom"); }
};

} // namespace engine
