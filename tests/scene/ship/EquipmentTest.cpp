/*
 * Tests what can be done with single pieces: fitting, training, lifting them to the next tier and
 * winning them in convoys. Orders go out through EquipmentHandler or through taps on the training
 * page, and the client's belongings are then compared with what a new login brings. Pushed
 * equipment replaces the client's objects, so the tests find a piece again by its uid or its slot.
 * The later tests check the choice of food for training and the costs of a step without sending an
 * order.
 */
#include "sample/prop/Equipment.h"
#include "client/IoBuffer.h"
#include "common/ClientPort.h"
#include "common/ItemSid.h"
#include "common/ServerPort.h"
#include "game/campaign/CampaignHandler.h"
#include "game/core/Openable.h"
#include "game/ship/EquipmentHandler.h"
#include "game/ship/StepUpCost.h"
#include "sample/prop/EquipmentMaterial.h"
#include "sample/role/AttrAdjustment.h"
#include "sample/role/Player.h"
#include "scene/ship/ChoiceEquipBorder.h"
#include "server/PlayerState.h"
#include "server/equipment/ArmouryState.h"
#include "server/lottery/LotteryState.h"
#include "server/tasks/Deeds.h"
#include "stage/PlayerStage.h"
#include "stage/StrongestFleet.h"

using engine::make;
using engine::Ref;
using testing::Contains;
using testing::Not;

namespace {

constexpr int battleship = 1;
constexpr int gunSlot = 1;
// Sids of the following tiers count up from here: a step makes gun + 1, and gun + 4 is the last
// tier.
constexpr int gun = 40111;
constexpr int attack = 100;
// Places on the screen for parts that are tapped by position instead of by their text.
constexpr engine::Point pieceSlot { 110, 732 }, firstRow { 350, 718 }, oneKeyButton { 180, 184 }, trainButton { 460, 184 };

class EquipmentTest : public PlayerStage {
protected:
    EquipmentTest() { logIn("admiral", practice::PlayerState::veteran); }

    // All that orders about equipment can change, as one text. Money is left out, since the port earns some meanwhile.
    std::string belongings() const
    {
        std::ostringstream text;
        // The map sorts the pieces by uid, so a different order after a new login doesn't count as
        // a difference. A worn piece gets an exclamation mark, as in 40111:0! for an untrained
        // gun.
        std::map<int, std::string> pieces;
        for (const Ref<Equipment>& piece : player().getAllEquipArray())
            pieces[piece->getUid()]
                = std::to_string(piece->getSid()) + ":" + std::to_string(piece->getExp()) + (piece->getIsEquiped() ? "!" : "");
        for (const auto& [uid, piece] : pieces)
            text << uid << "=" << piece << " ";
        for (int sid : { 41101, 41102, 41103, 41104, 41105, 41201, 41202 })
            text << player().getEquipmentMaterialNumBySid(sid) << ",";
        for (int room : player().getNumArray())
            text << " " << room;
        text << " manuals " << player().getPropNum(ItemSid::skillBook) << " gems " << player().getResource(6) << " attack "
             << player().getEquipAttrAdjustment()->getPercent(battleship, attack);
        return text.str();
    }
    // The condition has to be false before the order goes out, or the wait would end at once. The
    // push at the end keeps orders apart, so a following one starts from a settled state.
    template <class Order, class Condition> void carryOut(Order order, Condition isDone)
    {
        order(*make<EquipmentHandler>());
        ASSERT_TRUE(runUntil(isDone));
        pushEquipment(); // waits for a push; the order's answer and all its news come before it
    }
    // The edit changes nothing and just reads. The number comes out through the reference, which
    // needs the function to have run by the time edit returns.
    int campaignBattles()
    {
        int won = 0;
        game.server.edit("admiral", [&won](practice::PlayerState& state) { won = timesOf(state, practice::Deed::Victory); });
        return won;
    }
    // The first spare gun. When a test begins, it has reached its highest level.
    Ref<Equipment> learnedGun() const
    {
        // The search is made anew at each call. Once this gun is fitted or lifted to another tier,
        // the next call finds a different one, or null if no spare gun is left.
        for (const Ref<Equipment>& piece : player().getEquip(gun))
            if (!piece->getIsEquiped())
                return piece;
        return nullptr;
    }
    // The result is null while the slot is empty, and a test uses this to wait until the gun has
    // been taken off.
    Ref<Equipment> wornGun() const { return Ref<Equipment>(player().getEquip(battleship, gunSlot)); }
    void pushEquipment()
    {
        client::IoBuffer push;
        push.writeByte(45);
        game.server.edit("admiral", [&push](practice::PlayerState& state) { writeEquipment(state, push, state.clock); });
        // The old object is held until the comparison is over, so a new piece can't appear at the
        // same address and look unchanged. At least one piece has to exist, as front() needs an
        // element.
        Ref<Equipment> before = player().getAllEquipArray().front();
        game.server.push("admiral", ClientPort::news, push);
        ASSERT_TRUE(runUntil([&] { return player().getAllEquipArray().front() != before; }));
    }
    void openTrainingWithTheWornGun()
    {
        openScreen("EquipmentAdvance");
        pass(1);
        tap(pieceSlot);
        pass(1);
        tap(firstRow);
        pass(1);
        // The name shows that the taps really chose a gun. Without this check, a later failure
        // would be hard to trace to a row that has moved.
        ASSERT_THAT(texts(), Contains("Rusty Cannon"));
    }
};

} // namespace

TEST_F(EquipmentTest, OrdersLeaveWhatANewLoginBrings)
{
    int uid = learnedGun()->getUid();
    // The uid stays the same when a piece is lifted, while its sid changes, so this follows the
    // one gun through all the orders.
    auto sidOfGun = [&] { return player().getEquipMentByUid(uid)->getSid(); };
    carryOut([&](EquipmentHandler& handler) { handler.equip(*learnedGun()); }, [&] { return wornGun()->getUid() == uid; });
    carryOut([&](EquipmentHandler& handler) { handler.upSteps(*wornGun(), {}); }, [&] { return sidOfGun() == gun + 1; });
    // The qualified call takes Equipment's own level, even if a subclass overrides the method. A
    // gun that is lifted keeps its level of 20.
    EXPECT_EQ(wornGun()->Equipment::getLevel(), 20);
    carryOut([&](EquipmentHandler& handler) { handler.unAssembly(*wornGun()); }, [&] { return !wornGun(); });
    // The first gun is spare again but has the sid gun + 1 by now, so this finds one that is still
    // of the first sid.
    Ref<Equipment> other = learnedGun();
    int manuals = player().getPropNum(ItemSid::skillBook);
    carryOut([&](EquipmentHandler& handler) { handler.advance(*other, EquipmentFeed::oneKey(*other), {}); },
        [&] { return player().getPropNum(ItemSid::skillBook) < manuals; });
    EXPECT_EQ(player().getEquipMentByUid(other->getUid())->Equipment::getLevel(), 20);
    int boxes = player().getEquipmentMaterialNumBySid(41104);
    carryOut([](EquipmentHandler& handler) { handler.sureMaterialLevelUp(41104, 1); },
        [&] { return player().getEquipmentMaterialNumBySid(41104) > boxes; });
    carryOut([](EquipmentHandler& handler) { handler.expandWareHouseOk(battleship); },
        [&] { return countEvents(EquipmentHandler::eventExpanded) > 0; });
    // The number of props is read just before the sale, as the orders above may have changed it.
    std::size_t props = player().getExpPropArray().size();
    carryOut([&](EquipmentHandler& handler) { handler.sellOk({ EquipmentItem::of(*player().getExpPropArray().front()) }); },
        [&] { return player().getExpPropArray().size() < props; });
    // Taken after all orders, from what the client worked out by itself. The new login replaces it
    // with the server's view, and both have to agree on every item in the text.
    std::string known = belongings();
    const auto money = static_cast<double>(player().getMoney());
    logInAnew();
    EXPECT_EQ(belongings(), known);
    // Income arrives between the two readings, so money may differ by up to 10,000.
    EXPECT_NEAR(static_cast<double>(player().getMoney()), money, 10'000);
}

TEST_F(EquipmentTest, ALostTrainingLeavesThePageUsable)
{
    openTrainingWithTheWornGun();
    tap(oneKeyButton);
    pass(0.5f);
    // The fault applies to one order, so the second tap on the button gets through. The toolboxes
    // aren't chosen again in between, which shows that the page has kept them.
    game.server.misbehave(practice::Fault::Refuse, 1, ServerPort::equipment);
    std::string before = belongings();
    tap(trainButton);
    ASSERT_TRUE(waitFor("The server can't be reached. Please try again later."));
    EXPECT_EQ(belongings(), before);
    pass(0.5f);
    tapOn("Confirm"); // closes the message
    pass(0.5f);
    tap(trainButton);
    ASSERT_TRUE(runUntil([&] { return wornGun()->Equipment::getLevel() == 20; }));
    EXPECT_TRUE(waitFor("Rusty Cannon has reached its highest level!"));
}

// The server has trained the piece, but the connection was cut before the answer came.
TEST_F(EquipmentTest, ATrainingWhoseAnswerIsLostIsLearnedOfByANewLogin)
{
    openTrainingWithTheWornGun();
    tap(oneKeyButton);
    pass(0.5f);
    int manuals = player().getPropNum(ItemSid::skillBook);
    game.server.misbehave(practice::Fault::LoseReply, 1, ServerPort::equipment);
    tap(trainButton);
    // The lambda waits 11 seconds, long enough for the missing answer to be reported, and checks
    // the message as part of the new login.
    logInAnew([&] {
        pass(11);
        EXPECT_THAT(texts(), Contains(Global::translate(OrderSender::unanswered)));
    });
    // The manuals are gone although no answer ever came: the server did the work, and the login
    // has told the client.
    EXPECT_LT(player().getPropNum(ItemSid::skillBook), manuals);
    EXPECT_TRUE(waitFor("Lv.20/20"));
    std::string known = belongings();
    logInAnew();
    EXPECT_EQ(belongings(), known);
}

TEST_F(EquipmentTest, APieceOnTheOpenPageIsFreeForNothingElse)
{
    const int worn = wornGun()->getUid(), spare = learnedGun()->getUid();
    // Asks which gun of this sid would be offered for use elsewhere. With no page open that is the
    // worn one, which makes a change easy to see.
    auto freeGun = [] { return player().getEquipSortExp(gun)->getUid(); };
    EXPECT_EQ(freeGun(), worn);
    openTrainingWithTheWornGun();
    EXPECT_EQ(freeGun(), spare);
    // The page must know its piece by more than the object, as that object is no longer in the
    // player's list after the push.
    pushEquipment(); // replaces all pieces by new objects
    EXPECT_EQ(freeGun(), spare);
    tap({ 606, 928 }); // closes the page
    pass(1);
    EXPECT_EQ(freeGun(), worn);
}

TEST_F(EquipmentTest, APieceThatIsWonIsNoSuccessOfTheOpenPage)
{
    openTrainingWithTheWornGun();
    tap(oneKeyButton);
    pass(0.5f);
    std::string before = belongings();
    // The push brings new equipment while the training is prepared but not ordered. The page
    // mustn't take this news for the answer to its own order.
    pushEquipment();
    pass(1);
    EXPECT_EQ(belongings(), before);
    EXPECT_THAT(texts(), Not(Contains("Rusty Cannon has reached its highest level!")));
    EXPECT_THAT(texts(), Contains("x40")); // the 40 toolboxes are still chosen for the training
}

TEST_F(EquipmentTest, APieceOfTheLastTierSaysSo)
{
    openScreen("EquipmentUpSteps");
    // The pause comes before each tap, so the screen and then the list have time to open. The last
    // tap gets its pause after the loop.
    for (engine::Point place : { pieceSlot, firstRow }) {
        pass(1);
        tap(place);
    }
    pass(1);
    // The piece changes on the server after it was chosen, and the push tells the open page. The
    // button then has to answer for the new sid, not for the one that was tapped.
    game.server.edit("admiral", [](practice::PlayerState& state) { state.part<practice::ArmouryState>().pieces.front().sid = gun + 4; });
    pushEquipment();
    tap({ 320, 149 });
    EXPECT_TRUE(waitFor("Voice of the Admiral: it doesn't get any better!"));
}

TEST_F(EquipmentTest, SlotsTakeTapsAlsoAfterThePlayerHasTurnedBack)
{
    constexpr engine::Point forward { 606, 614 }, back { 34, 614 }, slot { 525, 712 };
    openScreen("FleetEquipmentScene");
    // Turning forward and back brings the first ship again, and its slot must still react.
    for (engine::Point place : { forward, back, slot }) {
        pass(1);
        tap(place);
    }
    pass(1);
    EXPECT_THAT(texts(), Contains("Choose a piece to fit"));
}

TEST_F(EquipmentTest, AnEmptySlotLeadsToTheConvoys)
{
    // Empties the client's list alone, so there is nothing to choose for the slot and the way to
    // the convoys is offered.
    player().getAllEquipArray().clear();
    ChoiceEquipBorder::createForSlot(battleship, gunSlot)->show();
    pass(1);
    tapOn("Arms convoys");
    pass(1);
    EXPECT_THAT(texts(), Not(Contains("Choose a piece to fit")));
    EXPECT_THAT(texts(), Contains("Arms convoys")); // the title of the screen that the tap has opened
}

TEST_F(EquipmentTest, AConvoyBringsWhatItCarriesAndTheStoreroomTakes)
{
    constexpr int firstConvoy = 8001;
    std::size_t props = player().getExpPropArray().size();
    int campaign = campaignBattles();
    make<CampaignHandler>()->attack(firstConvoy, strongestFleet());
    EXPECT_TRUE(runUntil([&] { return player().getExpPropArray().size() > props; }));

    game.server.edit("admiral", [](practice::PlayerState& state) {
        auto& armoury = state.part<practice::ArmouryState>();
        // Sets the room to the number of props already there, which makes the storeroom exactly
        // full before the sweep.
        armoury.rooms.back() = static_cast<int>(armoury.expProps.size());
    });
    props = player().getExpPropArray().size();
    std::int64_t money = player().getMoney();
    make<CampaignHandler>()->sweep(firstConvoy, 1);
    // The props can't show that the sweep is over, since they are expected to stay the same. Money
    // is awaited instead.
    EXPECT_TRUE(runUntil([&] { return player().getMoney() > money; }));
    pass(1);
    EXPECT_EQ(player().getExpPropArray().size(), props);
    EXPECT_EQ(campaignBattles(), campaign) << "a convoy is no battle of the campaign";
}

TEST_F(EquipmentTest, AFeedHasRoomForWhatOneOrderCanCarry)
{
    // 400 is more than the 255 items that fit into one order, so the choice has to stop at the
    // limit.
    game.server.edit("admiral", [](practice::PlayerState& state) { addEquipment(state, 41101, 400); });
    pushEquipment();
    Ref<Equipment> target = player().getEquip(gun + 1).front();
    EquipmentFeed feed = EquipmentFeed::oneKey(*target);
    EXPECT_EQ(feed.getItems().size(), EquipmentFeed::mostItems);
    // A prop of this sid gives 200, and 255 of them give 51,000. That is one full block of 50,000
    // and the beginning of a second, hence the cost of 2.
    EXPECT_EQ(feed.getExp(), 255 * 200);
    EXPECT_EQ(feed.getCost(), 2); // training costs one prop for each 50,000 points of experience that are begun
}

TEST_F(EquipmentTest, NothingIsChosenThatAPieceCanDoWithout)
{
    game.server.edit("admiral", [](practice::PlayerState& state) {
        for (int sid = 41101; sid <= 41105; ++sid)
            addEquipment(state, sid, 7);
    });
    pushEquipment();
    int fed = 0;
    for (const Ref<Equipment>& piece : player().getAllEquipArray()) {
        EquipmentFeed feed = EquipmentFeed::oneKey(*piece);
        // What the feed gives beyond the need. If 900 were needed and 1,000 chosen, the surplus
        // would be 100, and an item worth 100 or less could have been left out. A negative surplus
        // means that there wasn't enough, and then the check holds by itself.
        int surplus = feed.getExp() - EquipmentFeed::neededExp(*piece);
        for (const EquipmentItem& item : feed.getItems())
            EXPECT_GT(item.prop()->getExp(), surplus) << piece->getSid();
        fed += surplus >= 0 && !feed.isEmpty();
    }
    // At least one piece must have been fed fully, or the loop would have proved nothing.
    EXPECT_GT(fed, 0);
}

TEST_F(EquipmentTest, FiveKindsCanBeFedAtOnce)
{
    EquipmentFeed feed;
    std::vector<Ref<Equipment>> pieces = player().getEquipArray(battleship, false);
    // Four pieces take four slots and the first prop takes the fifth, so another piece is refused.
    for (std::size_t i = 0; i < 4; ++i)
        EXPECT_TRUE(feed.add(EquipmentItem::of(*pieces[i])));
    const auto& props = player().getExpPropArray();
    EXPECT_TRUE(feed.add(EquipmentItem::of(*props[0])));
    EXPECT_FALSE(feed.add(EquipmentItem::of(*pieces[4])));
    EXPECT_EQ(props[1]->getSid(), props[0]->getSid());
    EXPECT_TRUE(feed.add(EquipmentItem::of(*props[1]))); // props with the same sid share a slot, so one more of them fits in
}

TEST_F(EquipmentTest, ANextTierNeedsTheHighestLevelAndAllItCosts)
{
    EXPECT_EQ(StepUpCost::checkUpStepsEnable(*wornGun()), StepUpCost::LevelTooLow);
    Ref<Equipment> learned = learnedGun();
    EXPECT_EQ(StepUpCost::checkUpStepsEnable(*learned), StepUpCost::Possible);
    // The player's level counts as well: 34 is too low for this gun and 35 is enough. The result
    // is the same as for a gun that hasn't learned enough.
    player().setLevel(34);
    EXPECT_EQ(StepUpCost::checkUpStepsEnable(*learned), StepUpCost::LevelTooLow);
    player().setLevel(35);
    // With both levels high enough, the missing manuals are the reason that remains.
    player().removeProp(ItemSid::skillBook, player().getPropNum(ItemSid::skillBook));
    EXPECT_EQ(StepUpCost::checkUpStepsEnable(*learned), StepUpCost::SomethingMissing);
}
