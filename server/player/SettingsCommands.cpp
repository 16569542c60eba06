/*
 * Serves a player's small requests: switching option bits, fetching the invitation link and giving
 * up the account. The table at the end ties each pair of port and request to its handler.
 */
#include "server/Area.h"
#include "server/login/Accounts.h"

namespace practice {

namespace {

void setOption(CommandRequest& request)
{
    // The mask keeps the shift between 0 and 31 whatever byte arrives: 35 & 31 is 3, so the bit is
    // 8.
    int bit = 1 << (request.body.readUnsignedByte() & 31);
    bool isOn = request.body.readBoolean();
    int& options = request.player().options;
    options = isOn ? options | bit : options & ~bit;
    request.reply.writeBoolean(isOn);
}

void setHorn(CommandRequest& request) { request.body.readBoolean(); }

void giveInvitation(CommandRequest& request) { request.reply.writeUtf("https://marivo.example/join"); }

void clearAccount(CommandRequest& request)
{
    const int now = request.player().clock;
    giveUpAccount(request.world, std::string(request.loginName()), now);
}

} // namespace

extern const Area settingsArea {
    .name = "settings",
    .commands = {
        { { ServerPort::player, PlayerRequest::GetInvitationLink }, giveInvitation },
        { { ServerPort::player, PlayerRequest::GiveUpAccount }, clearAccount },
        { { ServerPort::option }, setOption },
        { { ServerPort::horn, HornRequest::Switch }, setHorn },
    },
};

} // namespace practice
