#include "game/core/ServerPort.h"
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
