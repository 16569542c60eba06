#include "engine/host/PressStamps.h"

#include <SDL.h>
#include <SDL_syswm.h>

namespace engine::host {

#ifdef SDL_VIDEO_DRIVER_X11

namespace {

// X11's own message about a press comes just before SDL's event, and has the time at which the button really went down.
int setPressTime(void*, SDL_Event* event)
{
    static Uint32 pressedAt = 0;
    if (event->type == SDL_SYSWMEVENT) {
        const SDL_SysWMmsg& message = *event->syswm.msg;
        if (message.subsystem == SDL_SYSWM_X11 && message.msg.x11.event.type == ButtonPress)
            pressedAt = static_cast<Uint32>(message.msg.x11.event.xbutton.time);
        return 0; // drops the message, which nothing else reads
    }
    if (event->type == SDL_MOUSEBUTTONDOWN && pressedAt)
        event->button.timestamp = pressedAt;
    return 1;
}

} // namespace

void stampPresses()
{
    SDL_EventState(SDL_SYSWMEVENT, SDL_ENABLE);
    SDL_SetEventFilter(setPressTime, nullptr);
}

#else

void stampPresses() { }

#endif

} // namespace engine::host
