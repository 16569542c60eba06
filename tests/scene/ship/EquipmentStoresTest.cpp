/*
 * Tests the stores for equipment: selling, growing, making materials, and the warning that comes
 * before a fight when a store is nearly full. The tests work as a veteran admiral and compare the
 * client's player before and after an order. Where the server's side matters, they edit its state
 * and log in anew to fetch it, or log in anew to see that a result was kept. Some tests change the
 * client's numbers directly, which is enough where just the display or the warning is checked.
 */
#include "common/ItemSid.h"
#include "game/core/Tell.h"
#include "game/ship/EquipmentHandler.h"
#include "kit/str_kit.h"
#include "sample/prop/Equipment.h"
#include "sample/prop/EquipmentMaterial.h"
#include "sample/prop/NormalProp.h"
#include "scene/campaign/Sweep.h"
#include "scene/ship/EquipmentPromptBorder.h"
#include "scene/ship/FleetEquipmentScene.h"
#include "scene/ship/WarehousePage.h"
#include "server/Catalog.h"
#include "server/PlayerState.h"
#include "server/equipment/ArmouryState.h"
#include "server/lottery/LotteryState.h"
#include "stage/Income.h"
#include "stage/PlayerStage.h"

#include <algorithm>
#include <set>

using engine::make;
using engine::Ref;
using testing::Contains;
using testing::Not;

namespace {

constexpr int battleships = 1; // index of the store for battleships' equipment, and of this type of ships
constexpr int ironPlate = 41201;
constexpr engine::Point firstPlace { 73, 660 }, secondPlace { 196, 660 }, thirdPlace { 320, 660 };

class EquipmentStoresTest : public PlayerStage {
protected:
    EquipmentStoresTest() { logIn("admiral", practice::PlayerState::veteran); }
    // The page travels as an Integer object, the argument that the screen is opened with. Stores
    // and other pages of the workshop share this one number.
    void openWorkshop(int page)
    {
        openScreen("FleetEquipmentScene", make<engine::Integer>(page).get());
        pass(1);
    }
    static std::size_t pieces() { return player().getEquipArray(battleships, false).size(); }
    static int number(int sid) { return player().getEquipmentMaterialNumBySid(sid); }
};

} // namespace

TEST_F(EquipmentStoresTest, OnlyWhatIsMarkedIsSoldAndWornPiecesStay)
{
    openWorkshop(battleships);
    std::size_t before = pieces();
    std::int64_t money = player().getMoney();
    tapOn("Sell");
    tap(firstPlace); // a worn piece, which can't be sold
    tap(secondPlace); // a piece of tier 2 and level 1
    tap(thirdPlace);
    // The second tap takes the mark back, so the sum below counts the second place alone.
    tap(thirdPlace);
    EXPECT_THAT(texts(), Contains("+200"));
    // The first tap on this button began the marking, and this one sells what is marked.
    tapOn("Sell");
    ASSERT_TRUE(runUntil([&] { return pieces() == before - 1; }));
    hearNews();
    // The port keeps earning while the test runs, so an exact sum would fail now and then.
    EXPECT_THAT(player().getMoney(), isWithIncome(money + 200));
    logInAnew();
    EXPECT_EQ(pieces(), before - 1);
}

TEST_F(EquipmentStoresTest, WhatWasTrainedIsSoldOnlyAfterAQuestion)
{
    game.server.edit("admiral", [](practice::PlayerState& state) {
        // Spare pieces get the experience of the first entry in their list, which makes them count
        // as trained. Worn ones are left out because they can't be sold anyway.
        for (practice::EquipmentState& piece : state.part<practice::ArmouryState>().pieces)
            if (!piece.isWorn)
                piece.exp = piece.data().list("maxexp").front();
    });
    logInAnew();
    openWorkshop(battleships);
    const std::size_t before = pieces();
    tapOn("Sell");
    tap(secondPlace);
    // Cancel comes first and must leave the piece in the store, so the question appears a second
    // time. The count is checked before either answer, and it drops after Confirm.
    for (const char* answer : { "Cancel", "Confirm" }) {
        choose("Sell");
        EXPECT_THAT(texts(), Contains("One of these has been trained. Continue?"));
        hearNews();
        EXPECT_EQ(pieces(), before);
        choose(answer);
    }
    EXPECT_TRUE(runUntil([&] { return pieces() == before - 1; }));
}

TEST_F(EquipmentStoresTest, MoreIsSoldThanOneOrderCanCarry)
{
    // One order can't carry 300 props. The wait for zero at the end is met only if the sale is
    // split and all its parts are carried out.
    game.server.edit("admiral", [](practice::PlayerState& state) { addEquipment(state, 41101, 300); });
    logInAnew();
    openWorkshop(FleetEquipmentScene::expPropStore);
    tapOn("Sell");
    tapOn("By tier");
    pass(0.5f);
    tapOn("Tier 1");
    tap({ 472, 663 }); // closes the popup
    pass(0.5f);
    tapOn("Sell");
    EXPECT_TRUE(runUntil([] { return number(41101) == 0; }));
}

TEST_F(EquipmentStoresTest, ATierIsMarkedOnceAndAPushTakesTheMarksBack)
{
    openWorkshop(battleships);
    tapOn("Sell");
    tap(secondPlace);
    tapOn("By tier");
    pass(0.5f);
    tapOn("Tier 2");
    // The one piece of this tier was already marked by hand, so the first tap on the tier takes
    // its mark back: 200 becomes 0. The second tap marks it again and gives 200. If a piece could
    // be marked twice, this would show 400.
    EXPECT_THAT(texts(), Contains("+0"));
    tapOn("Tier 2");
    EXPECT_THAT(texts(), Contains("+200"));
    std::size_t before = pieces();
    // An order that has nothing to do with the sale makes the server send news about equipment.
    // The page then leaves the marking, which is why Expand is back, and nothing has been sold.
    make<EquipmentHandler>()->sureMaterialLevelUp(ironPlate + 1, 1);
    ASSERT_TRUE(runUntil([&] { return number(ironPlate + 1) == 16; }));
    pass(0.5f);
    EXPECT_THAT(texts(), Contains("Expand"));
    EXPECT_THAT(texts(), Not(Contains("Tier 2")));
    EXPECT_EQ(pieces(), before);
}

TEST_F(EquipmentStoresTest, AStoreGrowsForGems)
{
    // otherwise the store would already have its full size
    game.server.edit("admiral", [](practice::PlayerState& admiral) { admiral.part<practice::ArmouryState>().rooms.back() = 80; });
    openWorkshop(FleetEquipmentScene::expPropStore);
    std::int64_t gems = player().getGemNum();
    // This is a copy, needed because the player's own array changes with the answer.
    std::vector<int> rooms = player().getNumArray();
    tapOn("Expand");
    pass(0.5f);
    openWorkshop(battleships); // the player looks at another store when the answer comes
    make<EquipmentHandler>()->expandWareHouseOk(1000);
    ASSERT_TRUE(runUntil([&] { return player().getNumArray() != rooms && player().getGemNum() < gems; }));
    // The last store is the one that may grow. Its new size is taken over into the copy, so the
    // comparison fails if any other store has changed, such as the one being looked at.
    rooms.back() = player().getNumArray().back();
    EXPECT_EQ(player().getNumArray(), rooms);
}

TEST_F(EquipmentStoresTest, AStoreOfAnySizeOpens)
{
    constexpr int most = 65535; // the highest number that a message can hold
    // Writes into the client's own array, so the page has to cope with this size without any order
    // to the server.
    std::ranges::fill(player().getNumArray(), most);
    openWorkshop(FleetEquipmentScene::expPropStore);
    const int boxes = WarehousePage::countIn(WarehousePage::toolboxes);
    EXPECT_THAT(texts(), Contains(Global::translate("ware_house_room", boxes, most)));
}

TEST_F(EquipmentStoresTest, TwoWorkshopsMakeAMaterialOnce)
{
    // Two pages lie on top of each other, and both could react to the same tap.
    openWorkshop(FleetEquipmentScene::expPropPage);
    openWorkshop(FleetEquipmentScene::expPropPage);
    int made = number(41102);
    int used = number(41101);
    tap({ 250, 540 });
    pass(1);
    tapOn("Make");
    ASSERT_TRUE(runUntil([&] { return number(41102) > made; }));
    // Leaves time for a second order to show its effect before the numbers are compared. One piece
    // of work uses 5 of 41101 and gives 1 of 41102, so a doubled order would use 10.
    pass(1);
    EXPECT_EQ(number(41102), made + 1);
    EXPECT_EQ(number(41101), used - 5);
}

TEST_F(EquipmentStoresTest, OnlyWhatSomePieceTakesIsOffered)
{
    constexpr int starSteel = 41205; // a material that players could make in earlier versions
    std::set<int> taken;
    for (const auto& [sid, thing] : practice::Catalog::shipped().all("EquipmentFactory")) {
        if (thing.kind != "Equipment" || !thing.number("nextSid"))
            continue; // pieces of the last tier can't be lifted, so their cost doesn't count
        std::vector<int> costs;
        str_kit::setIntArrayContent(costs, thing.text("consume"), ":");
        // The list alternates between a sid and its number, so the sids stand at 0, 2, 4 and so
        // on.
        for (std::size_t i = 0; i < costs.size(); i += 2)
            taken.insert(costs[i]);
    }
    // With an empty array the loop below would check nothing and the test would pass.
    EXPECT_FALSE(player().getMaterialArray().empty());
    for (const Ref<EquipmentMaterial>& material : player().getMaterialArray())
        EXPECT_TRUE(taken.contains(material->getSid())) << material->getSid();

    // A material that no piece takes any more still stays with a player who owns it.
    game.server.edit("admiral", [](practice::PlayerState& admiral) { addEquipment(admiral, starSteel, 3); });
    logInAnew();
    EXPECT_EQ(number(starSteel), 3);
}

TEST_F(EquipmentStoresTest, AFightWaitsForRoom)
{
    bool isFighting = false;
    EquipmentPromptBorder::checkRoom(1, "RankScene_attack", [&] { isFighting = true; });
    EXPECT_TRUE(isFighting);
    isFighting = false;
    // Asks for exactly as many places as are free. Even that brings the warning, and the fight has
    // to wait for the player's answer.
    EquipmentPromptBorder::checkRoom(
        player().getNumArray().front() - static_cast<int>(pieces()), "RankScene_attack", [&] { isFighting = true; });
    pass(0.5f);
    EXPECT_FALSE(isFighting);
    EXPECT_TRUE(waitFor("Nearly full: Battleships"));
    tapOn("Fight");
    pass(1);
    EXPECT_TRUE(isFighting);
}

TEST_F(EquipmentStoresTest, ASweepTakesNoGemsThatTheQuestionHasNotNamed)
{
    // One free place is left, so a sweep that may bring one piece already leads to the warning.
    player().getNumArray().front() = static_cast<int>(pieces()) + 1;
    Sweep::ask(1, 1);
    pass(0.5f);
    tapOn("Sweep");
    pass(0.5f);
    EXPECT_THAT(texts(), Contains("Nearly full: Battleships"));
    // The sweep orders disappear while the warning is open. Going on would now cost a gem, which
    // the first question hadn't said, so a new question has to name the price.
    player().removeProp(ItemSid::sweepOrder, player().getPropNum(ItemSid::sweepOrder));
    tapOn("Sweep");
    pass(0.5f);
    EXPECT_THAT(texts(), Contains("Gems needed: 1\nSweep once?"));
}

TEST_F(EquipmentStoresTest, TheWarningSeesThatRoomWasMade)
{
    int room = player().getNumArray().front() - static_cast<int>(pieces());
    EquipmentPromptBorder::checkRoom(room, "RankScene_attack", [] {});
    ASSERT_TRUE(waitFor("Nearly full: Battleships"));
    // After this sale the store has one place more than is asked for, so the warning turns to the
    // next store that is short of room.
    make<EquipmentHandler>()->sellOk({ EquipmentItem::of(*player().getEquipArray(battleships, false).back()) });
    ASSERT_TRUE(waitFor("Nearly full: Toolboxes")); // what doesn't fit there would be lost, too
    settle();
    tapOn("Expand");
    int& boxes = player().getNumArray().back();
    EXPECT_TRUE(waitFor(Global::translate("ware_house_room", WarehousePage::countIn(WarehousePage::toolboxes), boxes)));
    // No order is sent here: the store grows in the client's array through the reference, and the
    // event is fired by hand as if the answer had come. The text above has to be checked first, as
    // it holds the old size.
    boxes += room;
    fire(EquipmentHandler::eventExpanded);
    EXPECT_TRUE(waitFor("There's room again: Toolboxes"));
}

TEST_F(EquipmentStoresTest, ToolboxesMakeRoomInTheirOwnWay)
{
    // Shows the warning for the toolboxes directly, without checkRoom, so the test doesn't depend
    // on how full that store is.
    engine::createNode<EquipmentPromptBorder>(WarehousePage::toolboxes, 1, "RankScene_attack", std::function<void()>())->show();
    EXPECT_THAT(texts(), Contains("Use toolboxes for training"));
}
