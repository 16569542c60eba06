/*
 * Plays spy orders through against the server, from hiring the first spy to being sabotaged in
 * return. order() sends one request and hears the answer before it returns, so the next line can
 * check the result. Time moves in two ways: live() advances the clock while the game is connected,
 * and miss() does so while the line is cut, so that the game learns the outcome from its next
 * login. expectSameAfterNewLogin() stands where the game's own view has to agree with the
 * server's. Through game.server.edit() the tests read or change an account directly.
 */
#include "client/ClientHelpers.h"
#include "common/SpyTerms.h"
#include "game/spy/SpyHandler.h"
#include "game/spy/spyFightManager.h"
#include "game/spy/spyInvestigationData.h"
#include "game/spy/spySystem.h"
#include "sample/island/Island.h"
#include "sample/service/Service.h"
#include "server/PlayerState.h"
#include "server/RealmState.h"
#include "server/mail/MailboxState.h"
#include "server/spies/SpiesState.h"
#include "stage/PlayerStage.h"

#include <algorithm>
#include <thread>

using namespace engine;

namespace {

constexpr int first = 101;
constexpr int destroyer = 10006;

class SpyOrdersTest : public PlayerStage {
protected:
    static spySystem& spies() { return spySystem::instance(); }
    static spyInfo& spy(int sid = first) { return *spies().getOneSpyBySid(sid); }
    // The parameter types are deduced from the handler's method alone, because type_identity_t
    // keeps the arguments out of the deduction. That lets a caller write { id } for a list, or
    // pass an int where the method takes another number.
    template <class... Arguments> void order(void (SpyHandler::*send)(Arguments...), std::type_identity_t<Arguments>... arguments)
    {
        (*make<SpyHandler>().*send)(arguments...);
        hearNews();
    }
    // Advances the clocks of game and server, and lets the game do what it does by itself meanwhile.
    void live(int seconds)
    {
        client::advanceClock(1000LL * seconds);
        pass(2);
        hearNews();
    }
    // The server is behind while something in the realm is due at or before the present second.
    bool isServerBehind()
    {
        bool isBehind = false;
        game.server.edit(
            "admiral", [&](const practice::PlayerState& admiral) { isBehind = admiral.realm->nextDue() <= client::currentTimeSeconds(); });
        return isBehind;
    }
    // Advances the clock while the game has no connection.
    void miss(int seconds)
    {
        // The connection has to be dropped before the clock moves. Otherwise the game could still
        // hear news of the time that it is meant to miss.
        logInAnew([&] {
            game.server.dropConnections();
            client::advanceClock(1000LL * seconds);
            // The server catches up with its next second, but that can take it longer than a login waits.
            for (Patience patience; isServerBehind() && patience.lasts();)
                std::this_thread::sleep_for(std::chrono::milliseconds(10));
        });
        hearNews();
    }
};

} // namespace

TEST_F(SpyOrdersTest, TheFirstSpyGrowsUpInAnEvening)
{
    logIn("captain", practice::PlayerState::captain);
    ASSERT_FALSE(spies().hasSpy());
    ASSERT_TRUE(spies().hasMark());
    order(&SpyHandler::unlockOneSpy, first);
    ASSERT_TRUE(spies().hasSpy());
    const int id = spy().getTheId();
    EXPECT_FALSE(spy().canLeave()) << "he can't do anything yet";

    live(10 * 60);
    EXPECT_TRUE(spySystem::getSpyIsCanRankByLvAndRank(spy())) << "level " << spy().getLevel();
    order(&SpyHandler::oneSpyRank, id);
    EXPECT_EQ(spy().getRank(), 1) << "he lacks equipment";
    auto equip = [&](int level) {
        // Goes through a copy of the list, since the answer to each order can change the list
        // itself. The level is read once for each piece, so a piece at 1 gets two orders to reach
        // 3.
        for (const auto& piece : std::vector(spy().getTheEquipmentArray()))
            for (int step = piece->getLevel(); step < level; ++step)
                order(&SpyHandler::lvUpSpyOneEquipment, id, piece->getSid());
    };
    equip(1);
    const int limit = spy().getLevel();
    // The experience is given on the server only. The limit was read before, so the level after
    // the promotion shows whether the surplus has counted.
    game.server.edit("captain", [](practice::PlayerState& captain) { captain.part<practice::SpiesState>().hired.front().gain(1000); });
    order(&SpyHandler::oneSpyRank, id);
    EXPECT_EQ(spy().getRank(), 2);
    EXPECT_GT(spy().getLevel(), limit) << "what a book has brought beyond his rank isn't lost";
    EXPECT_TRUE(spy().canLeave());
    expectSameAfterNewLogin();

    live(2 * 3600);
    equip(3);
    order(&SpyHandler::oneSpyRank, id);
    EXPECT_EQ(spy().getRank(), 3);
    EXPECT_TRUE(spies().isHaveSpyCanUnlock());
    order(&SpyHandler::requestTraining, id, 1002);
    EXPECT_EQ(spy().getPercent(SpyStat::Hp), 10);
    order(&SpyHandler::requestTraining, id, 1003); // refused: the spy has learnt 1002, which is of the same kind
    EXPECT_EQ(spy().getTrained().size(), 1u);
    expectSameAfterNewLogin();
}

TEST_F(SpyOrdersTest, AVisitorIsMetByWhoeverPatrols)
{
    logIn("admiral", practice::PlayerState::veteran);
    ASSERT_TRUE(spy().canLeave());
    order(&SpyHandler::useSpyOneSkill, spy().getTheId(), spySkill::Patrol);
    EXPECT_EQ(spy().getWorkState(), spyInfo::SPY_STATE_PATROLLING);
    live(60);
    EXPECT_TRUE(spy().getIsHaveNewReport());
    expectSameAfterNewLogin();
    // The flag is cleared by hand, so that only a further visitor can set it again.
    spy().setIsHaveNewReport(false);
    live(2 * 3600 + 60);
    EXPECT_TRUE(spy().getIsHaveNewReport()) << "he isn't the last one";
    order(&SpyHandler::stopPatrolOrInvestigation, spy().getTheId());
    EXPECT_EQ(spy().getWorkState(), spyInfo::SPY_STATE_IDLE);
    live(700);
    EXPECT_TRUE(spy().canLeave());
}

TEST_F(SpyOrdersTest, ASpyLeavesATorpedoInSomebodysPort)
{
    int cell = 0;
    game.server.addAccount("captain", "captain", { "Captain" }, &practice::PlayerState::captain);
    game.server.edit("captain", [&](practice::PlayerState& captain) {
        // Gives the port ships that the spy can list and the torpedo can hit.
        captain.ships[destroyer] += 200;
        cell = captain.cell;
    });
    logIn("admiral", practice::PlayerState::veteran);
    const int id = spy().getTheId();
    order(&SpyHandler::dispatchSpy, cell, { id });
    ASSERT_EQ(spy().getWorkState(), spyInfo::SPY_STATE_ARRIVING);
    EXPECT_EQ(spy().getTargetName(), "Captain");
    expectSameAfterNewLogin();
    // getWorkTime() is the second at which the journey ends. If that is 1000 and it is now 940,
    // the clock moves by 61, one second past the arrival.
    miss(spy().getWorkTime() - client::currentTimeSeconds() + 1);
    ASSERT_EQ(spy().getWorkState(), spyInfo::SPY_STATE_AT_TARGET);

    order(&SpyHandler::checkOneTarget, id);
    const auto& port = spyInvestigationData::instance();
    EXPECT_EQ(port.getTargetName(), "Captain");
    EXPECT_TRUE(port.isThere(id));
    EXPECT_FALSE(port.getTheTroopArray().empty());
    order(&SpyHandler::useSpyOneSkill, id, spySkill::Torpedo);
    EXPECT_TRUE(spy().getSkillBySid(spySkill::Torpedo)->isWorking());
    expectSameAfterNewLogin();
    // One second more than ten minutes, again without a connection: that the torpedo has gone off
    // is known from the login.
    miss(601);
    EXPECT_FALSE(spy().getSkillBySid(spySkill::Torpedo)->isWorking());

    order(&SpyHandler::stopPatrolOrInvestigation, id);
    EXPECT_EQ(spy().getWorkState(), spyInfo::SPY_STATE_RETURNING);
    live(spy().getWorkTime() - client::currentTimeSeconds() + 1);
    EXPECT_EQ(spy().getWorkState(), spyInfo::SPY_STATE_IDLE);
    int hits = 0;
    // Adds to the same counter for each mailbox it is given. Run over the admiral's and the
    // captain's, it has to find two reports in all.
    auto countReports
        = [&hits](practice::PlayerState& reader) { hits += std::ranges::count(mailsOf(reader), 10, &practice::MailState::type); };
    game.server.edit("admiral", countReports);
    game.server.edit("captain", countReports);
    EXPECT_EQ(hits, 2);
    game.server.edit("captain", [](practice::PlayerState& captain) { EXPECT_FALSE(captain.torpedoedShips.empty()); });
    // The damage was checked on the server above; this login checks that the captain's own game
    // shows it too.
    logIn("captain");
    EXPECT_TRUE(std::ranges::any_of(player().getIsland()->getDamageShipList(), &DamageShip::getIsTorpedo));
}

TEST_F(SpyOrdersTest, AnAssaultFindsFiveIslandsThoughTheLineIsCut)
{
    logIn("admiral", practice::PlayerState::veteran);
    // The second round starts with five islands still listed from the first, and its order has to
    // empty the list.
    for (int assault = 0; assault < 2; ++assault) {
        order(&SpyHandler::useSpyOneSkill, spy().getTheId(), spySkill::Assault);
        // Looks the list up at each call. A new login can replace the spies, and a reference kept
        // from before would then no longer show the current list.
        const auto& found = [this]() -> auto& { return spy().getSkillBySid(spySkill::Assault)->getTheIslandArray(); };
        EXPECT_TRUE(found().empty()) << "those of the last one are gone";
        live(2 * 181);
        EXPECT_EQ(found().size(), 2u);
        expectSameAfterNewLogin();
        // Two more searches run connected, which makes four islands. The fifth is found while the
        // line is cut, so the game has to get it, and the end of the assault, with the login.
        live(2 * 181);
        miss(181);
        EXPECT_EQ(found().size(), 5u);
        EXPECT_FALSE(spy().getSkillBySid(spySkill::Assault)->isWorking());
        expectSameAfterNewLogin();
    }
}

TEST_F(SpyOrdersTest, SabotageIsPaidBack)
{
    static constexpr int saboteur = 102, damage = 2031;
    int cell = 0;
    game.server.addAccount("captain", "captain", { "Captain" }, &practice::PlayerState::captain);
    game.server.edit("captain", [&](practice::PlayerState& captain) {
        captain.standingFleet = { { destroyer, 20 } }; // makes the server play the captain
        cell = captain.cell;
    });
    logIn("admiral", practice::PlayerState::veteran);
    const int id = spy(saboteur).getTheId();
    order(&SpyHandler::dispatchSpy, cell, { id });
    live(spy(saboteur).getWorkTime() - client::currentTimeSeconds() + 1);
    order(&SpyHandler::useSpyOneSkill, id, spySkill::Sabotage);
    game.server.edit("captain", [](practice::PlayerState& captain) { EXPECT_TRUE(captain.services.contains(damage)); });
    // player() is the admiral, so this asks whether the damage he did to the captain has come back
    // to him. It hasn't right after his own sabotage, but it has 91 seconds later.
    auto suffers = [] {
        return std::ranges::any_of(
            player().getServiceArray(), [](const auto& service) { return service->getSid() == damage && service->isRunning(); });
    };
    EXPECT_FALSE(suffers());
    live(91);
    EXPECT_TRUE(suffers());
}

TEST_F(SpyOrdersTest, AReportThatBreaksOffEndsThere)
{
    // Writes a report by hand: its kind, two numbers, then both sides, Bob with spy 101 and Anna
    // with spy 102. The only event ends after its first number.
    client::IoBuffer buffer;
    buffer.writeByte(spyFightReportInfo::Attack);
    for (int number : { 1, 1000 })
        buffer.writeInt(number);
    for (int side : { 0, 1 }) {
        buffer.writeUtf(side ? "Anna" : "Bob");
        buffer.writeByte(side);
        buffer.writeShort(first + side);
        buffer.writeInt(7 + side);
    }
    buffer.writeByte(spyFightEvent::HURT);
    buffer.writeShort(1);
    auto report = make<spyFightManager>();
    report->bytesReadSpyBattleData(&buffer);
    EXPECT_EQ(report->getDefender().name, "Anna");
    // The names before the break must be read. Whether the broken event is kept is left open, but
    // nothing may be made up after it.
    EXPECT_LE(report->getTheFightEventArray().size(), 1u);
}
