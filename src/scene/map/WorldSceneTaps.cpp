/*
 * Answers taps on the cells of the world map. A tap on an island either opens a popup at once from
 * what the map already knows, or keeps the island in m_tapped and asks a server for details;
 * showTapped later takes the island out again and opens the screen that fits the answer. A tap on
 * water plays a short frame animation and then offers to move the home there, for a prop, for
 * gems, or with a button that leads to the gem store. Cells count from 0 inside and from 1 in what
 * the player sees.
 */
#include "common/IslandKind.h"
#include "common/ItemSid.h"
#include "common/Requests.h"
#include "common/ServerPort.h"
#include "dialogs/AnimationLayer.h"
#include "dialogs/PromptDialogLayer.h"
#include "engine/action/Actions.h"
#include "engine/draw/NineSlice.h"
#include "engine/widget/MenuItem.h"
#include "game/alliance/Alliance.h"
#include "game/core/Command.h"
#include "game/shop/Cashier.h"
#include "game/shop/IslandMoveHandle.h"
#include "sample/Factories.h"
#include "sample/prop/Prop.h"
#include "sample/role/Player.h"
#include "scene/boss/WorldBossScene.h"
#include "scene/campaign/EliteMonsterScene.h"
#include "scene/map/CityInfoScene.h"
#include "scene/map/WorldScene.h"

using namespace engine;

namespace {

// The request for the details of a single island, which depends on the island's type
struct Question {
    int type; // IslandKind, 0 for players' homes
    int serverPort;
    int command;
    int action;
};
// Stands apart from the others because it is chosen by what the island is, not by its type number.
// showTapped also compares the event's action id with the one given here.
constexpr Question home { 0, ServerPort::fleet, FleetRequest::GetHome, 3002 };
constexpr Question others[] = { { IslandKind::seaBoss, ServerPort::seaBoss, SeaBossRequest::GetBoss, 3006 },
    { IslandKind::nian, ServerPort::activity, ActivityRequest::GetNian, 3009 },
    { IslandKind::eliteMonster, ServerPort::fleet, FleetRequest::GetMonster, 3010 } };

// Copies what the map knows of an island. Only the coordinates are shifted: an island in column 0
// and row 4 gets X 1 and Y 5, while the index stays as it is.
Ref<TargetInfo> targetFor(const PreviewIsland& island)
{
    auto target = make<TargetInfo>();
    target->setName(island.getName());
    target->setX(MapGrid::getColByindex(island.getIndex()) + 1);
    target->setY(MapGrid::getRowByindex(island.getIndex()) + 1);
    target->setIndex(island.getIndex());
    target->setState(island.getState());
    target->setLevel(island.getLevel());
    target->setType(island.getType());
    return target;
}

} // namespace

void WorldScene::choiceIsland(Object* button)
{
    Ref<PreviewIsland> island(islandOn(as<Node>(button)->getTag()));
    if (!island)
        return;
    // A camouflaged island is asked about like a home, whatever its type. As the question is then
    // already set, the loop below can't replace it with one for a boss or monster.
    const Question* question = island->getIsPlayer() || island->getCamouflage() ? &home : nullptr;
    for (const Question& other : others)
        if (!question && other.type == island->getType())
            question = &other;
    // For the remaining types there is no request, so the popup has to make do with what the map
    // knows.
    if (!question) {
        auto popup = CityInfoScene::create();
        popup->setTargetInfo(targetFor(*island));
        return popup->show(*getParent());
    }
    // Kept before the request goes out, since showTapped needs the island together with the
    // answer.
    m_tapped = island;
    access(question->serverPort, command(question->command).number(island->getIndex()), question->action);
}

void WorldScene::showTapped(client::ActionEvent& event)
{
    // Empties m_tapped in the same step, so one tap opens at most one screen. An event that comes
    // while no island is waiting is ignored.
    Ref<PreviewIsland> island = std::exchange(m_tapped, nullptr);
    if (!island)
        return;
    // The action id decides here and not the island's class, because camouflaged islands are asked
    // about as homes too.
    if (event.actionId() == home.action)
        return showIslandInfo(event, island.get());
    if (Ref<EliteMonsterIsland> monster(as<EliteMonsterIsland>(island)); monster && event.reply())
        return EliteMonsterScene::open(targetFor(*island), monster, *event.reply());
    if (Ref<BossIsland> boss(as<BossIsland>(island)); boss && event.reply())
        WorldBossScene::open(targetFor(*island), boss, *event.reply());
}

void WorldScene::showIslandInfo(client::ActionEvent& event, PreviewIsland* island)
{
    client::IoBuffer* answer = event.reply();
    if (!answer)
        return;
    Ref<TargetInfo> target = targetFor(*island);
    target->setIsPlayer(true);
    target->setPlayerSid(island->getPlayerSid());
    // The reads follow the order of the fields in the answer. Dropping one, moving it or changing
    // its width would shift all that come after it.
    target->setRankLevel(answer->readUnsignedByte());
    target->setPower(answer->readInt());
    target->setAllianceName(answer->readUtf());
    target->setPlayerBoom(answer->readInt());
    target->setPlayerBoomLimit(answer->readInt());
    target->setPlayerHeadSid(answer->readInt());
    target->setPlayerFrameSid(answer->readInt());
    target->setPlayerTittleSid(answer->readUnsignedShort());
    // Level and state from the answer replace the values that targetFor copied from the map.
    target->setLevel(answer->readByte());
    target->setState(answer->readByte());
    bool isAlly = Alliance::isOwn(target->getAllianceName());
    Ref<CityInfoScene> popup = isAlly ? Ref<CityInfoScene>(AllianceCityInfoScene::create()) : CityInfoScene::create();
    popup->setTargetInfo(target);
    popup->show();
}

// Shows a frame around the tapped cell, and then offers to move the player's home there. A tap beside the open small map closes that.
void WorldScene::choiceWater(Object* button)
{
    if (MenuItem::isSecondTap) // the first of two quick taps has just closed the small map
        return;
    if (m_miniMap->isOpen())
        return toggleMiniMap();
    // Seconds for each of the two fades. The frame takes 0.6 seconds in all, and the animation
    // layer is given the same 0.6, so both follow from this number.
    constexpr float half = 0.3f;
    int cell = as<Node>(button)->getTag();
    AnimationLayer::instance()->increaseCountWithTime(2 * half);
    auto frame = NineSlice::createWithSpriteFrameName("guide_click_border.png");
    frame->setAnchorPoint(0.5f, 0.5f);
    frame->setContentSize(cellWidth, cellHeight);
    frame->setPosition(centreOf(cell));
    frame->setOpacity(0);
    // The prompt opens after both fades and before removeSelf, which takes away the frame that
    // runs this sequence.
    frame->runAction(sequence(fadeIn(half), fadeOut(half), call([this, cell](Node*) { openWaterPrompt(cell); }), removeSelf()));
    m_map->addChild(frame, 2);
}

void WorldScene::openWaterPrompt(int cell)
{
    auto* prop = PropFactory::instance()->getSample<Prop>(ItemSid::surveyOrders);
    if (!prop)
        return;
    int x = getColByindex(cell) + 1;
    int y = getRowByindex(cell) + 1;
    // Zero or less means that the player can pay. With a cost of 100 and 30 gems it is 70, the
    // number that the alert names.
    std::int64_t lacking = prop->getGemCost() - Global::player->getGemNum();
    bool hasProp = Global::player->getPropNum(ItemSid::surveyOrders) > 0;
    // The second argument is true only if the player had no prop, neither when asked nor on
    // confirming. Whoever was asked with a prop in hand gets false, even if it is gone by now.
    auto move = [cell, hasProp](Object*) {
        const bool hasNow = Global::player->getPropNum(ItemSid::surveyOrders) > 0; // they may have come while the player was asked
        make<IslandMoveByLocationHandle>()->moveTo(cell, !hasProp && !hasNow);
    };
    DialogButton button { Global::translate("confirm"), move };
    std::string text;
    if (hasProp)
        text = Global::translate("move_island_tip1", Global::translate(prop->getName()), x, y);
    else if (lacking <= 0)
        text = Global::translate("move_island_tip2", prop->getGemCost(), x, y);
    else {
        text = Global::translate("move_island_alert", lacking);
        // Replaces the move, so this button only opens the gem store and the home stays where it
        // is.
        button = { Global::translate("buy"), { Cashier::instance(), &Cashier::openGemStore } };
    }
    PromptDialogLayer::create({}, text, button, { Global::translate("cancel") })->show();
}
