#include "stage/Press.h"

#include "client/ClientHelpers.h"
#include "engine/scene/Director.h"
#include "engine/touch/TouchDispatcher.h"

#include <chrono>
#include <thread>

using namespace engine;

void pressFor(float seconds, Point place)
{
    // In milliseconds. The game does some things at fixed intervals, which mustn't be multiples of a frame.
    constexpr int frame = 16;
    TouchDispatcher& touches = Director::instance().getTouchDispatcher();
    touches.began(0, place);
    for (int passed = 0; passed < static_cast<int>(seconds * 1000); passed += frame) {
        client::advanceClock(frame);
        Director::instance().step(static_cast<float>(frame) / 1000);
        std::this_thread::sleep_for(std::chrono::milliseconds(1)); // otherwise requests would time out before a busy machine has answered
    }
    touches.ended(0, place);
}
