/*
 * Writes a player's campaign progress into a buffer, one function for each part: the campaign, the
 * rift, the ruins, the chapter buffs and the arms convoys. All of them only read the player's
 * CampaignState. Stars of chapters, rift and ruins share one map and are told apart by ranges of
 * keys, which writeMarks cuts out. The order and width of the writes are the format, so a change
 * here must match what the game reads.
 */
#include "server/campaign/CampaignBlock.h"

#include "common/CampaignRules.h"
#include "server/Records.h"
#include "server/campaign/CampaignState.h"
#include "server/player/PlayerBlock.h"

#include <iterator>

namespace practice {

using client::IoBuffer;

namespace {

// Writes the star marks of the chapters from first to end, up to the last chapter with stars.
void writeMarks(IoBuffer& buffer, const std::map<int, int>& stars, int first, int end)
{
    // The entry before lower_bound(end) is the last one below end. With stars for chapters 1, 2
    // and 4, first 1 and end 21, the count is 4, and chapter 3 gets a number too, because the
    // reader knows chapters only by their place. If that entry lies below first, max makes the
    // count 0.
    auto behind = stars.lower_bound(end);
    int count = behind == stars.begin() ? 0 : std::max(std::prev(behind)->first - first + 1, 0);
    buffer.writeByte(count);
    for (int chapter = first; chapter < first + count; ++chapter)
        buffer.writeInt(entryOf(stars, chapter));
}

// The first point where the player has no stars, or the last point if he has stars at all of them.
int nextPoint(const CampaignState& campaign, std::string_view kind)
{
    // Stays 0 if no point is of this kind. Each match is stored before its stars are checked, so
    // the last one remains when all have stars. The result depends on the order in which the
    // catalog lists the points.
    int next = 0;
    for (const auto& [sid, data] : Catalog::shipped().all("checkPointFactory")) {
        if (data.kind != kind)
            continue;
        next = sid;
        if (campaign.starsOf(sid) == 0)
            break;
    }
    return next;
}

} // namespace

void writeCampaign(const PlayerState& player, IoBuffer& buffer, int)
{
    const CampaignState& campaign = player.part<CampaignState>();
    buffer.writeShort(campaign.currentPoint);
    // The end is exclusive, so this covers chapters 1 to 20.
    writeMarks(buffer, campaign.stars, 1, 21);
    writeLevels(buffer, campaign.chests);
}

void writeRift(const PlayerState& player, IoBuffer& buffer, int)
{
    const CampaignState& campaign = player.part<CampaignState>();
    buffer.writeByte(1);
    buffer.writeShort(nextPoint(campaign, "tearPoint"));
    buffer.writeInt(entryOf(campaign.stars, CampaignRules::rift));
    buffer.writeByte(1);
    buffer.writeShort(campaign.riftResets);
}

void writeRuins(const PlayerState& player, IoBuffer& buffer, int now)
{
    const CampaignState& campaign = player.part<CampaignState>();
    constexpr int first = CampaignRules::firstRuins;
    constexpr int groups = 3;
    buffer.writeInt(left(campaign.ruinsEndAt, now));
    buffer.writeShort(nextPoint(campaign, "ruinsPoint"));
    writeMarks(buffer, campaign.stars, first, first + 100);
    // Takes all beaten points from first upwards, with no upper end. They are written as distances
    // from first, so that they fit into a byte: first + 3 is written as 3.
    auto beaten = campaign.beatenPoints.lower_bound(first);
    buffer.writeByte(static_cast<int>(std::distance(beaten, campaign.beatenPoints.end())));
    for (; beaten != campaign.beatenPoints.end(); ++beaten) {
        buffer.writeByte(beaten->first - first);
        buffer.writeInt(beaten->second);
    }
    writeList(buffer, &IoBuffer::writeByte, campaign.ruinsChests, [&](const auto& chest) {
        buffer.writeByte(chest.first - first);
        buffer.writeByte(chest.second);
    });
    // The count is either 0 or 3, while the loop writes one list for each entry. So ruinsFleets
    // must hold no groups or exactly three, or the reader loses its place. The group's key isn't
    // written; only the order tells the groups apart.
    buffer.writeByte(campaign.ruinsFleets.empty() ? 0 : groups);
    for (const auto& [group, fleet] : campaign.ruinsFleets)
        writeList(buffer, &IoBuffer::writeByte, fleet, [&](const FleetState& stack) {
            buffer.writeByte(stack.slot);
            buffer.writeShort(stack.sid);
            buffer.writeShort(stack.count);
        });
}

void writeChapterBuffs(const PlayerState& player, IoBuffer& buffer, int) { writeLevels(buffer, player.part<CampaignState>().chapterBuffs); }

void writeArmsConvoys(const PlayerState& player, IoBuffer& buffer, int)
{
    writeList(buffer, &IoBuffer::writeByte, player.part<CampaignState>().armsConvoys, [&](const auto& convoy) {
        buffer.writeShort(convoy.first);
        buffer.writeByte(convoy.second.stars);
        buffer.writeByte(convoy.second.fights);
        buffer.writeByte(convoy.second.resets);
    });
}

} // namespace practice
