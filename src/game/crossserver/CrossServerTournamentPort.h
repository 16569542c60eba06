#pragma once

#include "client/TransmitHandler.h"
#include "common/ClientPort.h"
#include "engine/base/Object.h"

// What the game server tells of the tournament without being asked
class CrossServerTournamentPort : public engine::Object, public client::TransmitHandler {
public:
    static constexpr int clientPort = ClientPort::tournament;
    static constexpr int eventBriefInfo = 1344; // times, or another round
    static constexpr int eventPreliminariesReports = 1345;
    static constexpr int eventMatchInfos = 1347;
    static constexpr int eventRewardStatuses = 1348;
    static constexpr int eventRewards = 1349;
    static constexpr int eventReplaced = 1350; // all of it

    void transmit(client::Connect& connection, client::IoBuffer& buffer) override;
};
