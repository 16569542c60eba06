/*
 * Works out from two moments and the running promotions how much donations are multiplied. Nothing
 * is cached, so the answers change as the server's clock passes those moments.
 */
#include "game/alliance/DoubleDonation.h"

#include "client/ClientHelpers.h"
#include "client/IoBuffer.h"
#include "client/ReadMoment.h"
#include "common/AllianceLimits.h"
#include "game/activity/EfficientPromotionsHandler.h"

#include <algorithm>

namespace {

bool isAhead(int time) { return time > client::currentRectifiedTimeSeconds(); }

int countPromotions()
{
    return static_cast<int>(std::ranges::count_if(EfficientPromotionsHandler::m_promotionArray, [](const auto& promotion) {
        // A promotion that ends this very second no longer counts.
        return promotion->getId() == EfficientPromotionsHandler::doubleDonation && isAhead(promotion->getTime());
    }));
}

} // namespace

void DoubleDonation::bytesRead(client::IoBuffer* buffer)
{
    m_openingEnd = client::readMomentFromNow(*buffer);
    m_coolDownEnd = client::readMomentFromNow(*buffer);
}

bool DoubleDonation::isOpen() const { return isAhead(m_openingEnd); }
bool DoubleDonation::isCoolingDown() const { return !isOpen() && isAhead(m_coolDownEnd); }
// Promotions add at most 1 here, but each adds 1 to the reward factor. With the opening on and two
// promotions, this gives 1 + 1 + 1 = 3, and getRewardFactor gives 1 + 1 + 2 = 4.
int DoubleDonation::getFactor() const { return 1 + isOpen() + std::min(countPromotions(), 1); }
int DoubleDonation::getRewardFactor() const { return 1 + isOpen() + countPromotions(); }
int DoubleDonation::getPointLimit() const { return AllianceLimits::pointsADay * getRewardFactor(); }
