/*
 * Fills and empties a player's mailbox. The mails built here go through addMail(), which numbers
 * them, makes room among the letters if need be, and appends them, so that the newest stands last.
 * deliver() also notes the new id in the player's news. dropOldMails() takes out what has expired
 * and hands over the rewards still in it.
 */
#include "server/mail/MailboxState.h"

#include "common/MonthCardGifts.h"
#include "server/LocalTime.h"
#include "server/PlayerState.h"

#include <algorithm>
#include <map>

namespace practice {

std::vector<MailState>& mailsOf(PlayerState& player) { return player.part<MailboxState>().mails; }
const std::vector<MailState>& mailsOf(const PlayerState& player) { return player.part<MailboxState>().mails; }

// Drops the oldest letter of the player who has written most of them, so that he can't drive out everybody else's.
static void dropLetter(std::vector<MailState>& mails)
{
    // Needs at least one letter in the box, or there is no busiest sender to find; addMail() calls
    // this only when the box is full of them.
    std::map<std::string, int> letters; // number of letters, by sender
    for (const MailState& mail : mails)
        if (mail.type == MailType::PlayerMail)
            ++letters[mail.sender];
    // If two senders have written equally many, the name that sorts first loses a letter.
    const std::string& busiest = std::ranges::max_element(letters, {}, [](const auto& entry) { return entry.second; })->first;
    mails.erase(
        std::ranges::find_if(mails, [&](const MailState& mail) { return mail.type == MailType::PlayerMail && mail.sender == busiest; }));
}

MailState& addMail(PlayerState& player, MailState mail)
{
    std::vector<MailState>& mails = mailsOf(player);
    // A mailbox keeps at most so many letters from all players together.
    constexpr std::ptrdiff_t mostLetters = 500;
    // Counts before adding: with 500 letters there, one goes and one comes, so the number stays at
    // 500. Reports and system mails neither count nor make room.
    if (mail.type == MailType::PlayerMail && std::ranges::count(mails, MailType::PlayerMail, &MailState::type) >= mostLetters)
        dropLetter(mails);
    mail.id = ++player.part<MailboxState>().lastMailId;
    if (mail.receiver.empty())
        mail.receiver = player.name;
    // The reference points into the vector, so it must be used before the next mail is added or
    // removed.
    return mails.emplace_back(std::move(mail));
}

void deliver(PlayerState& player, MailState mail) { player.news.reports.insert(addMail(player, std::move(mail)).id); }

void dropOldMails(PlayerState& player, int now)
{
    std::vector<RewardState> unclaimed; // rewards left in old mails; given once these are gone, since a reward can bring a new mail
    std::erase_if(mailsOf(player), [&](const MailState& mail) {
        int days = mail.type == MailType::Notice || mail.type == MailType::TorpedoReport ? 1 : mail.type == MailType::Report ? 15 : 30;
        // A mail whose sentAt is 0 never gets old. The limit itself still counts as young: a
        // notice goes after more than one day, not at one day sharp.
        const bool isOld = mail.sentAt > 0 && now - mail.sentAt > days * secondsADay;
        if (isOld && !mail.isTaken)
            std::ranges::copy(mail.rewards, std::back_inserter(unclaimed));
        return isOld;
    });
    player.giveAll(unclaimed);
}

void mailCardGift(PlayerState& player, int now)
{
    // True if the card doesn't last beyond the coming midnight. With 14400 seconds left today, a
    // card that ends in 10000 seconds gets the farewell sentence, and one that ends in 20000
    // doesn't.
    const bool isLast = player.monthCardEndsAt <= now + secondsToMidnight(now);
    deliver(player,
        { .type = MailType::SystemMail2,
            .title = "Your month card",
            .sender = "Headquarters",
            .text = std::string("Today's gems and today's good word about you, with our compliments.")
                + (isLast ? " They are the last ones: your card ends within a day." : ""),
            .sentAt = now,
            .rewards = { { RewardType::Gems, MonthCardGifts::gems }, { RewardType::Honour, MonthCardGifts::reputation } } });
}

// Uses addMail() and not deliver(), so these mails aren't noted in the player's news.
void addFirstMails(PlayerState& player, int now)
{
    // As a PlayerMail, this one counts towards the 500 letters and can be dropped like them.
    addMail(player,
        { .type = MailType::PlayerMail,
            .title = "Ahoy!",
            .sender = "Barnaby",
            .text
            = "I have the island behind the reef. If you smell fried fish in the evening, that's me. Come over, and bring a spoon.\n\n"
              "P.S. There's a parcel for you on the notice board, left of your command centre. Drag your port a little to the right, and "
              "you will see it.",
            .sentAt = now });
    addMail(player,
        { .type = MailType::SystemMail,
            .title = "Harbour rules",
            .sender = "Headquarters",
            .text = "No fishing from the battleships. No battleships in the fishing grounds. Whoever has read this far drags the "
                    "menu at the bottom aside, taps Gift code, then Reward code, and has a use for this: SET-SAIL",
            .sentAt = now });
    addMail(player,
        { .type = MailType::SystemMail2,
            .title = "Welcome aboard",
            .sender = "Headquarters",
            .text = "Every commander starts out with something in the hold. This is yours. Spend it wisely, or at least "
                    "loudly. There's more under Gift code, in the menu at the bottom, which you can drag aside: MARIVO-WELCOME",
            .sentAt = now,
            .rewards = rewardsIn("7,50:5,2000:8,2041,2") });
}

} // namespace practice
