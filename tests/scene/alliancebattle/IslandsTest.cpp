/*
 * Checks what the alliance battle's screens show when an island changes hands, when an attack is
 * reported and when the player loses his alliance. The tests change the practice server's realm or
 * push hand-built news to the client, let the client hear it and the scene settle, and then
 * compare the texts on screen. A change made on the server lasts through a new login, while pushed
 * news reaches the client alone and gives way to the server's state at the next login.
 */
#include "server/alliancebattle/Islands.h"
#include "common/ClientPort.h"
#include "game/alliance/AlliancePort.h"
#include "game/alliancebattle/AllianceFight.h"
#include "game/battle/FightManager.h"
#include "game/core/Openable.h"
#include "scene/alliancebattle/AllianceDonateTotalScene.h"
#include "scene/alliancebattle/AllianceFightReportBorder.h"
#include "scene/alliancebattle/AllianceFightShipsScene.h"
#include "scene/alliancebattle/StrongholdInfo.h"
#include "server/PlayerState.h"
#include "server/RealmState.h"
#include "stage/Block.h"
#include "stage/PlayerStage.h"

#include <functional>

using namespace engine;
using testing::AllOf;
using testing::Contains;
using testing::IsSupersetOf;
using testing::Not;

namespace {

constexpr const char* leader = "Admiral Practice";
constexpr int anvilRock = 15001, fort = 15006;

// The player leads an alliance that can hold an island.
class IslandsTest : public PlayerStage {
protected:
    IslandsTest()
    {
        game.server.addAccount("admiral", "admiral", { leader }, practice::PlayerState::veteran);
        logIn("admiral");
    }
    // Finds the alliance by the player's id and dereferences the result without a check, so the
    // player must still be a member when this is called. When it returns, the client has heard the
    // news and the scene is at rest.
    void onServer(const std::function<void(practice::RealmState& realm, practice::AllianceState& own)>& happens)
    {
        game.server.edit("admiral", [&happens](practice::PlayerState& state) {
            happens(*state.realm, *state.realm->part<practice::AlliancesState>().of(state.id));
        });
        hearNews();
        settle();
    }
    void hold(int island)
    {
        onServer([island](practice::RealmState& realm, practice::AllianceState& own) { practice::settle(realm, island, own.id); });
    }
};

} // namespace

TEST_F(IslandsTest, TheChartTellsWhoHoldsWhat)
{
    open("AllianceFightScene");
    EXPECT_THAT(texts(), AllOf(IsSupersetOf({ "Anvil Rock", "Fort Thunder", "100%" }), Not(Contains("Home Fleet"))));
    hold(anvilRock);
    // The chart shows the holder's name in place of the island's, so "Anvil Rock" has to go when
    // "Home Fleet" appears.
    EXPECT_THAT(texts(), AllOf(IsSupersetOf({ "Home Fleet", "+10%" }), Not(Contains("Anvil Rock"))));
    constexpr Point bonus { 378, 44 };
    tap(bonus);
    settle();
    EXPECT_THAT(texts(), Contains("The alliance holds Anvil Rock: 10% more metal."));
    tap(bonus); // closes the tip
    settle();
    // Neither block changes the server. The first gives the alliance a new name, the second lowers
    // its strength by 20, from the 100% seen at the start to the 80% expected below.
    ASSERT_TRUE(game.server.push("admiral", ClientPort::news, Block().b(58).t("Terns").buffer));
    ASSERT_TRUE(game.server.push("admiral", ClientPort::news, Block().b(30).b(-20).buffer));
    hearNews();
    settle();
    EXPECT_THAT(texts(), AllOf(IsSupersetOf({ "Terns", "80%", "+10%" }), Not(Contains("Home Fleet")))) << "it is still its own";
    // This news leaves the island without a holder, so its own name returns to the chart and the
    // bonus ends.
    ASSERT_TRUE(game.server.push("admiral", ClientPort::news, Block().b(27).s(anvilRock).t("").buffer));
    hearNews();
    settle();
    EXPECT_THAT(texts(), AllOf(Contains("Anvil Rock"), Not(Contains("+10%"))));
}

TEST_F(IslandsTest, AnIslandOffersWhatItsHolderAllows)
{
    // Called just once. The popup stays open, and the later checks read texts() again, so they
    // prove that it follows each change of holder by itself.
    auto look = [this] {
        StrongholdInfo::create(fort)->show();
        settle();
        return texts();
    };
    EXPECT_THAT(look(), IsSupersetOf({ "Fort Thunder", "Nobody", "Go" }));
    hold(fort);
    EXPECT_THAT(texts(), IsSupersetOf({ "Home Fleet", "Garrison" })) << "while it is open, too";
    onServer([](practice::RealmState& realm, practice::AllianceState&) {
        practice::AllianceState& rival = realm.part<practice::AlliancesState>().all[99];
        rival.id = 99;
        rival.name = "Iron Keel";
        practice::settle(realm, fort, rival.id);
    });
    EXPECT_THAT(texts(), IsSupersetOf({ "Iron Keel", "Scout" }));
    // The holder is erased in the same step that drops the connections, with no hearNews() in
    // between, so the open popup has to learn from the new login that the island is free.
    logInAnew([this] {
        game.server.edit("admiral",
            [](practice::PlayerState& state) { state.realm->part<practice::AllianceBattlesState>().islands.holders.erase(fort); });
        game.server.dropConnections();
    });
    settle();
    EXPECT_THAT(texts(), IsSupersetOf({ "Nobody", "Go" })) << "after a new login, too";
}

TEST_F(IslandsTest, ABattleIsReportedAndSeenAgain)
{
    // The garrison and the holder must be set before attackIsland() runs. Five attackers meet 40
    // defenders, so the report tells of a repelled attack and the replay ends with "Bulldog: -5",
    // the whole attacking fleet.
    onServer([](practice::RealmState& realm, practice::AllianceState& own) {
        practice::AllianceState& rival = realm.part<practice::AlliancesState>().all[99];
        rival.id = 99;
        rival.name = "Iron Keel";
        rival.isLedByServer = true;
        own.battle.navy.garrison = { { 10005, 40, 0 } };
        practice::settle(realm, fort, own.id);
        practice::attackIsland(realm, rival, fort, { { 10001, 5, 0 } }, realm.clock);
    });
    AllianceFightReportBorder::create()->slideIn();
    hearNews();
    settle();
    EXPECT_THAT(texts(), Contains("Iron Keel has attacked us, and we have driven them off!"));
    constexpr Point replayButton { 576, 780 };
    tap(replayButton);
    ASSERT_TRUE(runUntil([] { return FightManager::isShowing(); }));
    EXPECT_TRUE(waitFor("Skip"));
    tapOn("Skip");
    EXPECT_TRUE(waitFor("Bulldog: -5"));
    EXPECT_THAT(texts(), Contains("Strength: -10%"));
}

TEST_F(IslandsTest, AllOfItClosesWithTheMembership)
{
    const std::function<void()> screens[] = {
        [] { openScreen("AllianceFightScene"); },
        [] { openScreen("AllianceRefitBuilding"); },
        [] { openScreen("AllianceAdvanceBuilding"); },
        [] { AllianceFightShipsScene::create()->slideIn(); },
        [] { AllianceFightReportBorder::create()->slideIn(); },
        [] { AllianceDonateTotalScene::create(leader)->show(); },
        [] { StrongholdInfo::create(fort)->show(); },
    };
    // Counted while none of the screens is open. The same count later means that neither a screen
    // nor a toast has stayed behind.
    std::size_t before = director.getRunningScene()->getChildren().size();
    for (const auto& open : screens) {
        open();
        hearNews();
        settle();
        // Takes the player, who is the leader himself, out of the alliance on the client only.
        ASSERT_TRUE(game.server.push("admiral", AlliancePort::clientPort, Block().b(1).t(leader).buffer));
        hearNews();
        pass(4); // until the toast has gone
        EXPECT_EQ(director.getRunningScene()->getChildren().size(), before) << testing::PrintToString(texts());
        logInAnew(); // brings the alliance back, since the player is still a member on the server
    }
    // Now all the screens are open at once, and the membership ends on the server instead. The new
    // login has to close the whole stack.
    for (const auto& open : screens)
        open();
    hearNews();
    settle();
    logInAnew([this] {
        game.server.edit(
            "admiral", [](practice::PlayerState& state) { state.realm->part<practice::AlliancesState>().of(state.id)->members.clear(); });
        game.server.dropConnections();
    });
    settle();
    EXPECT_EQ(director.getRunningScene()->getChildren().size(), before) << testing::PrintToString(texts());
}
