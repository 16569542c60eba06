/*
 * Turns what the server pushes about the tournament into changes of the shared
 * CrossServerTournament. The first byte of a push picks a row of the table, whose reader takes the
 * rest of the buffer, and then the row's event tells the listeners.
 */
#include "game/crossserver/CrossServerTournamentPort.h"

#include "client/IoBuffer.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/crossserver/CrossServerTournament.h"

namespace {

void readNewReports(CrossServerTournament& tournament, client::IoBuffer& buffer)
{
    tournament.readPreliminariesReports(buffer);
    tournament.setPreliminariesIconVisible(true);
}

// The events of this port run from 1344 to 1350, so 0 can't be mistaken for one of them.
constexpr int noEvent = 0;
// How each push is read, in the order of TournamentPush
constexpr struct {
    void (*read)(CrossServerTournament& tournament, client::IoBuffer& buffer);
    int event;
} pushes[] = {
    { [](auto& tournament, auto& buffer) { tournament.readBriefInfo(buffer); }, CrossServerTournamentPort::eventBriefInfo },
    { readNewReports, CrossServerTournamentPort::eventPreliminariesReports },
    { [](auto& tournament, auto& buffer) { tournament.readChallengers(buffer); }, noEvent }, // the next push fires an event
    { [](auto& tournament, auto& buffer) { tournament.readMatchInfos(buffer); }, CrossServerTournamentPort::eventMatchInfos },
    { [](auto& tournament, auto& buffer) { tournament.readTournament(buffer); }, CrossServerTournamentPort::eventReplaced },
    { [](auto& tournament, auto& buffer) { tournament.readRewardStatuses(buffer); }, CrossServerTournamentPort::eventRewardStatuses },
    { [](auto& tournament, auto& buffer) { tournament.readRewards(buffer); }, CrossServerTournamentPort::eventRewards },
};

} // namespace

void CrossServerTournamentPort::transmit(client::Connect&, client::IoBuffer& buffer)
{
    // Without a player the push is dropped before anything is read.
    if (!Global::player)
        return;
    auto type = static_cast<std::size_t>(buffer.readUnsignedByte());
    // The table has seven rows, so 0 to 6 are read and a byte of 7 or more is ignored.
    if (type >= std::size(pushes))
        return;
    // The data is read before the event fires, so listeners find the new state. A 3 reads the
    // match infos and fires 1347; a 2 reads the challengers and fires nothing.
    pushes[type].read(CrossServerTournament::instance(), buffer);
    if (pushes[type].event != noEvent)
        fire(pushes[type].event);
}
