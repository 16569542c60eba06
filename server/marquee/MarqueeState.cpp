/*
 * Sends a line of news to all connected players whenever a new period of 600 seconds begins. The
 * number of the period is the only state: advance() compares it with the clock to see whether a
 * line is due, and lineOf() derives the line from it. The newsOf functions look into the realm and
 * return an empty string if there is nothing to tell, upon which lineOf() falls back on a fixed
 * text.
 */
#include "server/marquee/MarqueeState.h"

#include "common/ClientPort.h"
#include "common/MapGrid.h"
#include "engine/base/Format.h"
#include "server/LocalTime.h"
#include "server/RealmState.h"
#include "server/arena/ArenaState.h"
#include "server/boss/SeaBosses.h"
#include "server/crossserver/CrownState.h"
#include "server/marquee/RunningNews.h"
#include "server/player/PlayerJson.h"

#include <algorithm>
#include <numeric>

namespace practice {

template <class Archive> void fields(MarqueeState& state, Archive field) { field("period", state.period); }

namespace {

constexpr int seconds = 600;
constexpr const char* texts[] = { "The lighthouse keeper wishes all commanders a quiet watch.", "Fair winds today: every sail is hoisted.",
    "The harbour master asks all commanders to mind the ferry." };

std::string newsOfKing(const RealmState& realm)
{
    const PlayerState* king = realm.find(realm.part<CrownState>().king);
    return king ? king->name + " wears the crown. Who dares to take it?" : std::string();
}

std::string newsOfArena(const RealmState& realm)
{
    const PlayerState* champion = championOf(realm);
    return champion ? champion->name + " is first in the arena." : std::string();
}

std::string newsOfBoss(const RealmState& realm)
{
    const std::vector<SeaBossState>& bosses = realm.part<SeaBossesState>().all;
    // Only the first boss at sea gets into the news, even if there are more.
    const auto boss = std::ranges::find_if(bosses, &SeaBossState::isAtSea);
    if (boss == bosses.end())
        return {};
    const std::string& name = Catalog::shipped().rules("objects").text(Catalog::shipped().find("islandFactory", boss->sid)->text("name"));
    // Gives the sum of all the boss's ships, and adds 1 to column and row, so that column 0 is
    // shown as 1.
    return engine::formatText("%s, a terror of the deep with %d ships, lies at %d, %d. Beat it together!", name.c_str(),
        std::accumulate(boss->ships.begin(), boss->ships.end(), 0), MapGrid::getColByindex(boss->cell) + 1,
        MapGrid::getRowByindex(boss->cell) + 1);
}

// The next line of news: by turns a fixed text, and news of the king, the arena or a boss.
std::string lineOf(const RealmState& realm, int period)
{
    constexpr std::string (*news[])(const RealmState&) = { newsOfKing, newsOfArena, newsOfBoss };
    // The same turn indexes both arrays, so a new kind of news needs a new text too.
    static_assert(std::size(news) == std::size(texts));
    // Periods 0 to 5 bring text 0, the king, text 1, the arena, text 2 and a boss; 6 starts over.
    // If there is no king in period 1, text 0 comes a second time.
    const auto turn = static_cast<std::size_t>(period / 2) % std::size(news);
    const std::string line = period % 2 ? news[turn](realm) : std::string();
    return line.empty() ? texts[turn] : line;
}

// Starts with the current period as if its line had been sent, so the first one comes when the
// next period begins.
void begin(RealmState& realm, int now) { realm.part<MarqueeState>().period = now / seconds; }

void advance(RealmState& realm, int now)
{
    int period = now / seconds;
    // Stores the new period and compares the old one in one step, so a second call within the same
    // period sends nothing.
    if (std::exchange(realm.part<MarqueeState>().period, period) != period)
        realm.pushToAll(runningNews(lineOf(realm, period)));
}

// After a pause, the server only sends the last line that is due.
int nextDue(const RealmState& realm) { return std::max(realm.part<MarqueeState>().period + 1, now() / seconds) * seconds; }

} // namespace

extern const Area marqueeArea {
    .name = "marquee",
    .realm = { .kept = kept<MarqueeState>, .begin = begin, .advance = advance, .nextDue = nextDue },
};

} // namespace practice
