// The game of another player, for tests that need two. SecondGame starts it and tells it what to do.
//
//   second-game GAME-ADDRESS CENTRE-ADDRESS DEVICE

#include "client/ClientHelpers.h"
#include "dialogs/AnimationLayer.h"
#include "engine/file/Settings.h"
#include "engine/touch/KeyDispatcher.h"
#include "engine/touch/TextInput.h"
#include "game/core/Global.h"
#include "game/login/LoginHandle.h"
#include "game/login/LoginRoad.h"
#include "game/login/LoginTarget.h"
#include "game/login/ServerLoginRecord.h"
#include "game/shop/ServerCashier.h"
#include "sample/role/Player.h"
#include "stage/Answers.h"
#include "stage/Assets.h"
#include "stage/Belongings.h"
#include "stage/ClockAhead.h"
#include "stage/Fingers.h"
#include "stage/GameStage.h"
#include "stage/OnlineGame.h"
#include "stage/Picture.h"
#include "stage/Pipe.h"
#include "stage/TemporaryFolder.h"

#include <cstdlib>
#include <optional>

using Words = std::vector<std::string>;

namespace {

struct {
    std::string gameAddress;
    std::string centreAddress;
    std::string device;
} place;

class SecondDevice : public GameStage {
protected:
    SecondDevice()
    {
        useGameData();
        useSharedSheets();
        engine::Settings::instance().reload();
        ServerLoginRecord::instance().init();
        Global::hasGotBulletinViewSettingFromServer = true;
        Global::OS_UDID = "device of " + place.device;
        ServerCashier::configer();
        Global::globalListenerList->addListener(Cashier::instance());
    }

    Words logIn(const std::string& account)
    {
        LoginTarget target;
        target.server.address = place.gameAddress;
        target.account = target.password = account;
        const int logins = countEvents(LoginHandle::eventLoaded);
        LoginRoad::logIn(target);
        EXPECT_TRUE(runUntil([&] { return countEvents(LoginHandle::eventLoaded) > logins; }));
        live(client::currentTimeMillis() + 1500);
        expectAnswers();
        hearNews(); // a game that took long to open its screen has lost its connection, and logs in once more
        expectAnswers();
        return {};
    }
    // The test's clock runs on while this game starts. Then the game lives through the time that it has missed.
    void followClock(std::int64_t ahead)
    {
        live(client::currentTimeMillis() + ahead - clockAhead());
        client::advanceClock(std::max<std::int64_t>(ahead - clockAhead(), 0));
    }
    void live(std::int64_t until)
    {
        // milliseconds that the game lives through at most: any time before them passes in one leap, as if the device
        // had slept
        constexpr std::int64_t longest = 2000;
        constexpr int frame = 17;
        client::advanceClock(std::max<std::int64_t>(until - client::currentTimeMillis() - longest, 0));
        do {
            client::run(client::currentTimeMillis());
            engine::runHandedOverCalls();
            pass(1.f / 60);
        } while (client::currentTimeMillis() + frame < until);
    }
    void expectAnswers()
    {
        EXPECT_TRUE(runUntil([] { return !AnimationLayer::instance()->isVisible(); }));
    }
    static Words complaint(const testing::AssertionResult& result) { return result ? Words {} : Words { result.message() }; }
    Words choose(const std::string& button)
    {
        if (!waitForButton(button))
            return { "there is no " + button + "; the screen says " + testing::PrintToString(texts()) };
        tapOn(button);
        return {};
    }
    Words tellBelongings() const
    {
        Words all;
        for (const auto& [name, amount] : belongingsOf(*Global::player)) {
            all.push_back(name);
            all.push_back(std::to_string(amount));
        }
        return all;
    }
    Words fidget(unsigned seed)
    {
        if (!fingers)
            fingers.emplace(seed);
        fingers->play();
        return {};
    }
    Words obey(const Words& order)
    {
        const std::string& what = order.at(1);
        if (what == "fidget")
            return fidget(static_cast<unsigned>(std::stoul(order.at(2))));
        if (what == "find hold")
            return complaint(Fingers::findHold([this](float seconds) { pass(seconds); }));
        expectAnswers();
        if (what == "log in")
            return logIn(order.at(2));
        if (what == "tap")
            tap({ std::stof(order.at(2)), std::stof(order.at(3)) });
        if (what == "tap on")
            tapOn(order.at(2));
        if (what == "choose")
            return choose(order.at(2));
        if (what == "back")
            director.getKeyDispatcher().back();
        if (what == "type")
            engine::TextInput::instance().type(order.at(2));
        if (what == "picture")
            savePicture(currentPicture(), order.at(2));
        if (what == "wait for")
            return complaint(waitFor(order.at(2)));
        if (what == "is shown")
            return isShown(order.at(2)) ? Words { "yes" } : Words {};
        if (what == "texts")
            return texts();
        if (what == "belongings") {
            hearNews(); // news of what has just been claimed
            expectAnswers();
            return tellBelongings();
        }
        if (what == "slowest answer")
            return { std::to_string(slowestAnswer()) };
        if (what == "open every screen")
            Fingers::openEveryScreen([this](float seconds) { pass(seconds); });
        if (what == "memory")
            return { std::to_string(memoryInUse()) };
        return {};
    }

    std::optional<Fingers> fingers;
    TemporaryFolder folder;
    ServerLink link { place.gameAddress, place.centreAddress };
};

} // namespace

TEST_F(SecondDevice, Obeys)
{
    Pipe pipe(STDIN_FILENO);
    for (Words order; pipe.hear(order);) {
        followClock(std::stoll(order.at(0)));
        pipe.say(obey(order));
    }
}

int main(int argc, char** argv)
{
    testing::InitGoogleTest(&argc, argv);
    testing::GTEST_FLAG(filter) = "*"; // the filter in the environment is meant for the test that has started this program
    if (argc != 4) {
        std::fprintf(stderr, "usage: %s GAME-ADDRESS CENTRE-ADDRESS DEVICE\n", argv[0]);
        return 2;
    }
    place = { argv[1], argv[2], argv[3] };
    // inherited from the test program that has started this one, and meant only for that one
    for (const char* shard : { "GTEST_TOTAL_SHARDS", "GTEST_SHARD_INDEX" })
        unsetenv(shard);
    return RUN_ALL_TESTS();
}
