#pragma once

#include "engine/scene/Director.h"
#include "engine/touch/KeyDispatcher.h"
#include "server/PracticeServer.h"

// Lets the player send a request and press the back key before the answer has come.
template <class Ask> void askAndLeave(practice::PracticeServer& server, Ask ask)
{
    server.misbehave(practice::Fault::DelayReply);
    ask();
    engine::Director::instance().getKeyDispatcher().back();
}
