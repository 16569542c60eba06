#pragma once

#include "client/IoBuffer.h"

namespace practice {

class PlayerState;
class RealmState;

// Half an hour in which an activity is on
struct Round {
    bool isOn(int now) const { return now >= startsAt && now < endsAt; }

    int number = 0;
    int startsAt = 0;
    int endsAt = 0;
};

// An activity that comes and goes by itself. Each area names its timed activities; the calendar lists them all, and
// tells players when an activity begins. An area keeps what a player does in a round together with the round's number,
// and drops it when the next round begins.
struct TimedActivity {
    int type;
    // Writes the activity's data, which follow its type in the list that the game reads.
    void (*write)(const PlayerState& player, const Round& round, client::IoBuffer& buffer, int now);
};

// A row in the game's list of what is on, besides the timed activities
struct Promotion {
    int id;
    // Writes what follows the id in the promotion's row. Writes nothing while the promotion isn't on, which leaves the row out.
    void (*write)(const PlayerState& player, client::IoBuffer& buffer, int now);
};

// The activity's round that is on, or else the last one
Round roundOf(const RealmState& realm, int activity, int now);
// Returns the activity's round that is on. Refuses the player's request where none is.
Round checkIsOn(const PlayerState& player, int activity);
// The end of the activity's present round, or else of its next one. That is when prizes are given.
int nextEnd(const RealmState& realm, int activity);

// Sends all connected players the promotions anew. To be called when one begins, or ends before its time.
void tellPromotions(const RealmState& realm, int now);

struct CalendarState {
    using Owner = RealmState;
    int begunAt = 0; // the time from which all rounds are counted
    int toldAt = 0; // players have heard of all rounds that began up to this time
};

} // namespace practice
