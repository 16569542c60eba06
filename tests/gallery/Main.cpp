/*
 * Registers pages for the main screen, the world map, buildings, tasks and several popups. Small
 * factories turn a screen's name, a create function or a number into the function that a Page
 * stores; nothing is opened until that function is called with a stage. Pages that need a special
 * state change Global::player first and create the screen afterwards. Pages made with news() work
 * the other way round: the main screen is added first and then an event is fired at it.
 */
#include "gallery/GamePage.h"

#include "client/ClientHelpers.h"
#include "client/IoBuffer.h"
#include "game/building/BuildingSite.h"
#include "game/core/Openable.h"
#include "game/core/Tell.h"
#include "game/main/PlayerPushes.h"
#include "sample/island/Island.h"
#include "sample/island/StayEvent.h"
#include "sample/role/Player.h"
#include "sample/task/Achievement.h"
#include "scene/main/GuideAwardTip.h"
#include "scene/main/MainScene.h"
#include "scene/main/OnlineRewards.h"
#include "scene/main/ReinforcementsPopup.h"
#include "scene/social/PlayerInfoScene.h"
#include "scene/task/CombatGuideScene.h"
#include "stage/BusyPlayer.h"

using namespace engine;

namespace {

// Wraps the site and type in a BuildingSite, the parameter that building screens are opened with.
// It is made anew each time the page is filled.
std::function<void(Layer&)> building(const char* screen, int site, int type)
{
    return [=](Layer& stage) {
        asPlayer(stage, [=](Node&) {
            auto which = make<BuildingSite>(site, type);
            openScreen(screen, which.get());
        });
    };
}

// Takes the address of a static create function without parameters. The overload further down
// takes a name instead; the argument decides, so &OnlineRewards::create comes here and a string
// literal goes there.
template <class Screen> std::function<void(Layer&)> screen(Ref<Screen> (*create)())
{
    return [create](Layer& stage) { asPlayer(stage, [create](Node& page) { page.addChild(create()); }); };
}

Page skills("Commander skills", screen(&PlayerInfoScene::createWithSkills));
Page gift("Online gift", screen(&OnlineRewards::create));
Page firstThings("Tutorial's reward", screen(&GuideAwardTip::create));
Page supplies("Reinforcements", [](Layer& stage) {
    asPlayer(stage, [](Node& page) {
        // Set before the popup is created, with a time derived from 3600 seconds, so the popup
        // finds it in place.
        Global::player->setReinforcementsTime(client::timeIn(3600));
        page.addChild(ReinforcementsPopup::create(nullptr));
    });
});
Page mainScreen("Main screen", [](Layer& stage) { asPlayer(stage, [](Node& page) { page.addChild(MainScene::create()); }); });
Page busyScreen("Main screen busy", [](Layer& stage) {
    asPlayer(stage, [](Node& page) {
        // The player is made busy before the main screen exists, so the screen is built from that
        // state.
        makeBusy(*Global::player);
        page.addChild(MainScene::create());
    });
});
// Opens the main screen and then calls `tell`, which fires news that a server seldom sends
std::function<void(Layer&)> news(std::function<void()> tell)
{
    // The function is moved into the outer closure and copied into the inner one, so filling the
    // page again still finds it intact.
    return [tell = std::move(tell)](Layer& stage) {
        asPlayer(stage, [tell](Node& page) {
            page.addChild(MainScene::create());
            tell();
        });
    };
}
Page gemsSpent("Main screen gems", news([] {
    // Both values live on the stack and are passed by address, so they are valid only until
    // changeOO returns.
    Bool isGain(false);
    Integer amount(305);
    Global::globalListenerList->changeOO(nullptr, PlayerPushes::eventGems, &isGain, &amount);
}));
Page powerGained("Main screen power", news([] {
    auto push = make<client::IoBuffer>();
    // Writes the raised score, not the gain: a player with 5000 sends 6250. The zero byte must
    // follow it, as the buffer is read in the order of writing.
    push->writeInt(Global::player->getFightScore() + 1250);
    push->writeByte(0);
    Global::globalListenerList->changeO(nullptr, PlayerPushes::eventPower, push.get());
}));
Page marquee("Main screen marquee", news([] {
    auto text = make<String>("The lighthouse keeper wishes all captains a quiet watch, and asks them to mind the ferry.");
    fire(PlayerPushes::eventMarquee, text.get());
}));
Page worldMap("World map", [](Layer& stage) {
    asPlayer(stage, [](Node& page) {
        auto atWork = make<StayEvent>(); // a fleet on the island next to the player's island
        atWork->setType(PlayerEvent::Stay);
        atWork->setTargetIndex(Global::player->getIsLandIndex() + 1);
        // The fleet joins the island's list before the main screen and its world panel are built
        // from it.
        Global::player->getIsland()->getActionFleet().push_back(atWork);
        auto main = MainScene::create();
        page.addChild(main);
        // Called once the main screen hangs in the page, not on a loose node.
        main->openWorldPanel();
    });
});
Page yard("Building yard", building("ChuanWuScene", 10, 6));
Page research("Building research", building("TechnologyScene", 2, 8));
Page workshop("Building workshop", building("PropBuildingScene", 5, 9));
Page newMine("Building new mine", building("CreateBuildingScene", 20, 0));

// The number selects the page of the task screen: 0 and 1 are used through this helper, while the
// achievements page below passes 2 itself.
std::function<void(Layer&)> tasks(int page)
{
    return [=](Layer& stage) {
        asPlayer(stage, [=](Node&) {
            auto which = make<Integer>(page);
            openScreen("TaskScene", which.get());
        });
    };
}

std::function<void(Layer&)> screen(const char* name)
{
    return [=](Layer& stage) { asPlayer(stage, [=](Node&) { openScreen(name); }); };
}

Page combatGuide("Grow stronger", [](Layer& stage) { asPlayer(stage, [](Node& page) { page.addChild(CombatGuideScene::create()); }); });
Page littleHelper("Little helper", screen("LittleHelperScene"));
Page reputation("Reputation", screen("ReputationScene"));
Page mainTasks("Tasks", tasks(0));
Page dailyTasks("Tasks of the day", tasks(1));
Page achievements("Tasks achieved", [](Layer& stage) {
    asPlayer(stage, [](Node&) {
        // The result is dereferenced at once, so the sample player must own achievement 10.
        Achievement& done = *Global::player->getAchievementBySid(10);
        // Progress is raised to the achievement's own maximum and the sort number set to match, so
        // both agree when the screen opens.
        done.setAchievementProgress(done.getMaxProgress());
        done.setSortNum(Achievement::Done);
        // The temporary Integer lives until the end of the whole statement, which covers the call
        // that uses its raw pointer.
        openScreen("TaskScene", make<Integer>(2).get());
    });
});

} // namespace
