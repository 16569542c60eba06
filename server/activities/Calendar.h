#pragma once

#include "client/IoBuffer.h"

namespace practice {

struct Area;
class PlayerState;
class RealmState;
extern const Area calendarArea;

// Half an hour in which an activity is on
struct Round {
    bool isOn(int now) const { return now >= startsAt && now < endsAt; }

    int number = 0;
    int startsAt = 0;
    int endsAt = 0;
};

// An activity that comes and goes by itself. An area names those that it has: the calendar lists them, and tells whoever plays
// when one begins. What a player does in a round the area keeps with its number, and drops with the next one.
struct TimedActivity {
    int type;
    // What the game reads, from behind the type
    void (*write)(const PlayerState& player, const Round& round, client::IoBuffer& buffer, int now);
};

// A row of what else is on.
struct Promotion {
    int id;
    // What follows the id; nothing while it isn't on
    void (*write)(const PlayerState& player, client::IoBuffer& buffer, int now);
};

// The round that is on, or else the last one
Round roundOf(const RealmState& realm, int activity, int now);
// Of the round that is on, or else of the next one: then there are prizes
int nextEnd(const RealmState& realm, int activity);

// For those who play, when a promotion comes or goes before its time
void tellPromotions(const RealmState& realm, int now);

struct CalendarState {
    int begunAt = 0; // from when the rounds are counted
    int toldAt = 0; // up to when the players have heard of those that begin
};

} // namespace practice
