/*
 * Checks what spies may do, what it costs, and how they come home. Most tests prepare the first
 * hired spy, send a command through Anna's connection and read the refusal or the changed state.
 * Others call the server's functions directly or move Anna's clock on. The spies and targets are
 * held by reference, so the checks see what the server has changed.
 */
#include "common/ServerPort.h"
#include "server/RealmState.h"
#include "server/login/Accounts.h"
#include "server/mail/MailboxState.h"
#include "server/spies/SpiesState.h"
#include "server/spies/SpyCommands.h"
#include "stage/Block.h"
#include "stage/ServedPlayer.h"

#include <gmock/gmock.h>

#include <algorithm>

using namespace practice;

namespace {

constexpr int useSkill = 6;

struct SpiesTest : testing::Test {
    // Adds the skill to the first hired spy, so at least one must be hired. Repeated calls add to
    // the skills he already has, and the reference returned is to the spy in Anna's state.
    SpyState& spyWith(int skill)
    {
        SpyState& spy = anna.state().part<SpiesState>().hired.front();
        spy.skills.push_back({ skill });
        return spy;
    }
    std::int64_t gems() { return anna.state().resources[PlayerState::Gems]; }
    const PlayerState& stranger()
    {
        const std::vector<const PlayerState*> everybody = anna.realm().everybody();
        return **std::ranges::find(everybody, Past::Stranger, &PlayerState::past);
    }

    ServedPlayer anna { "anna", PlayerState::veteran };
};

} // namespace

TEST_F(SpiesTest, NobodyPaysToBreakWhatIsBroken)
{
    constexpr int usual = 2031, great = 2044;
    // running is what already troubles the target. A great sabotage may replace a usual one, but
    // nothing may be laid over its equal or its better.
    const struct {
        int running;
        int skill;
        bool isDone;
    } cases[] {
        { usual, SpyState::Sabotage, false },
        { great, SpyState::Sabotage, false },
        { usual, SpyState::GreatSabotage, true },
        { great, SpyState::GreatSabotage, false },
    };
    PlayerState& target = anna.realm().changeable(stranger());
    for (const auto& [running, skill, isDone] : cases) {
        SCOPED_TRACE(testing::Message() << skill << " over " << running);
        SpyState& spy = spyWith(skill);
        // Set again for each case, since a sabotage that succeeds may change what the spy is
        // doing.
        spy.work = SpyState::SPY_STATE_AT_TARGET;
        spy.target = target.id;
        target.services = { { running, target.clock + 100 } };
        // A copy, since the command may change the target's own list.
        const auto services = target.services;
        const std::int64_t before = gems();
        anna.ask(ServerPort::spy, Block().b(useSkill).i(spy.id).s(skill).buffer);
        EXPECT_EQ(anna.refusal, isDone ? "" : "machines_broken");
        // Gems must fall exactly when the sabotage is done, so a refused one costs nothing.
        EXPECT_EQ(gems() < before, isDone);
        EXPECT_EQ(target.services != services, isDone);
    }
}

// A player without a name can't be visited by spies, so he may not send any.
TEST_F(SpiesTest, WhoeverHasNoNameYetSendsNone)
{
    constexpr int dispatch = 9;
    const SpyState& spy = spyWith(SpyState::Patrol);
    // The refused attempt comes first, because the accepted one sends the spy away. Nothing but
    // isCreated differs between the two.
    for (bool isCreated : { false, true }) {
        anna.state().isCreated = isCreated;
        anna.ask(ServerPort::spy, Block().b(dispatch).i(stranger().cell).b(1).i(spy.id).buffer);
        EXPECT_EQ(anna.refusal, isCreated ? "" : "not_now");
    }
}

TEST_F(SpiesTest, ComeHomeFromAPortThatIsGone)
{
    const int now = anna.state().clock;
    SpyState& spy = anna.state().part<SpiesState>().hired.front();
    spy.work = SpyState::SPY_STATE_AT_TARGET;
    spy.target = addRole(anna.world, anna.world.accounts["bob"], 0, "Bob", PlayerState::settled(now)).id;
    // The way home takes as long as the trip: he is returning at now, and idle 60 seconds later.
    spy.tripTime = 60;
    giveUpAccount(anna.world, "bob", now);
    EXPECT_EQ(spy.work, SpyState::SPY_STATE_RETURNING);
    anna.state().advance(now + spy.tripTime);
    EXPECT_EQ(spy.work, SpyState::SPY_STATE_IDLE);
}

TEST_F(SpiesTest, NeverComeInTheNameOfARealPlayerWhoHasSentNone)
{
    const int now = anna.state().clock;
    std::map<int, Role>& strangers = anna.world.strangers[0];
    // Keeps a single stranger, so that there is just one right answer next to Bob, who is real and
    // has sent nobody.
    strangers.erase(std::next(strangers.begin()), strangers.end());
    addRole(anna.world, anna.world.accounts["bob"], 0, "Bob", PlayerState::settled(now));
    SpiesState& spies = anna.state().part<SpiesState>();
    spies.hired.front().work = SpyState::SPY_STATE_PATROLLING;
    // Repeated, so that a wrong visitor who turns up only now and then is caught too. The list is
    // emptied each time to make front() the visitor of this round.
    for (int visit = 0; visit < 20; ++visit) {
        spies.visits.clear();
        expectVisitor(anna.realm(), anna.state(), now);
        EXPECT_EQ(spies.visits.front().from, stranger().id);
    }
}

TEST_F(SpiesTest, ASuitcaseWoundsNobodyAsItComesAndGoes)
{
    SpyState& spy = spyWith(SpyState::Suitcase);
    const int before = spy.mostHp();
    ASSERT_EQ(spy.hp, before);
    anna.ask(ServerPort::spy, Block().b(useSkill).i(spy.id).s(SpyState::Suitcase).buffer);
    EXPECT_GT(spy.mostHp(), before);
    // The health rises together with its maximum. Otherwise the spy would look wounded as soon as
    // the suitcase is used.
    EXPECT_EQ(spy.hp, spy.mostHp());

    const int end = spy.skill(SpyState::Suitcase)->endsAt;
    // Stops one second before the end and clears the news, so that the growth found below comes
    // from the moment when the suitcase runs out.
    anna.state().advance(end - 1);
    anna.state().part<SpiesState>().news = {};
    anna.state().advance(end);
    EXPECT_EQ(spy.hp, spy.mostHp());
    EXPECT_TRUE(anna.state().part<SpiesState>().news.growth.contains(spy.id));
}

TEST_F(SpiesTest, APlaceThatIsPaidForIsMailedToo)
{
    const SpyState& spy = spyWith(SpyState::Pinpoint);
    const std::string& name = stranger().name;
    anna.ask(ServerPort::spy, Block().b(useSkill).i(spy.id).s(SpyState::Pinpoint).t(name).buffer);
    EXPECT_THAT(mailsOf(anna.state()).back().text, testing::StartsWith(name + " lives at "));
}
