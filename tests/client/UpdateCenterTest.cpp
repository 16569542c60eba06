#include "client/UpdateCenter.h"
#include "client/ClientHelpers.h"
#include "support/LogCapture.h"
#include "support/Peer.h"
#include "support/Pump.h"
#include "support/TemporaryFolder.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <fstream>

using namespace client;
using engine::make;
using engine::Ref;

namespace {

constexpr int versionPort = 500;
constexpr int unitPort = 501;
constexpr std::int64_t chunkSize = 1000;

struct Witness : engine::Object, ChangeListener {
    void change(engine::Object*, int code) override { codes.push_back(code); }
    std::vector<int> codes;
};

class UpdateCenterTest : public testing::Test {
protected:
    UpdateCenterTest()
    {
        init();
        FileDownloader::configure();
        UpdateCenter::writeCurrentVersion("1.0");
    }
    ~UpdateCenterTest() override { FileDownloader::HOME.clear(); }

    std::string content(const std::string& name)
    {
        std::ifstream file(FileDownloader::HOME + name, std::ios::binary);
        return std::string(std::istreambuf_iterator<char>(file), {});
    }
    void write(const std::string& name, std::string_view text) { engine::Files::write(FileDownloader::HOME + name, text); }

    void offer(const std::string& name, const std::string& text)
    {
        files[name] = text;
        files["1.0"] += name + "," + std::to_string(text.size()) + "," + md5(text) + ",a|";
    }

    void answerVersion(IoBuffer& request, IoBuffer& reply)
    {
        if (request.readByte() == 1) {
            reply.writeUtf("2.0");
            reply.writeShort(unitPort);
            return;
        }
        const std::string& record = files[request.readUtf()];
        reply.writeUtf(md5(record));
        reply.writeLongLong(static_cast<long long>(record.size()));
    }
    void answerChunk(IoBuffer& request, IoBuffer& reply)
    {
        std::string name = request.readUtf();
        std::int64_t offset = request.readLongLong();
        asked += name + "@" + std::to_string(offset) + " ";
        std::string chunk = files[name].substr(static_cast<std::size_t>(offset), chunkSize);
        if (spoilt == name) {
            chunk[0] ^= 1;
            spoilt.clear();
        }
        reply.writeUtf(name);
        reply.writeLongLong(0);
        reply.writeLongLong(0);
        reply.writeByte(0);
        reply.writeLongLong(offset);
        reply.writeInt(0);
        reply.write(chunk.data(), static_cast<int>(chunk.size()));
    }
    void serveUntil(int code)
    {
        auto isTold = [&] { return std::find(witness->codes.begin(), witness->codes.end(), code) != witness->codes.end(); };
        while (pumpUntil([&] { return peer.unread() > 0 || isTold(); }) && !isTold()) {
            IoBuffer request = peer.readRequest(), reply;
            int port = request.readUnsignedShort();
            request.setOffset(8);
            if (port == versionPort)
                answerVersion(request, reply);
            else if (port == unitPort)
                answerChunk(request, reply);
            else
                continue; // a ping
            peer.answer(request, reply);
        }
        ASSERT_TRUE(isTold());
    }
    void update()
    {
        center->setListener(witness.get());
        ASSERT_TRUE(center->configure(peer.url()));
        ASSERT_TRUE(peer.accept());
        serveUntil(UpdateCenter::eventNewVersion);
        center->configureUpdateInfo();
        serveUntil(UpdateCenter::eventUpToDate);
    }

    TemporaryFolder folder;
    Peer peer;
    std::map<std::string, std::string> files;
    std::string asked;
    std::string spoilt; // the name of a file whose next chunk is damaged
    Ref<Witness> witness = make<Witness>();
    Ref<UpdateCenter> center = make<UpdateCenter>(versionPort);
};

} // namespace

TEST_F(UpdateCenterTest, DownloadsAndDeletesWhatTheRecordSays)
{
    write("old", "x");
    offer("new/small", "content");
    offer("large", std::string(2500, 'l'));
    files["1.0"] += "old,0,,d|gone,0,,d|odd,0,,x|";
    spoilt = "large";
    update();
    EXPECT_EQ(content("new/small"), "content");
    EXPECT_EQ(content("large"), files["large"]);
    EXPECT_FALSE(std::filesystem::exists(FileDownloader::HOME + "old"));
    EXPECT_EQ(asked, "1.0@0 new/small@0 large@0 large@1000 large@2000 large@0 large@1000 large@2000 ");
    EXPECT_EQ(center->getFileQuantity(), 2);
    EXPECT_EQ(center->getUpdateSize(), 2507);
    EXPECT_EQ(UpdateCenter::readCurrentVersion(), "2.0");
    EXPECT_TRUE(content("1.0").ends_with("gone,0,,d,1|"));
}

TEST_F(UpdateCenterTest, GoesOnWithAnInterruptedDownload)
{
    offer("file", std::string(1500, 'f'));
    write("1.0", files["1.0"]);
    IoBuffer half;
    half.writeLongLong(1500);
    half.writeLongLong(0);
    half.writeUtf(md5(files["file"]));
    EXPECT_EQ(half.top(), 49);
    write("file.tmp", std::string(half.unread()) + std::string(1200, 'f'));
    update();
    EXPECT_EQ(asked, "file@1200 ");
    EXPECT_EQ(content("file"), files["file"]);
}

TEST_F(UpdateCenterTest, NamesDontLeadOutOfTheFolder)
{
    LogCapture log;
    for (const char* name : { "../outside", "/etc/passwd", "a/../../b", "", "a/", "." })
        EXPECT_FALSE(FileDownloader::pathOf(name)) << name;
    EXPECT_TRUE(FileDownloader::pathOf("a/..b"));
    engine::Files::write(folder.path + "precious", "x");
    UpdateUnitFactory(unitPort, nullptr).createUnit("../precious,0,,d")->start();
    EXPECT_TRUE(std::filesystem::exists(folder.path + "precious"));
}
