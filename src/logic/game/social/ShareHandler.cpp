/*
 * Sends the order that shows a thing in a chat, and remembers when each kind was last shared. The
 * thing's type and kind decide which number identifies it in the request. share() neither checks
 * nor starts the pause; secondsLeft() and noteShared() are there for its callers to do so.
 */
#include "game/social/ShareHandler.h"

#include "client/ClientHelpers.h"
#include "common/Requests.h"
#include "common/ServerPort.h"
#include "engine/base/Values.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/fleet/ShipBonuses.h"
#include "sample/officer/OfficerInfo.h"

#include <algorithm>
#include <map>

using namespace engine;
using client::IoBuffer;

namespace {

constexpr int firstAction = 6001;
// The requests that show a thing to the world, by its kind. The next two numbers show it to the alliance and to a friend.
constexpr int firstCommands[] { 0, ChatRequest::ShowAchievementToWorld, ChatRequest::ShowEquipmentToWorld, ChatRequest::ShowShipToWorld,
    ChatRequest::ShowOfficerToWorld };

std::map<ShareHandler::Kind, int>& lastTimes()
{
    // Never deleted, so the map can still be used while other static objects are destroyed at
    // exit.
    static auto* times = new std::map<ShareHandler::Kind, int>;
    return *times;
}

// Writes the sid and the id, but leaves out a 0.
void writeNumbers(IoBuffer& payload, int sid, int id)
{
    if (sid != 0)
        payload.writeShort(sid);
    if (id != 0)
        payload.writeInt(id);
}

void write(IoBuffer& payload, const Object& thing, ShareHandler::Kind kind)
{
    if (const auto* shipSid = as<const Integer>(&thing))
        return payload.writeUtf(getStringOfShipAttr(shipSid->value));
    if (const auto* officer = as<const OfficerInfo>(&thing))
        return writeNumbers(payload, officer->getTheSid(), officer->getTheId());
    // Whatever is neither a ship nor an officer must be a Sample. Equipment goes by its uid, other
    // things by their sid.
    const auto* sample = as<const Sample>(&thing);
    if (kind == ShareHandler::Equipment)
        writeNumbers(payload, 0, sample->getUid());
    else
        writeNumbers(payload, sample->getSid(), 0);
}

} // namespace

int ShareHandler::secondsLeft(Kind kind)
{
    auto last = lastTimes().find(kind);
    // Shared at 100, a kind is free again at 130; at 110 it has 100 + 30 - 110 = 20 seconds left.
    return last == lastTimes().end() ? 0 : std::max(last->second + secondsBetween - client::currentTimeSeconds(), 0);
}

void ShareHandler::noteShared(Kind kind) { lastTimes()[kind] = client::currentTimeSeconds(); }

void ShareHandler::share(Audience audience, const Object& thing, Kind kind, const std::string& friendName)
{
    // firstCommands has entries up to Officer, so reports mustn't come here. An officer shown to
    // the alliance gives ShowOfficerToWorld + 1.
    Command request = command(firstCommands[kind] + audience);
    write(request, thing, kind);
    if (audience == ToFriend)
        request.text(friendName);
    order(ServerPort::chat, request, firstAction + audience);
}

void ShareHandler::action(client::ActionEvent& event)
{
    if (!event.reply())
        return tellFailure(event);
    queueToast("read_Achievement_sucess");
}
