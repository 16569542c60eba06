/*
 * Takes wars between two alliances from the declaration through the answer and the fighting to the
 * result, and checks what both sides are told, paid and given back. The fixture fills a world with
 * invented players, puts Bob at the head of one of their alliances and picks another as the rival,
 * which the server leads. Time runs in two ways: pass moves the realm from event to event as a
 * running server does, while returnAfter makes up for a long pause in one step. Tests declare wars
 * and mostly either answer for a side or let time pass until the server does, then read phase,
 * reports and mails.
 */
#include "server/alliancebattle/Wars.h"
#include "client/ClientHelpers.h"
#include "common/ServerPort.h"
#include "server/Strangers.h"
#include "server/activities/GemDays.h"
#include "server/alliance/AllianceActs.h"
#include "server/alliance/AllianceCommands.h"
#include "server/chat/ChatState.h"
#include "server/login/Accounts.h"
#include "server/mail/MailboxState.h"
#include "server/sea/Sea.h"
#include "server/sea/Voyages.h"
#include "server/tasks/Deeds.h"
#include "stage/Block.h"
#include "stage/ServerGuest.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <optional>

using namespace practice;

namespace {

// Bob's alliance, and one that the server leads
class WarsTest : public testing::Test {
protected:
    // The steps depend on each other. The strangers come first, then Bob, and the settling puts
    // him into an alliance, so his home can only be looked up after it. The rival is the first
    // alliance in the map, and the tests need it to be another one than Bob's.
    WarsTest()
    {
        addStrangers(world);
        bob = &addRole(world, world.accounts["admiral"], 0, "Bob", PlayerState::veteran(start));
        Voyages(world, 0).settle(start + 1);
        home = realm.part<AlliancesState>().of(bob->id);
        rival = &realm.part<AlliancesState>().all.begin()->second;
    }
    // Moves the wars on from event to event, as the server does.
    void pass(int seconds)
    {
        for (int end = time + seconds; time < end;) {
            // Goes to the next event, but not beyond the end and at least one second on. With the
            // time at 100, the end at 160 and an event at 120, it stops at 120 first; an event
            // that is still due at 100 leads to 101, so the loop cannot stand still.
            time = std::min(end, std::max(nextInWars(realm), time + 1));
            realm.advance(time);
        }
    }
    // Lets so much time pass while the server is off. Returns the time at which the server has made up for it.
    int returnAfter(int seconds)
    {
        // The clock has not followed the steps of pass, so the pause also covers the seconds by
        // which the wars are ahead of it. The factor is 64 bits wide, as an int holds less than 25
        // days of milliseconds.
        const std::int64_t pause = 1000LL * (time + seconds - client::currentTimeSeconds());
        client::advanceClock(pause);
        const int now = client::currentTimeSeconds();
        Voyages(world, 0).settle(now);
        // Other tests read the same clock, so it is set back. The fixture's own time is not moved
        // either, which is why the caller gets the time reached.
        client::advanceClock(-pause);
        return now;
    }
    // Looks at the first war alone, and answers 0 when there is none.
    int phase() const
    {
        return realm.part<AllianceBattlesState>().wars.empty() ? 0 : realm.part<AllianceBattlesState>().wars.front().phase;
    }

    const int start = client::currentTimeSeconds(); // the wars also read this clock
    World world;
    RealmState& realm = *world.realms[0];
    PlayerState* bob = nullptr;
    AllianceState* home = nullptr;
    AllianceState* rival = nullptr;
    // The second up to which the constructor has settled the world, so that pass goes on from
    // there.
    int time = start + 1;
};

} // namespace

TEST_F(WarsTest, ARivalAgreesAndBothReadTheSameOfTheWar)
{
    declareWar(realm, *home, *rival, time);
    // The rival takes some time to think: after 5 seconds the war is still only declared, and
    // within 20 more the server has agreed for it.
    pass(5);
    EXPECT_EQ(phase(), WarState::Declared);
    pass(20);
    EXPECT_EQ(phase(), WarState::Ready);
    ASSERT_FALSE(mailsOf(*bob).empty());
    EXPECT_EQ(mailsOf(*bob).back().title, "War with " + rival->name);
    pass(60);
    EXPECT_EQ(phase(), WarState::Fighting);
    pass(1800);
    EXPECT_EQ(phase(), 0);

    const std::vector<WarReportState>& own = home->battle.warReports;
    const std::vector<WarReportState>& others = rival->battle.warReports;
    // The loop below reads both lists with one index, so they must be equally long.
    ASSERT_EQ(own.size(), others.size());
    ASSERT_GT(own.size(), 10u);
    int victories = 0, points = 0;
    for (std::size_t i = 0; i < own.size(); ++i) {
        const std::vector<int>&a = own[i].numbers, &b = others[i].numbers;
        ASSERT_EQ(a.size(), 4u);
        if (own[i].isOfBattle()) {
            // Each side sees the same battle from its own end: { 3, 5, 20, 12 } for one has to be
            // { 5, 3, 12, 20 } for the other.
            EXPECT_EQ(std::vector({ a[1], a[0], a[3], a[2] }), b) << "sunk and lost, won and lost";
            victories += own[i].type == WarReportState::Victory;
            points += a[2];
        }
    }
    // The newest report comes first and gives the result. Its first two numbers must equal the
    // victories and points added up from the single battles.
    EXPECT_EQ(std::vector(own.front().numbers.begin(), own.front().numbers.begin() + 2), std::vector({ victories, points }));
    const std::vector<int>& result = own.front().numbers; // the victories and points of each side
    const bool isDraw = result.at(1) == result.at(3);
    EXPECT_EQ(own.front().type == others.front().type, isDraw) << "one has won, but for a draw";
    ASSERT_FALSE(mailsOf(*bob).empty());
    EXPECT_EQ(!mailsOf(*bob).back().rewards.empty(), own.front().type == WarReportState::WonWar) << "spoils for the winner";
}

TEST_F(WarsTest, MembersHearInTheirChatWhoLeads)
{
    declareWar(realm, *home, *rival, time);
    // Stops ten seconds before the end, while the war and its points can still be read.
    pass(5 + 20 + 60 + 1790);
    ASSERT_EQ(phase(), WarState::Fighting);
    const WarState& war = realm.part<AllianceBattlesState>().wars.front();
    auto side = static_cast<std::size_t>(war.sideOf(home->id));
    auto isOfWar = [&](const LineState& line) { return line.alliance == home->id && line.text.find(rival->name) != std::string::npos; };
    // Searches from the newest line backwards, since earlier ones may tell of a lead that has
    // changed since.
    auto last = std::ranges::find_if(realm.part<ChatState>().lines.rbegin(), realm.part<ChatState>().lines.rend(), isOfWar);
    ASSERT_NE(last, realm.part<ChatState>().lines.rend());
    // The line opens differently for each state of the war: with "We lead " for the side in front,
    // with the rival's name for the side behind, and with "It's " when the points are equal.
    const char* begin = war.points[side] > war.points[1 - side] ? "We lead "
        : war.points[side] < war.points[1 - side]               ? rival->name.c_str()
                                                                : "It's ";
    EXPECT_EQ(last->text.find(begin), 0u) << last->text;
}

TEST_F(WarsTest, ALeaderWhoDoesNotAnswerHasPeace)
{
    std::size_t mails = mailsOf(*bob).size();
    declareWar(realm, *rival, *home, time);
    ASSERT_EQ(mailsOf(*bob).size(), mails + 1);
    EXPECT_EQ(mailsOf(*bob).back().type, MailType::WarDeclaration);
    // One second before the deadline the war still waits for an answer; the two seconds after that
    // carry it just past.
    pass(timeToAnswer - 1);
    EXPECT_EQ(phase(), WarState::Declared);
    pass(2);
    EXPECT_EQ(phase(), 0);
    EXPECT_EQ(mailsOf(*bob).back().title, rival->name + " sails home");
}

TEST_F(WarsTest, ANewLeaderAnswersWhatAnAllianceHasDeclaredUnderItsOldName)
{
    PlayerState& ada = addRole(world, world.accounts["ada"], 0, "Ada", PlayerState::veteran(time));
    declareWar(realm, *rival, *home, time);
    // The mail was written under the old name, so the alliance can no longer be found by the name
    // it declared with.
    rival->name = "The Renamed";
    if (home->officeOf(ada.id) < 0)
        home->members.push_back({ .id = ada.id });
    // Looks the member up anew for each call, by an id that must belong to the alliance, since the
    // result is used without a check.
    auto member = [&](int id) -> MemberState& { return *std::ranges::find(home->members, id, &MemberState::id); };
    auto declarations = [this] { return std::ranges::count(mailsOf(*bob), int(MailType::WarDeclaration), &MailState::type); };
    const auto before = declarations();
    appoint(realm, *home, member(bob->id), Ordinary, time + 9);
    appoint(realm, *home, member(ada.id), Leader, time + 9);
    ASSERT_FALSE(mailsOf(ada).empty());
    const MailState& mail = mailsOf(ada).back();
    EXPECT_EQ(mail.type, MailType::WarDeclaration);
    // The new leader inherits the old deadline; being appointed nine seconds later gives her no
    // more time.
    EXPECT_EQ(mail.endsAt, time + timeToAnswer);
    EXPECT_EQ(whoDeclares(realm, mail), rival);

    appoint(realm, *home, member(ada.id), Ordinary, time + 10);
    appoint(realm, *home, member(bob->id), Leader, time + 10);
    EXPECT_EQ(declarations(), before) << "he has been asked already";
}

TEST_F(WarsTest, WhoIsRefusedGetsHisGemsBack)
{
    declareWar(realm, *home, *rival, time);
    answerWar(realm, *home, *rival, false, time);
    EXPECT_EQ(phase(), 0);
    // The 500 gems come back as a reward attached to the mail.
    ASSERT_EQ(mailsOf(*bob).back().rewards.size(), 1u);
    EXPECT_EQ(mailsOf(*bob).back().rewards[0].amount, 500);
}

TEST_F(WarsTest, WhoeverHasPaidGetsTheGemsBackThoughHeLeadsNoMore)
{
    PlayerState& ada = addRole(world, world.accounts["ada"], 0, "Ada", PlayerState::veteran(time));
    home->members.push_back({ .id = ada.id });
    auto isRepaid = [](const PlayerState& player) { return mailsOf(player).back().title.starts_with("No war with "); };
    // The order of the rounds matters: Ada's mails are not cleared, so the round in which she must
    // get nothing comes first.
    for (bool isOlder : { false, true }) {
        appoint(realm, *home, *home->find(ada.id), Ordinary, time);
        appoint(realm, *home, *home->find(bob->id), Leader, time);
        declareWar(realm, *home, *rival, time);
        if (isOlder)
            realm.part<AllianceBattlesState>().wars.front().payer = 0;
        appoint(realm, *home, *home->find(bob->id), Ordinary, time);
        appoint(realm, *home, *home->find(ada.id), Leader, time);
        mailsOf(*bob).clear();
        // Leaves one blank mail, so that the newest can be read at all and is not the refund of
        // the round before.
        addMail(*bob, {});
        answerWar(realm, *home, *rival, false, time);
        EXPECT_EQ(isRepaid(*bob), !isOlder);
        EXPECT_EQ(isRepaid(ada), isOlder);
    }
}

TEST_F(WarsTest, ALetterNamesThePortsThatAFleetReachesBeforeTheWarEnds)
{
    // The minute of preparation and the half hour of fighting, which is all the time a fleet has
    // to arrive.
    constexpr int lasts = 60 + 1800;
    PlayerState& ada = addRole(world, world.accounts["ada"], 0, "Ada", PlayerState::settled(time));
    rival->members.push_back({ .id = ada.id });
    declareWar(realm, *home, *rival, time);
    answerWar(realm, *home, *rival, true, time);
    const std::string& text = mailsOf(*bob).back().text;
    int named = 0;
    for (const MemberState& member : rival->members) {
        const PlayerState& enemy = *realm.find(member.id);
        // Columns and rows are counted from 1 in the letter: the cell 2 * columns + 4 reads as "5,
        // 3". The colon at the end keeps row 1 from matching row 12.
        const std::string port = enemy.name + " at " + std::to_string(enemy.cell % Sea::columns + 1) + ", "
            + std::to_string(enemy.cell / Sea::columns + 1) + ": ";
        if (text.find(port) == std::string::npos)
            continue;
        ++named;
        EXPECT_EQ(enemy.past, Past::Stranger);
        EXPECT_LT(MapGrid::sailingTime(bob->cell, enemy.cell), lasts);
    }
    EXPECT_EQ(named, 5) << text;
    EXPECT_EQ(text.find("Ada"), std::string::npos) << text;

    constexpr int farAway = 590 * Sea::columns + 590;
    // From here no port can be reached in time, so the letter must leave out the whole passage
    // about the nearest ones.
    bob->cell = farAway;
    // The first war has to go before the same two alliances can start afresh.
    realm.part<AllianceBattlesState>().wars.clear();
    declareWar(realm, *home, *rival, time);
    answerWar(realm, *home, *rival, true, time);
    EXPECT_EQ(mailsOf(*bob).back().text.find("Nearest"), std::string::npos);
}

TEST_F(WarsTest, AWarWaitsWhileTheServerIsOff)
{
    constexpr int hour = 3600, mostLost = 150; // how many seconds of the war may be lost by the pause
    declareWar(realm, *home, *rival, time);
    pass(5 + 20 + 60 + 900);
    ASSERT_EQ(phase(), WarState::Fighting);
    // A copy, since the war itself goes on during the pause.
    const WarState before = realm.part<AllianceBattlesState>().wars.front();
    const int now = returnAfter(hour);
    ASSERT_EQ(phase(), WarState::Fighting);
    const WarState& war = realm.part<AllianceBattlesState>().wars.front();
    EXPECT_GE(war.points[0], before.points[0]);
    EXPECT_GE(war.points[1], before.points[1]);
    // About 900 seconds of the fight are left when the server stops. An hour off would use them up
    // four times over, so the end must have been moved along with the pause.
    EXPECT_NEAR(war.endsAt - now, before.endsAt - time, mostLost) << "what was left";
}

TEST_F(WarsTest, AWarBeginsInTimeForAFleetThatArrivesWhileTheServerIsOff)
{
    declareWar(realm, *home, *rival, time);
    answerWar(realm, *home, *rival, true, time);
    const PlayerState* nearest = nullptr;
    for (const MemberState& member : rival->members)
        if (const PlayerState* enemy = realm.find(member.id);
            !nearest || MapGrid::sailingTime(bob->cell, enemy->cell) < MapGrid::sailingTime(bob->cell, nearest->cell))
            nearest = enemy;
    // Takes the kind of ship that Bob has most of, and sends them all.
    const auto [sid, count] = *std::ranges::max_element(bob->ships, {}, &std::pair<const int, int>::second);
    Voyages(world, 0).send(*bob, { .target = nearest->cell, .targetName = nearest->name, .fleets = { { sid, count, 0 } } }, time);
    // The start of the war and the arrival of the fleet both fall into this one step. Only if the
    // start is handled first does Bob's battle count for the war, which the reports show.
    returnAfter(2 * 3600);
    EXPECT_EQ(phase(), WarState::Fighting);
    EXPECT_GT(std::ranges::count(home->battle.warReports, bob->name, &WarReportState::player), 0);
}

TEST_F(WarsTest, ADeclarationIsSpentOnceItIsAccepted)
{
    constexpr int price = 500;
    ServerGuest player(world, "admiral");
    ASSERT_EQ(&player.player(), bob);
    home->enemies.insert(rival->id);
    // The refusal comes first, since it clears the way for a second declaration. The numbers are
    // read again in each round because the gems may or may not have come back.
    for (bool isAccepted : { false, true }) {
        const std::int64_t gems = bob->resources[PlayerState::Gems], spent = bob->part<GemDaysState>().spent;
        const int deeds = timesOf(*bob, Deed::Spending);
        ASSERT_EQ(player.ask(ServerPort::alliance, Block().b(29).t(rival->name).buffer.unread()), "");
        // The price is taken at once, but counts as spent only when the rival accepts. Until then
        // neither the gem days nor the deeds may move, or a refused leader would be credited for
        // gems he got back.
        EXPECT_EQ(bob->resources[PlayerState::Gems], gems - price);
        EXPECT_EQ(bob->part<GemDaysState>().spent, spent);
        EXPECT_EQ(timesOf(*bob, Deed::Spending), deeds);
        answerWar(realm, *home, *rival, isAccepted, time);
        EXPECT_EQ(bob->part<GemDaysState>().spent, spent + (isAccepted ? price : 0));
        EXPECT_EQ(timesOf(*bob, Deed::Spending), deeds + (isAccepted ? price : 0));
    }
}

TEST_F(WarsTest, AWarEndsWithOneOfItsAlliances)
{
    declareWar(realm, *home, *rival, time);
    // From here on the rival pointer leads nowhere, so only the phase may be read.
    realm.part<AlliancesState>().all.erase(rival->id);
    pass(1);
    EXPECT_EQ(phase(), 0);
}

TEST_F(WarsTest, ALeaderWhoDeletesHisAccountLeavesTheAllianceToTheNextPlayer)
{
    ASSERT_EQ(home->leader(), bob->id);
    const PlayerState& ada = addRole(world, world.accounts["ada"], 0, "Ada", PlayerState::settled(time));
    home->members.push_back({ .id = ada.id });
    // The deputy has the higher office, yet the lead must pass to Ada. Once she has gone too, an
    // invented member may take it, but it has to be one whom the realm can find.
    home->members[1].office = Deputy; // Ada is a real player, this deputy is invented
    forgetMember(realm, *bob, time);
    EXPECT_EQ(home->find(bob->id), nullptr);
    EXPECT_EQ(home->leader(), ada.id);
    forgetMember(realm, ada, time);
    EXPECT_TRUE(realm.find(home->leader()));
}

TEST_F(WarsTest, TheServerTakesPlayersInWhereNobodyPlaysWhoCould)
{
    // Kept in a variable, because the search returns a place in this list and would have nothing
    // to point to in a temporary one.
    const std::vector<const PlayerState*> everybody = realm.everybody();
    const PlayerState& stranger = **std::ranges::find_if(everybody,
        [this](const PlayerState* player) { return player->past == Past::Stranger && !realm.part<AlliancesState>().of(player->id); });
    const PlayerState& ada = addRole(world, world.accounts["ada"], 0, "Ada", PlayerState::settled(time));
    // Optional, so that Carl can leave in the middle of the test: resetting it ends his visit.
    std::optional<ServerGuest> carl(std::in_place, world, "carl");
    home->members.push_back({ .id = carl->player().id, .office = Deputy });
    for (const PlayerState* player : { &ada, &stranger })
        ask(realm, *home, *player, time);
    auto isTakenIn = [&] {
        // Each check lets another minute pass, in which the server has the chance to accept those
        // who have asked.
        pass(60);
        return home->find(ada.id) != nullptr;
    };
    EXPECT_FALSE(isTakenIn()) << "nobody plays the leader";
    // A standing fleet turns Bob into a leader whom the server plays. Now only the deputy who is
    // present keeps it from deciding.
    bob->standingFleet = bob->ships;
    EXPECT_FALSE(isTakenIn()) << "a deputy is there";
    carl.reset();
    EXPECT_TRUE(isTakenIn());
    EXPECT_FALSE(home->find(stranger.id)) << "the leader chooses whom he likes";
}

TEST_F(WarsTest, WhoeverDeclaresWarOnAnAllianceThatDissolvesGetsHisGemsBack)
{
    // Led by a real player, so the server does not answer in its name and the declaration stays
    // open.
    AllianceState& other = found(
        realm, { .name = "Gulls", .leader = addRole(world, world.accounts["carl"], 0, "Carl", PlayerState::settled(start)).id }, time);
    declareWar(realm, *home, other, time);
    giveUpWars(realm, other, time);
    EXPECT_EQ(phase(), 0);
    ASSERT_EQ(mailsOf(*bob).back().rewards.size(), 1u);

    declareWar(realm, *home, other, time);
    answerWar(realm, *home, other, true, time);
    // Once the war has been accepted, the price is spent: the mail still tells of the end, but
    // brings no gems.
    giveUpWars(realm, other, time);
    EXPECT_EQ(phase(), 0);
    EXPECT_EQ(mailsOf(*bob).back().title, "Gulls is no more");
    EXPECT_TRUE(mailsOf(*bob).back().rewards.empty());
}
