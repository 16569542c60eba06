#pragma once

#include "engine/scene/Director.h"
#include "engine/touch/KeyDispatcher.h"
#include "server/PracticeServer.h"

// The player asks for something, and presses the back key before the answer is there.
template <class Ask> void askAndLeave(practice::PracticeServer& server, Ask ask)
{
    server.misbehave(practice::Fault::DelayReply);
    ask();
    engine::Director::instance().getKeyDispatcher().back();
}
