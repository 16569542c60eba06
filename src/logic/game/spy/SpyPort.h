#pragma once

#include "client/TimerEvent.h"
#include "client/TransmitHandler.h"
#include "common/ClientPort.h"
#include "engine/base/Object.h"

class spyInfo;

// Reads what the game server tells of the player's spies without being asked, and lets time pass for them.
class SpyPort : public engine::Object, public client::TransmitHandler, public client::TimerListener {
public:
    static constexpr int clientPort = ClientPort::spy;

    SpyPort();
    void transmit(client::Connect& connection, client::IoBuffer& buffer) override;
    void onTimer(client::TimerEvent& event) override;

private:
    static void readEnergy(client::IoBuffer& buffer);
    static void readGrowth(client::IoBuffer& buffer);
    static void readWork(client::IoBuffer& buffer);
    static void leaveTorpedo(spyInfo& spy);
    static void readReport(client::IoBuffer& buffer);
    static void readEndedSkills(client::IoBuffer& buffer);
    static void readAssault(client::IoBuffer& buffer);
};
