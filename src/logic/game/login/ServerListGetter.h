#pragma once

#include "game/core/Busy.h"
#include "game/login/ServerEntry.h"

#include <map>
#include <optional>
#include <string>

namespace client {
class IoBuffer;
}
namespace engine {
struct HttpResponse;
}

// Knows the game servers of one area. It asks the game centre for them when they are first wanted, and tells on the
// global event bus when it knows more.
class ServerListGetter : public engine::Object {
public:
    static constexpr int eventBestServer = 1099;
    static constexpr int eventServerList = 1100;
    static constexpr int eventFailed = 1111; // fired with changeI: failedList or failedBestServer
    static constexpr int failedList = 1;
    static constexpr int failedBestServer = 2;

    using Servers = std::map<std::string, ServerEntry>; // by name

    // The getter of an area, which lives as long as the process. A new getter hasn't asked the game centre for anything
    // yet.
    static ServerListGetter& of(const std::string& area);

    explicit ServerListGetter(std::string area)
        : m_area(std::move(area))
    {
    }

    void initBestServer(); // asks which server a new player should take
    void initServerList(); // asks for the area's servers, if nobody has done so yet
    void flushServerList(); // asks for the area's servers again

    const std::string& getLocal() const { return m_area; }
    bool isInit() const { return m_isInit; }
    int size() const { return static_cast<int>(m_servers.size()); }
    const ServerEntry* getBestServer() const; // null if the game centre hasn't named one
    const ServerEntry* getServerById(const std::string& id) const;
    // The servers that are known now. If nobody has asked for them yet, this asks the game centre.
    const Servers& getServerList();

private:
    void ask(int type, std::optional<Busy>& busy, void (ServerListGetter::*answered)(const engine::HttpResponse&));
    void bestServerArrived(const engine::HttpResponse& response);
    void listArrived(const engine::HttpResponse& response);
    ServerEntry readServer(client::IoBuffer& reply) const;

    std::string m_area;
    Servers m_servers;
    std::string m_bestServerName;
    bool m_isInit = false;
    std::optional<Busy> m_asksBestServer;
    std::optional<Busy> m_asksList;
};
