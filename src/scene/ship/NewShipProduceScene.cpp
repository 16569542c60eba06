/*
 * Shows the stealth ships at their berths, lists those that can be built and hosts the repair
 * page. The building sample of the yard supplies the list and the level that each ship needs, and
 * the player's island supplies the ships that lie there. Events lead to flush(), which sets out
 * the moored ships anew, marks the repair tab and resets the list. The list then calls back with
 * ship sids, from which rows and order panels are made.
 */
#include "scene/ship/NewShipProduceScene.h"

#include "classLoad/ClassLoader.h"
#include "common/ShipType.h"
#include "engine/draw/ClipNode.h"
#include "engine/draw/ColorLayer.h"
#include "engine/draw/SpriteFrameCache.h"
#include "engine/layout/LayoutReader.h"
#include "game/core/AudioManager.h"
#include "game/fleet/FleetHandler.h"
#include "game/fleet/OwnedShips.h"
#include "game/login/LoginHandle.h"
#include "sample/Factories.h"
#include "sample/building/Building.h"
#include "sample/building/PropBuilding.h"
#include "sample/island/Island.h"
#include "sample/island/PlayerEvent.h"
#include "sample/island/Troop.h"
#include "sample/prop/Ship.h"
#include "sample/role/Player.h"
#include "scene/ShowTips.h"
#include "scene/building/OrderPanel.h"
#include "scene/building/ProductRow.h"
#include "scene/fleet/ShipPicture.h"
#include "scene/port/MooredShip.h"
#include "support/AnimatedBg.h"
#include "ui/ListPlace.h"
#include "ui/SetLabel.h"

#include <algorithm>

using namespace engine;

namespace {

// After Life the tags run on by themselves: 7, 8, 9 and 10. A name put in between would shift
// those that follow away from the layout.
enum DetailPart { Attack = 2, Life = 6, AttackTypeName, AttackTypeSign, Picture, TipMenu }; // nodes of attrInfo.ccbi
constexpr int berthMenu = 100; // tag in newShipProduceScene.ccbi

constexpr const char* sheet = "fight_effect_5.plist";
constexpr int beforeFirstShip = 10080; // the sid before that of the first stealth ship
constexpr int berths = 6;

struct Need {
    int ship;
    int building; // type of the building that the ship needs
    int level;
};

std::vector<Need> needs()
{
    auto* yard = BuildingFactory::instance()->getSample<PropBuilding>(Building::StealthYard);
    std::vector<Need> list;
    if (!check(yard, "there is no stealth yard"))
        return list;
    const std::vector<int>& numbers = yard->getBuildPropSid();
    // The numbers come in threes: ship, building type, level. The test of i + 2 leaves out an
    // incomplete group at the end, so seven numbers give two needs.
    for (std::size_t i = 0; i + 2 < numbers.size(); i += 3)
        list.push_back({ numbers[i], numbers[i + 1], numbers[i + 2] });
    return list;
}

// Locked ships are listed too, since rowOf() gives their row the reason for the lock.
ListItems products()
{
    ListItems items;
    for (const Need& need : needs())
        items.push_back(make<Integer>(need.ship));
    return items;
}

// Tells why a ship can't be built yet; empty if it can.
std::string lockOf(int ship)
{
    for (const Need& need : needs()) {
        if (need.ship != ship)
            continue;
        // The highest building of the type counts. With levels 3 and 7 a need of 5 is met, and
        // without such a building the 0 stays below any need from 1 up.
        int reached = 0;
        for (const Ref<Building>& building : Global::player->getIsland()->getBuildingByType(need.building))
            reached = std::max(reached, building->getLevel());
        const auto* building = BuildingFactory::instance()->getSample<Building>(need.building);
        // A building type without a sample has no name to show, so its need counts as met.
        if (reached >= need.level || !building)
            return {};
        return Global::translate("newship_prodcue_level_need", Global::translate(building->getName()), need.level);
    }
    // A ship that the yard doesn't list stays locked, with a text that names no building.
    return Global::translate("newship_prodcue_level_need", "", 1);
}

// Makes a ship whose cost is that of a refit, since the yard asks for this cost.
Ref<Ship> shipOf(Object* item)
{
    auto* sid = as<Integer>(item);
    Ref<Ship> ship = sid ? PropFactory::instance()->create<Ship>(sid->value) : nullptr;
    if (ship)
        ship->setIsUpgrade(true);
    return ship;
}

// Both createInfoNode() and flashNode() go through here, so a new row and a refreshed one show the
// same count and lock.
ProductRow rowOf(const Ship& ship)
{
    return {
        .icon = ship.getIcon(),
        .name = Global::translate(ship.getName()),
        .count = ownedShips(ship.getSid()),
        .lock = lockOf(ship.getSid()),
        .tip = "ship_tip.ccbi",
        .tipParameter = make<Integer>(ship.getSid()),
    };
}

Ref<Node> describe(const Ship& ship)
{
    Ref<Node> panel = LayoutReader::read("attrInfo.ccbi").root;
    showShip(*panel->getChildByTag<Sprite>(Picture), nullptr, ship.getSid(), 100);
    ShowTips::attach(*panel->getChildByPath<MenuItem>({ TipMenu, 1 }), "ship_tip.ccbi", make<Integer>(ship.getSid()));
    setLabel(*panel, Attack, std::to_string(ship.getAttack()));
    setLabel(*panel, Life, std::to_string(ship.getLife()));
    constexpr int unarmed = 9;
    // For the unarmed type the name and sign of the attack are hidden, and the panel is returned
    // before a text or picture is looked up for them.
    bool isArmed = ship.getAttackType() != unarmed;
    for (int tag : { AttackTypeName, AttackTypeSign })
        panel->getChildByTag(tag)->setVisible(isArmed);
    if (!isArmed)
        return panel;
    // The same word serves as text key and picture name: type 3 gives "pro_ship_attacktype_3" and
    // that name with ".png".
    std::string kind = formatText("pro_ship_attacktype_%d", ship.getAttackType());
    setLabel(*panel, AttackTypeName, Global::translate(kind));
    panel->getChildByTag<Sprite>(AttackTypeSign)->setSpriteFrame(kind + ".png");
    return panel;
}

// The panel with the button stays open, so a quick double tap pays once.
void build(int ship, int count)
{
    if (!MenuItem::isSecondTap)
        make<FleetHandler>()->buildStealthShips(ship, count);
}

Delegating<NewShipProduceScene> newShipProduceScene("NewShipProduceScene");

} // namespace

// Gives back the sheet that init() adds.
NewShipProduceScene::~NewShipProduceScene() { SpriteFrameCache::instance().removeSheet(sheet); }

void NewShipProduceScene::open(Object*)
{
    if (!init())
        return;
    slideIn();
    AudioManager::instance()->playEffect("ItemReceived.mp3");
}

bool NewShipProduceScene::init()
{
    SpriteFrameCache::instance().addSheet(sheet);
    if (!PagedScreen::init("newship_produce_scene_tittle", { "shipBuilding", "build", "newship_repair" }))
        return false;
    // The yard page has to exist before flush(), because flushShip() reads the berths from m_yard,
    // which is set in makeYard().
    choose(YardPage);
    flush();
    return true;
}

void NewShipProduceScene::change(Object*, int code)
{
    const bool isOtherDamage = code == FleetHandler::eventDamagedShips || code == LoginHandle::eventPlayerReplaced;
    if (isOtherDamage && m_repairs) // other events leave the repairs as the player has chosen them
        m_repairs->flush();
    // New troops change the moored ships and the counts in the list but not the damage, so they
    // refresh the screen without touching the repair page.
    if (isOtherDamage || code == Island::eventTroops)
        flush();
}

void NewShipProduceScene::changeO(Object*, int code, Object*)
{
    // a fleet has left or come home, so other ships lie in the yard
    if (code == PlayerEvent::eventAdded || code == PlayerEvent::eventRemoved)
        flush();
}

void NewShipProduceScene::flush()
{
    flushShip();
    showMark(RepairsPage, !Global::player->getIsland()->getDamageNewShipLish().empty());
    // The list is null until its page is made. The page then starts with products() of that
    // moment, so nothing is missed by skipping it here.
    if (m_products)
        m_products->reset(products(), this);
}

Ref<Node> NewShipProduceScene::makePage(Page page)
{
    if (page == YardPage)
        return makeYard();
    if (page == RepairsPage)
        return makeRepairs();
    m_products = BuildScrollView::create(pageSize(), products(), this, 6);
    m_products->setPosition(listLeft, 10);
    return m_products;
}

Ref<Node> NewShipProduceScene::makeYard()
{
    m_yard = LayoutReader::read("newShipProduceScene.ccbi").root;
    Size size = pageSizeWithMargins();
    auto sea = ClipNode::create(ColorLayer::create({ 255, 255, 255, 255 }, size.width, size.height));
    sea->addChild(AnimatedBg::createWithFileName_CoveredSize("animatedSeaBg.plist", size, true));
    // Order -1 puts the sea behind the other nodes of the layout, which are the berths and the
    // buoys.
    m_yard->addChild(sea, -1);
    constexpr int firstFloat = 101;
    constexpr int lastFloat = 108;
    // A tag from 101 to 108 that the layout doesn't have is passed over.
    for (int tag = firstFloat; tag <= lastFloat; ++tag)
        if (Node* buoy = m_yard->getChildByTag(tag))
            MooredShip::bob(*buoy);
    return m_yard;
}

Ref<Node> NewShipProduceScene::makeRepairs()
{
    Ref<Node> page = LayoutReader::read("newShipRepair.ccbi").root;
    m_repairs = RepairPage::create(page.get(), RepairPage::StealthYard);
    page->addChild(m_repairs);
    return page;
}

void NewShipProduceScene::flushShip()
{
    // The exchange leaves m_ships empty at once, ready to take the nodes of the new round.
    for (const Ref<Node>& node : std::exchange(m_ships, {}))
        node->removeFromParent();
    for (const Ref<Troop>& troop : Global::player->getIsland()->getAllFleet()) {
        const auto* ship = PropFactory::instance()->getSample<Ship>(troop->getSid());
        // The sid gives the berth: 10083 lies at berth 3. That number is also the tag of the node
        // that marks the place and part of the picture's name, so a number outside 1 to 6 is
        // skipped below.
        int berth = troop->getSid() - beforeFirstShip;
        if (!ship || ship->getType() != ShipType::Stealth || troop->getNum() == 0 || berth < 1 || berth > berths)
            continue;
        MooredShip moored { troop->getSid(), troop->getNum(), formatText("quzhuDH_%d_1_0_0.png", berth),
            m_yard->getChildByTag(berth)->getPosition() };
        // What moor() returns is kept, since the next flushShip() has to remove these nodes before
        // it moors ships again. Otherwise they would pile up in the yard.
        for (const Ref<Node>& node : moored.moor(*m_yard->getChildByTag(berthMenu), *m_yard))
            m_ships.push_back(node);
    }
}

Ref<Node> NewShipProduceScene::createInfoNode(Object* sid)
{
    // A sid from which no ship can be made gives no row.
    Ref<Ship> ship = shipOf(sid);
    return ship ? rowOf(*ship).make() : nullptr;
}

int NewShipProduceScene::hasNode(Object* sid, const Cells& cells)
{
    // Compares the numbers and not the objects, because products() makes new Integers at each
    // flush. By their addresses no old cell would be found again, and each row would count as new.
    auto found
        = std::ranges::find_if(cells, [sid](const auto& cell) { return as<Integer>(cell.second)->value == as<Integer>(sid)->value; });
    return found == cells.end() ? newCell : found->first;
}

void NewShipProduceScene::flashNode(Object* sid, Node* cell)
{
    // Fills the cell that is already there, so a changed count or lock shows without a new row.
    if (Ref<Ship> ship = shipOf(sid))
        rowOf(*ship).fill(*cell);
}

Ref<Node> NewShipProduceScene::createContentNode(Object* sid, BuildScrollView*)
{
    Ref<Ship> ship = shipOf(sid);
    if (!ship)
        return nullptr;
    // The count starts at what the player can produce now, but at 1 at least, so a ship that can't
    // be paid for still opens with 1. The order keeps a copy of the sid and so doesn't depend on
    // the ship made for this panel.
    return OrderPanel {
        .product = ship,
        .action = "startProduce",
        .order = [sid = ship->getSid()](int count) { build(sid, count); },
        .most = Ship::m_NewMaxproduceNum,
        .chosen = static_cast<int>(std::max<std::int64_t>(ship->getMaxProduce(Global::player.get()), 1)),
        .description = describe(*ship),
    }
        .make();
}
