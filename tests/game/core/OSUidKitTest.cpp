#include "game/core/OSUidKit.h"
#include "client/IoBuffer.h"
#include "engine/file/Settings.h"
#include "game/core/Global.h"
#include "support/LogCapture.h"
#include "support/Peer.h"
#include "support/Pump.h"
#include "support/TemporaryFolder.h"

#include <gtest/gtest.h>

using client::OSUidKit;
using engine::Settings;

namespace {

class OSUidKitTest : public testing::Test {
protected:
    OSUidKitTest()
    {
        Settings::instance().reload();
        OSUidKit::instance().setKeyUrl(gameCenter.url("http"));
        OSUidKit::instance().setPostData("port=2&type=4");
    }
    void ask()
    {
        ids.clear();
        OSUidKit::instance().getOSuid([this](const std::string& id) { ids.push_back(id); });
    }
    void answer(const std::string& id)
    {
        ASSERT_TRUE(gameCenter.accept());
        std::string request;
        while (!request.ends_with("port=2&type=4"))
            request += gameCenter.read(1);
        client::IoBuffer body;
        body.writeUtf(id);
        gameCenter.send("HTTP/1.1 200 OK\r\nContent-Length: " + std::to_string(body.top()) + "\r\nConnection: close\r\n\r\n");
        gameCenter.send(body.unread());
        ASSERT_TRUE(pumpUntil([this] { return !ids.empty(); }));
    }

    TemporaryFolder folder;
    Peer gameCenter;
    std::vector<std::string> ids;
};

} // namespace

TEST_F(OSUidKitTest, ADeviceWithoutAnIdGetsItsOwnFromTheGameCenter)
{
    LogCapture log;
    Settings::instance().setText(Global::OS_UDID_VALUE, "unknow suid"); // what all such devices once shared
    ask();
    EXPECT_TRUE(ids.empty());
    answer("ship-4711");
    EXPECT_EQ(ids, std::vector<std::string> { "ship-4711" });
    ask(); // from now on it is known
    EXPECT_EQ(ids, std::vector<std::string> { "ship-4711" });
    EXPECT_EQ(log.count("4711"), 0);
}

TEST_F(OSUidKitTest, NoIdIsAnEmptyText)
{
    ask();
    answer("x");
    EXPECT_EQ(ids, std::vector<std::string> { "" });
    EXPECT_EQ(Settings::instance().getText(Global::OS_UDID_VALUE), "");
    gameCenter.stop();
    gameCenter.hangUp();
    ask();
    EXPECT_TRUE(pumpUntil([this] { return !ids.empty(); }));
    EXPECT_EQ(ids, std::vector<std::string> { "" });
}
