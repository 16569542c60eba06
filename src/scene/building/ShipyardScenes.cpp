/*
 * Supplies what sets three production screens apart: how many ships may be made at once, how a
 * ship is described, and why it can't be made yet. Each lock test looks up the player's yards
 * anew, compares a level with the needed one and returns the reason as text, or an empty text if
 * nothing stands in the way. The refit screen inherits the shipyard's description and count, and
 * the advancement screen inherits the refit screen's way of making a product.
 */
#include "scene/building/ShipyardScenes.h"

#include "engine/draw/Sprite.h"
#include "engine/text/Label.h"
#include "game/core/Global.h"
#include "game/fleet/OwnedShips.h"
#include "sample/Factories.h"
#include "sample/building/PropBuilding.h"
#include "sample/island/Island.h"
#include "sample/prop/Ship.h"
#include "sample/role/Player.h"

#include <algorithm>

using namespace engine;

namespace {

// Returns the text's right edge.
float addText(Node& line, float x, const std::string& words)
{
    auto text = Label::create(words, "Helvetica-Bold", 21);
    text->setColor({ 255, 224, 138 });
    // With the anchor at the left edge, `x` plus the width is the right edge that the caller gets
    // back.
    text->setAnchorPoint(0, 0.5f);
    text->setPosition(x, line.getContentSize().height / 2);
    line.addChild(text);
    return x + text->getContentSize().width;
}

} // namespace

int ChuanWuScene::mostPieces(int) const { return Ship::m_NewMaxproduceNum; }

std::string ChuanWuScene::countOf(int sid) const { return ownedShips(sid); }

Ref<Node> ChuanWuScene::makeDescription(int sid) const
{
    const auto* ship = PropFactory::instance()->getSample<Ship>(sid);
    if (!ship)
        return nullptr;
    auto line = Node::create();
    line->setContentSize(540, 34);
    float right = addText(*line, 0, Global::translate("ship_values", ship->getAttack(), ship->getLife(), ship->getCarryResource()));
    constexpr int unarmed = 9;
    // A ship of this attack type gets neither icon nor type name, so the line ends after its
    // values.
    if (ship->getAttackType() == unarmed)
        return line;
    // One string serves twice: type 3 needs the picture "pro_ship_attacktype_3.png" and the text
    // key "pro_ship_attacktype_3".
    std::string type = "pro_ship_attacktype_" + std::to_string(ship->getAttackType());
    auto icon = Sprite::createWithSpriteFrameName(type + ".png");
    icon->setScale(line->getContentSize().height / icon->getContentSize().height);
    icon->setPosition(right + 40, line->getContentSize().height / 2);
    line->addChild(icon);
    addText(*line, right + 64, Global::translate(type));
    return line;
}

// Without a refit yard, the screen only has the page on which the player can build it.
std::vector<const char*> UpgradeBuildingScene::pageNames() const
{
    if (Global::player->getIsland()->getBuildingByType(Building::RefitYard).empty())
        return {};
    return { "upgradeShip", "chuanwu_scene_process" };
}

std::string UpgradeBuildingScene::lockOf(int, int sid) const
{
    std::vector<Ref<Building>> yards = Global::player->getIsland()->getBuildingByType(Building::Shipyard);
    auto best = std::ranges::max_element(yards, {}, [](const Ref<Building>& yard) { return yard->getLevel(); });
    // Without a shipyard, the sample stands in, so that there is still a sid by which to look up
    // the needed level. The reached level is then 0 and the needed one at least 1, so the ship
    // stays locked.
    auto* yard = best == yards.end() ? BuildingFactory::instance()->getSample<PropBuilding>(Building::Shipyard) : as<PropBuilding>(*best);
    int needed = std::max(levelFor(yard->getBuildPropSid(), sid), 1);
    int reached = best == yards.end() ? 0 : yard->getLevel();
    if (reached < needed)
        return Global::translate("chuanwu_change_level_require", needed);
    // This comes second, so a shipyard that is too low is named before an unfinished refit yard.
    return getLevel() > 0 ? "" : Global::translate("refit_yard_unfinished");
}

Ref<Object> UpgradeBuildingScene::makeProduct(int sid) const
{
    Ref<Ship> ship = PropFactory::instance()->create<Ship>(sid);
    if (ship)
        ship->setIsUpgrade(true);
    return ship;
}

std::string AdvancedBuildingScene::lockOf(int neededLevel, int) const
{
    std::vector<Ref<Building>> yards = Global::player->getIsland()->getBuildingByType(Building::AdvancementYard);
    int needed = std::max(neededLevel, 1);
    // The test for an empty list has to come first, since front() needs an element.
    bool isReached = !yards.empty() && yards.front()->getLevel() >= needed;
    return isReached ? "" : Global::translate("advanced_building_level_require", needed);
}
