/*
 * Takes the server's tournament pushes and passes each to the matching reader of
 * CrossServerTournament. A table joins the push's type to its reader and to the event fired
 * afterwards, so a new kind of push needs a new row there.
 */
#include "game/crossserver/CrossServerTournamentPort.h"

#include "client/IoBuffer.h"
#include "common/Pushes.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/crossserver/CrossServerTournament.h"

#include <algorithm>

namespace {

// Reports that are pushed count as unseen, so the flag is raised here and not in
// readPreliminariesReports, which just reads.
void readNewReports(CrossServerTournament& tournament, client::IoBuffer& buffer)
{
    tournament.readPreliminariesReports(buffer);
    tournament.setPreliminariesIconVisible(true);
}

// Marks a row whose push is read silently; no real event may have this number.
constexpr int noEvent = 0;
constexpr struct Push {
    int type;
    void (*read)(CrossServerTournament& tournament, client::IoBuffer& buffer);
    int event;
} pushes[] = {
    { TournamentPush::Brief, [](auto& tournament, auto& buffer) { tournament.readBriefInfo(buffer); },
        CrossServerTournamentPort::eventBriefInfo },
    { TournamentPush::Reports, readNewReports, CrossServerTournamentPort::eventPreliminariesReports },
    // The matches, which always follow, fire an event.
    { TournamentPush::Challengers, [](auto& tournament, auto& buffer) { tournament.readChallengers(buffer); }, noEvent },
    { TournamentPush::Matches, [](auto& tournament, auto& buffer) { tournament.readMatchInfos(buffer); },
        CrossServerTournamentPort::eventMatchInfos },
    { TournamentPush::Everything, [](auto& tournament, auto& buffer) { tournament.readTournament(buffer); },
        CrossServerTournamentPort::eventReplaced },
    { TournamentPush::RewardStatuses, [](auto& tournament, auto& buffer) { tournament.readRewardStatuses(buffer); },
        CrossServerTournamentPort::eventRewardStatuses },
    { TournamentPush::Rewards, [](auto& tournament, auto& buffer) { tournament.readRewards(buffer); },
        CrossServerTournamentPort::eventRewards },
};

} // namespace

void CrossServerTournamentPort::transmit(client::Connect&, client::IoBuffer& buffer)
{
    // The tournament belongs to the player, so without one the push is dropped unread.
    if (!Global::player)
        return;
    // The first byte picks the row, and the reader gets the buffer just behind it. A type without
    // a row is ignored.
    const Push* push = std::ranges::find(pushes, buffer.readUnsignedByte(), &Push::type);
    if (push == std::end(pushes))
        return;
    // Reading comes before firing, so that listeners find the new data.
    push->read(CrossServerTournament::instance(), buffer);
    if (push->event != noEvent)
        fire(push->event);
}
