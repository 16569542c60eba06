/*
 * Tests how AnimatePacker loads animations from an XML file, hands them out by name and forgets
 * them again. The fixture registers two sprite frames and writes the file; the tests load it, run
 * an animation on a sprite in the scene and tell from the sprite's width which frame is showing.
 * The packer is a singleton that outlives each test, so whatever a test loads has to be freed
 * before the next one.
 */
#include "animatePacker/AnimatePacker.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteFrameCache.h"
#include "stage/Downloads.h"
#include "stage/LogCapture.h"
#include "stage/Stage.h"
#include "stage/TemporaryFolder.h"

#include <fstream>

using namespace engine;

namespace {

class AnimatePackerTest : public Stage {
protected:
    AnimatePackerTest()
    {
        // The width identifies a frame: 10 for frame10.png, 20 for frame20.png.
        for (int width : { 10, 20 })
            addFrame("frame" + std::to_string(width) + ".png", Image::filled(width, 5, 255, 255, 255, 255));
        // The stream is a temporary, so the file is complete and closed when this statement ends.
        // It holds a name outside any animation, a frame that isn't registered and a delay that
        // isn't a number.
        std::ofstream(path) << R"(<animations>
            <name>before any animation</name>
            <animation><name>wave</name><delay>0.1</delay><flipX>TRUE</flipX><flipY>true</flipY>
              <spriteFrame>frame10.png</spriteFrame><spriteFrame>lost.png</spriteFrame><spriteFrame>frame20.png</spriteFrame></animation>
            <animation><name>still</name><delay>soon</delay><spriteFrame>frame20.png</spriteFrame></animation>
            </animations>)";
    }
    ~AnimatePackerTest() override
    {
        // Also runs after tests that have already freed this path or never loaded it.
        packer.freeAnimations(path);
        SpriteFrameCache::instance().clear();
    }

    AnimatePacker& packer = *Singleton<AnimatePacker>::getInstance();
    // Must be declared before path, which is built from it during initialisation.
    const TemporaryFolder folder;
    const std::string path = folder.path + "wave.xml";
};

} // namespace

TEST_F(AnimatePackerTest, PlaysWhatAFileNamesUntilItIsFreed)
{
    EXPECT_FALSE(packer.getAnimate("wave"));
    packer.loadAnimations(path);
    packer.loadAnimations(path);
    auto sprite = Sprite::create();
    scene->addChild(sprite);
    sprite->runAction(packer.getSequence("wave"));
    pass(0.05f);
    EXPECT_FALSE(sprite->isFlippedX()); // the file says flipX "TRUE"; only "true" in lower case counts
    EXPECT_TRUE(sprite->isFlippedY());
    EXPECT_EQ(sprite->getContentSize().width, 10);
    // Now 0.15 s have passed. If lost.png took its 0.1 s, frame20 would not show before 0.2 s.
    pass(0.1f);
    EXPECT_EQ(sprite->getContentSize().width, 20); // a frame that is missing in the sheet takes no time
    EXPECT_TRUE(packer.getAnimate("still"));

    packer.freeAnimations(path);
    EXPECT_TRUE(packer.getAnimate("wave")); // its file was loaded twice, and freed only once so far
    packer.freeAnimations(path);
    EXPECT_FALSE(packer.getAnimate("wave"));
    EXPECT_FALSE(packer.getSequence("still"));
}

TEST_F(AnimatePackerTest, ADamagedFileCostsOneLogLine)
{
    std::ofstream(path) << "<animations><animation>";
    LogCapture log;
    packer.loadAnimations(path);
    EXPECT_EQ(log.count("can't be read"), 1);
    EXPECT_FALSE(packer.getAnimate("wave"));
}

TEST_F(AnimatePackerTest, ADownloadedFileReplacesTheAnimationsThatItHas)
{
    Files::instance().setAssetFolder(folder.path);
    const Downloads downloads(folder.path + "downloads/");
    // The first download is cut short, so "wave" still begins with the frame of width 10 from the
    // asset folder. The second one replaces "wave" but has no "still", which must remain available
    // both times.
    const struct {
        const char* text;
        int width;
    } updates[] = { { "<animations><animation>", 10 },
        { "<animations><animation><name>wave</name><delay>1</delay><spriteFrame>frame20.png</spriteFrame></animation></animations>", 20 } };
    for (const auto& [text, width] : updates) {
        downloads.write("wave.xml", text);
        packer.loadAnimations("wave.xml");
        ASSERT_TRUE(packer.getAnimate("still")) << text;
        auto sprite = Sprite::create();
        scene->addChild(sprite);
        sprite->runAction(packer.getAnimate("wave"));
        pass(0.05f);
        EXPECT_EQ(sprite->getContentSize().width, width);
        packer.freeAnimations("wave.xml");
    }
    // Files is a single instance, so the folder would otherwise stay set for later tests.
    Files::instance().setAssetFolder("");
}
