/*
 * Taps and slides over menus and checks which item is activated, how a press looks, how it can end
 * early and whether a quick further tap still counts as meant. Items report to an object that
 * collects their tags, unless a test gives them a handler of its own. The fixture also installs
 * itself as the global sound hook and counts the sounds.
 */
#include "engine/widget/Menu.h"
#include "engine/draw/Sprite.h"
#include "engine/touch/TapSeries.h"
#include "engine/widget/MenuItemSprite.h"
#include "engine/widget/MenuSoundHook.h"
#include "stage/Stage.h"

using namespace engine;

namespace {

Ref<Sprite> picture(Size size) { return Sprite::createWithTexture(Texture::white(), { {}, size }); }

class MenuTest : public Stage, protected MenuSoundHook {
protected:
    struct Screen : Object {
        void press(Object* sender) { pressed.push_back(as<Node>(sender)->getTag()); }
        std::vector<int> pressed;
    };

    MenuTest() { MenuSoundHook::hook = this; }
    // The hook is a plain static pointer, so it must not outlive the fixture it points to.
    ~MenuTest() override { MenuSoundHook::hook = nullptr; }
    void playMenuEffect() override { ++sounds; }

    Ref<MenuItemSprite> add(Menu& menu, int tag, Point place)
    {
        auto item = MenuItemSprite::create(picture({ 100, 40 }), picture({ 100, 40 }), nullptr, { screen.get(), &Screen::press });
        item->setPosition(place);
        menu.addChild(item, 0, tag);
        return item;
    }

    Ref<Screen> screen = make<Screen>();
    int sounds = 0;
};

} // namespace

TEST_F(MenuTest, ATapActivatesTheItemUnderTheFinger)
{
    auto menu = Menu::create();
    scene->addChild(menu);
    auto first = add(*menu, 1, { 100, 100 });
    auto second = add(*menu, 2, { 100, 200 });

    // The item is 100 by 40 around its position, so it reaches from x 50 to 150: 140 hits and 160
    // misses.
    tap({ 140, 110 });
    tap({ 160, 110 }); // this tap misses the button
    EXPECT_EQ(screen->pressed, std::vector { 1 });
    EXPECT_EQ(sounds, 1);

    touches.began(0, { 100, 100 });
    EXPECT_TRUE(first->getSelectedImage()->isVisible());
    EXPECT_FALSE(first->getNormalImage()->isVisible());
    // A finger that slides on takes the selection along, and the item under it at the end is the
    // one that is pressed.
    touches.moved(0, { 100, 200 });
    EXPECT_FALSE(first->isSelected());
    EXPECT_TRUE(second->isSelected());
    touches.ended(0, { 100, 200 });
    EXPECT_EQ(screen->pressed, (std::vector { 1, 2 }));

    second->setEnabled(false);
    EXPECT_TRUE(second->getNormalImage()->isVisible()) << "there is no disabled image";
    // Neither a disabled nor an invisible item may add to the two presses so far.
    tap({ 100, 200 });
    first->setVisible(false);
    tap({ 100, 100 });
    EXPECT_EQ(screen->pressed.size(), 2u);
}

TEST_F(MenuTest, WhoGoesOnTappingMeansOnlyWhatHisFirstTapHasOrdered)
{
    const struct {
        const char* what;
        const char* first; // what the button orders; null if there is none yet, "" if it only opens something
        const char* next; // what the button orders that takes its place
        float pause; // seconds between the taps
        Point place;
        bool isMeant;
    } cases[] = {
        { "another order", "Upgrade", "Speed up", 0.7f, { 100, 100 }, false },
        { "an order where he has opened something", "", "Speed up", 0.7f, { 100, 100 }, false },
        { "the same one", "Upgrade", "Upgrade", 0.7f, { 100, 100 }, true },
        { "the button comes late", nullptr, "Upgrade", 0.7f, { 100, 100 }, true },
        { "the player has had time to read", "Upgrade", "Speed up", 1.3f, { 100, 100 }, true },
        { "the finger has moved", "Upgrade", "Speed up", 0.7f, { 140, 100 }, true },
    };
    for (const auto& [what, first, next, pause, place, isMeant] : cases) {
        std::vector<bool> meant;
        // Each order gets a new menu and three taps, as if the first button had been replaced
        // while the player went on tapping. If there is no order yet, the menu is empty and the
        // taps hit nothing.
        for (const char* order : { first, next }) {
            scene->removeAllChildren();
            auto menu = Menu::create();
            if (order)
                add(*menu, 1, { 100, 100 })->setHandler([&, order](Object*) {
                    if (*order)
                        meant.push_back(TapSeries::instance().isMeant(order));
                });
            scene->addChild(menu);
            for (int taps = 0; taps < 3; ++taps) {
                // This compares pointers, not letters. Where both orders are the same word the
                // result may be either, but there the place is 100, 100 as well.
                tap(order == next ? place : Point { 100, 100 });
                pass(pause);
            }
        }
        // The first button may have added answers of its own, so only the last three count. All
        // three must agree: a series of quick taps stays unmeant to its end, not just for one tap.
        EXPECT_EQ(std::vector(meant.end() - 3, meant.end()), std::vector(3, isMeant)) << what;
        // Longer than the 1.3 seconds that already count as time to read, so the next case doesn't
        // continue this series.
        pass(2);
    }
}

TEST_F(MenuTest, AYesCountsOnce)
{
    constexpr Point place { 100, 100 };
    std::vector<bool> meant;
    auto menu = Menu::create();
    auto yes = add(*menu, 1, place), button = add(*menu, 2, place);
    button->setHandler([&](Object*) { meant.push_back(TapSeries::instance().isMeant("Buy")); });
    yes->setHandler([&](Object*) {
        // Both items lie at the same place; once this one is disabled, the second tap falls to the
        // button below.
        yes->setEnabled(false);
        // The agreement has to come before the activation, because the button's handler asks for
        // it at once. It is used up there: the second tap, 0.7 seconds later, is no longer meant.
        TapSeries::instance().agree("Buy", *button);
        button->activate();
    });
    scene->addChild(menu);
    for (int taps = 0; taps < 2; ++taps) {
        tap(place);
        pass(0.7f);
    }
    EXPECT_EQ(meant, (std::vector { true, false }));
    EXPECT_TRUE(TapSeries::instance().isMeant("Buy")) << "later code doesn't belong to a tap";
}

TEST_F(MenuTest, APressEndsWithoutATapWhenItIsCancelled)
{
    auto menu = Menu::create();
    scene->addChild(menu);
    auto item = add(*menu, 1, { 100, 100 });
    // Each of these takes the press away by a different route, and each must leave the item
    // unselected.
    const std::function<void()> endings[] = {
        [&] { menu->cancelPress(); },
        [&] { menu->removeFromParent(false); },
        [&] { menu->removeChild(item.get()); },
        [&] { touches.cancelled(0); },
    };
    for (const auto& cancel : endings) {
        touches.began(0, { 100, 100 });
        EXPECT_TRUE(item->isSelected());
        cancel();
        EXPECT_FALSE(item->isSelected());
        // The finger still goes up over the item, which must not count as a tap any more.
        touches.ended(0, { 100, 100 });
        EXPECT_TRUE(screen->pressed.empty());
        // Two of the endings take the menu or the item out of the tree, so it is put back for the
        // next round.
        if (!menu->getParent())
            scene->addChild(menu);
        if (!item->getParent())
            menu->addChild(item);
    }
    tap({ 100, 100 });
    EXPECT_EQ(screen->pressed.size(), 1u) << "the menu waits for the next touch";
}

TEST_F(MenuTest, AHandlerMayCloseItsScreen)
{
    auto menu = Menu::create();
    auto panel = Node::create();
    panel->addChild(menu);
    scene->addChild(panel);
    Weak<Menu> watched(menu);
    struct Closer : Object {
        // The reference is weak, so this object doesn't keep the panel alive that it closes.
        void close() { panel.lock()->removeFromParent(); }
        Weak<Node> panel;
    };
    auto closer = make<Closer>();
    closer->panel = panel;
    add(*menu, 1, { 100, 100 })->setHandler({ closer.get(), &Closer::close });
    // With the local references gone, only the scene holds the panel. The handler therefore
    // removes the last owner of the menu while that menu is still handling the tap; it must get
    // through the call and be gone afterwards.
    menu = nullptr;
    panel = nullptr;
    tap({ 100, 100 });
    EXPECT_FALSE(watched);
}

TEST_F(MenuTest, OneNodeMayServeAsAllImages)
{
    auto face = picture({ 100, 40 });
    auto item = MenuItemSprite::create(face, face, face);
    // Selecting hides the normal image and shows the selected one. Here they are the same node,
    // which must end up visible.
    item->selected();
    EXPECT_TRUE(face->isVisible());
    // The node loses one role but is still the normal image, so it must remain a child of the
    // item.
    item->setSelectedImage(nullptr);
    item->setDisabledImage(picture({ 10, 10 }));
    EXPECT_EQ(face->getParent(), item.get());
    item->unselected();
    item->setEnabled(false);
    EXPECT_FALSE(face->isVisible());
    // The colour must reach the normal image even while the disabled one is shown in its place.
    item->setColor({ 160, 160, 160 });
    EXPECT_EQ(face->getColor(), (Color3 { 160, 160, 160 }));
}
