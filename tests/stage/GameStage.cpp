#include "stage/GameStage.h"

#include "client/ChangeQueue.h"
#include "client/Client.h"
#include "client/ClientHelpers.h"
#include "client/ConnectFactory.h"
#include "client/StandingClock.h"
#include "client/Timer.h"
#include "decor/MultipTextbox.h"
#include "dialogs/AnimationLayer.h"
#include "engine/base/MainThread.h"
#include "engine/touch/KeyDispatcher.h"
#include "game/core/DataAccessAtReturnHandle.h"
#include "game/core/Global.h"
#include "game/core/Openable.h"
#include "game/guide/GuideTarget.h"
#include "stage/Answers.h"
#include "stage/Assets.h"
#include "stage/Device.h"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <thread>
#include <typeinfo>

// The first button inside a node of the given class
static engine::MenuItem* findIcon(engine::Node& node, const std::string& className, bool isInside)
{
    if (!node.isVisible())
        return nullptr;
    isInside = isInside || std::string_view(typeid(node).name()).ends_with(className);
    if (auto* item = engine::as<engine::MenuItem>(&node); item && isInside)
        return item;
    for (const auto& child : node.getChildren())
        if (engine::MenuItem* found = findIcon(*child, className, isInside))
            return found;
    return nullptr;
}

// The game's requests that wait for an answer
static struct {
    int unanswered = 0;
    int looks = 0; // how often the test has looked for answers since the first unanswered request was sent
    int waits = 0; // how many answers, or logins, the player waits for
    std::int64_t waitsSince = 0;
    int slowest = 0; // the longest wait in this test, in seconds
} requests;

template <class Condition> static void look(Condition isThere, int& looks, int mostLooks = 300)
{
    const client::StandingClock clock;
    for (; !isThere() && looks < mostLooks; ++looks) {
        client::run(client::currentTimeMillis());
        engine::runHandedOverCalls();
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
}

void hearAnswers(int mostLooks)
{
    look([] { return requests.unanswered == 0; }, requests.looks, mostLooks);
}

int slowestAnswer() { return requests.slowest; }

void noteAnswer(int seconds) { requests.slowest = std::max(requests.slowest, seconds); }

static void noteWait(int code)
{
    if (code == DataAccessAtReturnHandle::eventStarted && requests.waits++ == 0)
        requests.waitsSince = client::currentTimeMillis();
    if (code != DataAccessAtReturnHandle::eventEnded || requests.waits == 0 || --requests.waits > 0)
        return;
    const std::int64_t wait = client::currentTimeMillis() - requests.waitsSince;
    if (wait < client::DataAccessHandler::replyTimeout) // a longer wait means that no answer has come
        noteAnswer(static_cast<int>(wait / 1000));
}

static engine::Ref<Answer> askForEcho()
{
    constexpr int echoPort = 9;
    auto answer = engine::make<Answer>();
    client::IoBuffer payload;
    client::dataAccessHandler()->access(Global::connect.get(), echoPort, &payload, answer.get(), 0);
    return answer;
}

GameStage::GameStage()
{
    requests = {};
    useGameTexts();
    Global::globalListenerList->addListener(this);
}

GameStage::~GameStage() { Global::globalListenerList->removeListener(this); }

// After a long frame, reads the answers that have come, before the game gives up their requests as unanswered.
static void catchUp()
{
    using Clock = std::chrono::steady_clock;
    static Clock::time_point before = Clock::now();
    if (Global::connect && Clock::now() - before > std::chrono::seconds(1))
        client::getConnectFactory()->listen();
    before = Clock::now();
}

void GameStage::pass(float seconds)
{
    std::int64_t now = client::currentTimeMillis();
    for (int frame = 0; frame < std::lround(seconds * 60); ++frame) {
        catchUp();
        hearAnswers();
        now += 17;
        client::advanceClock(now - client::currentTimeMillis()); // by exactly 17 ms, however long the frame took on a busy machine
        client::getTimer()->fire(client::currentTimeMillis());
        client::updateTheChangeMsgArray();
        Stage::pass(1.f / 60);
        if (AnimationLayer::instance()->isVisible())
            // Gives a busy machine time to answer before the game's clock, which runs faster here, ends the request.
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
}

static bool hasLine(engine::Node& node, const std::string& text)
{
    if (!node.isVisible())
        return false;
    if (auto* lines = engine::as<MultipTextbox>(&node); lines && lines->getText().find(text) != std::string::npos)
        return true;
    return std::ranges::any_of(node.getChildren(), [&](const auto& child) { return hasLine(*child, text); });
}

bool GameStage::isShown(const std::string& text) const
{
    engine::Scene* scene = engine::Director::instance().getRunningScene();
    return std::ranges::count(texts(), text) > 0 || (scene && hasLine(*scene, text));
}

std::optional<engine::Point> GameStage::placeOf(const std::string& button)
{
    if (button.starts_with('#')) {
        auto place = GuideTarget::find(button);
        return place ? std::optional(place->centre()) : std::nullopt;
    }
    engine::Scene* scene = engine::Director::instance().getRunningScene();
    engine::MenuItem* icon = button.starts_with('@') && scene ? findIcon(*scene, button.substr(1), false) : nullptr;
    if (!icon)
        return {};
    const engine::Size& size = icon->getContentSize();
    return icon->toWorld({ size.width / 2, size.height / 2 });
}

void GameStage::open(const std::string& screen, engine::Object* parameter)
{
    EXPECT_TRUE(openScreen(screen, parameter)) << screen;
    settle();
}

void GameStage::tapOn(const std::string& button)
{
    if (!button.starts_with('#') && !button.starts_with('@'))
        return Stage::tapOn(button);
    auto place = placeOf(button);
    ASSERT_TRUE(place) << "there is no " << button << "; the screen says " << testing::PrintToString(texts());
    tap(*place);
}

bool GameStage::waitForButton(const std::string& button)
{
    int frames = 20;
    return runUntil([&] { return hasButton(button) && --frames < 0 && !AnimationLayer::instance()->isVisible(); });
}

testing::AssertionResult GameStage::waitFor(const std::string& text)
{
    if (runUntil([&] { return isShown(text); }))
        return testing::AssertionSuccess();
    std::vector<std::string> shown = texts();
    std::reverse(shown.begin(), shown.end()); // names the topmost text first
    return testing::AssertionFailure() << "the screen says " << testing::PrintToString(shown);
}

void GameStage::settle(float seconds)
{
    pass(seconds);
    EXPECT_TRUE(runUntil([] { return !AnimationLayer::instance()->isVisible(); }));
    // Waits for the answer to an echo, which comes after all news that earlier requests have caused.
    if (Global::connect && Global::player) {
        int looks = 0;
        look([echo = askForEcho()] { return echo->isThere; }, looks);
    }
    pass(0.5f);
}

void GameStage::hearNews()
{
    if (!Global::connect)
        return;
    // Twice, since the server tells what has become due in the meantime only after the first answer.
    for (int i = 0; i < 2; ++i)
        ASSERT_TRUE(runUntil([echo = askForEcho()] { return echo->isThere; }));
}

void GameStage::choose(const std::string& button)
{
    EXPECT_TRUE(runUntil([] { return !AnimationLayer::instance()->isVisible(); }));
    tapOn(button);
    settle();
}

void GameStage::pressBack()
{
    director.getKeyDispatcher().back();
    settle();
}

void GameStage::closePane()
{
    ASSERT_TRUE(waitFor("Tap anywhere to close"));
    settle();
    tap({ 20, 20 });
    pass(1);
}

void GameStage::change(engine::Object* source, int code)
{
    events.push_back(code);
    noteWait(code);
    if (source != Global::handle)
        return;
    if (code == DataAccessAtReturnHandle::eventStarted && requests.unanswered++ == 0)
        requests.looks = 0;
    if (code == DataAccessAtReturnHandle::eventEnded)
        requests.unanswered = std::max(requests.unanswered - 1, 0);
}

int GameStage::countEvents(int code) const { return static_cast<int>(std::count(events.begin(), events.end(), code)); }
