/*
 * Fills texture pages with strips 500 wide and checks that a page lives just as long as a spot on
 * it, and that room given back can be used for other heights. A spot owns its room, so dropping
 * the pointer is what frees it.
 */
#include "engine/text/TextPage.h"
#include "stage/Stage.h"

using namespace engine;

namespace {

class TextPageTest : public Stage {
protected:
    using Spots = std::vector<std::unique_ptr<TextPage::Spot>>;

    static std::unique_ptr<TextPage::Spot> add(int height) { return TextPage::add(Image::filled(500, height, 255, 255, 255, 255)); }
    static Spots fillPages(int height)
    {
        constexpr int moreThanAPageHolds = 100;
        Spots spots;
        for (int i = 0; i < moreThanAPageHolds; ++i)
            spots.push_back(add(height));
        return spots;
    }
};

TEST_F(TextPageTest, PagesAreGoneWithTheirTexts)
{
    Spots spots = fillPages(40);
    auto kept = add(40);
    Weak<Texture> first(&spots.front()->getTexture());
    Weak<Texture> second(&kept->getTexture());
    // Makes sure that the hundred strips have overflowed the first page; on a shared page the
    // checks below would mean nothing.
    EXPECT_NE(first.lock(), second.lock());
    spots.clear();
    EXPECT_FALSE(first);
    EXPECT_TRUE(second);
}

TEST_F(TextPageTest, RoomOfTextsThatAreGoneIsForAnyHeight)
{
    Spots spots = fillPages(20);
    // One spot must survive the clearing, or the page would go with its texts and there would be
    // no freed room to test.
    auto last = std::move(spots.back());
    Texture* page = &last->getTexture();
    spots.clear();
    // These add up to 320, the room of 16 of the former strips, and most are higher than a single
    // one of them.
    for (int height : { 100, 30, 60, 120, 10 })
        spots.push_back(add(height));
    for (const auto& spot : spots)
        EXPECT_EQ(&spot->getTexture(), page) << spot->getArea().size.height;
}

} // namespace
