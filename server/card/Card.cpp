#include "server/Area.h"
#include "server/RealmState.h"
#include "server/alliance/AllianceState.h"
#include "server/titles/TitlesState.h"

namespace practice {

namespace {

void tellCard(CommandRequest& request)
{
    request.player(); // throws a Refusal if the sender isn't logged in as a player
    const PlayerState* player = request.realm().find(request.body.readUtf());
    if (!player)
        throw Refusal("email_no_such_player");
    client::IoBuffer& reply = request.reply;
    reply.writeByte(player->level);
    reply.writeByte(player->rank);
    reply.writeUtf(request.realm().part<AlliancesState>().nameOf(player->id));
    reply.writeShort(0);
    for (int number :
        { player->fightScore, player->commanderLevel, player->prosperity, player->mostProsperity, player->headSid, player->frameSid })
        reply.writeInt(number);
    reply.writeShort(player->part<TitlesState>().worn);
    reply.writeUtf(player->name); // the player may have changed his name since the request named him
}

} // namespace

// Serves the card that shows a player to other players
extern const Area cardArea { .name = "card", .commands = { { { ServerPort::player, PlayerRequest::GetCard }, tellCard } } };

} // namespace practice
