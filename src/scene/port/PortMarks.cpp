/*
 * Makes a menu of pulsing signs over places of the port, one for each entry of the table of marks.
 * All signs are created at once, and a tap on one passes the entry's screen to the caller's
 * function. Afterwards only their visibility changes: the refresh asks each entry's condition
 * about the current player. The entry's index serves as the tag that joins sign and condition.
 */
#include "scene/port/PortMarks.h"

#include "common/OpeningLevels.h"
#include "engine/draw/Sprite.h"
#include "engine/widget/MenuItemSprite.h"
#include "game/alliance/Alliance.h"
#include "game/campaign/FightMode.h"
#include "game/core/Global.h"
#include "game/officer/OfficerSystem.h"
#include "sample/island/Island.h"
#include "sample/role/Bubble.h"
#include "sample/role/Player.h"
#include "scene/main/ShortcutNode.h"
#include "scene/port/HomeView.h"
#include "ui/KeepFresh.h"

#include <algorithm>
#include <iterator>

using namespace engine;

// Where two signs have the same place, the later sign hides the earlier.
const PortMarks::Mark PortMarks::marks[] = {
    { { 299, 1190 }, "hud_mark.png", "AllianceScene", &PortMarks::hasBubble<Bubble::alliance> },
    { { 299, 1190 }, "handon.png", "AllianceScene", [](const Player& player) { return player.getIsInvitedByAlliance(); } },
    { { 299, 1190 }, "red_envelopes_tip_icon.png", "AllianceScene",
        [](const Player& player) { return player.isShowBubble(Bubble::alliance, Alliance::eventPaychecks); } },
    { { 1048, 1105 }, "CrossServerWarIcon.png", "ActivityScene", [](const Player&) { return FightMode::tournament.hasWork(); } },
    { { 1048, 1105 }, "hud_mark.png", "ActivityScene",
        [](const Player& player) { return hasBubble<Bubble::rewards>(player) || (!FightMode::areSeen && FightMode::isWorkLeft()); } },
    { { 660, 785 }, "hud_mark.png", "BulletinScene", &PortMarks::hasNews },
    { { 402, 800 }, "hud_mark.png", "OfficerCollegeScene",
        [](const Player& player) { return player.getLevel() >= OpeningLevels::officers && hasOfficerNews(player); } },
    { { 402, 800 }, "officerequipment_minecar.png", "OfficerCollegeScene",
        [](const Player&) { return OfficerSystem::instance().isMineFull(); } },
    { { 240, 930 }, "hud_mark.png", "spyMainScene",
        [](const Player& player) { return player.getLevel() >= OpeningLevels::spies && hasBubble<Bubble::spies>(player); } },
    { { 1581, 950 }, "row_yard.png", "NewShipProduceScene", &PortMarks::hasDamagedShips },
};

// The area is a template argument so that each instance has the plain signature of a condition and
// fits into the table.
template <int area> bool PortMarks::hasBubble(const Player& player) { return player.isShowBubble(area, 0); }

bool PortMarks::hasOfficerNews(const Player& player)
{
    constexpr int doors[] = { OfficerBubble::Library, OfficerBubble::Awakening, OfficerBubble::SuperChips, OfficerBubble::Formations,
        OfficerBubble::AnySearch, OfficerBubble::FreeBox, OfficerBubble::ReadyToJoin };
    // One door with news is enough, and the search stops there.
    return std::ranges::any_of(doors, [&player](int door) { return player.isShowBubble(Bubble::officers, door); });
}

bool PortMarks::hasNews(const Player& player) { return player.getHasNewBulletin() || player.getHasNewSystemNews(); }

bool PortMarks::hasDamagedShips(const Player& player)
{
    // The level is tested first, so below it the island isn't asked at all.
    return player.getLevel() >= OpeningLevels::stealthYard && !player.getIsland()->getDamageNewShipLish().empty();
}

Ref<CCScrollMenu> PortMarks::create(const std::function<void(std::string_view screen)>& open)
{
    auto menu = CCScrollMenu::create();
    menu->setAnchorPoint(0, 0);
    for (std::size_t i = 0; i < std::size(marks); ++i) {
        Ref<Sprite> bubble = HomeView::makeBubble(marks[i].icon);
        ShortcutNode::pulse(*bubble);
        // The function is captured by copy, because the items outlive this call while the
        // parameter is only a reference.
        auto item = MenuItemSprite::create(bubble, bubble, nullptr, [open, screen = marks[i].screen](Object*) { open(screen); });
        item->setPosition(marks[i].place);
        // The tag must be the index in the table, since the refresh below finds the sign by it and
        // uses the result without a check.
        menu->addChild(item, 0, static_cast<int>(i));
    }
    // Each refresh reads Global::player anew, so the signs follow the current player object; it
    // must not be null then.
    keepFresh(menu, [](Node& node) {
        for (std::size_t i = 0; i < std::size(marks); ++i)
            node.getChildByTag(static_cast<int>(i))->setVisible(marks[i].isDue(*Global::player));
    });
    return menu;
}
