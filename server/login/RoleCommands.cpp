#include "kit/str_kit.h"
#include "server/Area.h"
#include "server/LocalTime.h"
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
void createRole(CommandRequest& request)
{
    request.body.readUtf(); // skips the account, which the server knows from the connection
    request.body.readUtf(); // skips the id of the login
    std::string name = request.body.readUtf();
    int head = request.body.readShort();
    std::size_t realm = request.session->realm;
    PlayerState* role = roleOn(request.account(), realm);
    if (role && role->isCreated)
        throw Refusal("had created player");
    checkNewName(request.world, realm, name, role);
    if (!role)
        role = &addNewcomer(request.world, request.account(), realm, name);
    giveFirstThings(*role);
    const std::string before = std::exchange(role->name, name);
    role->headSid = heads[head == 2];
    role->isCreated = true;
    followNewName(request.realm(), *role, before); // a fleet of the player can still be at sea under his old name
    role->writeReinforcements(request.reply, now());
}

void switchRole(CommandRequest& request)
{
    Account& account = request.account();
    auto role = account.roles.find(request.body.readInt());
    if (role == account.roles.end() || role->second.realm != request.session->realm)
        throw Refusal("no_such_role");
    account.chosen[request.session->realm] = role->first;
}

} // namespace

extern const Area roleArea {
    .name = "role",
    .commands = { { { ServerPort::role }, createRole }, { { ServerPort::player, PlayerRequest::SwitchRole }, switchRole } },
};

} // namespace practice
