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
    bool isBesideOwner = false; // the fields stand among the owner's own ones, where the file had them before the area kept them
};

// Tells that a player has a new name.
struct Renaming {
    void follow(std::string& name) const; // changes this text if it is the player's old name

    const PlayerState& player;
    const std::string& before;
};

// What an area has for each player, or for all players of one game server. An area can leave out any of these.
template <class Owner> struct AreaPart {
    Kept<Owner> kept {}; // what the players' file keeps: kept<MyState> or keptBesideOwner<MyState>, see PlayerJson.h
    // Called once for each owner, also for owners who are older than the area.
    void (*begin)(Owner& owner, int now) = nullptr;
    void (*advance)(Owner& owner, int now) = nullptr;
    // Returns when `advance` has to be called next. A time that isn't later than the owner's clock is ignored.
    int (*nextDue)(const Owner& owner) = nullptr;
    // Changes the name of another player wherever the area has written it down.
    void (*renamed)(Owner& owner, const Renaming& renaming) = nullptr;
};

// Writes the step with this name in the block that tells the game of a whole player. It replaces the server's own step.
struct BlockPiece {
    const char* name;
    void (*write)(const PlayerState& player, client::IoBuffer& buffer, int now) = nullptr;
};

// A part of the game's rules. README.md tells how to add an area.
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
    // Adds pushes for what has changed since the game was last told.
    void (*tell)(PlayerState& player, std::vector<Push>& pushes, int now) = nullptr;
    // Returns how many percent the area adds to one of the player's attributes.
    int (*bonus)(const PlayerState& player, int attribute) = nullptr;
    // Gives the player a reward. Returns false where such rewards are no business of the area.
    bool (*give)(PlayerState& player, const RewardState& reward) = nullptr;
    // Called when a player gives up his account. The area removes what other players have of him.
    void (*gone)(RealmState& realm, const PlayerState& player, int now) = nullptr;
    std::vector<TimedActivity> activities {};
    std::vector<Promotion> promotions {};
};

extern const std::vector<const Area*> areas;

// The steps that tell the game of a whole player. Throws where a step has only a name, and no area writes it.
const std::vector<BlockPiece>& playerBlock();

// These functions call `begin`, `advance` and `nextDue` of all areas.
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
