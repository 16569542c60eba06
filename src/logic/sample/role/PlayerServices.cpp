// The player's energy, services and timed rewards

#include "client/ClientHelpers.h"
#include "common/DailyGifts.h"
#include "common/EnergyRules.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/main/PlayerPushes.h"
#include "kit/ClampToInt.h"
#include "sample/role/LimitAward.h"
#include "sample/role/Player.h"
#include "sample/service/Service.h"

#include <algorithm>
#include <bit>
#include <numeric>

using namespace engine;

namespace {

// Searches in array order and returns null if nothing fits. The pointer is borrowed from the Ref
// in the array, so it must not be kept beyond the removal of the service.
template <class Fits> Service* firstOf(const std::vector<Ref<Service>>& services, Fits fits)
{
    auto found = std::ranges::find_if(services, [fits](const Ref<Service>& service) { return fits(*service); });
    return found == services.end() ? nullptr : found->get();
}

// Fires eventEnergy with the seconds until the next point, or with 0 where energy is full.
void tellEnergy(Player& player, int now)
{
    bool isFull = player.getEnergy() >= player.getMaxEnergy();
    Global::globalListenerList->changeI(&player, Player::eventEnergy, isFull ? 0 : player.getEnergyTime() - now);
}

} // namespace

void Player::activeRecover(int now)
{
    if (getEnergy() >= getMaxEnergy())
        return;
    // Energy above the maximum, which addEnergy allows, counts as full and gains nothing here.
    while (now >= getEnergyTime() && getEnergy() < getMaxEnergy()) { // the player gains more than one point where the device has slept
        ++m_energy[0];
        // Counts on from the time the point was due and not from now, so that no part of the wait
        // is lost. If a point took 600 seconds and was due at 1000, then at 2300 three points are
        // added and the next is due at 2800.
        m_energy[1] += EnergyRules::secondsForPoint;
    }
    tellEnergy(*this, now);
}

int Player::addEnergy(int amount)
{
    // Summed in 64 bits and then clamped, so a large amount can't overflow. The maximum energy is
    // no limit here.
    m_energy[0] = clampToInt(std::int64_t(getEnergy()) + amount);
    tellEnergy(*this, client::currentTimeSeconds());
    Global::energyNotice(this);
    return getEnergy();
}

int Player::decrEnergy(int amount)
{
    int now = client::currentTimeSeconds();
    bool wasFull = getEnergy() >= getMaxEnergy();
    m_energy[0] = std::max(clampToInt(std::int64_t(getEnergy()) - amount), 0);
    // The countdown starts only when energy drops from full. Below that it is already running, and
    // a restart would cost the player the time he has waited.
    if (wasFull && getEnergy() < getMaxEnergy())
        m_energy[1] = client::timeIn(EnergyRules::secondsForPoint, now);
    tellEnergy(*this, now);
    Global::energyNotice(this);
    return getEnergy();
}

Service* Player::getService(int sid) const
{
    return firstOf(m_serviceArray, [sid](const Service& service) { return service.getSid() == sid; });
}

// Counts only services that a prop has granted; getTheServiceByType takes the others too.
Service* Player::getServiceByType(int type) const
{
    return firstOf(m_serviceArray, [type](const Service& service) { return service.getBaseType() == type && service.getPropSid() != 0; });
}

Service* Player::getTheServiceByType(int type) const
{
    return firstOf(m_serviceArray, [type](const Service& service) { return service.getBaseType() == type; });
}

int Player::getServiceTimeByType(int type) const
{
    int now = client::currentTimeSeconds();
    // Adds up what is left of each service of this type. One that ends in 50 seconds and one that
    // ended 10 seconds ago give 50, since an ended service counts as 0 and not as -10.
    auto add = [type, now](std::int64_t sum, const Ref<Service>& service) {
        bool counts = service->getBaseType() == type && service->getRemainTime() >= 0;
        return counts ? sum + std::max(service->getEndTime() - now, 0) : sum;
    };
    return clampToInt(std::accumulate(m_serviceArray.begin(), m_serviceArray.end(), std::int64_t(0), add));
}

// On some servers, m_time is the end of the day instead of the month card's; m_days then counts.
bool Player::hasMonthCard() const { return m_time > client::currentTimeSeconds() || m_days > 1; }

void Player::removeService(int sid)
{
    Service* service = getService(sid);
    if (!service)
        return;
    // This may release the last reference, so service must not be used afterwards. The adjustments
    // are reset before the event, so that listeners find them without this service.
    std::erase(m_serviceArray, service);
    resetAdjustment();
    fire(eventServices, this);
}

void Player::flushService(int now)
{
    if (m_time != 0 && m_time <= now) { // the month card has ended, and the server sends no news of that
        m_time = 0;
        fire(PlayerPushes::eventMonthCard, this);
    }
    // A service without a prop stays in the array even after its end time.
    auto hasEnded = [now](const Ref<Service>& service) { return service->getEndTime() <= now && service->getPropSid() != 0; };
    if (std::erase_if(m_serviceArray, hasEnded) == 0)
        return;
    resetAdjustment();
    fire(eventServices, this);
}

bool Player::getHasDebuffShow() const
{
    return firstOf(m_serviceArray, [](const Service& service) { return service.getDebuffShow() && service.isRunning(); }) != nullptr;
}

bool Player::activeLimitAward() const
{
    return std::ranges::any_of(m_limitAward, [](const Ref<LimitAward>& award) { return award->getTime() > client::currentTimeSeconds(); });
}

int Player::activationAward() const
{
    auto reached
        = static_cast<int>(std::ranges::count_if(DailyGifts::boxPoints, [this](int points) { return m_playerActivationValue >= points; }));
    // Boxes reached minus boxes taken: each of the low four bits of m_playerActivationCount stands
    // for one taken box. With three reached and the bits 0011, one is left to open.
    return reached - std::popcount(static_cast<unsigned>(m_playerActivationCount) & 0xf);
}
