/*
 * Registers gallery pages for activities, rankings and the treasure island, and builds the data
 * that they show. Most pages are wrapped by asVeteran() or listed(), which turn a small function
 * or a screen's name into a page function. Where a screen shows what a server would send, the code
 * writes the bytes into an IoBuffer and lets the game's own reader parse them, so the order and
 * width of the writes must match that reader. The list in EfficientPromotionsHandler is static and
 * shared by the pages, which is why several of them call renewActivities() before they open a
 * screen.
 */
#include "gallery/GamePage.h"

#include "client/ClientHelpers.h"
#include "dialogs/TipPanel.h"
#include "game/activity/ActivityManager.h"
#include "game/activity/EfficientPromotionsHandler.h"
#include "game/core/Openable.h"
#include "game/core/PromptManager.h"
#include "game/giantship/The_ship_of_war_handler.h"
#include "scene/activity/ActivityPage.h"
#include "scene/activity/ActivityRow.h"
#include "scene/activity/CurrentActivity.h"
#include "scene/activity/GoldDiceChooser.h"
#include "scene/activity/KingOfNewServerRankScene.h"
#include "scene/activity/MoraGame.h"
#include "scene/activity/ProgreesivePointInfo.h"
#include "scene/activity/TIMarket.h"
#include "scene/activity/WarfareAwardScene.h"
#include "scene/activity/WarfareRankScene.h"
#include "scene/giantship/The_ship_of_war_begin.h"
#include "scene/giantship/The_ship_of_war_other.h"
#include "server/Records.h"

using namespace engine;

namespace {

// The order counts: a Regatta row for day n shows the first n of these five, so day 1 shows gems
// alone. The amount of metal is beyond a signed 32-bit integer and needs a wider type all the way
// to the label.
const std::vector<AwardObj> rewards { { AwardObj::Gems, 50 }, { AwardObj::Item, 3, 3001 }, { AwardObj::Officer, 1, 60001 },
    { AwardObj::Metal, 4'000'000'000 }, { AwardObj::Energy, 10 } };

// An activity with a reward for each day at sea, as an example of an activity's page and rows.
class Regatta : public ActivityPage, public ScrollViewContentProducer {
public:
    // The base class sets up the page first; if that fails, the text, the countdown and the list
    // are never added.
    bool init() override
    {
        if (!ActivityPage::init("The autumn regatta", "float_support.png"))
            return false;
        setText("Sail on seven days before the first storm, and each of them brings you a reward. A day that you missed can be "
                "made up for.");
        // The end is fixed once, when the lambda is made, and each call returns the seconds left
        // until then. It starts at 90000 seconds, which is 25 hours, so the countdown covers more
        // than one day.
        countDown([end = client::currentTimeSeconds() + 90000] { return end - client::currentTimeSeconds(); });
        ListItems days;
        for (int day = 1; day <= 7; ++day)
            days.push_back(make<Integer>(day));
        // The page passes itself as the producer, so createInfoNode() turns each of the seven
        // numbers into a row.
        showList(days, this);
        return true;
    }
    // Builds the row for one day. The cast is unchecked, so the list may hold nothing but Integer
    // objects, as init() ensures.
    Ref<Node> createInfoNode(Object* item) override
    {
        int day = static_cast<Integer*>(item)->value;
        // There are five rewards for seven days: without the limit, days 6 and 7 would copy past
        // the end of the vector.
        std::vector<AwardObj> some(rewards.begin(), rewards.begin() + std::min(day, 5));
        auto row = ActivityRow::create("Sail on " + std::to_string(day) + " day(s)", some);
        // Three days sailed are set against the row's own number, so day 7 gets 3 and 7, while day
        // 1 gets 3 and 1, a progress beyond its goal.
        row->setProgress(3, day);
        auto claim = [](Object*) { PromptManager::instance()->addMsg("Well sailed!"); };
        // The days run through the states of a row: 1 and 2 can be claimed, 3 is taken, 4 offers a
        // way to another place, 5 carries a text, and 6 and 7 are left with progress alone.
        if (day < 3)
            row->offerClaim(claim);
        else if (day == 3)
            row->tellTaken();
        else if (day == 4)
            row->offerWay("charge_Now", claim);
        else if (day == 5)
            row->tell("Promotions_End");
        return row;
    }
};

// Turns a function that takes a node into a page function that takes a layer. The result holds a
// copy of show, since it is called long after this call has ended.
template <class Show> auto asVeteran(Show show)
{
    return [show](Layer& stage) { asAdmiral(stage, show); };
}

Page activity("Activity", [](Layer& stage) { asPlayer(stage, [](Node& page) { page.addChild(createNode<Regatta>()); }); });

Page centre("Activity centre", asVeteran([](Node&) {
    EfficientPromotionsHandler::renewActivities();
    // The promotions are added behind whatever renewActivities() leaves in the list. Their ends
    // are spread by id: 7 ends after 700 seconds, 26 after 2600 and 999 after 99900.
    for (int id : { 26, 15, 18, 43, 28, 7, 999, 36, 29 }) {
        auto promotion = make<EfficientPromotion>();
        promotion->setId(id);
        promotion->setRange(20);
        promotion->setTime(client::currentTimeSeconds() + 100 * id);
        EfficientPromotionsHandler::m_promotionArray.push_back(promotion);
    }
    openScreen("EfficientPromotionsScene");
}));
Page firstWeek("Welfare: first week", [](Layer& stage) { asPlayer(stage, [](Node&) { openScreen("SupportCenterScene"); }); });
Page current("Current activity", asVeteran([](Node&) { CurrentActivity::create()->show(); }));
Page race("Points race", asVeteran([](Node&) { openScreen("WarfareScene"); }));
Page bags("Full sacks", asVeteran([](Node&) {
    EfficientPromotionsHandler::renewActivities();
    openScreen("HotSellBagActivityScene");
}));
Page friends("Invitation gift", asVeteran([](Node&) {
    auto promotion = make<EfficientPromotion>();
    promotion->setId(18);
    promotion->setTime(client::currentTimeSeconds() + 5000);
    // Assigning replaces the whole list, where the activity centre's page appends to it, so the
    // screen finds this promotion alone.
    EfficientPromotionsHandler::m_promotionArray = { promotion };
    openScreen("ShareActivityScene");
}));
// Opens a screen that needs the list of activities, in which the server tells when each of them ends.
std::function<void(Layer&)> listed(const char* screen)
{
    // The lambdas keep the pointer and not the text, so a caller must pass a string that lives as
    // long as the page, such as a literal.
    return [screen](Layer& stage) {
        asPlayer(stage, [screen](Node&) {
            make<EfficientPromotionsHandler>()->getEfficientPromotionsFromServer();
            openScreen(screen);
        });
    };
}
Page gemsBought("Gems bought", listed("AccumulationRecharge"));
Page gemsSpent("Gems spent", listed("AccumulationConsumption"));
Page gemDays("Gem days", listed("RechargeActivityScene"));
Page seaDays("Days at sea", listed("LoginActivityScene"));
Page growth("A port grows", listed("NoviceGradeScene"));
Page opinion("Opinion", listed("GradeScene"));
Page firstRanks("First ranks", asVeteran([](Node&) {
    make<EfficientPromotionsHandler>()->getEfficientPromotionsFromServer();
    // The temporary Ref holds the number only until this statement ends, so the screen must read
    // it or take its own reference during the call.
    openScreen("KingOfNewServerActivityScene", make<Integer>(20).get());
}));
Page firstRanking("First ranks: ranking", asVeteran([](Node&) { KingOfNewServerRankScene::create(20)->slideIn(); }));
Page steps("Step by step", asVeteran([](Node&) { openScreen("ProgreesivePromotionsScene"); }));
Page step("Step by step: harbour", asVeteran([](Node&) { ProgreesivePointInfo::create(1)->show(); }));
Page ship("Ship of war", asVeteran([](Node&) {
    EfficientPromotionsHandler::renewActivities();
    make<The_ship_of_war_handler>()->refresh();
    openScreen("Anniversary_activity");
}));
Page shipsEnd("Ship of war: all sunk", asVeteran([](Node&) {
    constexpr int ships = 100, gold = 48000, rank = 3;
    // The record is one byte, ten integers, a boolean and the rank, in the order in which
    // bytesRead() takes them. The third integer is ships + 1 = 101, one past the last of the 100
    // ships, which makes this the state after the final sinking. It has to be read before the
    // screen opens.
    client::IoBuffer record;
    record.writeByte(7);
    for (int number : { 5400, 10, ships + 1, 0, gold, ships, 86, 26, 60, 70 })
        record.writeInt(number);
    record.writeBoolean(true);
    record.writeInt(rank);
    The_ship_of_war_player::instance().bytesRead(record);
    EfficientPromotionsHandler::renewActivities();
    openScreen("Anniversary_activity");
}));
Page shipsProps("Ship of war: help", asVeteran([](Node&) { createNode<The_ship_of_war_begin>()->show(); }));
Page shipsUpgrades("Ship of war: upgrades", asVeteran([](Node&) {
    EfficientPromotionsHandler::renewActivities();
    make<The_ship_of_war_handler>()->refresh();
    The_ship_of_war_other::create(The_ship_of_war_other::Upgrades)->slideIn();
}));

Page rules("Rules", [](Layer& stage) {
    asPlayer(stage, [](Node&) {
        createDescribeInfo("Who joins a regatta sails once a day. The fastest ship of the week is crowned.\n\nNobody may fire at another "
                           "sail. Whoever runs aground starts again from the last buoy.",
            "The rules of the regatta");
    });
});

// The points race with its two rankings, as the server sends them
Ref<WarActivity> rankings()
{
    // Each of the two lists holds its type, a count with its prizes, and a count with its ranks. A
    // count must equal the number of loop passes behind it, or the reader loses its place in all
    // that follows.
    client::IoBuffer lists;
    lists.writeShort(2);
    for (int type : { MilitaryMatchRankList::Players, MilitaryMatchRankList::Alliances }) {
        lists.writeByte(type);
        lists.writeShort(4);
        // The prizes cover ranks without gap or overlap: step 0 is for rank 1 alone, step 1 for 2
        // to 4, step 2 for 5 to 9 and step 3 for 10 to 16. Ranks 17 to 30 get none.
        for (int step = 0; step < 4; ++step) {
            lists.writeShort(step);
            // the first and the last rank that get this prize, and the points that they need
            for (int number : { step * step + 1, (step + 1) * (step + 1), 0 })
                lists.writeInt(number);
            lists.writeByte(0);
            // The rewards shrink but never reach zero: 1000, 500, 333 and 250 gems by integer
            // division, with 4, 3, 2 and 1 items.
            practice::writeRewards(lists, { { AwardObj::Gems, 1000 / (step + 1) }, { AwardObj::Item, 4 - step, 3001 } });
        }
        lists.writeShort(30);
        for (int rank = 1; rank <= 30; ++rank) {
            // A type other than zero gets fleet names, so this relies on Players being the zero
            // value. Among the players, rank 12 bears the captain's name and the others share one.
            lists.writeUtf(type ? "Fleet of the " + std::to_string(rank) + ". sea" : rank == 12 ? "Captain Practice" : "Commodore Reed");
            // Points fall as the rank grows, from 90000 for the first to 3000 for the thirtieth,
            // so the list arrives already sorted.
            lists.writeInt(90000 / rank);
            lists.writeByte(0);
            lists.writeByte(60 - rank);
        }
    }
    auto race = make<WarActivity>();
    // The reader gets the address of a local buffer, so it must take everything over before this
    // function returns.
    race->bytesReadTheRankListDict(&lists);
    return race;
}

Page ranking("Race ranking",
    [](Layer& stage) { asPlayer(stage, [](Node&) { WarfareRankScene::create(rankings(), MilitaryMatchRankList::Players)->slideIn(); }); });

Page prizes("Race prizes", [](Layer& stage) {
    asPlayer(stage, [](Node&) {
        // The reference points into a race that only a temporary Ref holds. It lasts to the end of
        // the statement, which covers create() and slideIn().
        WarfareAwardScene::create(*rankings()->getOneMilitaryMatchRankListWithType(MilitaryMatchRankList::Players))->slideIn();
    });
});

// Opens the market of the treasure island, as if the player had just found it.
void openMarket()
{
    // The move is written as a byte, an integer, four bytes and nine integers. Market, third of
    // the four bytes, is what makes this find a market.
    client::IoBuffer move;
    move.writeByte(3);
    move.writeInt(0);
    for (int number : { 24, 0, int(TreasurIslandManager::Market), 9 })
        move.writeByte(number);
    for (int number : { 2018, 5, 25, 2021, 10, 60, 4002, 1, 12000 })
        move.writeInt(number);
    // The result of find() is used at once, so the manager must already exist; the page gets here
    // through listActivities(), which renews the activities first. The market is created only
    // after the move has been read.
    ActivityManager::find<TreasurIslandManager>()->bytesMoveRead(&move, false);
    createNode<TIMarket>()->slideIn();
}

// open is called before this function returns, so a reference is enough even for a lambda that was
// converted to a temporary std::function.
void listActivities(const std::function<void()>& open)
{
    EfficientPromotionsHandler::renewActivities();
    open();
}

Page island("Treasure island", asVeteran([](Node&) { listActivities([] { openScreen("TreasurIslandScene"); }); }));
Page islandMarket("Treasure island: market", asVeteran([](Node&) { listActivities(openMarket); }));
Page hands("Treasure island: hand game", asVeteran([](Node&) { MoraGame::create({})->show(); }));
Page goldDie("Treasure island: gold die", asVeteran([](Node&) { GoldDiceChooser::create({})->show(); }));
Page voyage("Old sea chart", asVeteran([](Node&) { listActivities([] { openScreen("ShippingActivityScene"); }); }));

Page questions("Questionnaire", [](Layer& stage) { asPlayer(stage, [](Node&) { openScreen("Questionnaire"); }); });

} // namespace
