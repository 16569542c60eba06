/*
 * Checks how heads and frames are chosen, unlocked and lost, on the client as well as on the
 * server. The fixture starts Anna at level 9 without the pilot's head and logs in again. Most
 * tests then open the settings screen and tap the button beside a name, while the neighbour's test
 * calls the handlers directly. As a choice takes effect only after an answer, the tests wait for
 * the client's value before they compare the server's.
 */
#include "common/ServerPort.h"
#include "engine/text/Label.h"
#include "game/core/Openable.h"
#include "game/main/PlayerHandler.h"
#include "game/settings/HeadHandler.h"
#include "server/PlayerState.h"
#include "server/heads/HeadsState.h"
#include "stage/PlayerStage.h"

using engine::make;
using testing::Contains;
using testing::Not;

namespace {

constexpr int diver = 50005, pilot = 50006, brass = 51002, moonlight = 51009;

// Searches depth first, a node before its children, and returns the first label with exactly this
// text, or null if there is none.
engine::Node* find(engine::Node& node, const std::string& text)
{
    if (auto* label = engine::as<engine::Label>(&node); label && label->getString() == text)
        return label;
    for (const auto& child : node.getChildren())
        if (engine::Node* found = find(*child, text))
            return found;
    return nullptr;
}

class HeadsTest : public PlayerStage {
protected:
    HeadsTest()
    {
        game.server.edit("anna", [](practice::PlayerState& anna) {
            anna.level = 9;
            anna.part<practice::HeadsState>().heads.erase(pilot); // Anna may have got this head at her former level
            anna.resources[practice::PlayerState::GemsBought] = 100'000;
        });
        logInAnew();
    }
    void open()
    {
        openScreen("HeadSettingScene");
        pass(1);
    }
    // Taps the button in the row with this name.
    void use(const char* name)
    {
        engine::Node* label = find(*director.getRunningScene(), name);
        // A failed ASSERT leaves only this method, so the calling test goes on without a tap and
        // its own expectations still run.
        ASSERT_TRUE(label) << name;
        constexpr float button = 533, below = 22;
        // The label only gives the height; the button's x is fixed. A label whose origin is at y
        // 500 leads to a tap at (533, 478).
        tap({ button, label->toWorld({ 0, 0 }).y - below });
    }
    int headOnServer() { return stateOf(&practice::PlayerState::headSid); }
    int frameOnServer() { return stateOf(&practice::PlayerState::frameSid); }

private:
    // Reads the field inside an edit that changes nothing, so the value is the server's and not
    // the client's. The lambda writes to a local variable, which works only because edit runs it
    // before returning.
    int stateOf(int practice::PlayerState::*field)
    {
        int value = 0;
        game.server.edit("anna", [&](practice::PlayerState& anna) { value = anna.*field; });
        return value;
    }
};

} // namespace

TEST_F(HeadsTest, AHeadAndAFrameAreChosenEvenIfTheLineIsCut)
{
    open();
    use("The Diver");
    EXPECT_TRUE(waitFor("Done!"));
    EXPECT_EQ(player().getCurrHeadSid(), diver);
    EXPECT_EQ(headOnServer(), diver);
    tapOn("Frames");
    pass(0.5f);
    // The fault is set after the head is done, so that it strikes the request for the frame. The
    // client must still arrive at the new frame.
    game.server.misbehave(practice::Fault::CutReply, 1, ServerPort::player);
    use("Brass");
    EXPECT_TRUE(runUntil([] { return player().getCurrFrameSid() == brass; }));
    EXPECT_EQ(frameOnServer(), brass);
    expectSameAfterNewLogin();
}

TEST_F(HeadsTest, ANeighbourSeesThem)
{
    make<HeadHandler>()->useHead(diver);
    make<HeadHandler>()->useFrame(brass);
    // Both choices must be settled before Bob logs in, since he can learn of them only through the
    // server.
    ASSERT_TRUE(runUntil([] { return player().getCurrHeadSid() == diver && player().getCurrFrameSid() == brass; }));
    game.server.addAccount("bob", "bob", { "Bob" });
    logIn("bob");
    PlayerCard anna;
    // The card comes later, through a callback that writes to the local variable, so the frame may
    // be compared only after the wait for the head.
    make<PlayerHandler>()->getPlayerInfo("Anna", [&](const PlayerCard& card) { anna = card; });
    EXPECT_TRUE(runUntil([&] { return anna.headSid == diver; }));
    EXPECT_EQ(anna.frameSid, brass);
}

TEST_F(HeadsTest, AHeadUnlocksWhileTheListIsOpen)
{
    open();
    use("The Pilot");
    pass(1);
    EXPECT_NE(player().getCurrHeadSid(), pilot);
    EXPECT_THAT(texts(), Not(Contains("The Parrot")));
    open();
    game.server.edit("anna", [](practice::PlayerState& anna) { anna.level = 15; });
    hearNews();
    // The news alone must unlock the head in the player's data; the pause after it gives the open
    // list time to follow before the button is tapped.
    EXPECT_TRUE(player().getHeadSidDic().at(pilot));
    pass(1);
    use("The Pilot");
    EXPECT_TRUE(runUntil([] { return player().getCurrHeadSid() == pilot; }));
}

TEST_F(HeadsTest, TheMonthCardOpensItsFrame)
{
    auto useMoonlight = [&] {
        open();
        tapOn("Frames");
        pass(0.5f);
        use("Moonlight");
        pass(1);
    };
    useMoonlight();
    EXPECT_NE(frameOnServer(), moonlight);
    game.server.edit("anna", [](practice::PlayerState& anna) { anna.monthCardEndsAt = anna.clock + 1'000'000; });
    logInAnew();
    useMoonlight();
    EXPECT_TRUE(runUntil([] { return player().getCurrFrameSid() == moonlight; }));
}

TEST_F(HeadsTest, TheMonthCardsFrameGoesWithIt)
{
    constexpr int gilt = 51001;
    game.server.edit("anna", [](practice::PlayerState& anna) {
        // The card ends 3 after the server's present clock: late enough for the login to find
        // moonlight still in use, early enough for the wait below to see gilt replace it.
        anna.monthCardEndsAt = anna.clock + 3;
        anna.frameSid = moonlight;
    });
    logInAnew();
    EXPECT_EQ(player().getCurrFrameSid(), moonlight);
    EXPECT_TRUE(runUntil([&] { return player().getCurrFrameSid() == gilt; }));
}
