/*
 * Checks into whose mailbox a letter goes, and who is told of it at once. Each test lets a
 * ServedPlayer send letters through the mail port, then reads the mailboxes directly with
 * mailsOf(). Further players are added to the same world, with or without a session.
 */
#include "client/ClientHelpers.h"
#include "common/ServerPort.h"
#include "server/alliance/AllianceState.h"
#include "server/friends/FriendsState.h"
#include "server/login/Accounts.h"
#include "server/mail/MailboxState.h"
#include "stage/Block.h"
#include "stage/ServedPlayer.h"

#include <gtest/gtest.h>

#include <algorithm>

using namespace practice;

namespace {

struct Line : Session {
    // Keeps each message in `later`, where a test can count what the player was told.
    void push(int clientPort, const client::IoBuffer& payload) override { pushLater(clientPort, payload); }
};

void write(ServedPlayer& sender, const std::string& receiver)
{
    constexpr int send = 0;
    sender.ask(ServerPort::mail, Block().b(send).t("Ahoy").t(receiver).t("How are you?").buffer);
}

} // namespace

TEST(MailTest, WhoeverIsLeftToTheServerWritesBack)
{
    ServedPlayer anna("anna", PlayerState::settled);
    const std::vector<const PlayerState*> everybody = anna.realm().everybody();
    // Takes the first stranger in the realm. There must be one, as the result of the search is
    // followed without a check.
    const PlayerState& stranger = anna.realm().changeable(**std::ranges::find(everybody, Past::Stranger, &PlayerState::past));
    for (const std::string& receiver : { stranger.name, std::string("Barnaby") }) {
        write(anna, receiver);
        EXPECT_EQ(anna.refusal, "");
        EXPECT_EQ(mailsOf(anna.state()).back().sender, receiver);
        // The newest mail stands at the end. It must be the answer and not Anna's copy of what she
        // has sent.
        EXPECT_FALSE(mailsOf(anna.state()).back().isSent);
    }
    EXPECT_TRUE(mailsOf(stranger).empty()) << "nobody reads them";
}

TEST(MailTest, WhoPlaysOnTheOtherServerHearsOfALetterOnceHeIsBack)
{
    ServedPlayer anna("anna", PlayerState::settled);
    Account& account = anna.world.accounts["bob"];
    const PlayerState& here = addRole(anna.world, account, 0, "Bob", PlayerState::settled(client::currentTimeSeconds()));
    const PlayerState& there = addRole(anna.world, account, 1, "Bobby", PlayerState::settled(client::currentTimeSeconds()));
    auto line = std::make_shared<Line>();
    account.session = line;
    // The order matters, because `later` keeps growing. While Bob plays on realm 1 the letter to
    // realm 0 leaves it empty; once he is back, the second letter makes it 1.
    for (std::size_t realm : { 1, 0 }) {
        line->realm = realm;
        write(anna, "Bob");
        EXPECT_EQ(line->later.size(), realm == 0);
    }
    // Both letters are in the mailbox of the role they were meant for, whether or not he was told.
    EXPECT_EQ(std::ranges::count(mailsOf(here), "Anna", &MailState::sender), 2);
    EXPECT_EQ(std::ranges::count(mailsOf(there), "Anna", &MailState::sender), 0);
}

TEST(MailTest, ALetterToAllMembersSparesThoseWhoHaveBlockedItsWriter)
{
    constexpr int sendToAll = 13;
    ServedPlayer anna("admiral", PlayerState::veteran);
    for (bool hasBlocked : { false, true }) {
        const std::string name = hasBlocked ? "Bob" : "Cleo";
        PlayerState& member = addRole(anna.world, anna.world.accounts[name], 0, name, PlayerState::settled(client::currentTimeSeconds()));
        anna.realm().part<AlliancesState>().of(anna.state().id)->members.push_back({ .id = member.id });
        if (hasBlocked)
            member.part<FriendsState>().blocked.insert(anna.state().id);
        anna.ask(ServerPort::mail, Block().b(sendToAll).t("Tonight").t("We sail.").buffer);
        EXPECT_EQ(anna.refusal, "");
        // The bool serves as the expected number: 1 letter for Cleo, 0 for Bob, who has blocked
        // the admiral.
        EXPECT_EQ(std::ranges::count(mailsOf(member), "Tonight", &MailState::title), !hasBlocked);
    }
}
