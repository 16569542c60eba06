#include "server/activities/Calendar.h"

#include "client/ClientHelpers.h"
#include "common/ClientPort.h"
#include "common/PromotionKind.h"
#include "common/Pushes.h"
#include "kit/timeKit.h"
#include "server/LocalTime.h"
#include "server/RealmState.h"
#include "server/player/PlayerJson.h"
#include "server/shop/ShopState.h"

#include <algorithm>
#include <limits>

namespace practice {

template <class Archive> void fields(CalendarState& state, Archive field)
{
    field("begunAt", state.begunAt);
    field("toldAt", state.toldAt);
}

namespace {
constexpr int length = 1800;
constexpr int pause = 360;
} // namespace

Round roundOf(const RealmState& realm, int activity, int now)
{
    constexpr int apart = 120; // seconds between the starts of two activities; whole minutes, so that every round begins with a full minute
    // The sailing era is on together with the ship of war, so both have the same rounds.
    int rhythm = activity == PromotionKind::SailingEra ? int(PromotionKind::ShipOfWar) : activity;
    // Activities begin at different times, so that they don't all end at once.
    int first = realm.part<CalendarState>().begunAt / secondsAMinute * secondsAMinute - rhythm % 9 * apart;
    int number = (now - first) / (length + pause);
    int start = first + number * (length + pause);
    return { number, start, start + length };
}

Round checkIsOn(const PlayerState& player, int activity)
{
    const Round round = roundOf(*player.realm, activity, player.clock);
    if (!round.isOn(player.clock))
        throw Refusal("Promotions_End");
    return round;
}

int nextEnd(const RealmState& realm, int activity)
{
    const Round round = roundOf(realm, activity, realm.clock);
    return round.isOn(realm.clock) ? round.endsAt : roundOf(realm, activity, realm.clock + pause).endsAt;
}

namespace {

using client::IoBuffer;

template <class Visitor> void forEachActivity(Visitor visit)
{
    for (const Area* area : areas)
        for (const TimedActivity& activity : area->activities)
            visit(activity);
}

template <class Chosen> void writeActivities(const PlayerState& player, IoBuffer& buffer, int now, Chosen isChosen)
{
    IoBuffer records;
    int count = 0;
    forEachActivity([&](const TimedActivity& activity) {
        const Round round = roundOf(*player.realm, activity.type, now);
        if (!round.isOn(now) || !isChosen(round))
            return;
        ++count;
        records.writeShort(activity.type);
        activity.write(player, round, records, now);
    });
    buffer.writeByte(count);
    buffer.write(records.unread().data(), records.length());
}

void writePromotions(const PlayerState& player, IoBuffer& buffer, int now)
{
    IoBuffer rows;
    int count = 0;
    for (const Area* area : areas)
        for (const Promotion& promotion : area->promotions) {
            IoBuffer row;
            promotion.write(player, row, now);
            if (!row.length())
                continue;
            ++count;
            rows.writeShort(promotion.id);
            rows.write(row.unread().data(), row.length());
        }
    buffer.writeByte(count);
    buffer.write(rows.unread().data(), rows.length());
}

void writeOffer(const PlayerState& player, IoBuffer& buffer, int now)
{
    buffer.writeByte(0);
    buffer.writeInt(player.part<ShopState>().offersEndAt - now);
}

void begin(RealmState& realm, int now) { realm.part<CalendarState>() = { now, now }; }

// After a pause, the server tells of all activities that have begun meanwhile at once, when it has caught up with the rest.
int nextDue(const RealmState& realm)
{
    int next = std::numeric_limits<int>::max();
    forEachActivity([&](const TimedActivity& activity) {
        next = std::min(next, roundOf(realm, activity.type, realm.part<CalendarState>().toldAt).endsAt + pause);
    });
    return std::max(next, now());
}

// Tells connected players which activities have just begun. The game knows by itself when activities end.
void advance(RealmState& realm, int now)
{
    constexpr int justNow = 2;
    if (now < client::currentTimeSeconds() - justNow)
        // While the server catches up after a pause, its clock is behind, and the game would take the ends of activities for later than
        // they are.
        return;
    const int before = std::exchange(realm.part<CalendarState>().toldAt, now);
    auto isNew = [before](const Round& round) { return round.startsAt > before; };
    bool hasBegun = false;
    forEachActivity([&](const TimedActivity& activity) { hasBegun |= isNew(roundOf(realm, activity.type, now)); });
    if (!hasBegun)
        return;
    for (const PlayerState* player : realm.everybody())
        if (realm.isPlayed(*player))
            realm.push(*player, pushOf(ClientPort::activity, ActivityPush::Activities, [&](IoBuffer& push) {
                writeActivities(*player, push, now, isNew);
            }));
}

} // namespace

void tellPromotions(const RealmState& realm, int now)
{
    for (const PlayerState* player : realm.everybody())
        if (realm.isPlayed(*player))
            realm.push(
                *player, pushOf(ClientPort::news, NewsPush::Promotions, [&](IoBuffer& push) { writePromotions(*player, push, now); }));
}

extern const Area calendarArea {
    .name = "calendar",
    .commands = { { { ServerPort::activity, ActivityRequest::GetPromotions },
        [](CommandRequest& request) { writePromotions(request.player(), request.reply, request.player().clock); } } },
    .realm = { .kept = kept<CalendarState>, .begin = begin, .advance = advance, .nextDue = nextDue },
    .block = { { "activities",
        [](const PlayerState& player, IoBuffer& buffer, int now) {
            writeActivities(player, buffer, now, [](const Round&) { return true; });
        } } },
    .promotions = { { PromotionKind::WhileStocksLast, writeOffer }, { PromotionKind::Sale, writeOffer } },
};

} // namespace practice
