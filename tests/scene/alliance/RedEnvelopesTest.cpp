/*
 * Tests the red envelopes of an alliance: sending one, taking shares, the list of who found how
 * much, and the back key. The constructor logs the admiral in and opens the screen, so each test
 * starts on it with no envelope sent. Sending goes through two drop-down lists, one for the kind
 * and one for the number of shares, and then a warning. The last tests send the event with the
 * shares straight to the listeners, which lets them choose the finders without the server.
 */
#include "common/ItemSid.h"
#include "engine/base/Values.h"
#include "game/alliance/AllianceHandler.h"
#include "game/alliance/LuckyMember.h"
#include "game/shop/ChangeNameHandle.h"
#include "server/PlayerState.h"
#include "server/RealmState.h"
#include "server/alliance/AllianceState.h"
#include "stage/Block.h"
#include "stage/PlayerStage.h"

using namespace engine;
using testing::AllOf;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

namespace {

constexpr const char* leader = "Admiral Practice";

class RedEnvelopesTest : public PlayerStage {
protected:
    RedEnvelopesTest()
    {
        game.server.addAccount("admiral", "admiral", { leader }, practice::PlayerState::veteran);
        // Replaces all his props, and must come before the login that loads them. Two purses are
        // enough for the test that sends twice.
        game.server.edit("admiral", [](practice::PlayerState& state) { state.props = { { purse, 2 }, { ItemSid::commandersPapers, 1 } }; });
        logIn("admiral");
        open("AllianceRedEnvelopesScene");
    }
    static constexpr int purse = 3201;
};

} // namespace

TEST_F(RedEnvelopesTest, OneIsSentAndTaken)
{
    choose("Send");
    EXPECT_THAT(texts(), Contains(HasSubstr("Choose an envelope")));
    choose("Confirm");
    choose("Which one?");
    EXPECT_THAT(texts(), Contains("Red Envelope"));
    choose("Send"); // the button lies outside the open list, so this tap only closes the list
    EXPECT_THAT(texts(), AllOf(Not(Contains("Red Envelope")), Not(Contains("Confirm"))));
    choose("Which one?");
    choose("Red Envelope");
    choose("Send");
    EXPECT_THAT(texts(), Contains(HasSubstr("Choose the number of")));
    choose("Confirm");
    choose("Shares?");
    choose("5");
    choose("Send");
    choose("Go on"); // accepts the warning that there are more shares than members
    hearNews();
    EXPECT_THAT(texts(), AllOf(Contains("5 shares left!"), Contains("Which one?")));

    // What a share holds isn't known beforehand, so the gain is measured and then looked for in
    // the list.
    std::int64_t gems = player().getGemNum();
    choose("Take one");
    hearNews();
    std::int64_t found = player().getGemNum() - gems;
    EXPECT_GT(found, 0);
    choose("Shares");
    EXPECT_THAT(texts(), AllOf(Contains(leader), Contains(std::to_string(found)), Not(Contains("Luckiest")))) << "others can find more";

    // The screen stays open, so the sender's name has to change on it without a reload.
    make<ChangeNameHandle>()->rename("Bella");
    hearNews();
    EXPECT_THAT(texts(), Contains(HasSubstr("Bella has sent")));
}

TEST_F(RedEnvelopesTest, TheNextOneWaitsOnlyForTheLastShare)
{
    // Works only while no envelope is open, since "Which one?" must be on the screen.
    auto send = [this] {
        for (const char* button : { "Which one?", "Red Envelope", "Shares?", "5", "Send", "Go on" })
            choose(button);
        hearNews();
    };
    send();
    game.server.edit("admiral", [](practice::PlayerState& state) {
        practice::EnvelopeState& envelope = state.realm->part<practice::AlliancesState>().of(state.id)->envelopes.front();
        // Leaves a single share on the server, so the admiral's one take is the last and makes
        // room for the next envelope.
        envelope.shares = 1;
    });
    choose("Take one");
    hearNews();
    EXPECT_THAT(texts(), Contains(HasSubstr("No red envelope is open")));
    pass(3); // until the toast has gone
    send();
    EXPECT_THAT(texts(), Contains("5 shares left!"));
}

TEST_F(RedEnvelopesTest, TheBackKeyClosesAnOpenListFirst)
{
    for (const char* box : { "Which one?", "Shares?" }) {
        // Taken anew for each box: equal texts after the key mean that the list has closed and the
        // screen beneath has not.
        std::vector<std::string> before = texts();
        choose(box);
        EXPECT_NE(texts(), before);
        pressBack();
        EXPECT_EQ(texts(), before);
    }
}

TEST_F(RedEnvelopesTest, TheLuckiestIsKnownOnceNothingIsLeft)
{
    auto members = make<Array>();
    // Deliberately unsorted, with a tie. Cleo's 9 comes first; of the two with 4, Dora, who is
    // later in the array, stands above Ben.
    for (auto [name, gems] : { std::pair("Ben", 4), { "Cleo", 9 }, { "Dora", 4 } }) {
        auto member = make<LuckyMember>();
        member->bytesRead(&Block().t(name).s(gems).buffer);
        members->add(member);
    }
    Global::globalListenerList->changeOO(nullptr, AllianceHandler::eventPaychecksShares, members.get(), make<Bool>(true).get());
    settle();
    std::vector<std::string> all = texts();
    // Three rows of three texts (place, name, gems) end the list of texts; "Luckiest" replaces the
    // place 1.
    std::vector<std::string> rows(all.end() - 9, all.end());
    EXPECT_THAT(rows, ElementsAre("Luckiest", "Cleo", "9", "2", "Dora", "4", "3", "Ben", "4"));
}

TEST_F(RedEnvelopesTest, OnePressOfTheBackKeyClosesTheScreenWithItsDetails)
{
    // Counted before the details appear. Closing only them would give this number again; one less
    // means that the screen beneath went with them.
    std::size_t before = director.getRunningScene()->getChildren().size();
    Global::globalListenerList->changeOO(nullptr, AllianceHandler::eventPaychecksShares, make<Array>().get(), make<Bool>(true).get());
    settle();
    pressBack();
    EXPECT_EQ(director.getRunningScene()->getChildren().size(), before - 1);
}
