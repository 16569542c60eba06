#include "server/PracticeServer.h"

#include "client/ClientHelpers.h"
#include "kit/timeKit.h"
#include "server/Area.h"
#include "server/Command.h"
#include "server/LocalTime.h"
#include "server/LogFailure.h"
#include "server/Strangers.h"
#include "server/login/Accounts.h"
#include "server/marquee/RunningNews.h"
#include "server/masters/GameMasters.h"
#include "server/net/GameCentre.h"
#include "server/net/GameService.h"
#include "server/net/HttpService.h"
#include "server/net/UpdateService.h"
#include "server/sea/Neighbours.h"
#include "server/sea/Sea.h"
#include "server/sea/Voyages.h"

#include <boost/asio.hpp>

#include <future>
#include <thread>

namespace practice {

namespace {

// Brings one game server up to date. Returns false where nothing was due.
bool settleWhatIsDue(World& world, std::size_t realm)
{
    int now = client::currentTimeSeconds();
    if (world.realms[realm]->nextDue() > now)
        return false;
    Voyages(world, realm).settle(now);
    return true;
}

// Sets the server's clock to where it was when the players were saved, if the machine's clock has been put back since.
// Otherwise nothing would be built or earned until it gets there again.
void catchUpWithPlayers(const World& world)
{
    for (const auto& realm : world.realms)
        if (const std::int64_t ahead = std::int64_t { realm->clock } - now(); ahead > 0)
            client::advanceClock(1000 * ahead);
}

// Guests can't come back while the server is off, so that time doesn't count as their absence.
void forgiveThePause(World& world)
{
    const int end = std::ranges::max(world.realms, {}, [](const auto& realm) { return realm->clock; })->clock;
    for (auto& [loginName, account] : world.accounts)
        if (account.seenAt != 0)
            account.seenAt = now() - std::max(end - account.seenAt, 0);
}

// The account of a neighbour can be bound to an address, and then keeps the neighbour's name. The new neighbour gets
// another one.
std::string freeName(const World& world, std::size_t realm, const std::string& wanted)
{
    std::string name = wanted;
    for (int number = 2; isNameTaken(world, realm, name); ++number)
        name = wanted + " " + std::to_string(number);
    return name;
}

} // namespace

struct PracticeServer::Services {
    Services(const Options& options, World& world, PlayersFile& players)
        : world(world)
        , players(players)
        , updates(world)
        , gameCentre(world)
        , centre(context, options.centrePort, world,
              [this](const std::string& path, const std::string& form) {
                  savesAt = 0;
                  return path == "/" ? answerGameMaster(this->world, form) : gameCentre.answer(form);
              })
        , updateHost(context, options.updatePort, world,
              [this](const std::string& path, const std::string& form) { return updates.answer(path, form); })
    {
        std::array<int, realmCount> ports {};
        for (std::size_t realm = 0; realm < realmCount; ++realm) {
            games.push_back(std::make_unique<GameService>(context, options.gamePorts[realm], world, realm));
            ports[realm] = games.back()->port();
        }
        gameCentre.setPorts(ports);
        updates.setPort(updateHost.port());
        everyCommand(); // throws where two areas answer the same request
        playerBlock(); // throws where no area writes a step of the player's block
        liveOn();
        thread = std::thread([this] { context.run(); });
    }

    ~Services()
    {
        context.stop();
        thread.join();
        logFailure("saving the players", [this] { players.save(world); });
    }

    // Once a second, does what is due for everybody, even if nobody sends a request, and saves the players. While nobody
    // does anything, even if games are open, it saves them once a minute.
    void liveOn()
    {
        {
            std::lock_guard lock(world.mutex);
            for (std::size_t realm = 0; realm < realmCount; ++realm)
                logFailure("what is due", [this, realm] { settle(realm); });
            logFailure("giving up lost guests", [this] { giveUpLostGuests(world, now()); });
            if (now() >= savesAt || std::ranges::any_of(games, [](const auto& game) { return game->isUsed(); }))
                save();
        }
        nextSecond.expires_after(std::chrono::seconds(1));
        nextSecond.async_wait([this](const boost::system::error_code& error) {
            if (!error)
                liveOn();
        });
    }

    void save()
    {
        bool isSaved = false;
        logFailure("saving the players", [&] { isSaved = players.save(world); });
        for (const auto& game : games)
            game->noteSave(isSaved);
        savesAt = isSaved ? now() + secondsAMinute : 0;
        if (!isSaved && now() >= warnsAt)
            warn();
    }

    // Tells all who play, once a minute.
    void warn()
    {
        warnsAt = now() + secondsAMinute;
        for (std::size_t realm = 0; realm < realmCount; ++realm) {
            world.realms[realm]->pushToAll(runningNews("The server can't save anything now. What you do may be lost."));
            games[realm]->pushLate();
        }
    }

    void settle(std::size_t realm)
    {
        if (!settleWhatIsDue(world, realm))
            return;
        Voyages(world, realm).tellOthers(nullptr, now());
        games[realm]->pushLate();
    }

    World& world;
    PlayersFile& players;
    int savesAt = 0; // when the players are saved even if nobody does anything
    int warnsAt = 0; // when players hear again that saving fails
    boost::asio::io_context context;
    boost::asio::steady_timer nextSecond { context };
    UpdateService updates;
    GameCentre gameCentre;
    std::vector<std::unique_ptr<GameService>> games;
    HttpService centre;
    HttpService updateHost;
    std::thread thread;
};

// Holds the ports while the services are stopped: no other program gets them, and connections to them are refused.
struct PracticeServer::KeptPorts {
    explicit KeptPorts(const Options& options)
    {
        for (int port : { options.gamePorts[0], options.gamePorts[1], options.centrePort, options.updatePort }) {
            auto& socket = sockets.emplace_back(context, boost::asio::ip::tcp::v4());
            socket.set_option(boost::asio::socket_base::reuse_address(true));
            boost::system::error_code error;
            socket.bind({ boost::asio::ip::address_v4::loopback(), static_cast<std::uint16_t>(port) }, error);
            if (error == boost::asio::error::address_in_use)
                throw std::runtime_error(
                    "port " + std::to_string(port) + " is taken. End the program that uses it, or play on if that is another ./play.");
        }
    }

    boost::asio::io_context context;
    std::vector<boost::asio::ip::tcp::socket> sockets;
};

PracticeServer::PracticeServer(Options options)
    : m_options(std::move(options))
    , m_world(std::make_unique<World>())
    , m_players(m_options.players)
{
    m_world->isKept = !m_options.players.empty();
    loadPlayers();
    start();
}

PracticeServer::~PracticeServer() = default;

// Forgets all players and reads those in the file, as a new process would.
void PracticeServer::loadPlayers()
{
    m_world->accounts.clear();
    for (std::size_t realm = 0; realm < realmCount; ++realm) {
        m_world->strangers[realm].clear();
        m_world->realms[realm] = std::make_shared<RealmState>(*m_world, realm);
    }
    m_players.load(*m_world);
    catchUpWithPlayers(*m_world);
    forgiveThePause(*m_world);
    if (m_options.hasStrangers)
        addStrangers(*m_world);
}

void PracticeServer::start()
{
    if (m_services)
        return;
    if (m_keptPorts && !m_options.players.empty())
        loadPlayers();
    m_world->files.load(m_options.files);
    if (!m_keptPorts)
        m_keptPorts = std::make_unique<KeptPorts>(m_options); // throws with the number of a port that is taken
    // Does what was due while the server was off, which takes many seconds after months. The ports open only then, since a game would wait
    // in vain for an answer.
    for (std::size_t realm = 0; realm < realmCount; ++realm)
        logFailure("what was due meanwhile", [this, realm] {
            std::lock_guard lock(m_world->mutex);
            settleWhatIsDue(*m_world, realm);
        });
    m_services = std::make_unique<Services>(m_options, *m_world, m_players);
    for (std::size_t realm = 0; realm < realmCount; ++realm)
        m_options.gamePorts[realm] = m_services->games[realm]->port();
    m_options.centrePort = m_services->centre.port();
    m_options.updatePort = m_services->updateHost.port();
    m_keptPorts.reset();
}

void PracticeServer::stop()
{
    m_services.reset();
    m_keptPorts = std::make_unique<KeptPorts>(m_options);
    for (auto& [loginName, account] : m_world->accounts)
        account.logins.clear();
}

std::string PracticeServer::gameAddress(std::size_t realm) const { return "tcp://127.0.0.1:" + std::to_string(m_options.gamePorts[realm]); }

std::string PracticeServer::centreAddress() const { return "http://127.0.0.1:" + std::to_string(m_options.centrePort) + "/gamecenter"; }

void PracticeServer::addAccount(const std::string& name, const std::string& password, const std::vector<std::string>& roles)
{
    addAccount(name, password, roles, PlayerState::settled);
}

bool PracticeServer::addAccount(
    const std::string& name, const std::string& password, const std::vector<std::string>& roles, PlayerState (*begin)(int now))
{
    std::lock_guard lock(m_world->mutex);
    auto [entry, isNew] = m_world->accounts.try_emplace(name);
    if (!isNew)
        return false;
    entry->second.name = name;
    entry->second.secret = client::md5(password);
    for (const std::string& role : roles)
        addRole(*m_world, entry->second, 0, role, begin(now()));
    return true;
}

void PracticeServer::addNeighbour(const std::string& name, const std::vector<std::string>& roles, PlayerState (*begin)(int now))
{
    bool isNew = addAccount(name, name, {}, begin);
    std::lock_guard lock(m_world->mutex);
    Account& account = m_world->accounts.at(name);
    PlayerState state = begin(now());
    for (auto& [id, role] : account.roles)
        if (role.realm == 0) // a neighbour's role; people who log in with his account have theirs on the other game server
            role.state.standingFleet = state.ships;
    if (!isNew)
        return;
    state.standingFleet = state.ships;
    for (const std::string& role : roles) {
        state.cell = Sea(*m_world, 0).findNeighbourHome();
        muster(addRole(*m_world, account, 0, freeName(*m_world, 0, role), state));
    }
}

void PracticeServer::appointGameMaster(const std::string& name, const std::string& password)
{
    std::lock_guard lock(m_world->mutex);
    Account& account = m_world->accounts.at(name);
    account.secret = client::md5(password);
    for (auto& [id, role] : account.roles)
        role.state.past = Past::GameMaster;
}

void PracticeServer::suspect(const std::string& account)
{
    std::lock_guard lock(m_world->mutex);
    m_world->accounts.at(account).verification = { 2, 60 };
}

void PracticeServer::edit(const std::string& account, const std::function<void(PlayerState&)>& change)
{
    std::lock_guard lock(m_world->mutex);
    change(m_world->accounts.at(account).roles.begin()->second.state);
}

std::string PracticeServer::mailedCode(const std::string& account) const
{
    std::lock_guard lock(m_world->mutex);
    auto found = m_world->accounts.find(account);
    return found == m_world->accounts.end() ? std::string() : found->second.mail.code;
}

void PracticeServer::setWantedVersion(float version, const std::string& clientAddress)
{
    std::lock_guard lock(m_world->mutex);
    m_world->wantedVersion = version;
    m_world->clientAddress = clientAddress;
}

void PracticeServer::setTeaching(bool isTeaching)
{
    std::lock_guard lock(m_world->mutex);
    m_world->isTeaching = isTeaching;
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

void PracticeServer::misbehave(Fault fault, int times, int serverPort)
{
    std::lock_guard lock(m_world->mutex);
    m_world->faultyPort = serverPort;
    m_world->faults.insert(m_world->faults.end(), static_cast<std::size_t>(times), fault);
}

std::size_t PracticeServer::countFaultsLeft() const
{
    std::lock_guard lock(m_world->mutex);
    return m_world->faults.size();
}

void PracticeServer::behave()
{
    std::lock_guard lock(m_world->mutex);
    m_world->faults.clear();
    m_world->httpFaults.clear();
}

void PracticeServer::misbehaveOverHttp(Fault fault, int times)
{
    std::lock_guard lock(m_world->mutex);
    m_world->httpFaults.insert(m_world->httpFaults.end(), static_cast<std::size_t>(times), fault);
}

void PracticeServer::dropConnections()
{
    if (!m_services)
        return;
    // Waits until the server has cut them: a busy one would cut the connection on which the game comes back, too.
    std::promise<void> isDone;
    boost::asio::post(m_services->context, [services = m_services.get(), &isDone] {
        for (const auto& game : services->games)
            game->dropConnections();
        isDone.set_value();
    });
    isDone.get_future().wait();
}

} // namespace practice
