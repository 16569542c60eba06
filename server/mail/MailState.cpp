#include "client/ClientHelpers.h"
#include "common/MonthCardGifts.h"
#include "server/LocalTime.h"
#include "server/PlayerState.h"

#include <algorithm>

namespace practice {

MailState MailState::notice(std::string title, std::string text, int sentAt)
{
    return { .type = MailType::SystemMail, .title = std::move(title), .sender = "Headquarters", .text = std::move(text), .sentAt = sentAt };
}

void MailState::writeHead(client::IoBuffer& buffer) const
{
    buffer.writeByte(type);
    buffer.writeInt(id);
    buffer.writeInt(sentAt);
    if (type == MailType::Report) {
        buffer.writeByte(kind);
        buffer.writeByte(isRead);
        buffer.writeByte(fightType);
        buffer.writeShort(islandSid);
        return buffer.writeUtf(target);
    }
    if (type == MailType::TorpedoReport) {
        buffer.writeByte(kind);
        buffer.writeByte(isRead);
        return buffer.writeUtf(target);
    }
    if (isDuel()) {
        buffer.writeByte(isRead);
        buffer.writeByte(fightType);
        buffer.writeUtf(target);
        if (type == MailType::PlunderReport)
            buffer.writeBoolean(isWon);
        return;
    }
    buffer.writeUtf(title);
    buffer.writeUtf(sender);
    buffer.writeUtf(receiver);
    buffer.writeByte(isRead);
    buffer.writeUtf(""); // the text comes when the player opens the mail
    buffer.writeInt(isForAll);
    if (type == MailType::WarDeclaration) {
        buffer.writeInt(endsAt - client::currentTimeSeconds());
        buffer.writeBoolean(isTaken);
    }
    if (type != MailType::SystemMail && type != MailType::SystemMail2)
        return;
    buffer.writeBoolean(isTaken);
    writeRewards(buffer, rewards);
}

void MailState::setDetails(const client::IoBuffer& buffer) { details = digitsOf(buffer.unread()); }
std::string MailState::getDetails() const { return bytesOf(details); }

void MailState::writeDetails(client::IoBuffer& buffer) const
{
    std::string bytes = getDetails();
    buffer.write(bytes.data(), static_cast<int>(bytes.size()));
}

// Drops the oldest letter of the player who has written most of them, so that he can't drive out everybody else's.
static void dropLetter(std::vector<MailState>& mails)
{
    std::map<std::string, int> letters; // number of letters, by sender
    for (const MailState& mail : mails)
        if (mail.type == MailType::PlayerMail)
            ++letters[mail.sender];
    const std::string& busiest = std::ranges::max_element(letters, {}, [](const auto& entry) { return entry.second; })->first;
    mails.erase(
        std::ranges::find_if(mails, [&](const MailState& mail) { return mail.type == MailType::PlayerMail && mail.sender == busiest; }));
}

MailState& PlayerState::addMail(MailState mail)
{
    // A mailbox keeps at most so many letters from all players together.
    constexpr std::ptrdiff_t mostLetters = 500;
    if (mail.type == MailType::PlayerMail && std::ranges::count(mails, MailType::PlayerMail, &MailState::type) >= mostLetters)
        dropLetter(mails);
    mail.id = ++lastMailId;
    if (mail.receiver.empty())
        mail.receiver = name;
    return mails.emplace_back(std::move(mail));
}

void PlayerState::deliver(MailState mail) { news.reports.insert(addMail(std::move(mail)).id); }

void PlayerState::dropOldMails(int now)
{
    std::vector<RewardState> unclaimed; // rewards left in old mails; given once these are gone, since a reward can bring a new mail
    std::erase_if(mails, [&](const MailState& mail) {
        int days = mail.type == MailType::Notice || mail.type == MailType::TorpedoReport ? 1 : mail.type == MailType::Report ? 15 : 30;
        const bool isOld = mail.sentAt > 0 && now - mail.sentAt > days * secondsADay;
        if (isOld && !mail.isTaken)
            std::ranges::copy(mail.rewards, std::back_inserter(unclaimed));
        return isOld;
    });
    giveAll(unclaimed);
}

void PlayerState::mailCardGift(int now)
{
    const bool isLast = monthCardEndsAt <= now + secondsToMidnight(now);
    deliver({ .type = MailType::SystemMail2,
        .title = "Your month card",
        .sender = "Headquarters",
        .text = std::string("Today's gems and today's good word about you, with our compliments.")
            + (isLast ? " They are the last ones: your card ends within a day." : ""),
        .sentAt = now,
        .rewards = { { RewardType::Gems, MonthCardGifts::gems }, { RewardType::Honour, MonthCardGifts::reputation } } });
}

void PlayerState::addFirstMails(int now)
{
    addMail({ .type = MailType::PlayerMail,
        .title = "Ahoy!",
        .sender = "Barnaby",
        .text
        = "I have the island behind the reef. If you smell fried fish in the evening, that's me. Come over, and bring a spoon.\n\n"
          "P.S. There's a parcel for you on the notice board, left of your command centre. Drag your port a little to the right, and you "
          "see it.",
        .sentAt = now });
    addMail({ .type = MailType::SystemMail,
        .title = "Harbour rules",
        .sender = "Headquarters",
        .text = "No fishing from the battleships. No battleships in the fishing grounds. Whoever has read this far finds "
                "Gift code in the menu, and there, under Reward code, a use for this: SET-SAIL",
        .sentAt = now });
    addMail({ .type = MailType::SystemMail2,
        .title = "Welcome aboard",
        .sender = "Headquarters",
        .text = "Every commander starts out with something in the hold. This is yours. Spend it wisely, or at least "
                "loudly. There's more under Gift code in the menu, for this code: MARIVO-WELCOME",
        .sentAt = now,
        .rewards = rewardsIn("7,50:5,2000:8,2041,2") });
}

} // namespace practice
