#include "client/ClientHelpers.h"
#include "kit/str_kit.h"
#include "server/Area.h"
#include "server/login/Accounts.h"
#include "server/player/Looks.h"
#include "server/sea/Neighbours.h"

#include <utility>

namespace practice {

namespace {

constexpr int heads[] = { 50001, 50002 };

// Gives the player what everybody gets with a name. The tutorial promises it to guests.
void giveFirstThings(PlayerState& player)
{
    for (const std::string& entry : str_kit::split(Catalog::shipped().rules("objects").text("guideAward"), ",")) {
        std::vector<int> thing;
        str_kit::setIntArrayContent(thing, entry, ":");
        player.addProp(thing.at(0), thing.at(1));
    }
}

// Gives the player a name and a portrait. A guest has been playing without them.
void createRole(Visit& visit)
{
    visit.request.readUtf(); // skips the account, which the server knows from the connection
    visit.request.readUtf(); // skips the id of the login
    std::string name = visit.request.readUtf();
    int head = visit.request.readShort();
    std::size_t realm = visit.session->realm;
    PlayerState* role = roleOn(visit.account(), realm);
    if (role && role->isCreated)
        throw Refusal("had created player");
    checkNewName(visit.world, realm, name, role);
    if (!role)
        role = &addNewcomer(visit.world, visit.account(), realm, name);
    giveFirstThings(*role);
    const std::string before = std::exchange(role->name, name);
    role->headSid = heads[head == 2];
    role->isCreated = true;
    followNewName(visit.realm(), *role, before); // a fleet of the player can still be at sea under his old name
    role->writeReinforcements(visit.reply, client::currentTimeSeconds());
}

void switchRole(Visit& visit)
{
    Account& account = visit.account();
    auto role = account.roles.find(visit.request.readInt());
    if (role == account.roles.end() || role->second.realm != visit.session->realm)
        throw Refusal("no_such_role");
    account.chosen[visit.session->realm] = role->first;
}

} // namespace

extern const Area roleArea {
    .name = "role",
    .commands = { { { ServerPort::role }, createRole }, { { ServerPort::player, PlayerRequest::SwitchRole }, switchRole } },
};

} // namespace practice
