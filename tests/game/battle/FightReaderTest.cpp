/*
 * Lets the server fight battles, writes them to a buffer and reads them back as the events of a
 * replay. The main test plays those events the way a viewer would and compares the ships still
 * afloat with the server's own result. Two more tests cover a battle whose data ends too early and
 * a torpedo strike, which is read to its end but leaves hardly any events.
 */
#include "game/battle/FightReader.h"

#include "server/sea/Battle.h"

#include <map>

using engine::Dictionary;
using practice::Battle;
using practice::BattleSide;

namespace {

// The seed varies the line-up. An even sum of seed and fleet fills the six slots 0 to 5, an odd
// one only 0, 2 and 4. With seed 7, slot 5 gets the type 10001 + 1 * 10 + 2 = 10013.
BattleSide sideWith(int fleets, int ships, unsigned seed)
{
    BattleSide side { "Anna", 12, {} };
    for (int fleet = 0; fleet < fleets; ++fleet) {
        BattleSide::Fleet stacks;
        for (int slot = 0; slot < 6; slot += 1 + static_cast<int>((seed + static_cast<unsigned>(fleet)) % 2))
            stacks.push_back({ slot, 10001 + slot % 4 * 10 + static_cast<int>(seed % 5), ships });
        side.fleets.push_back(stacks);
    }
    return side;
}

// The numbers of ships that are left at the end of a battle, by side and location, as a player sees them
std::map<std::pair<int, int>, int> watch(const FightReader::Events& events)
{
    std::map<int, engine::Ref<Fighter>> ships;
    for (const auto& event : events) {
        // These events bring a new set of fighters, so the old ones have to go, or ships of an
        // earlier fleet would be counted at the end.
        if (event->getType() == FightEvent::FIGHT_START || event->getType() == FightEvent::CHANGE_FIGHTER) {
            ships.clear();
            for (const auto& fighter : event->getFighterArray())
                ships[fighter->getUid()] = fighter;
        }
        if (!ships.contains(event->getTargetUid()))
            continue;
        Fighter& target = *ships[event->getTargetUid()];
        target.setNum(target.getNum() - event->getNum());
        // A hit may do more damage than there is life left, so life stops at 0. The number of
        // ships has no such limit: it must come out right by itself and reach 0 together with
        // life.
        target.setLife(std::max(target.getLife() - event->getHurtValue(), 0));
        EXPECT_EQ(target.getNum() == 0, target.getLife() == 0);
        EXPECT_GE(target.getNum(), 0);
    }
    std::map<std::pair<int, int>, int> left;
    for (const auto& [uid, ship] : ships)
        if (ship->getNum() > 0)
            left[{ ship->getTeam(), ship->getLocation() }] = ship->getNum();
    return left;
}

} // namespace

TEST(FightReaderTest, TheReplayEndsWithTheShipsThatTheServerHasLeft)
{
    for (unsigned seed = 0; seed < 60; ++seed) {
        // Every third seed lets three fleets fight on each side, which brings changes of fighters
        // into the replay.
        int fleets = seed % 3 == 0 ? 3 : 1;
        Battle battle(sideWith(fleets, 5 + static_cast<int>(seed % 7), seed), sideWith(fleets, 8, seed / 2), seed);
        client::IoBuffer buffer;
        battle.write(buffer, 3);
        Dictionary info;
        FightReader::Events events;
        FightReader::bytesReadTotalCommonBattleData(&buffer, info, events);
        ASSERT_FALSE(buffer.hasFailed());
        EXPECT_EQ(buffer.length(), 0);
        EXPECT_EQ(info.text("attackName"), "Anna");
        ASSERT_FALSE(events.empty());
        // Team 0 is the attacker.
        EXPECT_EQ(events.back()->getWinnerTeamId() == 0, battle.attackerWins());

        std::map<std::pair<int, int>, int> left;
        // Only the winner's ships are expected, so a loser who still has some in the replay makes
        // the maps differ. The side's value serves as the team number in the key.
        for (Battle::Side side : { Battle::Attacker, Battle::Defender })
            if (bool hasWon = battle.attackerWins() == (side == Battle::Attacker); hasWon && fleets == 1)
                for (const practice::FleetState& ships : battle.left(side))
                    left[{ side, ships.slot }] = ships.count;
        // With three fleets, the final numbers are not compared, but the checks inside watch still
        // run.
        if (fleets == 1)
            EXPECT_EQ(watch(events), left);
        else
            watch(events);
    }
}

TEST(FightReaderTest, ABattleThatIsCutShortHasNoReplay)
{
    Battle battle(sideWith(1, 5, 1), sideWith(1, 5, 2), 3);
    client::IoBuffer whole;
    battle.write(whole, 3);
    // The cuts fall at several depths, the last one 12 bytes before the end. Wherever the data
    // stops, no events may remain from the part that could be read.
    for (int length : { 1, 20, 60, 200, whole.top() - 12 }) {
        client::IoBuffer buffer(whole.getArray(), length);
        Dictionary info;
        FightReader::Events events;
        FightReader::bytesReadTotalCommonBattleData(&buffer, info, events);
        EXPECT_TRUE(events.empty());
        EXPECT_EQ(info.number("hasBattlePlayData"), 0);
    }
}

TEST(FightReaderTest, ATorpedoStrikeShowsOnlyTheExplosions)
{
    Battle battle(sideWith(1, 5, 1), sideWith(1, 5, 2), 3);
    client::IoBuffer buffer;
    // The same kind of battle, written with 25 where the other tests have 3.
    battle.write(buffer, 25);
    Dictionary info;
    FightReader::Events events;
    FightReader::bytesReadTotalCommonBattleData(&buffer, info, events);
    EXPECT_EQ(buffer.length(), 0);
    ASSERT_EQ(events.size(), 2u);
    EXPECT_EQ(events[1]->getType(), FightEvent::FIGHT_OVER);
}
