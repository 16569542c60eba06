/*
 * Writes players to a file or prepares one by hand, loads it and checks what has come through.
 * Where a world is saved and loaded again, a second, empty world takes the file, so that nothing
 * left in memory can pass for loaded data. The last test goes the other way: it loads a prepared
 * file, saves it in the same place and searches the new text for the old fields.
 */
#include "server/player/PlayersFile.h"
#include "server/alliance/AllianceState.h"
#include "server/login/Accounts.h"
#include "stage/TemporaryFolder.h"

#include <gtest/gtest.h>

#include <fstream>
#include <iterator>
#include <sstream>

using namespace practice;

TEST(PlayersFileTest, BrokenLettersNeverBecomeSomebodyElsesName)
{
    // In UTF-8, C3 and D0 begin a letter of two bytes, but neither FC nor 52 can be its second
    // byte. A reader that just took the low six bits would turn C3 FC into U+00FC, the ü, and D0
    // 52 into U+0412, the В. The broken names would then equal the correct ones.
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
    // The name has to come back byte for byte, with its broken letter.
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
    // at() throws where the alliance is not in the loaded world, while operator[] would quietly
    // make an empty one.
    const AllianceState& alliance = later.realms[0]->part<AlliancesState>().all.at(1);
    // Of the leaders 8 and 9 the one listed first keeps his office and the other becomes an
    // ordinary member; the deputy is not touched.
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

// Players keep their file for years, whichever area keeps its fields.
TEST(PlayersFileTest, StaysAsItWasForEarlierPlayers)
{
    // Blanks separate the fields, so none may contain one. The keys inside nested objects stand in
    // alphabetical order, as the saved text is compared literally.
    std::istringstream fields(R"(
        "equipmentMark":3 "equipment":[{"exp":7,"isWorn":true,"sid":40111,"uid":2}] "materials":{"41201":5} "expProps":{"3":41101}
        "lastEquipmentUid":3 "equipmentRooms":[50,60,50,50,50,70] "currentPoint":1105 "stars":{"21":3} "chests":{"1":2}
        "beatenPoints":{"21":1} "riftResets":1 "convoys":{"801":{"fights":1,"resets":2,"stars":3}} "ruinsEndAt":9 "ruinsSeed":8
        "ruinsChests":{"101":2} "ruinsFleets":{"1":[{"count":5,"sid":10001,"slot":2}]} "chapterBuffs":{"701":1}
        "tasks":[{"have":1,"isFinished":false,"sid":40102,"want":2}] "finishedTasks":[40101]
        "daily":{"countedFrom":1,"current":2,"day":3,"done":4,"freeAt":5,"isFinished":true,"orders":[],"reputationClaims":6,"resets":7}
        "deeds":{"24":3} "earned":[1,2,3,4,5] "achievementStages":{"3":1} "giftPack":9652 "giftPackLevel":20 "giftPackEndsAt":6
        "limitedBought":{"2021":1} "offersEndAt":5 "usedCodes":["SET-SAIL"] "shopDay":4 "discountsBought":{"2009":1}
        "packagesBought":{"1":1} "vipOffersBought":[1,2] "hasFreePackage":false "creditedOrders":[77] "firstGems":100
        "hasFirstRewards":true "firstRewardsTaken":5
        "lastMailId":12 "bulletinsSince":11 "readBulletins":[1,2] "takenBulletins":[2] "bookmarks":[{"cell":7,"name":"Reef","type":1}]
    )");
    std::vector<std::string> all(std::istream_iterator<std::string>(fields), {});
    std::string role = R"("id":1001,"cell":9,"mails":[{"title":"Supper"}])";
    for (const std::string& field : all)
        role += "," + field;
    // Added after the role is put together: the title is already inside its mail and must not
    // become a field of the role, but it is searched for like the others.
    all.push_back(R"("title":"Supper")");
    TemporaryFolder folder;
    const std::string path = folder.path + "players.json";
    engine::Files::write(path, R"({"accounts":{"anna":{"roles":[{)" + role + "}]}}}");
    World world;
    PlayersFile(folder.path).load(world);
    PlayersFile(folder.path).save(world);
    std::ostringstream saved;
    saved << std::ifstream(path).rdbuf();
    // Only the text of each field counts, not its position, so fields may move within the role.
    // Another key order or spacing inside a field would fail.
    for (const std::string& field : all)
        EXPECT_NE(saved.str().find(field), std::string::npos) << field;
}
