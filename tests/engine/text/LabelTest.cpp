/*
 * Measures labels, paints text layouts without a scene and reads drawn pixels back, to check
 * sizes, alignment, fonts, odd input and the sharing of textures. Bounds of drawn text come from a
 * helper that clears the scene and puts the label's lower left corner at a fixed point, so the
 * numbers in the tests count from there. The asset folder and the frame size outlive a test, so
 * the tests that change them set them again at their end.
 */
#include "engine/text/Label.h"
#include "engine/draw/Renderer.h"
#include "engine/text/TextLayout.h"
#include "stage/LogCapture.h"
#include "stage/Picture.h"
#include "stage/Stage.h"
#include "stage/TemporaryFolder.h"

using namespace engine;

namespace {

class LabelTest : public Stage {
protected:
    static Ref<Label> label(const std::string& text, Size dimensions = {}) { return Label::create(text, "Helvetica", 24, dimensions); }
    static Size sizeOf(const std::string& text, Size dimensions = {}) { return label(text, dimensions)->getContentSize(); }

    // The rectangle around the label's visible pixels, in world space.
    Rect inked(const Ref<Label>& label)
    {
        // Every bright pixel of the picture counts, so nothing else may be on the scene.
        scene->removeAllChildren();
        label->setAnchorPoint(0, 0);
        label->setPosition(100, 100);
        scene->addChild(label);
        Image image = currentPicture();
        // Starts far out so that the first bright pixel pulls it in; from then on the minimum and
        // maximum only widen the rectangle.
        Point low { 9999, 9999 };
        Point high;
        for (int y = 0; y < image.height; ++y)
            for (int x = 0; x < image.width; ++x)
                if (image.pixels[(static_cast<std::size_t>(y) * image.width + x) * 4] > 60) {
                    // The rows of the picture run downwards and world y runs upwards: in a picture
                    // 960 high, row 0 is y 959.
                    Point place { static_cast<float>(x), static_cast<float>(image.height - 1 - y) };
                    low = { std::min(low.x, place.x), std::min(low.y, place.y) };
                    // A pixel covers a whole unit, so its far edge lies one further; a single
                    // pixel at x 100 gives a width of 1, not 0.
                    high = { std::max(high.x, place.x + 1), std::max(high.y, place.y + 1) };
                }
        return { low, { high.x - low.x, high.y - low.y } };
    }
};

TEST_F(LabelTest, IsAsLargeAsItsTextOrItsDimensions)
{
    Size line = sizeOf("harbour");
    EXPECT_GT(line.width, 60);
    EXPECT_EQ(sizeOf("").height, line.height);
    EXPECT_EQ(sizeOf("中文").height, line.height); // letters from another font don't make the line higher
    EXPECT_EQ(sizeOf("harbour\nharbour"), (Size { line.width, 2 * line.height }));
    // A height of 0 leaves the height to the text. Two words don't fit into the width of one plus
    // 5, so they wrap to two lines.
    EXPECT_EQ(sizeOf("harbour harbour", { line.width + 5, 0 }), (Size { line.width + 5, 2 * line.height }));
    // With both dimensions given the size is fixed, even though one word alone is wider than 50.
    EXPECT_EQ(sizeOf("harbour harbour", { 50, 20 }), (Size { 50, 20 }));
}

TEST_F(LabelTest, NoLetterIsCutOffWhateverTheFont)
{
    // Sums the alpha of all pixels, which tells how much of the letters was painted wherever they
    // stand in the picture.
    auto ink = [](const std::string& text, const char* font) {
        Image picture = TextLayout(text, { font, 40 }).paint(1, 1);
        int sum = 0;
        for (std::size_t i = 3; i < picture.pixels.size(); i += 4)
            sum += picture.pixels[i];
        return sum;
    };
    // The empty lines above and below give accents and tails room to spare. If the bare text were
    // cut at its edge, its sum would be smaller than that of the padded one.
    for (const char* font : { "Helvetica", "Helvetica-Bold", "Liberation Sans", "DejaVu Sans", "Noto Mono", "Z003", "WenQuanYi Micro Hei" })
        for (const char* letters : { "ẤÅ", "舰", "🚢", "gj" })
            EXPECT_EQ(ink(letters, font), ink("\n" + std::string(letters) + "\n", font)) << font << " " << letters;
}

TEST_F(LabelTest, ANameTurnsNoSentenceRound)
{
    constexpr int width = 600;
    enum Side { Left, Right };
    // All four ask for left alignment. A foreign name at the start leaves a mostly English
    // sentence on the left, a text wholly in Hebrew goes to the right, and one without letters
    // stays left.
    const std::pair<const char*, Side> texts[] { { "דנה was sent ashore by יוסי", Left }, { "دانا: 3 ships, by يوسف", Left },
        { "דנה ויוסי", Right }, { "12 > 3", Left } };
    for (const auto& [text, side] : texts) {
        const Image picture = TextLayout(text, { "Helvetica", 20, { width, 0 }, HorizontalAlignment::Left }).paint(1, 1);
        auto hasInk = [&picture](int x) {
            for (int y = 0; y < picture.height; ++y)
                if (picture.pixels[(static_cast<std::size_t>(y) * width + x) * 4 + 3] > 60)
                    return true;
            return false;
        };
        int left = 0, right = width;
        while (left < width && !hasInk(left))
            ++left;
        while (right > 0 && !hasInk(right - 1))
            --right;
        // Both edges are checked, so a text that reached across the whole width would fail as
        // well.
        EXPECT_EQ(left < 10, side == Left) << text;
        EXPECT_EQ(right > width - 10, side == Right) << text;
    }
}

TEST_F(LabelTest, AnAbsurdSizeSpoilsNoOtherText)
{
    // The result is ignored. What counts is that the huge letter has been through drawing before
    // the ordinary word is measured.
    inked(Label::create("I", "Helvetica", 100000));
    EXPECT_GT(inked(label("harbour")).size.width, 60);
}

TEST_F(LabelTest, Aligns)
{
    auto box = Label::create("I", "Helvetica", 30, { 300, 200 }, HorizontalAlignment::Right, VerticalAlignment::Bottom);
    Rect ink = inked(box);
    // The box covers x 100 to 400 and y 100 to 300, so ink at the lower right begins beyond 380
    // and ends below 140. After the change to the upper left it must end before 120 and reach
    // above 260.
    EXPECT_GT(ink.left(), 380);
    EXPECT_LT(ink.top(), 140);
    box->setHorizontalAlignment(HorizontalAlignment::Left);
    box->setVerticalAlignment(VerticalAlignment::Top);
    ink = inked(box);
    EXPECT_LT(ink.right(), 120);
    EXPECT_GT(ink.bottom(), 260);
}

TEST_F(LabelTest, ShowsWhenItIsFirstDrawnScaled)
{
    auto text = label("harbour");
    // The scale is set before the label has ever been drawn. The word is over 60 wide unscaled, so
    // doubled it must pass 100.
    text->setScale(2);
    EXPECT_GT(inked(text).size.width, 100);
}

TEST_F(LabelTest, FindsItsFont)
{
    TemporaryFolder folder;
    Files::instance().setAssetFolder(folder.path);
    // The copy gets a name unlike the font's own, so the first comparison shows that the file
    // itself was found in the asset folder.
    std::filesystem::copy("/usr/share/fonts/truetype/dejavu/DejaVuSansMono-Bold.ttf", folder.path + "deck.ttf");
    auto width = [](const char* font) { return Label::create("illi", font, 24)->getContentSize().width; };
    EXPECT_EQ(width("deck.ttf"), width("DejaVu Sans Mono-Bold"));
    // Each letter of a monospaced font is equally wide, so the thin letters of "illi" take far
    // more room than in a proportional one.
    EXPECT_GT(width("deck.ttf"), width("Helvetica-Bold") * 1.5f);
    EXPECT_GT(width("Helvetica-Bold"), width("Helvetica"));
    LogCapture log;
    // A missing file and an unknown name both fall back to Helvetica, and the file is reported in
    // the log.
    EXPECT_EQ(width("lost.ttf"), width("Helvetica"));
    EXPECT_EQ(width("No Such Font"), width("Helvetica"));
    EXPECT_EQ(log.count("lost.ttf"), 1);
    Files::instance().setAssetFolder("");
}

TEST_F(LabelTest, MovesWithItsTextAboutTheAnchor)
{
    auto text = label("a");
    text->setPosition(100, 100);
    float former = text->getBoundingBox().left();
    // The anchor is in the middle, so the longer text grows to both sides: the left edge moves by
    // more than 20 while the centre stays at 100.
    text->setString("a long text");
    EXPECT_LT(text->getBoundingBox().left(), former - 20);
    EXPECT_NEAR(text->getBoundingBox().centre().x, 100, 1);
}

TEST_F(LabelTest, TakesAnyBytes)
{
    // Each byte that isn't valid UTF-8 becomes one replacement character, also the \xe4, which
    // begins a sequence that never goes on.
    EXPECT_EQ(sizeOf("a\xff\xe4"), sizeOf("a\uFFFD\uFFFD"));
    // The length is given because the string would otherwise end at the zero byte.
    EXPECT_EQ(sizeOf(std::string("a\0b", 3)), sizeOf("a\uFFFDb"));
    EXPECT_NE(label(std::string(20000, 'x'))->getTexture(), nullptr);
}

TEST_F(LabelTest, SharesAWhiteTextureThatColoursOnlyTint)
{
    // Full blocks leave no gaps, so the pixel in the middle is certain to be ink.
    auto text = label("███");
    Ref<Texture> texture = text->getTexture();
    text->setColor({ 255, 0, 0 });
    EXPECT_EQ(text->getTexture(), texture);
    text->setPosition(100, 100);
    // Drawing the label's own texture in blue shows that the red was never painted into it: each
    // node tints the same white pixels.
    auto other = Sprite::createWithTexture(texture);
    other->setColor({ 0, 0, 255 });
    other->setPosition(300, 100);
    scene->addChild(text);
    scene->addChild(other);
    EXPECT_EQ(other->getContentSize(), text->getContentSize());
    EXPECT_EQ(colorAt({ 100, 100 }), (Color4 { 255, 0, 0, 255 }));
    EXPECT_EQ(colorAt({ 300, 100 }), (Color4 { 0, 0, 255, 255 }));
}

TEST_F(LabelTest, TextsShareAPageAndLeaveRoomForOthersOnIt)
{
    auto draw = [this](const std::string& text, Color3 color) {
        auto drawn = label(text);
        drawn->setColor(color);
        drawn->setPosition(100, 100);
        scene->addChild(drawn);
        return drawn;
    };
    // Twenty different texts can only be drawn in one call if they all lie on the same texture.
    for (int i = 0; i < 20; ++i)
        draw(std::to_string(i), {});
    director.draw();
    EXPECT_EQ(director.getRenderer().getDrawCalls(), 1u);
    for (int i = 0; i < 300; ++i) { // more texts than a page can hold at once
        scene->removeAllChildren();
        // The length runs from 20 to 26 letters, so the room that the last round gave back doesn't
        // always fit exactly. If texts overlapped on the page, the red block would show wrong
        // pixels.
        draw(std::string(20 + i % 7, 'x'), {});
        draw("█", { 255, 0, 0 });
        director.draw();
    }
    EXPECT_EQ(director.getRenderer().getDrawCalls(), 1u);
    EXPECT_EQ(colorAt({ 100, 100 }), (Color4 { 255, 0, 0, 255 }));
}

TEST_F(LabelTest, HasThePixelsOfALargerFrame)
{
    Size size = sizeOf("harbour");
    director.setFrameSize({ 1280, 1920 });
    auto text = label("harbour");
    EXPECT_EQ(text->getContentSize(), size);
    // The frame is twice as wide as the usual 640, so the texture has two pixels for each unit
    // while the sizes in units stay the same.
    EXPECT_EQ(text->getTexture()->getWidth(), 2 * size.width);
    EXPECT_EQ(text->getTexture()->getSize(), size);
    director.setFrameSize({ 640, 960 });
}

} // namespace
