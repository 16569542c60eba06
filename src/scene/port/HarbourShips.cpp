/*
 * Turns a list of troops into ships lying on the port's map. init must come first, since add uses
 * the map and the menu without a test. flushShip starts afresh each time: it removes the nodes it
 * remembers in m_nodes and adds new ones for the troops that have any ships.
 */
#include "scene/port/HarbourShips.h"

#include "common/ShipType.h"
#include "sample/Factories.h"
#include "sample/island/Troop.h"
#include "sample/prop/Ship.h"
#include "scene/port/MooredShip.h"

#include <algorithm>

using namespace engine;

namespace {

// Berths by the ship's sid, as points on the map. A sid without an entry, such as 10010, is not
// shown in the port. As (0, 0) stands for no berth, no entry may use it.
constexpr struct {
    int sid;
    Point berth;
} shipLoc[] = { { 10001, { 861, 384 } }, { 10002, { 978, 314 } }, { 10003, { 982, 451 } }, { 10004, { 1098, 384 } },
    { 10005, { 1101, 264 } }, { 10006, { 1232, 316 } }, { 10007, { 1355, 250 } }, { 10008, { 1226, 189 } }, { 10009, { 1489, 187 } },
    { 10011, { 1088, 495 } }, { 10012, { 1205, 437 } }, { 10013, { 1201, 559 } }, { 10014, { 1319, 488 } }, { 10015, { 1327, 381 } },
    { 10016, { 1442, 433 } }, { 10017, { 1573, 363 } }, { 10018, { 1462, 302 } }, { 10019, { 1593, 238 } }, { 10021, { 1296, 606 } },
    { 10022, { 1421, 542 } }, { 10023, { 1409, 659 } }, { 10024, { 1523, 595 } }, { 10025, { 1540, 478 } }, { 10026, { 1650, 529 } },
    { 10027, { 1513, 712 } }, { 10028, { 1639, 642 } }, { 10029, { 1673, 417 } }, { 10031, { 751, 333 } }, { 10032, { 873, 273 } },
    { 10033, { 562, 309 } }, { 10034, { 677, 245 } }, { 10035, { 797, 173 } }, { 10036, { 995, 199 } }, { 10037, { 1122, 131 } },
    { 10038, { 920, 106 } }, { 10039, { 1369, 117 } }, { 10071, { 457, 241 } }, { 10072, { 348, 187 } }, { 10073, { 586, 182 } },
    { 10074, { 473, 120 } }, { 10075, { 708, 105 } } };

} // namespace

Point HarbourShips::berthOf(int sid)
{
    const auto* found = std::ranges::find(shipLoc, sid, [](const auto& entry) { return entry.sid; });
    return found == std::end(shipLoc) ? Point {} : found->berth;
}

void HarbourShips::init(Node& map, CCScrollMenu& menu)
{
    m_map = &map;
    m_menu = &menu;
}

void HarbourShips::flushShip(const std::vector<Ref<Troop>>& troops)
{
    // m_nodes is emptied before the first node goes, while the old list keeps the nodes alive
    // until the loop ends.
    for (const Ref<Node>& node : std::exchange(m_nodes, {}))
        node->removeFromParent();
    for (const Ref<Troop>& troop : troops)
        if (troop->getNum() > 0)
            add(troop->getSid(), troop->getNum());
}

void HarbourShips::add(int sid, int count)
{
    const auto* ship = PropFactory::instance()->getSample<Ship>(sid);
    Point berth = berthOf(sid);
    if (!ship || ship->getType() == ShipType::Stealth || berth == Point {})
        return;
    // One ship can consist of several nodes on the map and the menu. Each must be remembered, or
    // it would stay behind at the next flushShip.
    for (const Ref<Node>& node : MooredShip { sid, count, ship->getStyle(), berth }.moor(*m_menu.get(), *m_map.get()))
        m_nodes.push_back(node);
}
