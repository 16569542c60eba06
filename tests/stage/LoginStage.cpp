#include "stage/LoginStage.h"

#include "classLoad/ClassLoader.h"
#include "client/Client.h"
#include "client/ClientHelpers.h"
#include "dialogs/AnimationLayer.h"
#include "engine/file/Settings.h"
#include "game/activity/EfficientPromotionsHandler.h"
#include "game/core/Global.h"
#include "game/core/Openable.h"
#include "game/login/LoginHandle.h"
#include "game/login/ServerLoginRecord.h"
#include "sample/role/Player.h"
#include "server/LocalTime.h"
#include "stage/Assets.h"
#include "stage/Belongings.h"
#include "stage/LogCapture.h"

using namespace engine;

namespace {

constexpr int longerThanAnyRequest = 11'000;
constexpr const char* screens[] = { "MainScene", "CreateRoleScene", "BindRoleBorder", "RealLoginScene", "ServerList", "AccountLoginScene" };

std::set<std::string>& closedScreens()
{
    static std::set<std::string> names;
    return names;
}

struct ClosedDoor : Object, Openable {
    ClosedDoor(const char* screen, std::string& opened)
        : screen(screen)
        , opened(opened)
    {
    }
    void open(Object* parameter) override
    {
        std::string reason = textOf(parameter);
        opened += *screen + (reason.empty() ? "" : "(" + reason + ")");
    }
    const char* screen;
    std::string& opened;
};

} // namespace

// Takes a screen's place in the ClassLoader. If a test has closed the screen, it only notes that the game wanted to
// open it.
template <int index> struct Doorway : LoginStage {
    static void build() { screen = std::exchange(*ClassLoader::findClass(screens[index]), Clazz(&enter)); }
    static Ref<Object> enter()
    {
        if (closedScreens().contains(screens[index]))
            return make<ClosedDoor>(screens[index], opened);
        return screen.newInstance();
    }
    static inline Clazz screen;
};

template <int... indexes> static bool buildDoorways(std::integer_sequence<int, indexes...>)
{
    (Doorway<indexes>::build(), ...);
    return true;
}

// Sets the clock to the next day if midnight is near. A new day brings news, which only some tests expect.
static practice::Options awayFromMidnight(practice::Options options)
{
    constexpr int longestTest = 3600; // seconds of the game's clock
    const int left = practice::secondsToMidnight(client::currentTimeSeconds());
    if (left < longestTest)
        client::advanceClock(left * 1000LL);
    return options;
}

LoginStage::LoginStage(std::set<std::string> closed, practice::Options options)
    : game(awayFromMidnight(std::move(options)))
{
    [[maybe_unused]] static const bool isBuilt = buildDoorways(std::make_integer_sequence<int, std::size(screens)>());
    closedScreens() = std::move(closed);
    opened.clear();
    useGameData();
    useSharedSheets();
    Settings::instance().reload();
    ServerLoginRecord::instance().init();
    LoginHandle::instance().reset();
    while (AnimationLayer::instance()->decreaseCount() > 0) // ends waits that other tests have left
        ;
    Global::hasGotBulletinViewSettingFromServer = true;
    Global::reportAddress.clear();
    Global::serverVersion = 0; // the last test's server may have wanted a newer game
    Global::OS_UDID = "the-device";
}

LoginStage::~LoginStage()
{
    client::run(client::currentTimeMillis()); // lets the timers follow the clock, which the test may have set back
    {
        const LogCapture log; // keeps the log from telling of each request that now times out
        client::advanceClock(longerThanAnyRequest); // otherwise the next test would hear that this test's server doesn't answer
        client::run(client::currentTimeMillis());
    }
    LoginHandle::instance().reset();
    Global::player = nullptr;
    Global::hasGotBulletinViewSettingFromServer = false;
    EfficientPromotionsHandler::m_promotionArray.clear();
    EfficientPromotionsHandler::luckDrawPromotion = nullptr;
    client::setTimeGap(0);
    closedScreens().clear();
}

void LoginStage::logInAnew(const std::function<void()>& cause)
{
    constexpr int shortestConnection = 1000; // milliseconds; if a connection ends sooner, the game waits before it connects again
    client::advanceClock(shortestConnection);
    const int logins = countEvents(LoginHandle::eventLoaded);
    cause ? cause() : game.server.dropConnections();
    ASSERT_TRUE(runUntil([&] { return countEvents(LoginHandle::eventLoaded) > logins; }));
}

void LoginStage::loseTheAnswer(const std::function<void()>& order, int serverPort)
{
    if (HasFailure())
        return;
    hearNews(); // otherwise the answer to an earlier question could be the one that gets lost
    logInAnew([&] {
        game.server.misbehave(practice::Fault::CutReply, 1, serverPort);
        order();
        ASSERT_TRUE(runUntil([this] { return game.server.countFaultsLeft() == 0; }));
        client::advanceClock(longerThanAnyRequest);
    });
}

void LoginStage::expectSameAfterNewLogin(std::source_location where)
{
    const testing::ScopedTrace place(where.file_name(), static_cast<int>(where.line()), "the new login");
    hearNews();
    const Belongings before = belongingsOf(*Global::player);
    logInAnew();
    EXPECT_EQ(differences(before, belongingsOf(*Global::player)), "");
    settle();
}

std::string LoginStage::nextScreen()
{
    runUntil([] { return !opened.empty(); });
    pass(0.5f); // dialogs keep touches away while they open
    EXPECT_FALSE(AnimationLayer::instance()->isVisible());
    return std::exchange(opened, {});
}
