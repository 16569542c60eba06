#include "server/Command.h"

#include "client/ClientHelpers.h"
#include "server/Accounts.h"
#include "server/Voyages.h"

#include <algorithm>

namespace practice {

const std::string& Visit::loginName() const
{
    const Account* asking = &account();
    return std::ranges::find_if(world.accounts, [asking](const auto& entry) { return &entry.second == asking; })->first;
}

PlayerState& Visit::player() const
{
    PlayerState* player = roleOn(account(), session->realm);
    if (!player)
        throw Refusal("no_such_role");
    Voyages(world, session->realm).settle(client::currentTimeSeconds());
    return *player;
}

} // namespace practice
