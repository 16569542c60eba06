/*
 * Tests the invented captains with whom addStrangers() fills the realms, so that a player isn't
 * alone. They have to pass for players wherever one looks: on the sea, in alliances, as friends,
 * in chat and in tournaments. Yet they must give way to real players in names and places, and only
 * the few whom somebody has met go into the file. The order of addRole() and addStrangers()
 * matters, because it decides who finds a name or an office already taken.
 */
#include "server/Strangers.h"
#include "client/ClientHelpers.h"
#include "common/ServerPort.h"
#include "server/alliance/AllianceActs.h"
#include "server/alliance/AllianceLife.h"
#include "server/chat/ChatRoom.h"
#include "server/friends/FriendsState.h"
#include "server/login/Accounts.h"
#include "server/mail/MailboxState.h"
#include "server/player/PlayersFile.h"
#include "server/sea/InventedCaptains.h"
#include "server/sea/Sea.h"
#include "server/sea/Voyages.h"
#include "server/tournament/Captains.h"
#include "stage/Device.h"
#include "stage/TemporaryFolder.h"

#include <gtest/gtest.h>

#include <set>

using namespace practice;

TEST(StrangersTest, HaveANameACardAndAnIslandAndAreInNobodysWay)
{
    World empty;
    World world;
    addStrangers(world);
    for (std::size_t realm = 0; realm < realmCount; ++realm) {
        Sea sea(world, realm);
        // A newcomer's home is sought in a world with strangers and in one without. Equal answers
        // show that strangers take no place that he would get.
        EXPECT_EQ(sea.findHome(), Sea(empty, realm).findHome());
        EXPECT_EQ(sea.findNeighbourHome(), Sea(empty, realm).findNeighbourHome());
        std::set<std::string> names;
        std::set<int> levels;
        for (const PlayerState* stranger : world.realms[realm]->everybody()) {
            names.insert(stranger->name);
            levels.insert(stranger->level);
            // A stranger has to be found by id, by name and by cell, and each way must lead to the
            // same object.
            EXPECT_EQ(world.realms[realm]->find(stranger->id), stranger);
            EXPECT_EQ(world.realms[realm]->find(stranger->name), stranger);
            EXPECT_EQ(sea.playerOn(stranger->cell), stranger);
            EXPECT_EQ(Sea::islandOn(stranger->cell), Sea::openWaterSid);
            EXPECT_FALSE(stranger->defence.empty()) << stranger->name;
            for (const auto& [sid, count] : stranger->ships)
                EXPECT_TRUE(Catalog::shipped().find("propFactory", sid)) << sid;
        }
        // A set drops duplicates, so it has strangerCount names only if no two strangers of the
        // realm share one.
        EXPECT_EQ(names.size(), std::size_t(strangerCount));
        EXPECT_GT(levels.size(), 50u);
        EXPECT_TRUE(isNameTaken(world, realm, "Commodore Reed"));
    }
}

TEST(StrangersTest, ShareNoNameWithTheCaptainsOfOtherServers)
{
    // The numbers from 0 to InTournament + 999 are tried, so a name that comes back anywhere in
    // that range fails at insert().
    constexpr int strongestOfTheTournament = 1000;
    std::set<std::string> names;
    for (int number = 0; number < InTournament + strongestOfTheTournament; ++number)
        EXPECT_TRUE(names.insert(strangersName(number)).second) << strangersName(number);

    std::set<std::string> home;
    for (int number = 0; number < strangerCount; ++number)
        home.insert(strangersName(number));
    // The captains of other servers are compared only with the strangers who live in a realm,
    // whose numbers are below strangerCount.
    for (const Captain& captain : captains())
        EXPECT_FALSE(home.contains(captain.state.name)) << captain.state.name;
}

TEST(StrangersTest, HaveACard)
{
    client::init();
    PracticeServer server(Options { .hasStrangers = true });
    server.addAccount("anna", "anna");
    Device device(server);
    device.logIn("anna", "anna");
    // The request is the byte 17 followed by a name. A stranger's card is answered like a
    // player's, while a name that nobody bears brings a failure.
    client::IoBuffer card = device.ask(ServerPort::player, { char(17), "Barnaby" })->reply;
    EXPECT_GT(card.readUnsignedByte(), 1);
    EXPECT_GT(card.readUnsignedByte(), 0);
    EXPECT_EQ(device.ask(ServerPort::player, { char(17), "Nobody" })->failure, "email_no_such_player");
    // Strangers belong to no one, so the account that stands for them must refuse a login, even
    // with an empty password.
    EXPECT_EQ(Device(server).logIn(knownStrangers, ""), -1);
}

TEST(StrangersTest, JoinAnAllianceOfTheirEqualsWhenTheyAreInvited)
{
    World world;
    addStrangers(world);
    RealmState& realm = *world.realms[0];
    int now = client::currentTimeSeconds();
    PlayerState& anna = addRole(world, world.accounts["anna"], 0, "Anna", PlayerState::veteran(now));
    Voyages(world, 0).settle(now + 1);
    AllianceState& home = *realm.part<AlliancesState>().of(anna.id);
    // Only strangers without an alliance can show whether an invitation is accepted, and the test
    // needs two: one who comes and one who declines.
    std::vector<int> free;
    for (const PlayerState* player : realm.everybody())
        if (player->past == Past::Stranger && !realm.part<AlliancesState>().of(player->id))
            free.push_back(player->id);
    ASSERT_GE(free.size(), 2u);
    constexpr int tooStrong = 1'000'000'000;
    // The scores are set to the extremes, 1 and a billion, so that the outcome doesn't hang on how
    // strong the alliance happens to be.
    realm.changeable(*realm.find(free[0])).fightScore = 1;
    realm.changeable(*realm.find(free[1])).fightScore = tooStrong;
    for (int player : { free[0], free[1] })
        invite(realm, home, *realm.find(player), "Anna", now);
    // The invitations are from `now`, and the strangers answer when the alliances are brought
    // forward by a minute.
    liveInAlliances(realm, now + 60);
    EXPECT_TRUE(home.find(free[0]));
    EXPECT_FALSE(home.find(free[1]));
    // Whoever declines says so by mail to the player who invited him, so she isn't left waiting.
    EXPECT_EQ(mailsOf(anna).back().title, realm.find(free[1])->name + " doesn't come");
}

// Once a player has bound the admiral's account to his own address, the server has a new admiral.
TEST(StrangersTest, HaveOneLeaderThoughASecondAdmiralComes)
{
    World world;
    addStrangers(world);
    const int now = client::currentTimeSeconds();
    // Anna comes first and so finds the leader's office free. The second admiral has to join the
    // same alliance without taking it from her or sharing it.
    const PlayerState& anna = addRole(world, world.accounts["anna@sea.example"], 0, "Anna", PlayerState::veteran(now));
    const PlayerState& admiral = addRole(world, world.accounts["admiral"], 0, "Admiral", PlayerState::veteran(now));
    const AllianceState& home = *world.realms[0]->part<AlliancesState>().of(anna.id);
    EXPECT_EQ(home.officeOf(anna.id), Leader);
    EXPECT_EQ(home.officeOf(admiral.id), Ordinary);
}

TEST(StrangersTest, ANewAdmiralsPortIsNotedOnceWhenTheLastOneIsGone)
{
    World world;
    const int now = client::currentTimeSeconds();
    const PlayerState& captain = addRole(world, world.accounts["captain"], 0, "Captain", PlayerState::captain(now));
    addRole(world, world.accounts["admiral"], 0, "Admiral", PlayerState::veteran(now));
    // The first admiral's port was noted when he came. If that note outlived him and the second
    // one added his own, the count would be 2.
    giveUpAccount(world, "admiral", now);
    addRole(world, world.accounts["admiral"], 0, "Admiral", PlayerState::veteran(now));
    EXPECT_EQ(std::ranges::count(world.realms[0]->part<AlliancesState>().of(captain.id)->notes, "Admiral", &BookmarkState::name), 1);
}

TEST(StrangersTest, AskForAFriendshipAndNobodyIsAskedInARealPlayersName)
{
    World world;
    const int now = client::currentTimeSeconds();
    PlayerState& anna = addRole(world, world.accounts["anna"], 0, "Anna", PlayerState::settled(now));
    addRole(world, world.accounts["bob"], 0, "Bob", PlayerState::settled(now));
    anna.advance(now);
    // Bob is the only other player now. The visit falls due, but a real player must not seem to
    // ask for something he never asked for, so no event appears.
    anna.advance(anna.part<FriendsState>().visitAt + 60);
    EXPECT_TRUE(anna.part<FriendsState>().events.empty());
    addStrangers(world);
    // With strangers in the realm the next visit does bring a request, and the check below makes
    // sure that a stranger sends it.
    anna.advance(anna.part<FriendsState>().visitAt + 60);
    ASSERT_EQ(anna.part<FriendsState>().events.size(), 1u);
    EXPECT_EQ(anna.realm->find(anna.part<FriendsState>().events.front().from)->past, Past::Stranger);
}

TEST(StrangersTest, OnlyWhoWasMetIsKeptAndStrikesBack)
{
    TemporaryFolder folder;
    World world;
    addStrangers(world);
    RealmState& realm = *world.realms[0];
    int now = client::currentTimeSeconds();
    PlayerState& anna = addRole(world, world.accounts["anna"], 0, "Anna", PlayerState::veteran(now));
    const PlayerState& reed = *realm.find("Commodore Reed");
    const int home = reed.cell;
    Voyages voyages(world, 0);
    voyages.send(anna, { .target = home, .targetName = reed.name, .fleets = { { 10009, 500, 0 } } }, now);
    // Settling at the very second the voyage ends is enough for the battle to be fought.
    voyages.settle(anna.voyages.front().endsAt);
    // The loss of prosperity is what tells this stranger from a freshly invented one, so it must
    // survive the file.
    EXPECT_LT(reed.prosperity, reed.mostProsperity);
    EXPECT_EQ(mailsOf(anna).back().target, reed.name);
    ASSERT_EQ(anna.news.alarms.size(), 1u);
    EXPECT_EQ(anna.news.alarms.begin()->second, "Commodore Reed's other ships are on their way to attack you!");

    anna.cell = realm.find("Barnaby")->cell + 1; // a cell to which a player can pay to move
    PlayersFile(folder.path).save(world);
    World later;
    PlayersFile(folder.path).load(later);
    EXPECT_LT(later.realms[0]->everybody().size(), 10u); // the file keeps only a few of the players whom the server plays
    addStrangers(later);
    // Those read from the file count among the strangerCount and aren't invented a second time.
    // The one more is Anna.
    EXPECT_EQ(later.realms[0]->everybody().size(), std::size_t(strangerCount) + 1);
    const PlayerState& known = *later.realms[0]->find("Commodore Reed");
    EXPECT_EQ(known.cell, home);
    EXPECT_EQ(known.prosperity, reed.prosperity);
    // Barnaby isn't expected in the file but invented anew. He must get his old cell although
    // Anna, who is loaded before him, now lives right beside it.
    EXPECT_EQ(later.realms[0]->find("Barnaby")->cell, realm.find("Barnaby")->cell);
    // Comparing addresses shows that the sea was given the loaded captain and not a copy of him.
    EXPECT_EQ(Sea(later, 0).playerOn(home), &known);
}

TEST(StrangersTest, AreThereBesidePlayersOfAlmostTheSameName)
{
    World world;
    const int now = client::currentTimeSeconds();
    // The name ends in a zero-width space, so it looks like Barnaby's but is another string.
    const PlayerState& alike = addRole(world, world.accounts["anna"], 0, "Barnaby\u200B", PlayerState::settled(now));
    // This name differs from the stranger's only in its capitals.
    const PlayerState& same = addRole(world, world.accounts["bob"], 0, "commodore reed", PlayerState::settled(now));
    addStrangers(world);
    const RealmState& realm = *world.realms[0];
    // The invisible character counts when a name is looked up: "Barnaby" finds the stranger and
    // the longer name finds Anna's role.
    EXPECT_EQ(realm.find("Barnaby")->past, Past::Stranger);
    EXPECT_EQ(realm.find(alike.name), &alike);
    // Capitals don't count, so both captains would answer to this name, and the real player must
    // be the one found.
    EXPECT_EQ(realm.find("Commodore Reed"), &same);
}

TEST(StrangersTest, SayNothingTwiceBeforeAllElseIsSaid)
{
    World world;
    addStrangers(world);
    RealmState& realm = *world.realms[0];
    const PlayerState& anna = addRole(world, world.accounts["anna"], 0, "Anna", PlayerState::veteran(client::currentTimeSeconds()));
    std::set<std::string> answers;
    for (int greeting = 1; greeting <= 4; ++greeting) {
        // The greeting is the same each time, so a new answer can only come from remembering what
        // was already said.
        answer(realm, anna, { .type = 1, .text = "Ahoy!" });
        answers.insert(realm.part<ChatState>().coming.back().text);
        // The set grows by one with each greeting only if the answer is new: after the third there
        // must be 3.
        EXPECT_EQ(answers.size(), static_cast<std::size_t>(greeting));
    }
}

// The name of a captain whom nobody plays follows from his id.
TEST(StrangersTest, CaptainsOfTournamentsKeepTheirNames)
{
    World world;
    RealmState& realm = *world.realms[0];
    std::set<std::pair<std::string, std::string>> known;
    for (int captain = 70; captain < 1000; ++captain) {
        // The same captain is asked for in two tournaments. If the number of the cup had a part in
        // his name, the two would differ.
        realm.part<CupState>().number = 1;
        const CaptainState before = captainOf(realm, captain);
        realm.part<CupState>().number = 2;
        const CaptainState after = captainOf(realm, captain);
        EXPECT_EQ(before.name + " of " + before.server, after.name + " of " + after.server);
        // The last ten of each seventy, such as 130 to 139, must also differ from one another. Up
        // to 999 there are 130 of them.
        if (captain % 70 >= 60) { // these captains reach the finals
            EXPECT_TRUE(known.emplace(after.name, after.server).second) << after.name << " of " << after.server;
        }
    }
}
