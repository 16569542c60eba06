/*
 * Puts a small four-colour map into the shared texture cache, builds a label on it and reads one
 * pixel of each drawn cell back. The label looks the map up by name, so the cache must hold it
 * before the label is created.
 */
#include "engine/text/CharMapLabel.h"

#include "engine/draw/TextureCache.h"
#include "stage/LogCapture.h"
#include "stage/Stage.h"

using namespace engine;

using CharMapLabelTest = Stage;

TEST_F(CharMapLabelTest, ShowsACellForEachCharacter)
{
    // The map has two rows of two cells: red and green, blue and white.
    Image map { 20, 20, {} };
    const Color3 colors[] = { { 255, 0, 0 }, { 0, 255, 0 }, { 0, 0, 255 }, { 255, 255, 255 } };
    for (int i = 0; i < 400; ++i) {
        // A row of cells is 10 * 20 = 200 pixels: pixel 215 gives 1 * 2 + 1 = 3, the white cell.
        Color3 color = colors[i / 200 * 2 + i % 20 / 10];
        map.pixels.insert(map.pixels.end(), { color.red, color.green, color.blue, 255 });
    }
    TextureCache::instance().set("map.png", make<Texture>(map));

    auto label = createNode<CharMapLabel>("02x31", "map.png", 10, 10, '0');
    ASSERT_TRUE(label);
    EXPECT_EQ(label->getContentSize(), (Size { 50, 10 }));
    label->setAnchorPoint(0, 0);
    label->setPosition(100, 100);
    scene->addChild(label);
    // The x lies 72 past '0', beyond the four cells, so it shows nothing but still takes its ten
    // units.
    const Color3 expected[] = { colors[0], colors[2], { 0, 0, 0 }, colors[3], colors[1] };
    for (int i = 0; i < 5; ++i) {
        Color4 color = colorAt({ 105.f + 10 * i, 105 });
        EXPECT_EQ((Color3 { color.red, color.green, color.blue }), expected[i]) << i;
    }

    LogCapture log;
    EXPECT_FALSE(createNode<CharMapLabel>("0", "map.png", 0, 10, '0'));
    EXPECT_EQ(log.count("cells"), 1);
    TextureCache::instance().remove("map.png");
}
