/*
 * Fills a practice server with enough players for three pages and checks how Rankings gathers
 * them. Pages may arrive twice, out of order, be refused or get lost, and the list must still be
 * right. RankHandler asks for pages, while the tests read the result from the shared Rankings
 * instance and from the screen.
 */
#include "common/ServerPort.h"
#include "game/core/Openable.h"
#include "game/social/RankHandler.h"
#include "sample/role/Player.h"
#include "server/PlayerState.h"
#include "stage/PlayerStage.h"

using engine::make;
using testing::Contains;
using testing::Not;

namespace {

// Too large for 32 bits, so a value cut short on its way would show.
constexpr std::int64_t wealth = 9'000'000'000;

// A server with 51 players: two full pages and a short one
class RankSceneTest : public PlayerStage {
protected:
    RankSceneTest()
    {
        for (int i = 0; i < 50; ++i) {
            std::string name = "p" + std::to_string(i);
            game.server.addAccount(name, name, { "Player " + std::to_string(i) });
            // Each player has one coin less than the one before, which leaves no ties: Player 0
            // comes first and Player 49 is 50th.
            game.server.edit(name, [i](practice::PlayerState& state) { state.resources[practice::PlayerState::Money] = wealth - i; });
        }
    }
    std::vector<std::string> shownPlaces(Rankings::Kind kind) const
    {
        std::vector<std::string> places;
        for (const auto& row : Rankings::instance().rows(kind))
            places.push_back(std::to_string(row->rank) + " " + row->name);
        return places;
    }
    bool loads(Rankings::Kind kind, std::size_t count)
    {
        return runUntil([=] { return Rankings::instance().rows(kind).size() == count; });
    }
};

} // namespace

TEST_F(RankSceneTest, PagesStandInTheirPlacesHoweverOftenTheyAreAskedFor)
{
    constexpr auto kind = Rankings::Resources;
    auto which = make<engine::Integer>(kind);
    openScreen("RankScene", which.get());
    ASSERT_TRUE(loads(kind, 20));
    // Known from the first page on, although Anna's row stands on the last one.
    EXPECT_EQ(Rankings::instance().own(kind)->rank, 51);
    EXPECT_EQ(Rankings::instance().rows(kind).front()->longValue / 1'000'000'000, 9);
    pass(1);
    EXPECT_THAT(texts(), Contains("9G"));
    // On a slow line, some pages are asked for again, and one comes before the page in front of it.
    for (int page : { 2, 1, 1, 0 })
        make<RankHandler>()->ask(kind, page);
    ASSERT_TRUE(loads(kind, 51));
    pass(1);
    std::vector<std::string> places = shownPlaces(kind);
    for (std::size_t i = 0; i < 50; ++i)
        EXPECT_EQ(places[i], std::to_string(i + 1) + " Player " + std::to_string(i));
    EXPECT_EQ(places.back(), "51 Anna");
    // No page is left to ask for.
    EXPECT_EQ(Rankings::instance().nextPage(kind), -1);
}

TEST_F(RankSceneTest, AFailedPageIsAskedForAgainAsItsTabIsChosen)
{
    openScreen("RankScene");
    ASSERT_TRUE(loads(Rankings::Power, 20));
    pass(1);
    // The fault is set after the Power list has loaded, so it strikes the first request for
    // Honour.
    game.server.misbehave(practice::Fault::Refuse, 1, ServerPort::ranking);
    tapOn("Honour");
    ASSERT_TRUE(waitFor("Confirm"));
    pass(0.5f);
    tapOn("Confirm");
    pass(0.5f);
    tapOn("Power");
    pass(0.5f);
    // Leaving the tab and coming back has to send a new request, as the refused one left the list
    // empty.
    tapOn("Honour");
    EXPECT_TRUE(loads(Rankings::Honour, 20));
}

// A new login makes the list ask for its first page again. That another page got no answer doesn't matter then.
TEST_F(RankSceneTest, TellsNothingOfAPageThatWasLostWithTheConnection)
{
    openScreen("RankScene");
    ASSERT_TRUE(loads(Rankings::Power, 20));
    game.server.misbehave(practice::Fault::LoseReply, 1, ServerPort::ranking);
    make<RankHandler>()->ask(Rankings::Power, 1);
    // The fault has to be used up by page 1 before the login. Otherwise it would hit the request
    // for the first page that the login brings.
    ASSERT_TRUE(runUntil([this] { return game.server.countFaultsLeft() == 0; }));
    logInAnew();
    // A late complaint gets eleven seconds to appear. A check right after the login would prove
    // little.
    pass(11);
    EXPECT_THAT(texts(), Not(Contains(Global::translate("time out"))));
}

TEST_F(RankSceneTest, AStepUpIsSeenAtOnce)
{
    openScreen("RankScene");
    ASSERT_TRUE(loads(Rankings::Power, 20));
    const int stronger = player().getFightScore() + 500;
    game.server.edit("anna", [](practice::PlayerState& state) { state.fightScore += 500; });
    // Server and client are raised by the same 500. The reopened screen must then fetch the new
    // value instead of showing the rows loaded before.
    player().setFightScore(stronger);
    openScreen("RankScene");
    EXPECT_TRUE(runUntil([=] {
        const auto& own = Rankings::instance().own(Rankings::Power);
        return own && own->longValue == stronger;
    }));
    player().setName("Nora");
    Rankings::instance().refresh();
    EXPECT_TRUE(Rankings::instance().rows(Rankings::Power).empty()) << "they have her former name";
}
