/*
 * Checks how the game's spies follow the server's news and the passing of time. push() sends one
 * message to the admiral, a byte for the kind and then whatever the given function writes, and has
 * the game hear it before returning, so a test can look at the spies right away. Other tests set
 * up the spies by hand and give spySystem::live() the second up to which it should reckon, without
 * waiting for it.
 */
#include "client/ClientHelpers.h"
#include "common/ClientPort.h"
#include "game/spy/SpyPort.h"
#include "game/spy/spySystem.h"
#include "server/PlayerState.h"
#include "server/spies/SpiesState.h"
#include "stage/Block.h"
#include "stage/PlayerStage.h"
#include "stage/ScriptedServer.h"

using namespace engine;
using client::IoBuffer;

namespace {

constexpr int first = 101;
// The values are the first byte of a message. Work follows Growth as 3 and Search follows
// EndedSkills as 6, so a new entry in between would shift them.
enum News { Growth = 2, Work, EndedSkills = 5, Search };

class SpyNewsTest : public PlayerStage {
protected:
    SpyNewsTest() { logIn("admiral", practice::PlayerState::veteran); }
    static spyInfo& spy(int sid = first) { return *spySystem::instance().getOneSpyBySid(sid); }
    static spySkill& assault() { return *spy().getSkillBySid(spySkill::Assault); }
    void push(News kind, const std::function<void(IoBuffer&)>& write)
    {
        IoBuffer buffer;
        buffer.writeByte(kind);
        write(buffer);
        game.server.push("admiral", ClientPort::spy, buffer);
        hearNews();
    }
    // Writes the news of a search with the number of islands still to be found. A cell of 0 means
    // that none was found this time, and then no island follows the flag.
    void tellOfSearch(int left, int cell = 0)
    {
        push(Search, [=](IoBuffer& buffer) {
            for (int number : { spy().getTheId(), 180 })
                buffer.writeInt(number);
            buffer.writeByte(left);
            buffer.writeBoolean(cell != 0);
            if (cell)
                practice::writeFoundIsland(buffer, cell);
        });
    }
};

} // namespace

TEST_F(SpyNewsTest, ASearchGoesOnUntilFiveIslandsAreFound)
{
    tellOfSearch(5);
    EXPECT_TRUE(assault().isWorking());
    EXPECT_EQ(countEvents(spySystem::eventIslandFound), 0);
    for (int found = 1; found <= 5; ++found) {
        EXPECT_TRUE(assault().isWorking());
        // The calls tell of 4, 3, 2, 1 and 0 islands left, with the cells 607, 1207, 1807, 2407
        // and 3007.
        tellOfSearch(5 - found, 600 * found + 7);
    }
    EXPECT_FALSE(assault().isWorking());
    EXPECT_EQ(countEvents(spySystem::eventIslandFound), 5);
    // The second cell is 1207 = 2 * 600 + 7. X is the remainder plus one, 8, and Y is the quotient
    // plus one, 3.
    EXPECT_EQ(assault().getTheIslandArray()[1]->getX(), 8);
    EXPECT_EQ(assault().getTheIslandArray()[1]->getY(), 3);
    tellOfSearch(5); // news of the next search, while the last one's five islands are still listed
    EXPECT_FALSE(assault().isWorking());
    EXPECT_EQ(assault().getTheIslandArray().size(), 5u);
}

// If the server tells when a stay ends, the game asks then where the spy is. The server answers that he is at home.
TEST_F(SpyNewsTest, AStayEndsWhereTheServerHasToldAnEnd)
{
    constexpr int seconds = 3;
    for (int state : { spyInfo::SPY_STATE_AT_TARGET, spyInfo::SPY_STATE_PATROLLING })
        for (int told : { 0, -1, seconds }) {
            push(Work, [=](IoBuffer& buffer) {
                buffer.writeInt(spy().getTheId());
                buffer.writeByte(state);
                buffer.writeInt(told);
                buffer.writeUtf("Bob");
            });
            // Four seconds pass, one more than the longest stay told. After 0 and -1 the spy has
            // to remain in his state.
            client::advanceClock(1000 * (seconds + 1));
            pass(2);
            hearNews();
            EXPECT_EQ(spy().getWorkState(), told > 0 ? spyInfo::SPY_STATE_IDLE : state) << told;
        }
}

TEST_F(SpyNewsTest, EndedSkillsAreCountedByTheirNumbers)
{
    constexpr int saboteur = 102;
    for (int count : { 3, 4 }) { // the server counts numbers, not skills: 3 and 4 numbers both mean two skills
        spy().getSkillBySid(spySkill::Torpedo)->setWorkState(1);
        spy(saboteur).getSkillBySid(spySkill::Sabotage)->setWorkState(1);
        // Two pairs of spy and skill are written for either count. With 3 the second pair has to
        // be read as well, though the count covers only half of it.
        push(EndedSkills, [=](IoBuffer& buffer) {
            buffer.writeByte(count);
            buffer.writeInt(spy().getTheId());
            buffer.writeShort(spySkill::Torpedo);
            buffer.writeInt(spy(saboteur).getTheId());
            buffer.writeShort(spySkill::Sabotage);
        });
        EXPECT_FALSE(spy().getSkillBySid(spySkill::Torpedo)->isWorking()) << count;
        EXPECT_FALSE(spy(saboteur).getSkillBySid(spySkill::Sabotage)->isWorking()) << count;
    }
}

TEST_F(SpyNewsTest, OnlyWhoIsAtHomeRecovers)
{
    constexpr int steps = 5;
    int most = spy().getHpWithSkillBuff();
    // A step is a hundredth of the full points in whole numbers: of 1000 points, five steps would
    // leave 950.
    spy().setCurHP(most - most / 100 * steps);
    EXPECT_FALSE(spy().canLeave());
    EXPECT_EQ(spy().getStepsToRecover(), steps);
    int seconds = spySystem::instance().getSecondsToRecover(spy());
    spySystem::instance().live(client::currentRectifiedTimeSeconds() + seconds);
    EXPECT_TRUE(spy().canLeave());

    spy().setCurHP(1);
    spy().setWorkState(spyInfo::SPY_STATE_AT_TARGET);
    // live() takes a point in time and not a span. This one has to lie beyond the last, or no time
    // would pass and the check would prove nothing.
    spySystem::instance().live(client::currentRectifiedTimeSeconds() + 2 * seconds);
    EXPECT_EQ(spy().getCurHP(), 1);
}

TEST_F(SpyNewsTest, ARankEndsAtItsLevel)
{
    constexpr int second = 102, third = 103;
    spyInfo& risen = spy(third);
    EXPECT_EQ(risen.getLevel(), spySystem::getSpyCurMaxLvByLvAndRank(risen));
    EXPECT_TRUE(spySystem::getSpyIsCanRankByLvAndRank(risen));
    EXPECT_FALSE(spySystem::getSpyIsCanRankByLvAndRank(spy(second))) << "he has the highest rank";
    // In the same hour the first spy gains experience, while the one at the limit of his rank
    // stays at 0.
    spySystem::instance().live(client::currentRectifiedTimeSeconds() + 3600);
    EXPECT_EQ(risen.getCurExp(), 0);
    EXPECT_GT(spy().getCurExp(), 0);
}

TEST_F(SpyNewsTest, TheOfficeIsMarkedWhileASpyWaits)
{
    constexpr int third = 103;
    spySystem& spies = spySystem::instance();
    // Takes away the reasons for a mark first, so that each one set below is the only one. At
    // level 1 nobody is at the limit of his rank.
    spies.setCurEnergy(0);
    for (const Ref<spyInfo>& each : spies.getTheSpyArray()) {
        each->setWorkState(spyInfo::SPY_STATE_PATROLLING); // spies on patrol can't be trained, so no training waits
        each->setLevel(1);
    }
    EXPECT_FALSE(spies.hasMark());
    spy().setIsHaveNewReport(true);
    EXPECT_TRUE(spies.hasMark());
    spy().setIsHaveNewReport(false);
    EXPECT_FALSE(spies.hasMark());
    spy(third).setLevel(spySystem::getSpyCurMaxLvByLvAndRank(spy(third)));
    EXPECT_TRUE(spies.hasMark()) << "he can be promoted";
}

TEST_F(SpyNewsTest, AMinuteThatTheServerHasCountedAlreadyCountsOnce)
{
    constexpr int minute = 60;
    int now = client::currentRectifiedTimeSeconds();
    // The start of the next full minute: for 125 it is (125 / 60 + 1) * 60 = 180. The clock is
    // then moved to three seconds before it, so the news comes just ahead of the minute.
    int next = (now / minute + 1) * minute;
    if (next - now > 3)
        client::advanceClock((next - now - 3) * 1000);
    spySystem::instance().live(now); // a minute can have passed since the login
    // The news will already hold the gain of the coming minute. So live(next) may add nothing, and
    // only the minute after it adds the gain once more.
    int gain = spy().getGainExp(), exp = spy().getCurExp() + gain;
    // The news goes straight to SpyPort: with the real server, a real minute can pass meanwhile.
    IoBuffer news = Block().b(Growth).i(spy().getTheId()).b(spy().getLevel()).i(exp, spy().getCurHP()).buffer;
    SpyPort().transmit(*make<ScriptedServer>(), news);
    spySystem::instance().live(next);
    EXPECT_EQ(spy().getCurExp(), exp);
    spySystem::instance().live(next + minute);
    EXPECT_EQ(spy().getCurExp(), exp + gain);
}
