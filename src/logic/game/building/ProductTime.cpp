/*
 * Works out how long one piece takes: the sample's time is divided by a pace that grows with the
 * building's level, then shortened by what is saved at the moment. The class of the consumer
 * decides which savings count; one that is neither ship, technology nor prop gets the pace alone.
 * Each step rounds up to whole seconds.
 */
#include "game/building/ProductTime.h"

#include "client/ClientHelpers.h"
#include "common/AttributeId.h"
#include "common/MonthCardGifts.h"
#include "common/PromotionKind.h"
#include "common/ServiceSid.h"
#include "game/core/Global.h"
#include "sample/Consumer.h"
#include "sample/building/Building.h"
#include "sample/prop/Prop.h"
#include "sample/prop/Ship.h"
#include "sample/role/AttrAdjustment.h"
#include "sample/role/Player.h"
#include "sample/service/Service.h"
#include "sample/technology/Technology.h"

#include <cmath>

namespace {

// The share of the time that a service saves, from 0 to 1; 0 if the service isn't running.
float share(int service)
{
    Service* running = Global::player->getService(service);
    return running && running->getEndTime() > client::currentTimeSeconds() ? static_cast<float>(running->getValue()) / 100 : 0;
}

float promotion(int kind) { return static_cast<float>(Building::getActivityEffect(kind)) / 100; }
float monthCard() { return Global::player->hasMonthCard() ? static_cast<float>(MonthCardGifts::lessTime) / 100 : 0; }
int up(float seconds) { return static_cast<int>(std::ceil(seconds)); }

// `last` shortens what `first` has left, so the two don't add up. For example, 101 seconds with
// 0.25 and 0.5 give 75.75, rounded up to 76, and then 38.
int shorten(int seconds, float first, float last)
{
    return up(static_cast<float>(up(static_cast<float>(seconds) * (1 - first))) * (1 - last));
}

} // namespace

int getProductTime(const Consumer& consumer, int level, bool plain)
{
    auto time = static_cast<float>(consumer.getTimeConsume());
    auto reached = static_cast<float>(level);
    // 1 at level 1, and 0.05 more with each further level.
    float pace = 0.95f + 0.05f * reached;
    if (dynamic_cast<const Ship*>(&consumer)) {
        // The player's percentage is added to the pace and doesn't multiply it: 20 percent at
        // level 11 make 1.5 into 1.7.
        int base
            = up(time / (pace + static_cast<float>(Global::player->getAttrAdjustment()->getPercent(AttributeId::shipbuildingSpeed)) / 100));
        // Great sabotage takes the place of the ordinary one; they are never added together.
        float sabotage
            = Global::player->getService(ServiceSid::greatSabotage) ? share(ServiceSid::greatSabotage) : share(ServiceSid::sabotage);
        return plain ? base
                     : shorten(base, promotion(PromotionKind::BusyShipyards) + monthCard() + share(ServiceSid::masterShipwright) + sabotage,
                         share(ServiceSid::borrowedBlueprints));
    }
    if (dynamic_cast<const Technology*>(&consumer)) {
        int base = up(time / pace);
        return plain ? base
                     : shorten(base, promotion(PromotionKind::BrightMinds) + monthCard() + share(ServiceSid::fasterResearch),
                         share(ServiceSid::borrowedNotes));
    }
    if (dynamic_cast<const Prop*>(&consumer)) {
        // Props gain 0.02 a level, so level 11 has a pace of 1.2.
        int base = up(time / (1 + 0.02f * (reached - 1)));
        return plain ? base : shorten(base, promotion(PromotionKind::BusyWorkshops), 0);
    }
    return up(time / pace);
}
