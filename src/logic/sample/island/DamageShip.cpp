/*
 * Works out how many damaged ships can still be repaired and what that costs in gold or gems. Sid
 * and count come from the Troop part, the unit prices from the Ship sample with that sid; without
 * a sample the price is 0. Gem prices are computed in tenths and rounded up at the end, while the
 * gold price for torpedoed ships is cut down to a whole number.
 */
#include "sample/island/DamageShip.h"

#include "client/IoBuffer.h"
#include "common/Prices.h"
#include "kit/ClampToInt.h"
#include "sample/Factories.h"
#include "sample/prop/Ship.h"

namespace {

constexpr double torpedoShare = 1.0 / Prices::partForTorpedoed;

// For parts of 0 or more: 41 parts with a whole of 10 give 4 and a rest, so 5.
std::int64_t roundedUp(std::int64_t parts, int whole) { return parts / whole + (parts % whole ? 1 : 0); }

std::int64_t gemTenths(const Ship* ship, std::int64_t count)
{
    // Whatever lies below a tenth of a gem is cut off here, before the callers round up.
    return ship ? static_cast<std::int64_t>(static_cast<float>(count) * ship->getGemCost() * 10.0f) : 0;
}

const Ship* shipOf(int sid) { return PropFactory::instance()->getSample<Ship>(sid); }

} // namespace

void DamageShip::bytesRead(client::IoBuffer* buffer)
{
    Troop::bytesRead(buffer);
    m_keptValue = buffer->readInt();
    m_deductSeconds = buffer->readInt();
    m_torpedoNum = buffer->readInt();
}

// The argument is not used: the server's seconds decide. With 20 ships and 7300 seconds, 7300 /
// 3600 = 2, so 18 are left. More hours than ships give a negative number, so callers compare with
// <= 0.
int DamageShip::getNum(int) const { return clampToInt(std::int64_t(Troop::getNum()) - m_deductSeconds / 3600); }

std::int64_t DamageShip::getRepairGold(int now) const
{
    const Ship* ship = shipOf(getSid());
    // The count is widened before the multiplication, so that a large price does not overflow an
    // int.
    return ship ? static_cast<std::int64_t>(getNum(now)) * ship->getGlodCost() : 0;
}

std::int64_t DamageShip::getRepairGem(int now) const { return roundedUp(gemTenths(shipOf(getSid()), getNum(now)), 10); }

std::int64_t DamageShip::getRepairGoldbyNum(std::int64_t count) const
{
    const Ship* ship = shipOf(getSid());
    std::int64_t gold = ship ? count * ship->getGlodCost() : 0;
    return m_isTorpedo ? static_cast<std::int64_t>(static_cast<double>(gold) * torpedoShare) : gold;
}

std::int64_t DamageShip::getRepairGembyNum(std::int64_t count) const
{
    std::int64_t tenths = gemTenths(shipOf(getSid()), count);
    // The extra factor of 10 turns tenths into hundredths, so the discount keeps one more digit
    // before rounding. At a fifth, 41 tenths become about 82 hundredths, which round up to 1 gem.
    return m_isTorpedo ? roundedUp(static_cast<std::int64_t>(static_cast<double>(tenths) * torpedoShare * 10.0), 100)
                       : roundedUp(tenths, 10);
}
