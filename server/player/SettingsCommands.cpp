#include "server/Area.h"
#include "server/login/Accounts.h"

namespace practice {

namespace {

void setOption(Visit& visit)
{
    int bit = 1 << (visit.request.readUnsignedByte() & 31);
    bool isOn = visit.request.readBoolean();
    int& options = visit.player().options;
    options = isOn ? options | bit : options & ~bit;
    visit.reply.writeBoolean(isOn);
}

void setHorn(Visit& visit) { visit.request.readBoolean(); }

void giveInvitation(Visit& visit) { visit.reply.writeUtf("https://marivo.example/join"); }

void clearAccount(Visit& visit)
{
    const int now = visit.player().clock;
    giveUpAccount(visit.world, std::string(visit.loginName()), now);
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
