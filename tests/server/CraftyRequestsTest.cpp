/*
 * Sends the server hand-made requests and checks that its rules hold without the help of the
 * game's screens. A test puts a request together in a Block, bytesOf turns it into a string, and
 * ServerGuest::ask delivers it to a port. An empty return value means that the request was
 * accepted, other values name the refusal; some ports return nothing and tell the result in a byte
 * of `reply` instead. Between requests the tests read and change players, alliances and accounts
 * directly in the World that the guests share, so an order of steps often matters: a reference or
 * a code may be gone after the next request.
 */
#include "client/ClientHelpers.h"
#include "client/Credential.h"
#include "common/ServerPort.h"
#include "server/RealmState.h"
#include "server/Strangers.h"
#include "server/activities/Calendar.h"
#include "server/activities/Week.h"
#include "server/alliance/AllianceActs.h"
#include "server/alliancebattle/Wars.h"
#include "server/arena/ArenaState.h"
#include "server/boss/LeviathanState.h"
#include "server/chat/ChatState.h"
#include "server/crossserver/CrownState.h"
#include "server/escort/EscortState.h"
#include "server/friends/FriendCommands.h"
#include "server/friends/FriendsState.h"
#include "server/mail/MailboxState.h"
#include "server/sea/BookmarksState.h"
#include "server/sea/Deployment.h"
#include "server/shop/PaymentState.h"
#include "server/tasks/Deeds.h"
#include "server/tournament/TournamentState.h"
#include "stage/Block.h"
#include "stage/ServerGuest.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cstdlib>
#include <functional>
#include <optional>

using namespace practice;

namespace {

// The battleship's sid also stands for its skill: the same number goes to the skill and laboratory
// ports below.
constexpr int battleship = 10001, chest = 4003, envelope = 3201, allianceSkill = 3001;

// Copies the bytes, so the string can outlive a temporary Block. The Block is const and stays
// unread, which lets a test send the same one twice.
std::string bytesOf(const Block& block) { return std::string(block.buffer.unread()); }

// Takes the request by value and appends the raw bytes of `part`, with no length or separator
// between them. The caller's blocks stay as they are, so one fleet can serve in several requests
// and calls can be nested.
Block with(Block request, const Block& part)
{
    request.buffer.write(part.buffer.unread().data(), part.buffer.length());
    return request;
}

// The product is the second field of the order, and the role that gets the goods hides in the
// fifth. The price is the same for each product, so only the name tells the server what was
// bought.
std::string orderOf(const std::string& product, int role)
{
    return "1,com.dravonix.marivo." + product + ",2.99,0,?gameid=1&server=1&role=" + std::to_string(role) + ",Anna,en,1";
}

// GoogleTest builds a new fixture for each test, so what one test does to the world, to Anna or to
// Bob doesn't reach the next. The clock that client::advanceClock moves isn't part of the fixture.
class CraftyRequestsTest : public testing::Test {
protected:
    static void give(PlayerState& player, int sid, int count) { player.props[sid] += count; }
    // The credential has the form "account|device:secret".
    static std::string logIn(ServerGuest& guest, const std::string& credential)
    {
        // The seed has to be asked for first: the credential is encoded with the number in its
        // reply, which is read before the second request replaces that reply.
        guest.ask(ServerPort::seed, {});
        return guest.ask(ServerPort::credential, bytesOf(Block().t(client::encodeCredential(credential, guest.reply.readInt()))));
    }

    // Must stay above the guests: members are built in the order of their declaration and
    // destroyed in reverse, and both guests refer to the world.
    World world;
    ServerGuest anna { world };
    ServerGuest bob { world, "bob" };
};

} // namespace

// Each of these requests asks for something that the game's screens never offer.
TEST_F(CraftyRequestsTest, NobodyGetsAnythingForNothing)
{
    PlayerState& player = anna.player();
    player.damagedShips[battleship] = 6;
    player.resources.fill(1'000'000);
    found(*player.realm, { .name = "Gulls", .leader = player.id }, player.clock);
    give(player, envelope, 1);
    constexpr int researchSite = 2, technology = 201;
    // Starts and pays the research that the third case below asks for again.
    ASSERT_EQ(anna.ask(ServerPort::building, bytesOf(Block().b(12, researchSite).s(technology))), "");

    // The damaged ships show why a request must be judged as a whole: six are damaged, and each of
    // the two entries asks for four. Either would be fine alone, but together they would repair
    // eight.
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
        { "a skill of the laboratory, which costs none either", ServerPort::skill, Block().s(battleship) },
        { "more shares than gems", ServerPort::alliance, Block().b(31).s(envelope).b(255) },
    };
    for (const auto& one : cases) {
        // A fresh copy for each case, so that a change is blamed on the request that caused it.
        // The wording of the refusal doesn't matter here, only that there is one and that nothing
        // was paid or gained.
        const PlayerState before = player;
        EXPECT_EQ(anna.ask(one.port, bytesOf(one.request)).empty(), false) << one.what;
        EXPECT_EQ(player.resources, before.resources) << one.what;
        EXPECT_EQ(player.props, before.props) << one.what;
        EXPECT_EQ(player.ships, before.ships) << one.what;
        EXPECT_EQ(player.skills, before.skills) << one.what;
    }
}

// The server refuses each request, and accepts it once the player has what was missing, or asks for less.
TEST_F(CraftyRequestsTest, LimitsHoldWithoutTheGame)
{
    // sids of a building, a ship, a prop and a technology
    constexpr int refitYard = 14, refitted = 10002, fireSupport = 2001, metalOutput = 201;
    // Site 50 can't get a yard while site 10 has its building. That case erases site 10 to lift
    // the limit, so the case that builds ships at site 10 has to come before it.
    constexpr int yardSite = 10, sameYardSite = 50, workshopSite = 5, researchSite = 2;
    constexpr int convoy = 8001, rift = 3101, ruins = 5101; // the first points of convoys, rift and ruins
    constexpr int medal = 2022;
    ServerGuest carl(world, "carl", PlayerState::veteran);
    PlayerState& player = carl.player();
    PlayerState& stranger = bob.player();
    RealmState& realm = *player.realm;
    // With full stocks, no request below can fail for its price.
    player.resources.fill(1'000'000'000);
    player.props[medal] = 100;
    // A veteran is already in an alliance, so the pointer can be followed. The changes below go
    // through this reference to the realm's own alliance.
    AllianceState& alliance = *realm.part<AlliancesState>().of(player.id);
    alliance.battle.navy.ships[battleship] = 100;
    // Parts of requests that several cases share: `ship` is a single squadron of one battleship,
    // `fleet` has the number of medals (0) in front of it, and `none` is an empty list.
    const Block ship = Block().b(1, 0).s(battleship, 1), fleet = with(Block().b(0), ship), none = Block().b(0);
    const auto nothing = [] {};

    // `forbid` sets up the limit and `allow` lifts it. Where the request itself is too large, both
    // do nothing and `smaller` holds one that just fits, such as 50 ships instead of 51. The last
    // two members have defaults, so a row may leave them out. The rows share one world and their
    // changes stay: the player's level is 50 after the ruins, 20 after the convoys and 6 after the
    // leader.
    const struct {
        const char* what;
        int port;
        Block request;
        std::function<void()> forbid;
        std::function<void()> allow;
        const char* refusal = "not_now";
        std::optional<Block> smaller = {};
    } cases[] {
        { "more ships than a slot has room for", ServerPort::building, Block().b(4, yardSite).s(battleship, 51), nothing, nothing,
            "not_now", Block().b(4, yardSite).s(battleship, 50) },
        { "more props than that", ServerPort::building, Block().b(14, workshopSite).s(fireSupport, 11), nothing, nothing, "not_now",
            Block().b(14, workshopSite).s(fireSupport, 10) },
        { "more ships than that for the alliance", ServerPort::allianceBattle, Block().b(11, 1).s(refitted, 51), nothing, nothing,
            "not_now", Block().b(11, 1).s(refitted, 50) },
        { "research beyond his reputation", ServerPort::building, Block().b(12, researchSite).s(metalOutput),
            [&] { player.reputationLevel = player.buildings.at(researchSite).researched[metalOutput] = 5; },
            [&] { player.reputationLevel = 6; } },
        { "two yards in one place", ServerPort::building, Block().b(1, sameYardSite).s(refitYard), nothing,
            [&] { player.buildings.erase(yardSite); } },
        { "a laboratory that isn't open", ServerPort::lab, Block().b(1).s(battleship), [&] { player.buildings.at(0).level = 29; },
            [&] { player.buildings.at(0).level = 30; } },
        { "the rift before it opens", ServerPort::fleet, with(Block().b(2).s(rift), fleet), [&] { player.buildings.at(0).level = 29; },
            [&] { player.buildings.at(0).level = 30; }, "level_not_enough" },
        { "the ruins before they open", ServerPort::fleet, with(with(with(Block().b(17, 3), ship), none), none).s(ruins),
            [&] { player.level = 49; }, [&] { player.level = 50; }, "level_not_enough" },
        { "a convoy before they come", ServerPort::fleet, with(Block().b(21).s(convoy), fleet), [&] { player.level = 19; },
            [&] { player.level = 20; }, "level_not_enough" },
        { "a leader above his own level", ServerPort::player, Block().b(2), [&] { player.commanderLevel = player.level = 5; },
            [&] { player.level = 6; }, "level_not_enough" },
        { "the same for gems", ServerPort::player, Block().b(6), [&] { player.commanderLevel = player.level = 5; },
            [&] { player.level = 6; }, "level_not_enough" },
        { "medals at sea without the rank", ServerPort::fleet, with(Block().b(3).i(stranger.cell).b(1), ship).b(0, 0),
            [&] { player.rank = 7; }, [&] { player.rank = 8; } },
        { "a guard for a stranger, who can't move away then", ServerPort::fleet, with(Block().b(10).i(stranger.cell), fleet), nothing,
            [&] { join(realm, alliance, stranger, {}, player.clock); } },
        { "gifts for a war that is far away", ServerPort::allianceWar, Block().b(1), [&] { alliance.level = 19; },
            [&] { alliance.level = 20; } },
        { "all places in the chat", ServerPort::chat, Block().b(1).t("Ahoy!"),
            [&] { realm.part<ChatState>().lines.assign(20, { .type = 1, .at = client::currentTimeSeconds(), .speaker = player.id }); },
            [&] { realm.part<ChatState>().lines.pop_back(); } },
    };
    // Each request is sent twice, and that it's accepted the second time proves that the first
    // refusal came from the limit and not from malformed bytes. The chat shows the border: 20
    // fresh lines by Carl close it to him, and with 19 he can write one more.
    for (const auto& one : cases) {
        one.forbid();
        EXPECT_EQ(carl.ask(one.port, bytesOf(one.request)), one.refusal) << one.what;
        one.allow();
        EXPECT_EQ(carl.ask(one.port, bytesOf(one.smaller.value_or(one.request))), "") << one.what;
    }
}

TEST_F(CraftyRequestsTest, NobodyKnowsWhichPromotionsSucceed)
{
    PlayerState& player = anna.player();
    player.level = 20;
    // Sets the seed of std::rand anew for each series. If the server drew its luck from there,
    // both series would be alike, and a player could work out the results beforehand.
    auto promoteOften = [&] {
        std::srand(1); // each program begins with this seed
        std::string results;
        for (int i = 0; i < 100; ++i) {
            // Level, luckyRate and gems are put back before each try, so that earlier successes,
            // failures and costs don't change the odds or end the series.
            player.commanderLevel = 12; // about every other promotion succeeds at this level
            player.luckyRate = 0;
            player.resources[PlayerState::Gems] = 1000;
            EXPECT_EQ(anna.ask(ServerPort::player, bytesOf(Block().b(6))), "");
            results += anna.reply.readBoolean() ? '+' : '-';
        }
        return results;
    };
    // With about even odds, two independent series of 100 results agree by chance only about once
    // in 2^100 runs.
    EXPECT_NE(promoteOften(), promoteOften());
}

TEST_F(CraftyRequestsTest, TheStoreDeliversOnlyWhatItSells)
{
    // These are values of the reply's byte. The request itself is accepted in either case, so the
    // string that ask returns is empty even for a refused order.
    enum Result { Refused = 2, Settled = 3 };
    const auto before = bob.player().resources;
    // Anna's line brings the order, but the role written in it is Bob's: the goods go to that role
    // and not to whoever sends it.
    auto order = [&](const std::string& product) {
        EXPECT_EQ(anna.ask(ServerPort::payment, bytesOf(Block().b(2).t(orderOf(product, bob.player().id)))), "");
        return anna.reply.readByte();
    };
    // Negative and huge amounts, names without the usual form and no name at all. The next check
    // makes sure that none of them moved Bob's stocks in either direction.
    for (const char* product : { "gem.-2000000", "-2000000", "gem.999999999", "coin-50", "coin", "" })
        EXPECT_EQ(order(product), Refused) << product;
    EXPECT_EQ(bob.player().resources, before);
    EXPECT_EQ(order("gem.160"), Settled);
    EXPECT_EQ(bob.player().resources[PlayerState::Gems], before[PlayerState::Gems] + 160);

    // The id has to be noted before the account goes, since Bob's player goes with it.
    const int gone = bob.player().id;
    giveUpAccount(world, "bob", bob.player().clock);
    // The last two roles belong to other servers.
    const std::pair<int, int> answers[] { { gone, Settled }, { world.lastRoleId + 1, Refused }, { 7, Refused } };
    // An order for a deleted player counts as settled although nobody gets the gems, while a role
    // that this world never gave out is refused.
    for (const auto& [role, answer] : answers) {
        EXPECT_EQ(anna.ask(ServerPort::payment, bytesOf(Block().b(2).t(orderOf("gem.160", role)))), "");
        EXPECT_EQ(anna.reply.readByte(), answer) << role;
    }
}

TEST_F(CraftyRequestsTest, NoListOfAnAllianceGrowsWithoutEnd)
{
    PlayerState& leader = anna.player();
    AllianceState& alliance = found(*leader.realm, { .name = "Gulls", .leader = leader.id }, leader.clock);
    // The guests leave at the end of each pass, but their requests to join stay with the alliance.
    // The first hundred are taken, and from i = 100 on each is refused.
    for (int i = 0; i < 300; ++i) {
        ServerGuest guest(world, "guest" + std::to_string(i), PlayerState::newcomer);
        const bool isHeard = guest.ask(ServerPort::alliance, bytesOf(Block().b(5).t("Gulls"))).empty();
        EXPECT_EQ(isHeard, i < 100) << i;
    }
    // Each note has a cell of its own, so none merely replaces another. The answers are ignored,
    // as only the number of notes at the end counts.
    for (int cell = 0; cell < 300; ++cell)
        anna.ask(ServerPort::player, bytesOf(Block().b(26).i(cell).t("here").b(1)));
    EXPECT_EQ(alliance.notes.size(), 10u); // an alliance of this level can have ten notes

    // An alliance from before there was a limit can have more: the server sends as many notes as the byte in front can
    // tell.
    alliance.notes.resize(300);
    client::IoBuffer told;
    // Each entry writes a single byte, so the bytes left after the count are the number of
    // entries. Without a limit, 300 would become 300 - 256 = 44 in the front byte, and the reader
    // would lose its place in the bytes that follow.
    writeList(told, &client::IoBuffer::writeByte, alliance.notes, [&told](const BookmarkState&) { told.writeByte(7); });
    EXPECT_EQ(told.readUnsignedByte(), 255);
    EXPECT_EQ(told.length(), 255);
}

TEST_F(CraftyRequestsTest, NobodyLeavesAWarByDismissingTheAlliance)
{
    RealmState& realm = *anna.player().realm;
    const int now = anna.player().clock;
    const AllianceState& gulls = found(realm, { .name = "Gulls", .leader = anna.player().id }, now);
    const AllianceState& terns = found(realm, { .name = "Terns", .leader = bob.player().id }, now);
    // Terns declare the war, so Anna's alliance is the one that was attacked.
    declareWar(realm, terns, gulls, now);
    const std::string dismissal = bytesOf(Block().b(8));
    EXPECT_EQ(anna.ask(ServerPort::alliance, dismissal), "declarewar_operate_limit");
    // Only the wars change between the two equal requests, so it was the war that held the
    // alliance together. The references to the alliances end here: after the dismissal the test
    // asks the realm for Anna's alliance instead of using `gulls`.
    realm.part<AllianceBattlesState>().wars.clear();
    EXPECT_EQ(anna.ask(ServerPort::alliance, dismissal), "");
    EXPECT_FALSE(realm.part<AlliancesState>().of(anna.player().id));
}

TEST_F(CraftyRequestsTest, TextsHaveAnEnd)
{
    // The letter takes two bytes in UTF-8. The single x in front shifts all letters to odd
    // offsets, so that a cut at an even number of bytes would split one.
    const std::string letter = "\u00e4", endless = std::string(1, 'x') + [&] {
        std::string text;
        for (int i = 0; i < 200'000; ++i)
            text += letter;
        return text;
    }();
    const std::string name = bob.player().name;
    EXPECT_EQ(anna.ask(ServerPort::mail, bytesOf(Block().b(0).t(endless).t(name).t(endless))), "");
    const MailState& mail = mailsOf(bob.player()).back();
    // The x and 59 whole letters make 1 + 59 * 2 = 119 bytes, as a cut at 120 would leave half a
    // letter. In the same way the text ends at 1 + 1499 * 2 = 2999.
    EXPECT_EQ(mail.title.size(), 119u); // the server cuts a long text between two characters
    EXPECT_EQ(mail.text.size(), 2999u);

    PlayerState& leader = anna.player();
    AllianceState& alliance = found(*leader.realm, { .name = "Gulls", .leader = leader.id }, leader.clock);
    EXPECT_EQ(anna.ask(ServerPort::alliance, bytesOf(Block().b(10).t(endless).t(endless))), "");
    EXPECT_LE(alliance.info.size() + alliance.notice.size(), 5000u);
    EXPECT_EQ(anna.ask(ServerPort::player, bytesOf(Block().b(8).i(5).t(endless).b(1))), "");
    EXPECT_LE(leader.part<BookmarksState>().all.back().name.size(), 400u);
    // No character begins with these bytes, so a count of characters would give 0.
    EXPECT_EQ(anna.ask(ServerPort::rename, bytesOf(Block().b(1).t(std::string(100, '\x80')))), "name_too_long");

    ServerGuest carl(world, "carl");
    EXPECT_EQ(carl.ask(ServerPort::mail, bytesOf(Block().b(0).t("Supper").t(name).t("Come over!"))), "");
    // Anna's 600 mails are more than the mailbox keeps, and all are newer than Carl's. If the
    // oldest mails simply went first, Carl's would be lost; it has to survive the flood from
    // somebody else.
    for (int i = 0; i < 600; ++i)
        anna.ask(ServerPort::mail, bytesOf(Block().b(0).t("Again").t(name).t("and again")));
    EXPECT_LE(mailsOf(bob.player()).size(), 510u);
    EXPECT_EQ(std::ranges::count(mailsOf(bob.player()), "Supper", &MailState::title), 1);
}

TEST_F(CraftyRequestsTest, NoTextBreaksALine)
{
    // The text holds a real line break and then a backslash with an n. Each of the two becomes one
    // space, hence the two spaces in the result.
    EXPECT_EQ(anna.ask(ServerPort::chat, bytesOf(Block().b(1).t("Ahoy\n\\nthere"))), "");
    EXPECT_EQ(anna.player().realm->part<ChatState>().lines.back().text, "Ahoy  there");

    // Both the report and the mailed code are printed to the console. Their texts carry line
    // breaks followed by what looks like another message, and an escape character that a terminal
    // would obey. Two messages must therefore give two line breaks and no escape.
    testing::internal::CaptureStdout();
    EXPECT_EQ(anna.ask(ServerPort::chat, bytesOf(Block().b(12).t("").t("bob").t("He's rude\nA mail to bob\x1b[2J"))), "");
    mailCode(world.accounts.at("bob"), "bob\nA mail to carl");
    const std::string printed = testing::internal::GetCapturedStdout();
    EXPECT_EQ(std::ranges::count(printed, '\n'), 2) << printed;
    EXPECT_EQ(std::ranges::count(printed, '\x1b'), 0);
}

TEST_F(CraftyRequestsTest, ASquadronHasNoMoreShipsThanItsLeaderLeads)
{
    addStrangers(world);
    ServerGuest carl(world, "carl", PlayerState::veteran);
    PlayerState& player = carl.player();
    // More ships than any squadron here needs, so a refusal can't come from a lack of them.
    player.ships[battleship] = 100'000;
    found(*player.realm, { .name = "Gulls", .leader = player.id }, player.clock);
    player.realm->part<CupState>().startsAt = player.clock - 120; // captains can enrol now
    player.advance(player.clock + 1);
    const int leviathan = player.part<HauntedState>().leviathan;
    // Has to be accepted before the table below is used, whose last row sends a fleet to the same
    // Leviathan.
    ASSERT_EQ(carl.ask(ServerPort::fleet, bytesOf(Block().b(44).i(leviathan))), "");
    const auto& data = Catalog::shipped().all("checkPointFactory");
    const int ruins = std::ranges::find_if(data, [](const auto& entry) { return entry.second.kind == "ruinsPoint"; })->first;

    // The first squadron of the best fleet is as large as the leader allows. So `most` is the
    // border itself: one ship more must be refused on each of the eight ways to send a fleet.
    const int most = bestFleet(player).front().count;
    // Builds the requests anew for each count. `fleet` and `other` describe the same squadron in
    // the two layouts that the ports expect. The order of the rows matters, because the end of
    // this test picks the tournament by its index 5.
    auto requests = [&](int count) {
        const Block fleet = Block().b(1, 0).s(battleship, count), other = Block().b(1).s(battleship, count).b(0);
        return std::vector<std::tuple<const char*, int, Block>> {
            { "arena", ServerPort::arena, with(Block().b(5), fleet) },
            { "ladder", ServerPort::ladder, with(Block().b(4), fleet) },
            { "convoy", ServerPort::escort, with(Block().b(6, 0, player.part<EscortState>().type), fleet) },
            { "channel", ServerPort::fleet, with(Block().b(36, 3), fleet).b(0, 0).s(0) },
            { "ruins", ServerPort::fleet, with(Block().b(17, 3), fleet).b(0, 0).s(ruins) },
            { "tournament", ServerPort::tournament, with(with(Block().b(2), other), other) },
            { "server war", ServerPort::newAllianceWar, with(Block().b(4), other) },
            { "Leviathan", ServerPort::fleet, with(Block().b(40).i(leviathan), other) },
        };
    };
    for (const auto& [what, port, request] : requests(most + 1))
        EXPECT_EQ(carl.ask(port, bytesOf(request)), "squadron_smaller") << what;
    // With a fitting squadron a request may still be refused for other reasons, so this only rules
    // out the refusal for its size.
    for (const auto& [what, port, request] : requests(most))
        EXPECT_NE(carl.ask(port, bytesOf(request)), "squadron_smaller") << what;

    // The tournament's screen sends unchanged fleets, too, though officers may have left since they were saved.
    const std::vector<FleetState> saved { { battleship, most + 1, 0 } };
    // The saved fleets equal those in the request, in attack and in defence, and belong to the
    // current cup. Only because nothing changes is a squadron of most + 1 ships accepted here,
    // which the loop above saw refused.
    player.part<TournamentState>() = { .number = player.realm->part<CupState>().number, .attack = saved, .defence = saved };
    EXPECT_EQ(carl.ask(ServerPort::tournament, bytesOf(std::get<Block>(requests(most + 1)[5]))), "");
}

TEST_F(CraftyRequestsTest, OnlyWhoSailsToAttackTakesMedalsAlong)
{
    constexpr int medal = 2022, medals = 12, highestRank = 19;
    ServerGuest carl(world, "carl", PlayerState::veteran);
    PlayerState& player = carl.player();
    player.ships[battleship] = 100'000;
    player.rank = highestRank;
    give(player, medal, medals);
    // Each medal lets the squadron take ten more ships: 12 medals make room for 120 beyond the
    // usual number. Without its medals, this squadron would be too large.
    const int count = bestFleet(player).front().count + 10 * medals;
    const int later = player.clock + 1000;
    // Bob holds the crown in a contest that is still running, so the arena request that names him
    // has somebody to meet.
    player.realm->part<CrownState>()
        = { .king = bob.player().id, .fleets = { { battleship, 1, 0 } }, .contest = 1, .endsAt = later, .rivalAt = later };
    // The two refused requests come first and must leave the medals alone, since the attack on
    // Bob's cell then needs all twelve. The count of 0 at the end shows that the attack spent
    // them.
    EXPECT_EQ(carl.ask(ServerPort::fleet, bytesOf(Block().b(1, medals, 1, 0).s(battleship, count))), "not_now");
    EXPECT_EQ(carl.ask(ServerPort::arena, bytesOf(Block().b(30).t("bob").b(0, medals, 1, 0).s(battleship, count))), "not_now");
    EXPECT_EQ(carl.ask(ServerPort::fleet, bytesOf(Block().b(3).i(bob.player().cell).b(medals, 1, 0).s(battleship, count).b(0, 0))), "");
    EXPECT_EQ(player.props[medal], 0);
}

TEST_F(CraftyRequestsTest, WhoIsGoneLeavesNoGapAndTakesNoPlace)
{
    FriendsState& friends = anna.player().part<FriendsState>();
    for (int gone = 1; gone <= 30; ++gone) // entries of deleted players, from before the server removed them with the player
        friends.blocked.insert(-gone);
    const std::size_t before = friends.blocked.size();
    // Each pass creates a new Carl, blocks him and deletes him. All 40 requests must be accepted
    // in spite of the 30 stale entries, and the list must not grow, so a deletion also takes the
    // player out of the lists of others.
    for (int i = 0; i < 40; ++i) {
        ServerGuest carl(world, "carl");
        EXPECT_EQ(anna.ask(ServerPort::player, bytesOf(Block().b(24).t("carl"))), "") << i;
        giveUpAccount(world, "carl", carl.player().clock);
    }
    EXPECT_EQ(friends.blocked.size(), before);
    EXPECT_EQ(anna.ask(ServerPort::player, bytesOf(Block().b(25).t("carl"))), ""); // unblocks Carl, whom Anna's game still lists

    befriend(anna.player(), bob.player());
    ChatState& chat = anna.player().realm->part<ChatState>();
    ASSERT_EQ(anna.ask(ServerPort::chat, bytesOf(Block().b(1).t("Ahoy!"))), "");
    // Only this line has a target. It must vanish with Bob, while the public line before it stays.
    ASSERT_EQ(anna.ask(ServerPort::chat, bytesOf(Block().b(4).t("For you alone").t("bob"))), "");
    chat.reports.push_back({ .line = { .target = "bob" } });
    addStrangers(world);
    RealmState& realm = *anna.player().realm;
    realm.advance(realm.clock + 1);
    // The crown gets no fleets here, so the fleets found after Bob has gone must come with his
    // successor.
    realm.part<CrownState>() = { .king = bob.player().id, .contest = 1, .endsAt = realm.clock + 1000, .rivalAt = realm.clock + 1000 };
    // The assignment below yields the realm's own vector, so `places` refers to it and shows later
    // removals.
    const int gone = -1, own = anna.player().id;
    // `gone` is a deleted player, from before the server removed places with their player.
    std::vector<int>& places = realm.part<ArenaRankingState>().places = { bob.player().id, gone, own };
    addEvent(anna.player(), FriendEventState::Invitation, bob.player(), realm.clock);
    // The invitation may have set this flag. Cleared here, it can only be set again by the event's
    // removal, which Anna's game has to hear of.
    friends.hasNewEvents = false;
    giveUpAccount(world, "bob", realm.clock);
    EXPECT_TRUE(friends.friends.empty());
    EXPECT_TRUE(friends.events.empty()); // invented players offer Anna their friendship only while she has no events
    EXPECT_TRUE(friends.hasNewEvents);
    EXPECT_EQ(std::ranges::count(chat.lines, "Ahoy!", &LineState::text), 1);
    EXPECT_EQ(std::ranges::count(chat.lines, "bob", &LineState::target), 0); // otherwise the next player named Bob would read the line
    EXPECT_TRUE(chat.reports.empty());
    EXPECT_TRUE(realm.find(realm.part<CrownState>().king));
    EXPECT_FALSE(realm.part<CrownState>().fleets.empty());
    EXPECT_EQ(places, std::vector({ gone, own }));
    // Giving up Bob's account removed only his own place. The stale entry goes when the next day
    // begins, and Anna moves up to the first place.
    realm.advance(realm.clock + secondsADay);
    EXPECT_EQ(places, std::vector({ own }));
}

TEST_F(CraftyRequestsTest, AChangedPasswordEndsOlderLogins)
{
    // Returns the ids in the order in which the account keeps them, which lets the checks below
    // compare whole lists.
    auto loginsOf = [this](const std::string& account) {
        std::vector<std::string> ids;
        for (const Login& login : world.accounts.at(account).logins)
            ids.push_back(login.id);
        return ids;
    };
    world.accounts.at("anna").logins = { { "old" }, { "own" } };
    world.accounts.at("bob").logins = { { "bob's" } };
    // Ties Anna's line to the login "own". The change of password keeps just that one and drops
    // "old".
    ASSERT_EQ(anna.ask(ServerPort::login, bytesOf(Block().t("own"))), "");
    ASSERT_EQ(anna.ask(ServerPort::account, bytesOf(Block().b(3).t("").t("new"))), "");
    EXPECT_EQ(loginsOf("anna"), std::vector<std::string> { "own" });

    mailCode(world.accounts.at("anna"), "anna");
    // The code is copied into the order while it's valid, because the same bytes are sent again
    // further down.
    const std::string order = bytesOf(Block().b(2).t("anna").t("newer").t(world.accounts.at("anna").mail.code));
    // Whoever forgot the password has no login worth keeping: unlike a change from within the
    // game, this ends all of Anna's logins and also her running game. Bob's login stays, although
    // his line sent the order.
    ASSERT_EQ(bob.ask(ServerPort::forgottenPassword, order), "");
    EXPECT_EQ(loginsOf("anna"), std::vector<std::string>());
    EXPECT_EQ(loginsOf("bob"), std::vector<std::string> { "bob's" });
    EXPECT_FALSE(anna.isPlaying());

    ASSERT_EQ(logIn(anna, "anna|phone:newer"), "");
    // The repeated order gets an answer but changes nothing. If it were carried out again, it
    // would end the game that Anna has just begun with the new password.
    ASSERT_EQ(bob.ask(ServerPort::forgottenPassword, order), ""); // Bob's game asks again, since the answer was lost
    EXPECT_EQ(bob.reply.readByte(), -1);
    EXPECT_TRUE(anna.isPlaying());
}

TEST_F(CraftyRequestsTest, ABanMeetsTheDeviceOnWhichSomebodyCameBack)
{
    ASSERT_EQ(logIn(anna, "anna|phone:"), "");
    // Bob's line enters Anna's account from a tablet, then goes back to his own. The account has
    // now seen two devices, with the tablet as the later one.
    ASSERT_EQ(logIn(bob, "anna|tablet:"), "");
    ASSERT_EQ(logIn(bob, "bob|tablet:"), "");
    const Account& account = world.accounts.at("anna");
    // The first login in the list is the phone's. Coming back with its id, without a password,
    // must also set the account's device to the phone.
    ASSERT_EQ(anna.ask(ServerPort::login, bytesOf(Block().t(account.logins.front().id))), "");
    EXPECT_EQ(account.device, "phone");
}

TEST_F(CraftyRequestsTest, NobodyFillsTheServerWithLogins)
{
    // 254 characters are the most that a name, a device or a password may have, and 255 are one
    // too many.
    const std::string longest(254, 'x'), tooLong(255, 'x'), wrong = "account_or_password_wrong";
    ServerGuest carl(world, "carl");
    // Each credential is too long in a different part: the account, the device and the secret.
    for (const std::string& credential : { tooLong + "@uid@|x:x", "@facebook@x|" + tooLong + ":x", "@uid@|x:" + tooLong })
        EXPECT_EQ(logIn(carl, credential), wrong);
    EXPECT_EQ(anna.ask(ServerPort::account, bytesOf(Block().b(3).t("").t(tooLong))), wrong);
    mailCode(world.accounts.at("bob"), "bob");
    const std::string code = world.accounts.at("bob").mail.code;
    EXPECT_EQ(anna.ask(ServerPort::forgottenPassword, bytesOf(Block().b(2).t("bob").t(tooLong).t(code))), wrong);
    EXPECT_FALSE(renameAccount(world, "bob", tooLong, "x"));
    EXPECT_FALSE(renameAccount(world, "bob", "x", tooLong));
    // Has to follow the two refused attempts, since "bob" no longer names an account afterwards.
    // The loop below then logs in with the longest name and secret, 300 times, of which the
    // account keeps ten logins.
    EXPECT_TRUE(renameAccount(world, "bob", longest, longest));
    for (int i = 0; i < 300; ++i)
        ASSERT_EQ(logIn(carl, longest + "|phone:" + longest), "");
    EXPECT_EQ(world.accounts.at(longest).logins.size(), 10u);
}

// A game master whom the host appoints later would get the account of a guest with this login.
TEST_F(CraftyRequestsTest, NoGuestTakesTheGameMastersLogin)
{
    ServerGuest guest(world, guestOf("tablet"));
    for (const char* login : { gameMasterLogin, "GameMaster" })
        for (const Block& request : { Block().b(2).t(login).t("secret"), Block().b(10).t(login).t("secret").t("tablet") }) {
            // The refusal is in the reply: the returned string is empty, but the byte is 0. At the
            // end the guest's account must still have its old name, so neither of the two commands
            // renamed it.
            EXPECT_EQ(guest.ask(ServerPort::account, bytesOf(request)), "");
            EXPECT_EQ(guest.reply.readByte(), 0);
        }
    EXPECT_TRUE(world.accounts.contains(guestOf("tablet")));
}

TEST_F(CraftyRequestsTest, NoLoginNameBecomesAPlayersName)
{
    // This login gets an account but no player. The next one gets a player, who is called "guest"
    // and something more instead of the login's text with its line break. That account's name also
    // includes the device, hence the "|x" in its key.
    ASSERT_EQ(logIn(anna, "@facebook@\n@uid@|x:x"), "");
    EXPECT_TRUE(world.accounts.at("@facebook@\n@uid@").roles.empty());
    ASSERT_EQ(logIn(anna, "\n@uid@|x:x"), "");
    EXPECT_TRUE(world.accounts.at("\n@uid@|x").roles.begin()->second.state.name.starts_with("guest"));
    ServerGuest guest(world, guestOf("tablet"));
    EXPECT_EQ(guest.ask(ServerPort::account, bytesOf(Block().b(10).t("\n@uid@").t("secret").t("tablet"))), "");
    EXPECT_EQ(guest.reply.readByte(), 0);
    EXPECT_FALSE(world.accounts.contains("\n@uid@"));
}

TEST_F(CraftyRequestsTest, GuestsWithoutANameAreGivenUp)
{
    // Longer than the 30 days that the test goes through, so these guests are still there at the
    // last check.
    constexpr int forGood = 100 * secondsADay;
    const struct {
        const char* name;
        void (*change)(PlayerState&);
        int stays; // how many seconds the server keeps the guest's account
    } guests[] {
        { "@uid@|nobody", [](PlayerState&) {}, 600 },
        { "@facebook@nobody", [](PlayerState&) {}, 600 },
        { "@uid@|taught", [](PlayerState& player) { player.taskMark = 1; }, 30 * secondsADay },
        { "@uid@|named", [](PlayerState& player) { player.isCreated = true; }, forGood },
        { "@uid@|buyer", [](PlayerState& player) { player.part<PaymentState>().creditedOrders = { 7 }; }, forGood },
        { "newcomer", [](PlayerState&) {}, forGood },
    };
    const int now = client::currentTimeSeconds();
    // Lives until the end of the test, so this guest is still playing and must be kept at each of
    // the times below, even after 30 days.
    ServerGuest here(world, "@uid@|here", PlayerState::newcomer);
    here.player().taskMark = 0;
    for (const auto& guest : guests) {
        // The ServerGuest is a temporary and leaves at the end of this statement, while the player
        // stays in the world. The two resets make all these guests equal, so that only `change`
        // tells them apart.
        PlayerState& player = ServerGuest(world, guest.name, PlayerState::newcomer).player();
        player.isCreated = false;
        player.taskMark = 0;
        guest.change(player);
    }
    // The times lie on both sides of each border: a guest who stays 600 seconds is there after 599
    // and gone after 600. They have to rise, because an account that was given up doesn't come
    // back.
    for (int passed : { 0, 599, 600, 30 * secondsADay - 1, 30 * secondsADay }) {
        giveUpLostGuests(world, now + passed);
        EXPECT_TRUE(world.accounts.contains("@uid@|here"));
        for (const auto& guest : guests)
            EXPECT_EQ(world.accounts.contains(guest.name), passed < guest.stays) << guest.name << " after " << passed;
    }
}

TEST_F(CraftyRequestsTest, ARaceHasTwoPrizes)
{
    constexpr int pointsRace = 26, beforeTheEnd = 300;
    PlayerState& player = anna.player();
    RealmState& realm = *player.realm;
    found(realm, { .name = "Gulls", .leader = player.id }, player.clock);
    // An hour past the end of the current round lies in the next one, whose start is still ahead
    // of the player's clock. Anna can thus go through it from its first second.
    int now = roundOf(realm, pointsRace, player.clock).endsAt + 3600;
    const Round round = roundOf(realm, pointsRace, now);
    player.advance(round.startsAt + 1);
    note(player, Deed::ArenaFight, 2);
    player.advance(round.startsAt + 2);
    player.advance(round.endsAt - beforeTheEnd);
    // Requests go by the real clock, while the player was moved by hand, so both are brought to
    // the same second. The factor is a long long because an int of milliseconds would overflow
    // after about 24 days.
    const std::int64_t wait = 1000LL * (round.endsAt - beforeTheEnd - client::currentTimeSeconds());
    client::advanceClock(wait);
    // Tries all values that the byte can have; only the lists 0 and 1 have a prize.
    for (int list = 0; list < 256; ++list)
        EXPECT_EQ(anna.ask(ServerPort::race, bytesOf(Block().b(1, list))).empty(), list < 2) << list;
    // Turns the clock back, since it's shared with the tests that run after this one in the same
    // program.
    client::advanceClock(-wait);
}

TEST_F(CraftyRequestsTest, WhoeverHasNoNameYetFightsNobody)
{
    constexpr int shield = 9;
    const Block fleet = Block().b(0, 1, 0).s(battleship, 1).b(1, 0);
    // Asks for the target's cell at each call, so the request fits wherever the player is then.
    // The fleet is a single battleship without medals.
    auto attackOn = [&](const PlayerState& target) {
        Block request = Block().b(3).i(target.cell);
        request.buffer.write(fleet.buffer.unread().data(), fleet.buffer.length());
        return bytesOf(request);
    };
    auto spiesTo = [](const PlayerState& target) { return bytesOf(Block().b(9).i(target.cell).b(0)); };
    ServerGuest newcomer(world, "newcomer", PlayerState::newcomer);
    PlayerState& player = newcomer.player();
    player.ships[battleship] = 3;
    // Protection works both ways: nobody can attack the newcomer, and the newcomer, who has ships,
    // can't attack either.
    EXPECT_EQ(anna.ask(ServerPort::fleet, attackOn(player)), "target_is_protected");
    EXPECT_EQ(newcomer.ask(ServerPort::fleet, attackOn(anna.player())), "not_now");
    EXPECT_EQ(anna.ask(ServerPort::spy, spiesTo(player)), "target_is_protected");

    // This flag is all that changes before the same two attacks are accepted.
    player.isCreated = true;
    EXPECT_EQ(anna.ask(ServerPort::fleet, attackOn(player)), "");
    EXPECT_EQ(newcomer.ask(ServerPort::fleet, attackOn(anna.player())), "");
    // The shield replaces the protection of having no name. The spy is then refused for another
    // reason than before, which shows that the shield isn't what stops it.
    player.services[shield] = player.clock + 3600;
    EXPECT_EQ(anna.ask(ServerPort::spy, spiesTo(player)), "spy_needs_rest") << "a shield keeps no spy away";
}

TEST_F(CraftyRequestsTest, AFriendIsAskedOnceForEachJob)
{
    constexpr int site = 1, otherSite = 2, ofBuilding = 1;
    befriend(anna.player(), bob.player());
    anna.player().resources.fill(1'000'000);
    // Both jobs have to be running, as help can only be asked for a job.
    for (int building : { site, otherSite })
        ASSERT_EQ(anna.ask(ServerPort::building, bytesOf(Block().b(2, building))), "");
    // Asks 20 times for each of the two jobs and ignores the answers. Bob must end up with one
    // request for each site, two in all and not 40.
    for (int i = 0; i < 20; ++i)
        for (int building : { site, otherSite })
            anna.ask(ServerPort::building, bytesOf(Block().b(22, building, ofBuilding)));
    EXPECT_EQ(bob.player().part<FriendsState>().requests.size(), 2u);
    EXPECT_EQ(bob.player().part<FriendsState>().newRequests.size(), 2u);
}

TEST_F(CraftyRequestsTest, ARoleThatIsJoinedToAnotherAccountLeavesTheLineThatPlayedIt)
{
    const std::string guest = guestOf("device");
    ServerGuest here(world, guest);
    Account& account = world.accounts["carl"];
    account.secret = client::md5("secret");
    ServerGuest elsewhere(world, "carl", PlayerState::settled);
    // Takes Carl's own role out of his account, so that there is room for the guest's. His line is
    // still open at this point but has no player left, so the test doesn't call elsewhere.player()
    // any more.
    world.accounts.at("carl").roles.clear();
    world.accounts.at("carl").chosen.clear();
    // The guest's role moves to Carl's account. The line that played the role goes on with the
    // same player, while the line that was logged in as Carl stops playing.
    ASSERT_TRUE(joinAccounts(world, "carl", guest));
    EXPECT_FALSE(elsewhere.isPlaying());
    EXPECT_TRUE(here.isPlaying());
    EXPECT_EQ(here.player().name, guest);
}

TEST_F(CraftyRequestsTest, ACodeForAnAccountThatIsGoneOpensNothing)
{
    mailCode(world.accounts.at("bob"), "bob");
    // Copies the code, as the account takes its own copy with it when it goes.
    const std::string code = world.accounts.at("bob").mail.code;
    giveUpAccount(world, "bob", bob.player().clock);
    // The order is well formed and the code was right, so only the missing account can be the
    // reason for the 0 in the reply.
    EXPECT_EQ(anna.ask(ServerPort::forgottenPassword, bytesOf(Block().b(2).t("bob").t("new").t(code))), "");
    EXPECT_EQ(anna.reply.readByte(), 0);
}

TEST_F(CraftyRequestsTest, WhoKnowsAnAddressCantTryOneCodeAfterTheOther)
{
    enum Answer { Mailed = -1, Tomorrow = 0 };
    // Both are in milliseconds, as advanceClock expects; a day of 86'400'000 still fits an int.
    constexpr int pause = 30'000, aDay = 24 * 3'600'000;
    // A reference, so mail.code shows the latest code, while `code` below keeps the first.
    const MailedCode& mail = world.accounts.at("bob").mail;
    auto order = [&] {
        EXPECT_EQ(anna.ask(ServerPort::forgottenPassword, bytesOf(Block().b(1).t("bob").t("device"))), "");
        return anna.reply.readByte();
    };
    const int now = client::currentTimeSeconds();
    client::advanceClock(secondsToDay(dayOf(now) + 1, now) * 1000LL); // an account gets ten codes a day, so no day may end during this test
    EXPECT_EQ(order(), Mailed);
    const std::string code = mail.code;
    // An order without a pause gets the same answer, but the code stays as it was.
    EXPECT_EQ(order(), Mailed);
    EXPECT_EQ(mail.code, code);
    // Nine orders, each after a pause, make ten codes with the first one. The order without a
    // pause didn't count, or the last of these would already be the eleventh.
    for (int mails = 1; mails < 10; ++mails) {
        client::advanceClock(pause);
        EXPECT_EQ(order(), Mailed);
    }
    client::advanceClock(pause);
    EXPECT_EQ(order(), Tomorrow);
    // Codes that unlock an account count towards the ten codes a day.
    EXPECT_EQ(bob.ask(ServerPort::player, bytesOf(Block().b(54).t("device"))), "retrieve_next_day");
    // The limit belongs to the day: 24 hours later the account gets codes again.
    client::advanceClock(aDay);
    EXPECT_EQ(order(), Mailed);
}
