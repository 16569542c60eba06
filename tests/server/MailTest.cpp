#include "client/ClientHelpers.h"
#include "game/core/ServerPort.h"
#include "server/login/Accounts.h"
#include "stage/Block.h"
#include "stage/ServedPlayer.h"

#include <gtest/gtest.h>

#include <algorithm>

using namespace practice;

TEST(MailTest, WhoeverIsLeftToTheServerWritesBack)
{
    constexpr int send = 0;
    ServedPlayer anna("anna", PlayerState::settled);
    const std::vector<const PlayerState*> everybody = anna.realm().everybody();
    const std::string stranger = (*std::ranges::find(everybody, Past::Stranger, &PlayerState::past))->name;
    for (const std::string& receiver : { stranger, std::string("Barnaby") }) {
        anna.ask(ServerPort::mail, Block().b(send).t("Ahoy").t(receiver).t("How are you?").buffer);
        EXPECT_EQ(anna.refusal, "");
        EXPECT_EQ(anna.state().mails.back().sender, receiver);
        EXPECT_FALSE(anna.state().mails.back().isSent);
    }
}

TEST(MailTest, ALetterToAllMembersSparesThoseWhoHaveBlockedItsWriter)
{
    constexpr int sendToAll = 13;
    ServedPlayer anna("admiral", PlayerState::veteran);
    for (bool hasBlocked : { false, true }) {
        const std::string name = hasBlocked ? "Bob" : "Cleo";
        PlayerState& member = addRole(anna.world, anna.world.accounts[name], 0, name, PlayerState::settled(client::currentTimeSeconds()));
        anna.realm().alliances.of(anna.state().id)->members.push_back({ .id = member.id });
        if (hasBlocked)
            member.friends.blocked.insert(anna.state().id);
        anna.ask(ServerPort::mail, Block().b(sendToAll).t("Tonight").t("We sail.").buffer);
        EXPECT_EQ(anna.refusal, "");
        EXPECT_EQ(std::ranges::count(member.mails, "Tonight", &MailState::title), !hasBlocked);
    }
}
