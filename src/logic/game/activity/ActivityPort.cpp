/*
 * Turns a push into changed data and then an event for the screens. transmit() reads the type and
 * looks up its reader in a table; the reader takes the rest of the buffer and fires the event. A
 * type that the table lacks is logged and otherwise ignored.
 */
#include "game/activity/ActivityPort.h"

#include "client/IoBuffer.h"
#include "client/StandingClock.h"
#include "common/PromotionKind.h"
#include "common/Pushes.h"
#include "engine/base/Log.h"
#include "game/activity/ActivityManager.h"
#include "game/activity/EfficientPromotionsHandler.h"
#include "game/activity/MarivoPromotionsManager.h"
#include "game/activity/TreasurIslandManager.h"
#include "game/activity/WarActivity.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/shop/VIPDailyAndWeeklyPackageDataManager.h"

using client::IoBuffer;

namespace {

// A push about an activity changes its record. Without the record, the game ignores the push.
template <class T, void (T::*read)(IoBuffer*), int event> void change(IoBuffer& buffer)
{
    T* record = ActivityManager::find<T>();
    if (!record)
        return;
    (record->*read)(&buffer);
    // Fired after the reading, so that listeners find the new values in the record.
    fire(event);
}

void readRecords(IoBuffer& buffer)
{
    ActivityManager::instance().bytesRead(buffer);
    // Comes before the event, so that its listeners find the activities renewed as well.
    EfficientPromotionsHandler::renewActivities();
    fire(ActivityManager::eventRecords);
    EfficientPromotionsHandler::tellNews();
}

void readProgressive(IoBuffer& buffer)
{
    // This push brings one record without count or type, so the type is given here. Unlike
    // change(), this creates the record if there is none yet.
    ActivityManager::instance().readRecord(PromotionKind::StepByStep, buffer);
    fire(ActivityPort::eventProgressive);
}

// The table holds plain function pointers. That is why change() takes the method and the event as
// template arguments, and why the lambdas capture nothing.
const std::map<int, void (*)(IoBuffer&)> pushes {
    { ActivityPush::RaceScores, change<WarActivity, &WarActivity::updateWithData, WarActivity::eventScores> },
    { ActivityPush::Activities, readRecords },
    { ActivityPush::SeaDays,
        [](IoBuffer& buffer) {
            if (buffer.readBoolean())
                fire(ActivityPort::eventLoginDays);
        } },
    { ActivityPush::Steps, readProgressive },
    { ActivityPush::SailingEra, change<MarivoPromotionsManager, &MarivoPromotionsManager::bytesRead, MarivoPromotionsManager::eventState> },
    { ActivityPush::SpecialPackages,
        [](IoBuffer& buffer) {
            VIPDailyAndWeeklyPackageDataManager::instance().bytesReadVIPGMTPackageArray(&buffer);
            fire(VIPDailyAndWeeklyPackageDataManager::eventDaily);
        } },
    { ActivityPush::TreasureRanking,
        change<TreasurIslandManager, &TreasurIslandManager::bytesRankRead, TreasurIslandManager::eventRanking> },
    { ActivityPush::TreasureDice, change<TreasurIslandManager, &TreasurIslandManager::bytesDiceRead, TreasurIslandManager::eventDice> },
};

} // namespace

void ActivityPort::transmit(client::Connect&, IoBuffer& buffer)
{
    // The records belong to the player, so without one there is nothing to read them into.
    if (!Global::player)
        return;
    int type = buffer.readUnsignedByte();
    engine::logInfo("ActivityManager::transmit      type=%d", type);
    client::StandingClock clock;
    if (auto push = pushes.find(type); push != pushes.end())
        push->second(buffer);
}
