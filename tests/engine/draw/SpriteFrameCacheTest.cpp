#include "engine/draw/SpriteFrameCache.h"
#include "engine/draw/TextureCache.h"
#include "engine/file/Files.h"
#include "stage/Downloads.h"
#include "stage/LogCapture.h"
#include "stage/TemporaryFolder.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

class SpriteFrameCacheTest : public testing::Test {
protected:
    SpriteFrameCacheTest()
    {
        Files::instance().setSearchPaths({ folder.path });
        write("ships.png", "damaged");
        TextureCache::instance().set("ships.png", make<Texture>(64, 64));
    }
    ~SpriteFrameCacheTest() override
    {
        Files::instance().setSearchPaths({});
        TextureCache::instance().clear();
        cache.clear();
    }
    void write(const std::string& name, const std::string& text) { Files::write(folder.path + name, text); }
    // Writes a sheet's frame list with a single frame, at the given place in the texture.
    void writeSheet(const std::string& name, const std::string& place, const std::string& texture = "ships.png")
    {
        write(name,
            "<plist><dict><key>frames</key><dict><key>frigate.png</key><dict><key>frame</key><string>" + place
                + "</string></dict></dict><key>metadata</key><dict><key>realTextureFileName</key><string>" + texture
                + "</string></dict></dict></plist>");
    }

    SpriteFrameCache& cache = SpriteFrameCache::instance();
    TemporaryFolder folder;
};

} // namespace

TEST_F(SpriteFrameCacheTest, AFrameListBringsItsFramesUntilItIsRemoved)
{
    writeSheet("ships.plist", "{{3,4},{20,10}}");
    cache.addSheet("ships.plist");
    Ref<SpriteFrame> frame = cache.find("frigate.png");
    ASSERT_TRUE(frame);
    EXPECT_EQ(frame->getRect(), (Rect { { 3, 4 }, { 20, 10 } }));
    EXPECT_EQ(frame->getTexture(), TextureCache::instance().get("ships.png"));

    cache.addSheet(folder.path + "ships.plist"); // the same sheet under another name, so it has to be removed twice
    cache.removeSheet("ships.plist");
    EXPECT_TRUE(cache.find("frigate.png"));
    cache.removeSheet("ships.plist");
    EXPECT_FALSE(cache.find("frigate.png"));
    cache.addSheet("ships.plist");
    EXPECT_TRUE(cache.find("frigate.png"));
}

TEST_F(SpriteFrameCacheTest, ASheetThatLostAFrameToAnotherCanBeLoadedAgain)
{
    for (const char* name : { "ships.plist", "fleet.plist" }) {
        writeSheet(name, "{{3,4},{20,10}}");
        cache.addSheet(name);
    }
    cache.removeSheet("fleet.plist");
    cache.addSheet("ships.plist");
    EXPECT_TRUE(cache.find("frigate.png"));
}

// An update contains only files that have changed, so a sheet's list can be new and its picture old, or the other way
// round.
TEST_F(SpriteFrameCacheTest, ADownloadedListAndAPackagedPictureMeet)
{
    Files::instance().setAssetFolder(folder.path + "packaged");
    Files::instance().setSearchPaths({ "public" });
    auto savePicture = [this](const std::string& root, int width) {
        write(root + "public/fleet.png", "");
        Image::filled(width, 10, 0, 0, 0, 255).save(folder.path + root + "public/fleet.png");
    };
    savePicture("packaged/", 10);
    writeSheet("packaged/public/fleet.plist", "{{0,0},{1,1}}", "fleet.png");
    cache.addSheet("fleet.plist");

    const Downloads downloads(folder.path + "downloads/");
    writeSheet("downloads/assets/public/fleet.plist", "{{0,0},{2,2}}", "fleet.png");
    cache.reloadSheets();
    EXPECT_EQ(cache.get("frigate.png")->getSize().width, 2);
    EXPECT_EQ(cache.get("frigate.png")->getTexture()->getWidth(), 10);

    savePicture("downloads/assets/", 20);
    TextureCache::instance().remove("fleet.png");
    for (const char* withoutFrigate : { "<plist><dict>", "<plist><dict/></plist>",
             "<plist><dict><key>frames</key><dict/><key>metadata</key><dict><key>realTextureFileName</key><string>fleet.png</string></dict>"
             "</dict></plist>" }) {
        downloads.write("public/fleet.plist", withoutFrigate);
        cache.reloadSheets();
        EXPECT_EQ(cache.get("frigate.png")->getSize().width, 1);
        EXPECT_EQ(cache.get("frigate.png")->getTexture()->getWidth(), 20);
    }
    writeSheet("downloads/assets/public/fleet.plist", "{{1,1},{0,0}}", "fleet.png");
    cache.reloadSheets();
    EXPECT_EQ(cache.get("frigate.png")->getSize().width, 1);
    writeSheet("downloads/assets/public/boats.plist", "{{0,0},{3,3}}", "fleet.png"); // the frigate has moved there
    cache.addSheet("boats.plist");
    cache.removeSheet("fleet.plist");
    cache.addSheet("boats.plist");
    cache.addSheet("fleet.plist");
    EXPECT_EQ(cache.get("frigate.png")->getSize().width, 3);

    const std::string whole = Files::instance().read("fleet.png").value_or("");
    for (const std::string& damaged : { std::string("damaged"), whole.substr(0, whole.size() - 20) }) {
        downloads.write("public/fleet.png", damaged);
        TextureCache::instance().remove("fleet.png");
        cache.reloadSheets();
        EXPECT_EQ(cache.get("frigate.png")->getTexture()->getWidth(), 10);
    }
    Files::instance().setAssetFolder("");
}

TEST_F(SpriteFrameCacheTest, ADamagedSheetCostsOneLogLineWithItsName)
{
    auto linesFor = [this] {
        LogCapture log;
        cache.addSheet("ships.plist");
        EXPECT_EQ(log.count("ships.p"), 1);
        return log.lines.size();
    };
    EXPECT_EQ(linesFor(), 1u); // one line in the log says that the file is missing
    write("ships.plist", "<plist><dict>");
    EXPECT_EQ(linesFor(), 1u);
    write("ships.plist", "<plist><dict/></plist>");
    EXPECT_EQ(linesFor(), 1u);
    writeSheet("ships.plist", "{3,4}");
    EXPECT_EQ(linesFor(), 1u);
    EXPECT_FALSE(cache.find("frigate.png"));
}
