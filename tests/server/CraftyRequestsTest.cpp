#include "game/core/ServerPort.h"
#include "server/RealmState.h"
#include "server/activities/Week.h"
#include "server/alliance/AllianceActs.h"
#include "server/friends/FriendCommands.h"
#include "server/friends/FriendsState.h"
#include "stage/Block.h"
#include "stage/ServerGuest.h"

#include <gtest/gtest.h>

#include <algorithm>

using namespace practice;

namespace {

constexpr int battleship = 10001, chest = 4003, envelope = 3201, allianceSkill = 3001;

std::string bytesOf(const Block& block) { return std::string(block.buffer.unread()); }

std::string orderOf(const std::string& product, int role)
{
    return "1,com.dravonix.marivo." + product + ",2.99,0,?gameid=1&server=1&role=" + std::to_string(role) + ",Anna,en,1";
}

class CraftyRequestsTest : public testing::Test {
protected:
    static void give(PlayerState& player, int sid, int count) { player.props[sid] += count; }

    World world;
    ServerGuest anna { world };
    ServerGuest bob { world, "bob" };
};

} // namespace

// What the game never sends, since its screens don't offer it
TEST_F(CraftyRequestsTest, NobodyGetsAnythingForNothing)
{
    PlayerState& player = anna.player();
    player.damagedShips[battleship] = 6;
    player.resources.fill(1'000'000);
    found(*player.realm, { .name = "Gulls", .leader = player.id }, player.clock);
    give(player, envelope, 1);
    constexpr int researchSite = 2, technology = 201;
    ASSERT_EQ(anna.ask(ServerPort::building, bytesOf(Block().b(12, researchSite).s(technology))), "");

    const struct {
        const char* what;
        int port;
        Block request;
    } cases[] {
        { "chests of the command centre", ServerPort::building, Block().b(14, 0).s(chest, 1000) },
        { "ships of a shipyard that is too small", ServerPort::building, Block().b(4, 10).s(10009, 1) },
        { "a level twice for the price of the first", ServerPort::building, Block().b(12, researchSite).s(technology) },
        { "the same ships repaired twice", ServerPort::fleet, Block().b(6, 1).s(2).s(battleship).i(4).b(1).s(battleship).i(4).b(1) },
        { "an alliance's skill, which costs no books", ServerPort::skill, Block().s(allianceSkill) },
        { "more shares than gems", ServerPort::alliance, Block().b(31).s(envelope).b(255) },
    };
    for (const auto& one : cases) {
        const PlayerState before = player;
        EXPECT_EQ(anna.ask(one.port, bytesOf(one.request)).empty(), false) << one.what;
        EXPECT_EQ(player.resources, before.resources) << one.what;
        EXPECT_EQ(player.props, before.props) << one.what;
        EXPECT_EQ(player.ships, before.ships) << one.what;
        EXPECT_EQ(player.skills, before.skills) << one.what;
    }
}

TEST_F(CraftyRequestsTest, TheStoreDeliversOnlyWhatItSells)
{
    enum Result { Refused = 2, Settled = 3 };
    const auto before = bob.player().resources;
    auto order = [&](const std::string& product) {
        EXPECT_EQ(anna.ask(ServerPort::payment, bytesOf(Block().b(2).t(orderOf(product, bob.player().id)))), "");
        return anna.reply.readByte();
    };
    for (const char* product : { "gem.-2000000", "-2000000", "gem.999999999", "coin-50", "coin", "" })
        EXPECT_EQ(order(product), Refused) << product;
    EXPECT_EQ(bob.player().resources, before);
    EXPECT_EQ(order("gem.160"), Settled);
    EXPECT_EQ(bob.player().resources[PlayerState::Gems], before[PlayerState::Gems] + 160);

    const int gone = bob.player().id;
    giveUpAccount(world, "bob", bob.player().clock);
    const std::pair<int, int> answers[] { { gone, Settled }, { world.lastRoleId + 1, Refused }, { 7, Refused } }; // of other servers
    for (const auto& [role, answer] : answers) {
        EXPECT_EQ(anna.ask(ServerPort::payment, bytesOf(Block().b(2).t(orderOf("gem.160", role)))), "");
        EXPECT_EQ(anna.reply.readByte(), answer) << role;
    }
}

TEST_F(CraftyRequestsTest, NoListOfAnAllianceGrowsWithoutEnd)
{
    PlayerState& leader = anna.player();
    AllianceState& alliance = found(*leader.realm, { .name = "Gulls", .leader = leader.id }, leader.clock);
    for (int i = 0; i < 300; ++i) {
        ServerGuest guest(world, "guest" + std::to_string(i), PlayerState::newcomer);
        const bool isHeard = guest.ask(ServerPort::alliance, bytesOf(Block().b(5).t("Gulls"))).empty();
        EXPECT_EQ(isHeard, i < 100) << i;
    }
    for (int cell = 0; cell < 300; ++cell)
        anna.ask(ServerPort::player, bytesOf(Block().b(26).i(cell).t("here").b(1)));
    EXPECT_EQ(alliance.notes.size(), 10u); // as the game has it at that level

    // Whatever there is from before: nobody is told more than the number names.
    alliance.notes.resize(300);
    client::IoBuffer told;
    writeList(told, &client::IoBuffer::writeByte, alliance.notes, [&told](const BookmarkState&) { told.writeByte(7); });
    EXPECT_EQ(told.readUnsignedByte(), 255);
    EXPECT_EQ(told.length(), 255);
}

TEST_F(CraftyRequestsTest, TextsHaveAnEnd)
{
    const std::string letter = "\u00e4", endless = std::string(1, 'x') + [&] {
        std::string text;
        for (int i = 0; i < 200'000; ++i)
            text += letter;
        return text;
    }();
    const std::string name = bob.player().name;
    EXPECT_EQ(anna.ask(ServerPort::mail, bytesOf(Block().b(0).t(endless).t(name).t(endless))), "");
    const MailState& mail = bob.player().mails.back();
    EXPECT_EQ(mail.title.size(), 119u); // after a whole letter
    EXPECT_EQ(mail.text.size(), 2999u);

    PlayerState& leader = anna.player();
    AllianceState& alliance = found(*leader.realm, { .name = "Gulls", .leader = leader.id }, leader.clock);
    EXPECT_EQ(anna.ask(ServerPort::alliance, bytesOf(Block().b(10).t(endless).t(endless))), "");
    EXPECT_LE(alliance.info.size() + alliance.notice.size(), 5000u);
    EXPECT_EQ(anna.ask(ServerPort::player, bytesOf(Block().b(8).i(5).t(endless).b(1))), "");
    EXPECT_LE(leader.bookmarks.back().name.size(), 400u);
    // Its bytes begin no letter, so that it seems to be empty.
    EXPECT_EQ(anna.ask(ServerPort::rename, bytesOf(Block().b(1).t(std::string(100, '\x80')))), "name_too_long");

    for (int i = 0; i < 600; ++i)
        anna.ask(ServerPort::mail, bytesOf(Block().b(0).t("Again").t(name).t("and again")));
    EXPECT_LE(bob.player().mails.size(), 510u);
}

TEST_F(CraftyRequestsTest, AFriendIsAskedOnceForEachJob)
{
    constexpr int site = 1, otherSite = 2, ofBuilding = 1;
    befriend(anna.player(), bob.player());
    anna.player().resources.fill(1'000'000);
    for (int building : { site, otherSite })
        ASSERT_EQ(anna.ask(ServerPort::building, bytesOf(Block().b(2, building))), "");
    for (int i = 0; i < 20; ++i)
        for (int building : { site, otherSite })
            anna.ask(ServerPort::building, bytesOf(Block().b(22, building, ofBuilding)));
    EXPECT_EQ(bob.player().friends.requests.size(), 2u);
    EXPECT_EQ(bob.player().friends.newRequests.size(), 2u);
}

TEST_F(CraftyRequestsTest, ARoleThatIsJoinedToAnotherAccountLeavesTheLineThatPlayedIt)
{
    const std::string guest = guestOf("device");
    ServerGuest here(world, guest);
    Account& account = world.accounts["carl"];
    account.secret = client::md5("secret");
    ServerGuest elsewhere(world, "carl", PlayerState::settled);
    world.accounts.at("carl").roles.clear();
    world.accounts.at("carl").chosen.clear();
    ASSERT_TRUE(joinAccounts(world, "carl", guest));
    EXPECT_FALSE(elsewhere.isPlaying());
    EXPECT_TRUE(here.isPlaying());
    EXPECT_EQ(here.player().name, guest);
}

TEST_F(CraftyRequestsTest, ACodeForAnAccountThatIsGoneOpensNothing)
{
    mailCode(world.accounts.at("bob"), "bob");
    const std::string code = world.accounts.at("bob").mail.code;
    giveUpAccount(world, "bob", bob.player().clock);
    EXPECT_EQ(anna.ask(ServerPort::forgottenPassword, bytesOf(Block().b(2).t("bob").t("new").t(code))), "");
    EXPECT_EQ(anna.reply.readByte(), 0);
}

TEST_F(CraftyRequestsTest, WhoKnowsAnAddressCantTryOneCodeAfterTheOther)
{
    enum Answer { Mailed = -1, Tomorrow = 0 };
    constexpr int pause = 30'000, aDay = 24 * 3'600'000;
    const MailedCode& mail = world.accounts.at("bob").mail;
    auto order = [&] {
        EXPECT_EQ(anna.ask(ServerPort::forgottenPassword, bytesOf(Block().b(1).t("bob").t("device"))), "");
        return anna.reply.readByte();
    };
    const int now = client::currentTimeSeconds();
    client::advanceClock(secondsToDay(dayOf(now) + 1, now) * 1000LL); // one has ten, and no day ends between them
    EXPECT_EQ(order(), Mailed);
    const std::string code = mail.code;
    EXPECT_EQ(order(), Mailed);
    EXPECT_EQ(mail.code, code);
    for (int mails = 1; mails < 10; ++mails) {
        client::advanceClock(pause);
        EXPECT_EQ(order(), Mailed);
    }
    client::advanceClock(pause);
    EXPECT_EQ(order(), Tomorrow);
    EXPECT_EQ(bob.ask(ServerPort::player, bytesOf(Block().b(54).t("device"))), "retrieve_next_day"); // to unlock it
    client::advanceClock(aDay);
    EXPECT_EQ(order(), Mailed);
}
