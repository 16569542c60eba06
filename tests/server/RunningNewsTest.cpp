/*
 * Checks which lines of running news reach a player after battles, as time passes at sea, and when
 * rivals fight for the crown. The tests empty Anna's queue with linesTo, let something happen, and
 * call it again to see what has come since. Some events are set off by calling the server's
 * functions directly, and one by a second player's command.
 */
#include "client/ClientHelpers.h"
#include "common/ClientPort.h"
#include "server/crossserver/CrownState.h"
#include "server/mail/FightMails.h"
#include "server/sea/Voyages.h"
#include "server/tasks/Deeds.h"
#include "stage/Block.h"
#include "stage/ServedPlayer.h"
#include "stage/ServerGuest.h"

#include <gmock/gmock.h>

#include <algorithm>
#include <set>

using namespace practice;

namespace {

// The lines of news that the server has sent Anna since the last call
std::vector<std::string> linesTo(ServedPlayer& anna)
{
    constexpr int pushMarquee = 56;
    std::vector<std::string> lines;
    // The exchange leaves an empty queue behind, so pushes for other ports are dropped as well.
    // The port is tested first, because reading the type byte moves the payload on to the text.
    for (auto& [port, push] : std::exchange(anna.line->later, {}))
        if (port == ClientPort::news && push.readByte() == pushMarquee)
            lines.push_back(push.readUtf());
    return lines;
}

// Picks the first player whose past is Stranger and returns him for changing, since everybody()
// hands out const pointers. The realm must have such a player, because the result of the search is
// used without a check.
PlayerState& someStranger(ServedPlayer& anna)
{
    const std::vector<const PlayerState*> everybody = anna.realm().everybody();
    return anna.realm().changeable(**std::ranges::find(everybody, Past::Stranger, &PlayerState::past));
}

} // namespace

TEST(RunningNewsTest, WhoeverFightsAtSeaHearsWhoHasWon)
{
    constexpr int ship = 10001, tradingPost = 501, boss = 801;
    ServedPlayer anna("anna", PlayerState::settled);
    PlayerState& bob = someStranger(anna);
    // Anna's side in the battle. Alone means that she attacks and no player defends, so the
    // defender is null.
    enum Part { Alone, Attacker, Defender };
    const struct {
        Part part;
        int island;
        bool attackerWins;
        std::string line;
    } cases[] {
        { Alone, tradingPost, true, "Your fleet has won at Trading Post." },
        { Attacker, tradingPost, false, "Your fleet has lost at Trading Post." },
        { Attacker, 0, true, "Your fleet has won at " + bob.name + "'s port." },
        { Defender, 0, false, "Your port has beaten " + bob.name + " off." },
        { Defender, 0, true, "Your port has lost to " + bob.name + "." },
        { Defender, tradingPost, true, "Your fleet at Trading Post has lost to " + bob.name + "." },
        { Alone, boss, false, "" },
    };
    for (const auto& [part, island, attackerWins, line] : cases) {
        PlayerState& attacker = part == Defender ? bob : anna.state();
        PlayerState* defender = part == Alone ? nullptr : part == Defender ? &anna.state() : &bob;
        // Both sides have the same kind of ship, so 1000 against 1 settles who wins.
        const Battle battle(
            { "", 1, { { { 0, ship, attackerWins ? 1000 : 1 } } } }, { "", 1, { { { 0, ship, attackerWins ? 1 : 1000 } } } }, 1);
        // Island 0 stands for a fight at a player's own port, whose owner the news then names
        // instead of an island.
        const VoyageState voyage { .islandSid = island };
        linesTo(anna);
        mailReports({ battle, attacker, defender, voyage });
        // An empty line in the table means that no news may come at all, not that a blank one
        // comes.
        EXPECT_EQ(linesTo(anna), line.empty() ? std::vector<std::string>() : std::vector { line });
    }
}

TEST(RunningNewsTest, TheHarbourAlsoTellsWhatHappensAtSea)
{
    constexpr int interval = 600, lines = 6;
    ServedPlayer anna("anna", PlayerState::settled);
    const int now = client::currentTimeSeconds();
    const std::string king = anna.realm().find(anna.realm().part<CrownState>().king)->name;
    std::set<std::string> told;
    linesTo(anna);
    for (int turn = 1; turn <= lines; ++turn) {
        // Each turn settles the sea 600 seconds after the one before, the sixth an hour after now.
        Voyages(anna.world, 0).settle(now + turn * interval);
        const std::vector<std::string> news = linesTo(anna);
        EXPECT_EQ(news.size(), 1u);
        told.insert(news.begin(), news.end());
    }
    // The set drops repeated lines, so six entries after six turns prove that each turn told
    // something different.
    EXPECT_EQ(told.size(), lines) << "none of them twice";
    EXPECT_TRUE(told.contains(king + " wears the crown. Who dares to take it?"));
    // The pattern asks for a number of at least two digits, so a boss with fewer than ten ships
    // wouldn't match.
    EXPECT_THAT(told, testing::Contains(testing::ContainsRegex("deep with [1-9][0-9]+ ships, lies at [0-9]+, [0-9]+. Beat it together!")));
}

TEST(RunningNewsTest, AKingHearsOfEachRivalWhoHasLost)
{
    ServedPlayer anna("anna", PlayerState::settled);
    CrownState& crown = anna.realm().part<CrownState>();
    crown.king = anna.state().id;
    crown.fleets = { { 10039, 30'000, 0 } };
    linesTo(anna);
    // Settling up to exactly rivalAt is enough to bring the rival. His name isn't known here, so
    // only the end of the line is compared.
    Voyages(anna.world, 0).settle(crown.rivalAt);
    const std::vector<std::string> news = linesTo(anna);
    EXPECT_TRUE(std::ranges::any_of(
        news, [](const std::string& line) { return line.ends_with(" wanted your crown, and lost. It earns you 40 points."); }));
    EXPECT_EQ(anna.state().part<CrownFighterState>().points, 40);
    EXPECT_LT(crown.fleets.front().count, 30'000) << "what he has sunk stays sunk";

    ServerGuest bob(anna.world, "bob");
    bob.player().ships[10001] = 10;
    // Counted after the first rival's defeat, so that the rise of 10 below is just Bob's ten
    // ships. The points, in contrast, add up over both fights: 40 and 40 make 80.
    const std::int64_t sunk = timesOf(anna.state(), Deed::Sinking);
    const Block challenge = Block().b(30).t("Anna").b(0, 0, 1, 0).s(10001, 10);
    linesTo(anna);
    EXPECT_EQ(bob.ask(ServerPort::arena, challenge.buffer.unread()), "");
    EXPECT_THAT(linesTo(anna), testing::Contains("bob wanted your crown, and lost. It earns you 40 points."));
    EXPECT_EQ(anna.state().part<CrownFighterState>().points, 80);
    EXPECT_EQ(timesOf(anna.state(), Deed::Sinking), sunk + 10);
}
