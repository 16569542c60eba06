#include "server/masters/GameMasters.h"

#include "client/ClientHelpers.h"
#include "server/World.h"
#include "server/login/Accounts.h"
#include "server/net/HttpService.h"
#include "server/player/PlayerJson.h"

#include <algorithm>
#include <map>
#include <optional>

namespace practice {

template <class Archive> void fields(SentenceState& state, Archive field)
{
    field("silentUntil", state.silentUntil);
    field("isBanned", state.isBanned);
}

namespace {

constexpr const char* failure = "fail";

bool isMaster(const PlayerState& player) { return player.past == Past::GameMaster; }

std::string textOf(const std::string& form, const std::string& name)
{
    std::string value = fieldOf(form, name);
    std::ranges::replace(value, '+', ' ');
    return unescaped(value);
}

// The account of the game master who has sent the form; null if the password is wrong or none of his players is a game master.
const Account* masterOf(const World& world, const std::string& form)
{
    auto account = world.accounts.find(textOf(form, "gmusername"));
    const bool hasRight = account != world.accounts.end() && account->second.secret == client::md5(textOf(form, "gmpassword"))
        && std::ranges::any_of(account->second.roles, [](const auto& role) { return isMaster(role.second.state); });
    return hasRight ? &account->second : nullptr;
}

struct Judged {
    std::string loginName;
    Account& account;
    PlayerState& player;
};

// Finds the player whom an order is about. If players on several game servers have this name, the order means the one on the
// game master's server.
std::optional<Judged> judgedBy(const Account& master, World& world, const std::string& name)
{
    std::map<std::size_t, Judged> found; // players with this name, by game server
    // Players who have chosen their name come first, since anybody can have the provisional name of a newcomer.
    for (bool isCreated : { true, false })
        for (auto& [loginName, account] : world.accounts)
            for (auto& [id, role] : account.roles)
                if (role.state.name == name && role.state.isCreated == isCreated)
                    found.try_emplace(role.realm, Judged { loginName, account, role.state });
    auto session = master.session.lock();
    if (auto here = session ? found.find(session->realm) : found.end(); here != found.end())
        return here->second;
    return found.size() == 1 ? std::optional(found.begin()->second) : std::nullopt;
}

} // namespace

std::string answerGameMaster(World& world, const std::string& form)
{
    constexpr std::int64_t hour = 3600;
    constexpr int devices = 37;
    std::lock_guard lock(world.mutex);
    const Account* master = masterOf(world, form);
    std::optional<Judged> judged = master ? judgedBy(*master, world, textOf(form, "playerName")) : std::nullopt;
    if (!judged)
        return failure;
    auto& [loginName, account, player] = *judged;
    if (fieldOf(form, "banned") != "true") {
        const std::string hours = fieldOf(form, "mutime");
        if (hours == "0") { // ends all punishments of the player
            player.part<SentenceState>() = {};
            std::erase_if(world.bannedDevices, [id = player.id](const auto& ban) { return ban.second == id; });
        } else
            player.part<SentenceState>().silentUntil = client::timeIn(hour * std::atoi(hours.c_str()));
        return "ok";
    }
    const bool isOfDevice = std::atoi(fieldOf(form, "table_type").c_str()) == devices;
    if (isOfDevice && account.device.empty())
        return failure;
    if (isOfDevice)
        world.bannedDevices.emplace(account.device, player.id);
    else
        player.part<SentenceState>().isBanned = true;
    logOut(world, loginName);
    return "ok";
}

extern const Area gameMastersArea {
    .name = "game masters",
    .player = { .kept = kept<SentenceState> },
    .block = { { "game master", [](const PlayerState& player, client::IoBuffer& buffer, int) { buffer.writeByte(isMaster(player)); } } },
};

} // namespace practice
