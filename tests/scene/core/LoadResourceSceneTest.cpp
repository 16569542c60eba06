/*
 * Takes the loading scene through its whole course against a practice server: it fetches the
 * bulletin, fails to reach the update service, tries again, asks before it loads, and ends at the
 * login. The server is stopped and started in between to bring about the failure. Each step waits
 * for the dialog or scene that the one before it leads to.
 */
#include "scene/core/LoadResourceScene.h"

#include "dialogs/PromptDialogLayer.h"
#include "game/core/BuildSettings.h"
#include "game/core/Global.h"
#include "game/core/MyDownloadManager.h"
#include "scene/login/RealLoginScene.h"
#include "server/PracticeServer.h"
#include "stage/GameStage.h"
#include "stage/TemporaryFolder.h"

using namespace engine;

namespace {

class LoadResourceSceneTest : public GameStage {
protected:
    LoadResourceSceneTest()
    {
        BuildSettings::set("updateHost", "127.0.0.1");
        BuildSettings::set("updatePort", std::to_string(server.updatePort()));
        Global::theGameCenterAddress = server.centreAddress();
    }

    // Waits until a direct child of the running scene has the type T. The scene is asked for anew
    // in each round, since it may be replaced during the wait.
    template <class T> bool shows()
    {
        return runUntil([this] {
            const auto& children = director.getRunningScene()->getChildren();
            return std::any_of(children.begin(), children.end(), [](const Ref<Node>& child) { return as<T>(child.get()) != nullptr; });
        });
    }

    TemporaryFolder folder;
    // Must stay below the folder, whose path it needs when it is built.
    practice::PracticeServer server { { .files = folder.path + "served" } };
};

TEST_F(LoadResourceSceneTest, WaitsForTheUpdateServiceAsksAndLeadsToTheLogin)
{
    Files::write(folder.path + "served/news.txt", "news");
    server.setBulletin("http://news.example");
    MyDownloadManager::sharedDownloadManager()->myNetworkStatusChanged(MyDownloadManager::Mobile);
    director.replaceScene(LoadResourceScene::scene());
    ASSERT_TRUE(pumpUntil([] { return Global::hasGotBulletinViewSettingFromServer; }));
    EXPECT_TRUE(Global::needToShowBulletinView);
    EXPECT_EQ(Global::theBulletingAddress, "http://news.example");
    server.stop();
    ASSERT_TRUE(shows<PromptDialogLayer>());
    pass(1); // waits while the dialog zooms in
    server.start();
    tapOn("Try again");
    // This second dialog asks for consent, so the new file must not be there until "Go on" has
    // been tapped.
    ASSERT_TRUE(shows<PromptDialogLayer>());
    EXPECT_FALSE(Files::instance().find("news.txt"));
    pass(1);
    tapOn("Go on");
    EXPECT_TRUE(shows<RealLoginScene>());
    EXPECT_TRUE(Files::instance().find("news.txt"));
}

} // namespace
