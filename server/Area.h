#pragma once

#include "server/Command.h"
#include "server/Records.h"
#include "server/activities/Calendar.h"

#include <vector>

namespace Json {
class Value;
}

namespace practice {

class PlayerState;
class RealmState;

template <class Owner> struct Kept {
    Json::Value (*write)(const Owner& owner) = nullptr;
    void (*read)(Owner& owner, const Json::Value& value) = nullptr;
};

// Somebody is called differently from now on.
struct Renaming {
    void follow(std::string& name) const; // where it's his

    const PlayerState& player;
    const std::string& before;
};

// What belongs to each player, or to all players of one game server. Nothing here is needed.
template <class Owner> struct AreaPart {
    Kept<Owner> kept {}; // kept<&PlayerState::mine>, by PlayerJson.h
    // Once for each owner, also for those who are older than the area
    void (*begin)(Owner& owner, int now) = nullptr;
    void (*advance)(Owner& owner, int now) = nullptr;
    // When `advance` has to be called on time. What isn't later than the owner's clock counts as done.
    int (*nextDue)(const Owner& owner) = nullptr;
    // Where it has written down the name of another player
    void (*renamed)(Owner& owner, const Renaming& renaming) = nullptr;
};

// Takes the place of the step with this name in the block that tells a whole player.
struct BlockPiece {
    const char* name;
    void (*write)(const PlayerState& player, client::IoBuffer& buffer, int now) = nullptr;
};

// A part of the game's rules that has its own folder. README.md tells how to add one.
struct Area {
    template <class Owner> const AreaPart<Owner>& part() const
    {
        if constexpr (std::is_same_v<Owner, PlayerState>)
            return player;
        else
            return realm;
    }

    const char* name;
    Commands commands {};
    AreaPart<PlayerState> player {};
    AreaPart<RealmState> realm {};
    std::vector<BlockPiece> block {};
    // What has changed since the game was last told
    void (*tell)(PlayerState& player, std::vector<Push>& pushes, int now) = nullptr;
    // What it adds to one of the player's attributes, in percent
    int (*bonus)(const PlayerState& player, int attribute) = nullptr;
    // False where the reward is none of its own.
    bool (*give)(PlayerState& player, const RewardState& reward) = nullptr;
    // He gives up his account: what others have of him goes along.
    void (*gone)(RealmState& realm, const PlayerState& player, int now) = nullptr;
    // What of it is on for a while
    std::vector<TimedActivity> activities {};
    std::vector<Promotion> promotions {};
};

extern const std::vector<const Area*> areas;

// How a whole player is told. Throws where no area writes what one has to.
const std::vector<BlockPiece>& playerBlock();

// These call all of them.
template <class Owner> void beginAreas(Owner& owner, int now);
template <class Owner> void advanceAreas(Owner& owner, int now);
template <class Owner> int nextDueOfAreas(const Owner& owner);
extern template void beginAreas(PlayerState&, int);
extern template void beginAreas(RealmState&, int);
extern template void advanceAreas(PlayerState&, int);
extern template void advanceAreas(RealmState&, int);
extern template int nextDueOfAreas(const PlayerState&);
extern template int nextDueOfAreas(const RealmState&);

} // namespace practice
