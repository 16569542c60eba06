/*
 * Lists the types a building can turn into, each as a card with its price, and sends the order
 * after a confirmation. openFor is the way in, because it turns away empty sites and busy
 * buildings before init uses the building without a null check. The conditions are tested again
 * when a button is pressed, since the building may have changed while the screen was open. Events
 * from outside then either rebuild the list or close the screen.
 */
#include "scene/building/BuildingConvertScene.h"

#include "engine/draw/Sprite.h"
#include "engine/text/Label.h"
#include "game/building/BuildHandler.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/login/LoginHandle.h"
#include "game/shop/Cashier.h"
#include "sample/Factories.h"
#include "sample/building/Building.h"
#include "sample/building/PropBuilding.h"
#include "sample/island/Island.h"
#include "sample/role/Player.h"
#include "scene/building/BuildInfo.h"
#include "scene/building/JobQuestions.h"
#include "scene/port/ResourceRows.h"
#include "ui/ListPlace.h"

#include <algorithm>

using namespace engine;

namespace {

Building* buildingOn(int site) { return Global::player->getIsland()->getBuildingByIndex(site); }

// Needs a building on the site. The items are bare type numbers, which createInfoNode turns into
// cards.
ListItems findTargets(int site)
{
    ListItems targets;
    for (int type : BuildingConvertScene::targetsOf(buildingOn(site)->getType()))
        targets.push_back(make<Integer>(type));
    return targets;
}

bool isYard(int type) { return type == Building::Shipyard || type == Building::RefitYard; }

} // namespace

std::vector<int> BuildingConvertScene::targetsOf(int type)
{
    std::vector<int> kinds = { Building::Metal, Building::Oil, Building::Silicon };
    if (isYard(type))
        kinds = { Building::Shipyard, Building::RefitYard };
    // erase returns how many entries it removed, which tells whether the type belongs to the
    // group. Metal leaves Oil and Silicon, and Shipyard leaves RefitYard; Money removes nothing,
    // so the result is empty.
    return std::erase(kinds, type) ? kinds : std::vector<int> {};
}

int BuildingConvertScene::priceOf(int target) { return isYard(target) ? buildingConvertConst : resourcesBuildingConvertConst; }

bool BuildingConvertScene::canConvert(const Building& building)
{
    // A yard that is upgrading is refused here already, while for a mine in the same state the
    // refusal comes from findObstacle.
    if (isYard(building.getType()) && building.isUpgrading())
        return false;
    if (building.getType() != Building::Shipyard)
        return !targetsOf(building.getType()).empty();
    // Another shipyard of at least the same level has to remain. With levels 5 and 3 only the
    // lower one can go; with 5 and 5 either can. The argument must be the island's own object,
    // because a copy would find its original and pass.
    return std::ranges::any_of(Global::player->getIsland()->getBuildingByType(Building::Shipyard),
        [&building](const Ref<Building>& other) { return other != &building && other->getLevel() >= building.getLevel(); });
}

const char* BuildingConvertScene::findObstacle(int site)
{
    Building* building = buildingOn(site);
    if (!building)
        return "buildingConvert_no_building";
    if (building->isUpgrading())
        return "buildingConvert_no_upgrade";
    // Only a PropBuilding has a queue that can block the conversion; for other kinds the cast
    // gives null and no obstacle is reported.
    auto* producer = as<PropBuilding>(building);
    return producer && !producer->getProduceQueue().empty() ? "buildingConvert_no_produce" : nullptr;
}

void BuildingConvertScene::openFor(int site)
{
    if (const char* obstacle = findObstacle(site))
        return toast(obstacle);
    create(site)->slideIn();
}

bool BuildingConvertScene::init(int site)
{
    if (!PagedScreen::init())
        return false;
    // The site has to be set before the page is made, since makePage reads it to find the targets.
    m_site = site;
    m_type = buildingOn(site)->getType();
    setTitle(Global::translate("buildingConvert_title", Global::translate(buildingOn(site)->getName())));
    choose(FirstPage);
    return true;
}

Ref<Node> BuildingConvertScene::makePage(Page)
{
    auto page = Node::create();
    Size size = pageSize();
    Ref<Node> coins = ResourceRows::createHonourCoins();
    float top = size.height + tabsHeight - // this screen has no tabs, and uses their room
        coins->getContentSize().height;
    coins->setPosition(listLeft, top);
    page->addChild(coins);
    // The list stands at height 10 and is 20 shorter than the space under the coins, which leaves
    // a gap of 10 at both ends. With top at 700 it reaches from 10 to 690.
    m_list = BuildScrollView::create({ size.width, top - 20 }, findTargets(m_site), this, 10);
    m_list->setPosition(listLeft, 10);
    page->addChild(m_list);
    return page;
}

Ref<Node> BuildingConvertScene::createInfoNode(Object* item)
{
    int type = as<Integer>(item)->value;
    Ref<Building> target = BuildingFactory::instance()->create<Building>(type);
    Building* building = buildingOn(m_site);
    if (!target || !building)
        return nullptr;
    // The preview takes the level and site of the real building before the card is made, so its
    // yields are those the player would have after the conversion.
    target->setLevel(building->getLevel());
    target->setIndex(m_site);
    Ref<Node> card = BuildInfo::create(*target);
    BuildInfo::addConversion(*card, [this, type](Object*) { buildingConvert(type); });
    // These changes must follow BuildInfo::create, which sets the same nodes for an ordinary card.
    for (int part : { BuildInfo::Strike, BuildInfo::Experience })
        card->getChildByTag(part)->setVisible(false);
    // Shows the price of the conversion where other cards show the building time.
    auto* coin = card->getChildByTag<Sprite>(BuildInfo::Clock);
    coin->setSpriteFrame("honour_coin_small.png");
    // Made visible explicitly, because a card at the top level hides its clock and time, and such
    // a building can be converted too.
    coin->setVisible(true);
    auto* price = card->getChildByTag<Label>(BuildInfo::Time);
    price->setString(std::to_string(priceOf(type)));
    price->setColor({ 255, 255, 255 });
    price->setVisible(true);
    // The place of the struck-out usual time now shows the level, which stays the same through the
    // conversion.
    auto* level = card->getChildByTag<Label>(BuildInfo::UsualTime);
    level->setString(Global::translate("buildingConvert_level", building->getLevel()));
    level->setVisible(true);
    return card;
}

void BuildingConvertScene::buildingConvert(int target)
{
    const char* obstacle = findObstacle(m_site);
    Building* building = buildingOn(m_site);
    // The order matters: findObstacle reports an empty site, so the building is dereferenced only
    // when there is one.
    if (!obstacle && !canConvert(*building))
        obstacle = "this ship factory is the max";
    if (obstacle) {
        toast(obstacle);
        return close();
    }
    int price = priceOf(target);
    // With too few coins the player gets the coin dialog and the screen stays open, unlike with an
    // obstacle.
    if (Global::player->getHonourCoinNum() < price)
        return Cashier::instance()->popHonourDialog(price);
    // Copies the sid, site and target instead of the building's address, as the building may be
    // replaced before the player answers.
    JobQuestions::ask(Global::translate("buildingConvert_convert_tip", price),
        [site = m_site, sid = building->getSid(), target] { make<BuildHandler>(sid, site)->covertBuild(target); });
}

void BuildingConvertScene::change(Object*, int code)
{
    if (code != LoginHandle::eventPlayerReplaced)
        return;
    Building* building = buildingOn(m_site);
    if (!building || building->getType() != m_type) // it has been converted, but the answer got lost
        return close();
    // The player's data has been replaced, so the cards are made anew from the building that now
    // stands on the site.
    m_list->reset(findTargets(m_site), this);
}

void BuildingConvertScene::changeO(Object*, int code, Object* object)
{
    auto* building = as<Building>(object);
    if (code == BuildHandler::eventConverted)
        close();
    else if (code == Building::eventFinished && building && building->getIndex() == m_site)
        m_list->reset(findTargets(m_site), this);
}
