/*
 * Plays through the fleet screens of a running client against a practice server: choosing ships
 * for defence, attack and repair, then sending, following, hurrying and recalling fleets. Tests
 * act by taps or by handlers such as FleetHandler, wait in runUntil or waitFor until the answer
 * has changed the player's island, and then check counts and texts. The client's view comes from
 * player() and island(), the server's from game.server.edit. What a test changes on the server
 * reaches the client by hearNews or by a new login, so one of the two has to follow before a
 * check.
 */
#include "client/ClientHelpers.h"
#include "client/IoBuffer.h"
#include "common/ClientPort.h"
#include "common/ServerPort.h"
#include "engine/touch/KeyDispatcher.h"
#include "game/core/Openable.h"
#include "game/core/Tell.h"
#include "game/fleet/FleetChoicer.h"
#include "game/fleet/FleetHandler.h"
#include "game/mail/Email.h"
#include "game/main/PromptHandle.h"
#include "game/map/AttackHandle.h"
#include "game/map/TargetInfo.h"
#include "game/officer/OfficerHandler.h"
#include "kit/str_kit.h"
#include "sample/Factories.h"
#include "sample/island/AttackEvent.h"
#include "sample/island/DamageShip.h"
#include "sample/island/Island.h"
#include "sample/island/StayEvent.h"
#include "sample/prop/Prop.h"
#include "sample/role/Player.h"
#include "scene/campaign/EliteMonsterScene.h"
#include "scene/fleet/ChoiceFleetPanel.h"
#include "scene/fleet/CoverBorder.h"
#include "scene/fleet/DefenceFleetSetting.h"
#include "scene/fleet/FleetMissionInfoBorder.h"
#include "scene/fleet/NoShips.h"
#include "scene/map/CityInfoScene.h"
#include "server/PlayerState.h"
#include "server/sea/Sea.h"
#include "stage/Block.h"
#include "stage/Buttons.h"
#include "stage/Income.h"
#include "stage/PlayerStage.h"

#include <functional>

using engine::make;
using engine::Ref;
using testing::AllOf;
using testing::Contains;
using testing::HasSubstr;
using testing::Not;
using testing::StartsWith;

namespace {

constexpr int small = 10001;
constexpr int oilIsland = 201;

// The void helpers use ASSERT_TRUE, which returns from the helper alone, so the test that called
// it goes on after a failure. sendFleet returns a bool instead, so that a test can stop itself.
class FleetSettingTest : public PlayerStage {
protected:
    // The account has to exist before a test body calls logIn("admiral"). Tests that don't do so
    // stay with the stage's own player, whom the server edits call anna.
    FleetSettingTest() { game.server.addAccount("admiral", "admiral", { "Nelson" }, practice::PlayerState::veteran); }

    Island& island() const { return *player().getIsland(); }
    // The first island of this kind behind the player's own that none of his fleets sails to
    int freeIsland(int kind) const
    {
        // Both conditions are tested for each cell. With the player at 10, a wrong kind at 11 and
        // a fleet of his bound for 12, the result is 13 if that cell is of this kind. The search
        // has no upper end, so the kind must occur somewhere behind the player.
        int cell = player().getIsLandIndex() + 1;
        while (practice::Sea::islandOn(cell) != kind
            || std::ranges::any_of(island().getActionFleet(), [cell](const auto& fleet) { return fleet->getTargetIndex() == cell; }))
            ++cell;
        return cell;
    }
    FleetChoicer fleetOf(int count) const
    {
        FleetChoicer fleet;
        fleet.flashTroopCache();
        fleet.setChoiceFleet(4, small, count);
        return fleet;
    }
    int damaged() const
    {
        // Counts ships and not entries: entries of 3 and 4 ships give 7. An empty list gives 0,
        // which tells the repair test that everything is done.
        int sum = 0;
        for (const Ref<DamageShip>& ships : island().getDamageShipList())
            sum += ships->getNum();
        return sum;
    }
    // Returns whether the fleet has set sail.
    [[nodiscard]] bool sendFleet(int ships, int kind = oilIsland)
    {
        // Other fleets may be out already, so success means that the list has grown: with two at
        // sea, the wait ends at three.
        const std::size_t before = island().getActionFleet().size();
        // The target is looked up at each call, so fleets sent one after another go to different
        // islands.
        make<AttackHandle>()->attack(freeIsland(kind), fleetOf(ships), AttackHandle::Attack, 100);
        return runUntil([&] { return island().getActionFleet().size() > before; });
    }
    void sendAllFleets()
    {
        // Sends one ship per fleet to spare the player's stock. The assertion also ends the loop
        // when a fleet doesn't sail, since the count would then never reach the limit.
        while (island().getCurrentActionFleetNum(&player()) < player().getActionFleetNum())
            ASSERT_TRUE(sendFleet(1));
    }
    void chooseFleetForOilIsland()
    {
        auto target = make<TargetInfo>();
        target->setIndex(freeIsland(oilIsland));
        openScreen("AEFFleetSetting", target.get());
        pass(1);
    }
    // Chooses a fleet that stays at its island, for a player who is asked how full it comes home by itself.
    void chooseFleetWithHomingSignal()
    {
        logIn("admiral");
        game.server.edit("admiral", [](practice::PlayerState& admiral) {
            static constexpr int homingSignal = 2102, comesHome = 5;
            // Set an hour ahead of the server's clock, so that the service doesn't run out during
            // the test.
            admiral.services[homingSignal] = admiral.clock + 3600;
            // Clears bit 5 (value 32) and keeps the others: options of 33 become 1.
            admiral.options &= ~(1 << comesHome);
        });
        // The edit marks no news, so the client learns of the service and the option by logging in
        // again.
        logInAnew();
        chooseFleetForOilIsland();
        tapOn("Strongest");
        EXPECT_THAT(texts(), Contains("Stays until called back"));
    }
    void askForOneLess()
    {
        // A position on the screen, because this control is found by its place and not by a text.
        // It has to move along if the layout of the question changes.
        constexpr engine::Point oneLess { 152, 382 };
        tapOn("Attack");
        ASSERT_TRUE(waitFor("Set sail"));
        pass(0.5f);
        tap(oneLess);
    }
    int returnsAt()
    {
        // The edit is used for reading and changes nothing. front() needs a voyage, so callers
        // first wait until the fleet has sailed.
        int percent = -1;
        game.server.edit("admiral", [&percent](practice::PlayerState& admiral) { percent = admiral.voyages.front().returnsAt; });
        return percent;
    }
    template <FleetSetting::Page page = FleetSetting::FleetPage> void openFleets()
    {
        // The screen is laid over the running scene and doesn't replace it. A test that opens it
        // twice has to replace the scene in between, or texts() would find both.
        director.getRunningScene()->addChild(DefenceFleetSetting::create<page>(nullptr));
        pass(0.5f);
    }
};

} // namespace

TEST_F(FleetSettingTest, TheDefenceIsWhatTheScreenShowed)
{
    // Ships in the defence still count as owned here, so this number has to be the same before the
    // save, after it and after a new login.
    int owned = island().getFleetNumBySid(small);
    openFleets();
    EXPECT_THAT(texts(), Contains(Global::translate("defenceFleetNotChosen")));
    tapOn("Strongest");
    tapOn("Save");
    ASSERT_TRUE(runUntil([&] { return !island().getDefenceFleet().empty(); }));
    EXPECT_THAT(texts(), Contains(StartsWith(Global::translate("showDefenceFleetText"))));
    FleetPreset saved = FleetChoicer::presetOf(island().getDefenceFleet());
    EXPECT_EQ(island().getFleetNumBySid(small), owned);
    // The new login fetches the defence from the server. Without it, the comparison would prove no
    // more than that the client remembers its own choice.
    logInAnew();
    EXPECT_TRUE(FleetChoicer::isSame(saved, FleetChoicer::presetOf(island().getDefenceFleet())));
    EXPECT_EQ(island().getFleetNumBySid(small), owned);
    pass(0.5f);
    tapOn("Save");
    EXPECT_TRUE(waitFor("Nothing has changed."));
}

TEST_F(FleetSettingTest, TwoTapsOnSaveTellThatItIsSaved)
{
    openFleets();
    tapOn("Strongest");
    tapOn("Save");
    // Short enough that the second tap comes soon after the first, while the player is still being
    // told of the first save.
    pass(0.2f);
    tapOn("Save");
    EXPECT_THAT(texts(), Contains("Saved."));
    // Gives a late message time to appear, as the second tap could be answered after the first
    // text was checked.
    pass(2);
    EXPECT_THAT(texts(), Not(Contains("Nothing has changed.")));
}

TEST_F(FleetSettingTest, WhatOfficersNoLongerLeadComesOff)
{
    logIn("admiral");
    openFleets();
    tapOn("Strongest");
    const int led = player().getTroopTakeNum();
    EXPECT_TRUE(waitFor(std::to_string(led)));
    // An empty list takes the officers off their posts, which lowers the number of ships the
    // player can lead while the screen still holds the larger choice.
    make<OfficerHandler>()->sendSetOfficerLocationRequestToServer({});
    ASSERT_TRUE(runUntil([&] { return player().getTroopTakeNum() < led; }));
    EXPECT_TRUE(waitFor(std::to_string(player().getTroopTakeNum())));
    tapOn("Save");
    ASSERT_TRUE(runUntil([&] { return !island().getDefenceFleet().empty(); }));
    hearNews();
    // The limit holds for each squadron by itself, so every entry is compared with it and not
    // their sum.
    for (const Ref<Fleet>& fleet : island().getDefenceFleet())
        EXPECT_LE(fleet->getNum(), player().getTroopTakeNum());
}

TEST_F(FleetSettingTest, WhoOnlyLooksAtHisDefenceDoesntLowerIt)
{
    // Reads the defence anew at each call, so the last check sees what the save left there. The
    // defence must not be empty.
    auto saved = [this] { return island().getDefenceFleet().front()->getNum(); };
    // Saved at a time when the player could lead more ships.
    island().getDefenceFleet() = { make<Fleet>(small, player().getTroopTakeNum() + 5, 0) };
    const int before = saved();
    openFleets();
    tapOn("Save");
    EXPECT_TRUE(waitFor("Nothing has changed."));
    EXPECT_EQ(saved(), before);
}

TEST_F(FleetSettingTest, OfficersAreOneTapAway)
{
    logIn("admiral");
    openFleets();
    tapOn("Officers");
    EXPECT_TRUE(waitFor("Officers in the fleet"));
}

TEST_F(FleetSettingTest, DamagedShipsAreRepairedForThePriceShown)
{
    int ships = island().getShipsNumBySid(small);
    int broken = damaged();
    ASSERT_GT(broken, 0);
    openFleets<FleetSetting::RepairTab>();
    // The text carries a number that grows with the command level: level 10 gives 40 + 2 * 10 =
    // 60.
    EXPECT_TRUE(waitFor(Global::translate("fleetRepairText", 40 + 2 * island().getCommandLevel())));
    tapOn("All");
    std::int64_t price = 0;
    // Each entry is priced for its whole number of ships, since "All" chooses everything that is
    // damaged.
    for (const Ref<DamageShip>& entry : island().getDamageShipList())
        price += entry->getRepairGoldbyNum(entry->getNum());
    constexpr engine::Point payWithMoney { 165, 56 };
    const std::int64_t money = player().getMoney();
    // Exactly the price isn't enough: with a price of 500 and 500 in hand, the repair is refused.
    // The real sum is put back before the second try.
    player().setMoney(price);
    tap(payWithMoney);
    ASSERT_TRUE(waitFor(Global::translate("repairNoMoney"))) << "some has to be left";
    pass(1);
    tapOn("Cancel");
    pass(1);
    player().setMoney(money);
    tap(payWithMoney);
    ASSERT_TRUE(runUntil([&] { return damaged() == 0; }));
    hearNews();
    // Income goes on while the test runs, so the money is compared with an allowance for it and
    // not for equality.
    EXPECT_THAT(player().getMoney(), isWithIncome(money - price));
    // Repaired ships join those in port: 50 whole and 8 damaged ones make 58.
    EXPECT_EQ(island().getShipsNumBySid(small), ships + broken);
    EXPECT_TRUE(waitFor("All your ships are in perfect shape."));
}

TEST_F(FleetSettingTest, ShipsThatAreChosenForRepairStayChosenWhenMoreAreDamaged)
{
    openFleets<FleetSetting::RepairTab>();
    tapOn("All");
    int chosen = 0;
    game.server.edit("anna", [&chosen](practice::PlayerState& anna) {
        // exchange returns the old number and stores the new one. With 10 damaged ships, chosen
        // becomes 10 and the server holds 15, so the screen has to show 10 of 15.
        chosen = std::exchange(anna.damagedShips[small], anna.damagedShips[small] + 5);
        // Marks the change as news, without which hearNews would have nothing to bring to the open
        // screen.
        anna.news.damagedShips = true;
    });
    hearNews();
    EXPECT_THAT(texts(), Contains(Global::translate("repair_new_num", chosen, chosen + 5)));
    logInAnew();
    EXPECT_THAT(texts(), Contains(Global::translate("repair_new_num", chosen, chosen + 5)));
}

TEST_F(FleetSettingTest, AFleetSailsAndIsHurriedHome)
{
    int before = island().getShipsNumBySid(small);
    ASSERT_TRUE(sendFleet(5));
    ASSERT_EQ(island().getActionFleet().size(), 1u);
    EXPECT_EQ(island().getShipsNumBySid(small), before - 5);
    // Gives null while no fleet is out, so the waits can ask at any moment. The last wait takes
    // null as the sign that the fleet is home.
    auto onlyFleet = [&] { return island().getActionFleet().empty() ? nullptr : island().getActionFleet().front(); };
    make<FleetHandler>()->hurry(onlyFleet()->getId());
    ASSERT_TRUE(runUntil([&] { return onlyFleet() && onlyFleet()->getType() == PlayerEvent::Stay; }));
    make<FleetHandler>()->hurry(onlyFleet()->getId()); // the fleet has already arrived
    EXPECT_TRUE(waitFor("This fleet has already arrived."));
    make<FleetHandler>()->recall(onlyFleet()->getId());
    ASSERT_TRUE(runUntil([&] { return onlyFleet() && onlyFleet()->getType() == PlayerEvent::Return; }));
    // Hurrying works on the way back too: there it ends the voyage, and the five ships are in port
    // again.
    make<FleetHandler>()->hurry(onlyFleet()->getId());
    ASSERT_TRUE(runUntil([&] { return !onlyFleet() && island().getShipsNumBySid(small) == before; }));
}

TEST_F(FleetSettingTest, WhoWantsToProtectAnAllyIsNotLedToAnAttack)
{
    // With no fleet left to send, "Protect" has to lead to the question about the limit and from
    // there to a list of fleets. The test checks that it is the list for protection.
    sendAllFleets();
    auto ally = make<TargetInfo>();
    ally->setIsPlayer(true);
    ally->setName("Nelson");
    auto popup = AllianceCityInfoScene::create();
    popup->setTargetInfo(ally);
    popup->show();
    pass(1);
    tapOn("Protect");
    ASSERT_TRUE(waitFor("Confirm"));
    pass(1);
    tapOn("Confirm");
    pass(1);
    EXPECT_THAT(texts(), Contains(Global::translate("doubleCoverTitle")));
}

// "Confirm" opens the list of fleets, where one can be called back, and "Cancel" returns to the target.
TEST_F(FleetSettingTest, WithAllFleetsOutTheWayToAnAttackStaysOpen)
{
    sendAllFleets();
    // Asks anew for each answer, because both answers close the question.
    const auto askThen = [this](const char* answer) {
        tapOn("Attack");
        ASSERT_TRUE(waitFor(Global::translate("city_info_fleetLimit")));
        pass(1);
        tapOn(answer);
        pass(1);
    };
    auto target = make<TargetInfo>();
    target->setName("Captain Bones");
    target->setIndex(player().getIsLandIndex() + 1);
    EliteMonsterScene::open(target, IslandFactory::instance()->create<EliteMonsterIsland>(1511), Block().b(0, 3).buffer);
    pass(1);
    askThen("Cancel");
    EXPECT_THAT(texts(), Contains("Captain Bones"));
    askThen("Confirm");
    EXPECT_THAT(texts(), AllOf(Contains(Global::translate("elite_monster_fight_title")), Not(Contains("Captain Bones"))));
    // Clears the screens of the first half, so that their texts can't satisfy the checks on the
    // scout report.
    director.replaceScene(engine::Scene::create());
    pass(0.1f);

    auto report = make<Email>();
    Block seen;
    // Stands for a report from the server. The order and the type of the values have to match what
    // readScoutDetail reads, or all that follows would be misread.
    seen.s(0).i(player().getIsLandIndex() + 1).t("Bob").l(1, 2, 3, 4, 5).b(1, 0).s(small, 1).t("").t("").b(0).i(0).s(0);
    report->readScoutDetail(&seen.buffer);
    openScreen("ReadScoutBorder", report.get());
    pass(1);
    EXPECT_THAT(texts(), Contains(Global::translate("scout_content_weaker")));
    askThen("Confirm");
    EXPECT_THAT(texts(), Contains(Global::translate("AEFFighting")));
    // Once a fleet of the player sails to the target, the ships in port don't tell who is stronger.
    island().getActionFleet().front()->setTargetIndex(player().getIsLandIndex() + 1);
    // Changing the island's lists directly tells no screen, so the event is fired by hand to make
    // the open report compare the strengths again.
    fire(Island::eventTroops);
    EXPECT_THAT(texts(), Not(Contains(Global::translate("scout_content_weaker"))));
    island().getActionFleet().clear();
    fire(Island::eventTroops);
    EXPECT_THAT(texts(), Contains(Global::translate("scout_content_weaker")));
    // With no ships in port, the player must not be told that he is the stronger one.
    island().getTroopsArray().clear();
    fire(Island::eventTroops);
    EXPECT_THAT(texts(), Not(Contains(Global::translate("scout_content_stronger"))));
}

TEST_F(FleetSettingTest, ASavedFormationWhoseShipsAreAtSeaSaysSo)
{
    openFleets();
    tapOn("Strongest");
    tapOn("Formations");
    ASSERT_TRUE(waitFor("Save fleet"));
    pass(1);
    tapOn("Save fleet");
    ASSERT_TRUE(waitFor("Use"));
    // Sails while the list of formations is open, so five ships that were there when the formation
    // was saved are now missing.
    ASSERT_TRUE(sendFleet(5));
    tapOn("Use");
    EXPECT_TRUE(waitFor("You don't have enough ships for that. Damaged ones wait under Repairs. Some are at sea."));
}

TEST_F(FleetSettingTest, TheScreenOfAFleetThatHasSetSailClosesAlsoIfTheAnswerIsLost)
{
    chooseFleetForOilIsland();
    tapOn("Strongest");
    // The server carries out the order but its answer doesn't arrive. The client has to find the
    // fleet by itself, close the screen and not send a second one.
    loseTheAnswer([this] { tapOn("Attack"); }, ServerPort::fleet);
    ASSERT_EQ(island().getActionFleet().size(), 1u);
    EXPECT_THAT(texts(), Not(Contains(Global::translate("AEFFighting"))));
}

TEST_F(FleetSettingTest, AFormationWhoseAnswerIsLostShowsAsSavedAfterTheNewLogin)
{
    openFleets();
    tapOn("Strongest");
    tapOn("Formations");
    ASSERT_TRUE(waitFor("Save fleet"));
    pass(1);
    // The formation is stored on the server although the client isn't told so. "Use" appears once
    // the client has loaded it.
    loseTheAnswer([this] { tapOn("Save fleet"); }, ServerPort::fleet);
    EXPECT_TRUE(waitFor("Use"));
}

TEST_F(FleetSettingTest, WhoHasNoShipsFreeIsLedToThoseHeCanCallHomeOrElseToTheShipyard)
{
    // The first round has no fleets out, the second has them all on their way. Neither leaves one
    // that can be called home, so both lead to the shipyard.
    for (bool areAtSea : { false, true }) {
        if (areAtSea)
            sendAllFleets();
        tellNoShips();
        pass(1);
        EXPECT_THAT(texts(), AllOf(Contains("Shipyard"), Not(Contains("Under way"))));
        tapOn("Cancel");
        pass(1);
    }
    // Makes one fleet arrive. A fleet that stays at its target can be called back, which is what
    // changes the offer below.
    make<FleetHandler>()->hurry(island().getActionFleet().front()->getId());
    ASSERT_TRUE(runUntil([this] {
        return std::ranges::any_of(island().getActionFleet(), [](const auto& fleet) { return fleet->getType() == PlayerEvent::Stay; });
    }));
    tellNoShips();
    pass(1);
    EXPECT_THAT(texts(), Not(Contains("Shipyard")));
    tapOn("Under way");
    pass(1);
    EXPECT_THAT(texts(), AllOf(Contains(Global::translate("defenceSetting")), Contains(Global::translate("fleetInMission"))));
}

TEST_F(FleetSettingTest, AFleetIsntBackWhenItIsToldOfAnew)
{
    auto prompts = make<PromptHandle>();
    // The listener list is global and outlives this test, so the listener is taken off again at
    // the end.
    Global::globalListenerList->addListener(prompts.get());
    auto comeHome = [](practice::PlayerState& state) {
        // The clock is read at each call, so the second call sends the same id 1 with later times,
        // as a repeated message and not as a second fleet.
        const int now = state.clock;
        state.voyages
            = { { .id = 1, .returns = true, .startsAt = now, .endsAt = now + 600, .target = state.cell + 1, .source = state.cell } };
        state.voyages.front().owner = state.name;
        state.news.voyages.insert(1);
    };
    game.server.edit("anna", comeHome);
    hearNews();
    ASSERT_TRUE(runUntil([this] { return !island().getActionFleet().empty(); }));
    pass(3);
    game.server.edit("anna", comeHome); // the server sends the same fleet anew
    hearNews();
    // Looks every half second for four seconds, because a message that comes and goes between two
    // checks would be missed by a single look at the end.
    for (int i = 0; i < 8; ++i) {
        pass(0.5f);
        EXPECT_THAT(texts(), testing::Not(Contains("Your fleet is back in port.")));
    }
    // The repeated fleet has replaced the one in the list and wasn't added to it.
    EXPECT_EQ(island().getActionFleet().size(), 1u);
    Global::globalListenerList->removeListener(prompts.get());
}

TEST_F(FleetSettingTest, TheRoomInTheHoldsIsTheSameAtSea)
{
    logIn("admiral"); // the admiral's officers enlarge the holds
    chooseFleetForOilIsland();
    tapOn("Strongest");
    // Copied before "Attack", because the screen closes once the fleet sails.
    const std::vector<std::string> shown = texts();
    tapOn("Attack");
    ASSERT_TRUE(runUntil([this] { return !island().getActionFleet().empty(); }));
    std::string room = "Room in the holds: ";
    game.server.edit("admiral", [&room](practice::PlayerState& admiral) {
        // Inside the lambda, a failed assertion leaves the lambda alone. It guards front() in the
        // next line.
        ASSERT_EQ(admiral.voyages.size(), 1u);
        room += str_kit::getLongNumString(admiral.voyages.front().limit);
    });
    EXPECT_THAT(shown, Contains(room));
    FleetMissionInfoBorder::create(island().getActionFleet().front())->show();
    pass(1);
    EXPECT_THAT(texts(), Contains(room));
}

TEST_F(FleetSettingTest, WhoSaysHowFullAFleetComesHomeIsObeyed)
{
    chooseFleetWithHomingSignal();
    // The first two answers leave the question without sending anything, by button and by the back
    // key. The last one sails, so it has to stay last.
    const std::function<void()> answers[]
        = { [this] { tapOn("Cancel"); }, [this] { director.getKeyDispatcher().back(); }, [this] { tapOn("Set sail"); } };
    for (const auto& answer : answers) {
        askForOneLess();
        answer();
        pass(0.5f);
    }
    ASSERT_TRUE(runUntil([this] { return !island().getActionFleet().empty(); }));
    // The question starts at 100 each time, so one tap gives 99. If the dismissed answers were
    // kept, three taps would give 97.
    EXPECT_EQ(returnsAt(), 99);
}

TEST_F(FleetSettingTest, WhatWasSaidOfARefusedFleetCallsNoOtherHome)
{
    chooseFleetWithHomingSignal();
    askForOneLess();
    // Refuses a single request, so the first fleet fails with its 99 percent and the one sent
    // below succeeds.
    game.server.misbehave(practice::Fault::Refuse, 1, ServerPort::fleet);
    choose("Set sail");
    choose("Confirm");
    for (const char* arrival : { "Stays until called back", "Comes home when full" }) // each tap changes one into the other
        choose(arrival);
    tapOn("Attack");
    ASSERT_TRUE(runUntil([this] { return !island().getActionFleet().empty(); }));
    // The two taps end at "Stays until called back", which is stored as 0. A 99 here would have
    // been left over from the refused fleet.
    EXPECT_EQ(returnsAt(), 0);
}

TEST_F(FleetSettingTest, TheButtonTellsTheEnergyThatAnAttackTakes)
{
    auto target = make<TargetInfo>();
    target->setIndex(player().getIsLandIndex() + 1);
    // One more than the player has: with 20 energy the button shows 21, and the attack leads to
    // the offer to buy some.
    target->setEnergyCost(player().getEnergy() + 1);
    openScreen("EliteMonsterChallengeSetting", target.get());
    pass(1);
    EXPECT_THAT(texts(), Contains(std::to_string(player().getEnergy() + 1)));
    tapOn("Strongest");
    tapOn("Attack");
    EXPECT_TRUE(waitFor("Buy energy"));
}

TEST_F(FleetSettingTest, TheWindowOfAFleetFollowsItHome)
{
    ASSERT_TRUE(sendFleet(5));
    Ref<AttackEvent> fleet = island().getActionFleet().front();
    auto window = FleetMissionInfoBorder::create(fleet);
    window->show();
    ASSERT_TRUE(waitFor("On its way"));
    make<FleetHandler>()->hurry(fleet->getId());
    ASSERT_TRUE(waitFor("Gathering"));
    make<FleetHandler>()->recall(fleet->getId());
    ASSERT_TRUE(waitFor("On its way home"));
    make<FleetHandler>()->hurry(fleet->getId());
    ASSERT_TRUE(runUntil([&] { return !window->getParent(); }));
}

TEST_F(FleetSettingTest, TheDefenceIsSavedAsShownAfterAFleetWasHurriedHome)
{
    int owned = island().getFleetNumBySid(small);
    ASSERT_TRUE(sendFleet(5));
    // The id stays the same while the fleet travels, stays and returns, so it can be kept across
    // all the orders.
    int fleet = island().getActionFleet().front()->getId();
    auto is = [&](int type) { return !island().getActionFleet().empty() && island().getActionFleet().front()->getType() == type; };
    make<FleetHandler>()->hurry(fleet);
    ASSERT_TRUE(runUntil([&] { return is(PlayerEvent::Stay); }));
    make<FleetHandler>()->recall(fleet);
    ASSERT_TRUE(runUntil([&] { return is(PlayerEvent::Return); }));

    // Takes the texts from the first "Squadron size:" to the end, so that what stands before the
    // squadrons doesn't take part in the comparison.
    auto squadrons = [this] {
        std::vector<std::string> all = texts();
        return std::vector(std::ranges::find(all, "Squadron size:"), all.end());
    };
    openFleets();
    tapOn("Strongest");
    // The choice was made while five ships were away. They come back with the screen open, and
    // what it shows after that is what has to be saved.
    make<FleetHandler>()->hurry(fleet);
    ASSERT_TRUE(runUntil([&] { return island().getActionFleet().empty() && island().getFleetNumBySid(small) == owned; }));
    pass(0.5f);
    std::vector<std::string> shown = squadrons();
    tapOn("Save");
    ASSERT_TRUE(runUntil([&] { return !island().getDefenceFleet().empty(); }));
    logInAnew();
    director.replaceScene(engine::Scene::create());
    pass(0.1f);
    openFleets();
    EXPECT_EQ(squadrons(), shown);
    EXPECT_EQ(island().getFleetNumBySid(small), owned);
}

TEST_F(FleetSettingTest, FleetsGoOnWhileTheLineIsCut)
{
    constexpr int fleetSize = 5;
    int ships = island().getShipsNumBySid(small);
    std::vector<int> fleets;
    for (int i = 0; i < 2; ++i) {
        ASSERT_TRUE(sendFleet(fleetSize));
        fleets.push_back(island().getActionFleet().back()->getId());
    }
    auto fleet = [&](int id) {
        auto found = std::ranges::find(island().getActionFleet(), id, [](const Ref<AttackEvent>& event) { return event->getId(); });
        return found == island().getActionFleet().end() ? nullptr : *found;
    };
    auto stays = [&](int id) { return fleet(id) && fleet(id)->getType() == PlayerEvent::Stay; };
    // One fleet already gathers and the other still travels when the line is cut, so both cases
    // are covered.
    make<FleetHandler>()->hurry(fleets[0]);
    ASSERT_TRUE(runUntil([&] { return stays(fleets[0]); }));
    openFleets<FleetSetting::DispatchTab>();
    const int arrival = fleet(fleets[1])->getEndTime();
    // Stops 10 seconds before the second fleet arrives: with arrival at 500 and the clock at 200,
    // it moves on by 290 seconds, or 290000 milliseconds.
    client::advanceClock((arrival - client::currentTimeSeconds() - 10) * 1000);

    logInAnew([&] {
        game.server.stop();
        // Twenty seconds pass without a server, so the arrival falls about halfway into them.
        // After each second the client gets some frames to work in.
        for (int second = 0; second < 20; ++second) {
            client::advanceClock(1000);
            // The counter lives in the lambda, hence mutable. The wait ends at the eleventh frame.
            runUntil([frames = 0]() mutable { return ++frames > 10; });
        }
        game.server.start();
    });
    ASSERT_TRUE(runUntil([&] { return stays(fleets[0]) && stays(fleets[1]); }));
    EXPECT_EQ(island().getShipsNumBySid(small), ships - 2 * fleetSize);
    EXPECT_EQ(island().getActionFleet().size(), 2u);
    // The stay has to count from the real arrival and not from the moment the client heard of it
    // after the cut.
    EXPECT_NEAR(engine::as<StayEvent>(fleet(fleets[1]).get())->getStartTime(), arrival, 5);
    // The first fleet has gathered for longer, so it has to be further along.
    EXPECT_GT(fleet(fleets[0])->schedule(0), fleet(fleets[1])->schedule(0));
    pass(1.5f);
    EXPECT_EQ(std::ranges::count_if(texts(), [](const std::string& text) { return text.starts_with("Holds: "); }), 2);
    for (int id : fleets) {
        make<FleetHandler>()->recall(id);
        ASSERT_TRUE(runUntil([&] { return fleet(id)->getType() == PlayerEvent::Return; }));
        make<FleetHandler>()->hurry(id);
        ASSERT_TRUE(runUntil([&] { return !fleet(id); }));
    }
    EXPECT_TRUE(runUntil([&] { return island().getShipsNumBySid(small) == ships; }));
}

TEST_F(FleetSettingTest, AtGemsTheTimeCountsAndNotTheHolds)
{
    constexpr int gemIsland = 1101, hours = 18;
    ASSERT_TRUE(sendFleet(5, gemIsland));
    auto fleet = [&] { return island().getActionFleet().front(); };
    make<FleetHandler>()->hurry(fleet()->getId());
    ASSERT_TRUE(runUntil([&] { return fleet()->getType() == PlayerEvent::Stay; }));
    for (int returnsAt : { 100, 0 }) { // in percent of full holds; with 0, the fleet waits until the player calls it back
        game.server.edit("anna", [&](practice::PlayerState& anna) {
            // Puts the start 18 hours back. The expected progress of 75 percent then means 24
            // hours for the whole, and it has to be the same for both values of returnsAt.
            anna.voyages.front().startsAt = client::currentTimeSeconds() - hours * 3600;
            anna.voyages.front().returnsAt = returnsAt;
        });
        logInAnew();
        EXPECT_NEAR(fleet()->schedule(0), 75, 1);
    }
    openFleets<FleetSetting::DispatchTab>();
    std::string holds;
    for (const std::string& text : texts())
        if (text.starts_with("Holds: "))
            holds = text;
    // The text was read before this, since it describes a fleet that still gathers. It is compared
    // with the gems that really arrive.
    make<FleetHandler>()->recall(fleet()->getId());
    ASSERT_TRUE(runUntil([&] { return fleet()->getType() == PlayerEvent::Return; }));
    const std::int64_t gems = player().getGemNum();
    game.server.edit("anna", [](practice::PlayerState& anna) { anna.voyages.front().endsAt = client::currentTimeSeconds(); });
    ASSERT_TRUE(runUntil([&] { return player().getGemNum() > gems; }));
    EXPECT_EQ(holds, "Holds: " + std::to_string(player().getGemNum() - gems) + " gems");
}

TEST_F(FleetSettingTest, AGuestWhoArrivesCanBeAskedToFight)
{
    constexpr int id = 77;
    // Writes the message as the server would. A fleet that stays and one that travels have
    // different fields, so the order, the widths and the conditions must fit what the client
    // reads.
    auto push = [&](bool isHere) {
        client::IoBuffer news;
        news.writeByte(15);
        news.writeByte(0);
        news.writeByte(isHere ? PlayerEvent::Stay : PlayerEvent::Travel);
        news.writeInt(id);
        for (int value : { 100, isHere ? 0 : 200, player().getIsLandIndex() })
            news.writeInt(value);
        if (!isHere)
            news.writeInt(player().getIsLandIndex() + 1);
        news.writeShort(0);
        if (!isHere)
            news.writeByte(2); // the fleet's mission is to protect
        news.writeUtf("Bob");
        news.writeUtf(player().getName());
        for (int i = 0; isHere && i < 3; ++i)
            news.writeInt(1000);
        if (isHere)
            news.writeByte(0);
        news.writeByte(0); // the fleet has no ships
        if (isHere) {
            news.writeInt(0);
            news.writeBoolean(false);
        }
        // Goes straight to the client and leaves no voyage on the server, which is why later
        // orders for this fleet are refused.
        game.server.push("anna", ClientPort::news, news);
    };
    push(false);
    ASSERT_TRUE(runUntil([&] { return !island().getActionFleet().empty(); }));
    director.getRunningScene()->addChild(CoverBorder::create());
    pass(0.5f);
    tapOn("Bob");
    pass(1);
    tapOn("Let it fight"); // does nothing, since the fleet hasn't arrived yet

    // Takes the travelling fleet off the list before the same id comes back as one that stays. The
    // open list has to survive the moment in which it is empty.
    client::IoBuffer gone;
    gone.writeByte(15);
    gone.writeByte(1);
    gone.writeInt(id);
    game.server.push("anna", ClientPort::news, gone);
    push(true);
    ASSERT_TRUE(
        runUntil([&] { return !island().getActionFleet().empty() && island().getActionFleet().front()->getType() == PlayerEvent::Stay; }));
    pass(1.5f);
    EXPECT_THAT(texts(), Contains("Bob")); // the list of fleets that protect Anna's home has stayed open
    const std::string unknown = "This fleet is no longer there."; // the server refuses, since it knows of no such fleet
    tapOn("Let it fight");
    EXPECT_TRUE(waitFor(unknown));
    choose("Confirm");
    for (const char* answer : { "Cancel", "Confirm" }) {
        choose("Send it home");
        EXPECT_TRUE(isShown(Global::translate("cover_home_prompt")));
        choose(answer);
        // "Cancel" must send nothing, so the server's refusal shows after "Confirm" alone. The
        // std::string makes this a comparison of texts, as two char pointers would be compared by
        // address.
        EXPECT_EQ(isShown(unknown), answer == std::string("Confirm"));
    }
}

TEST_F(FleetSettingTest, AFleetOnGuardIsCalledHomeOnlyAfterAQuestion)
{
    constexpr int callHome = 157;
    // Put into the client's list by hand, so the server doesn't know it. Its refusal proves that
    // the order was sent.
    auto guard = make<StayEvent>();
    guard->setType(PlayerEvent::Stay);
    guard->setOwnerName(player().getName());
    guard->setTargetName("Nelson");
    island().getActionFleet().push_back(guard);
    openFleets<FleetSetting::DispatchTab>();
    for (const char* answer : { "Cancel", "Confirm" }) {
        // The buttons are held weakly, so each is locked before use and skipped if it has gone or
        // isn't a menu item.
        for (const auto& button : buttonsOnScreen()) // the button is a round arrow without a text
            if (Ref<engine::MenuItem> item = button.lock(); item && item->getTag() == callHome)
                tap(centreOf(*item));
        settle();
        EXPECT_TRUE(isShown(Global::translate("cover_home_prompt")));
        choose(answer);
        EXPECT_EQ(isShown("This fleet is no longer there."), answer == std::string("Confirm"));
    }
}

TEST_F(FleetSettingTest, ATapOnAnotherKindChoosesIt)
{
    auto fleet = std::make_shared<FleetChoicer>();
    fleet->flashTroopCache();
    int chosen = 0;
    director.getRunningScene()->addChild(ChoiceFleetPanel::create(fleet, [&](int sid, int) { chosen = sid; }));
    pass(0.5f);
    int last = fleet->resetFleetPower().back().sid; // the weakest kind of ship, at the end of the list
    // With a single kind of ship, the tap would choose what is chosen already and prove nothing.
    ASSERT_NE(last, fleet->resetFleetPower().front().sid);
    tapOn(PropFactory::instance()->getSample<Prop>(last)->getName());
    tapOn("OK");
    EXPECT_EQ(chosen, last);
}

TEST_F(FleetSettingTest, AFormationOpensAsSoonAsItsVipLevelIsReached)
{
    const std::string needsLevel = Global::translate("vip_openg_fleet_iso", 3, "VIP 2");
    openFleets();
    choose("Formations");
    // Each drag moves 500 to the left. Two are needed to reach the formation that is still closed,
    // with a pause for the list to come to rest.
    drag({ 560, 480 }, { 60, 480 }, 20);
    settle();
    drag({ 560, 480 }, { 60, 480 }, 20);
    settle();
    ASSERT_TRUE(isShown(needsLevel));
    game.server.edit("anna", [](practice::PlayerState& anna) { anna.addVipPoints(1000); });
    // The screen stays open and there is no new login, so the news alone has to open the
    // formation.
    hearNews();
    EXPECT_FALSE(isShown(needsLevel));
}
