#include "server/PracticeServer.h"

#include "client/ClientHelpers.h"
#include "server/GameCentre.h"
#include "server/GameService.h"
#include "server/HttpService.h"
#include "server/UpdateService.h"

#include <boost/asio.hpp>

#include <thread>

namespace practice {

struct PracticeServer::Services {
    Services(const Options& options, World& world)
        : updates(world)
        , game(context, options.gamePort, world)
        , centre(context, options.centrePort, world,
              [&world](const std::string&, const std::string& form) { return answerGameCentre(world, form); })
        , updateHost(context, options.updatePort, world,
              [this](const std::string& path, const std::string& form) { return updates.answer(path, form); })
    {
        updates.setPort(updateHost.port());
        thread = std::thread([this] { context.run(); });
    }

    ~Services()
    {
        context.stop();
        thread.join();
    }

    boost::asio::io_context context;
    UpdateService updates;
    GameService game;
    HttpService centre;
    HttpService updateHost;
    std::thread thread;
};

PracticeServer::PracticeServer(Options options)
    : m_options(std::move(options))
    , m_world(std::make_unique<World>())
{
    start();
}

PracticeServer::~PracticeServer() = default;

void PracticeServer::start()
{
    if (m_services)
        return;
    m_world->files.load(m_options.files);
    m_services = std::make_unique<Services>(m_options, *m_world);
    m_options.gamePort = m_services->game.port();
    m_options.centrePort = m_services->centre.port();
    m_options.updatePort = m_services->updateHost.port();
}

void PracticeServer::stop() { m_services.reset(); }

std::string PracticeServer::gameAddress() const { return "tcp://127.0.0.1:" + std::to_string(m_options.gamePort); }

std::string PracticeServer::centreAddress() const { return "http://127.0.0.1:" + std::to_string(m_options.centrePort) + "/gamecenter"; }

void PracticeServer::addAccount(const std::string& name, const std::string& password)
{
    std::lock_guard lock(m_world->mutex);
    m_world->accounts[name] = { name, client::md5(password), ++m_world->lastPlayerId, {} };
}

bool PracticeServer::push(const std::string& name, int clientPort, const client::IoBuffer& payload)
{
    std::lock_guard lock(m_world->mutex);
    auto account = m_world->accounts.find(name);
    auto session = account == m_world->accounts.end() ? nullptr : account->second.session.lock();
    if (!session || !m_services)
        return false;
    boost::asio::post(m_services->context, [session, clientPort, payload] { session->push(clientPort, payload); });
    return true;
}

void PracticeServer::setBulletin(const std::string& address)
{
    std::lock_guard lock(m_world->mutex);
    m_world->bulletin = address;
}

void PracticeServer::setUpdateMandatory(bool isMandatory)
{
    std::lock_guard lock(m_world->mutex);
    m_world->isUpdateMandatory = isMandatory;
}

void PracticeServer::misbehave(Fault fault, int times)
{
    std::lock_guard lock(m_world->mutex);
    m_world->faults.insert(m_world->faults.end(), static_cast<std::size_t>(times), fault);
}

void PracticeServer::misbehaveOverHttp(Fault fault, int times)
{
    std::lock_guard lock(m_world->mutex);
    m_world->httpFaults.insert(m_world->httpFaults.end(), static_cast<std::size_t>(times), fault);
}

void PracticeServer::dropConnections()
{
    if (m_services)
        boost::asio::post(m_services->context, [services = m_services.get()] { services->game.dropConnections(); });
}

} // namespace practice
