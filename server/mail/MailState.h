#pragma once

#include "common/MailType.h"
#include "server/Records.h"

#include <string>
#include <vector>

namespace practice {

// A mail in a player's box
struct MailState {
    // A mail without rewards from headquarters
    static MailState notice(std::string title, std::string text, int sentAt);

    bool isReport() const { return type == MailType::Report || type == MailType::TorpedoReport; }
    bool isOfSystem() const { return type == MailType::SystemMail || type == MailType::SystemMail2 || type == MailType::Notice; }
    bool isDuel() const { return type == MailType::ArenaReport || type == MailType::PlunderReport; }
    void writeHead(client::IoBuffer& buffer) const;
    void writeDetails(client::IoBuffer& buffer) const;

    // What the player reads when he opens a report. The details are kept as digits, since the players' file can't hold
    // bytes.
    void setDetails(const client::IoBuffer& buffer);
    std::string getDetails() const;

    int id = 0;
    int type = MailType::PlayerMail;
    std::string title;
    std::string sender;
    std::string receiver;
    std::string text;
    int sentAt = 0;
    bool isSent = false; // the owner of the box has sent the mail
    bool isForAll = false; // the mail goes to all members of an alliance
    bool isRead = false;
    std::vector<RewardState> rewards;
    bool isTaken = false; // the player has taken the rewards, or answered the mail
    int endsAt = 0; // until when the player can answer a declaration of war

    // This and the next members are only for reports.
    int kind = 0;
    int fightType = 0;
    int islandSid = 0; // 0: the target is a player's island
    std::string target;
    bool isWon = false;
    std::string details;
};

template <class Archive> void fields(MailState& mail, Archive field)
{
    field("id", mail.id);
    field("type", mail.type);
    field("title", mail.title);
    field("sender", mail.sender);
    field("receiver", mail.receiver);
    field("text", mail.text);
    field("sentAt", mail.sentAt);
    field("isSent", mail.isSent);
    field("isForAll", mail.isForAll);
    field("isRead", mail.isRead);
    field("rewards", mail.rewards);
    field("isTaken", mail.isTaken);
    field("endsAt", mail.endsAt);
    field("kind", mail.kind);
    field("fightType", mail.fightType);
    field("islandSid", mail.islandSid);
    field("target", mail.target);
    field("isWon", mail.isWon);
    field("details", mail.details);
}

} // namespace practice
