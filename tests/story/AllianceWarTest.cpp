/*
 * Plays a whole server war of an alliance at two devices, from the last donation of material to
 * the prize in the mail. Ada, the officer, donates, enrols the alliance and joins; Bob, the
 * player, can only join after that. The test then moves the clock in steps until the war is
 * fought, decided and finished. In between, Bob loses his connection, and at the end both screens
 * must tell the same story.
 */
#include "client/ClientHelpers.h"
#include "common/AllianceLimits.h"
#include "game/alliancewar/NewAllianceWarManager.h"
#include "server/PlayerState.h"
#include "server/RealmState.h"
#include "server/alliancewar/Hegemony.h"
#include "server/alliancewar/WarChest.h"
#include "server/mail/MailboxState.h"
#include "stage/PlayerStage.h"
#include "stage/SayingsOfWar.h"
#include "stage/SecondGame.h"

using testing::Contains;
using War = NewAllianceWarManager;

namespace {

practice::PlayerState skipper(int now)
{
    constexpr int ship = 10031;
    practice::PlayerState player = practice::PlayerState::settled(now);
    player.past = practice::Past::Skipper;
    player.ships = { { ship, 400 } };
    return player;
}

int stage() { return War::getInstance().getNewAllianceWarStage(); }

// The player is a simple member of an alliance. An officer plays at another device.
class AllianceWarStoryTest : public PlayerStage {
protected:
    AllianceWarStoryTest()
    {
        game.server.addAccount("admiral", "admiral", { "Ada" }, practice::PlayerState::veteran);
        game.server.addAccount("skipper", "skipper", { "Bob" }, skipper);
        logIn("skipper");
        game.server.edit("skipper", [](practice::PlayerState& bob) {
            constexpr int donation = 100;
            // Leaves the chest exactly one donation of 100 short of the limit, so that Ada's
            // single "Donate" fills it and the alliance can be enrolled.
            chestOf(*bob.realm, *bob.realm->part<practice::AlliancesState>().of(bob.id)).material
                = AllianceLimits::hegemonyMaterial - donation;
        });
        // The login came before the edit, so the news has to arrive before the war's screen opens.
        hearNews();
        open("NewAllianceWarScene");
    }
    void passSomeTime()
    {
        client::advanceClock(15'000);
        // The realm follows the client's clock, which was moved first. With the steps the other
        // way round the server would stay one step behind.
        game.server.edit("skipper", [](practice::PlayerState& bob) { bob.realm->advance(client::currentTimeSeconds()); });
        for (int i = 0; i < 3; ++i) // three times, since pushes that follow an answer make the game ask again
            hearNews();
    }
    int prizes(const std::string& account)
    {
        int count = 0;
        // edit() serves only for reading here. Each matching title adds one, as true counts as 1.
        game.server.edit(account, [&count](practice::PlayerState& player) {
            for (const auto& mail : mailsOf(player))
                count += mail.title.starts_with("The server war is");
        });
        return count;
    }
};

} // namespace

TEST_F(AllianceWarStoryTest, AnOfficerAndAMemberFightFromTheLastDonationToThePrize)
{
    ASSERT_TRUE(waitFor("Your leader or a deputy has to enrol the alliance first."));
    SecondGame ada(game.server, "admiral");
    // Each tap opens what the next one needs, so Ada's game gets time after each to receive
    // answers and draw the screen.
    for (const char* door : { "Alliance", "War material", "Donate" }) {
        ada.tapOn(door);
        ada.live(2);
    }
    ada.tap({ 606, 928 }); // closes the screen with the alliance's materials
    ada.live(1.5f);
    for (const char* door : { "Server war", "Enrol", "Join in", "Strongest", "Save", "Fight" }) {
        ada.tapOn(door);
        ada.live(2);
    }
    EXPECT_THAT(ada.texts(), Contains("ready to fight"));
    hearNews();
    ASSERT_TRUE(waitFor("Join in"));
    for (const char* button : { "Join in", "Strongest", "Save", "Fight" })
        choose(button);
    ASSERT_TRUE(waitFor("ready to fight"));

    // Waits for at least one finished round, so the new login below falls into the middle of a war
    // that already has something to tell.
    while (stage() != War::Fighting || War::getInstance().getAllianceWarRounds() == 0)
        passSomeTime();
    // The connections are cut and the clock moves on during the new login. The client therefore
    // has to catch up with what it didn't hear.
    logInAnew([this] {
        game.server.dropConnections();
        client::advanceClock(20'000);
    });
    while (!War::getInstance().isDecided())
        passSomeTime();
    settle();
    ada.live(3);
    EXPECT_TRUE(ada.waitFor("Enrolled: 2"));
    EXPECT_THAT(texts(), Contains("Enrolled: 2"));
    EXPECT_EQ(sayingsOfWar(texts()), sayingsOfWar(ada.texts()));
    // A decided war isn't finished yet. The prizes are counted only after this last stage is
    // reached.
    while (stage() != War::Finished)
        passSomeTime();
    // Exactly one mail for each: none would mean a lost prize, two a prize given again.
    EXPECT_EQ(prizes("admiral"), 1);
    EXPECT_EQ(prizes("skipper"), 1);
}
