/*
 * Plays the main screen against a practice server: tests change the player, the server's record of
 * him or the clock, fire an event or press a button, and then read texts, nodes and positions off
 * the screen. MainSceneTest logs in as it is built, so a test's body starts on the main screen,
 * while FirstLoginTest leaves the login to the test, which can prepare the server first. A new
 * login brings the client what edit() has changed on the server. What has to happen around a
 * broken connection is handed to logInAnew() as a function.
 */
#include "scene/main/MainScene.h"
#include "classLoad/ClassLoader.h"
#include "client/ClientHelpers.h"
#include "client/StandingClock.h"
#include "common/ClientPort.h"
#include "common/ServerPort.h"
#include "decor/ScrollView.h"
#include "dialogs/AnimationLayer.h"
#include "dialogs/OnTop.h"
#include "engine/draw/ProgressBar.h"
#include "engine/draw/Sprite.h"
#include "engine/text/Label.h"
#include "engine/widget/Menu.h"
#include "game/activity/EfficientPromotionsHandler.h"
#include "game/alliance/Alliance.h"
#include "game/alliancewar/NewAllianceWarHandle.h"
#include "game/boss/PersonalBossDataManager.h"
#include "game/building/BuildHandler.h"
#include "game/chat/MessageHandler.h"
#include "game/chat/MessagePort.h"
#include "game/core/Global.h"
#include "game/core/Openable.h"
#include "game/core/Tell.h"
#include "game/guide/GuideDisplay.h"
#include "game/guide/GuideManager.h"
#include "game/guide/GuideTarget.h"
#include "game/mail/EmailPort.h"
#include "game/mail/NewsHandler.h"
#include "game/main/MainRequests.h"
#include "game/main/OnlineRewardHandler.h"
#include "game/main/PlayerHandler.h"
#include "game/reward/DailyRewardHandler.h"
#include "game/shop/CheapGiftPacks_Manager.h"
#include "game/shop/IslandMoveHandle.h"
#include "game/shop/ServerCashier.h"
#include "game/shop/VIPDailyAndWeeklyPackageDataManager.h"
#include "game/shop/VipPackageHandler.h"
#include "game/social/TittleHandler.h"
#include "game/spy/spyInvestigationData.h"
#include "game/spy/spySystem.h"
#include "kit/str_kit.h"
#include "sample/building/Building.h"
#include "sample/building/Produce.h"
#include "sample/island/Island.h"
#include "sample/island/StayEvent.h"
#include "sample/role/FriendEvent.h"
#include "sample/role/LimitAward.h"
#include "sample/role/Player.h"
#include "sample/skill/Skill.h"
#include "scene/building/LabSkillScene.h"
#include "scene/main/FleetShortcuts.h"
#include "scene/main/FriendEventNode.h"
#include "scene/main/GiftNodes.h"
#include "scene/main/GuideAwardTip.h"
#include "scene/main/IslandShortcuts.h"
#include "scene/main/Marquee.h"
#include "scene/main/OfferNodes.h"
#include "scene/main/ShortcutList.h"
#include "scene/main/SpyNodes.h"
#include "scene/shop/CheapGiftPacks.h"
#include "scene/social/PlayerMessageInfoScene.h"
#include "server/PlayerState.h"
#include "server/mail/MailboxState.h"
#include "stage/Block.h"
#include "stage/CutLine.h"
#include "stage/MainScreenStage.h"
#include "support/MyNumberLabel.h"

using engine::make;
using engine::Ref;
using testing::AllOf;
using testing::Contains;
using testing::Not;

namespace {

constexpr int headPanel = 1; // node of mainUI.ccbi

class FirstLoginTest : public MainScreenStage { };

// The login is done in the constructor, before a test's body runs, so the helpers below can count
// on a running main screen. They look things up at each call and keep nothing, because a new login
// replaces the player.
class MainSceneTest : public MainScreenStage {
protected:
    MainSceneTest() { logIn(); }

    // Takes the first child of the running scene for the main screen without a check, so it must
    // not be called while another scene runs.
    MainScene& main() const { return *engine::as<MainScene>(director.getRunningScene()->getChildren().front()); }
    Player& player() const { return *Global::player; }
    // The child at z-order 5 holds the buttons and texts that the tests look for. Of the two
    // stars, one is for the iterator and one for the Ref, and such a child has to exist.
    engine::Node& display() const { return **std::ranges::find(main().getChildren(), 5, &engine::Node::getZOrder); }
    // Searches depth first and returns the first match, or null if there is none. A child is
    // tested before its own children, and the parent itself is not tested, so find<Label>(label)
    // doesn't return the label passed in.
    template <class Kind> static Kind* find(const engine::Node& parent)
    {
        for (const Ref<engine::Node>& child : parent.getChildren()) {
            if (auto* found = engine::as<Kind>(child))
                return found;
            if (auto* found = find<Kind>(*child))
                return found;
        }
        return nullptr;
    }
    // Pushes one message for each text, in the order of the list, without waiting for a request of
    // the client.
    void tellNews(std::initializer_list<std::string> texts)
    {
        for (const std::string& text : texts)
            game.server.push("anna", ClientPort::news, Block().b(56).t(text).buffer);
    }
    // The button's x coordinate; -1 if it isn't shown
    template <class Button> float placeOf() const
    {
        // A button under a hidden parent counts as not shown, too. The coordinate is relative to
        // the button's parent, so two results can be compared only if the buttons share a parent.
        auto* button = find<Button>(display());
        return button && button->isVisibleWithAncestors() ? button->getPositionX() : -1;
    }
};

// How many texts and buttons can be seen in a part of the screen
int countCovered(const engine::Node& parent, const engine::Rect& place)
{
    // The place has to be given in world coordinates, since the boxes of the children are
    // converted to these before they are compared.
    int count = 0;
    for (const Ref<engine::Node>& child : parent.getChildren()) {
        // A hidden node hides what is below it, so its whole branch is left out.
        if (!child->isVisible())
            continue;
        bool isOfUse = engine::as<engine::Label>(child) || engine::as<engine::MenuItem>(child);
        engine::Rect box = child->getNodeToWorldTransform().apply(engine::Rect { {}, child->getContentSize() });
        count += isOfUse && box.intersects(place);
        // A label inside a button is counted besides the button, so the sum may be higher than
        // what a player would count. Zero still means that nothing is covered.
        count += countCovered(*child, place);
    }
    return count;
}

// The seconds serve as time and as id, so voyages in one list differ in their ids as long as they
// differ in their times.
Ref<AttackEvent> voyage(PlayerEvent::Type type, int source, const char* target, int seconds)
{
    auto event = make<AttackEvent>();
    event->setType(type);
    event->setId(seconds);
    event->setSourceIndex(source);
    event->setTargetName(target);
    event->setEventTime(seconds);
    event->setTotalTime(1000);
    return event;
}

struct Wheel : engine::Object, Openable {
    void open(engine::Object*) override { ++opened; }
    // The count belongs to the class, since the test has no object of it in hand that it could
    // ask.
    static inline int opened = 0;
};

} // namespace

TEST_F(MainSceneTest, OpensAScreenThatHasRegisteredItsName)
{
    constexpr int luckyWheel = 2958;
    constexpr const char* name = "DailyLuckLottoROA";
    static const Ref<Clazz> built = ClassLoader::findClass(name);
    const Delegating<Wheel> standIn(name);
    fire(luckyWheel);
    EXPECT_EQ(Wheel::opened, 1);
    if (built)
        ClassLoader::RegistClass(name, [] { return built->newInstance(); });
}

TEST_F(FirstLoginTest, AsksWhoeverHasToProveWithHisLoginThatHeIsNoProgram)
{
    // Has to come before the login, which is where the server asks for the proof.
    game.server.suspect("anna");
    logIn();
    EXPECT_TRUE(waitFor("Right answers: 0 of 2"));
}

TEST_F(MainSceneTest, IsMadeAnewAfterTheTutorialOnlyOnceThePlayerHasReadWhatLiesOverIt)
{
    const engine::Scene* before = director.getRunningScene();
    GuideAwardTip::create()->show();
    pass(2);
    tapOn("Confirm");
    pass(1);
    // A second dialog opens after the tip has been confirmed and stays unanswered for five
    // seconds. The scene must still be the old one then, and may change only after the second
    // "Confirm".
    showDialog("unanswered");
    pass(5);
    ASSERT_EQ(director.getRunningScene(), before);
    tapOn("Confirm");
    EXPECT_TRUE(runUntil([&] { return director.getRunningScene() != before; }));
}

TEST_F(MainSceneTest, ACardThatWasAskedForOnAPageOpensNothingOnceThatIsLeft)
{
    main().onResolveCCBCCMenuItemSelector("openPlayerInfo")(nullptr);
    pass(1);
    // With the reply delayed, the page is left while the card is still on its way.
    game.server.misbehave(practice::Fault::DelayReply);
    PlayerMessageInfoScene::ask("Anna");
    pressBack();
    EXPECT_FALSE(find<PlayerMessageInfoScene>(*director.getRunningScene()));
}

TEST_F(MainSceneTest, TheFormForThePortsNewPlaceLiesAboveTheItemsThatAskForIt)
{
    openScreen("PropScene");
    settle();
    fire(IslandMoveByLocationHandle::eventChoose);
    settle();
    // Nothing has been entered yet, so the form answers with a request for the numbers.
    choose("Set sail");
    EXPECT_TRUE(isShown("Please enter both numbers."));
    choose("Confirm");
    // A single press has to close both the form and the items below it.
    pressBack();
    EXPECT_THAT(texts(), Not(Contains("Market"))) << "the items close with the form";
}

TEST_F(MainSceneTest, ShowsWhatThePlayerHasAlsoAfterANewLogin)
{
    EXPECT_THAT(texts(), AllOf(Contains("Anna"), Contains("1K"), Contains("Port")));
    // The name is changed in the client alone. If "Anna" is back after the login, the screen shows
    // the player that the server has sent, and not the one from before.
    player().setName("Nobody");
    logInAnew();
    pass(0.1f);
    EXPECT_THAT(texts(), AllOf(Contains("Anna"), Not(Contains("Nobody"))));
    EXPECT_TRUE(Global::hasCreatedMainScene);
}

TEST_F(MainSceneTest, NewsOfTheServerRunOneAfterTheOtherAlsoOverAPage)
{
    const std::string storm = "A storm is coming.", calm = "It has passed.";
    tellNews({ storm, calm, calm });
    // Looks the strip up in the running scene at each call, and not below the display, since it
    // has to be found over a page as well.
    auto strip = [this] { return find<Marquee>(*director.getRunningScene())->getChildren().front(); };
    // The strip unfolds, so the test waits for its full height. Measured earlier, its box would be
    // too low to prove that it covers no text or button.
    ASSERT_TRUE(runUntil([&] { return isShown(storm) && strip()->getScaleY() == 1; }));
    EXPECT_EQ(countCovered(display(), strip()->getBoundingBox()), 0);
    const float lowest = strip()->getPositionY();
    // While a tutorial is attached, the strip has to stay where it is. Once the tutorial is gone
    // and a page is open, it must have moved up.
    auto tutorial = GuideDisplay::create({});
    tutorial->attach();
    pass(0.6f);
    EXPECT_EQ(strip()->getPositionY(), lowest) << "it waits, and covers nothing";
    tutorial->removeFromParent();
    main().onResolveCCBCCMenuItemSelector("clickButton1")(nullptr); // opens the campaign's chart
    pass(1);
    EXPECT_TRUE(isShown(storm));
    EXPECT_FALSE(isShown(calm));
    EXPECT_GT(strip()->getPositionY(), lowest);
    // Twelve seconds are enough for the first text to leave and the second to appear, and twelve
    // more for the second to leave. If the repeated text ran again, it would still be seen at the
    // end.
    pass(12);
    EXPECT_FALSE(isShown(storm));
    EXPECT_TRUE(isShown(calm));
    pass(12);
    EXPECT_FALSE(isShown(calm)) << "it was told twice, and runs once";
}

TEST_F(MainSceneTest, ATutorialPointsToAButtonThatHasJumped)
{
    constexpr engine::Point before { 320, 500 }, after { 320, 300 };
    int taps = 0;
    engine::Ref<engine::MenuItem> button = makeButton(before, taps);
    auto menu = engine::Menu::createWithItem(button);
    // With the menu at the origin, the button's position is also the place on the screen that
    // tap() takes.
    menu->setPosition(0, 0);
    director.getRunningScene()->addChild(menu, 1);
    // The step refers to the button by this name with a "#" before it, so the name has to be given
    // before the step is shown.
    GuideTarget::name("jumper", *button);
    auto step = make<GuideStep>();
    step->setTarget("#jumper");
    auto tutorial = GuideDisplay::create({});
    tutorial->attach();
    tutorial->show(*step);
    pass(1);
    ASSERT_TRUE(tutorial->getStep());
    // The button moves down by 200 while the step is already on show. The tap at the new place
    // gets through only if the tutorial has followed it, and the counter must then be 1.
    button->setPosition(after);
    pass(1);
    tap(after);
    EXPECT_EQ(taps, 1);
    tutorial->removeFromParent();
}

TEST_F(MainSceneTest, NewsOfTheServerOutliveBattlesAndNewLogins)
{
    const std::string storm = "A storm is coming.", calm = "It has passed.";
    tellNews({ storm, calm });
    ASSERT_TRUE(waitFor(storm));
    // The flag hides the text during a battle without dropping it: the same text is back a second
    // after the flag is cleared.
    Global::isFighting = true;
    pass(1);
    EXPECT_FALSE(isShown(storm));
    Global::isFighting = false;
    pass(1);
    EXPECT_TRUE(isShown(storm));
    // The second text is still waiting its turn at this point, so the queue has to survive the
    // login for it to appear.
    logInAnew();
    pass(13);
    EXPECT_TRUE(isShown(calm));
}

// The main screen's chat line is the latest one even after a new login, when all lines come at once.
TEST_F(MainSceneTest, ItsChatLineIsTheLatestOfWorldAndAlliance)
{
    constexpr int world = 1, alliance = 2;
    auto said = [](int channel, int seconds, const char* text) {
        Ref<Message> message = Message::createSystemLine(text);
        message->type = channel;
        message->source = "Ada";
        // Added to the time that the new line already has, so that of two lines the one with more
        // seconds is the later one.
        message->time += seconds;
        return message;
    };
    // The alliance's line at 20 is later than the world's at 10, so "Aye" is shown. Once the
    // alliance's lines are cleared, "Fog!" is the latest that is left, until "Land!" at 30 follows
    // it.
    MessagePort::addLatest({ said(world, 10, "Fog!"), said(alliance, 20, "Aye") });
    EXPECT_TRUE(isShown("Aye"));
    MessagePort::clearAlliance();
    fire(Alliance::eventLeft);
    EXPECT_TRUE(isShown("Fog!"));
    MessagePort::addLatest({ said(world, 30, "Land!") });
    EXPECT_TRUE(isShown("Land!"));
}

TEST_F(MainSceneTest, ARowOfServicesOpensTheirPage)
{
    find<ServiceShortcutNode>(display())->link();
    pass(1);
    EXPECT_THAT(texts(), Contains(testing::HasSubstr("Your warehouses keep")));
}

TEST_F(MainSceneTest, TheRowOfSupportCountsAllThatItsPageLists)
{
    static constexpr int harbourMaster = 501, masterBuilder = 2021;
    game.server.edit("anna", [](practice::PlayerState& anna) {
        // An hour ahead, so that both services are still running when the row is read. Two of six
        // then give "2/6".
        const int end = client::currentTimeSeconds() + 3600;
        anna.services = { { harbourMaster, end }, { masterBuilder, end } };
    });
    logInAnew();
    pass(0.2f);
    const ShortcutNode* row = find<ShortcutList>(display())->getNodeByName("fightService");
    EXPECT_EQ(row->getRoot()->getChildByTag<engine::Label>(ShortcutNode::textTag)->getString(), "2/6");
}

TEST_F(MainSceneTest, WhereTheQueueIsFullTheVipLevelsTellWhatMakesItLonger)
{
    ServerCashier::configer();
    // The popup about the full queue has a button with the text "VIP levels", so that text must be
    // gone once the button has led on.
    fire(BuildHandler::eventQueueFull);
    choose("VIP levels");
    // the VIP levels are open, and their button leads to the store
    EXPECT_THAT(texts(), AllOf(Contains("Buy gems"), Not(Contains("VIP levels"))));
}

TEST_F(MainSceneTest, TheNoticeOfDeliveredEnergyOnlyHasToBeRead)
{
    MainScene::onlineRewardsTips();
    pass(1);
    EXPECT_TRUE(isShown(Global::translate("energy_delivery")));
    EXPECT_TRUE(hasButton("Confirm"));
    EXPECT_FALSE(hasButton("Cancel"));
}

// The connection is cut while a building finishes.
TEST_F(MainSceneTest, HearsAfterACutWhatHasFinishedMeanwhile)
{
    // Reads the busy and the present crews, such as "1/2", from the row. It is looked up anew at
    // each call, as the test logs in between two of them.
    auto jobs
        = [&] { return find<BuildShortcutNode>(display())->getRoot()->getChildByTag<engine::Label>(ShortcutNode::textTag)->getString(); };
    static constexpr int store = 3;
    game.server.edit("anna", [](practice::PlayerState& anna) {
        anna.buildings[store].seconds = 60;
        // The building has four seconds left when the client first hears of it, so it counts as
        // busy at "1/2" and finishes within the five seconds for which the server is stopped
        // below.
        anna.buildings[store].endsAt = client::currentTimeSeconds() + 4;
    });
    logInAnew();
    pass(0.2f);
    EXPECT_EQ(jobs(), "1/2");
    const int level = player().getIsland()->getBuildingByIndex(store)->getLevel();
    const int prosperity = player().getBoomValue();

    logInAnew([&] {
        // No notice of the finish can arrive while the server is stopped. The client learns of the
        // new level, the prosperity and the free crew from the login that follows.
        game.server.stop();
        pass(5);
        game.server.start();
    });
    pass(0.2f);
    EXPECT_EQ(jobs(), "0/2");
    EXPECT_EQ(player().getIsland()->getBuildingByIndex(store)->getLevel(), level + 1);
    EXPECT_GT(player().getBoomValue(), prosperity);
    // The values above are the player's own. These two lines check that the screen shows the same
    // numbers, so it has to be redrawn after the login too.
    EXPECT_THAT(texts(), Contains(std::to_string(player().getBoomValue()) + "/" + std::to_string(player().getBoomLimitValue())));
    EXPECT_THAT(texts(), Contains(str_kit::getNumString(player().getFightScore())));
}

// While the connection is cut, it keeps a single request. The game has questions of its own, and then the player gives an order.
TEST_F(MainSceneTest, CarriesOutAfterACutWhatThePlayerHasOrderedMeanwhile)
{
    logInAnew([&] {
        cutLine();
        // The calls from here to addExp() come before the chat line on purpose: by the time the
        // order is given, the game has already had reasons to use the single place for a request.
        player().setPlayerActivationTime(client::currentTimeSeconds());
        DailyRewardHandler::renewTasks();
        TittleHandler::someTittleTimeOut();
        make<NewsHandler>()->ask();
        make<EfficientPromotionsHandler>()->getEfficientPromotionsFromServer();
        make<NewAllianceWarHandle>()->flushAllianceData();
        LabSkillScene::create();
        spySystem& spies = spySystem::instance();
        spies.setWork(*spies.getTheSpyArray().front(), spyInfo::SPY_STATE_ARRIVING, 1);
        // The spy's arrival is set to a time long past, so this call finds it due.
        spies.live(client::currentRectifiedTimeSeconds() + 1);
        // Adds the full amount that the level requires, so that the player rises a level while the
        // line is cut.
        player().addExp(static_cast<int>(player().getExpRequire()));
        make<MessageHandler>()->sendMessage(MessageKind::World, "Ahoy!");
    });
    EXPECT_TRUE(runUntil([this] { return countEvents(MessageHandler::eventSaid) == 1; }));
}

TEST_F(MainSceneTest, RingsTheButtonOfNewActivitiesFromTheLoginOn)
{
    const auto& parts = find<EfficientNode>(display())->getRoot()->getChildren();
    // find() looks below a part and not at the part itself, so this is the first child with a
    // label inside. The sprite just before it in the list is drawn right below it.
    const auto name = std::ranges::find_if(parts, [](const auto& part) { return find<engine::Label>(*part) != nullptr; });
    const auto* ring = engine::as<engine::Sprite>(*std::prev(name));
    EXPECT_TRUE(ring && ring->isVisible()) << "right below the button's name";
}

// A new login replaces the player, as a new day does.
TEST_F(MainSceneTest, AsksWhatIsOnWheneverThePlayerIsReplaced)
{
    constexpr int spending = 14; // a promotion that ends with each day
    // The list is static and still holds what the first login has brought. Emptied, it can be
    // filled again only by a new question to the server.
    EfficientPromotionsHandler::m_promotionArray.clear();
    logInAnew();
    EXPECT_TRUE(runUntil([] { return EfficientPromotionsHandler::find(spending); }));
}

// On a weak line, the game logs in again, the answer gets lost, and so does the next one.
TEST_F(MainSceneTest, TakesTouchesAfterNewLoginsHaveTimedOutUnderAnOpenScreen)
{
    constexpr int longerThanAnyRequest = 11'000;
    constexpr int tasks = 1075;
    fire(tasks);
    pass(0.5f);
    int taps = 0;
    // At z-order 1000 the button lies above the open screen, so a tap that doesn't reach it has
    // been swallowed by something that still blocks touches.
    director.getRunningScene()->addChild(engine::Menu::createWithItem(makeButton({ 320, 480 }, taps)), 1000);
    auto* ring = AnimationLayer::instance();
    // The login and the load that follows it are tried in turn, and the login once more after a
    // load has failed. The rounds share one game, so a block left behind by one would show in the
    // next.
    for (int port : { ServerPort::login, ServerPort::load, ServerPort::login }) {
        SCOPED_TRACE(port);
        logInAnew([&] {
            game.server.misbehave(practice::Fault::LoseReply, 2, port);
            game.server.dropConnections();
            // The server has two faults to spend. When the first reply is lost, one is left, and
            // the clock jumps 11 seconds so that the request times out. The next attempt spends
            // the other in the same way, and the third is answered.
            for (std::size_t left : { 1, 0 }) {
                ASSERT_TRUE(runUntil([&] { return game.server.countFaultsLeft() == left; }));
                client::advanceClock(longerThanAnyRequest);
                pass(0.1f);
            }
        });
        ASSERT_TRUE(runUntil([&] { return !ring->isVisible(); }));
        const int former = taps;
        tap({ 320, 480 });
        // Exactly one more: a missing tap means that touches are still blocked.
        EXPECT_EQ(taps, former + 1);
    }
}

// The game reports the player's luck after each promotion. If the server refused the report, the player would be told.
TEST_F(MainSceneTest, AFailedPromotionOfTheLeaderBringsLuckThatStays)
{
    // A promotion that succeeds leaves the luck at zero, so it is repeated until one fails. At
    // three failures in four attempts, this takes one or two rounds as a rule. Each round first
    // sets the level and the gems back, so that a success doesn't change the odds or use up the
    // gems.
    while (player().getLuckyRate() == 0) {
        game.server.edit("anna", [](practice::PlayerState& anna) {
            constexpr int hardest = 19; // the commander's promotion from this level fails three times out of four
            anna.commanderLevel = hardest;
            anna.level = hardest + 1;
            anna.resources[practice::PlayerState::Gems] = 10000;
        });
        make<PlayerHandler>()->buyAndPromoteLeader();
        pass(0.1f);
        // The waiting layer disappears once the answer is there, and the luck must not be read
        // before.
        ASSERT_TRUE(runUntil([] { return !AnimationLayer::instance()->isVisible(); }));
    }
    EXPECT_EQ(player().getLuckyRate(), 100);
    EXPECT_FALSE(isModalOpen());
    // The login replaces the player with the server's record, so the luck is still 100 only if the
    // report was accepted.
    logInAnew();
    EXPECT_EQ(player().getLuckyRate(), 100);
}

TEST_F(MainSceneTest, SellsABuildingCrewOnceAndAtThePriceShown)
{
    fire(BuildingQueueShortNode::eventOpen);
    ASSERT_TRUE(waitForButton("OK"));
    logInAnew(); // may bring another number of crews, and so another price
    pass(0.5f);
    // The login has to close the open offer, or the player could accept a price that no longer
    // holds.
    ASSERT_FALSE(hasButton("OK"));

    // Read after the login, since the sum is compared with the gems of the player who buys.
    int gems = static_cast<int>(player().getGemNum());
    player().setIsNeedProcess(true); // the offer of another crew pulses, as after a new VIP level
    fire(BuildingQueueShortNode::eventOpen);
    pass(0.5f);
    ASSERT_THAT(texts(), Contains("Hire one more crew for 200 gems? They'll work alongside the others for good."));
    tapOn("OK");
    ASSERT_TRUE(runUntil([&] { return player().getIsland()->getBuildingProcessNum() == 3; }));
    ASSERT_TRUE(runUntil([&] { return player().getGemNum() == gems - 200; }));
    EXPECT_FALSE(player().getIsNeedProcess()) << "the offer pulses on";

    pass(0.5f);
    // With three crews, the next one costs 500 gems and needs VIP 3, so the offer now names a
    // condition instead of asking for consent.
    fire(BuildingQueueShortNode::eventOpen);
    pass(0.5f);
    EXPECT_THAT(texts(), Contains("With VIP 3 you can hire another crew for 500 gems."));
    tapOn("Cancel");
    // The string is the key of a sentence that is put before the same offer. The temporary Ref
    // keeps it alive until changeO() has returned.
    Global::globalListenerList->changeO(nullptr, Island::eventQueueFull, make<engine::String>("build_deque_prompt").get());
    pass(0.5f);
    EXPECT_THAT(texts(), Contains("All building crews are busy. With VIP 3 you can hire another crew for 500 gems."));
}

TEST_F(MainSceneTest, WhoWantsToBindHisAccountGetsTheForm)
{
    // The popup takes its text from here, so it has to be set before the event is fired.
    Global::bindReasonText = "Keep your fleet safe.";
    fire(MainRequests::eventBindingReason);
    pass(0.5f);
    ASSERT_THAT(texts(), Contains("Keep your fleet safe."));
    tapOn("Confirm");
    pass(1);
    EXPECT_THAT(texts(), Contains("Secure your progress"));
}

TEST_F(MainSceneTest, ItsClockTurnsWithTheMinute)
{
    constexpr int noon = 12 * 3600;
    Global::setSystemTime(noon - 90); // 11:58:30, so that the seconds that the test itself takes change nothing
    // The first jump leads to 11:59:30 and the second to 12:00:00. Each is followed by a second of
    // play, in which the screen can renew the text.
    client::advanceClock(60'000);
    pass(1);
    EXPECT_THAT(texts(), Contains("11:59"));
    client::advanceClock(30'000);
    pass(1);
    EXPECT_THAT(texts(), Contains("12:00"));
}

TEST_F(MainSceneTest, ACallForHelpGoesWithWhatItIsAbout)
{
    // The seconds are what the server tells about the remaining time, and ends says whether the
    // node must be gone 31 seconds later.
    struct Case {
        int helpType;
        int seconds;
        bool ends;
    };
    const Case cases[] = {
        { FriendEvent::helpWithBoss, 30, true }, { FriendEvent::helpWithBuilding, 30, true }, { FriendEvent::helpWithProp, 30, true },
        { FriendEvent::helpWithBuilding, 0, false }, // the event has no end if the server doesn't tell when the building is finished
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.helpType);
        auto request = make<FriendEvent>();
        // The fields have to be written in the order in which readHelpRequest() takes them out. A
        // call about a boss has one more number, a time, before the seconds, and leaving it out
        // would shift what follows.
        client::IoBuffer told;
        told.writeInt(7);
        told.writeUtf("Rosa");
        for (int head : { 50001, 51001 })
            told.writeInt(head);
        told.writeByte(c.helpType);
        for (int number : { 1, 20 })
            told.writeInt(number);
        if (c.helpType == FriendEvent::helpWithBoss)
            told.writeInt(client::currentRectifiedTimeSeconds() + c.seconds);
        told.writeInt(c.seconds);
        request->readHelpRequest(&told);
        // Replaces the whole list, so that a request from the case before doesn't keep the node
        // visible.
        player().getFriendEventList() = { request };
        fire(FriendEvent::eventAdded);
        EXPECT_TRUE(find<FriendEventNode>(main())->isVisible());
        // One second more than the 30 of the cases that end. The case with 0 seconds must not be
        // taken for one that ended long ago.
        client::advanceClock(31'000);
        pass(2);
        EXPECT_EQ(find<FriendEventNode>(main())->isVisible(), !c.ends);
    }
}

TEST_F(MainSceneTest, SwitchesBetweenTheViews)
{
    main().openWorldPanel();
    pass(0.5f);
    EXPECT_THAT(texts(), AllOf(Contains("World"), Not(Contains("Port")), Not(Contains("Anna"))));
    main().openPortPanel();
    pass(2);
    EXPECT_THAT(texts(), AllOf(Contains("Port"), Not(Contains("World")), Contains("Anna")));
}

TEST_F(MainSceneTest, TheBarOfExperienceIsFullAtTheLastLevel)
{
    constexpr int headFrame = 2, experienceBar = 5;
    const int last = static_cast<int>(Player::getExpArray().size());
    // With no experience in both cases, the level alone decides: one below the last the bar is
    // empty, and at the last it is full, as there is nothing left to reach.
    for (auto [level, share] : { std::pair(last - 1, 0), { last, 100 } }) {
        player().setLevel(level);
        player().setExp(0);
        fire(Player::eventChanged);
        EXPECT_EQ(display().getChildByPath<engine::ProgressBar>({ headPanel, headFrame, experienceBar })->getPercentage(), share);
    }
}

TEST_F(MainSceneTest, AddsUpThePowerThatIsShownLater)
{
    PowerTip tip;
    int power = player().getFightScore();
    // Both messages carry the new total and not the change. From a power of p they say p + 100 and
    // p + 250, so the steps are 100 and 150, and the tip must show 250 and not 350.
    for (int change : { 100, 250 }) {
        client::IoBuffer news;
        news.writeInt(power + change);
        news.writeByte(28);
        tip.update(news);
    }
    EXPECT_EQ(player().getFightScore(), power + 250);
    tip.showWaiting();
    pass(2);
    // The tip is the node added last to the scene, and the number is the last child within it.
    auto* number = engine::as<MyNumberLabel>(director.getRunningScene()->getChildren().back()->getChildren().back());
    ASSERT_TRUE(number);
    EXPECT_EQ(number->getString(), MyNumberLabel::convertTheStringIfNeeded("+250"));
    EXPECT_FALSE(Global::updatePowerFlag);
}

TEST_F(MainSceneTest, ColoursResourcesByWhereTheyLie)
{
    constexpr engine::Color3 white { 255, 255, 255 };
    constexpr engine::Color3 amber { 255, 192, 0 };
    constexpr engine::Color3 red { 255, 0, 0 };
    // These neighbours are equal as floats, which have 24 bits for the digits. Compared as floats,
    // the amount would seem to have reached the first limit and turn amber.
    EXPECT_EQ(MainScene::getResourceColor(16777216, 16777217, 20000000), white);
    // An amount that equals a limit already has that limit's colour: 100 of 100 is amber, and 150
    // of 150 is red.
    EXPECT_EQ(MainScene::getResourceColor(100, 100, 150), amber);
    EXPECT_EQ(MainScene::getResourceColor(150, 100, 150), red);
}

// Three nodes read one list of fleets, and each shows the fleets that concern it.
TEST_F(MainSceneTest, TellsFleetsApart)
{
    // The clock stands still, so the remaining times can be compared to the second.
    const client::StandingClock clock;
    int home = player().getIsLandIndex();
    auto& fleets = player().getIsland()->getActionFleet();
    auto enemy = voyage(PlayerEvent::Travel, home + 1, "Anna", 90);
    auto later = voyage(PlayerEvent::Travel, home + 2, "Anna", 300);
    // The later attack comes first in the list, so a node that took the first match would show
    // 5m0s instead of 1m30s. Of the player's own fleets, the return with 500 seconds is passed
    // over for the voyage with 700, which is 11m40s.
    fleets = { later, enemy, voyage(PlayerEvent::Return, home, "Isle", 500), voyage(PlayerEvent::Travel, home, "Isle", 700) };
    auto order = fleets;
    auto own = engine::createNode<FleetActionNode>();
    auto attacked = engine::createNode<AttackedShortcutNode>();
    auto cover = engine::createNode<CoverShortcutNode>();
    auto textOfNode = [](ShortcutNode& node) { return node.getRoot()->getChildByTag<engine::Label>(ShortcutNode::textTag)->getString(); };
    for (FleetActionNode* node : std::initializer_list<FleetActionNode*> { own.get(), attacked.get(), cover.get() })
        node->show();
    EXPECT_EQ(textOfNode(*own), "11m40s");
    EXPECT_EQ(textOfNode(*attacked), "1m30s");
    EXPECT_FALSE(cover->isVisible());
    // The nodes read the player's own list, so they must find the soonest fleet without sorting
    // it.
    EXPECT_EQ(fleets, order);

    std::erase(fleets, enemy);
    // The node is told directly, without the listener list. With the attack at 90 seconds gone,
    // the one at 300 is next.
    attacked->changeO(nullptr, PlayerEvent::eventRemoved, nullptr);
    EXPECT_EQ(textOfNode(*attacked), "5m0s");

    auto guard = make<StayEvent>();
    guard->setType(PlayerEvent::Stay);
    guard->setOwnerName(player().getName());
    fleets = { guard };
    own->show();
    EXPECT_TRUE(own->isVisible());
    EXPECT_EQ(textOfNode(*own), ""); // a fleet that protects gathers nothing
}

TEST_F(MainSceneTest, CountsBusyYards)
{
    const client::StandingClock clock;
    auto row = make<MultiBuildShortcutNode>("yards", Building::Shipyard, MainRequests::eventShipyard);
    row->init("chuanWuBuildShortcut.ccbi");
    auto text = [&] {
        row->show();
        return row->getRoot()->getChildByTag<engine::Label>(ShortcutNode::textTag)->getString();
    };
    EXPECT_EQ(text(), "0/1");
    auto* yard = dynamic_cast<Produce*>(player().getIsland()->getBuildingByIndex(10));
    ASSERT_TRUE(yard);
    yard->getProduceQueue().push_back(make<Product>());
    // A yard at work is shown by its remaining time and not by a count: 61 seconds give "1m1s",
    // where the idle yard gave "0/1". The standing clock keeps the second from slipping away.
    yard->getProduceQueue().back()->finishTime = client::currentTimeSeconds() + 61;
    EXPECT_EQ(text(), "1m1s");
}

TEST_F(MainSceneTest, TheTutorialOpensWithThePortAndBringsEverythingToItsPlace)
{
    constexpr int viewMenu = 17, chatItem = 18;
    auto heights = [&] {
        return std::pair(
            display().getChildByTag(headPanel)->getPositionY(), display().getChildByPath({ viewMenu, chatItem })->getPositionY());
    };
    const auto [top, bottom] = heights();
    fire(GuideManager::eventShowOpening);
    // Right after the event the top panel is 500 higher and the chat item 500 lower than before.
    // These are plain sums and compared exactly, while the end of the movement is compared with a
    // tolerance.
    EXPECT_EQ(heights(), std::pair(top + 500, bottom - 500));
    EXPECT_THAT(texts(), Contains(Global::translate("game_start_guide_tip")));
    pass(3.2f);
    EXPECT_EQ(countEvents(GuideManager::eventOpeningShown), 1);
    EXPECT_NEAR(heights().first, top, 0.1f);
    EXPECT_NEAR(heights().second, bottom, 0.1f);
    EXPECT_THAT(texts(), Not(Contains(Global::translate("game_start_guide_tip"))));
}

TEST_F(MainSceneTest, SpiesWorkShowsUntilItIsOver)
{
    auto& port = spyInvestigationData::instance();
    auto node = engine::createNode<SpyDestructionNodeCopy>();
    main().addChild(node);
    EXPECT_FALSE(node->isVisible());
    {
        // The clock stands still only within this block, so that exactly five seconds are left to
        // be shown. It has to run again for the seconds that pass below.
        const client::StandingClock clock;
        const int now = client::currentTimeSeconds();
        port.setSpyDestructionTime(now + 100);
        port.setSpyDestructionTimeAdd(now + 5);
        fire(spySystem::eventAdvancedDestruction);
        EXPECT_TRUE(node->isVisible());
        EXPECT_THAT(texts(), Contains(str_kit::getTimeString(5)));
    }
    node->link();
    EXPECT_THAT(texts(), Contains(Global::translate("spy_skill_destruction_des_2")));
    // The five seconds are over now, but the hundred are not, so the node stays. It goes after the
    // longer time has been set to 0.
    pass(7);
    EXPECT_TRUE(node->isVisible());
    port.setSpyDestructionTime(0);
    pass(1.5f);
    EXPECT_FALSE(node->isVisible());
}

TEST_F(MainSceneTest, FloatingButtonsCloseUpWhenOneGoes)
{
    player().setDailyReawrdCount(1); // without the button for daily rewards, the others fit into one row of four
    player().getLimitAward().clear();
    auto& pack = CheapGiftPacks_Manager::instance();
    pack.setGiftPacksSid(7);
    pack.setNottobuy(true);
    pack.setActivityTime(client::currentTimeSeconds() + 3);
    // The boss outlasts the pack, which has three seconds, so after 4.5 seconds his button has to
    // move left by 100 into the place that has become free.
    PersonalBossDataManager::instance().setBossTime(client::currentRectifiedTimeSeconds() + 100);
    fire(CheapGiftPacks_Manager::eventOffered);
    float place = placeOf<CheapGiftPacksNode>();
    EXPECT_GT(place, 0);
    EXPECT_EQ(placeOf<PersonalBossNode>(), place + 100);
    pass(4.5f);
    EXPECT_EQ(placeOf<CheapGiftPacksNode>(), -1);
    EXPECT_EQ(placeOf<PersonalBossNode>(), place);
    // The manager outlives the test, and its button would otherwise appear in later ones.
    PersonalBossDataManager::instance().setBossTime(0);
}

TEST_F(MainSceneTest, TellsOfAGiftPackThatComesWhereNoScreenDoes)
{
    constexpr int sid = 7;
    ServerCashier::configer();
    // Counts the notices rather than looking for one, so that it would be noticed if the store and
    // the main screen both told of the same pack.
    auto come = [this] {
        Global::globalListenerList->changeI(nullptr, CheapGiftPacks_Manager::eventBought, sid);
        pass(1);
        return std::ranges::count(texts(), Global::translate("giftpacks_came", Global::translate("giftpacks_title")));
    };
    auto popup = CheapGiftPacks::create();
    director.getRunningScene()->addChild(popup);
    EXPECT_EQ(come(), 0) << "it shows what was in it";
    popup->removeFromParent();
    openScreen("RechargeBorder");
    EXPECT_EQ(come(), 1) << "the store says so";
    pressBack();
    pressBack();
    EXPECT_EQ(come(), 1);
}

TEST_F(MainSceneTest, TheVipPackageIsOfferedOverThePortUntilItIsBought)
{
    EXPECT_GT(placeOf<VipActivityNode>(), 0);
    main().openWorldPanel();
    // The login happens over the world, so it must not bring the offer back before the port is in
    // view again.
    logInAnew();
    EXPECT_EQ(placeOf<VipActivityNode>(), -1);
    main().openPortPanel();
    EXPECT_GT(placeOf<VipActivityNode>(), 0);

    const auto& packages = VIPDailyAndWeeklyPackageDataManager::instance();
    auto offered = packages.getVIPDailyShowArray();
    auto special = std::ranges::find_if(offered, &VIPPackageInfo::getIsSpecial);
    ASSERT_NE(special, offered.end());
    // Buying the special package alone is enough to remove the button, whatever else is on offer.
    make<VipPackageHandler>()->buy(**special);
    EXPECT_TRUE(runUntil([&] { return placeOf<VipActivityNode>() == -1; }));
}

TEST_F(MainSceneTest, WhoStaysGetsAGift)
{
    const int before = player().getPropNum(2021);
    fire(OnLineRewardsNode::eventOpen);
    pass(0.5f);
    // The amount is shown once the server has told what the gift is, so the test waits for it
    // before it takes the gift.
    ASSERT_TRUE(waitFor("x1"));
    tapOn(Global::translate("get"));
    ASSERT_TRUE(runUntil([&] { return player().getPropNum(2021) == before + 1; }));
    EXPECT_GT(player().getPlayerGetRewardsTime(), client::currentTimeSeconds() + 60);
    pass(1);
    EXPECT_THAT(texts(), Not(Contains(Global::translate("onlineRewards_1"))));
}

// The popup asks what the gift is. While the connection is cut, it keeps a single request, which has to be the player's.
TEST_F(MainSceneTest, WhoStaysGetsAGiftEvenIfHeTakesItWhileTheConnectionIsCut)
{
    logInAnew([&] {
        cutLine();
        fire(OnLineRewardsNode::eventOpen);
        pass(0.5f);
        // The amount can't be awaited here, as no answer arrives while the line is cut. The order
        // comes after the popup's question and has to take its place.
        tapOn(Global::translate("get"));
    });
    EXPECT_TRUE(runUntil([this] { return countEvents(OnlineRewardHandler::eventTaken) == 1; }));
}

TEST_F(MainSceneTest, TheGiftHangsStillOnceANewLoginTellsThatItWasTaken)
{
    auto isSwinging = [this] {
        const engine::Node* button = find<OnLineRewardsNode>(display())->getRoot();
        // The item swings by an action, so one that hangs still has no running action.
        return button->getChildByPath({ ShortcutNode::menuTag, ShortcutNode::itemTag })->getRunningActionCount() > 0;
    };
    EXPECT_TRUE(isSwinging());
    // The server hands out the gift, but the client doesn't hear of it. Only the login that
    // follows can tell that nothing is left to take.
    loseTheAnswer([] { make<OnlineRewardHandler>()->collect(); }, ServerPort::player);
    EXPECT_FALSE(isSwinging());
}

// The line is cut while the game asks whether a letter waits, and the player reads his letters on another device.
TEST_F(MainSceneTest, AsksAnewWhetherALetterWaitsWhenTheAnswerWasLost)
{
    constexpr int firstPage = 100, mailMark = 202;
    // The mark is looked up once and still read after the login, so this login must not replace
    // the main screen.
    const engine::Node* mark = find<ScrollView>(display())->getContainer()->getChildByPath({ firstPage, mailMark });
    hearNews();
    ASSERT_TRUE(mark->isVisible());
    logInAnew([&] {
        game.server.misbehave(practice::Fault::CutReply, 1, ServerPort::mail);
        fire(EmailPort::eventRemoved);
        // Waits until the reply has been cut, so that the letters are marked as read after the
        // server has dealt with the question. The client then has to ask again to learn of it.
        ASSERT_TRUE(runUntil([&] { return game.server.countFaultsLeft() == 0; }));
        game.server.edit("anna", [](practice::PlayerState& anna) {
            for (practice::MailState& mail : anna.part<practice::MailboxState>().mails)
                mail.isRead = true;
        });
    });
    EXPECT_TRUE(runUntil([&] { return !mark->isVisible(); }));
}

TEST_F(MainSceneTest, ACommanderLearnsAndForgets)
{
    fire(MainRequests::eventCommanderSkills);
    pass(0.5f);
    const int books = player().getPropNum(2021);
    ASSERT_GT(books, 0);
    ASSERT_FALSE(player().getSkill(1001));
    tap({ 533, 768 }); // the player learns his first skill
    ASSERT_TRUE(runUntil([&] { return !player().getSkillArray().empty(); }));
    EXPECT_LT(player().getPropNum(2021), books);
    pass(0.6f);
    tapOn(Global::translate("player_info_clear_skill"));
    pass(0.5f);
    tapOn(Global::translate("confirm"));
    // Forgetting has to give back exactly the books that were spent.
    ASSERT_TRUE(runUntil([&] { return player().getPropNum(2021) == books; }));
    // A forgotten skill stays in the list at level 0, so an empty list is no test for a player
    // without skills.
    EXPECT_EQ(player().getSkillArray().front()->getLevel(), 0);
}
