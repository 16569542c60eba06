/*
 * Answers from the player's data which daily rewards wait for him, and builds the lists of prizes
 * from profile texts. A text holds entries parted by commas, and entriesOf turns each into a row
 * of numbers of fixed length. ofLogin and ofBox then read these rows by position, each with its
 * own layout.
 */
#include "game/reward/DailyRewards.h"

#include "client/ClientHelpers.h"
#include "common/DailyGifts.h"
#include "common/ShopTerms.h"
#include "game/core/Global.h"
#include "kit/str_kit.h"
#include "parser/ProfileTexts.h"
#include "sample/role/Player.h"

namespace {

// Splits a text such as "3:2051:1,1" into entries, and each entry into numbers.
std::vector<std::vector<int>> entriesOf(int id, std::size_t numbers)
{
    std::vector<std::vector<int>> entries;
    for (const std::string& text : str_kit::split(profileText(std::to_string(id)), ",")) {
        str_kit::setIntArrayContent(entries.emplace_back(), text, ":");
        // Pads short entries with zeros, so that callers may index up to the length they asked
        // for. With three numbers, "3:2051:1,1" gives {3, 2051, 1} and {1, 0, 0}.
        entries.back().resize(numbers);
    }
    return entries;
}

} // namespace

bool DailyRewards::hasLoginAward() { return Global::player->getDailyReawrdCount() < 1; }
bool DailyRewards::hasFullBox() { return Global::player->activationAward() > 0; }
bool DailyRewards::hasLimitedAward() { return Global::player->activeLimitAward(); }
bool DailyRewards::hasEnergy() { return Global::player->getIsCanGetEnergy(); }

bool DailyRewards::hasFreeDraw()
{
    // Both conditions must hold: draws left below the limit, and the waiting time over. The second
    // of getFreeLottoTime itself already counts as over.
    const Player& player = *Global::player;
    return player.getFreeLottoCount() < player.getFreeLottoLimitCount() && client::currentTimeSeconds() >= player.getFreeLottoTime();
}

std::vector<AwardObj> DailyRewards::ofLogin(int day)
{
    using enum LoginReward::Kind;
    std::vector<AwardObj> awards;
    for (const auto& entry : entriesOf(day, 3))
        switch (entry[0]) {
        case Reputation:
            awards.emplace_back(AwardObj::Honour, Global::player->getDailyHonor());
            break;
        case Gems:
            awards.emplace_back(AwardObj::Gems, entry[1]);
            break;
        case Item:
            // The text has the sid before the amount, while AwardObj takes the amount first, hence
            // the swapped indices.
            awards.emplace_back(AwardObj::Item, entry[2], entry[1]);
            break;
        case VipPoints:
            awards.emplace_back(AwardObj::VipPoints, entry[1]);
            break;
        }
    return awards;
}

std::vector<AwardObj> DailyRewards::ofBox(int box)
{
    std::vector<AwardObj> awards;
    // Entries are "sid:amount" here, without a kind in front. A sid of 0 marks no item and is left
    // out.
    for (const auto& entry : entriesOf(DailyGifts::contentsOfBoxes + box, 2))
        if (entry[0])
            awards.emplace_back(AwardObj::Item, entry[1], entry[0]);
    return awards;
}
