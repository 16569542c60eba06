// The requests with which players show each other achievements, equipment, ships and officers.

#include "common/MessageKind.h"
#include "server/PlayerState.h"
#include "server/RealmState.h"
#include "server/chat/ChatRoom.h"

#include <algorithm>
#include <cstdlib>

namespace practice {

namespace {

std::vector<int> readAchievement(Visit& visit)
{
    int sid = visit.request.readUnsignedShort();
    if (!visit.player().achievementStages.contains(sid))
        throw Refusal("not_now");
    return { sid };
}

std::vector<int> readPiece(Visit& visit)
{
    const std::vector<EquipmentState>& equipment = visit.player().equipment;
    auto piece = std::ranges::find(equipment, visit.request.readInt(), &EquipmentState::uid);
    if (piece == equipment.end())
        throw Refusal("equipment_gone");
    return { piece->sid, piece->level() };
}

std::vector<int> readOfficer(Visit& visit)
{
    visit.request.readUnsignedShort(); // the officer's sid, which follows from his id
    const OfficerState* officer = visit.player().officers.find(visit.request.readInt());
    if (!officer)
        throw Refusal("not_now");
    std::vector<int> thing { officer->sid, officer->rank, officer->level };
    thing.insert(thing.end(), officer->superChips.begin(), officer->superChips.end());
    return thing;
}

// Reads the sid of the ship that the player shows and, behind the sid, numbers that the game has worked out.
std::string readShip(Visit& visit)
{
    constexpr std::size_t longest = 200;
    std::string text = visit.request.readUtf();
    bool isWellFormed = text.size() <= longest && text.find_first_not_of("0123456789-:.") == std::string::npos;
    const PlayerState& player = visit.player();
    int sid = std::atoi(text.c_str());
    if (!isWellFormed || (!player.ships.contains(sid) && !player.damagedShips.contains(sid)))
        throw Refusal("not_now");
    return text;
}

template <int type> void share(Visit& visit)
{
    const MessageKind& kind = MessageKind::of(type);
    LineState line { .type = type };
    if (kind.content == MessageKind::Achievement)
        line.thing = readAchievement(visit);
    else if (kind.content == MessageKind::Equipment)
        line.thing = readPiece(visit);
    else if (kind.content == MessageKind::Officer)
        line.thing = readOfficer(visit);
    else
        line.text = readShip(visit);
    if (kind.channel == MessageKind::Alliance)
        line.alliance = allianceOf(visit);
    if (kind.channel == MessageKind::Whisper) {
        line.target = visit.request.readUtf();
        if (whyUnheard(visit, line.target))
            throw Refusal("Fight_Report_whisper_not_online");
    }
    talk(visit, line);
}

} // namespace

// The number of each request is also the type of the line that the request says.
Commands shareCommands()
{
    return {
        { { ServerPort::chat, 9 }, share<9> },
        { { ServerPort::chat, 10 }, share<10> },
        { { ServerPort::chat, 11 }, share<11> },
        { { ServerPort::chat, 13 }, share<13> },
        { { ServerPort::chat, 14 }, share<14> },
        { { ServerPort::chat, 15 }, share<15> },
        { { ServerPort::chat, 18 }, share<18> },
        { { ServerPort::chat, 19 }, share<19> },
        { { ServerPort::chat, 20 }, share<20> },
        { { ServerPort::chat, 22 }, share<22> },
        { { ServerPort::chat, 23 }, share<23> },
        { { ServerPort::chat, 24 }, share<24> },
    };
}

} // namespace practice
