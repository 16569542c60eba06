#include "stage/GameStage.h"

#include "client/ChangeQueue.h"
#include "client/ClientHelpers.h"
#include "client/Timer.h"
#include "game/core/Global.h"
#include "scene/AnimationLayer.h"
#include "stage/Assets.h"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <thread>

GameStage::GameStage()
{
    useGameTexts();
    Global::globalListenerList->addListener(this);
    client::setChangeReceiver(Global::globalListenerList);
}

GameStage::~GameStage() { Global::globalListenerList->removeListener(this); }

void GameStage::pass(float seconds)
{
    std::int64_t now = client::currentTimeMillis();
    for (int frame = 0; frame < std::lround(seconds * 60); ++frame) {
        now += 17;
        client::advanceClock(now - client::currentTimeMillis()); // however long the frame took on a busy machine
        client::getTimer()->fire(client::currentTimeMillis());
        client::updateTheChangeMsgArray();
        Stage::pass(1.f / 60);
        if (AnimationLayer::instance()->isVisible())
            std::this_thread::sleep_for(std::chrono::milliseconds(1)); // or requests time out before a busy machine has answered
    }
}

testing::AssertionResult GameStage::waitFor(const std::string& text)
{
    auto isShown = [&] {
        auto shown = texts();
        return std::find(shown.begin(), shown.end(), text) != shown.end();
    };
    if (runUntil(isShown))
        return testing::AssertionSuccess();
    std::vector<std::string> shown = texts();
    std::reverse(shown.begin(), shown.end()); // what is in front comes first
    return testing::AssertionFailure() << "the screen says " << testing::PrintToString(shown);
}

void GameStage::settle(float seconds)
{
    pass(seconds);
    EXPECT_TRUE(runUntil([] { return !AnimationLayer::instance()->isVisible(); }));
    pass(0.5f);
}

void GameStage::choose(const std::string& button)
{
    tapOn(button);
    settle();
}

void GameStage::change(engine::Object*, int code) { events.push_back(code); }

int GameStage::countEvents(int code) const { return static_cast<int>(std::count(events.begin(), events.end(), code)); }
