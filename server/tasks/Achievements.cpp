/*
 * Measures how far a player is in each achievement and pays for the stages he claims. A value is
 * worked out afresh from the player each time; TasksState keeps only the number of claimed stages
 * and the value last seen. checkAchievements() compares the two values and marks differences as
 * news, which the write functions then turn into data for the game. A real player's points come
 * from claimed stages alone, so they rise with claimAchievement() and not when a goal is reached.
 */
#include "server/tasks/Achievements.h"

#include "common/ClaimState.h"
#include "kit/str_kit.h"
#include "server/PlayerState.h"
#include "server/campaign/CampaignState.h"
#include "server/ranking/RankingState.h"
#include "server/tasks/Deeds.h"
#include "server/tasks/TasksState.h"

#include <utility>

namespace practice {

namespace {

// The points in the catalog are running totals, so only the entry of the last claimed stage is
// read: with 5, 15 and 30, two stages give 15. Without a stage there is no entry to read, hence
// the 0.
int totalPoints(const Template& achievement, int stages) { return stages ? achievement.at("achievementPoints", stages - 1) : 0; }

const std::map<int, Template>& achievements() { return Catalog::shipped().all("achievementFactory"); }

int achievementStage(const PlayerState& player, int sid) { return entryOf(player.part<TasksState>().achievementStages, sid); }

} // namespace

std::int64_t achievementValue(const PlayerState& player, int sid)
{
    switch (sid) {
    case 1:
        return player.level;
    case 2:
        return player.commandLevel();
    case 3:
        return timesOf(player, Deed::Upgrade);
    case 4:
        return timesOf(player, Deed::Research);
    case 5:
    case 6:
    case 7:
    case 8:
    case 9:
        // Sids 5 to 9 stand for the places 0 to 4 in `earned`, so sid 7 reads place 2.
        return player.part<TasksState>().earned[static_cast<std::size_t>(sid - 5)];
    case 10:
        return timesOf(player, Deed::Item);
    case 21:
        return timesOf(player, Deed::Victory);
    case 22:
        return timesOf(player, Deed::Ship);
    case 23:
        return timesOf(player, Deed::Sinking);
    case 24:
        return player.part<CampaignState>().battlesWon();
    case 25:
        return player.part<CampaignState>().starsWon();
    case 26:
        return timesOf(player, Deed::Boss);
    case 27: {
        constexpr int titan = 10009;
        return entryOf(shipsOf(player), titan);
    }
    case 41:
        return timesOf(player, Deed::ArenaFight);
    case 42:
        return timesOf(player, Deed::Donation);
    case 43:
        return timesOf(player, Deed::Present);
    case 44:
        return player.reputationLevel;
    case 45:
        return timesOf(player, Deed::Haul);
    default:
        return 0;
    }
}

void checkAchievements(PlayerState& player)
{
    for (const auto& [sid, data] : achievements()) {
        std::int64_t value = achievementValue(player, sid);
        // The first look at an achievement only stores its value. The stored values aren't among
        // the saved fields, so after loading they would otherwise all be told as changed.
        auto [known, isFirst] = player.part<TasksState>().achievementValues.emplace(sid, value);
        // The exchange stores the new value and compares the old one in the same step, so each
        // change is noted once.
        if (!isFirst && std::exchange(known->second, value) != value)
            player.news.achievements.insert(sid);
    }
}

bool claimAchievement(PlayerState& player, int sid)
{
    const Template* data = Catalog::shipped().find("achievementFactory", sid);
    int stage = achievementStage(player, sid);
    // The stage is checked against the number of goals before the goal is read, since a player
    // with all stages has no next one.
    if (!data || stage >= static_cast<int>(data->list("troopArray").size())
        || achievementValue(player, sid) < data->at("troopArray", stage))
        return false;
    // The awards of the stages are separated by "|". With one stage claimed, the second part is
    // paid.
    giveAwards(player, str_kit::split(data->text("award"), "|")[static_cast<std::size_t>(stage)]);
    // The number of claimed stages is also the index of the next goal, so this line moves the
    // player on to it.
    player.part<TasksState>().achievementStages[sid] = stage + 1;
    player.news.achievements.insert(sid);
    return true;
}

std::pair<int, int> achievementPoints(const PlayerState& player)
{
    constexpr int highestLevel = 100;
    int points = 0;
    int most = 0;
    for (const auto& [sid, data] : achievements()) {
        points += totalPoints(data, achievementStage(player, sid));
        most += totalPoints(data, static_cast<int>(data.list("troopArray").size()));
    }
    // Strangers claim nothing, so their points are a share of the maximum by level: at level 40,
    // 200 of 500.
    return { player.past == Past::Stranger ? most * player.level / highestLevel : points, most };
}

void writeAchievementPoints(const PlayerState& player, client::IoBuffer& buffer)
{
    auto [points, most] = achievementPoints(player);
    buffer.writeInt(points);
    buffer.writeInt(most);
    buffer.writeInt(achievementPlaceOf(player));
}

void writeAchievement(const PlayerState& player, client::IoBuffer& buffer, int sid)
{
    buffer.writeShort(sid);
    buffer.writeByte(achievementStage(player, sid));
    buffer.writeLongLong(achievementValue(player, sid));
}

// Writes three categories, each split into groups in the order of the enum from Claimable to Done.
void writeAchievements(const PlayerState& player, client::IoBuffer& buffer, int)
{
    using enum AchievementGroup::Group;
    for (int category = 1; category <= 3; ++category) {
        std::map<int, std::vector<int>> groups;
        for (const auto& [sid, data] : achievements()) {
            int stage = achievementStage(player, sid);
            if (data.number("type") != category)
                continue;
            bool isDone = stage >= static_cast<int>(data.list("troopArray").size());
            // `isDone` has to be asked first, because past the last stage there is no goal to
            // compare with.
            groups[isDone ? Done : achievementValue(player, sid) >= data.at("troopArray", stage) ? Claimable : InProgress].push_back(sid);
        }
        buffer.writeByte(0);
        for (int group = Claimable; group <= Done; ++group) {
            // Groups without an achievement are written too, with a size of 0, so the reader
            // always finds the same number of groups.
            buffer.writeShort(static_cast<int>(groups[group].size()));
            for (int sid : groups[group])
                writeAchievement(player, buffer, sid);
        }
    }
    writeAchievementPoints(player, buffer);
}

} // namespace practice
