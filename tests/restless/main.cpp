// Plays like a child with a phone: taps, drags and presses the back key at random, while things happen to the player and
// the line drops. After each minute of the game's time the game must still take touches and know what the server knows.
//
//   restless-fingers [--minutes 1] [--seed 1] [--account anna|admiral] [--tall] [--screen NAME]
//
// What it finds, it finds again with the same seed, as far as the answers come in the same order.

#include "engine/touch/KeyDispatcher.h"
#include "game/core/Openable.h"
#include "game/login/LoginHandle.h"
#include "restless/Buttons.h"
#include "scene/AnimationLayer.h"
#include "server/PlayerState.h"
#include "stage/Picture.h"
#include "stage/WholeGame.h"

#include <cstring>
#include <malloc.h>
#include <random>

using namespace engine;

extern "C" std::size_t __sanitizer_get_current_allocated_bytes() __attribute__((weak));

namespace {

struct Wish {
    int minutes = 1;
    unsigned seed = 1;
    std::string account = "anna";
    bool isTall = false;
    std::string screen; // that opens again and again
} wish;

std::size_t memoryInUse()
{
    return __sanitizer_get_current_allocated_bytes ? __sanitizer_get_current_allocated_bytes() : mallinfo2().uordblks;
}

void collectTouchLayers(Node& node, std::vector<std::pair<int, std::string>>& layers)
{
    if (auto* layer = as<Layer>(&node); layer && node.getParent() && layer->isTouchEnabled() && layer->isRunning())
        layers.emplace_back(layer->getTouchPriority(),
            nameOfClass(*node.getParent()) + "/" + nameOfClass(node) + (layer->isVisibleWithAncestors() ? "" : " (unseen)"));
    for (const auto& child : node.getChildren())
        collectTouchLayers(*child, layers);
}

// Who could keep touches away, the first to be asked first.
std::string touchHolders()
{
    constexpr std::size_t most = 8;
    AnimationLayer* ring = AnimationLayer::instance();
    int waits = ring->increaseCount() - 1;
    ring->decreaseCount();
    std::vector<std::pair<int, std::string>> layers;
    if (Scene* running = Director::instance().getRunningScene())
        collectTouchLayers(*running, layers);
    std::ranges::reverse(layers); // of equal ones the front is asked first
    std::ranges::stable_sort(layers, {}, &std::pair<int, std::string>::first);
    std::string text = std::to_string(waits) + " waits";
    for (std::size_t i = 0; i < std::min(layers.size(), most); ++i)
        text += ", " + layers[i].second + " " + std::to_string(layers[i].first);
    return text;
}

class RestlessFingers : public WholeGame {
protected:
    RestlessFingers()
        : WholeGame(wish.isTall)
    {
        addAccounts();
    }

    // Those that are there stay as they are.
    void addAccounts()
    {
        game.server.addAccount("anna", "anna", { "Anna" });
        game.server.addAccount("admiral", "admiral", { "Admiral" }, practice::PlayerState::veteran);
    }

    int chance(int percent) { return static_cast<int>(m_random() % 100) < percent; }
    Point anywhere()
    {
        Size size = director.getDesignSize();
        return { static_cast<float>(m_random() % static_cast<unsigned>(size.width)),
            static_cast<float>(m_random() % static_cast<unsigned>(size.height)) };
    }
    void fidget()
    {
        auto found = buttonsOnScreen();
        if (!found.empty() && chance(70))
            tap(centreOf(*found[m_random() % found.size()].get()));
        else if (chance(50))
            tap(anywhere());
        else if (chance(50))
            drag(anywhere(), anywhere());
        else
            director.getKeyDispatcher().back();
    }

    // What others and chance do to the player.
    void letThingsHappen()
    {
        if (chance(3))
            game.server.dropConnections();
        addAccounts(); // the settings have a button that gives one up
        if (chance(5))
            game.server.edit(wish.account, [](practice::PlayerState& player) {
                player.give({ practice::PlayerState::Gems, 5 });
                player.news.resources = player.news.bag = player.news.troops = true;
            });
    }

    // A finger finds a button that gives way, if need be once what lies above it has been closed.
    testing::AssertionResult takesTouches()
    {
        std::string holders;
        for (int second = 0; second < 30; ++second) {
            if (!runUntil([] { return !AnimationLayer::instance()->isVisible(); }))
                return testing::AssertionFailure() << "the busy ring turns on: " << touchHolders() << holders;
            for (const auto& item : buttonsOnScreen()) {
                if (!item || item->isSelected())
                    continue;
                touches.began(0, centreOf(*item.get()));
                bool gaveWay = item && item->isSelected();
                touches.cancelled(0);
                if (gaveWay)
                    return testing::AssertionSuccess();
            }
            holders += "\n  " + std::to_string(second) + " s: " + touchHolders();
            if (second > 3)
                second % 2 ? tap({ 320, 4 }) : director.getKeyDispatcher().back();
            live(1);
        }
        return testing::AssertionFailure() << "no button gives way; the screen says " << testing::PrintToString(texts())
                                           << "\nwho takes touches:" << holders;
    }

    std::mt19937 m_random { wish.seed };
};

} // namespace

TEST_F(RestlessFingers, LeaveAGameThatGoesOn)
{
    constexpr float secondsBetweenTaps = 0.4f;
    constexpr int hour = 60;
    constexpr int screenChance = 4;
    constexpr double usualGrowth = 1.05;
    logIn(wish.account);
    std::size_t memoryBefore = 0;
    for (int minute = 1; minute <= wish.minutes && !HasFailure(); ++minute) {
        bool isFaulty = minute % 2 == 0; // whose lost answers only a new login makes good
        for (float second = 0; second < 60; second += secondsBetweenTaps) {
            if (!wish.screen.empty() && chance(screenChance))
                openScreen(wish.screen.c_str());
            fidget();
            letThingsHappen();
            if (isFaulty && chance(3))
                game.server.misbehave(static_cast<practice::Fault>(m_random() % 4));
            live(secondsBetweenTaps);
        }
        game.server.behave(); // while it is silent, the ring rightly turns
        EXPECT_TRUE(takesTouches());
        if (!isFaulty && !LoginHandle::instance().getLoginSid().empty())
            compareWithServer();
        if (HasFailure()) {
            std::string picture = "/tmp/restless-" + wish.account + std::to_string(wish.seed) + ".png";
            savePicture(currentPicture(), picture);
            std::printf("in minute %d of seed %u: %s\n", minute, wish.seed, picture.c_str());
        }
        logIn(wish.account);
        if (minute % hour)
            continue;
        std::size_t memory = memoryInUse();
        std::printf("hour %d: %zu KB\n", minute / hour, memory / 1024);
        std::fflush(stdout); // into a file, too
        if (memoryBefore) {
            EXPECT_LT(static_cast<double>(memory), static_cast<double>(memoryBefore) * usualGrowth);
        }
        memoryBefore = memory;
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
        else {
            std::fprintf(stderr, "usage: %s [--minutes 1] [--seed 1] [--account anna|admiral] [--tall] [--screen NAME]\n", argv[0]);
            return 2;
        }
    }
    return RUN_ALL_TESTS();
}
