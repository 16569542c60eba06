/*
 * Covers the record of what a player takes out of alliance boxes, both the list in memory and its
 * copy in the settings. openPeriod feeds the times, find feeds the contents of a box, and stored
 * shows what was saved under a key made of player, alliance and server. Settings and membership
 * are singletons, so the fixture joins an alliance before a test and removes the key after it.
 */
#include "game/alliance/AllianceBoxes.h"
#include "client/ClientHelpers.h"
#include "engine/file/Settings.h"
#include "game/alliance/AllianceMembership.h"
#include "game/core/ForePort.h"
#include "game/login/LoginHandle.h"
#include "sample/LoadedPlayer.h"
#include "stage/AllianceBlock.h"
#include "stage/ScriptedServer.h"

using namespace engine;

namespace {

constexpr int day = 24 * 3600;
constexpr const char* key = "alliance_box_record_Ada_Gulls_7";

class AllianceBoxesTest : public LoadedPlayer {
protected:
    AllianceBoxesTest()
    {
        // Name and server number are part of the key, so both are set before the player joins.
        state.name = "Ada";
        load();
        Settings::instance().setText(LoginHandle::LAST_SERVER_ID, "7");
        join();
    }
    ~AllianceBoxesTest() override { Settings::instance().remove(key); }

    static void join()
    {
        Block alliance;
        writeAlliance(alliance);
        AllianceMembership::instance().joinAlliance(&alliance.buffer);
    }
    static AllianceBoxes& boxes() { return AllianceBoxes::instance(); }
    static std::string stored() { return Settings::instance().getText(key); }
    static void openPeriod(int secondsLeft)
    {
        Block reply;
        // The time sent lies a day after the boxes close. With 60 they stay open for another
        // minute; with -1 they closed a second ago.
        reply.i(client::currentRectifiedTimeSeconds() + day + secondsLeft).b(1).s(2).b(3);
        boxes().readPeriod(reply.buffer);
    }
    // The player finds the prop and some money in box number 3.
    static void find(int prop, int amount, bool scorecardUsed = false)
    {
        Block reply;
        reply.b(2, 2).b(8).l(amount).s(prop).b(scorecardUsed); // the prop; the next line writes the money
        reply.b(5).l(900).b(0).b(0).s(1).b(3);
        boxes().takeOut(reply.buffer);
        EXPECT_EQ(reply.buffer.length(), 0);
    }
};

} // namespace

TEST_F(AllianceBoxesTest, ItemsAreNotedForTheirAlliance)
{
    openPeriod(60);
    find(2021, 2);
    find(2009, 5, true);
    // The newest stands first. An entry holds item, amount, box number and scorecard mark; the
    // money isn't noted.
    EXPECT_EQ(stored(), "2009*5*3*1|2021*2*3*0|");
    AllianceMembership::instance().quitAlliance();
    // Leaving empties the list in memory, while the saved text stays and fills it again on
    // joining.
    EXPECT_TRUE(boxes().getRecords().empty());
    join();
    ASSERT_EQ(boxes().getRecords().size(), 2u);
    EXPECT_EQ(boxes().getRecords()[0]->itemSid, 2009);
    EXPECT_TRUE(boxes().getRecords()[0]->scorecardUsed);
}

TEST_F(AllianceBoxesTest, WhoIsRemovedMeanwhileStillFindsSomething)
{
    openPeriod(60);
    AllianceMembership::instance().quitAlliance();
    find(2021, 2);
    EXPECT_TRUE(boxes().getRecords().empty());
    EXPECT_EQ(stored(), "");
}

TEST_F(AllianceBoxesTest, TheyStayWhenThePlayerOrTheAllianceIsRenamed)
{
    enum Push { PlayersName = 57, AlliancesName };
    constexpr struct {
        Push push;
        const char* name;
        const char* newKey;
    } cases[] { { AlliancesName, "Terns", "alliance_box_record_Ada_Terns_7" }, { PlayersName, "Bea", "alliance_box_record_Bea_Terns_7" } };
    openPeriod(60);
    find(2021, 2);
    // The renamings build on each other: the second key already holds Terns from the first.
    for (auto [push, name, newKey] : cases) {
        ForePort().transmit(*make<ScriptedServer>(), Block().b(push).t(name).buffer);
        EXPECT_EQ(Settings::instance().getText(newKey), "2021*2*3*0|") << name;
    }
    // The destructor removes the original key, not these.
    for (const auto& renamed : cases)
        Settings::instance().remove(renamed.newKey);
}

TEST_F(AllianceBoxesTest, TheOldestAreForgotten)
{
    openPeriod(60);
    // The amounts tell the records apart: the 201st pushes out amount 1, which leaves 2 as the
    // oldest.
    for (int amount = 1; amount <= 201; ++amount)
        find(2021, amount);
    EXPECT_EQ(boxes().getRecords().size(), 200u);
    EXPECT_EQ(boxes().getRecords().back()->num, 2);
}

TEST_F(AllianceBoxesTest, APeriodsLastDayEndsItsRecords)
{
    openPeriod(60);
    find(2021, 2);
    openPeriod(1);
    EXPECT_FALSE(boxes().isClosed());
    EXPECT_NE(stored(), "");
    openPeriod(-1);
    EXPECT_TRUE(boxes().isClosed());
    EXPECT_EQ(stored(), "");
}
