#include "server/player/PlayersFile.h"
#include "server/alliance/AllianceState.h"
#include "server/login/Accounts.h"
#include "stage/TemporaryFolder.h"

#include <gtest/gtest.h>

using namespace practice;

TEST(PlayersFileTest, BrokenLettersNeverBecomeSomebodyElsesName)
{
    const std::string jurgen = "jürgen", brokenJurgen = "j\xC3\xFCrgen", brokenWave = "\xD0\x52олна";
    TemporaryFolder folder;
    World world;
    addRole(world, world.accounts[jurgen], 0, "Волна", PlayerState::settled(0));
    addRole(world, world.accounts[brokenJurgen], 0, brokenWave, PlayerState::settled(0));
    PlayersFile(folder.path).save(world);
    World later;
    PlayersFile(folder.path).load(later);
    EXPECT_TRUE(later.accounts.contains(jurgen));
    ASSERT_TRUE(later.accounts.contains(brokenJurgen));
    EXPECT_EQ(later.accounts[brokenJurgen].roles.begin()->second.state.name, brokenWave);
}

TEST(PlayersFileTest, LeavesAnAllianceOnlyTheFirstOfTwoLeaders)
{
    TemporaryFolder folder;
    World world;
    world.realms[0]->begunAreas = { "alliance" };
    world.realms[0]->part<AlliancesState>().all[1].members
        = { { .id = 7, .office = Deputy }, { .id = 8, .office = Leader }, { .id = 9, .office = Leader } };
    PlayersFile(folder.path).save(world);
    World later;
    PlayersFile(folder.path).load(later);
    const AllianceState& alliance = later.realms[0]->part<AlliancesState>().all.at(1);
    for (auto [id, office] : { std::pair(7, Deputy), { 8, Leader }, { 9, Ordinary } })
        EXPECT_EQ(alliance.officeOf(id), office) << id;
}

TEST(PlayersFileTest, ReadsTheEscapedLettersOfEarlierFiles)
{
    TemporaryFolder folder;
    engine::Files::write(folder.path + "players.json", R"({ "accounts": { "j\u00fcrgen": { "name": "J\u00fcrgen" } } })");
    World world;
    PlayersFile(folder.path).load(world);
    ASSERT_TRUE(world.accounts.contains("jürgen"));
    EXPECT_EQ(world.accounts["jürgen"].name, "Jürgen");
}
