// The requests with which players show each other achievements, equipment, ships and officers.

#include "common/MessageKind.h"
#include "server/PlayerState.h"
#include "server/RealmState.h"
#include "server/chat/ChatRoom.h"
#include "server/equipment/ArmouryState.h"
#include "server/officers/OfficersState.h"
#include "server/tasks/TasksState.h"

#include <algorithm>
#include <cstdlib>

namespace practice {

namespace {

// The sid has to be a key of the player's achievementStages, whatever its stage is; only the sid
// goes into the line.
std::vector<int> readAchievement(CommandRequest& request)
{
    int sid = request.body.readUnsignedShort();
    if (!request.player().part<TasksState>().achievementStages.contains(sid))
        throw Refusal("not_now");
    return { sid };
}

// The request names the piece by its uid alone. Sid and level come from the player's own
// ArmouryState, so the line can't show a level that the piece doesn't have.
std::vector<int> readPiece(CommandRequest& request)
{
    const std::vector<EquipmentState>& equipment = request.player().part<ArmouryState>().pieces;
    auto piece = std::ranges::find(equipment, request.body.readInt(), &EquipmentState::uid);
    if (piece == equipment.end())
        throw Refusal("equipment_gone");
    return { piece->sid, piece->level() };
}

std::vector<int> readOfficer(CommandRequest& request)
{
    request.body.readUnsignedShort(); // the officer's sid, which follows from his id
    const OfficerState* officer = request.player().part<OfficersState>().find(request.body.readInt());
    if (!officer)
        throw Refusal("not_now");
    // Sid, rank and level stand first, and the chips follow without a count: whatever comes after
    // the third number is a chip.
    std::vector<int> thing { officer->sid, officer->rank, officer->level };
    thing.insert(thing.end(), officer->superChips.begin(), officer->superChips.end());
    return thing;
}

// Reads the sid of the ship that the player shows and, behind the sid, numbers that the game has worked out.
std::string readShip(CommandRequest& request)
{
    constexpr std::size_t longest = 200;
    std::string text = request.body.readUtf();
    // The text goes into the line as it came, so its length and its characters are limited here.
    // Empty text passes this test and is left to the check of the sid, which is then 0.
    bool isWellFormed = text.size() <= longest && text.find_first_not_of("0123456789-:.") == std::string::npos;
    const PlayerState& player = request.player();
    // Reading stops at the first character that can't belong to the number, so "2051:3" gives
    // 2051.
    int sid = std::atoi(text.c_str());
    if (!isWellFormed || (!player.ships.contains(sid) && !player.damagedShips.contains(sid)))
        throw Refusal("not_now");
    return text;
}

// A handler gets nothing but the request, so the type comes in as a template argument. MessageKind
// turns it into what is shown, which picks the reader, and into who hears it, which decides
// whether an alliance or a name is needed.
template <int type> void share(CommandRequest& request)
{
    const MessageKind& kind = MessageKind::of(type);
    LineState line { .type = type };
    if (kind.content == MessageKind::Achievement)
        line.thing = readAchievement(request);
    else if (kind.content == MessageKind::Equipment)
        line.thing = readPiece(request);
    else if (kind.content == MessageKind::Officer)
        line.thing = readOfficer(request);
    else
        line.text = readShip(request);
    if (kind.channel == MessageKind::Alliance)
        line.alliance = allianceOf(request);
    if (kind.channel == MessageKind::Whisper) {
        // The name lies behind the thing in the body, so it can only be read after the reader
        // above has run.
        line.target = request.body.readUtf();
        if (whyUnheard(request, line.target))
            throw Refusal("Fight_Report_whisper_not_online");
    }
    talk(request, line);
}

} // namespace

// The number of each request is also the type of the chat line that it posts.
Commands shareCommands()
{
    // Each request stands twice in its entry, as the key and as the template argument. The two
    // have to agree, or the line would be posted as another type.
    return {
        { { ServerPort::chat, ChatRequest::ShowAchievementToWorld }, share<ChatRequest::ShowAchievementToWorld> },
        { { ServerPort::chat, ChatRequest::ShowAchievementToAlliance }, share<ChatRequest::ShowAchievementToAlliance> },
        { { ServerPort::chat, ChatRequest::ShowAchievementToFriend }, share<ChatRequest::ShowAchievementToFriend> },
        { { ServerPort::chat, ChatRequest::ShowEquipmentToWorld }, share<ChatRequest::ShowEquipmentToWorld> },
        { { ServerPort::chat, ChatRequest::ShowEquipmentToAlliance }, share<ChatRequest::ShowEquipmentToAlliance> },
        { { ServerPort::chat, ChatRequest::ShowEquipmentToFriend }, share<ChatRequest::ShowEquipmentToFriend> },
        { { ServerPort::chat, ChatRequest::ShowShipToWorld }, share<ChatRequest::ShowShipToWorld> },
        { { ServerPort::chat, ChatRequest::ShowShipToAlliance }, share<ChatRequest::ShowShipToAlliance> },
        { { ServerPort::chat, ChatRequest::ShowShipToFriend }, share<ChatRequest::ShowShipToFriend> },
        { { ServerPort::chat, ChatRequest::ShowOfficerToWorld }, share<ChatRequest::ShowOfficerToWorld> },
        { { ServerPort::chat, ChatRequest::ShowOfficerToAlliance }, share<ChatRequest::ShowOfficerToAlliance> },
        { { ServerPort::chat, ChatRequest::ShowOfficerToFriend }, share<ChatRequest::ShowOfficerToFriend> },
    };
}

} // namespace practice
