/*
 * Reads and renews a player's progress in the campaign, the rift and the ruins. Stars are packed
 * two bits to a point in one number for each chapter, and the counting functions unpack them.
 * startDay() and renewRuins() reopen points by erasing beaten bits and leave the stars alone,
 * while winCampaign() plays the campaign forward for a player by his level.
 */
#include "server/campaign/CampaignState.h"

#include "common/CampaignRules.h"
#include "server/LocalTime.h"
#include "server/PlayerState.h"
#include "server/mail/RewardMail.h"
#include "server/sea/Battle.h"
#include "server/tasks/Deeds.h"

#include <algorithm>
#include <random>

namespace practice {

// Sums up what the stars at the campaign's points are worth, without the rift and the ruins.
static int sumOfStars(const CampaignState& campaign, unsigned (*worth)(unsigned stars))
{
    // Chapters from CampaignRules::rift upwards add nothing. A mark of 27, binary 01 10 11, calls
    // worth with 3, 2 and 1, which makes 6 stars or 3 battles.
    unsigned sum = 0;
    for (const auto& [chapter, marks] : campaign.stars)
        // Unsigned, since the last point's stars use the sign bit
        for (auto left = chapter < CampaignRules::rift ? static_cast<unsigned>(marks) : 0; left; left >>= 2)
            sum += worth(left & 3);
    return static_cast<int>(sum);
}

int CampaignState::battlesWon() const
{
    return sumOfStars(*this, [](unsigned won) { return std::min(won, 1u); });
}

int CampaignState::starsWon() const
{
    return sumOfStars(*this, [](unsigned won) { return won; });
}

int CampaignState::starsOf(int point) const
{
    const Template* data = Catalog::shipped().find("checkPointFactory", point);
    auto marks = stars.find(data ? data->number("chapter") : 0);
    return marks == stars.end() ? 0 : marks->second >> 2 * data->number("index") & 3;
}

void CampaignState::startDay()
{
    riftResets = 0;
    // Only the rift reopens daily. The beaten points of the ruins stay until renewRuins().
    beatenPoints.erase(CampaignRules::rift);
    for (auto& [sid, convoy] : armsConvoys)
        convoy.fights = convoy.resets = 0;
}

namespace {

// How many enemy ships wait at a point of the campaign. The numbers are worked out only once, since hundreds of
// strangers have won there.
int enemiesAt(int point)
{
    static const std::map<int, int> all = [] {
        std::map<int, int> counts;
        // Each sid gets an entry, with 0 for other kinds than "checkPoint", so at() below throws
        // only for a sid that the factory doesn't have.
        for (const auto& [sid, data] : Catalog::shipped().all("checkPointFactory"))
            if (int& count = counts[sid]; data.kind == "checkPoint")
                for (const ShipStack& ships : BattleSide::troops(data.list("troopArray")))
                    count += ships.count;
        return counts;
    }();
    return all.at(point);
}

} // namespace

void winCampaign(PlayerState& player)
{
    CampaignState& campaign = player.part<CampaignState>();
    std::map<int, int> won;
    auto find = [](int point) { return Catalog::shipped().find("checkPointFactory", point); };
    // Goes from point to point until one needs the player's level or more: at level 30, a
    // levelLimit of 29 is won and 30 is not.
    for (const Template* point = find(campaign.currentPoint); point && point->number("levelLimit") < player.level;
         point = find(campaign.currentPoint)) {
        int chapter = point->number("chapter");
        campaign.stars[chapter] = static_cast<int>(
            static_cast<unsigned>(campaign.stars[chapter]) | static_cast<unsigned>(CampaignRules::allStars) << 2 * point->number("index"));
        won[chapter] += CampaignRules::allStars;
        // Must run before currentPoint moves on, as it counts the ships at the point just won.
        countDeed(player, Deed::Sinking, enemiesAt(campaign.currentPoint));
        int next = point->number("nextPoint");
        // The last point stays the current one. Without the break the loop would win it forever.
        if (!next)
            break;
        campaign.currentPoint = next;
    }
    for (const auto& [sid, data] : Catalog::shipped().all("serviceFactory"))
        if (data.kind == "chapterService")
            if (auto steps = std::ranges::count_if(data.list("star"), [&](int needed) { return needed <= won[data.number("chapter")]; }))
                campaign.chapterBuffs[sid] = static_cast<int>(steps);
}

void renewRuins(PlayerState& player, int now)
{
    constexpr int period = 3 * secondsADay;
    constexpr int ready = 1;
    CampaignState& campaign = player.part<CampaignState>();
    // A new player has 0 here, so his first period starts at once.
    if (campaign.ruinsEndAt > now)
        return;
    std::vector<RewardState> unclaimed;
    // Chests that are ready but unopened are sent by mail, which has to happen before the list is
    // cleared.
    for (auto [chapter, chest] : campaign.ruinsChests)
        if (const Template* data = Catalog::shipped().find("checkPointFactory", chapter); data && chest == ready)
            std::ranges::copy(contentOf(data->number("chest")), std::back_inserter(unclaimed));
    mailUnclaimed(player, "From the ruins", "The ruins' period is over", unclaimed, now);
    campaign.ruinsEndAt = now + period;
    // Dropping two bits of a 32-bit number keeps the seed below 2 to the power of 30, so it is
    // never negative and leaves room to add a point's sid.
    campaign.ruinsSeed = static_cast<int>(std::random_device {}() >> 2);
    campaign.ruinsChests.clear();
    // The map is sorted by chapter, so this erases firstRuins and all chapters after it and keeps
    // the earlier ones.
    campaign.beatenPoints.erase(campaign.beatenPoints.lower_bound(CampaignRules::firstRuins), campaign.beatenPoints.end());
}

} // namespace practice
