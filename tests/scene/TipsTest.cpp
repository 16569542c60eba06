/*
 * Checks what reward panes, tips and prompts tell, using a player that is built on the spot.
 * load() writes a PlayerState into a buffer and lets Role read it, which gives the tests a
 * Global::player; they then change that player or hand values to AwardPane, ShowTips or
 * PromptHandle and compare texts(). The player and the prompts are shared by the whole program, so
 * the fixture has to clear both away after each test.
 */
#include "client/ClientHelpers.h"
#include "dialogs/AwardPane.h"
#include "engine/base/Values.h"
#include "engine/draw/SpriteFrameCache.h"
#include "game/core/Global.h"
#include "game/core/PromptManager.h"
#include "game/fleet/ShipBonuses.h"
#include "game/main/PromptHandle.h"
#include "game/reward/RewardLook.h"
#include "kit/str_kit.h"
#include "sample/AwardObj.h"
#include "sample/Factories.h"
#include "sample/building/Building.h"
#include "sample/island/Island.h"
#include "sample/role/AttrAdjustment.h"
#include "sample/role/Player.h"
#include "sample/task/Task.h"
#include "sample/technology/Technology.h"
#include "scene/ShowTips.h"
#include "server/PlayerState.h"
#include "stage/Assets.h"
#include "stage/GameStage.h"

using namespace engine;
using testing::AllOf;
using testing::Contains;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;
using testing::StartsWith;

namespace {

constexpr int battleship = 10001;
constexpr int allShipsAttack = 224;

// These tests need no server, since tips only read the player.
class TipsTest : public GameStage {
protected:
    TipsTest()
    {
        useGameData();
        load();
    }
    // The timer is stopped first, because the island is reached through Global::player and can't
    // be found once that is null. Prompts may still be waiting for their turn here; clearing them
    // keeps them out of the next test.
    ~TipsTest() override
    {
        Global::player->getIsland()->stopTimer();
        Global::player = nullptr;
        PromptManager::instance()->clear();
    }
    // Both the state and the block are made with the same time, so the times in the block fit
    // together. A test can call this again to go on as a fresh player, but should stop the timer
    // of the old island before.
    static void load()
    {
        int now = client::currentTimeSeconds();
        practice::PlayerState state = practice::PlayerState::settled(now);
        state.name = "Anna";
        client::IoBuffer block;
        state.write(block, now);
        Role::bytesReadRole(&block);
    }
    // Activates a menu item directly instead of tapping it, so the item needs neither a place nor
    // a parent. The half second gives the tip time to open before a test reads the texts.
    void openTip(const char* name, Ref<Object> param = nullptr)
    {
        auto item = MenuItem::create();
        ShowTips::attach(*item, name, std::move(param));
        item->activate();
        pass(0.5f);
    }
    void tapBeside()
    {
        tap({ 320, 4 });
        pass(0.5f);
    }
    // The first amount doesn't fit into 32 bits, and each further one is its own index. So
    // gems(12) holds 5000000000 and then 1 to 11, and finding "x11" proves that the last reward is
    // shown.
    static AwardPane::Awards gems(int count)
    {
        AwardPane::Awards awards;
        for (int i = 0; i < count; ++i)
            awards.emplace_back(7, i == 0 ? 5'000'000'000 : i);
        return awards;
    }
};

} // namespace

TEST_F(TipsTest, RewardsShowWithTheirWholeAmountsUntilATap)
{
    AwardPane::showPictures(gems(1));
    pass(0.5f);
    EXPECT_THAT(texts(), Contains("You receive Gems x5000000000"));
    tapBeside();
    EXPECT_THAT(texts(), IsEmpty());

    // A single reward is told in a sentence with all its digits; among several, the large amount
    // has the short form of getLongNumString.
    AwardPane::showPictures(gems(12));
    pass(0.5f);
    EXPECT_THAT(texts(), AllOf(Contains("x" + str_kit::getLongNumString(5'000'000'000)), Contains("x11")));
    tapBeside();
    // An empty list must open nothing, so there is no pane to tap away.
    AwardPane::showPictures(gems(0));
    EXPECT_THAT(texts(), IsEmpty());
}

TEST_F(TipsTest, EveryKindOfRewardHasANameAndAPicture)
{
    // Types without a sid leave it at 0. Type 16 stands here twice, once with the sid used for
    // type 9 and once with that of type 12, since it has to find a name and a picture for both.
    const struct {
        int type;
        int sid = 0;
    } kinds[] = { { 1 }, { 2 }, { 3 }, { 4 }, { 5 }, { 6 }, { 7 }, { 8, 2021 }, { 9, 40111 }, { 10 }, { 12, 41201 }, { 13 }, { 14 },
        { 16, 40111 }, { 16, 41201 }, { 17, 60001 }, { 18 }, { 19 }, { 20 }, { 21 }, { 22 } };
    // The sheets must be in the cache before the loop, as find() is asked there for each icon by
    // its name.
    for (const char* sheet : { "common2.plist", "props.plist", "equipment.plist", "officers.plist" })
        SpriteFrameCache::instance().addSheet(sheet);
    for (auto [type, sid] : kinds) {
        SCOPED_TRACE(type);
        RewardLook look = RewardLook::of(type, sid);
        // Keys of translations contain underscores, as in "sample_prop_name_2021", so an
        // underscore in a name or description gives away a key that has no text.
        EXPECT_THAT(look.name, AllOf(Not(IsEmpty()), Not(HasSubstr("_"))));
        EXPECT_THAT(look.description, Not(HasSubstr("_")));
        EXPECT_TRUE(SpriteFrameCache::instance().find(look.icon)) << look.icon;
        AwardPane::showPictures(AwardPane::Awards { AwardObj(type, 5, sid) });
        EXPECT_THAT(texts(), Contains("You receive " + look.name + " x5"));
        // Closes the pane before the next round, so that each text is looked for among those of
        // its own reward.
        tapBeside();
    }
    // Rewards that the static data doesn't know have a name, too.
    for (auto [type, sid] : { std::pair(8, 65000), { 23, 65000 }, { 99, 0 } })
        EXPECT_THAT(RewardLook::of(type, sid).name, AllOf(Not(IsEmpty()), Not(HasSubstr("_"))));
}

TEST_F(TipsTest, AListFromTheServerIsToldInASentence)
{
    // The list is a byte with the count, then for each reward a byte for the type and eight bytes
    // for the amount. A prop with an amount above 0 is followed by two bytes for its sid.
    client::IoBuffer list;
    list.writeByte(3);
    auto write = [&list](int type, std::int64_t amount) {
        list.writeByte(type);
        list.writeLongLong(amount);
    };
    write(8, 0); // a reward with the amount 0 has no sid
    write(8, 2);
    list.writeShort(2021);
    write(7, 30);
    AwardPane::showWithData(&list, "award_redemption_text");
    EXPECT_THAT(texts(), Contains("You receive: " + Global::translate("sample_prop_name_2021") + "*2,Gems*30"));
    // Nothing may be left over. Had the reader taken a sid after the amount 0, it would have been
    // two bytes off from there on and the other rewards would be wrong.
    EXPECT_EQ(list.length(), 0);
}

TEST_F(TipsTest, EventsAreToldOverAnyScreen)
{
    auto prompts = make<PromptHandle>();
    prompts->changeO(nullptr, Building::eventFinished, Global::player->getIsland()->getBuildingByIndex(1));
    EXPECT_THAT(texts(), Contains(StartsWith("Finished: ")));
    Task task;
    prompts->changeO(nullptr, PromptHandle::eventTaskRewarded, &task);
    // Each reward takes three strings: name, amount and picture. The seven strings make two whole
    // rewards, and the single one at the end must not disturb them.
    task.getAward()
        = { "sample_general_exp", "12000", "player_exp.png", "sample_general_money", "12000", "resourse_normal_gold.png", "half" };
    prompts->changeO(nullptr, PromptHandle::eventTaskRewarded, &task);
    pass(0.5f);
    EXPECT_THAT(texts(), AllOf(Contains("x12000"), Contains("x" + str_kit::getLongNumString(12000))));
}

TEST_F(TipsTest, OfTwoBuildingsThatAreFinishedAtOnceBothAreTold)
{
    auto prompts = make<PromptHandle>();
    auto finished = [](int site) { return Global::player->getIsland()->getBuildingByIndex(site); };
    auto textOf = [&](int site) {
        return Global::translate("promptBuildFinish", Global::translate(finished(site)->getName()), finished(site)->getLevel());
    };
    // Both events come without any time passing between them.
    for (int site : { 1, 2 })
        prompts->changeO(nullptr, Building::eventFinished, finished(site));
    EXPECT_THAT(texts(), Contains(textOf(1)));
    // The second text may have to wait until the first has had its turn, so time runs here until
    // it appears.
    EXPECT_TRUE(runUntil([&] { return std::ranges::count(texts(), textOf(2)) > 0; }));
}

TEST_F(TipsTest, ATechnologyTellsWhatItBringsAlreadyAlsoOnceItIsFullyResearched)
{
    constexpr int tradeHouses = 205;
    auto technology = TechnologyFactory::instance()->create<Technology>(tradeHouses);
    // At the highest level there is no next one to describe, but the present bonus, 90 here, must
    // still be told.
    technology->setLevel(technology->getMaxLevel());
    openTip("daily_award_pane_2.ccbi", technology);
    EXPECT_THAT(texts(), Contains(HasSubstr(Global::translate("technology_now", 90))));
}

TEST_F(TipsTest, AnAlliancesShipGainsNothingByTheReadersOwnResearch)
{
    constexpr int battleships = 1, defence = 101;
    // Gives the reader 42 for the defence of battleships. If the tip counted it, a text with a
    // leading "+" would stand beside the defence.
    Global::player->getAttrAdjustment()->add(battleships, defence, 42, false);
    openTip("alliance_ship_tip.ccbi", make<Integer>(battleship));
    EXPECT_THAT(texts(), AllOf(Contains(Global::translate("officer_defence")), Not(Contains(StartsWith("+")))));
}

TEST_F(TipsTest, ASharedShipShowsItsOwnersNumbers)
{
    Global::player->getAttrAdjustment()->clear();
    openTip("ship_tip.ccbi", make<Integer>(battleship));
    auto plain = texts();
    tapBeside();
    Global::player->getAttrAdjustment()->add(allShipsAttack, 50, false);
    openTip("ship_tip.ccbi", make<Integer>(battleship));
    // Makes sure that the bonus changes the tip at all; otherwise the comparison with the shared
    // ship below would prove nothing.
    EXPECT_NE(texts(), plain);
    std::vector<std::string> strong = texts();
    tapBeside();
    // The text must be made while the owner's bonus is in force, since the player is replaced
    // right after.
    auto shared = make<String>(getStringOfShipAttr(battleship));

    // load() puts a new player in place of this one, and the destructor then reaches only the new
    // island. The old timer has to be stopped here.
    Global::player->getIsland()->stopTimer();
    load();
    Global::player->getAttrAdjustment()->clear();
    openTip("share_ship_info.ccbi", shared);
    // The line that begins with "currentNum" is in the tip of one's own ship but not in that of a
    // shared one. It and the empty texts are left out of the comparison; what remains must agree
    // in its order, too.
    std::erase_if(strong, [](const std::string& text) { return text.starts_with(Global::translate("currentNum")); });
    std::vector<std::string> shown = texts();
    std::erase(shown, "");
    std::erase(strong, "");
    EXPECT_EQ(shown, strong);
    tapBeside();

    // A ship without evasion of its own can get one from bonuses: all of it counts as bonus. For a value such as
    // defence, nothing is shown.
    openTip("share_ship_info.ccbi", make<String>("10091-101:50-103:7"));
    // The text is the sid 10091 and then pairs of attribute and value: 50 for the defence, 101,
    // and 7 for the evasion, 103. Only the 7 appears as a bonus.
    EXPECT_THAT(texts(), AllOf(Contains("+7%"), Not(Contains("+50.00"))));
    tapBeside();

    // Other players send these texts, so they can be damaged.
    for (const char* text : { "", "-", "7", "10001", "10001-", "10001-100-101:x-102:99999999999:99999999999", "10001-100:nan:inf:nan" })
        openTip("share_ship_info.ccbi", make<String>(text)), tapBeside();
    // Each damaged text was followed by a tap, so whatever opened must be gone by now.
    EXPECT_THAT(texts(), IsEmpty());
}
