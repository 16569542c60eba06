/*
 * Offers a page of buttons, each opening one of the game's tips, and a second page that shows many
 * rewards at once. Award tips go to AwardPane with lists taken from rewards() and rareRewards().
 * The other tips go through openTip, which wraps a name and a parameter the way ShowTips expects
 * them. Both pages do their work in a callback handed to asPlayer, and the buttons build most of
 * their parameters when tapped.
 */
#include "gallery/GamePage.h"

#include "dialogs/AwardPane.h"
#include "engine/base/Values.h"
#include "engine/widget/MenuItem.h"
#include "game/core/Global.h"
#include "sample/Factories.h"
#include "sample/activity/ShippingPortInfo.h"
#include "sample/island/BossIsland.h"
#include "sample/island/EnemyTroop.h"
#include "sample/island/Island.h"
#include "sample/prop/Equipment.h"
#include "sample/prop/EquipmentMaterial.h"
#include "sample/role/Player.h"
#include "scene/ShowTips.h"

using namespace engine;

namespace {

// The list is built on the first call and never deleted, so the reference stays valid to the end
// of the program. It has nine entries, which the button for nine rewards relies on. The amount of
// five thousand million does not fit in 32 bits.
const AwardPane::Awards& rewards()
{
    static const auto* list = new AwardPane::Awards { { 7, 50 }, { 5, 5'000'000'000 }, { 8, 3, 2021 }, { 16, 1, 40111 }, { 17, 1, 60001 },
        { 17, 12, 61001 }, { 6, 1200 }, { 13, 5 }, { 10, 300 } };
    return *list;
}

// One reward of each type that rewards() lacks
const AwardPane::Awards& rareRewards()
{
    // None of these nine types occurs in rewards(), so the two lists together show each reward
    // just once. A type added to one list should not be added to the other.
    static const auto* list = new AwardPane::Awards { { 1, 200 }, { 2, 200 }, { 3, 200 }, { 4, 20 }, { 14, 1 }, { 18, 250 }, { 19, 40 },
        { 21, 7 }, { 23, 2, 1 } };
    return *list;
}

// The count must not exceed the nine entries of rewards(), or the end iterator would pass the end
// of the list. A count of 4 gives the types 7, 5, 8 and 16.
AwardPane::Awards first(std::size_t count) { return { rewards().begin(), rewards().begin() + static_cast<std::ptrdiff_t>(count) }; }

void openTip(const char* name, Ref<Object> param, bool alwaysPane = false)
{
    // The menu item is never added to a page. It is there to carry the TipItem as its user object,
    // since createTips takes its tip from a menu item. The parameter may be null, as it is for the
    // tips that are opened by name alone.
    auto item = MenuItem::create();
    item->setUserObject(TipItem::create(name, std::move(param)));
    ShowTips::createTips(item.get(), alwaysPane);
}

Ref<BossIsland> makeBoss()
{
    auto boss = make<BossIsland>();
    // The assignment goes through the returned reference and so replaces the boss's own array. The
    // text has fifteen numbers in three runs of five, which begin with 0, 1 and 2.
    boss->getTroopArray() = EnemyTroop::parse("0,10005,1200,5000,300,1,10003,800,2500,200,2,10001,300,900,80");
    // The comma makes both calls one statement, so both belong to the loop although it has no
    // braces. Every troop is left with 120 of 300.
    for (const Ref<WorldBossTroopInfo>& troop : boss->getTroopArray())
        troop->setNumber(120), troop->setTotalNumber(300);
    return boss;
}

Page manyRewards("Tips of many rewards", [](Layer& stage) {
    asPlayer(stage, [](Node&) {
        // A copy is extended here, because rewards() is shared and constant. The result has
        // eighteen entries.
        AwardPane::Awards all = rewards();
        all.insert(all.end(), rareRewards().begin(), rareRewards().end());
        AwardPane::showPictures(all);
    });
});
Page tips("Tips", [](Layer& stage) {
    asPlayer(stage, [](Node& page) {
        struct Tip {
            const char* caption;
            std::function<void()> open;
        };
        // These two objects are made once, when the page is filled, and the closures below capture
        // their Refs by value. The objects therefore outlive this function and are the same at
        // every tap.
        Ref<Equipment> piece = EquipmentFactory::instance()->create<Equipment>(40131);
        piece->setLevel(5);
        Ref<EquipmentMaterial> material = EquipmentFactory::instance()->create<EquipmentMaterial>(41201);
        material->setNum(5);
        // The table is local and is gone when the page has been filled, so no closure may refer to
        // the table itself. A closure that looks something up, such as the player's building for
        // the last button, does so when it is tapped and not while the page is being filled.
        const Tip all[] = {
            { "Prop", [] { openTip("prop_tip.ccbi", make<Integer>(2021)); } },
            { "Officer", [] { openTip("prop_tip.ccbi", make<Integer>(60001)); } },
            { "Equipment", [=] { openTip("equipment_tips.ccbi", piece); } },
            { "Material", [=] { openTip("equipment_tips.ccbi", material); } },
            { "Ship", [] { openTip("ship_tip.ccbi", make<Integer>(10001)); } },
            { "Shared ship",
                [] {
                    openTip("share_ship_info.ccbi",
                        make<String>("10007-100:20:10:25.00-101:5:0-108:10:0:0.00-102:3:2-103:0:0-106:1:0-107:0:0"));
                } },
            { "One reward", [] { AwardPane::showPictures(first(1)); } },
            { "Four rewards", [] { AwardPane::showPictures(first(4)); } },
            { "Nine rewards", [] { AwardPane::showPictures(rewards()); } },
            { "Rare rewards", [] { AwardPane::showPictures(rareRewards()); } },
            { "A sentence", [] { AwardPane::show("You receive: Skill Book*3,Gems*50"); } },
            { "A reward", [] { openTip("daily_award_pane_2.ccbi", make<AwardItem>(rewards()[2])); } },
            { "A cost", [] { openTip("daily_award_pane_2.ccbi", make<String>("2,5000000")); } },
            { "A port",
                [] {
                    // The array's order matters to whoever reads it by position: first the list of
                    // awards, then the port.
                    auto news = make<Array>();
                    news->add(make<AwardList>(first(1)));
                    news->add(ActivityFactory::instance()->create<ShippingPortInfo>(101));
                    openTip("shipping_award_pane.ccbi", news);
                } },
            { "Rank", [] { openTip("player_rank_tip.ccbi", nullptr); } },
            { "Leadership", [] { openTip("player_leader_tip.ccbi", nullptr); } },
            { "Honour", [] { openTip("player_honor_tip.ccbi", nullptr); } },
            { "Skill", [] { openTip("player_skill_tip.ccbi", make<Integer>(1001)); } },
            { "Battle honour", [] { openTip("powerHonor.ccbi", nullptr); } },
            { "Titles", [] { openTip("player_tittle_tip.ccbi", nullptr); } },
            { "Donations", [] { openTip("alliance_donate_tip.ccbi", nullptr); } },
            { "Challenge", [] { openTip("activity_challenge_tip.ccbi", nullptr); } },
            { "Boss", [] { openTip("world_boss_fleet_info.ccbi", makeBoss()); } },
            { "Grand draw", [] { openTip("support_center_lotto_tip.ccbi", make<Integer>(2)); } },
            { "Building", [] { openTip("build_resource_tip", Ref<Object>(Global::player->getIsland()->getBuildingByIndex(1))); } },
        };
        float x = 120;
        float y = 820;
        for (const Tip& tip : all) {
            addButton(page, tip.caption, { x, y }, tip.open);
            // The buttons run through x = 120, 320 and 520 and then start again at 120. The next
            // line tests the new x, so it must come after this one: the fourth button is the first
            // to move down, from 820 to 754.
            x = x > 500 ? 120 : x + 200;
            y -= x == 120 ? 66 : 0;
        }
    });
});

} // namespace
