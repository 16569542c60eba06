#include "server/masters/GameMasters.h"

#include "client/ClientHelpers.h"
#include "server/World.h"
#include "server/login/Accounts.h"
#include "server/net/HttpService.h"
#include "server/player/PlayerJson.h"

#include <algorithm>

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
    const std::string value = fieldOf(form, name);
    std::string text;
    for (std::size_t i = 0; i < value.size(); ++i) {
        if (value[i] == '%' && i + 2 < value.size()) {
            text += static_cast<char>(std::strtol(value.substr(i + 1, 2).c_str(), nullptr, 16));
            i += 2;
        } else
            text += value[i] == '+' ? ' ' : value[i];
    }
    return text;
}

bool hasRight(const World& world, const std::string& form)
{
    auto account = world.accounts.find(textOf(form, "gmusername"));
    return account != world.accounts.end() && account->second.secret == client::md5(textOf(form, "gmpassword"))
        && std::ranges::any_of(account->second.roles, [](const auto& role) { return isMaster(role.second.state); });
}

} // namespace

std::string answerGameMaster(World& world, const std::string& form)
{
    constexpr std::int64_t hour = 3600;
    constexpr int devices = 37;
    std::lock_guard lock(world.mutex);
    if (!hasRight(world, form))
        return failure;
    const std::string name = textOf(form, "playerName");
    for (auto& [loginName, account] : world.accounts)
        for (auto& [id, role] : account.roles) {
            if (role.state.name != name)
                continue;
            if (fieldOf(form, "banned") != "true") {
                const std::string hours = fieldOf(form, "mutime");
                if (hours == "0") { // all is forgiven
                    role.state.sentence = {};
                    world.bannedDevices.erase(account.device);
                } else
                    role.state.sentence.silentUntil = client::timeIn(hour * std::atoi(hours.c_str()));
                return "ok";
            }
            if (std::atoi(fieldOf(form, "table_type").c_str()) == devices)
                world.bannedDevices.insert(account.device);
            else
                role.state.sentence.isBanned = true;
            logOut(world, loginName);
            return "ok";
        }
    return failure;
}

const Area gameMastersArea {
    .name = "game masters",
    .player = { .kept = kept<&PlayerState::sentence> },
    .block = { { "game master", [](const PlayerState& player, client::IoBuffer& buffer, int) { buffer.writeByte(isMaster(player)); } } },
};

} // namespace practice
