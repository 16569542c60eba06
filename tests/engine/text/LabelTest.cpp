#include "engine/text/Label.h"
#include "support/Picture.h"
#include "support/Stage.h"

using namespace engine;

namespace {

class LabelTest : public Stage {
protected:
    // The part of the picture that is lit, in world space.
    Rect inked(const Ref<Label>& label)
    {
        scene->removeAllChildren();
        label->setAnchorPoint(0, 0);
        label->setPosition(100, 100);
        scene->addChild(label);
        Image image = currentPicture();
        Point low { 9999, 9999 };
        Point high;
        for (int y = 0; y < image.height; ++y)
            for (int x = 0; x < image.width; ++x)
                if (image.pixels[(static_cast<std::size_t>(y) * image.width + x) * 4] > 60) {
                    Point place { static_cast<float>(x), static_cast<float>(image.height - 1 - y) };
                    low = { std::min(low.x, place.x), std::min(low.y, place.y) };
                    high = { std::max(high.x, place.x + 1), std::max(high.y, place.y + 1) };
                }
        return { low, { high.x - low.x, high.y - low.y } };
    }
};

} // namespace

TEST_F(LabelTest, WrapsAndAligns)
{
    auto line = Label::create("Fleet ready", "Helvetica", 30);
    Size size = line->getContentSize();
    EXPECT_GT(size.width, 120);
    EXPECT_NEAR(size.height, 35, 6);
    line->setDimensions({ 100, 0 });
    EXPECT_EQ(line->getContentSize().width, 100);
    EXPECT_NEAR(line->getContentSize().height, 2 * size.height, 4);

    auto box = Label::create("I", "Helvetica", 30, { 300, 200 }, HorizontalAlignment::Right, VerticalAlignment::Bottom);
    Rect ink = inked(box);
    EXPECT_GT(ink.left(), 380);
    EXPECT_LT(ink.top(), 140);
    box->setHorizontalAlignment(HorizontalAlignment::Left);
    box->setVerticalAlignment(VerticalAlignment::Top);
    ink = inked(box);
    EXPECT_LT(ink.right(), 120);
    EXPECT_GT(ink.bottom(), 260);
}

TEST_F(LabelTest, TakesAnyBytesAndManyScripts)
{
    for (const char* text : { "海军", "أسطول", "⚓🚢", "a\xFF\xC3", "\xF0\x9F", "two\nlines" })
        EXPECT_GT(inked(Label::create(text, "Helvetica", 30)).size.width, 5) << text;
    EXPECT_EQ(Label::create("")->getContentSize().width, 0);
}

TEST_F(LabelTest, ColourNeedsNoNewPicture)
{
    auto label = Label::create("WWWW", "Helvetica-Bold", 40);
    Ref<Texture> picture = label->getTexture();
    label->setColor({ 255, 0, 0 });
    EXPECT_EQ(label->getTexture(), picture);
    label->setString("VVVV");
    EXPECT_FALSE(label->getTexture() == picture);
}
