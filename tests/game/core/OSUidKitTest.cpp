#include "game/core/OSUidKit.h"
#include "engine/file/Settings.h"
#include "game/core/Global.h"
#include "server/PracticeServer.h"
#include "stage/LogCapture.h"
#include "stage/Pump.h"
#include "stage/TemporaryFolder.h"

#include <gtest/gtest.h>

using client::OSUidKit;
using engine::Settings;

namespace {

class OSUidKitTest : public testing::Test {
protected:
    OSUidKitTest()
    {
        Settings::instance().reload();
        OSUidKit::instance().setKeyUrl(server.centreAddress());
        OSUidKit::instance().setPostData("port=2&type=4");
    }
    std::string ask()
    {
        std::optional<std::string> answer;
        OSUidKit::instance().getOSuid([&](const std::string& id) { answer = id; });
        EXPECT_TRUE(pumpUntil([&] { return answer.has_value(); }));
        return answer.value_or("");
    }

    TemporaryFolder folder;
    practice::PracticeServer server;
};

} // namespace

TEST_F(OSUidKitTest, ADeviceWithoutAnIdGetsOneOfItsOwn)
{
    LogCapture log;
    // devices without an id used to save this text, so they all shared it
    Settings::instance().setText(Global::OS_UDID_VALUE, "unknow suid");
    std::string id = ask();
    EXPECT_GE(id.size(), 2u);
    EXPECT_NE(id, "unknow suid");
    server.stop();
    EXPECT_EQ(ask(), id); // the device has saved the id
    EXPECT_EQ(log.count(id), 0);
}

TEST_F(OSUidKitTest, AnAnswerThatNobodyWaitsForChangesNothing)
{
    OSUidKit::instance().getOSuid([](const std::string&) {});
    std::string id = ask(); // both requests are answered, and only the first answer counts
    pumpUntil([end = client::currentTimeMillis() + 200] { return client::currentTimeMillis() > end; });
    EXPECT_EQ(Settings::instance().getText(Global::OS_UDID_VALUE), id);
}

TEST_F(OSUidKitTest, TellsWhyTheDeviceCantKeepTheId)
{
    EXPECT_NE(ask(), "");
    EXPECT_EQ(OSUidKit::instance().getKeepingFailure(), "");
    Settings::instance().remove(Global::OS_UDID_VALUE);
    // a folder with the name of the temporary file, so that the settings can't be saved
    std::filesystem::create_directory(folder.path + "settings.plist.new");
    EXPECT_NE(ask(), "");
    EXPECT_EQ(OSUidKit::instance().getKeepingFailure(), "Is a directory");
}

TEST_F(OSUidKitTest, WithoutTheGameCenterThereIsNone)
{
    server.stop();
    EXPECT_EQ(ask(), "");
    EXPECT_EQ(Settings::instance().getText(Global::OS_UDID_VALUE), "");
}
