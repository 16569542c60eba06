/*
 * Reads a player's card from a reply and words parts of it for display.
 */
#include "game/social/PlayerCard.h"

#include "client/IoBuffer.h"
#include "game/core/Global.h"

#include <algorithm>

PlayerCard PlayerCard::read(const std::string& name, client::IoBuffer& reply)
{
    PlayerCard card { .name = name };
    card.level = reply.readUnsignedByte();
    card.rank = reply.readUnsignedByte();
    card.alliance = reply.readUtf();
    // Read only to get past it to the numbers behind.
    reply.readUnsignedShort();
    // The order of this list is the order of the fields in the reply.
    for (int* number : { &card.power, &card.leaderLevel, &card.prosperity, &card.mostProsperity, &card.headSid, &card.frameSid })
        *number = reply.readInt();
    card.titleSid = reply.readUnsignedShort();
    if (reply.length() > 0) // some servers end here, without the name in its correct spelling
        card.name = reply.readUtf();
    return card;
}

// A rank of 0 gets the badge of rank 1, ui_ruins_1.png.
std::string PlayerCard::rankBadge() const { return "ui_ruins_" + std::to_string(std::max(rank, 1)) + ".png"; }

std::string PlayerCard::allianceText() const { return alliance.empty() ? Global::translate("notAddAlliance") : alliance; }
