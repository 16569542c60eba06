/*
 * Mails a player his rewards as one letter, after adding up those of the same kind, and looks up
 * in the catalog what a bag contains.
 */
#include "server/mail/RewardMail.h"

#include "server/PlayerState.h"
#include "server/mail/MailboxState.h"

#include <algorithm>

namespace practice {

void mailRewards(
    PlayerState& player, const std::string& title, const std::string& text, const std::vector<RewardState>& rewards, int sentAt)
{
    std::vector<RewardState> sums;
    for (const RewardState& reward : rewards) {
        // Both type and sid must match: 50 and 20 of the same thing become one entry of 70, which
        // keeps the place of the first.
        auto same
            = std::ranges::find_if(sums, [&](const RewardState& other) { return other.type == reward.type && other.sid == reward.sid; });
        if (same == sums.end())
            sums.push_back(reward);
        else
            same->amount += reward.amount;
    }
    if (sums.empty())
        return;
    deliver(player,
        { .type = MailType::SystemMail2, .title = title, .sender = "Headquarters", .text = text, .sentAt = sentAt, .rewards = sums });
}

void mailUnclaimed(
    PlayerState& player, const std::string& title, const std::string& whatIsOver, const std::vector<RewardState>& rewards, int now)
{
    // The sentence goes on after whatIsOver, which must therefore come without a full stop.
    mailRewards(player, title, whatIsOver + ", and this was still waiting for you.", rewards, now);
}

std::vector<RewardState> contentOf(int bag)
{
    // A bag that the catalog doesn't know has no content.
    const Template* data = Catalog::shipped().find("propFactory", bag);
    return data ? rewardsIn(data->text("awardArray")) : std::vector<RewardState>();
}

} // namespace practice
