/*
 * Loads a player from the state of the practice server, lets time pass or sends him pushes, and
 * compares the game with the server or with fixed numbers. A test that needs a special start
 * changes `state` before load() or play(), since these write the record that the game reads. After
 * that, pass() moves server and game together, while letClockRun() only moves the clock, so that
 * something can be due before the game has noticed. Tables and factories are shared by all tests,
 * so a test that changes a table puts it back.
 */
#include "common/AttributeId.h"
#include "game/activity/EfficientPromotionsHandler.h"
#include "game/core/GameDataPushHandle.h"
#include "game/main/PlayerPushes.h"
#include "sample/Factories.h"
#include "sample/LoadedPlayer.h"
#include "sample/building/Building.h"
#include "sample/building/CommandCenter.h"
#include "sample/building/Produce.h"
#include "sample/campaign/RuinsPointInfo.h"
#include "sample/island/Island.h"
#include "sample/prop/NormalProp.h"
#include "sample/prop/Prop.h"
#include "sample/prop/Ship.h"
#include "sample/role/AttrAdjustment.h"
#include "sample/role/Bubble.h"
#include "sample/role/FriendInfo.h"
#include "sample/role/VipRestrictedToBuy.h"
#include "sample/service/Service.h"
#include "sample/task/CombinationTask.h"
#include "sample/task/Task.h"
#include "stage/LogCapture.h"

#include <limits>

using namespace engine;
using client::IoBuffer;

namespace {

// Fits into the two bytes of a sid, but the game knows nothing by this number.
constexpr int unknownSid = 65000;
constexpr int shipyard = 10;
constexpr int secondYard = 11;
constexpr int metalMine = 15;
// The attributes for output follow each other in the order of the resources, so the kind is simply
// added.
constexpr int outputOfMetal = AttributeId::output + Building::Metal;

// How the game moves the player on by itself, also where the static data or the server's messages aren't as expected.
class PlayerRulesTest : public LoadedPlayer {
protected:
    // Returns the queue itself and no copy, so a test can change an order that is under way.
    static std::vector<Ref<Product>>& ordersOf(int site) { return as<Produce>(building(site))->getProduceQueue(); }
    // Writes a building as the pushes have it. `left` is both the time that remains and the whole
    // time, so the job seems to have just begun. With 0 the building arrives with its work done.
    static void writeBuilding(IoBuffer& buffer, int sid, int level, int left, int site)
    {
        buffer.writeShort(sid);
        buffer.writeByte(level);
        buffer.writeInt(left);
        buffer.writeInt(left);
        buffer.writeByte(site);
        buffer.writeInt(0);
    }
    static int percentOfMetal() { return Global::player->getAttrAdjustment()->getPercent(outputOfMetal); }
};

// Records what the game tells its listeners. An upgrade's end comes through changeO and a delivery
// through changeOO, and both count as ends, so a test can ask for exactly one whichever it was.
// secondsToEnergy stays -1 until the game has told a time, because 0 is a valid one.
struct Listener : client::ChangeListener {
    void change(Object*, int code) override { codes.push_back(code); }
    void changeO(Object*, int code, Object*) override { ends += code == Building::eventFinished; }
    void changeI(Object*, int code, int value) override
    {
        if (code == Player::eventEnergy)
            secondsToEnergy = value;
    }
    void changeOO(Object*, int code, Object*, Object*) override { ends += code == Produce::eventDelivered; }
    std::vector<int> codes;
    int ends = 0; // how many jobs and orders have ended
    int secondsToEnergy = -1;
};

} // namespace

TEST_F(PlayerRulesTest, SpiesTakeAsMuchOfTheOutputAsTheServerSays)
{
    constexpr int damage = 2031;
    state.services[damage] = client::currentTimeSeconds() + 3600;
    play();
    pass(600);
    // Kinds count from 1, but the server's array from 0.
    for (int kind = Building::Metal; kind <= Building::Money; ++kind)
        EXPECT_EQ(Global::player->getResource(kind), state.resources[static_cast<std::size_t>(kind - 1)]) << kind;
}

TEST_F(PlayerRulesTest, AWholePlayerPushGoesUnnoticed)
{
    int now = client::currentTimeSeconds();
    // After 40 seconds both jobs are still under way, so the push replaces a player in the middle
    // of his work. After 60 more, 100 seconds have passed: the upgrade of 90 and the order of 50
    // must both have ended, once each.
    state.buildings[metalMine].endsAt = now + 90;
    state.buildings[metalMine].seconds = 90;
    state.buildings[shipyard].orders = { { 10001, 5, 50, now + 50 } };
    play();
    // These three are set in the game alone. The server's state has no part in them, so the new
    // player can only have them from the old one.
    Global::player->setIsLandIndex(1234);
    Global::player->setWorldChatNum(3);
    Global::player->getFriendList().push_back(make<FriendInfo>(7, "Eve", 50001, 51001, false, true));
    pass(40);
    std::vector<std::int64_t> before = figures();
    // Holding the old player keeps his memory in use. Otherwise the new one could get the same
    // address, and the comparison below would prove nothing.
    Ref<Player> old = Global::player;
    push(6, [this](IoBuffer& block) { state.write(block, client::currentTimeSeconds()); });
    ASSERT_NE(Global::player, old);
    EXPECT_EQ(figures(), before);
    EXPECT_EQ(Global::player->getIsLandIndex(), 1234);
    EXPECT_EQ(Global::player->getWorldChatNum(), 3);
    EXPECT_TRUE(Global::player->checkFriendList("Eve"));
    pass(60);
    EXPECT_EQ(building(metalMine)->getLevel(), 4);
    EXPECT_EQ(Global::player->getIsland()->getShipsNumBySid(10001), 45);
    std::vector<std::int64_t> lived = figures();
    // Now the player is read afresh from the server. What the game has worked out by itself has to
    // equal that.
    Global::player->getIsland()->stopTimer();
    load();
    EXPECT_EQ(figures(), lived);
}

TEST_F(PlayerRulesTest, JobsEndOnceAndPayOnce)
{
    play();
    std::int64_t exp = Global::player->getExp();
    auto arrive = [](int left) {
        return [left](IoBuffer& buffer) {
            buffer.writeByte(1);
            writeBuilding(buffer, Building::Metal, 3, left, metalMine);
        };
    };
    push(41, arrive(0)); // the upgrade has ended already
    pass(2);
    EXPECT_EQ(building(metalMine)->getLevel(), 3);
    EXPECT_EQ(Global::player->getExp(), exp);

    push(41, arrive(5));
    letClockRun(8); // the upgrade is due, but the timer hasn't run yet
    // Ends the upgrade that is due. The timer then runs in pass(1) and must not end it again: the
    // level goes from 3 to 4, not to 5.
    Global::player->getIsland()->initNowBilding();
    pass(1);
    EXPECT_EQ(building(metalMine)->getLevel(), 4);
    EXPECT_GT(Global::player->getExp(), exp);
    EXPECT_TRUE(Global::player->getIsland()->getBuildingProcessArray().empty());
}

// The tutorial waits for the end of a job, and the port shows the new level.
TEST_F(PlayerRulesTest, WorkThatTheServerEndsIsToldWhateverPushBringsIt)
{
    constexpr int changedOrders = 75;
    constexpr int friendsHelp = 83;
    for (int type : { 21, 41, friendsHelp, changedOrders }) {
        int now = client::currentTimeSeconds();
        // Only 30 of the 90 seconds will pass, so the upgrade ends early, by the push. For
        // changedOrders it's the other way round: an order of 20 seconds is overdue when the push
        // brings an empty queue, and the ships still have to be reported as delivered.
        state.buildings[metalMine].endsAt = type == changedOrders ? 0 : now + 90;
        state.buildings[shipyard].orders.clear();
        if (type == changedOrders)
            state.buildings[shipyard].orders = { { 10001, 5, 20, now + 20 } };
        load();
        letClockRun(30);
        Listener listener;
        Global::globalListenerList->addListener(&listener);
        push(type, [type](IoBuffer& buffer) {
            if (type == friendsHelp)
                buffer.writeUtf("Eve");
            // For 21 and changedOrders this byte is a site. For the other two it's the number of
            // buildings that follow.
            buffer.writeByte(type == 21 ? metalMine : type == changedOrders ? shipyard : 1);
            if (type == changedOrders)
                buffer.writeByte(0);
            else
                writeBuilding(buffer, Building::Metal, 4, 0, metalMine);
        });
        Global::globalListenerList->removeListener(&listener);
        EXPECT_EQ(listener.ends, 1) << type;
        EXPECT_EQ(Global::player->getProductionStatus(), type == changedOrders) << type;
    }
}

// The main screen celebrates the level, whether the game's own clock or the server's news end the job that brings it.
TEST_F(PlayerRulesTest, ANewLevelIsToldOnce)
{
    for (bool isGameFirst : { true, false }) {
        // One point short of the next level, so that the pay for the upgrade reaches it. It's
        // worked out in each round, because the first one may have raised state.level.
        state.exp = Role::getExpArray()[static_cast<std::size_t>(state.level) - 1] - 1;
        state.buildings[metalMine].endsAt = client::currentTimeSeconds() + 5;
        play();
        Listener listener;
        Global::globalListenerList->addListener(&listener);
        letClockRun(6);
        // If the game runs first, it ends the upgrade itself, and the news then report the same
        // once more. Otherwise the news are the first to bring it. Either way each event may come
        // only once.
        if (isGameFirst)
            client::run(client::currentTimeMillis());
        state.advance(client::currentTimeSeconds());
        tellNews();
        Global::globalListenerList->removeListener(&listener);
        for (int told : { PlayerPushes::eventLevelRises, PlayerPushes::eventLevelRisen })
            EXPECT_EQ(std::ranges::count(listener.codes, told), 1) << told << (isGameFirst ? ", game first" : ", server first");
    }
}

TEST_F(PlayerRulesTest, AJobThatTheNewsBringBeforeTheAnswerCountsOnce)
{
    constexpr int freeSite = 30;
    play();
    Player* player = Global::player.get();
    Island& island = *player->getIsland();
    for (int site : { freeSite, metalMine }) {
        push(21, [site](IoBuffer& buffer) {
            buffer.writeByte(site);
            writeBuilding(buffer, Building::Metal, site == freeSite ? 0 : 3, 60, site);
        });
        // The push has already brought the job. These calls have to find it and must not add a
        // second building or a second entry to the list of work.
        if (site == freeSite)
            island.constructBuilding(player, site, Building::Metal);
        else
            island.upgradeBuildingByIndex(player, site);
        auto stands = [site](const Ref<Building>& one) { return one->getIndex() == site; };
        EXPECT_EQ(std::ranges::count_if(island.getBuildingArray(), stands), 1) << site;
        EXPECT_EQ(std::ranges::count_if(island.getBuildingProcessArray(), stands), 1) << site;
    }
}

TEST_F(PlayerRulesTest, AMonthCardEndsWhileThePlayerIsThere)
{
    play();
    // On some servers, the time is the end of the day instead of the month card's.
    for (auto [days, secondsLeft, isValid] : { std::tuple(0, 0, false), { 1, 0, false }, { 1, 60, true }, { 2, 0, true } }) {
        push(39, [=](IoBuffer& buffer) {
            buffer.writeInt(days);
            buffer.writeInt(secondsLeft);
            buffer.writeByte(0);
        });
        // With one day the seconds decide: 0 means over and 60 means valid. With two days the card
        // is valid even at 0 seconds.
        EXPECT_EQ(Global::player->hasMonthCard(), isValid) << days << " days, " << secondsLeft << " seconds";
    }
}

TEST_F(PlayerRulesTest, ACopyIsRenamedAlone)
{
    Ref<Building> yard = BuildingFactory::instance()->create<Building>(Building::Shipyard);
    Ref<Prop> prop = PropFactory::instance()->create<Prop>(2041);
    Ref<Task> task = TaskFactory::instance()->create<Task>(10001);
    yard->setName("Victory");
    prop->setName("Victory");
    task->setName("Victory");
    EXPECT_EQ(yard->getName(), "Victory");
    // create() hands out a copy of the sample. If the name were shared with it, all later copies
    // would be called Victory too.
    EXPECT_NE(BuildingFactory::instance()->getSample<Building>(Building::Shipyard)->getName(), "Victory");
    EXPECT_NE(PropFactory::instance()->getSample<Prop>(2041)->getName(), "Victory");
    EXPECT_NE(TaskFactory::instance()->getSample<Task>(10001)->getName(), "Victory");
}

TEST_F(PlayerRulesTest, AnotherKindOfBuildingReplacesTheOneOnItsSite)
{
    play();
    push(21, [](IoBuffer& buffer) {
        buffer.writeByte(metalMine);
        writeBuilding(buffer, Building::Oil, 2, 0, metalMine);
    });
    EXPECT_EQ(building(metalMine)->getType(), Building::Oil);
    EXPECT_EQ(building(metalMine)->getLevel(), 2);
}

TEST_F(PlayerRulesTest, ADeliveryIsNewForASecondOrUntilAnotherOrder)
{
    int now = client::currentTimeSeconds();
    state.buildings[secondYard] = state.buildings[shipyard];
    // This order takes an hour and delivers nothing during the test, so a second yard is busy
    // beside the one that delivers.
    state.buildings[secondYard].orders = { { 10001, 1, 3600, now + 3600 } };
    state.buildings[shipyard].orders = { { 10001, 1, 10, now + 10 }, { 10001, 1, 10, 0 }, { 10001, 2, 60, 0 } };
    play();
    auto isNewAfter = [this](int seconds) {
        pass(seconds);
        return Global::player->getProductionStatus();
    };
    // Deliveries come after 10 and 20 seconds. So the mark is missing at 9, there at 10, gone at
    // 11 and back at 20. Then the new order below removes it at once, without any time passing.
    EXPECT_FALSE(isNewAfter(9));
    EXPECT_TRUE(isNewAfter(1));
    EXPECT_FALSE(isNewAfter(1));
    EXPECT_TRUE(isNewAfter(9));
    as<Produce>(building(shipyard))->startProduce(Global::player.get(), make<Product>());
    EXPECT_FALSE(Global::player->getProductionStatus());
}

TEST_F(PlayerRulesTest, OrdersFollowEachOther)
{
    int now = client::currentTimeSeconds();
    // An order that waits has 0 as its end, and gets its real one when its turn comes. The second
    // begins after 1 second and takes 30, so it's still there after 26 seconds and gone after 36.
    state.buildings[shipyard].orders = { { 10001, 1, 60, now + 1 }, { unknownSid, 1, 30, 0 }, { 10001, 2, 60, 0 } };
    play();
    ordersOf(shipyard).front()->finishTime = 0; // the order ends at once; the next one has to count its time from now, not from 1970
    LogCapture log;
    pass(1);
    EXPECT_EQ(ordersOf(shipyard).size(), 2u);
    pass(25);
    EXPECT_EQ(ordersOf(shipyard).size(), 2u);
    pass(10); // the second order ends without a product, since the game doesn't know its sid
    EXPECT_EQ(ordersOf(shipyard).size(), 1u);
    EXPECT_EQ(log.count("bad prop sid"), 1);

    int finish = ordersOf(shipyard).front()->finishTime;
    push(81, [](IoBuffer& buffer) {
        buffer.writeUtf("Eve");
        buffer.writeByte(1);
        buffer.writeByte(shipyard);
        buffer.writeInt(40); // the order still takes 40 seconds instead of 60
    });
    // The 40 is the whole time of the order and not what is left of it. The order has already run
    // for some seconds, yet its end moves by exactly 60 - 40 = 20.
    EXPECT_EQ(ordersOf(shipyard).front()->finishTime, finish - 20);
}

// The bonuses have different clocks: promotions end by the server's clock.
TEST_F(PlayerRulesTest, UpgradesTakeWhatTheBonusesLeave)
{
    play();
    Player& player = *Global::player;
    // The mine has level 3, so its next upgrade takes the entry at index 3, 1000 seconds. The list
    // that was there is kept for the end of the test.
    std::vector<int> shipped = std::exchange(building(metalMine)->getTimeForBuildingArray(), { 0, 0, 0, 1000 });
    player.getServiceArray().clear();
    player.resetAdjustment();
    player.getAttrAdjustment()->add(212, 25, false);
    // A bonus of 25 percent divides the time instead of taking a quarter off: 1000 / 1.25 is 800.
    EXPECT_EQ(building(metalMine)->getUpgradeTime(&player, true), 800);
    auto promotion = make<EfficientPromotion>();
    promotion->setId(8);
    promotion->setRange(10);
    promotion->setTime(client::currentTimeSeconds() + 10);
    EfficientPromotionsHandler::m_promotionArray = { promotion };
    player.setTime(client::currentTimeSeconds() + 10); // when the month card ends
    for (auto [sid, value] : { std::pair(2021, 5), std::pair(2041, 20) }) {
        auto service = make<Service>();
        service->setSid(sid);
        service->setValue(value);
        service->setEndTime(client::currentTimeSeconds() + 10);
        player.getServiceArray().push_back(service);
    }
    EXPECT_EQ(building(metalMine)->getUpgradeTime(&player, false), 512);
    int gap = client::getTimeGap();
    // The promotion ends in 10 seconds by the server's clock. A gap moved by 60 puts that clock
    // past the end in one direction and well before it in the other, so exactly one of the two
    // answers is "over".
    client::setTimeGap(gap + 60);
    bool isOver = Building::getActivityEffect(8) == 0;
    client::setTimeGap(gap - 60);
    bool isOverToo = Building::getActivityEffect(8) == 0;
    client::setTimeGap(gap);
    EXPECT_NE(isOver, isOverToo);
    // The handler's list is static and would otherwise give the promotion to the tests that
    // follow.
    EfficientPromotionsHandler::m_promotionArray.clear();
    building(metalMine)->getTimeForBuildingArray() = shipped; // all buildings of this kind share the list
}

TEST_F(PlayerRulesTest, PushesThatNameSomethingUnknownChangeNothing)
{
    state.buildings[shipyard].orders = { { 10001, 1, 60, client::currentTimeSeconds() + 60 } };
    play();
    std::vector<std::int64_t> before = figures();
    std::size_t tasks = Global::player->getTask().size();
    auto sid = [](IoBuffer& buffer) {
        buffer.writeShort(unknownSid);
        // Filler for whatever fields the reader expects behind the sid, so that the unknown sid is
        // what stops it and not the end of the buffer.
        for (int i = 0; i < 40; ++i)
            buffer.writeByte(1);
    };
    auto counted = [&sid](IoBuffer& buffer) {
        buffer.writeByte(1);
        sid(buffer);
    };
    for (int type : { 1, 2, 33 })
        push(type, sid);
    for (int type : { 21, 41 })
        push(type, counted);
    push(15, [](IoBuffer& buffer) { buffer.writeShort(9); }); // a fleet's event of an unknown type
    push(83, [&counted](IoBuffer& buffer) {
        buffer.writeUtf("Eve");
        counted(buffer);
    });
    push(75, [](IoBuffer& buffer) { buffer.writeByte(49); });
    push(81, [](IoBuffer& buffer) {
        buffer.writeUtf("Eve");
        buffer.writeByte(1);
        buffer.writeByte(49); // names a site without a building
        buffer.writeInt(5);
    });
    EXPECT_EQ(figures(), before);
    EXPECT_EQ(Global::player->getTask().size(), tasks);
}

TEST_F(PlayerRulesTest, TimeThatTheGameHasSleptThroughCounts)
{
    play();
    std::int64_t metal = Global::player->getMetal();
    int serverTime = Global::getSystemTime();
    letClockRun(61); // a minute begins while the game sleeps
    client::run(client::currentTimeMillis());
    EXPECT_GT(Global::player->getMetal(), metal);
    letClockRun(600);
    client::run(client::currentTimeMillis());
    // 661 is the sum of both jumps. The game has run only twice, so it can't get there by counting
    // one second for each run.
    EXPECT_NEAR(Global::getSystemTime() - serverTime, 661, 60);
}

TEST_F(PlayerRulesTest, WhatIsCountedADayBeginsAnewWithoutAnyScreen)
{
    play();
    Global::player->setChallengeCount(5);
    Global::player->setEnergyCount(2);
    // A whole day contains a midnight at whatever time the test starts.
    letClockRun(24 * 3600);
    client::run(client::currentTimeMillis());
    EXPECT_EQ(Global::player->getChallengeCount(), 0);
    EXPECT_EQ(Global::player->getEnergyCount(), 0);
}

TEST_F(PlayerRulesTest, WhoseEnergyIsFullWaitsForNoMore)
{
    play();
    Player& player = *Global::player;
    // Leaves the player two points below the maximum, whatever he had before.
    player.decrEnergy(player.getEnergy() - player.getMaxEnergy() + 2);
    Listener listener;
    Global::globalListenerList->addListener(&listener);
    for (int left : { 1800, 0 }) {
        // Each call recovers one point, as if its time had come. After the first, one is still
        // missing and takes another 1800 seconds. After the second the energy is full, and the
        // time told has to be 0.
        player.activeRecover(player.getEnergyTime());
        EXPECT_EQ(listener.secondsToEnergy, left);
    }
    Global::globalListenerList->removeListener(&listener);
    EXPECT_EQ(player.getEnergy(), player.getMaxEnergy());
}

TEST_F(PlayerRulesTest, SumsStopAtTheLimitsOfTheirNumbers)
{
    constexpr int most = std::numeric_limits<int>::max();
    constexpr std::int64_t mostOfAll = std::numeric_limits<std::int64_t>::max();
    play();
    Player& player = *Global::player;
    Island& island = *player.getIsland();
    // The first round reaches the limit, and the second would overflow. Two kinds of ships are
    // filled so that their total would overflow as well.
    for (int i = 0; i < 2; ++i) {
        player.addEnergy(most);
        for (int ship : { 10001, 10002 })
            island.addTroop(ship, most);
    }
    EXPECT_EQ(player.getEnergy(), most);
    EXPECT_EQ(island.getShipsNumBySid(10001), most);
    EXPECT_EQ(island.getTotalTroopNum(), most);
    // Taking away a negative amount adds it, so this way up has to respect the limit too.
    EXPECT_EQ(player.decrEnergy(-most), most);
    player.setExp(mostOfAll);
    player.addExp(most);
    EXPECT_GE(player.getExp(), 0);
    player.setMaxGemNum(std::numeric_limits<std::int64_t>::min());
    // Subtracting the smallest 64-bit number would overflow. The sum is right only if
    // getMaxGemNum() gives 0 here.
    EXPECT_EQ(Player::getVipCost(0) - player.getMaxGemNum(), Player::getVipCost(0)) << "to the next VIP level";
    // The lower limit is the negative of the upper one and not the smallest number of the type, so
    // a full debt and a full credit add up to 0.
    const AwardObj gems { AwardObj::Gems, mostOfAll }, debt { AwardObj::Gems, -mostOfAll };
    EXPECT_EQ(AwardObj::addUp({ gems, gems }).front().getNum(), mostOfAll);
    EXPECT_EQ(AwardObj::addUp({ debt, debt }).front().getNum(), -mostOfAll);
    EXPECT_EQ(AwardObj::addUp({ debt, gems }).front().getNum(), 0);
}

TEST_F(PlayerRulesTest, LevelsEndWithTheirTables)
{
    play();
    Player& player = *Global::player;
    auto levels = static_cast<int>(Role::getExpArray().size());
    for (int i = 0; i < 3; ++i)
        player.addExp(2000000000);
    EXPECT_EQ(player.getLevel(), levels);
    // A short table for this test alone. 1000 is far more than 10 and 20 together, but the level
    // has to stop at 3, the length of the table, and the 0 at its end must not let it rise for
    // free.
    std::vector<int> reputation = std::exchange(Player::playerReputationArray, { 10, 20, 0 });
    player.addReputation(1000);
    EXPECT_EQ(player.getReputationLevel(), 3);
    Player::playerReputationArray = reputation;

    player.getVipRestrictedToBuy().resize(2);
    player.setMaxGemNum(1000000000);
    EXPECT_EQ(player.getUser_state(), static_cast<int>(Player::GEM_FOR_VIP.size()));
    // An index that isn't in the table gives the last cost.
    EXPECT_EQ(Player::getVipCost(-1), Player::GEM_FOR_VIP.back());

    // Past their end, the player's tables give their last entry, and a building's costs are 0.
    player.setLevel(200);
    player.setPlayerRank(200);
    player.setCommanderLevel(200);
    EXPECT_EQ(player.getTroopTakeNum(), Player::troopTakeArray.back());
    EXPECT_EQ(player.getDailyHonor(), Player::dailyHonorArray.back());
    EXPECT_EQ(player.getCommanderTroops(), Player::commanderTroopsArray.back());
    building(metalMine)->setLevel(200);
    // Past the table an upgrade has no cost, but the mine has to go on producing.
    EXPECT_EQ(building(metalMine)->getMoneyConsume(), 0);
    EXPECT_GT(as<ResourceBuilding>(building(metalMine))->getResourceProduceRate(), 0);
    player.setPlayerRank(0);
    EXPECT_EQ(player.getDailyHonor(), 0);
}

// A tenth of an output of 25 counts as 2, so 23 are left.
TEST_F(PlayerRulesTest, WhatDamageTakesOffAnOutputIsRoundedDown)
{
    play();
    Player& player = *Global::player;
    auto* mine = as<ResourceBuilding>(building(metalMine));
    player.getAttrAdjustment()->clear();
    player.getAttrAdjustment()->add(outputOfMetal, -10, false);
    bool isRounded = false;
    for (int level = 1; level <= 10; ++level) {
        mine->setLevel(level);
        player.setMetal(0);
        mine->produce(&player, 0);
        int rate = mine->getResourceProduceRate();
        EXPECT_EQ(player.getMetal(), rate - rate / 10) << "level " << level;
        // If each rate were a multiple of ten, nothing would be rounded and the comparison would
        // prove nothing. At least one level has to have another rate.
        isRounded |= rate % 10 != 0;
    }
    EXPECT_TRUE(isRounded);
}

TEST_F(PlayerRulesTest, AShortListOfResourcesLeavesRoomForAll)
{
    play();
    int energyTime = Global::player->getEnergyTime();
    // The message announces a single number, the energy. The time of the next point isn't in it
    // and has to stay as it was.
    push(4, [](IoBuffer& buffer) {
        buffer.writeByte(1);
        buffer.writeInt(7);
    });
    EXPECT_EQ(Global::player->getEnergy(), 7);
    EXPECT_EQ(Global::player->getEnergyTime(), energyTime);
    push(3, [](IoBuffer& buffer) {
        buffer.writeByte(1);
        buffer.writeLongLong(77);
    });
    // The message above held only the metal, but the honour coins have a later place in the list
    // of resources. That place must still exist.
    Global::player->setHonourCoinNum(5);
    EXPECT_EQ(Global::player->getMetal(), 77);
    EXPECT_EQ(Global::player->getHonourCoinNum(), 5);
}

TEST_F(PlayerRulesTest, PropsWithoutStacksCountOneByOne)
{
    play();
    Player& player = *Global::player;
    player.getPropArray().clear();
    for (int i = 0; i < 3; ++i) {
        auto prop = make<Prop>();
        prop->setSid(777);
        player.getPropArray().push_back(prop);
    }
    // Each of the three props counts as one, so two objects go and one stays. The next call wants
    // two again and has to refuse without taking the last.
    EXPECT_TRUE(player.removeProp(777, 2));
    EXPECT_EQ(player.getPropNum(777), 1);
    EXPECT_FALSE(player.removeProp(777, 2));

    int most = NormalProp::m_NewMaxproduceNum; // this limit comes from the rules for roles, which are read before
    EXPECT_EQ(most, 10);
    // With this much of everything, only the limit for one order can decide how many ships are
    // possible. Ships have a limit of their own, 50 instead of the 10 for other props.
    player.setMoney(1000000000);
    Ref<Ship> ship = PropFactory::instance()->create<Ship>(10001);
    for (int kind = 1; kind <= 4; ++kind)
        player.setResource(kind, 1000000000);
    EXPECT_EQ(ship->getMaxProduce(&player), Ship::m_NewMaxproduceNum);
    EXPECT_EQ(Ship::m_NewMaxproduceNum, 50);
}

TEST_F(PlayerRulesTest, WhatABuffGaveGoesWithIt)
{
    state.services = { { 1, client::currentTimeSeconds() + 5 } };
    play();
    int with = percentOfMetal();
    pass(6);
    // The service ended after 5 seconds, and its 25 percent must go exactly once.
    EXPECT_EQ(percentOfMetal(), with - 25);

    push(73, [](IoBuffer& buffer) { // 0 of 600 points of prosperity
        buffer.writeInt(0);
        buffer.writeInt(600);
    });
    EXPECT_EQ(percentOfMetal(), 0);
}

TEST_F(PlayerRulesTest, AnIslandWithoutItsCentreStandsStill)
{
    play();
    // as<CommandCenter> is null for other kinds of buildings, so only the centre goes. The 61
    // seconds that follow contain the turn of a minute, and without a centre the level has to
    // count as 0.
    std::erase_if(
        Global::player->getIsland()->getBuildingArray(), [](const Ref<Building>& one) { return as<CommandCenter>(one) != nullptr; });
    pass(61);
    EXPECT_EQ(Global::player->getIsland()->getCommandLevel(), 0);
    EXPECT_FALSE(building(metalMine)->checkUpgrade(Global::player.get()));
    EXPECT_FALSE(Global::player->getIsland()->checkIndex(metalMine, 0));
}

TEST_F(PlayerRulesTest, AnEmptyRowOfTheDataOpensNoSite)
{
    play();
    const Island& island = *Global::player->getIsland();
    const int level = island.levelRequireIndex(metalMine);
    // The empty row moves all others back by one. The level for a site must not change with that,
    // so it can't simply be the row's position. The table is static, which is why the row is
    // removed again below.
    Island::m_pIndexArrayByLevel.insert(Island::m_pIndexArrayByLevel.begin(), std::vector<int>());
    EXPECT_EQ(island.levelRequireIndex(metalMine), level);
    EXPECT_TRUE(island.checkIndex(metalMine, level));
    Island::m_pIndexArrayByLevel.erase(Island::m_pIndexArrayByLevel.begin());
}

TEST_F(PlayerRulesTest, ATaskListensForItselfAlone)
{
    play();
    // The player's own tasks would answer the event too.
    Global::player->getTask().clear();
    auto original = make<Task>();
    original->getListener().push_back(make<BuildAnyCondition>());
    Ref<Task> first(as<Task>(original->copy()));
    Ref<Task> second(as<Task>(original->copy()));
    first->listen();
    second->listen();
    // The first task is gone before the event comes. Only the second may still answer, so exactly
    // one code is expected.
    first = nullptr;
    Listener listener;
    Global::globalListenerList->addListener(&listener);
    Global::globalListenerList->changeO(nullptr, Building::eventFinished, building(metalMine));
    Global::globalListenerList->removeListener(&listener);
    EXPECT_THAT(listener.codes, testing::ElementsAre(GameDataPushHandle::eventPushWanted));
}

TEST_F(PlayerRulesTest, TasksWithinTasksEndSomewhere)
{
    constexpr int sid = 64001;
    auto chain = make<CombinationTask>();
    chain->setSid(sid);
    // The factory has to know this sid, or the reader would stop at the first entry instead of
    // going deeper.
    TaskFactory::instance()->setSample(chain.get());
    IoBuffer buffer;
    // Each entry has the sid of the combined task and ends with a 1, for one more task inside it.
    // That makes 10000 levels, and the reader has to give up with a failed buffer instead of
    // following them until the stack is full.
    for (int i = 0; i < 10000; ++i) {
        buffer.writeShort(sid);
        buffer.writeBoolean(false);
        buffer.writeShort(0);
        buffer.writeByte(1);
    }
    Task::bytesReadTask(&buffer);
    EXPECT_TRUE(buffer.hasFailed());
}

TEST_F(PlayerRulesTest, RewardsThatWaitAreMarked)
{
    play();
    Player& player = *Global::player;
    EXPECT_FALSE(player.isShowBubble(Bubble::rewards, 0));
    // A chest that is ready makes the mark appear when asked with 0, but not for the escort's
    // reward alone. Once the chest is opened, nothing is waiting any more.
    player.getRuinsPointInfo()->setChestMark(RuinsPointInfo::Ready, 102);
    EXPECT_TRUE(player.isShowBubble(Bubble::rewards, 0));
    EXPECT_FALSE(player.isShowBubble(Bubble::rewards, Bubble::escortReward));
    player.getRuinsPointInfo()->setChestMark(RuinsPointInfo::Opened, 102);
    EXPECT_FALSE(player.isShowBubble(Bubble::rewards, 0));
}
