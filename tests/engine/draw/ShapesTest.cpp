/*
 * Draws nodes into the stage and reads single pixels back to see what covers what. The fixture
 * supplies simple material, a framed picture and plain squares, so that an expected colour follows
 * from a few coordinates. Positions count from the lower left corner, while the rows of an Image
 * count from the top. Animated nodes need pass() between runAction() and the check.
 */
#include "engine/action/Actions.h"
#include "engine/draw/ClipNode.h"
#include "engine/draw/ColorLayer.h"
#include "engine/draw/NineSlice.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/draw/PolygonNode.h"
#include "engine/draw/ProgressBar.h"
#include "engine/draw/RenderTexture.h"
#include "engine/draw/SpriteFrameCache.h"
#include "engine/draw/TextureCache.h"
#include "engine/draw/TileFade.h"
#include "engine/file/Files.h"
#include "stage/LogCapture.h"
#include "stage/Patience.h"
#include "stage/Stage.h"
#include "stage/TemporaryFolder.h"

#include <thread>

using namespace engine;

namespace {

constexpr Color4 red { 255, 0, 0, 255 };
constexpr Color4 green { 0, 255, 0, 255 };
constexpr Color4 blue { 0, 0, 255, 255 };
// Also what colorAt() yields where nothing has been drawn.
constexpr Color4 black { 0, 0, 0, 255 };

class ShapesTest : public Stage {
protected:
    // A picture with red edges ten pixels wide and a green middle.
    static Ref<SpriteFrame> framed()
    {
        Image image = Image::filled(30, 30, 255, 0, 0, 255);
        for (int y = 10; y < 20; ++y)
            for (int x = 10; x < 20; ++x) {
                // A pixel takes four bytes. Red goes to 0 and green to 255, while blue and alpha
                // keep the values from filled().
                image.pixels[(y * 30 + x) * 4] = 0;
                image.pixels[(y * 30 + x) * 4 + 1] = 255;
            }
        return make<SpriteFrame>(make<Texture>(image), Rect { {}, { 30, 30 } });
    }
    static Ref<ColorLayer> square(Color4 color, float x, float y, float size)
    {
        auto layer = ColorLayer::create(color, size, size);
        layer->setPosition(x, y);
        return layer;
    }
};

} // namespace

TEST_F(ShapesTest, ANineSliceKeepsItsCorners)
{
    auto slice = NineSlice::createWithSpriteFrame(framed());
    slice->setAnchorPoint(0, 0);
    slice->setContentSize(300, 100);
    scene->addChild(slice);
    EXPECT_EQ(colorAt({ 5, 50 }), red);
    EXPECT_EQ(colorAt({ 150, 50 }), green);
    // Plain stretching would fail here: x = 200 of 300 would show column 20 of the 30, which is in
    // the red edge.
    EXPECT_EQ(colorAt({ 200, 60 }), green);
    EXPECT_EQ(colorAt({ 295, 95 }), red);
    // Smaller than two corners of 10 together. The slice must shrink them rather than draw past
    // its own size, which the pixel at (12, 12) would show.
    slice->setContentSize(10, 10);
    EXPECT_EQ(colorAt({ 8, 8 }), red);
    EXPECT_EQ(colorAt({ 12, 12 }), black);
}

TEST_F(ShapesTest, ProgressBarsShowTheirShare)
{
    auto bar = ProgressBar::create(Sprite::createWithTexture(make<Texture>(Image::filled(100, 100, 255, 0, 0, 255))));
    bar->setAnchorPoint(0, 0);
    // With the midpoint at the left and a change rate in x only, the bar shrinks towards the left
    // edge and keeps its full height. At 30 percent of 100 it ends at x = 30, between the two
    // pixels checked.
    bar->setMidpoint({ 0, 0 });
    bar->setBarChangeRate({ 1, 0 });
    scene->addChild(bar);
    bar->runAction(progressFromTo(0.1f, 100, 30));
    pass(0.2f);
    EXPECT_EQ(colorAt({ 28, 90 }), red);
    EXPECT_EQ(colorAt({ 32, 10 }), black);
}

TEST_F(ShapesTest, AProgressBarIsAsLongAsItsStretchedSprite)
{
    auto picture = Sprite::createWithSpriteFrame(framed());
    picture->setScaleX(10);
    auto bar = ProgressBar::create(picture);
    bar->setAnchorPoint(0, 0);
    bar->setMidpoint({ 0, 0 });
    bar->setBarChangeRate({ 1, 0 });
    bar->setPercentage(50);
    scene->addChild(bar);
    // The bar takes the scaled width, 30 * 10 = 300, so 50 percent ends at x = 150. The red edge
    // is stretched along with it and reaches to x = 100.
    EXPECT_EQ(bar->getContentSize(), (Size { 300, 30 }));
    EXPECT_EQ(colorAt({ 90, 15 }), red);
    EXPECT_EQ(colorAt({ 145, 15 }), green);
    EXPECT_EQ(colorAt({ 155, 15 }), black);
}

TEST_F(ShapesTest, ClipsNestAndInvert)
{
    // The outer clip lets through 0 to 200 in both directions, the inner one x from 100 to 500 and
    // y from 0 to 400. Red therefore shows only where both overlap, and blue, which hangs on the
    // outer clip alone, covers everything there from y = 150 up.
    auto outer = ClipNode::create(PolygonNode::create({ { 0, 0 }, { 200, 0 }, { 200, 200 }, { 0, 200 } }));
    auto inner = ClipNode::create(square(green, 100, 0, 400));
    inner->addChild(square(red, 0, 0, 600));
    outer->addChild(inner);
    outer->addChild(square(blue, 0, 150, 600));
    scene->addChild(outer);
    EXPECT_EQ(colorAt({ 50, 50 }), black);
    EXPECT_EQ(colorAt({ 150, 50 }), red);
    EXPECT_EQ(colorAt({ 250, 50 }), black);
    EXPECT_EQ(colorAt({ 50, 180 }), blue);
    EXPECT_EQ(colorAt({ 250, 180 }), black);
    // Inverting swaps the inside and outside of the inner shape only. The pixel at x = 250 stays
    // black because the outer clip still cuts it off.
    inner->setInverted(true);
    EXPECT_EQ(colorAt({ 50, 50 }), red);
    EXPECT_EQ(colorAt({ 150, 50 }), black);
    EXPECT_EQ(colorAt({ 250, 50 }), black);

    outer->removeFromParent();
    Image half = Image::filled(100, 100, 255, 255, 255, 255);
    std::fill(half.pixels.begin(), half.pixels.begin() + 100 * 50 * 4, 0); // makes the upper half transparent
    auto shape = Sprite::createWithTexture(make<Texture>(half));
    shape->setAnchorPoint(0, 0);
    auto clip = ClipNode::create(shape);
    // Pixels of the shape with less alpha than this don't count as part of it, so the transparent
    // upper half lets nothing through.
    clip->setAlphaThreshold(0.5f);
    clip->addChild(square(red, 0, 0, 600));
    scene->addChild(clip);
    EXPECT_EQ(colorAt({ 50, 20 }), red);
    EXPECT_EQ(colorAt({ 50, 80 }), black);
}

TEST_F(ShapesTest, PaintsIntoAPictureTheRightWayUp)
{
    auto canvas = RenderTexture::create(100, 60);
    canvas->paint(square(red, 0, 0, 20));
    Image image = canvas->readPixels();
    EXPECT_EQ(image.pixels[(59 * 100 + 5) * 4], 255); // the image's last row is the bottom one
    // The alpha value of a pixel in the top row, which the square doesn't reach.
    EXPECT_EQ(image.pixels[5 * 4 + 3], 0);
    auto sprite = canvas->createSprite();
    sprite->setAnchorPoint(0, 0);
    scene->addChild(sprite);
    EXPECT_EQ(colorAt({ 5, 5 }), red);
    EXPECT_EQ(colorAt({ 5, 45 }), black);
}

TEST_F(ShapesTest, PaintsPicturesAsSharpAsTheScreen)
{
    // The canvas is created while the screen is twice as fine as at the time of painting. It must
    // keep the density from its creation: 200 by 120 pixels for a size of 100 by 60.
    director.setFrameSize({ 1280, 1920 });
    auto canvas = RenderTexture::create(100, 60);
    director.setFrameSize({ 640, 960 });
    // At two pixels per unit, this square starts at pixel 10 * 2 = 20 and is 0.5 * 2 = 1 pixel
    // wide. Painted at the later density, it would miss that pixel.
    canvas->paint(square(red, 10, 0, 0.5f));
    EXPECT_EQ(canvas->createSprite()->getContentSize(), (Size { 100, 60 }));
    Image image = canvas->readPixels();
    auto redAt = [&image](int x) { return image.pixels[(119 * 200 + x) * 4]; };
    EXPECT_EQ(image.width, 200);
    EXPECT_EQ(redAt(20), 255);
    EXPECT_EQ(redAt(21), 0);
}

TEST_F(ShapesTest, APictureIsPaintedWholeWithinAClip)
{
    auto clip = ClipNode::create(square(green, 0, 0, 100));
    auto layer = square(red, 50, 0, 600);
    clip->addChild(layer);
    scene->addChild(clip);
    layer->runAction(fadeOutTiles(10, 10, 10)); // this action paints the layer into a picture
    // Only a hundredth of the ten seconds, so the tile at x = 75 is still there. The clip must cut
    // the finished picture at x = 100, but not the painting of it.
    pass(0.1f);
    EXPECT_EQ(colorAt({ 25, 50 }), black);
    EXPECT_EQ(colorAt({ 75, 50 }), red);
    EXPECT_EQ(colorAt({ 125, 50 }), black);
}

TEST_F(ShapesTest, APictureWithoutBlendingShowsWhatItWasClearedWith)
{
    auto canvas = RenderTexture::create(100, 100);
    canvas->clear({ 0, 0, 255, 0 });
    auto sprite = canvas->createSprite();
    sprite->setAnchorPoint(0, 0);
    scene->addChild(square(red, 0, 0, 600));
    scene->addChild(sprite);
    // Takes the sprite's colour times one and what lies below times zero. The blue replaces the
    // red although its alpha is 0.
    sprite->setBlendFunction({ 1, 0 });
    // Alpha is left out of the comparison, as only the visible colour matters.
    Color4 shown = colorAt({ 50, 50 });
    EXPECT_EQ((Color3 { shown.red, shown.green, shown.blue }), (Color3 { 0, 0, 255 }));
}

TEST_F(ShapesTest, ANodeFadesInTilesUntilTheGridStops)
{
    auto layer = square(red, 0, 0, 600);
    scene->addChild(layer);
    layer->runAction(fadeOutDownTiles(0.5f, 20, 12));
    // Halfway through, the upper tiles have gone and the lower ones remain.
    pass(0.25f);
    EXPECT_EQ(colorAt({ 300, 40 }), red);
    EXPECT_EQ(colorAt({ 300, 580 }), black);
    // The action has ended by now, but the layer stays hidden: its grid remains until stopGrid()
    // takes it away.
    pass(0.5f);
    EXPECT_EQ(colorAt({ 300, 40 }), black);
    layer->runAction(sequence(fadeOutDownTiles(0.1f, 20, 12)->reverse(), stopGrid()));
    pass(0.3f);
    EXPECT_EQ(colorAt({ 300, 580 }), red);
}

TEST_F(ShapesTest, ParticlesComeAndGo)
{
    ParticleSettings settings;
    settings.count = 20;
    settings.duration = 0.5f;
    settings.life = { 0.4f, 0 };
    auto sparks = ParticleSystem::create(settings, Texture::white());
    sparks->setAutoRemoveOnFinish(true);
    scene->addChild(sparks);
    // Longer than one life of 0.4 seconds, so the first particles have already been replaced, and
    // still within the 0.5 seconds in which new ones come.
    pass(0.45f);
    EXPECT_NEAR(static_cast<double>(sparks->getParticleCount()), 20, 2);
    sparks->setPosition(9, 9);
    // New particles stop at 0.5 seconds and the last one is gone 0.4 seconds later, so the system
    // has removed itself well before 1.45.
    pass(1);
    EXPECT_EQ(sparks->getParent(), nullptr);
}

TEST_F(ShapesTest, SheetsAndPicturesComeFromFiles)
{
    TemporaryFolder folder;
    ASSERT_TRUE(Image::filled(8, 4, 255, 0, 0, 255).save(folder.path + "sheet.pvr.ccz"));
    // The frame a.png has a proper rectangle, and b.png has a word in its place. The bad frame
    // costs one log line and must not take the good one with it.
    Files::write(folder.path + "sheet.plist", R"(<plist><dict><key>frames</key><dict>
        <key>a.png</key><dict><key>frame</key><string>{{1,1},{2,3}}</string></dict>
        <key>b.png</key><dict><key>frame</key><string>soon</string></dict></dict>
        <key>metadata</key><dict><key>realTextureFileName</key><string>sheet.pvr.ccz</string></dict></dict></plist>)");
    SpriteFrameCache& frames = SpriteFrameCache::instance();
    LogCapture log;
    frames.addSheet(folder.path + "sheet.plist");
    EXPECT_EQ(log.count("b.png"), 1);
    EXPECT_EQ(Sprite::createWithSpriteFrameName("a.png")->getContentSize(), (Size { 2, 3 }));
    // An unknown name yields an empty sprite instead of null, so callers can go on using it.
    EXPECT_EQ(Sprite::createWithSpriteFrameName("missing.png")->getContentSize(), Size {});
    EXPECT_EQ(log.count("missing.png"), 1);
    frames.removeSheet(folder.path + "sheet.plist");
    EXPECT_FALSE(frames.find("a.png"));

    struct Waiter : Object {
        void loaded(Texture* texture)
        {
            ++answers;
            // A picture that can't be loaded is answered with null and adds nothing, so the sum at
            // the end is 8 + 0.
            width += texture ? texture->getWidth() : 0;
        }
        int answers = 0;
        int width = 0;
    };
    auto waiter = make<Waiter>();
    Files::write(folder.path + "damaged.png", "no picture");
    // The sheet's texture would otherwise still be cached, and nothing would be loaded in the
    // background.
    TextureCache::instance().clear();
    TextureCache::instance().addInBackground(folder.path + "sheet.pvr.ccz", { waiter.get(), &Waiter::loaded });
    TextureCache::instance().addInBackground(folder.path + "damaged.png", { waiter.get(), &Waiter::loaded });
    // The sleep gives the loading time and pass() lets the engine run meanwhile. Patience bounds
    // the wait if an answer never comes.
    for (Patience patience; waiter->answers < 2 && patience.lasts();) {
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
        pass(0.02f);
    }
    EXPECT_EQ(waiter->answers, 2);
    EXPECT_EQ(waiter->width, 8);
    EXPECT_EQ(log.count("damaged.png"), 1);
}
