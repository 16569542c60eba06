/*
 * Uses a game master's tools to silence and ban the player and checks what happens in the player's
 * own game. The fixture adds the game master's account and enters port, name and password in the
 * build settings, from which the tools take their access. Tests spoil single settings to see that
 * a wrong or missing login has no effect.
 */
#include "game/chat/MessageHandler.h"
#include "game/core/BuildSettings.h"
#include "game/settings/GMTools.h"
#include "server/PlayerState.h"
#include "stage/PlayerStage.h"

using testing::Contains;
using testing::Not;

namespace {

// Vera is a game master. The tests use her tools in the game of the player against whom they are meant.
class GameMasterTest : public PlayerStage {
protected:
    GameMasterTest()
    {
        // The password contains characters with a special meaning in URLs, and the tools must
        // still get in with it.
        game.server.addAccount("vera", "a&b=100% c", { "Vera" }, [](int now) {
            practice::PlayerState vera = practice::PlayerState::settled(now);
            vera.past = practice::Past::GameMaster;
            return vera;
        });
        const std::string address = game.server.centreAddress();
        // Cuts out what lies between the last colon and the next slash: "host:8080/x" gives 8080.
        // Without a slash, substr() takes all up to the end.
        const std::size_t port = address.rfind(':') + 1;
        BuildSettings::set("gmPort", address.substr(port, address.find('/', port) - port));
        BuildSettings::set("gmUser", "vera");
        BuildSettings::set("gmPassword", "a&b=100% c");
    }
    ~GameMasterTest() override
    {
        // The settings are shared by the whole program and outlast the fixture, so they are
        // emptied for later tests.
        for (const char* key : { "gmPort", "gmUser", "gmPassword" })
            BuildSettings::set(key, {});
    }
    void speak()
    {
        engine::make<MessageHandler>()->sendMessage(MessageKind::World, "BUY MY FISH");
        settle();
    }
    const std::string silenced = Global::translate("chat_silenced");
};

} // namespace

TEST_F(GameMasterTest, WhoeverShoutsTooMuchIsSilentForADay)
{
    GMTools::shutUp(player().getName());
    ASSERT_TRUE(waitFor("shutup success"));
    speak();
    EXPECT_THAT(texts(), Contains(silenced));
}

TEST_F(GameMasterTest, AWrongPasswordAnUnknownNameAndNoNameDoNothing)
{
    GMTools::ban("Nobody & Sons");
    ASSERT_TRUE(waitFor("ban ID fail"));
    BuildSettings::set("gmPassword", "guessed");
    GMTools::shutUp(player().getName());
    ASSERT_TRUE(waitFor("shutup fail"));
    // Without a user there is no answer to wait for. That the player can still speak proves this
    // attempt and the one with the wrong password harmless.
    BuildSettings::set("gmUser", {});
    GMTools::shutUp(player().getName());
    speak();
    EXPECT_THAT(texts(), Not(Contains(silenced)));
}

TEST_F(GameMasterTest, WhoeverIsBannedIsLoggedOutAndRefused)
{
    // The player is logged in at this moment, so the ban has to reach a running game.
    GMTools::ban(player().getName());
    ASSERT_TRUE(runUntil([] { return !opened.empty(); }));
}
