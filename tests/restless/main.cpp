// Taps, drags and presses the back key at random, like a child with a phone, while things happen to the player and the
// connection drops. With --pair, a second player of the same alliance does the same. After each minute of the game's
// time, the game must still take touches and know the same as the server, and both players must know the same of their
// alliance.
//
//   restless-fingers [--minutes 1] [--seed 1] [--account anna|admiral] [--tall] [--pair] [--screen NAME]
//
// The same seed finds the same faults again, if the server's answers come in the same order.

#include "game/alliance/Alliance.h"
#include "game/core/Global.h"
#include "game/core/Openable.h"
#include "game/login/LoginHandle.h"
#include "sample/role/Player.h"
#include "server/PlayerState.h"
#include "server/RealmState.h"
#include "server/alliance/AllianceActs.h"
#include "stage/Fingers.h"
#include "stage/Picture.h"
#include "stage/SecondGame.h"
#include "stage/WholeGame.h"

#include <cstring>
#include <filesystem>
#include <optional>

using namespace engine;

namespace {

struct Wish {
    int minutes = 1;
    unsigned seed = 1;
    std::string account = "anna";
    bool isTall = false;
    bool isPair = false; // whether a second player of the same alliance plays, too
    std::string screen; // a screen that is opened again and again
} wish;

constexpr const char* mateAccount = "captain";

class RestlessFingers : public WholeGame {
protected:
    RestlessFingers()
        : WholeGame(wish.isTall, { .hasStrangers = wish.isPair })
    {
        addAccounts();
    }

    // Adds the accounts that don't exist yet.
    void addAccounts()
    {
        game.server.addAccount("anna", "anna", { "Anna" });
        game.server.addAccount("admiral", "admiral", { "Admiral" }, practice::PlayerState::veteran);
        game.server.addAccount(mateAccount, mateAccount, { "Captain" }, practice::PlayerState::captain);
    }

    // Changes that other players or chance can cause.
    void letThingsHappen()
    {
        if (fingers.chance(3))
            game.server.dropConnections();
        addAccounts(); // a button in the settings may have deleted an account
        if (fingers.chance(5))
            game.server.edit(wish.account, [](practice::PlayerState& player) {
                player.give({ practice::PlayerState::Gems, 5 });
                player.news.resources = player.news.bag = player.news.troops = true;
            });
    }

    // Checks that both games know the same of their alliance. Others change it, too, and one game can hear of that
    // before the other, so it is tried several times.
    testing::AssertionResult seeTheSame(SecondGame& mate)
    {
        std::string difference;
        for (int tries = 0; tries < 5; ++tries) {
            hearNews();
            difference = differences(sharedOf(belongingsOf(*Global::player)), sharedOf(mate.belongings()));
            if (difference.empty() && Alliance::own())
                return testing::AssertionSuccess();
            live(2);
        }
        return testing::AssertionFailure() << "they see different things: " << difference;
    }

    // Puts both players into one alliance again, whatever they have done to it. Their games learn of that at the next
    // login.
    void reunite()
    {
        int mateId = 0;
        game.server.edit(mateAccount, [&](practice::PlayerState& mate) { mateId = mate.id; });
        game.server.edit(wish.account, [&](practice::PlayerState& player) {
            practice::RealmState& realm = *player.realm;
            practice::AlliancesState& alliances = realm.part<practice::AlliancesState>();
            practice::AllianceState* shared = alliances.of(player.id);
            if (!shared)
                shared = &found(realm, { .name = "Reunion " + std::to_string(alliances.lastId), .leader = player.id }, player.clock);
            practice::AllianceState* other = alliances.of(mateId);
            if (other == shared)
                return;
            if (other && other->leader() == mateId)
                alliances.all.erase(other->id);
            else if (other)
                std::erase_if(other->members, [&](const practice::MemberState& member) { return member.id == mateId; });
            join(realm, *shared, *realm.find(mateId), { .type = practice::AllianceEventState::CameInvited }, player.clock);
        });
    }

    static void tellWhere(int minute, std::optional<SecondGame>& mate)
    {
        const std::string picture = std::filesystem::temp_directory_path() / ("restless-" + wish.account + std::to_string(wish.seed));
        savePicture(currentPicture(), picture + ".png");
        if (mate)
            mate->savePicture(picture + "-mate.png");
        std::printf("in minute %d of seed %u: %s.png\n", minute, wish.seed, picture.c_str());
    }

    // Opens each screen once, so that caches are full. If memory still grows afterwards, something leaks.
    void fillCaches(std::optional<SecondGame>& mate)
    {
        Fingers::openEveryScreen([this](float seconds) { live(seconds); });
        logIn(wish.account);
        if (mate) {
            mate->openEveryScreen();
            mate->logInAnew();
        }
    }

    void compareMemory(int hour, std::optional<SecondGame>& mate)
    {
        constexpr double usualGrowth = 1.05;
        std::vector<std::size_t> memory { memoryInUse() };
        if (mate)
            memory.push_back(mate->memoryInUse());
        for (std::size_t i = 0; i < memory.size(); ++i) {
            std::printf("hour %d: %zu KB\n", hour, memory[i] / 1024);
            if (hour > 1) {
                EXPECT_LT(static_cast<double>(memory[i]), static_cast<double>(m_memoryBefore[i]) * usualGrowth);
            }
        }
        std::fflush(stdout); // shows the line at once, also if the output goes to a file
        m_memoryBefore = memory;
    }

    Fingers fingers { wish.seed };

private:
    std::vector<std::size_t> m_memoryBefore; // the memory of each game an hour ago
};

} // namespace

TEST_F(RestlessFingers, LeaveAGameThatGoesOn)
{
    constexpr float secondsATap = 0.4f;
    constexpr float pause = 0.1f; // seconds between two touches; in the remaining time the finger lies on the screen
    constexpr int hour = 60;
    constexpr int screenChance = 4;
    logIn(wish.account);
    std::optional<SecondGame> mate;
    if (wish.isPair)
        mate.emplace(game.server, mateAccount);
    if (wish.minutes > hour)
        fillCaches(mate);
    for (int minute = 1; minute <= wish.minutes && !HasFailure(); ++minute) {
        bool isFaulty = minute % 2 == 0; // in every second minute, some of the server's answers get lost, late or wrong
        for (float second = 0; second < 60; second += secondsATap) {
            if (!wish.screen.empty() && fingers.chance(screenChance))
                openScreen(wish.screen.c_str());
            fingers.play();
            if (mate)
                mate->fidget(wish.seed + 1);
            letThingsHappen();
            if (isFaulty && fingers.chance(3))
                game.server.misbehave(static_cast<practice::Fault>(fingers.below(4)));
            live(pause);
        }
        game.server.behave(); // the server stops losing answers; while an answer is missing, the busy ring keeps touches away
        EXPECT_TRUE(Fingers::findHold([this](float seconds) { live(seconds); }));
        if (mate) {
            EXPECT_TRUE(mate->findHold());
        }
        if (!isFaulty && !LoginHandle::instance().getLoginSid().empty())
            compareWithServer(!mate);
        if (HasFailure())
            tellWhere(minute, mate);
        if (mate)
            reunite();
        logIn(wish.account);
        if (mate) {
            mate->logInAnew();
            EXPECT_TRUE(seeTheSame(*mate));
        }
        if (minute % hour == 0)
            compareMemory(minute / hour, mate);
    }
}

int main(int argc, char** argv)
{
    testing::InitGoogleTest(&argc, argv);
    for (int i = 1; i < argc; ++i) {
        const char* value = i + 1 < argc ? argv[i + 1] : "";
        if (!std::strcmp(argv[i], "--minutes"))
            wish.minutes = std::atoi(value), ++i;
        else if (!std::strcmp(argv[i], "--seed"))
            wish.seed = static_cast<unsigned>(std::atoi(value)), ++i;
        else if (!std::strcmp(argv[i], "--account"))
            wish.account = value, ++i;
        else if (!std::strcmp(argv[i], "--screen"))
            wish.screen = value, ++i;
        else if (!std::strcmp(argv[i], "--tall"))
            wish.isTall = true;
        else if (!std::strcmp(argv[i], "--pair"))
            wish.isPair = true, wish.account = "admiral";
        else {
            std::fprintf(
                stderr, "usage: %s [--minutes 1] [--seed 1] [--account anna|admiral] [--tall] [--pair] [--screen NAME]\n", argv[0]);
            return 2;
        }
    }
    openHiddenWindow({ 640, wish.isTall ? 1136.f : 960.f }); // else the tests' stage opens the only window, always 960 high
    return RUN_ALL_TESTS();
}
