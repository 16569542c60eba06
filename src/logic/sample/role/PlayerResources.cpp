/*
 * Keeps the player's stocks in m_resources, derives the VIP level from the gem total, works out
 * how much his buildings can store, and settles prices. A purchase starts with affordable, which
 * tells how many times the stocks cover a Consumer, and ends with pay, which takes the price
 * without checking the stocks itself. Changes go through the setters, because setMoney and
 * setMaxGemNum also fire events.
 */
#include "common/AttributeId.h"
#include "engine/base/Log.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/shop/VIPDailyAndWeeklyPackageDataManager.h"
#include "sample/Consumer.h"
#include "sample/building/Building.h"
#include "sample/building/CommandCenter.h"
#include "sample/building/Godown.h"
#include "sample/island/Island.h"
#include "sample/role/AttrAdjustment.h"
#include "sample/role/Player.h"
#include "sample/role/VipRestrictedToBuy.h"

#include <algorithm>
#include <limits>

using namespace engine;

namespace {
constexpr int vipWithPackage = 10;
}

std::int64_t Player::getResourceByType(int index) const { return Global::costAtIndex(m_resources, index); }

void Player::setResource(int kind, std::int64_t amount)
{
    // Money takes the setter so that it is floored at 0 and listeners hear of it. The kinds from
    // Metal up to Money are written directly, at kind - 1, and other kinds are ignored.
    if (kind == Building::Money)
        setMoney(amount);
    else if (kind >= Building::Metal && kind < Building::Money)
        m_resources[static_cast<std::size_t>(kind - 1)] = amount;
}

void Player::setMoney(std::int64_t amount)
{
    m_resources[4] = std::max<std::int64_t>(amount, 0);
    fire(eventMoney, this);
}

void Player::setMaxGemNum(std::int64_t amount)
{
    amount = std::max<std::int64_t>(amount, 0);
    m_resources[6] = amount;
    int before = m_user_state;
    // The level is the index of the first amount above the total: with amounts 10, 50, 100 and a
    // total of 50, that is 2. A total that reaches the last amount gives the table's size.
    m_user_state
        = static_cast<int>(std::ranges::find_if(GEM_FOR_VIP, [amount](int needed) { return amount < needed; }) - GEM_FOR_VIP.begin());
    if (m_user_state == before || m_vipRestrictedToBuy.empty())
        return;
    // Opens the packages of the levels just gained: from 2 to 4, entries 2 and 3. After a fall in
    // level the loop does nothing.
    for (int i = before; i < std::min(m_user_state, static_cast<int>(m_vipRestrictedToBuy.size())); ++i)
        m_vipRestrictedToBuy[static_cast<std::size_t>(i)]->setIsBuy(false);
    m_vipRestrictedToBuyWarn = true;
    if (m_user_state == vipWithPackage)
        VIPDailyAndWeeklyPackageDataManager::instance().setVIPPackageCanGet(true);
    fire(eventVipLevel);
}

void Player::addGem(int amount)
{
    setGemNum(getGemNum() + amount);
    fire(eventGems, this);
}

void Player::decreaseGem(int amount)
{
    check(getGemNum() >= amount, "gemNum less than 0!");
    addGem(-amount);
}

int Player::getVipCost(int index) { return Global::valueAtIndex(GEM_FOR_VIP, index); }

// Command centres and godowns add their capacity for whatever kind is asked, a resource building
// only for the kind it produces.
std::int64_t Player::getResourceLimit(int kind) const
{
    std::int64_t total = 0;
    for (const Ref<Building>& building : m_island->getBuildingArray()) {
        if (const auto* centre = as<CommandCenter>(building))
            total += centre->getCapacity();
        else if (const auto* store = as<Godown>(building))
            total += store->getCapacity();
        else if (const auto* source = as<ResourceBuilding>(building); source && source->getType() == kind)
            total += source->getResourceLimit();
    }
    // Multiplies before dividing, as whole numbers would lose the percentage otherwise: 1050 with
    // 15 percent gives 1207.
    return total + total * m_attrAdjustment->getPercent(AttributeId::storage) / 100;
}

void Player::pay(const Consumer& consumer, int times)
{
    // Widened so that the products below are computed in 64 bits.
    const std::int64_t count = times;
    setMoney(getMoney() - count * consumer.getMoneyConsume());
    setMetal(getMetal() - count * consumer.getMetalConsume());
    setOil(getOil() - count * consumer.getOilConsume());
    setSilicon(getSilicon() - count * consumer.getSiliconConsume());
    setUranium(getUranium() - count * consumer.getUraniumConsume());
    setGemNum(getGemNum() - count * consumer.getGemConsume());
}

std::int64_t Player::affordable(const Consumer& consumer) const
{
    // Stays at this maximum if none of the five resources is needed. Gems do not enter the result,
    // while pay does take them.
    std::int64_t most = std::numeric_limits<std::int64_t>::max();
    auto limitBy = [&most](std::int64_t stock, int cost) {
        // Skips free resources, which would divide by zero. Money 1000 at 300 allows 3, metal 500
        // at 250 allows 2, so the answer is 2.
        if (cost > 0)
            most = std::min(most, stock / cost);
    };
    limitBy(getMoney(), consumer.getMoneyConsume());
    limitBy(getMetal(), consumer.getMetalConsume());
    limitBy(getOil(), consumer.getOilConsume());
    limitBy(getSilicon(), consumer.getSiliconConsume());
    limitBy(getUranium(), consumer.getUraniumConsume());
    return most;
}
