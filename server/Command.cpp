#include "server/Command.h"

#include "server/Accounts.h"

#include <algorithm>

namespace practice {

const std::string& Visit::loginName() const
{
    const Account* asking = &account();
    return std::ranges::find_if(world.accounts, [asking](const auto& entry) { return &entry.second == asking; })->first;
}

Role& Visit::role() const
{
    Role* role = roleOn(account(), session->realm);
    if (!role)
        throw Refusal("no_such_role");
    return *role;
}

} // namespace practice
