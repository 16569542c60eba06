/*
 * Plays whole server wars between alliances, from enrolment through the rounds of fights to the
 * result, and checks the rules for who may join, who meets whom and who wins. The fixture builds a
 * world with strangers and the veteran Bob, whose alliance has just the material that enrolling
 * needs. A test enrols the alliance, then often Bob with a fleet, and calls passUntil to move the
 * realm to a stage before it reads war(). The fixture's time is shared by all these steps and has
 * to go forward.
 */
#include "server/alliancewar/Hegemony.h"
#include "common/AllianceLimits.h"
#include "server/LocalTime.h"
#include "server/Strangers.h"
#include "server/alliancewar/WarChest.h"
#include "server/chat/ChatState.h"
#include "server/login/Accounts.h"
#include "server/mail/MailboxState.h"
#include "server/sea/Voyages.h"
#include "server/tasks/Deeds.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <set>

using namespace practice;

namespace {

const std::vector<FleetState> invincible { { 10039, 30'000, 0 } };
constexpr int start = 1'000'000'200; // wars begin at a full ten minutes

class HegemonyTest : public testing::Test {
protected:
    HegemonyTest()
    {
        // The strangers come first, so that the world has others when Bob is added. His alliance
        // can be looked up only once he exists, and its chest only after that.
        addStrangers(world);
        bob = &addRole(world, world.accounts["admiral"], 0, "Bob", PlayerState::veteran(start));
        Voyages(world, 0).settle(start + 1);
        home = realm.part<AlliancesState>().of(bob->id);
        chestOf(realm, *home).material = AllianceLimits::hegemonyMaterial;
    }
    // Moves the war on step by step, as the server does.
    void passUntil(int stage)
    {
        // Returns at once if the stage is already reached. The limit of 1000 steps makes a war
        // that gets stuck fail in the checks that follow instead of running forever.
        for (int steps = 0; steps < 1000 && realm.part<HegemonyState>().stage != stage; ++steps) {
            // At least one second passes with each step, even if the next event is due now or
            // overdue.
            time = std::max(nextInHegemony(realm), time + 1);
            realm.advance(time);
        }
    }
    const HegemonyWarState& war() const { return realm.part<HegemonyState>().wars.at(home->id); }

    World world;
    // Refers into world, so world has to be declared before it: members are initialized in the
    // order of their declaration.
    RealmState& realm = *world.realms[0];
    PlayerState* bob = nullptr;
    AllianceState* home = nullptr;
    int time = start + 1;
};

} // namespace

TEST_F(HegemonyTest, AnAllianceFightsRoundByRoundAndItsFightersGetAPrize)
{
    ASSERT_TRUE(canEnrol(realm, *home));
    // Enrolling takes two calls: this one enters the alliance, and the one with a player and his
    // fleets enters a fighter.
    enrol(realm, *home, time);
    EXPECT_FALSE(canEnrol(realm, *home)) << "once";
    enrol(realm, *home, *bob, bob->defence, time);
    // A copy from before the war, compared afterwards: fighting in it costs Bob no ships, although
    // the ships he sinks count as deeds.
    std::map<int, int> ships = bob->ships;
    std::size_t mails = mailsOf(*bob).size();

    passUntil(HegemonyState::Fighting);
    EXPECT_GT(war().teams[HegemonyWarState::Own].fighters.size(), 5u) << "the server's own members enrol, too";
    // Both teams must be equally large, whatever number of members has enrolled.
    EXPECT_EQ(war().teams[0].fighters.size(), war().teams[1].fighters.size());

    passUntil(HegemonyState::Finished);
    int beaten = 0;
    for (const HegemonyTeamState& team : war().teams)
        beaten += static_cast<int>(std::ranges::count(team.fighters, true, &HegemonyFighterState::isBeaten));
    EXPECT_EQ(beaten, static_cast<int>(war().fights.size())) << "each fight has a loser, who fights no more";
    EXPECT_GT(war().teams[HegemonyWarState::Own].fighters.front().fights, 0) << "players don't only watch";
    EXPECT_EQ(bob->ships, ships);
    EXPECT_GT(timesOf(*bob, Deed::Sinking), 0);
    ASSERT_EQ(mailsOf(*bob).size(), mails + 1);
    EXPECT_GT(mailsOf(*bob).back().rewards.size(), 1u);
    EXPECT_LT(time - start, 660) << "a war takes some ten minutes";

    passUntil(HegemonyState::Enrolment);
    EXPECT_TRUE(canEnrol(realm, *home)) << "and begins again";
    EXPECT_EQ(toLocalTime(time) % 600, 0) << "at a full ten minutes";
}

TEST_F(HegemonyTest, WhoeverHasEnrolledHearsWhenItBeginsAndHowItEnds)
{
    // Gives the texts of the system's lines to this alliance, oldest first. Their number is
    // checked at each stage, so a message sent twice would fail as well as a missing one.
    auto linesFromSystem = [&] {
        std::vector<std::string> lines;
        for (const LineState& line : realm.part<ChatState>().lines)
            if (line.type == 25 && line.alliance == home->id)
                lines.push_back(line.text);
        return lines;
    };
    enrol(realm, *home, time);
    ASSERT_EQ(linesFromSystem().size(), 1u);
    EXPECT_EQ(linesFromSystem().front(), "We sail into the server war! Join in now, under Alliance, Server war.");
    enrol(realm, *home, *bob, bob->defence, time);
    passUntil(HegemonyState::Fighting);
    // A reference, not a copy: after the war has gone on to its end, the same name shows which of
    // the enemies are beaten.
    const HegemonyTeamState& enemy = war().teams[HegemonyWarState::Enemy];
    ASSERT_EQ(linesFromSystem().size(), 2u);
    EXPECT_EQ(linesFromSystem().back(),
        "The server war has begun: we fight " + enemy.name + " of Coral Bay. Follow it under Alliance, Server war.");
    passUntil(HegemonyState::Finished);
    ASSERT_EQ(linesFromSystem().size(), 3u);
    const auto unbeaten = std::ranges::count(enemy.fighters, false, &HegemonyFighterState::isBeaten);
    // With 3 of 8 enemies unbeaten, both the chat and the mail have to contain "unbeaten, 3 of
    // their 8."
    const std::string score = "unbeaten, " + std::to_string(unbeaten) + " of their " + std::to_string(enemy.fighters.size()) + ".";
    EXPECT_NE(linesFromSystem().back().find(score), std::string::npos) << linesFromSystem().back();
    EXPECT_NE(mailsOf(*bob).back().text.find(score), std::string::npos) << mailsOf(*bob).back().text;
}

TEST_F(HegemonyTest, EachMeetsWhoIsNearestToHisPower)
{
    enrol(realm, *home, time);
    enrol(realm, *home, *bob, bob->defence, time);
    passUntil(HegemonyState::Finished);
    const HegemonyFightState& first = war().fights.front();
    auto difference = [&](const HegemonyFighterState& enemy) { return std::abs(enemy.power - bob->fightScore); };
    const std::vector<HegemonyFighterState>& enemies = war().teams[HegemonyWarState::Enemy].fighters;
    // A fight holds indices into the two teams, first that of the own fighter and then that of the
    // enemy, and not the ids of players.
    EXPECT_EQ(war().teams[HegemonyWarState::Own].fighters[static_cast<std::size_t>(first.fighters[0])].id, bob->id);
    // Bob's opponent must be the one whose power differs least from his; if two are equally near,
    // the one who stands first in the team.
    EXPECT_EQ(first.fighters[1], std::ranges::min_element(enemies, {}, difference) - enemies.begin());
}

// The player's own first fight is an exception, and so is a round that would pass without any fight.
TEST_F(HegemonyTest, NobodyMeetsAnEnemyOfMoreThanTwiceOrLessThanHalfHisPower)
{
    constexpr int wars = 3;
    for (int i = 0; i < wars; ++i) {
        SCOPED_TRACE(i);
        // Filled up before each war, since an alliance with less can't enrol.
        chestOf(realm, *home).material = AllianceLimits::hegemonyMaterial;
        enrol(realm, *home, time);
        enrol(realm, *home, *bob, invincible, time);
        passUntil(HegemonyState::Finished);
        const auto& [own, enemy] = war().teams;
        std::set<int> haveFought;
        for (const HegemonyFightState& fight : war().fights) {
            const HegemonyFighterState& fighter = own.fighters[static_cast<std::size_t>(fight.fighters[0])];
            const int power = enemy.fighters[static_cast<std::size_t>(fight.fighters[1])].power;
            // The insertion comes first in the condition, so it happens for every fighter and
            // haveFought is complete. The result is true just for Bob's own first fight.
            const bool isHisFirst = haveFought.insert(fighter.id).second && fighter.id == bob->id;
            // Powers of 100 and 200 may meet in any round. With 100 and 201 the fight must be the
            // only one of its round, unless it is Bob's first.
            if (std::max(power, fighter.power) > 2 * std::min(power, fighter.power) && !isHisFirst) {
                EXPECT_EQ(std::ranges::count(war().fights, fight.round, &HegemonyFightState::round), 1)
                    << fighter.power << " against " << power;
            }
        }
        EXPECT_TRUE(haveFought.contains(bob->id));
        // The next war can't be entered before enrolment is open again.
        passUntil(HegemonyState::Enrolment);
    }
}

TEST_F(HegemonyTest, WhoIsFarStrongerThanAllEnemiesFightsInEachRoundAlsoAlone)
{
    // Members without a defence have no fleet to fight with, so the server enrols none of them and
    // Bob is left as the whole team.
    for (MemberState& member : home->members)
        if (member.id != bob->id)
            realm.changeable(*realm.find(member.id)).defence.clear();
    // Puts him far beyond twice the power of any enemy, so that no opponent would suit him by the
    // usual limit.
    bob->fightScore *= 100;
    enrol(realm, *home, time);
    enrol(realm, *home, *bob, invincible, time);
    passUntil(HegemonyState::Finished);
    const auto& [own, enemy] = war().teams;
    ASSERT_EQ(own.fighters.size(), 1u);
    // He has to beat the whole enemy team by himself, one after the other.
    EXPECT_EQ(own.fighters.front().victories, static_cast<int>(enemy.fighters.size()));
    EXPECT_TRUE(war().isWon);
}

TEST_F(HegemonyTest, WhoLeavesTheAllianceFightsForItOnlyWhereTheTeamsHaveMet)
{
    enrol(realm, *home, time);
    enrol(realm, *home, *bob, bob->defence, time);
    // During enrolment he is taken off the list and may enrol again. Once the teams have met, the
    // same call leaves him in, as fights refer to fighters by their place in the team.
    forgetFighter(realm, *home, bob->id, time);
    EXPECT_FALSE(hasEnrolled(realm, home->id, bob->id));
    enrol(realm, *home, *bob, bob->defence, time);
    passUntil(HegemonyState::Fighting);
    forgetFighter(realm, *home, bob->id, time);
    EXPECT_TRUE(hasEnrolled(realm, home->id, bob->id));
}

TEST_F(HegemonyTest, WithoutFightersAWarIsLost)
{
    // Bob has a defence but doesn't enrol, and the others have none, so the alliance's team stays
    // empty.
    for (MemberState& member : home->members)
        if (member.id != bob->id)
            realm.changeable(*realm.find(member.id)).defence.clear();
    enrol(realm, *home, time);
    passUntil(HegemonyState::Finished);
    EXPECT_FALSE(war().isWon);
    EXPECT_TRUE(war().fights.empty());
}

TEST_F(HegemonyTest, WhoseAllianceEnrolsAtTheLastMomentCanStillJoinIn)
{
    ASSERT_EQ(realm.part<HegemonyState>().stage, HegemonyState::Enrolment);
    time = realm.part<HegemonyState>().endsAt - 1;
    enrol(realm, *home, time);
    // Enrolment would have ended 59 seconds before this moment. That it is still open shows that
    // enrolling late puts the end off.
    realm.advance(time += 60);
    EXPECT_EQ(realm.part<HegemonyState>().stage, HegemonyState::Enrolment);
}

TEST_F(HegemonyTest, EnrolmentEndsFourMinutesAfterAFullTenWheneverTheServerStarts)
{
    // Pairs of the minute in which the server starts and the minute in which enrolment ends. At
    // minute 2 there is time until 4, but at minute 3 a single minute would remain, so the end
    // moves on to 14.
    for (auto [minute, end] : { std::pair(0, 4), { 2, 4 }, { 3, 14 }, { 9, 14 } }) {
        beginHegemony(realm, start + minute * 60);
        EXPECT_EQ(realm.part<HegemonyState>().endsAt, start + end * 60) << minute;
    }
}

TEST_F(HegemonyTest, AnAllianceNeedsMaterial)
{
    // The fixture gives exactly what is needed, so one less is already too little.
    --chestOf(realm, *home).material;
    EXPECT_FALSE(canEnrol(realm, *home));
}

TEST(HegemonyResultTest, EqualTeamsAreToldApartByTheShipsTheyHaveSunk)
{
    // The number of unbeaten fighters decides first: the last team has none and loses in spite of
    // 100 ships sunk. The other two have one each, so ships decide, and those sunk by beaten
    // fighters count as well: 5 + 7 = 12 against 11.
    const HegemonyTeamState best { .fighters = { { .sunk = 5 }, { .isBeaten = true, .sunk = 7 } } };
    const HegemonyTeamState second { .fighters = { { .sunk = 11 }, { .isBeaten = true } } };
    const HegemonyTeamState last { .fighters = { { .isBeaten = true, .sunk = 100 }, { .isBeaten = true } } };
    EXPECT_TRUE(isAhead(best, second));
    EXPECT_FALSE(isAhead(second, best));
    EXPECT_TRUE(isAhead(second, last));
}
