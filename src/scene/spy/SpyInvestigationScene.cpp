/*
 * Draws another player's port from the data in spyInvestigationData, on the map that PortLook
 * provides. init sets up the map and the building sites first, then shows each building, the
 * entrances, the alliance level and the ships from that data.
 */
#include "scene/spy/SpyInvestigationScene.h"

#include "common/PortSite.h"
#include "game/spy/spyInvestigationData.h"
#include "sample/island/Island.h"

using namespace engine;

bool SpyInvestigationScene::init()
{
    constexpr Window belowHead { 0, 852 };
    if (!MapView::init(createMap(), minScale(), belowHead))
        return false;
    // comes before the CCBlockMenu that protects the screen below, which would take all touches
    getScrollView()->setTouchPriority(Scroller::defaultTouchPriority);
    addLife();
    const auto& port = spyInvestigationData::instance();
    addBuildings();
    convertYards([&port](int site) { return port.getBuildingByIndex(site) != nullptr; });
    for (const auto& [site, type] : m_types) {
        // A site without a building and a building of level 0 are treated alike: both are shown as
        // not built.
        const Building* building = port.getBuildingByIndex(site);
        bool isBuilt = building && building->getLevel() > 0;
        if (getBuildItem(site))
            showBuilding(site, isBuilt ? building : nullptr, !isBuilt);
    }
    const Building* command = port.getBuildingByIndex(PortSite::commandCentre);
    // An entrance is open from its own level on. Depending on the entrance, that is measured by
    // the command centre, which counts as level 0 if it is absent, or by the level of the target.
    for (const auto& [entrance, item] : m_entrances)
        showEntrance(*entrance, (entrance->needsCommandLevel ? command ? command->getLevel() : 0 : port.getTargetLv()) >= entrance->level);
    showAllianceLevel(port.getTargetAllianceLv());
    m_ships.flushShip(port.getTheTroopArray());
    return true;
}
