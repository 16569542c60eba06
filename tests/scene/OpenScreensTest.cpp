#include "client/ClientHelpers.h"
#include "dialogs/AnimationLayer.h"
#include "game/core/Openable.h"
#include "scene/shop/QuartermasterScene.h"
#include "server/PlayerState.h"
#include "server/RealmState.h"
#include "server/activities/GemDays.h"
#include "server/activities/Week.h"
#include "server/alliance/AllianceState.h"
#include "server/alliancewar/WarChestState.h"
#include "server/arena/ArenaState.h"
#include "server/boss/LeviathanState.h"
#include "server/campaign/CampaignState.h"
#include "server/crossserver/CrownState.h"
#include "server/crossserver/LadderState.h"
#include "server/equipment/ArmouryState.h"
#include "server/escort/EscortState.h"
#include "server/friends/FriendsState.h"
#include "server/lottery/LotteryState.h"
#include "server/officers/OfficersState.h"
#include "server/shop/ShopState.h"
#include "server/spies/SpiesState.h"
#include "server/tasks/TasksState.h"
#include "server/titles/TitlesState.h"
#include "server/welfare/WelfareState.h"
#include "stage/CutLine.h"
#include "stage/ScreensStage.h"

#include <functional>
#include <regex>
#include <set>

using namespace engine;
using practice::PlayerState;

namespace {

// Changes each of a player's amounts a little.
void changeNumbers(PlayerState& admiral)
{
    constexpr int experience = 6, gems = 7, reputation = 10, letters = 17;
    for (std::size_t kind = PlayerState::Metal; kind <= PlayerState::Money; ++kind)
        admiral.resources[kind] -= 12'345;
    admiral.resources[PlayerState::GemsBought] += 5'000;
    admiral.resources[PlayerState::HonourCoins] += 3;
    admiral.give({ experience, 200'000 });
    admiral.give({ gems, 1111 });
    admiral.give({ reputation, 3 });
    admiral.give({ letters, 2, 61009 });
    for (auto [sid, count] : std::map(admiral.props))
        admiral.addProp(sid, 1);
    for (int sid : { 41101, 41102, 41201 })
        addEquipment(admiral, sid, 1);
    for (auto& [sid, count] : admiral.ships)
        count += 3;
    admiral.prosperity = std::max(admiral.prosperity - 50, 100);
    admiral.energy = std::max(admiral.energy - 1, 3);
    admiral.news.resources = admiral.news.troops = admiral.news.prosperity = admiral.news.energy = true;
}

void letAllRunOut(PlayerState& admiral)
{
    constexpr int soon = 12, shipyard = 10, battleship = 10009;
    const int end = client::currentTimeSeconds() + soon;
    for (auto& [site, building] : admiral.buildings)
        if (admiral.runningJobs() < admiral.buildQueues && building.level < building.data().number("maxLevel")) {
            building.endsAt = end;
            building.seconds = soon;
        }
    admiral.buildings[shipyard].orders = { { battleship, 1, soon, end } };
    for (int service : { 1, 2, 3, 4, 5, 9, 207, 209, 501, 2021, 2022, 2031 })
        admiral.services[service] = end;
    for (int shelf : { 101, 102, 103 })
        admiral.part<practice::OfficersState>().readings[shelf] = end;
    for (int* time : { &admiral.monthCardEndsAt, &admiral.onlineRewardAt, &admiral.part<practice::TasksState>().daily.freeAt,
             &admiral.part<practice::ShopState>().giftPackEndsAt, &admiral.part<practice::ArenaState>().waitsUntil,
             &admiral.part<practice::CrownFighterState>().waitsUntil, &admiral.part<practice::WelfareState>().nextFreeDraw,
             &admiral.part<practice::CampaignState>().ruinsEndAt })
        *time = end;
    for (auto& [sid, endsAt] : admiral.part<practice::TitlesState>().won)
        endsAt = end;
    for (practice::LimitedAwardState& award : admiral.part<practice::WelfareState>().limited)
        award.endsAt = end;
    practice::AllianceState& alliance = *admiral.realm->part<practice::AlliancesState>().of(admiral.id);
    alliance.doubledUntil = end;
    alliance.coolsDownUntil = end + 1;
}

// Lets the player have done or bought as much as a day allows, or a part of it.
void spendTheDay(PlayerState& admiral)
{
    constexpr int rift = 21;
    const int today = practice::dayOf(client::currentTimeSeconds());
    admiral.part<practice::TasksState>().daily.done = 3;
    admiral.part<practice::TasksState>().daily.resets = admiral.part<practice::TasksState>().daily.reputationClaims = 1;
    auto& campaign = admiral.part<practice::CampaignState>();
    campaign.riftResets = 1;
    campaign.beatenPoints[rift] = 7;
    for (auto& [sid, convoy] : campaign.armsConvoys)
        convoy.fights = convoy.resets = 1;
    admiral.energyBought = 2;
    admiral.planes = 0;
    auto& shop = admiral.part<practice::ShopState>();
    for (auto [sid, count] : shop.discounts())
        shop.discountsBought[sid] = count;
    shop.hasFreePackage = false;
    auto& welfare = admiral.part<practice::WelfareState>();
    welfare.hasLoginAward = welfare.hasMeal = false;
    welfare.freeDraws = 3;
    welfare.lowDraws = 10;
    welfare.highDraws = 20;
    welfare.boxes = 3;
    auto& donor = admiral.part<practice::DonorState>();
    donor.steps = { 2, 2, 2, 2, 2, 2 };
    donor.points = 30;
    donor.hasFreeBox = false;
    donor.fights = 2;
    auto& arena = admiral.part<practice::ArenaState>();
    arena.fights = 3;
    arena.isAwardTaken = true;
    auto& ladder = admiral.part<practice::LadderState>();
    ladder.fights = 3;
    ladder.boughtFights = ladder.refreshes = 1;
    for (const practice::LadderGood& good : practice::ladderGoods(today))
        ladder.bought[good.sid] = 1;
    admiral.part<practice::CrownFighterState>().supportDay = today;
    auto& war = admiral.part<practice::WarShareState>();
    war.donations = 2;
    war.bought[2021] = 1;
    war.bought[2018] = 1;
    auto& lottery = admiral.part<practice::LotteryState>();
    lottery.luckDraws = lottery.luckyDraws = 9;
    lottery.hasFreePiece = false;
    auto& officers = admiral.part<practice::OfficersState>();
    officers.boxes = { { 1, 1 }, { 2, 1 }, { 3, 1 } };
    officers.duels = officers.deepDigs = 2;
    officers.renewals = 2;
    officers.bought = { 0, 1 };
    auto& escort = admiral.part<practice::EscortState>();
    escort.plunders = escort.escorts = escort.draws = 1;
    admiral.part<practice::HauntedState>().helps = 2;
    admiral.part<practice::SpiesState>().purchases = 1;
    auto& friends = admiral.part<practice::FriendsState>();
    friends.sentTo = friends.friends;
    friends.taken = 2;
    admiral.part<practice::GemDaysState>().spent += 500;
}

class OpenScreensTest : public ScreensStage {
protected:
    void open(const std::string& screen)
    {
        openByName(screen);
        hearNews();
        settle();
        hearNews(); // the first news may have made the screen ask again: gets the answers to that, too
        pass(0.5f);
    }
    void wait(int seconds)
    {
        constexpr int step = 5; // shorter than the time after which the game gives a connection up
        for (; seconds > 0; seconds -= step) {
            client::advanceClock(step * 1000);
            hearNews();
            pass(0.1f);
        }
    }
    void closeAll()
    {
        while (director.getRunningScene()->getChildren().size() > m_empty)
            director.getRunningScene()->getChildren().back()->removeFromParent();
        settle();
    }
    std::vector<std::string> textsButTimes() const
    {
        static const std::regex time(R"(\d+[dhms](\d+[hms])?|\d\d:\d\d)");
        std::vector<std::string> all;
        for (const std::string& text : texts())
            all.push_back(std::regex_replace(text, time, "a while"));
        return all;
    }
    // The texts on an open screen after a change, and the texts on the same screen when it is opened again
    std::pair<std::vector<std::string>, std::vector<std::string>> changeBehind(
        const std::string& screen, const std::function<void()>& change)
    {
        prepare();
        open(screen);
        EXPECT_EQ(!texts().empty(), opensForVeteran(screen)) << screen;
        change();
        hearNews();
        pass(1.5f);
        hearNews();
        auto shown = textsButTimes();
        closeAll();
        open(screen);
        auto anew = textsButTimes();
        closeAll();
        return { shown, anew };
    }
    // Changes the player before each screen, and leaves it open for so many seconds. Then its texts must be those of a screen
    // that is opened again. Numbers can differ, since there is income. The `others` are left out.
    void expectSameButNumbers(
        const std::set<std::string_view>& others, const std::string& numbers, int seconds, const std::function<void()>& before)
    {
        const std::regex number(numbers);
        for (const std::string& screen : screensByName()) {
            if (others.contains(screen))
                continue;
            before();
            auto [shown, anew] = changeBehind(screen, [&] { wait(seconds); });
            for (auto* texts : { &shown, &anew })
                for (std::string& text : *texts)
                    text = std::regex_replace(text, number, "#");
            if (!shown.empty()) { // a screen that has closed shows no texts
                EXPECT_EQ(shown, anew) << screen;
            }
        }
    }

private:
    std::size_t m_empty = director.getRunningScene()->getChildren().size();
};

} // namespace

TEST_F(OpenScreensTest, TellTheSameAsWhenTheyAreOpenedAgain)
{
    // Left out: these screens tell of other roles or alliances as the server has last ranked them, mark what is new until the player
    // looks elsewhere, or show a battle that goes on.
    const std::set<std::string_view> others { "AllianceEnemyInfoScene", "ChangePlayerBorder", "EfficientPromotionsScene", "FightScene" };
    auto change = [this] { game.server.edit("admiral", changeNumbers); };
    for (const std::string& screen : screensByName())
        if (!others.contains(screen)) {
            auto [shown, anew] = changeBehind(screen, change);
            if (shown != anew) // tries again, since the port may have earned something between both looks at the screen
                std::tie(shown, anew) = changeBehind(screen, change);
            EXPECT_EQ(shown, anew) << screen;
        }
}

// These screens ask two questions. While the line is cut, it keeps a single request, and the busy ring would turn until the other
// has run out of time.
TEST_F(OpenScreensTest, KeepNoTouchesAwayOnceALineIsBackThatWasCutAsTheyOpened)
{
    const std::function<void()> openings[] { [] { openScreen("BulletinScene"); }, [] { openScreen("ShareActivityScene"); },
        [] { QuartermasterScene::create()->slideIn(); } };
    for (const auto& openOne : openings) {
        logInAnew([&] {
            cutLine();
            openOne();
        });
        hearNews();
        pass(2);
        EXPECT_FALSE(AnimationLayer::instance()->isVisible()) << &openOne - openings;
        settle();
        closeAll();
    }
}

TEST_F(OpenScreensTest, TellTheSameOnceAllHasRunOut)
{
    // Left out: CrossServerWarScene stays on the round that the player looks at, and EfficientPromotionsScene marks what is new until he
    // looks elsewhere.
    expectSameButNumbers(
        { "CrossServerWarScene", "EfficientPromotionsScene" }, "[0-9.]+[KM]?", 15, [this] { game.server.edit("admiral", letAllRunOut); });
}

TEST_F(OpenScreensTest, TellTheSameOnceANewDayHasBegun)
{
    // These screens are left out: they choose their page when they open, mark what is new until the player looks elsewhere,
    // count days from a certain hour, or show a battle that goes on.
    expectSameButNumbers(
        { "BulletinScene", "CrossServerWarScene", "DailyScene", "EfficientPromotionsScene", "FightScene", "SupportCenterScene" },
        "[0-9.]+[KM]", 20, [this] {
            constexpr int secondsBefore = 12;
            const int now = client::currentTimeSeconds();
            client::advanceClock((practice::secondsToDay(practice::dayOf(now) + 1, now) - secondsBefore) * 1000LL);
            game.server.edit("admiral", spendTheDay);
        });
}
