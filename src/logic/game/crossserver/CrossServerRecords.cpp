/*
 * Reads the tournament's captains, fight reports and rounds from the server's messages, and cuts a
 * round into groups and pages. The fields must be read in exactly this order, as the messages
 * carry no names or lengths to find them by.
 */
#include "game/crossserver/CrossServerRecords.h"

#include "client/IoBuffer.h"

#include <algorithm>

using client::IoBuffer;

CrossServerChallenger CrossServerChallenger::bytesRead(IoBuffer& buffer)
{
    // betNumber isn't part of this record and stays 0; the bets come separately.
    CrossServerChallenger challenger;
    challenger.id = buffer.readInt();
    for (std::string* text : { &challenger.name, &challenger.serverName, &challenger.countryName, &challenger.avatarImageName })
        *text = buffer.readUtf();
    challenger.fightScore = buffer.readInt();
    challenger.wonBattleNumber = buffer.readInt();
    return challenger;
}

CrossServerFightReport CrossServerFightReport::bytesRead(IoBuffer& buffer)
{
    CrossServerFightReport report;
    report.id = buffer.readInt();
    report.fightTime = buffer.readInt();
    report.fightResult = buffer.readUnsignedByte();
    report.attackResult = buffer.readBoolean();
    report.defenceResult = buffer.readBoolean();
    // The record isn't ordered by side: first come the texts of both sides, then both losses, then
    // both shares.
    for (Side& side : report.sides)
        for (std::string* text : { &side.name, &side.serverName, &side.country })
            *text = buffer.readUtf();
    for (Side& side : report.sides)
        side.fightDamage = buffer.readUnsignedShort();
    for (Side& side : report.sides)
        side.fightDamagePercent = buffer.readFloat();
    return report;
}

CrossServerMatchInfo CrossServerMatchInfo::bytesRead(IoBuffer& buffer)
{
    CrossServerMatchInfo match;
    match.type = buffer.readUnsignedShort();
    for (int i = buffer.limitCount(buffer.readInt(), 4); i > 0; --i) {
        int id = buffer.readInt();
        // Surplus ids are read but dropped, so that the reports behind them are still read from
        // the right place.
        if (match.challengerIds.size() < mostChallengers)
            match.challengerIds.push_back(id);
    }
    for (int i = buffer.limitCount(buffer.readInt(), CrossServerFightReport::smallestRecord); i > 0 && !buffer.hasFailed(); --i)
        match.fightReports.push_back(CrossServerFightReport::bytesRead(buffer));
    return match;
}

// 64 captains make 16 groups and 4 pages. The final eight make only 2 groups, which the division
// would turn into 0 pages, hence the minimum of 1.
int CrossServerMatchInfo::pageNumber() const { return std::max(groupNumber() / groupsPerPage, 1); }

std::vector<CrossServerFightReport> CrossServerMatchInfo::fightReportsFrom(int first, int count) const
{
    int all = static_cast<int>(fightReports.size());
    // Both ends are kept within the list: of 5 reports, first 4 and count 2 give only the last
    // one, and first 6 gives none.
    int begin = std::clamp(first, 0, all), end = std::clamp(first + count, begin, all);
    return { fightReports.begin() + begin, fightReports.begin() + end };
}
