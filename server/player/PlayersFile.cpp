#include "server/player/PlayersFile.h"

#include "engine/base/Log.h"
#include "engine/file/Files.h"
#include "server/World.h"
#include "server/alliance/AllianceState.h"
#include "server/player/PlayerJson.h"
#include "server/sea/Sea.h"

#include <json/json.h>

#include <cerrno>
#include <filesystem>
#include <fstream>
#include <system_error>

namespace practice {

namespace {

Json::Value written(const Role& role)
{
    Json::Value value = written(role.state);
    value["realm"] = static_cast<int>(role.realm);
    return value;
}

Role readRole(const Json::Value& value) { return { value["realm"].asUInt(), readPlayer(value) }; }

Json::Value written(const Account& account)
{
    Json::Value value;
    value["name"] = account.name;
    value["secret"] = account.secret;
    value["device"] = account.device;
    value["isUnlocked"] = account.isUnlocked;
    value["seenAt"] = account.seenAt;
    for (const auto& [id, role] : account.roles)
        value["roles"].append(written(role));
    for (const auto& [realm, id] : account.chosen)
        value["chosen"].append(id);
    return value;
}

// The past of the server's own players, for older files that don't have it
Past pastOf(const std::string& loginName)
{
    static const std::map<std::string, Past> pasts { { "practice", Past::Settled }, { "suspect", Past::Settled },
        { "captain", Past::Captain }, { "admiral", Past::Veteran }, { "skipper", Past::Skipper } };
    auto found = pasts.find(loginName);
    return found == pasts.end() ? Past::Newcomer : found->second;
}

Account readAccount(const std::string& loginName, const Json::Value& value)
{
    Account account;
    account.name = value["name"].asString();
    account.secret = value["secret"].asString();
    account.device = value["device"].asString();
    account.isUnlocked = value["isUnlocked"].asBool();
    account.seenAt = value["seenAt"].asInt();
    for (const Json::Value& role : value["roles"]) {
        PlayerState& state = (account.roles[role["id"].asInt()] = readRole(role)).state;
        if (!role.isMember("past"))
            state.past = pastOf(loginName);
        if (state.past == Past::GameMaster) // the host appoints his game master anew with each start
            state.past = Past::Settled;
    }
    for (const Json::Value& id : value["chosen"])
        account.chosen[account.roles.at(id.asInt()).realm] = id.asInt();
    return account;
}

// Finds a name that no file has yet, so that earlier damaged files stay, too.
std::string freeName(const std::string& path)
{
    std::string name = path;
    for (int number = 2; std::filesystem::exists(name); ++number)
        name = path + std::to_string(number);
    return name;
}

} // namespace

PlayersFile::PlayersFile(const std::string& folder)
    : m_path(folder.empty() ? std::string() : folder + "/players.json")
{
}

void PlayersFile::load(World& world)
{
    std::error_code error;
    if (m_path.empty() || std::filesystem::status(m_path, error).type() == std::filesystem::file_type::not_found)
        return;
    std::ifstream file(m_path);
    if (!file)
        throw std::system_error(errno, std::generic_category(), m_path + " can't be read");
    try {
        Json::Value players;
        file >> players;
        for (const std::string& loginName : players["accounts"].getMemberNames())
            world.accounts[loginName] = readAccount(loginName, players["accounts"][loginName]);
        for (std::size_t realm = 0; realm < realmCount; ++realm)
            readRealm(*world.realms[realm], players["realms"][static_cast<Json::ArrayIndex>(realm)]);
        for (const auto& realm : world.realms)
            for (auto& [id, alliance] : realm->part<AlliancesState>().all)
                for (MemberState& member : alliance.members)
                    if (member.office == Leader && member.id != alliance.leader()) // an earlier file can have a second leader
                        member.office = Ordinary;
        for (auto& [loginName, account] : world.accounts)
            for (auto& [id, role] : account.roles)
                role.state.realm = world.realms.at(role.realm);
        for (auto& [loginName, account] : world.accounts)
            for (auto& [id, role] : account.roles)
                if (role.state.cell == 0) // older files have players without a home on the sea
                    role.state.cell = Sea(world, role.realm).findHome();
        world.lastRoleId = players["lastRoleId"].asInt();
    } catch (const std::exception& fault) {
        engine::logError("practice server: %s is damaged: %s", m_path.c_str(), fault.what());
        std::filesystem::rename(m_path, freeName(m_path + ".damaged"));
        // Drops the players who were read before the fault, since they don't have their realm yet.
        world.accounts.clear();
        for (std::size_t realm = 0; realm < realmCount; ++realm)
            world.realms[realm] = std::make_shared<RealmState>(world, realm);
    }
}

bool PlayersFile::save(const World& world)
{
    if (m_path.empty())
        return true;
    Json::Value players;
    players["lastRoleId"] = world.lastRoleId;
    for (const auto& [loginName, account] : world.accounts)
        players["accounts"][loginName] = written(account);
    for (const auto& realm : world.realms)
        players["realms"].append(written(*realm));
    Json::StreamWriterBuilder writer;
    writer["indentation"] = ""; // halves the size: the file is written up to once a second, and all requests wait for that
    writer["emitUTF8"] = true; // otherwise broken letters, which anybody can send, would turn into letters of somebody else's name
    std::string text = Json::writeString(writer, players);
    if (text == m_saved)
        return true;
    if (!engine::Files::write(m_path, text))
        return false;
    engine::Files::sync(m_path); // players now hear that what they have paid for is saved
    m_saved = std::move(text);
    return true;
}

} // namespace practice
