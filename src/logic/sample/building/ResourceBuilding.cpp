/*
 * Adds a minute's output to the player's stores at each call of produce(). The rate comes from the
 * static list for the building's type, is changed by the player's bonuses and the damage by spies,
 * and is then cut to the free space.
 */
#include "sample/building/ResourceBuilding.h"

#include "client/ClientHelpers.h"
#include "client/IoBuffer.h"
#include "common/AttributeId.h"
#include "common/ServiceSid.h"
#include "game/core/Global.h"
#include "sample/role/AttrAdjustment.h"
#include "sample/role/Player.h"
#include "sample/service/Service.h"

using namespace engine;

namespace {

const std::vector<int>& tableOf(int kind)
{
    static const std::vector<int> none;
    static const std::vector<int>* const tables[] { &ResourceBuilding::metal, &ResourceBuilding::oil, &ResourceBuilding::silicon,
        &ResourceBuilding::uranium, &ResourceBuilding::money };
    // Other types get the empty list, so the index never leaves the table.
    return kind >= Building::Metal && kind <= Building::Money ? *tables[kind - Building::Metal] : none;
}

// The value of a service; 0 where it doesn't run.
int runningValue(const Player& player, int sid)
{
    Service* service = player.getService(sid);
    return service && service->isRunning() ? service->getValue() : 0;
}

} // namespace

ResourceBuilding::ResourceBuilding()
    : m_lastProduceTime(client::currentTimeSeconds())
{
}

void ResourceBuilding::bytesRead(client::IoBuffer* buffer)
{
    Building::bytesRead(buffer);
    // The value isn't used, but must be read so that the next read starts at the right place.
    buffer->readInt();
    m_lastProduceTime = client::currentTimeSeconds();
}

int ResourceBuilding::getResourceProduceRate() const { return Global::valueForLevel(tableOf(getType()), getLevel()); }
int ResourceBuilding::getNewResourceProduceRate() const { return Global::valueForLevel(tableOf(getType()), 1); }
int ResourceBuilding::getResourceLimit() const { return Global::valueForLevel(*m_resourceLimitArray, getLevel()); }
int ResourceBuilding::getNewResourceLimit() const { return Global::valueForLevel(*m_resourceLimitArray, 1); }

int ResourceBuilding::getDamage(const Player& player)
{
    // The two kinds of sabotage don't add up: the greater one replaces the other while it runs.
    int most = runningValue(player, ServiceSid::greatSabotage);
    return most ? most : runningValue(player, ServiceSid::sabotage);
}

int ResourceBuilding::getOutputPercent(const Player& player, int kind)
{
    return player.getAttrAdjustment()->getPercent(AttributeId::output + kind) + getDamage(player);
}

bool ResourceBuilding::store(Player* player, int kind, int amount)
{
    std::int64_t limit = player->getResourceLimit(kind);
    std::int64_t stock = player->getResource(kind);
    if (stock >= limit)
        return false;
    // With a stock of 950, a limit of 1000 and an amount of 100, the stock becomes 1000 and 50 are
    // lost.
    player->setResource(kind, std::min(stock + amount, limit));
    return true;
}

bool ResourceBuilding::produce(Player* player, int)
{
    if (getLevel() == 0)
        return false;
    int rate = getResourceProduceRate();
    // A bonus of 20 and damage of -10 make 10 percent, so a rate of 55 gives 55 + 5 = 60, as the
    // division drops the fraction. With full stores the last production time stays as it was.
    if (!store(player, getType(), rate + rate * getOutputPercent(*player, getType()) / 100))
        return false;
    m_lastProduceTime = client::currentTimeSeconds();
    return true;
}
