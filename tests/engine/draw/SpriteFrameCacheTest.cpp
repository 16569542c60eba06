/*
 * Loads sheets, which are frame lists with a picture, and checks which list and which picture a
 * frame comes from. The first fixture works with files in one folder; the second adds a packaged
 * sheet and a folder of downloads that may hold a newer list, a newer picture or both. Tests
 * change these files, call reload() and recognise the winner by the widths of the frame and its
 * texture. The caches and Files are shared instances, so the fixtures reset them.
 */
#include "engine/draw/SpriteFrameCache.h"
#include "engine/draw/TextureCache.h"
#include "engine/file/Files.h"
#include "stage/Downloads.h"
#include "stage/LogCapture.h"
#include "stage/TemporaryFolder.h"

#include <gtest/gtest.h>

#include <filesystem>

using namespace engine;

namespace {

class SpriteFrameCacheTest : public testing::Test {
protected:
    SpriteFrameCacheTest()
    {
        Files::instance().setSearchPaths({ folder.path });
        // The file itself is unreadable, but a texture is cached under its name. Sheets that name
        // ships.png thus work as long as the cached texture is used.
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
    void writeSheet(const std::string& name, const std::string& place, const std::string& texture = "ships.png",
        const std::string& size = {}, const std::string& frame = "frigate.png")
    {
        // An empty size still writes the key, and such a list accepts a picture of any size.
        write(name,
            "<plist><dict><key>frames</key><dict><key>" + frame + "</key><dict><key>frame</key><string>" + place
                + "</string></dict></dict><key>metadata</key><dict><key>realTextureFileName</key><string>" + texture
                + "</string><key>size</key><string>" + size + "</string></dict></dict></plist>");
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
    // One of the two additions is still in force, so the frame has to stay.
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
    // The sheet ships.plist was never removed, but its frame went to fleet.plist, which has the
    // same frame name, and left with it. Adding the sheet again must bring the frame back instead
    // of being skipped as already loaded.
    cache.addSheet("ships.plist");
    EXPECT_TRUE(cache.find("frigate.png"));
}

// Of an update, a sheet's list may have arrived and its picture not, or the other way round.
class DownloadedSheetTest : public SpriteFrameCacheTest {
protected:
    // The member downloads is set up before this body runs, and the paths are set before
    // addSheet() looks for the sheet. The packaged list has a frame 1 wide and asks for a picture
    // of 10 by 10.
    DownloadedSheetTest()
    {
        Files::instance().setAssetFolder(folder.path + "packaged");
        Files::instance().setSearchPaths({ "public" });
        savePicture("packaged/", 10);
        writeSheet("packaged/public/fleet.plist", "{{0,0},{1,1}}", "fleet.png", "{10,10}");
        cache.addSheet("fleet.plist");
    }
    // The base destructor, which runs afterwards, resets the search paths and the caches.
    ~DownloadedSheetTest() override { Files::instance().setAssetFolder(""); }

    void savePicture(const std::string& root, int width)
    {
        // Writing the empty file first also creates the folders into which save() then writes.
        write(root + "public/fleet.png", "");
        Image::filled(width, 10, 0, 0, 0, 255).save(folder.path + root + "public/fleet.png");
    }
    void reload()
    {
        // A cached texture would hide a changed file, so it has to go before the sheets are read
        // again.
        TextureCache::instance().remove("fleet.png");
        cache.reloadSheets();
    }

    const Downloads downloads { folder.path + "downloads/" };
};

TEST_F(DownloadedSheetTest, EachListIsDrawnWithItsOwnPicture)
{
    const std::string list = "downloads/assets/public/fleet.plist";
    // A list is used only with a picture of the size it names. With a list for 20 and no download
    // of the picture, the packaged list and picture are used; with a list for 10 and a picture 20
    // wide, the new list is drawn with the packaged picture. A list without a size takes the
    // downloaded picture if there is one.
    const struct {
        int picture; // the width of the downloaded picture; 0 if there is none
        const char* size; // the size that the downloaded list names; null if there is no list
        bool isListUsed;
        int drawnWith; // the width of the picture with the frigate
    } cases[] = { { 20, "{20,10}", true, 20 }, { 20, "", true, 20 }, { 0, "", true, 10 }, { 0, "{10,10}", true, 10 },
        { 0, "{20,10}", false, 10 }, { 30, "{20,10}", false, 10 }, { 20, nullptr, false, 10 }, { 20, "{10,10}", true, 10 } };
    for (const auto& [picture, size, isListUsed, drawnWith] : cases) {
        SCOPED_TRACE(picture);
        SCOPED_TRACE(size ? size : "no list");
        // Leftovers from the case before would otherwise count as downloads.
        std::filesystem::remove_all(folder.path + "downloads");
        if (picture)
            savePicture("downloads/assets/", picture);
        if (size)
            writeSheet(list, "{{0,0},{2,2}}", "fleet.png", size);
        reload();
        // The downloaded frame is 2 wide and the packaged one 1, so the width tells which list was
        // used.
        EXPECT_EQ(cache.get("frigate.png")->getSize().width, isListUsed ? 2 : 1);
        EXPECT_EQ(cache.get("frigate.png")->getTexture()->getWidth(), drawnWith);
    }
    writeSheet(list, "{{0,0},{2,2}}", "regatta.png"); // a picture that hasn't arrived
    reload();
    EXPECT_EQ(cache.get("frigate.png")->getSize().width, 1);
}

TEST_F(DownloadedSheetTest, WhatItLacksIsCutOutOfThePackagedPicture)
{
    savePicture("downloads/assets/", 20);
    // The first list breaks off, and the second can be read but has no frames. The downloaded
    // picture doesn't fit the packaged list, so its own picture 10 wide must come back.
    for (const char* damaged : { "<plist><dict>", "<plist><dict/></plist>" }) {
        downloads.write("public/fleet.plist", damaged);
        reload();
        EXPECT_EQ(cache.get("frigate.png")->getTexture()->getWidth(), 10);
    }
    writeSheet("downloads/assets/public/fleet.plist", "{{1,1},{0,0}}", "fleet.png", "{20,10}"); // this frame is empty
    reload();
    EXPECT_EQ(cache.get("frigate.png")->getTexture()->getWidth(), 10);
    // This list fits the downloaded picture but has no frigate. The two frames then come from
    // different lists, each with the picture that belongs to it.
    writeSheet("downloads/assets/public/fleet.plist", "{{0,0},{2,2}}", "fleet.png", "{20,10}", "sloop.png");
    reload();
    EXPECT_EQ(cache.get("frigate.png")->getTexture()->getWidth(), 10);
    EXPECT_EQ(cache.get("sloop.png")->getTexture()->getWidth(), 20);

    writeSheet("downloads/assets/public/boats.plist", "{{0,0},{3,3}}", "fleet.png"); // the frigate has moved there
    cache.addSheet("boats.plist");
    // Reloading must not let the packaged frigate of fleet.plist win over the one in boats.plist,
    // and removing fleet.plist must not take it away either.
    cache.reloadSheets();
    EXPECT_EQ(cache.get("frigate.png")->getSize().width, 3);
    cache.removeSheet("fleet.plist");
    EXPECT_EQ(cache.get("frigate.png")->getSize().width, 3);
}

TEST_F(DownloadedSheetTest, ADamagedPictureGivesWayToThePackagedOne)
{
    writeSheet("packaged/public/fleet.plist", "{{0,0},{1,1}}", "fleet.png"); // is drawn with pictures of any size
    savePicture("downloads/assets/", 20);
    reload();
    EXPECT_EQ(cache.get("frigate.png")->getTexture()->getWidth(), 20);
    const std::string whole = Files::instance().read("fleet.png").value_or("");
    // The second one lacks only its last 20 bytes. Even a nearly whole picture gives way to an
    // undamaged packaged one.
    for (const std::string& damaged : { std::string("damaged"), whole.substr(0, whole.size() - 20) }) {
        downloads.write("public/fleet.png", damaged);
        reload();
        EXPECT_EQ(cache.get("frigate.png")->getTexture()->getWidth(), 10);
    }
}

TEST_F(SpriteFrameCacheTest, ADamagedSheetCostsOneLogLineWithItsName)
{
    // Checks that one line names the file, and returns the number of all lines so that the caller
    // can rule out further ones.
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
    // The place is a point and no rectangle, so the sheet has no usable frame.
    writeSheet("ships.plist", "{3,4}");
    EXPECT_EQ(linesFor(), 1u);
    EXPECT_FALSE(cache.find("frigate.png"));
}
