#include "decor/RotateMenu.h"
#include "engine/widget/MenuItemSprite.h"
#include "stage/GameStage.h"

using namespace engine;

TEST_F(GameStage, ACarouselActivatesWhatComesToTheFront)
{
    auto carousel = RotateMenu::create({ 400, 400 }, 0.3f);
    carousel->setPosition(320, 480);
    scene->addChild(carousel);
    std::string heard;
    std::vector<Ref<MenuItem>> items;
    for (const char* name : { "a", "b", "c" }) {
        items.emplace_back(MenuItemSprite::create(nullptr, nullptr, nullptr, [&heard, name](Object*) { heard += name; }));
        carousel->addMenuItem(items.back());
    }
    EXPECT_NEAR(items[0]->getPositionY(), 170, 0.1f);
    EXPECT_NEAR(items[1]->getPositionX(), 315.47f, 0.1f);
    EXPECT_NEAR(items[1]->getScale(), 0.55f, 0.01f);
    EXPECT_EQ(items[0]->getZOrder(), -170);
    pass(0.5f);
    drag({ 300, 480 }, { 340, 480 }); // too short to turn the carousel
    pass(0.5f);
    EXPECT_EQ(heard, "");
    drag({ 300, 480 }, { 400, 480 });
    pass(0.5f);
    EXPECT_EQ(heard, "c");
    drag({ 300, 480 }, { 200, 480 });
    pass(0.5f);
    EXPECT_EQ(heard, "ca");

    touches.began(0, { 200, 480 });
    touches.moved(0, { 200 + 700, 480 }); // turns the carousel round more than once
    pass(1);
    EXPECT_EQ(heard, "ca"); // nothing is activated while the finger touches the carousel
    touches.ended(0, { 200 + 700, 480 });
    pass(0.2f);
    EXPECT_EQ(heard, "ca");
    pass(0.3f);
    EXPECT_EQ(heard.size(), 3u);
}
