#pragma once

#include "server/mail/MailState.h"

#include <set>
#include <vector>

namespace practice {

class PlayerState;

// A player's letters and reports, and what he has seen of the notice board
struct MailboxState {
    using Owner = PlayerState;
    std::vector<MailState> mails; // the oldest first
    int lastMailId = 0;
    int bulletinsSince = 0; // when the player first saw the notice board
    std::set<int> readBulletins;
    std::set<int> takenBulletins; // notices whose reward the player has taken
};

std::vector<MailState>& mailsOf(PlayerState& player);
const std::vector<MailState>& mailsOf(const PlayerState& player);
// Puts a mail into the player's box.
//   addMail(player, { .type = MailType::Report, .islandSid = sid, .target = name }).setDetails(buffer);
MailState& addMail(PlayerState& player, MailState mail);
void deliver(PlayerState& player, MailState mail); // adds a mail, and tells the game that it has come
void addFirstMails(PlayerState& player, int now);
// Deletes the mails whose time is over; the game tells players how long each kind is kept. Rewards that still lie in them
// go to the player.
void dropOldMails(PlayerState& player, int now);
void mailCardGift(PlayerState& player, int now); // mails what the month card brings each day

} // namespace practice
