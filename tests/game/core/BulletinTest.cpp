#include "game/core/Bulletin.h"

#include "game/core/Global.h"
#include "stage/LogCapture.h"
#include "stage/OnlineGame.h"
#include "stage/Pump.h"

#include <gtest/gtest.h>

// A forged answer of the game centre could name a local file. The device mustn't open that.
TEST(BulletinTest, OneThatIsNoPageOfTheWebCountsAsNone)
{
    OnlineGame game;
    game.server.setBulletin("file:///etc/passwd");
    Global::hasGotBulletinViewSettingFromServer = false;
    LogCapture log;
    Bulletin::request();
    ASSERT_TRUE(pumpUntil([] { return Global::hasGotBulletinViewSettingFromServer; }));
    EXPECT_FALSE(Global::needToShowBulletinView);
    EXPECT_EQ(log.count("file:///etc/passwd"), 1);
}
