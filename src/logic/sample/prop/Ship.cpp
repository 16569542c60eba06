/*
 * Works out how many ships of one type can be ordered and hands finished ones to the player's
 * island. An ordinary order uses Prop's calculation. A refit has its own, because it can consume
 * ships, which are counted in the island's fleet or the alliance's and not among the props.
 */
#include "sample/prop/Ship.h"

#include "engine/base/Format.h"
#include "game/alliancebattle/AllianceFight.h"
#include "game/core/Global.h"
#include "sample/Factories.h"
#include "sample/island/Island.h"
#include "sample/role/Player.h"

using namespace engine;

int Ship::getShipsToUse(int sid) const
{
    if (!m_isAlliance)
        return Global::player->getIsland()->getFleetNumBySid(sid);
    const AllianceFight* fight = AllianceFight::own();
    // Without an alliance fight of one's own the count is 0, and a refit that needs such ships is
    // then limited to 0.
    return fight ? fight->getAllianceFleetNum(sid) : 0;
}

std::int64_t Ship::getMaxProduce(Player* player) const
{
    if (!m_isUpgrade)
        return Prop::getMaxProduce(player);
    std::int64_t most = player->affordable(*this);
    for (std::size_t i = 0; i + 1 < m_upgradePropConsumeArray.size(); i += 2) {
        int sid = m_upgradePropConsumeArray[i];
        int needed = m_upgradePropConsumeArray[i + 1];
        // A sid is a ship if the factory has a Ship sample for it. With 7 ships held and 2 needed
        // for each refit, the limit is 3.
        bool isShip = PropFactory::instance()->getSample<Ship>(sid) != nullptr;
        int held = isShip ? getShipsToUse(sid) : player->getPropNum(sid);
        if (needed > 0)
            most = std::min<std::int64_t>(most, held / needed);
    }
    return m_produceCap ? std::min<std::int64_t>(most, m_produceCap) : most;
}

void Ship::finish(Player* player, int count) { player->getIsland()->addTroop(getSid(), count); }

std::string Ship::toString() const
{
    return Prop::toString()
        + formatText(",[life=%d],[attackAbilitySid=%d],[abilitySidArray.count=%d],[defence=%d],[attack=%d],[accurate=%d],[avoid=%d]",
            m_life, m_attackAbilitySid, static_cast<int>(m_abilitySidArray.size()), m_defence, m_attack, m_accurate, m_avoid)
        + formatText(",[critical=%d],[decritical=%d],[resistArray.count=%d],[type=%d]", m_critical, m_decritical,
            static_cast<int>(m_resistArray.size()), m_type);
}
