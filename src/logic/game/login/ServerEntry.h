#pragma once

#include <string>

// A game server, as the game centre describes it.
struct ServerEntry {
    static constexpr const char* unknownArea = "nullArea";
    static constexpr const char* unknownId = "nullServerId";

    enum State { Normal, Busy, Best, Maintenance };

    std::string name;
    std::string address; // tcp://host:port
    std::string area = unknownArea; // the code by which the game centre groups its servers
    std::string serverId = unknownId;
    int state = Normal;

    bool hasId() const { return !serverId.empty() && serverId != unknownId; }
};
