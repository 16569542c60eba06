#pragma once

#include "server/Records.h"
#include "server/activities/Calendar.h"
#include "server/activities/TreasureIsland.h"
#include "server/alliance/AllianceState.h"
#include "server/alliancewar/HegemonyState.h"
#include "server/alliancewar/WarChestState.h"
#include "server/arena/ArenaState.h"
#include "server/boss/LeviathanState.h"
#include "server/boss/SeaBosses.h"
#include "server/channel/ChannelState.h"
#include "server/chat/ChatState.h"
#include "server/crossserver/CrownState.h"
#include "server/escort/EscortState.h"
#include "server/marquee/MarqueeState.h"
#include "server/player/Looks.h"
#include "server/tournament/TournamentState.h"

#include <cstddef>
#include <memory>
#include <set>
#include <string>
#include <string_view>
#include <vector>

namespace practice {

class PlayerState;
class Session;
struct World;

// What the players of one game server share, and the way from one of them to the others.
class RealmState {
public:
    RealmState() = default; // of somebody who is alone
    RealmState(World& world, std::size_t realm)
        : m_world(&world)
        , m_realm(realm)
    {
    }

    std::size_t number() const { return m_realm; } // of the game server
    const char* name() const; // as players read it
    std::vector<const PlayerState*> everybody() const; // invented players, too
    std::vector<PlayerState*> met() const; // without those whom nobody has met yet
    const PlayerState* find(int id) const; // null where there is nobody
    const PlayerState* find(std::string_view name) const; // also by a name that he has had: it stands in others' mails
    // Whoever lets something happen to a player, asks for him here.
    PlayerState& meet(const PlayerState& player) const;

    // Sends it as soon as the request that is being served has been answered. False where nobody plays him now.
    bool push(const PlayerState& player, const Push& push) const;
    void pushToAll(const Push& push) const;
    bool isPlayed(const PlayerState& player) const { return sessionOf(player) != nullptr; }

    // When an area has something to do, whether anybody asks or not
    int nextDue() const;
    void advance(int now);

    int clock = 0; // up to when all has been worked out
    std::set<std::string> begunAreas;
    std::map<int, LookState> looks; // by player's id; never stored, since each login tells them

    // One value for each area, by the alphabet
    AllianceBattlesState allianceBattles;
    AlliancesState alliances;
    ArenaRankingState arena;
    CalendarState calendar;
    ChannelPeriodState channel;
    ChatState chat;
    ConvoysState convoys;
    CrownState crown;
    CupState cup;
    HegemonyState hegemony;
    IslandPrizesState islandPrizes;
    LeviathansState leviathans;
    MarqueeState marquee;
    SeaBossesState seaBosses;
    TitleWeekState titleWeek;
    WarChestsState warChests;

private:
    std::shared_ptr<Session> sessionOf(const PlayerState& player) const;

    World* m_world = nullptr;
    std::size_t m_realm = 0;
};

} // namespace practice
