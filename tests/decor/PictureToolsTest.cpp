#include "decor/MaskSprite.h"
#include "decor/TextureKit.h"
#include "engine/draw/ColorLayer.h"
#include "stage/GameStage.h"
#include "stage/TemporaryFolder.h"

using namespace engine;

namespace {

class PictureToolsTest : public GameStage {
protected:
    // The colour in the middle of the screen if this picture fills it, in front of green.
    Color4 shown(const Ref<Sprite>& sprite)
    {
        scene->removeAllChildren();
        scene->addChild(ColorLayer::create({ 0, 255, 0, 255 }));
        sprite->setPosition(320, 480);
        sprite->setScale(640 / sprite->getContentSize().width);
        scene->addChild(sprite);
        return colorAt({ 320, 480 });
    }
};

} // namespace

TEST_F(PictureToolsTest, GreyCopiesWeighTheColours)
{
    TemporaryFolder folder;
    struct Case {
        std::uint8_t red, green, blue, grey;
    };
    for (auto [red, green, blue, grey] :
        { Case { 255, 0, 0, 25 }, { 0, 255, 0, 153 }, { 0, 0, 255, 76 }, { 255, 255, 255, 255 }, { 128, 128, 128, 127 } }) {
        std::string file = folder.path + "color.png";
        ASSERT_TRUE(Image::filled(4, 4, red, green, blue, 255).save(file));
        EXPECT_EQ(shown(Sprite::createWithTexture(TextureKit::createGrayTexture(file))), (Color4 { grey, grey, grey, 255 }));
    }
    EXPECT_FALSE(TextureKit::createGrayTexture(folder.path + "absent.png"));
}

TEST_F(PictureToolsTest, AMaskCutsAPictureToItsShape)
{
    addFrame("test red", Image::filled(40, 20, 255, 0, 0, 255));
    addFrame("test shape", Image::filled(8, 8, 0, 255, 0, 255));
    addFrame("test nothing", Image::filled(8, 8, 0, 0, 0, 0));
    auto cut = MaskSprite::createMaskedSprite("test red", "test shape");
    EXPECT_EQ(cut->getContentSize(), Size(40, 20));
    EXPECT_EQ(shown(cut), (Color4 { 255, 0, 0, 255 }));
    EXPECT_EQ(shown(MaskSprite::createMaskedSprite("test red", "test nothing")), (Color4 { 0, 255, 0, 255 }));
    EXPECT_FALSE(MaskSprite::createMaskedSprite("test red", "no such frame"));
}
