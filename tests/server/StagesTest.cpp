#include "server/Accounts.h"
#include "server/Strangers.h"
#include "server/Voyages.h"
#include "server/alliance/AllianceActs.h"
#include "server/alliancebattle/Stages.h"

#include <gtest/gtest.h>

using namespace practice;

TEST(StagesTest, Tune)
{
    constexpr int now = 1'000'000'000;
    World world;
    addStrangers(world);
    world.realms[0]->advance(now);
    PlayerState& anna = addRole(world, world.accounts["captain"], 0, "Anna", PlayerState::captain(now));
    RealmState& realm = *world.realms[0];
    Voyages(world, 0).settle(now + 1);
    AllianceState a = *realm.alliances.of(anna.id);
    for (auto [sid, n] : anna.ships) printf("%d:%d ", sid, n);
    printf("\n");
    for (const auto& f : anna.defence) printf("slot %d %d:%d\n", f.slot, f.sid, f.count);
    for (int level : { 8, 15, 25, 40, 60, 75 }) {
        PlayerState p = PlayerState::ofLevel(level, now);
        p.id = 5;
        // Six squadrons of the best
        int size = 15 + 5 * level;
        std::vector<FleetState> fleet;
        for (auto it = p.ships.rbegin(); it != p.ships.rend() && fleet.size() < 6; ++it)
            for (int left = it->second; left > 0 && fleet.size() < 6; left -= size)
                fleet.push_back({ it->first, std::min(left, size), int(fleet.size()) });
        int sum = 0;
        for (auto& f : fleet) sum += f.count;
        for (int stage : { 12001, 12005, 12010, 12015, 12020, 12025, 12030 }) {
            AllianceState b = a;
            b.battle.stages.clear();
            Battle battle = attackStage(realm, b, { p, stage, BattleSide::of(p, fleet) }, now);
            printf("level %d ships %d stage %d sunk %d of %d\n", level, sum, stage, battle.sunk(Battle::Defender), shipsOf(stage));
        }
    }
    PlayerState& bob = addRole(world, world.accounts["admiral"], 0, "Bob", PlayerState::veteran(now));
    Voyages(world, 0).settle(now + 2);
    AllianceState& home = *realm.alliances.of(bob.id);
    printf("%s %d members\n", home.name.c_str(), int(home.members.size()));
    for (auto& m : home.members) printf("%d ", realm.find(m.id)->level);
    for (int i = 1; i < 200; ++i) {
        realm.advance(now + 120 * i);
        int stage = 12001; while (progressOf(home, stage) == 0) ++stage;
        if (i % 5 == 0) printf("%d min: stage %d at %d\n", 2 * i, stage, progressOf(home, stage));
    }
}
