#include "decor/ScrollView.h"
#include "decor/CCBlockMenu.h"
#include "decor/CCScrollMenu.h"
#include "decor/SelectMenuHandler.h"
#include "engine/draw/Sprite.h"
#include "engine/widget/MenuItemSprite.h"
#include "engine/widget/Slider.h"
#include "stage/Stage.h"

using namespace engine;

namespace {

struct Listener : Object, ScrollViewDelegate {
    void scrollOver(Scroller*) override { ++overs; }
    void press(Object* sender) { pressed.push_back(as<Node>(sender)->getTag()); }
    int overs = 0;
    std::vector<int> pressed;
};

// A view of 300 x 400 points at (0, 0), with content of 300 x 1000.
class ScrollViewTest : public Stage {
protected:
    ScrollViewTest()
    {
        auto content = Node::create();
        content->setContentSize(300, 1000);
        view = ScrollView::create({ 300, 400 }, content);
        view->setDirection(ScrollDirection::Vertical);
        view->setDelegate(listener.get());
        scene->addChild(view);
    }
    ~ScrollViewTest() override
    {
        ScrollView::moveOffsetValue = 5;
        ScrollView::setIsMoved(true);
        CCScrollMenu::setIsMoved(true);
    }

    // Adds a menu to the content. Its only item is 300 x 40 points large, and its centre is at (150, 100).
    template <class M> Ref<M> addMenu(int tag)
    {
        auto face = Sprite::createWithTexture(Texture::white(), { {}, { 300, 40 } });
        auto item = MenuItemSprite::create(face, face, nullptr, { listener.get(), &Listener::press });
        item->setTag(tag);
        item->setPosition(150, 100);
        auto menu = createNode<M>(MenuItems { item });
        view->getContainer()->addChild(menu);
        return menu;
    }
    void slide(std::vector<Point> way)
    {
        touches.began(0, way.front());
        for (Point place : way)
            touches.moved(0, place);
        touches.ended(0, way.back());
    }
    std::vector<int> takePressed() { return std::exchange(listener->pressed, {}); }

    Ref<ScrollView> view;
    Ref<Listener> listener = make<Listener>();
};

using Tags = std::vector<int>;

} // namespace

TEST_F(ScrollViewTest, ATapPressesADragScrolls)
{
    addMenu<CCScrollMenu>(1);
    view->registerMenuRecursively(scene.get());
    tap({ 150, 100 });
    EXPECT_EQ(takePressed(), Tags { 1 });
    EXPECT_EQ(listener->overs, 1);
    slide({ { 150, 100 }, { 154, 100 } });
    EXPECT_EQ(takePressed(), Tags { 1 });
    slide({ { 150, 100 }, { 150, 105 } }); // starts a drag, but doesn't end the press yet
    EXPECT_EQ(takePressed(), Tags { 1 });
    slide({ { 150, 100 }, { 150, 90 }, { 150, 80 } });
    EXPECT_EQ(takePressed(), Tags {});
    EXPECT_LT(view->getContentOffset().y, -5);
}

TEST_F(ScrollViewTest, APlainMenuLetsGoWhenTheDragStarts)
{
    view->registerMenuDelegate(addMenu<Menu>(1).get());
    tap({ 150, 100 });
    EXPECT_EQ(takePressed(), Tags { 1 });
    slide({ { 150, 100 }, { 150, 92 }, { 150, 84 } });
    EXPECT_EQ(takePressed(), Tags {});
}

TEST_F(ScrollViewTest, ATapThatStopsTheContentPressesNothing)
{
    auto menu = addMenu<CCScrollMenu>(1);
    scene->addChild(menu->removeFromParent()); // so that its item stays under the finger
    view->registerMenuDelegate(menu.get());
    auto flick = [this] { slide({ { 150, 200 }, { 150, 190 }, { 150, 180 }, { 150, 170 } }); };
    auto flickPastEnd = [this] { slide({ { 150, 200 }, { 150, 210 }, { 150, 220 } }); };
    auto flickAndLead = [&] {
        flick();
        view->setContentOffset({ 0, -500 }, true);
    };
    const struct {
        const char* what;
        std::function<void()> move;
        float pause;
        bool presses;
    } cases[] = {
        { "flicked", flick, 0.2f, false },
        { "nearly at rest", flick, 0.75f, true },
        { "about to turn back at its end", flickPastEnd, 4 / 60.f, false },
        { "on the way back", flickPastEnd, 9 / 60.f, false },
        { "back", flickPastEnd, 0.5f, true },
        { "moved on by the game", flickAndLead, 0.1f, true },
    };
    for (const auto& c : cases) {
        view->setContentOffset({});
        c.move();
        pass(c.pause);
        tap({ 150, 100 });
        EXPECT_EQ(takePressed(), c.presses ? Tags { 1 } : Tags {}) << c.what;
        pass(1);
        tap({ 150, 100 });
        EXPECT_EQ(takePressed(), Tags { 1 }) << c.what << ", then stopped";
    }
}

TEST_F(ScrollViewTest, TheTutorialFreezesScrollingButNotButtons)
{
    view->registerMenuDelegate(addMenu<CCScrollMenu>(1).get());
    for (bool byThreshold : { true, false }) {
        ScrollView::moveOffsetValue = byThreshold ? 99999999 : 5;
        ScrollView::setIsMoved(byThreshold);
        slide({ { 150, 100 }, { 150, 200 }, { 150, 300 } });
        pass(0.5f);
        EXPECT_EQ(view->getContentOffset().y, 0);
        EXPECT_EQ(takePressed(), Tags {}) << "moving still ends the press";
        CCScrollMenu::setIsMoved(false);
        slide({ { 150, 100 }, { 150, 110 } });
        EXPECT_EQ(takePressed(), Tags { 1 });
        CCScrollMenu::setIsMoved(true);
    }
}

TEST_F(ScrollViewTest, ScrollMenusAreAskedByPriorityAndPlainOnesLast)
{
    auto low = addMenu<CCScrollMenu>(1);
    low->setHandlePriority(0);
    auto high = addMenu<CCScrollMenu>(2);
    auto plain = addMenu<Menu>(3);
    for (bool lowFirst : { true, false }) {
        view->registerMenuDelegate(lowFirst ? low.get() : high.get());
        view->registerMenuDelegate(lowFirst ? high.get() : low.get());
        view->registerMenuDelegate(plain.get());
        tap({ 150, 100 });
        view->unregisterMenuDelegate(high.get());
        tap({ 150, 100 });
        view->unregisterMenuDelegate(low.get());
        tap({ 150, 100 });
        EXPECT_EQ(takePressed(), (Tags { 2, 1, 3 }));
        view->unregisterMenuDelegate(plain.get());
    }
}

TEST_F(ScrollViewTest, AMenuTakenOutWhileHeldWorksAgainLater)
{
    auto menu = addMenu<CCScrollMenu>(1);
    view->registerMenuDelegate(menu.get());
    touches.began(0, { 150, 100 });
    view->unregisterMenuDelegate(menu.get());
    touches.ended(0, { 150, 100 });
    EXPECT_EQ(takePressed(), Tags {});
    view->registerMenuDelegate(menu.get());
    tap({ 150, 100 });
    EXPECT_EQ(takePressed(), Tags { 1 });
}

TEST_F(ScrollViewTest, ControlsInTheContentWork)
{
    auto bar = [] { return Sprite::createWithTexture(Texture::white(), { {}, { 200, 20 } }); };
    auto slider = Slider::create(bar(), bar(), Sprite::createWithTexture(Texture::white(), { {}, { 20, 20 } }));
    slider->setPosition(150, 100);
    slider->setMaximumValue(10);
    view->getContainer()->addChild(slider);
    view->registerControlDelegate(slider.get());
    slide({ { 50, 100 }, { 150, 100 } });
    EXPECT_FLOAT_EQ(slider->getValue(), 5);
    EXPECT_FALSE(slider->isHeld());
}

TEST_F(ScrollViewTest, ScrollMenuRules)
{
    struct Case {
        unsigned disableDirection;
        Point way;
        bool presses;
    };
    auto menu = addMenu<CCScrollMenu>(1);
    scene->addChild(menu->removeFromParent());
    const Case cases[] = {
        { 0, { 5, 5 }, true }, { 0, { 6, 0 }, false }, { 0, { 0, 6 }, false }, { 1, { 0, 15 }, true }, { 1, { 6, 0 }, false },
        { 2, { 100, 0 }, true }, { 2, { 0, 6 }, false }, { 3, { 100, 15 }, true }, { 3, { 0, 25 }, false }, // the last drag leaves the item
    };
    for (const Case& c : cases) {
        menu->setDisableDirection(c.disableDirection);
        slide({ { 150, 100 }, Point { 150, 100 } + c.way });
        EXPECT_EQ(takePressed().size(), c.presses ? 1u : 0u) << c.disableDirection << " " << c.way.x << " " << c.way.y;
    }

    auto face = Sprite::createWithTexture(Texture::white(), { {}, { 300, 40 } });
    auto above = MenuItemSprite::create(face, face, nullptr, { listener.get(), &Listener::press });
    above->setPosition(150, 100);
    menu->addChild(above, 0, 2);
    tap({ 150, 100 });
    menu->setIsRevertTouchPriority(true);
    tap({ 150, 100 });
    EXPECT_EQ(takePressed(), (Tags { 1, 2 }));
}

TEST_F(ScrollViewTest, ABlockMenuKeepsTouchesFromTheScreenBelow)
{
    auto menu = addMenu<CCScrollMenu>(1);
    scene->addChild(menu->removeFromParent());
    auto panel = Node::create();
    panel->addChild(CCBlockMenu::createWithItem(MenuItem::create({ listener.get(), &Listener::press })), -100);
    scene->addChild(panel);
    tap({ 150, 100 });
    EXPECT_EQ(takePressed(), Tags {});
    panel->setVisible(false);
    tap({ 150, 100 });
    EXPECT_EQ(takePressed(), Tags { 1 });
}

TEST(SelectMenuHandlerTest, ShowsThePageOfTheChosenItem)
{
    SelectMenuHandler tabs;
    Ref<MenuItem> items[3];
    for (auto& item : items) {
        item = MenuItem::create();
        item->setUserObject(Node::create());
        tabs.addMenuItem(item);
        tabs.addMenuItem(item);
    }
    items[2]->setUserObject(nullptr);
    EXPECT_EQ(tabs.getSelectedMenuItem(), nullptr);
    for (int chosen : { 0, 2, 1, 1 }) {
        tabs.choiceMenuItem(items[chosen]);
        EXPECT_EQ(tabs.getSelectedMenuItem(), items[chosen].get());
        for (int i = 0; i < 3; ++i) {
            EXPECT_EQ(items[i]->isEnabled(), i != chosen);
            auto* page = items[i]->getUserObject<Node>();
            EXPECT_TRUE(!page || page->isVisible() == (i == chosen));
        }
    }
}
