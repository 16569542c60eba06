/*
 * Finds the command that answers a request and provides the helpers that commands share.
 * everyCommand joins the tables of all areas once, and commandFor searches such a table by server
 * port and leading bytes. The command then works through CommandRequest, where player() settles
 * the realm's voyages before it hands out the player.
 */
#include "server/Command.h"

#include "engine/base/Format.h"
#include "engine/base/Utf8.h"
#include "server/Area.h"
#include "server/LocalTime.h"
#include "server/login/Accounts.h"
#include "server/sea/Voyages.h"

#include <algorithm>
#include <utility>

namespace practice {

// Compares addresses, not contents, so session->account must point to an entry of world.accounts.
const std::string& CommandRequest::loginName() const
{
    const Account* asking = &account();
    return std::ranges::find_if(world.accounts, [asking](const auto& entry) { return &entry.second == asking; })->first;
}

PlayerState& CommandRequest::player() const
{
    PlayerState* player = roleOn(account(), session->realm);
    if (!player)
        throw Refusal("no_such_role");
    // The flag is set before settling starts, so a further call within the same request doesn't
    // settle again.
    if (!std::exchange(isSettled, true))
        Voyages(world, session->realm).settle(now());
    return *player;
}

void CommandRequest::award(const std::vector<RewardState>& rewards) const
{
    player().giveAll(rewards);
    writeRewards(reply, rewards);
}

std::string readText(client::IoBuffer& request, std::size_t letters)
{
    constexpr std::size_t bytesALetter = 10;
    std::string text = request.readUtf();
    std::size_t end = letters * bytesALetter;
    if (text.size() <= end)
        return text;
    // text[end] is the first byte to go. If it lies inside a letter, the cut moves back to that
    // letter's start, so that no half letter remains. For 15 letters the search begins at byte
    // 150.
    while (end > 0 && !engine::utf8::isStart(text[end]))
        --end;
    text.resize(end);
    return text;
}

void takeOnce(std::set<int>& taken, int reward)
{
    if (!taken.insert(reward).second)
        throw Refusal("daily_reward_recevie");
}

Commands joined(const std::vector<const Area*>& areas)
{
    Commands all;
    for (const Area* area : areas) {
        // The copy holds only the entries of earlier areas, so a single area may answer a whole
        // port and also single bytes of it.
        const Commands before = all;
        for (const auto& [key, command] : area->commands) {
            // An entry that answers all requests to a server port collides with any other entry for that port.
            bool isTaken = std::ranges::any_of(before, [&key = key](const auto& entry) {
                const CommandKey& other = entry.first;
                return other.serverPort == key.serverPort
                    && (other.command == CommandKey::none || key.command == CommandKey::none
                        || (other.command == key.command && other.next == key.next));
            });
            if (isTaken)
                throw std::logic_error(engine::formatText(
                    "the area \"%s\" answers port %d, byte %d, as another area does", area->name, key.serverPort, key.command));
            all.emplace(key, command);
        }
    }
    return all;
}

const Commands& everyCommand()
{
    static const Commands commands = joined(areas);
    return commands;
}

// Without the cast, a byte of 255 could turn into -1 and look like the end of the request.
int byteOf(const client::IoBuffer& request, std::size_t place)
{
    return request.unread().size() > place ? static_cast<unsigned char>(request.unread()[place]) : CommandKey::none;
}

Command commandFor(const Commands& commands, int serverPort, client::IoBuffer& request)
{
    const int first = byteOf(request, 0);
    // The longer key is tried first, so { port, byte, next } wins over { port, byte }.
    if (first != CommandKey::none)
        for (CommandKey key : { CommandKey { serverPort, first, byteOf(request, 1) }, CommandKey { serverPort, first } })
            if (auto found = commands.find(key); found != commands.end()) {
                request.readByte();
                return found->second;
            }
    // A command for the whole port gets the request with its first byte still unread.
    auto found = commands.find({ serverPort });
    return found == commands.end() ? nullptr : found->second;
}

} // namespace practice
