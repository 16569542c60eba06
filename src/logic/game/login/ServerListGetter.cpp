/*
 * Asks the game centre over HTTP for one area's servers, or for the best one, and keeps them in a
 * map by name. Both requests go through ask(), each with a Busy of its own that holds back a
 * second request of the same type until the answer is there. Answers are read into local variables
 * and kept only if they were complete, so a failed request leaves the known servers as they were.
 * Listeners learn the outcome from events.
 */
#include "game/login/ServerListGetter.h"

#include "client/ClientHelpers.h"
#include "client/IoBuffer.h"
#include "engine/base/Format.h"
#include "engine/net/HttpClient.h"
#include "game/core/Tell.h"

using namespace engine;

namespace {

constexpr int typeList = 1;
constexpr int typeBestServer = 2;

void tellFailure(ServerListGetter* source, int what) { Global::globalListenerList->changeI(source, ServerListGetter::eventFailed, what); }

} // namespace

ServerListGetter& ServerListGetter::of(const std::string& area)
{
    // The map is never deleted, so getters stay valid even while static objects are destroyed at
    // the end of the process.
    static auto* getters = new std::map<std::string, Ref<ServerListGetter>>;
    Ref<ServerListGetter>& getter = (*getters)[area];
    if (!getter)
        getter = make<ServerListGetter>(area);
    return *getter;
}

void ServerListGetter::ask(int type, std::optional<Busy>& busy, void (ServerListGetter::*answered)(const HttpResponse&))
{
    if (busy)
        return;
    // Both answering methods reset this first, before they look for failures. Otherwise a failed
    // request could never be repeated.
    busy.emplace();
    client::http::NBPost(
        Global::theGameCenterAddress, formatText("port=2&type=%d&local=%s&ver=%d", type, m_area, Global::Version), { this, answered });
}

void ServerListGetter::initBestServer() { ask(typeBestServer, m_asksBestServer, &ServerListGetter::bestServerArrived); }

void ServerListGetter::initServerList()
{
    if (!m_isInit)
        flushServerList();
}

void ServerListGetter::flushServerList()
{
    // Set when asking and not when the list arrives, so that calls of getServerList() in the
    // meantime don't ask again. listArrived() takes it back after a failure, and the next call
    // then asks anew.
    m_isInit = true;
    ask(typeList, m_asksList, &ServerListGetter::listArrived);
}

const ServerListGetter::Servers& ServerListGetter::getServerList()
{
    initServerList();
    return m_servers;
}

const ServerEntry* ServerListGetter::getBestServer() const
{
    auto found = m_servers.find(m_bestServerName);
    return found == m_servers.end() ? nullptr : &found->second;
}

const ServerEntry* ServerListGetter::getServerById(const std::string& id) const
{
    auto found = std::ranges::find_if(m_servers, [&](const auto& entry) { return entry.second.serverId == id; });
    return found == m_servers.end() ? nullptr : &found->second;
}

ServerEntry ServerListGetter::readServer(client::IoBuffer& reply) const
{
    // The fields come as address, name, state and id. An empty id leaves unknownId in place, so
    // that hasId() is false.
    ServerEntry server;
    server.address = "tcp://" + reply.readUtf();
    server.name = reply.readUtf();
    server.area = m_area;
    server.state = reply.readByte();
    if (std::string id = reply.readUtf(); !id.empty())
        server.serverId = id;
    return server;
}

void ServerListGetter::bestServerArrived(const HttpResponse& response)
{
    m_asksBestServer.reset();
    client::IoBuffer reply { std::string_view(response.body) };
    bool isBestServer = response.succeeded && reply.readUnsignedByte() == typeBestServer;
    ServerEntry server = readServer(reply);
    if (!isBestServer || reply.hasFailed())
        return tellFailure(this, failedBestServer);
    m_bestServerName = server.name;
    // Also goes into the map, since getBestServer() looks the name up there, perhaps before a list
    // has come.
    m_servers[server.name] = server;
    fire(eventBestServer, this);
}

void ServerListGetter::listArrived(const HttpResponse& response)
{
    m_asksList.reset();
    client::IoBuffer reply { std::string_view(response.body) };
    bool isList = response.succeeded && reply.readUnsignedByte() == typeList;
    Servers servers;
    // The former best server stays unless the list marks another; if it marks several, the last
    // one counts. If the name isn't in the new list, getBestServer() returns null.
    std::string best = m_bestServerName;
    for (int left = isList ? reply.limitCount(reply.readUnsignedByte(), 4) : 0; left > 0; --left) {
        ServerEntry server = readServer(reply);
        if (server.state == ServerEntry::Best)
            best = server.name;
        servers[server.name] = server;
    }
    if (!isList || reply.hasFailed()) {
        m_isInit = false;
        return tellFailure(this, failedList);
    }
    // Replaces all entries, so pointers that getBestServer() or getServerById() gave out earlier
    // are no longer valid.
    m_servers = std::move(servers);
    m_bestServerName = best;
    fire(eventServerList, this);
}
