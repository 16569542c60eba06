#pragma once

#include "engine/scene/Director.h"
#include "engine/touch/KeyDispatcher.h"
#include "server/PracticeServer.h"

// Lets the player send a request and press the back key before the answer has come.
template <class Ask> void askAndLeave(practice::PracticeServer& server, Ask ask)
{
    engine::Director& director = engine::Director::instance();
    server.misbehave(practice::Fault::DelayReply);
    ask();
    director.getKeyDispatcher().back();
    // The key acts after 0.3 s. In these frames nobody reads the answer, however soon it comes on a busy machine.
    for (int frame = 0; frame < 20; ++frame)
        director.step(1.f / 60);
}
