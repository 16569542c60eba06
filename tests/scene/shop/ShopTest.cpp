/*
 * Buys, uses and claims goods through the game's handlers or by taps on its screens, then compares
 * the player's state, the texts on screen and the rewards that were told. Answers arrive while the
 * game runs on, so a test waits with runUntil or waitFor before it compares numbers that an answer
 * changes. Changes made with game.server.edit touch the server's state; a new login or hearNews
 * brings them to the player. Payments enter through hearFromStore, which plays the device's store,
 * and reward lists are caught by changeO.
 */
#include "client/ClientHelpers.h"
#include "client/StandingClock.h"
#include "common/ItemSid.h"
#include "common/ServerPort.h"
#include "dialogs/AnimationLayer.h"
#include "engine/widget/Menu.h"
#include "extHelper/PayHelper.h"
#include "game/activity/EfficientPromotionsHandler.h"
#include "game/building/BuildHandler.h"
#include "game/building/ProduceHandler.h"
#include "game/main/PromptHandle.h"
#include "game/reward/RewardLook.h"
#include "game/shop/CheapGiftPacks_Manager.h"
#include "game/shop/FirstRechargeHandler.h"
#include "game/shop/HonourHandler.h"
#include "game/shop/PropHandler.h"
#include "game/shop/QuartermasterHandler.h"
#include "game/shop/ServerCashier.h"
#include "game/shop/VIPDailyAndWeeklyPackageDataManager.h"
#include "game/shop/VipPackageHandler.h"
#include "kit/timeKit.h"
#include "sample/AwardObj.h"
#include "sample/Factories.h"
#include "sample/island/Island.h"
#include "sample/prop/NormalProp.h"
#include "sample/prop/Prop.h"
#include "sample/role/Player.h"
#include "sample/role/VipRestrictedToBuy.h"
#include "scene/shop/BatchUseProp.h"
#include "scene/shop/Batch_use_officer.h"
#include "scene/shop/CheapGiftPacks.h"
#include "scene/shop/PropScene.h"
#include "scene/shop/QuartermasterScene.h"
#include "scene/shop/exchangeGemBorder.h"
#include "server/PlayerState.h"
#include "server/shop/ShopState.h"
#include "stage/PlayerStage.h"

#include <functional>

using engine::make;
using engine::Ref;
using testing::Contains;
using testing::Not;

namespace {

constexpr int crateOfMetal = 1101;
constexpr int chest = 4001;
constexpr int overtime = 2018;
constexpr int choiceOfOne = 8003;
constexpr int shipTime = 2046;
constexpr int tradeHouse = 1; // number of a building site
constexpr int shipyard = 10;

// Asks what is on before each test, so that sales and limited offers are there to be tested. The
// rewards and their code are those of the latest list heard; a further list replaces them instead
// of adding to them.
class ShopTest : public PlayerStage {
protected:
    ShopTest() { askWhatIsOn(); }
    void changeO(engine::Object*, int code, engine::Object* object) override
    {
        // Other events pass through here too. Only an AwardList is kept, so that they can't wipe
        // out the rewards a test is about to read.
        if (auto* list = engine::as<AwardList>(object)) {
            rewards = list->value;
            rewardsCode = code;
        }
    }

    // Hides the inherited open() that takes a screen's name, as any overload in a derived class
    // does. That is why the tests below call openScreen() for other screens and let time pass
    // themselves.
    void open(PropScene::Tab tab)
    {
        // The reference has to live until openScreen() returns, since only a plain pointer is
        // handed over.
        auto which = make<engine::Integer>(tab);
        openScreen("PropScene", which.get());
        pass(1);
    }
    // The device's store tells that an order is paid.
    void hearFromStore(int serial, const std::string& product)
    {
        ServerCashier::configer();
        Global::globalListenerList->addListener(Cashier::instance());
        auto purchase = make<PayReturnData>();
        // The serial number leads the text, so telling the same order twice means passing the same
        // number again. The role is read at the time of the call: after another login, the order
        // belongs to the player who is then logged in.
        purchase->second = std::to_string(serial) + ",com.dravonix.marivo." + product
            + ",2.99,0,?gameid=1&server=1&role=" + std::to_string(player().getId()) + ",Anna,en,1";
        PayHelper::Services().payListener->Invok(&PayHelper::Services(), purchase.get());
    }

    std::vector<AwardObj> rewards;
    int rewardsCode = 0;
};

} // namespace

TEST_F(ShopTest, SeveralUsesBringAsMuchAsSoManyOfThem)
{
    std::int64_t metal = player().getMetal();
    make<PropHandler>(crateOfMetal)->useProp(3);
    ASSERT_TRUE(runUntil([&] { return player().getPropNum(crateOfMetal) == 0; }));
    ASSERT_EQ(rewards.size(), 1);
    // Three crates of 10000 each are told as one reward of 30000, not as three rewards. The store
    // itself is compared with GE, which leaves room for metal that comes in from elsewhere during
    // the wait.
    EXPECT_EQ(rewards.front().getNum(), 30000);
    EXPECT_GE(player().getMetal(), metal + 30000);
    EXPECT_EQ(rewardsCode, PropHandler::eventResult);
}

TEST_F(ShopTest, AnItemsRewardIsShownOnceThoughTwoScreensListIt)
{
    // Opened twice on purpose: two screens are alive when the reward comes, and if each of them
    // showed it, the text would be counted twice below.
    open(PropScene::Limited);
    open(PropScene::Limited);
    make<PropHandler>(crateOfMetal)->useProp(1);
    ASSERT_TRUE(waitFor("Tap anywhere to close"));
    EXPECT_EQ(std::ranges::count(texts(), "Tap anywhere to close"), 1);
}

TEST_F(ShopTest, WhoGoesOnTappingUsesNothingThatTakesTheItemsPlace)
{
    game.server.edit("anna", [](practice::PlayerState& anna) {
        // Replaces the whole bag. With one crate and one chest, the chest moves to the crate's
        // place as soon as the crate is used up.
        anna.props = { { crateOfMetal, 1 }, { chest, 1 } };
        anna.news.bag = true;
    });
    hearNews();
    open(PropScene::Bundle);
    // The first tap uses the crate. The other eight hit the same spot, where the chest is now; it
    // asks before it is used, so its number stays 1 and the question is what remains on screen.
    for (int taps = 0; taps < 9; ++taps) {
        tap({ 530, 680 });
        ASSERT_TRUE(pumpUntil([&] { return player().getPropNum(crateOfMetal) == 0; }));
        pass(0.7f);
    }
    hearNews();
    EXPECT_EQ(player().getPropNum(crateOfMetal), 0);
    EXPECT_EQ(player().getPropNum(chest), 1);
    EXPECT_THAT(texts(), Contains("Use 1 x \"Sailor's Chest\"?"));
}

TEST_F(ShopTest, NobodySpendsMoreGemsThanTheQuestionHasNamed)
{
    constexpr engine::Point place { 320, 100 };
    int taps = 0, price = 10, paid = 0;
    auto button = makeButton(place, taps);
    // Runs on the tap and again when a question is confirmed. Nothing is paid on the run that only
    // raises the question, because maySpend() returns false then. The price is captured by
    // reference, so each run asks about the price of that moment.
    button->setHandler([&](engine::Object*) { paid += Cashier::maySpend(price) ? price : 0; });
    director.getRunningScene()->addChild(engine::Menu::createWithItem(button));
    tap(place);
    EXPECT_EQ(paid, 10);
    price = 20;
    pass(0.7f);
    tap(place);
    ASSERT_TRUE(waitFor("Spend 20 gems on this?"));
    // The price rises while the question about 20 is open. Confirming that one must not pay 25, so
    // a new question has to name the new price first.
    price = 25;
    choose("Confirm");
    ASSERT_TRUE(waitFor("Spend 25 gems on this?"));
    EXPECT_EQ(paid, 10);
    choose("Confirm");
    // 10 from the first tap and 25 from the second question; the 20 was never paid.
    EXPECT_EQ(paid, 35);

    pass(5);
    tap(place);
    // The price is still the 25 that was agreed to, so this tap pays without a question: 35 + 25 =
    // 60.
    EXPECT_EQ(paid, 60);
    price = 50;
    pass(0.7f);
    tap(place);
    ASSERT_TRUE(waitFor("Spend 50 gems on this?"));
    // A button that was disabled in the meantime doesn't run its handler on confirming. The player
    // is told so, and paid stays at 60.
    button->setEnabled(false);
    choose("Confirm");
    EXPECT_TRUE(waitFor(Global::translate("not_now")));
    EXPECT_EQ(paid, 60);
}

TEST_F(ShopTest, ChestsThatAreOpenedTogetherAreToldTogether)
{
    make<PropHandler>(chest)->useProp(10);
    // The player starts with twelve chests, so two are left after ten.
    ASSERT_TRUE(runUntil([&] { return player().getPropNum(chest) == 2; }));
    EXPECT_EQ(rewardsCode, PropHandler::eventBatchResult);
    std::set<std::pair<int, int>> kinds;
    std::int64_t money = 0;
    for (const AwardObj& reward : rewards) {
        // emplace() reports false for a pair that is already in the set. A second entry of the
        // same type and prop would thus show that the chests' contents were not added up.
        EXPECT_TRUE(kinds.emplace(reward.getType(), reward.getPropSid()).second);
        // Only rewards of type 5 count as money; the ten chests together have to bring 50000.
        money += reward.getType() == 5 ? reward.getNum() : 0;
    }
    EXPECT_EQ(money, 50000);
    Batch_use_officer::open(rewards);
    pass(1);
    ASSERT_THAT(texts(), Contains("Inside you find:"));
    // A tap in the corner, away from the list of contents, closes it.
    tap({ 20, 20 });
    pass(1);
    EXPECT_THAT(texts(), Not(Contains("Inside you find:")));
    expectSameAfterNewLogin();
}

TEST_F(ShopTest, WhoUsesSeveralItemsSeesHowManyALostAnswerHasLeftHim)
{
    BatchUseProp::open(chest);
    // Twelve chests less five make 7. The answer that would have told this is lost, so the open
    // window has to learn the number in another way and still show it.
    loseTheAnswer([] { make<PropHandler>(chest)->useProp(5); }, ServerPort::shop);
    EXPECT_TRUE(isShown("You have: 7"));
}

TEST_F(ShopTest, ALimitedOfferIsBoughtUntilItIsSoldOut)
{
    open(PropScene::Limited);
    EXPECT_THAT(texts(), Contains("Bought: 0 of 1"));
    std::int64_t gems = player().getGemNum();
    make<PropHandler>(choiceOfOne)->buyProp();
    ASSERT_TRUE(waitFor("Bought: 1 of 1"));
    const int price = PropFactory::instance()->getSample<Prop>(choiceOfOne)->getGemCost();
    // Waits instead of comparing at once, because the text about the purchase and the new number
    // of gems need not arrive together. The price comes from the prop's sample, not from the
    // screen.
    EXPECT_TRUE(runUntil([&] { return player().getGemNum() == gems - price; }));
    // The limit is one, so this second order is refused and the number owned stays 1.
    make<PropHandler>(choiceOfOne)->buyProp();
    EXPECT_TRUE(waitFor("That's no longer on sale."));
    EXPECT_EQ(player().getPropNum(choiceOfOne), 1);
    expectSameAfterNewLogin();
}

TEST_F(ShopTest, TheBusyRingIsSeenAboveTheScreenThatWaits)
{
    ServerCashier::configer();
    // Puts the ring's layer under the same parent as the screen that is opened next. Only among
    // children of one parent does comparing z-orders say which is drawn above.
    AnimationLayer::instance()->mySetParent(scene.get());
    openScreen("RechargeBorder");
    pass(1);
    const auto& screen = scene->getChildren().back();
    EXPECT_LT(screen->getZOrder(), AnimationLayer::instance()->getZOrder());
}

TEST_F(ShopTest, TheMarketAsksForThePriceThatItShows)
{
    open(PropScene::Market);
    std::int64_t gems = player().getGemNum();
    tap({ 533, 668 }); // the button of the market's first prop
    pass(0.5f);
    // The texts are noted before buying, while the price is still on screen. What the gems then
    // fall by has to be among them, so the test needs no price of its own.
    const std::vector<std::string> shown = texts();
    tapOn("Buy");
    ASSERT_TRUE(runUntil([&] { return player().getGemNum() < gems; }));
    EXPECT_THAT(shown, Contains(std::to_string(gems - player().getGemNum())));
}

TEST_F(ShopTest, SuppliesFillTheStoresAndStayOpen)
{
    auto metal = make<engine::String>("metal");
    openScreen("UsePropBorder", metal.get());
    pass(1);
    std::int64_t before = player().getMetal();
    // One of three crates is used: it brings 10000 metal, and the window stays open to show the
    // two that are left.
    tap({ 533, 761 }); // the button of the first prop
    ASSERT_TRUE(runUntil([&] { return player().getMetal() >= before + 10000; }));
    EXPECT_TRUE(waitFor("You have: 2"));
    EXPECT_THAT(texts(), Contains(testing::StartsWith("You receive Metal")));
}

TEST_F(ShopTest, AForemanIsOnlyForWhoHasMinesAndRoomForMore)
{
    constexpr int metalForeman = 3001, uraniumForeman = 3004;
    // An empty objection means that the item may be used.
    EXPECT_EQ(PropHandler(metalForeman).getObjection(), "");
    // With the store filled to its limit, the same foreman that was fine a line above has to be
    // refused. The next one is refused for another reason, the lack of a mine, and there useProp()
    // has to tell the player.
    player().setMetal(player().getResourceLimit(Building::Metal));
    EXPECT_EQ(PropHandler(metalForeman).getObjection(), "Your store is full. Spend some first, or this would bring you nothing.");
    make<PropHandler>(uraniumForeman)->useProp(1);
    EXPECT_TRUE(waitFor("Uranium Mine: you have none yet, so this would bring you nothing."));
}

TEST_F(ShopTest, BuildersAreOnlyForWhoHasSomethingLeftToBuild)
{
    constexpr int harbourMaster = 3051, masterBuilder = 3021;
    const std::string objection = "All your buildings are at their highest level.";
    // Makes new handlers on each call, so the objections follow the island as the test changes it.
    auto objections = [] { return std::pair(PropHandler(harbourMaster).getObjection(), PropHandler(masterBuilder).getObjection()); };
    EXPECT_THAT(objections(), testing::Pair("", ""));
    Island& island = *player().getIsland();
    auto finish = [&island] {
        for (const Ref<Building>& building : island.getBuildingArray())
            building->setLevel(building->getMaxLevel());
    };
    // Existing buildings are now at their highest level, but places are still empty. The harbour
    // master has nothing left to do, while the master builder can still be of use.
    finish();
    EXPECT_THAT(objections(), testing::Pair(objection, "")) << "there are free places";
    const auto& sites = Island::getIndexForBuildType();
    for (int site = 0; site < static_cast<int>(sites.size()); ++site) {
        const int type = sites[static_cast<std::size_t>(site)].front();
        // Skips places whose first type is 0, those already built on and that of the stealth yard.
        // As the objection is expected with the stealth yard's place left out, an empty place
        // there must not count as something to build.
        if (type == 0 || type == Building::StealthYard || island.getBuildingByIndexOfChuanwuOrGaizhuang(site))
            continue;
        // The buildings are put into the client's island only, so the server's island differs from
        // here on.
        island.getBuildingArray().push_back(BuildingFactory::instance()->create<Building>(type));
        island.getBuildingArray().back()->setIndex(site);
    }
    // Needed a second time, since the buildings just created have not been raised to their highest
    // level yet.
    finish();
    EXPECT_THAT(objections(), testing::Pair(objection, objection));
}

TEST_F(ShopTest, AnEndedSaleLeavesTheUsualPricesAndOffersLeaveTheirTab)
{
    open(PropScene::Limited);
    ASSERT_FALSE(player().getDiscountPropList().empty());
    ASSERT_THAT(texts(), Contains("Bought: 0 of 1"));
    // setTime() takes the moment of the end in seconds, so 1 lies far in the past and each
    // promotion is over at once. The screen stays open and has to find out by itself within the
    // two seconds that follow.
    for (const Ref<EfficientPromotion>& promotion : EfficientPromotionsHandler::m_promotionArray)
        promotion->setTime(1);
    pass(2);
    EXPECT_TRUE(player().getDiscountPropList().empty());
    EXPECT_THAT(texts(), Not(Contains("Bought: 0 of 1")));
    EXPECT_THAT(texts(), Contains("Bag"));

    tapOn("Market");
    // Marks news of offers on the server although the promotions are over for the client.
    game.server.edit("anna", [](practice::PlayerState& anna) { anna.news.offers = true; });
    hearNews();
    EXPECT_THAT(texts(), Not(Contains(testing::StartsWith("Items: ")))) << "news of offers that are over lead back to the bag";
}

TEST_F(ShopTest, AnEndedSaleTakesNoPricesFromWhoeverLogsInNext)
{
    game.server.addAccount("admiral", "admiral", { "Nelson" }, practice::PlayerState::veteran);
    // Two ways to log in: the same account again, and another account after it. In both cases the
    // old sale must not take the new login's prices with it.
    const std::function<void()> logins[] = { [this] { logInAnew(); }, [this] { logIn("admiral"); } };
    for (const auto& login : logins) {
        for (const Ref<EfficientPromotion>& promotion : EfficientPromotionsHandler::m_promotionArray)
            promotion->setTime(client::currentRectifiedTimeSeconds() + 4); // the game's clock can be late
        login();
        // Moves the clock to the end that was set four seconds ahead, so the sale known from
        // before the login is over while the prices that came with the login are new.
        client::advanceClock(4000);
        EfficientPromotionsHandler::dropEnded(); // as the main screen does until the server has told what is on now
        EXPECT_FALSE(player().getDiscountPropList().empty());
        // Gets the promotions anew, or the second round would have no running sale whose end it
        // could move.
        askWhatIsOn();
        ASSERT_GT(EfficientPromotionsHandler::secondsLeft(EfficientPromotionsHandler::sale), 0);
    }
    logIn("anna");
    EXPECT_FALSE(EfficientPromotionsHandler::find(EfficientPromotionsHandler::limitedOffers)) << "these were the admiral's";
}

TEST_F(ShopTest, TimeIsTakenOffOnlyWhereSomethingIsUnderWay)
{
    make<PropHandler>(overtime)->useProp(1);
    EXPECT_TRUE(waitFor("No building is under construction right now."));
    pass(1);
    tapOn("Confirm");
    make<BuildHandler>(5, tradeHouse)->upgradeBuild();
    ASSERT_TRUE(runUntil([&] { return !player().getIsland()->getBuildingProcessArray().empty(); }));
    Building& building = *player().getIsland()->getBuildingByIndex(tradeHouse);
    const std::string idleCrew = Global::translate("build_deque_prompt_not_full");
    for (auto [minutes, isWaste] : { std::pair(31, false), { 29, true } }) { // each of the two props takes off half an hour
        // Holds the clock still, or the time left could drop below 29m0s before the question is
        // built and its text would no longer match.
        const client::StandingClock clock;
        // With 31 minutes left, the first prop leaves one minute for the second to take off, so
        // nothing is wasted. With 29 minutes, the first one is enough and the second would be used
        // for nothing.
        building.setBuildCompleteTime(client::currentTimeSeconds() + minutes * 60);
        make<PropHandler>(overtime)->useProp(2);
        pass(1);
        EXPECT_EQ(isShown(idleCrew), !isWaste);
        EXPECT_EQ(isShown("Only 29m0s of work is left. Use it anyway?"), isWaste);
        // Cancels the other question after the first round, so that it doesn't cover the next one.
        // The question about waste stays open on purpose and is answered after the loop.
        if (!isWaste)
            tapOn("Cancel"), pass(1);
    }
    // Still two: neither the refused use at the start nor the questions have cost a prop.
    EXPECT_EQ(player().getPropNum(overtime), 2);
    tapOn("Confirm");
    EXPECT_TRUE(runUntil([&] { return player().getPropNum(overtime) == 0; }));
}

TEST_F(ShopTest, WhoWouldWasteAnItemOfTimeIsAskedFirst)
{
    constexpr int researchCentre = 2, researchTime = 2043, hour = 3600; // researchTime and shipTime each take eight hours off an order
    game.server.edit("anna", [](practice::PlayerState& state) {
        for (int item : { researchTime, shipTime })
            state.addProp(item, 2);
    });
    logInAnew();
    make<ProduceHandler>(shipyard)->produce(ProduceHandler::Ships, 10001, 10);
    make<ProduceHandler>(researchCentre)->produce(ProduceHandler::Research, 201, 1);
    // Gives a reference to the first order in the queue, so a test can change its time. The queue
    // must not be empty, which is why isWorking() is waited for before it is used.
    auto orderOf
        = [this](int site) -> Product& { return *as<Produce>(player().getIsland()->getBuildingByIndex(site))->getProduceQueue().front(); };
    auto isWorking = [this](int site) { return !as<Produce>(player().getIsland()->getBuildingByIndex(site))->getProduceQueue().empty(); };
    ASSERT_TRUE(runUntil([&] { return isWorking(shipyard) && isWorking(researchCentre); }));
    for (auto [site, item] : { std::pair(shipyard, shipTime), { researchCentre, researchTime } }) {
        // Both rounds find two items before they answer: cancelling has used none. Only the
        // confirmed use brings the number down to 1.
        for (const char* answer : { "Cancel", "Confirm" }) {
            make<PropHandler>(item)->useProp(1);
            settle();
            EXPECT_THAT(texts(), Contains(testing::MatchesRegex("Only .+ of work is left. Use it anyway\\?")));
            EXPECT_EQ(player().getPropNum(item), 2);
            choose(answer);
        }
        EXPECT_TRUE(runUntil([&] { return player().getPropNum(item) == 1; }));
    }
    make<ProduceHandler>(shipyard)->produce(ProduceHandler::Ships, 10001, 2);
    ASSERT_TRUE(runUntil([&] { return isWorking(shipyard); }));
    // Five of the item's eight hours are needed, which is more than half, so the item is used
    // without a question. In the loop above less was left, and the player was asked.
    orderOf(shipyard).finishTime = client::currentTimeSeconds() + 5 * hour;
    make<PropHandler>(shipTime)->useProp(1);
    EXPECT_TRUE(runUntil([&] { return player().getPropNum(shipTime) == 0; })) << "more than half of it is needed";

    make<ProduceHandler>(researchCentre)->produce(ProduceHandler::Research, 202, 1);
    ASSERT_TRUE(runUntil([&] { return isWorking(researchCentre); }));
    make<PropHandler>(researchTime)->useProp(1);
    settle();
    // The research is finished before the player answers.
    as<Produce>(player().getIsland()->getBuildingByIndex(researchCentre))->getProduceQueue().clear();
    choose("Confirm");
    // The order is looked for again on confirming. Since its queue is empty by then, the player is
    // told that nothing is under way and the last item is kept.
    EXPECT_TRUE(isShown(Global::translate("build_research_prompt_not_full")));
    EXPECT_EQ(player().getPropNum(researchTime), 1);
}

TEST_F(ShopTest, WhatAPropOfTimeFinishesIsTold)
{
    auto prompts = make<PromptHandle>();
    Global::globalListenerList->addListener(prompts.get());
    game.server.edit("anna", [](practice::PlayerState& state) { state.addProp(shipTime, 1); });
    logInAnew();
    make<ProduceHandler>(shipyard)->produce(ProduceHandler::Ships, 10001, 2);
    ASSERT_TRUE(runUntil([&] { return !as<Produce>(player().getIsland()->getBuildingByIndex(shipyard))->getProduceQueue().empty(); }));
    make<PropHandler>(shipTime)->useProp(1);
    const auto* ship = PropFactory::instance()->getSample<Prop>(10001);
    // The text names the ship and the number ordered, so the x2 stems from the order of two above.
    EXPECT_TRUE(waitFor(Global::translate("promptProduceFinish", Global::translate(ship->getName()) + " x2")));
    // The list is global, so a handle left in it could go on hearing events after this test.
    Global::globalListenerList->removeListener(prompts.get());
}

TEST_F(ShopTest, AnOrderOfTheStoreIsCreditedOnce)
{
    std::int64_t gems = player().getGemNum();
    std::int64_t coins = player().getHonourCoinNum();
    hearFromStore(777, "gem.160");
    ASSERT_TRUE(waitFor(Global::translate("cost_success1") + " " + Global::translate("first_gems_wait") + " You have reached VIP 2!"));
    EXPECT_EQ(player().getGemNum(), gems + 160);
    hearFromStore(777, "gem.160");
    // This different order serves as a marker. Once its 30 coins have arrived, the repeated order
    // sent before it has had its turn as well, and unchanged gems show that it was not credited
    // again.
    hearFromStore(778, "coin30");
    ASSERT_TRUE(runUntil([&] { return player().getHonourCoinNum() == coins + 30; }));
    EXPECT_EQ(player().getGemNum(), gems + 160);
    expectSameAfterNewLogin();
}

TEST_F(ShopTest, APurchaseWithoutASerialNumberSaysThatItFailed)
{
    ServerCashier::configer();
    // Nothing is expected to listen at port 1 of the own machine, so the request for a serial
    // number fails.
    Global::theGameCenterAddress = "http://127.0.0.1:1";
    Cashier::instance()->pay(GemProducts::gemPack(0));
    EXPECT_TRUE(waitFor(Global::translate("cost_fail1")));
    // The busy ring has to go too, or it would stay above the screen after the failure.
    EXPECT_TRUE(runUntil([] { return !AnimationLayer::instance()->isVisible(); }));
}

TEST_F(ShopTest, TheFirstPurchaseBringsTheSameGemsAgain)
{
    std::int64_t gems = player().getGemNum();
    hearFromStore(1, "gem.50");
    ASSERT_TRUE(runUntil([&] { return player().getIsFirstRecharge(); }));
    openScreen("RechargeBorder");
    pass(1);
    make<FirstRechargeHandler>()->getTheRewards(0);
    // 50 gems came with the purchase and claiming the reward brings another 50, which makes 100.
    ASSERT_TRUE(runUntil([&] { return player().getGemNum() == gems + 100; }));
    EXPECT_EQ(player().getFirstChargeCount(), 1);
    EXPECT_TRUE(player().getIsFirstRecharge());
    tapOn("Confirm");
    hearFromStore(2, "gem.50");
    EXPECT_TRUE(waitFor(Global::translate("cost_success1"))); // unlike the first purchase's text, this one speaks of no more gems to claim
}

TEST_F(ShopTest, HonourCoinsBecomeGems)
{
    std::int64_t coins = player().getHonourCoinNum();
    // Opened before the coins arrive, so the text below also shows that an open window follows the
    // new number.
    exchangeGemBorder::open();
    hearFromStore(5, "coin30");
    ASSERT_TRUE(runUntil([&] { return player().getHonourCoinNum() == coins + 30; }));
    EXPECT_THAT(texts(), Contains(testing::HasSubstr("You have " + std::to_string(coins + 30) + " doubloons.")));
    std::int64_t gems = player().getGemNum();
    // 12 of the 30 new coins are exchanged: 18 of them remain, and at ten gems a coin 120 gems
    // come in.
    make<HonourHandler>()->exchangeGem(12);
    ASSERT_TRUE(runUntil([&] { return player().getHonourCoinNum() == coins + 18; }));
    EXPECT_EQ(player().getGemNum(), gems + 120);
}

TEST_F(ShopTest, APackageOfTheDayIsBoughtOnceAndThoseOfHigherLevelsNotAtAll)
{
    // Fetches the list afresh on each call. After the new login below, the package is read from
    // the list again and not from lunch, which was taken before it.
    auto daily = [] { return VIPDailyAndWeeklyPackageDataManager::instance().getVIPDailyShowArray(); };
    openScreen("VipPackages");
    pass(1);
    std::int64_t gems = player().getGemNum();
    Ref<VIPPackageInfo> lunch = daily().front();
    make<VipPackageHandler>()->buy(*lunch);
    ASSERT_TRUE(runUntil([&] { return lunch->getCurrentCount() == 1 && player().getGemNum() < gems; }));
    EXPECT_EQ(player().getGemNum(), gems - lunch->getNowPrice());
    // The last of the weekly packages is meant for a higher level than the player has, so the
    // order is refused.
    make<VipPackageHandler>()->buy(*VIPDailyAndWeeklyPackageDataManager::instance().getVIPWeeklyPackageArray().back());
    EXPECT_TRUE(waitFor("That's no longer on sale."));

    make<VipPackageHandler>()->buyRestricted(1);
    // Only the prices of lunch and of the restricted offer are missing from the gems, which also
    // shows that the refused package has cost nothing.
    ASSERT_TRUE(runUntil(
        [&] { return player().getGemNum() == gems - lunch->getNowPrice() - player().getVipRestrictedToBuy().front()->getNewPrice(); }));
    expectSameAfterNewLogin();
    EXPECT_TRUE(player().getVipRestrictedToBuy().front()->getIsBuy());
    EXPECT_EQ(daily().front()->getCurrentCount(), 1);
}

TEST_F(ShopTest, ASecondTapOnTheFreePackageOpensNothing)
{
    constexpr engine::Point reward { 267, 662 };
    game.server.edit(
        "anna", [](practice::PlayerState& state) { state.resources[practice::PlayerState::GemsBought] = Player::getVipCost(9); });
    logInAnew();
    player().setFirstChargeCount(0xF);
    ServerCashier::configer();
    openScreen("RechargeBorder");
    settle();
    tap(reward);
    // Waits until the package is claimed; a second tap before that would not test what happens to
    // a button without a package.
    ASSERT_TRUE(runUntil([] { return !VIPDailyAndWeeklyPackageDataManager::instance().getVIPPackageCanGet(); }));
    // Counted after the first tap has done its work, so anything that tap has opened is included
    // and only the second one can raise the number.
    const std::size_t screens = scene->getChildren().size();
    tap(reward);
    EXPECT_EQ(scene->getChildren().size(), screens);
}

TEST_F(ShopTest, OffersOfANewVipLevelAreNewsUntilThePlayerLooks)
{
    // The mark is read after a new login, so it has to survive outside the screen that was looked
    // at.
    auto isMarkedAfterNewLogin = [this] {
        logInAnew();
        return VIPDailyAndWeeklyPackageDataManager::instance().getIsHaveCanBuy();
    };
    auto look = [this](const char* screen) {
        openScreen(screen);
        pass(1);
        pressBack();
    };
    look("VipPackages");
    EXPECT_FALSE(isMarkedAfterNewLogin());
    const int level = player().getUser_state();
    hearFromStore(79, "gem.960");
    ASSERT_TRUE(runUntil([&] { return player().getUser_state() > level; }));
    hearNews(); // waits for the gift pack's notice: above the next screen, it would take the back key
    // Looking at the gem store doesn't count as having seen the packages, so the mark stays until
    // the packages' own screen is opened.
    look("RechargeBorder");
    EXPECT_TRUE(isMarkedAfterNewLogin());
    look("VipPackages");
    EXPECT_FALSE(isMarkedAfterNewLogin());
}

TEST_F(ShopTest, AfterANewLoginTapsStillReachTheScreenOnTop)
{
    ServerCashier::configer();
    openScreen("RechargeBorder");
    pass(1);
    openScreen("VipPackages");
    pass(1);
    // Both screens are open during this login. Afterwards the tap has to reach the package's
    // button and not the store's buttons below, and the question about gems proves it.
    logInAnew();
    pass(2);
    tap({ 480, 600 }); // the button of a package; buttons of the store lie below it
    pass(0.5f);
    EXPECT_THAT(texts(), Contains(testing::HasSubstr("gems on this")));
}

TEST_F(ShopTest, AGiftPackComesWithItsGemsOnce)
{
    int sid = CheapGiftPacks_Manager::instance().getGiftPacksSid();
    ASSERT_GT(sid, 0);
    ServerCashier::configer();
    scene->addChild(CheapGiftPacks::create());
    EXPECT_THAT(texts(), Contains("x960"));
    std::int64_t gems = player().getGemNum();
    int books = player().getPropNum(ItemSid::skillBook);
    // Sets the end a day before the server's clock, so the offer is over on the server while the
    // client has it on screen.
    game.server.edit(
        "anna", [](practice::PlayerState& state) { state.part<practice::ShopState>().giftPackEndsAt = state.clock - secondsADay; });
    hearFromStore(77, "gem.960"); // the player had paid this before the offer ended
    ASSERT_TRUE(waitFor("Your rewards"));
    ASSERT_TRUE(runUntil([&] { return player().getGemNum() == gems + 960 && player().getPropNum(ItemSid::skillBook) == books + 10; }));
    // A new order for the same gems after the pack was delivered: it brings 960 gems more, but the
    // books stay at ten more than before.
    hearFromStore(78, "gem.960");
    ASSERT_TRUE(runUntil([&] { return player().getGemNum() == gems + 2 * 960; }));
    logInAnew();
    EXPECT_EQ(player().getPropNum(ItemSid::skillBook), books + 10);
    EXPECT_FALSE(CheapGiftPacks_Manager::instance().getNottobuy());
}

TEST_F(ShopTest, ASoldGiftPackIsOfferedNoMoreThoughTheLineWasCutDuringItsDelivery)
{
    ServerCashier::configer();
    CheapGiftPacks::create()->show();
    // The payment reaches the server but its answer is lost, so the client has to learn in another
    // way that the pack is sold and take its window away.
    loseTheAnswer([this] { hearFromStore(77, "gem.960"); }, ServerPort::payment);
    pass(1);
    EXPECT_FALSE(isShown("The Grand Hamper"));
}

TEST_F(ShopTest, TheGemStoreTellsOfTheGiftPackThatComesWithAGemPack)
{
    openScreen("RechargeBorder");
    hearFromStore(77, "gem.960");
    EXPECT_TRUE(waitFor("The Grand Hamper came with your gems. Look into your bag!"));
}

TEST_F(ShopTest, TheQuartermasterSellsEachGoodOnceForGemsOrHonour)
{
    auto system = []() -> const QuartermasterSystem& { return QuartermasterSystem::instance(); };
    QuartermasterScene::create()->slideIn();
    pass(1);
    ASSERT_TRUE(runUntil([] { return !AnimationLayer::instance()->isVisible(); })); // the screen asks for the newest goods as it opens
    std::int64_t gems = player().getGemNum();
    Ref<ShopGood> good = system().getQuartermaster().goods.back(); // the last good, since tapOn finds its button
    int owned = player().getPropNum(good->propSid);
    tapOn("Buy");
    pass(0.5f);
    const std::string name = RewardLook::ofSid(good->propSid).name + " x" + std::to_string(good->propNum);
    // Once in the row of the good and once in the question.
    EXPECT_EQ(std::ranges::count(texts(), name), 2) << "the question names what the row does";
    tapOn("Confirm");
    ASSERT_TRUE(waitFor("Bought"));
    EXPECT_TRUE(runUntil([&] { return player().getGemNum() == gems - good->propPrice; }));
    EXPECT_EQ(player().getPropNum(good->propSid), owned + good->propNum);

    std::int64_t coins = player().getHonourCoinNum();
    Ref<ShopGood> reward = system().getHonour().goods.front();
    client::IoBuffer offers; // two offers of the same prop, the second one of twice as many for twice the price
    offers.writeBoolean(true);
    offers.writeInt(3600);
    offers.writeByte(2);
    offers.writeByte(2);
    // Each offer is written as prop, number, price and a flag that says it is not bought yet. The
    // second round doubles number and price but keeps the prop.
    for (int times : { 1, 2 }) {
        for (int number : { reward->propSid, times * reward->propNum, times * reward->propPrice })
            offers.writeInt(number);
        offers.writeBoolean(false);
    }
    QuartermasterSystem::instance().bytesReadHonourData(&offers);
    // The good comes from the list before it was replaced, so the order has to find its match in
    // the new list by what it sells.
    make<QuartermasterHandler>()->buyHonourShopProp(*reward);
    ASSERT_TRUE(runUntil([&] { return player().getHonourCoinNum() == coins - reward->propPrice; }));
    EXPECT_TRUE(system().getHonour().goods.front()->buyState);
    // Both offers have the same prop, so marking by prop alone would wrongly show this one as
    // bought too.
    EXPECT_FALSE(system().getHonour().goods.back()->buyState);
    logInAnew();
    EXPECT_TRUE(system().getQuartermaster().goods.back()->buyState);
    EXPECT_TRUE(system().getHonour().goods.front()->buyState);
    EXPECT_EQ(system().getHonourOverplusBuyTimes(), 1);
}

TEST_F(ShopTest, NothingDrawsTheEyeToPackagesOfLowerLevels)
{
    auto& packages = VIPDailyAndWeeklyPackageDataManager::instance();
    player().setMaxGemNum(Player::getVipCost(9));
    // Only packages listed for the player's level are marked as used up. The rest can still count
    // as buyable by number, so a false answer below shows that they are left out.
    for (const Ref<VIPPackageInfo>& package : packages.getVIPDailyShowArray())
        if (package->isListedFor(player().getUser_state()))
            package->setCurrentCount(package->getMaxCount());
    EXPECT_FALSE(packages.getIsHaveVIPDailyPackageCanBuy());
}

TEST_F(ShopTest, WhoBecomesAVipSeesWhatOnlyThoseCanBuy)
{
    // Without gems bought the player is no VIP, which the first check relies on; the order of 160
    // gems then changes it while the game is running.
    game.server.edit("anna", [](practice::PlayerState& state) { state.resources[practice::PlayerState::GemsBought] = 0; });
    logInAnew();
    auto& packages = VIPDailyAndWeeklyPackageDataManager::instance();
    ASSERT_FALSE(packages.getVipSpecialDailyCanBuy());
    hearFromStore(79, "gem.160");
    EXPECT_TRUE(runUntil([&] { return packages.getVipSpecialDailyCanBuy(); }));
}

TEST_F(ShopTest, AQuestionAboutGoodsThatAreGoneBuysNothing)
{
    QuartermasterScene::create()->slideIn();
    pass(1);
    ASSERT_TRUE(runUntil([] { return !AnimationLayer::instance()->isVisible(); }));
    tapOn("Buy");
    pass(0.5f);
    // Replaces the goods with a list that has none while the question is still open, so confirming
    // finds nothing to buy.
    client::IoBuffer others;
    others.writeBoolean(true);
    others.writeInt(3600);
    others.writeByte(0);
    QuartermasterSystem::instance().bytesReadQuartermasterData(&others);
    tapOn("Confirm");
    EXPECT_TRUE(waitFor("This offer is over."));
}

TEST_F(ShopTest, TheQuartermastersButtonShinesForNewGoodsOnly)
{
    auto system = []() -> QuartermasterSystem& { return QuartermasterSystem::instance(); };
    EXPECT_FALSE(system().hasSeenGoods());
    // Creating the screen is enough to count the goods as seen, even before it slides in. The new
    // login after it must not forget that.
    auto screen = QuartermasterScene::create();
    EXPECT_TRUE(system().hasSeenGoods());
    logInAnew();
    EXPECT_TRUE(system().hasSeenGoods());
    client::IoBuffer next;
    next.writeBoolean(true);
    // This list has no goods but brings another time left, 57600 instead of the old one, and is
    // taken as a new offer that nobody has seen.
    next.writeInt(16 * 3600);
    next.writeByte(0);
    system().bytesReadQuartermasterData(&next);
    EXPECT_FALSE(system().hasSeenGoods());
}
