#pragma once

#include "client/TransmitHandler.h"
#include "common/ClientPort.h"
#include "engine/base/Object.h"

// Reads what the game server pushes about the tournament.
class CrossServerTournamentPort : public engine::Object, public client::TransmitHandler {
public:
    static constexpr int clientPort = ClientPort::tournament;
    static constexpr int eventBriefInfo = 1344; // fired when the tournament's times or its stage have changed
    static constexpr int eventPreliminariesReports = 1345;
    static constexpr int eventMatchInfos = 1347;
    static constexpr int eventRewardStatuses = 1348;
    static constexpr int eventRewards = 1349;
    static constexpr int eventReplaced = 1350; // fired when the whole tournament has come anew

    void transmit(client::Connect& connection, client::IoBuffer& buffer) override;
};
