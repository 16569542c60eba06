#include "client/UpdateCenter.h"
#include "client/Client.h"
#include "client/ClientHelpers.h"
#include "client/IoBuffer.h"
#include "client/TcpConnectProducer.h"
#include "server/PracticeServer.h"
#include "stage/LogCapture.h"
#include "stage/TemporaryFolder.h"
#include "stage/Witness.h"

#include <gtest/gtest.h>

#include <fstream>

using namespace client;
using engine::make;
using engine::Ref;

namespace {

constexpr int versionPort = 301;
constexpr int unitPort = 302;

class UpdateCenterTest : public testing::Test {
protected:
    UpdateCenterTest()
    {
        init();
        FileDownloader::configure();
        engine::Files::write(folder.path + "server/new/small", "content");
        engine::Files::write(folder.path + "server/large", large);
        server.stop();
        server.start(); // starts again, so that the server reads the new files
    }
    ~UpdateCenterTest() override
    {
        run(currentTimeMillis()); // fires the event that the connection has ended
        FileDownloader::HOME.clear();
    }

    static std::string content(const std::string& name)
    {
        std::ifstream file(FileDownloader::HOME + name, std::ios::binary);
        return std::string(std::istreambuf_iterator<char>(file), {});
    }
    static void write(const std::string& name, std::string_view text) { engine::Files::write(FileDownloader::HOME + name, text); }

    TemporaryFolder folder;
    const std::string large = std::string(10000, 'l');
    practice::PracticeServer server { { .files = folder.path + "server" } };
    Ref<Witness> witness = make<Witness>();
};

} // namespace

TEST_F(UpdateCenterTest, BringsTheFolderToTheServersVersion)
{
    auto center = make<UpdateCenter>(versionPort);
    center->setListener(witness.get());
    EXPECT_FALSE(center->configure(server.gameAddress())); // no current version is saved yet
    UpdateCenter::writeCurrentVersion("1.0");
    ASSERT_TRUE(center->configure(server.gameAddress()));
    ASSERT_TRUE(witness->hears("450 ")); // event 450: the UpdateCenter has found newer game files
    center->configureUpdateInfo();
    ASSERT_TRUE(witness->hears("450 451 ")); // the game now has the server's version
    EXPECT_EQ(content("new/small"), "content");
    EXPECT_TRUE(content("large") == large);
    EXPECT_EQ(center->getFileQuantity(), 2);
    EXPECT_EQ(center->getUpdateSize(), 10007);
    EXPECT_TRUE(content("1.0").ends_with(",a,1|"));
    EXPECT_NE(UpdateCenter::readCurrentVersion(), "1.0");
}

TEST_F(UpdateCenterTest, AFileMayHaveTheRecordsName)
{
    server.stop();
    engine::Files::write(folder.path + "server/1.0", "");
    server.start();
    write("1.0", "1.0,0," + md5("") + ",a|large,10000," + md5(large) + ",a|new/small,7," + md5("content") + ",a|");
    UpdateCenter::writeCurrentVersion("1.0");
    auto center = make<UpdateCenter>(versionPort);
    center->setListener(witness.get());
    ASSERT_TRUE(center->configure(server.gameAddress()));
    ASSERT_TRUE(witness->hears("450 "));
    center->configureUpdateInfo();
    EXPECT_TRUE(witness->hears("451 "));
    EXPECT_EQ(content("new/small"), "content");
}

TEST_F(UpdateCenterTest, GoesOnAfterTheBytesHeldAndStartsAgainWhereTheyAreWrong)
{
    IoBuffer held;
    held.writeLongLong(10000);
    held.writeLongLong(0);
    held.writeUtf(md5(large));
    EXPECT_EQ(held.top(), 49);
    write("large.tmp", std::string(held.unread()) + std::string(6000, 'x'));
    auto connection = make<TcpConnectProducer>(server.gameAddress());
    auto download = make<FileDownloader>(UpdateFile { "large", 10000, md5(large) }, unitPort, connection.get(), witness.get());
    download->runDownload();
    EXPECT_TRUE(witness->hears("401 400 ")); // 401: the file is damaged; 400: it is complete
    EXPECT_TRUE(content("large") == large);
    EXPECT_FALSE(std::filesystem::exists(FileDownloader::HOME + "large.tmp"));
}

TEST_F(UpdateCenterTest, DeletesFilesAndNothingOutsideItsFolder)
{
    LogCapture log;
    write("old", "x");
    engine::Files::write(folder.path + "precious", "x");
    UpdateUnitFactory factory(unitPort, nullptr);
    for (const char* entry : { "old,0,,d", "../precious,0,,d" }) {
        Ref<UpdateUnit> unit = factory.createUnit(entry);
        unit->start();
        EXPECT_EQ(unit->save(), std::string(entry) + ",1");
    }
    EXPECT_FALSE(std::filesystem::exists(FileDownloader::HOME + "old"));
    EXPECT_TRUE(std::filesystem::exists(folder.path + "precious"));
    EXPECT_FALSE(factory.createUnit("old,0,,x"));
    for (const char* name : { "../outside", "/etc/passwd", "a/../../b", "", "a/", "." })
        EXPECT_FALSE(FileDownloader::pathOf(name)) << name;
    EXPECT_TRUE(FileDownloader::pathOf("a/..b"));
}
