/*
 * Drives menus, menu items, tree-wide actions and grey sprites on a stage scene: a test adds
 * nodes, sends touches or starts actions, lets time run with pass() and then compares counters,
 * places or colours. Buttons made by the fixture share one tap counter, so expected values add up
 * within a test unless it sets the counter back. Repeats, fades and scalings need time to run,
 * which is why the checks on them follow a pass().
 */
#include "decor/CCActionColor.h"
#include "decor/CCActionLight.h"
#include "decor/CCFades.h"
#include "decor/ContinuousMenu.h"
#include "decor/GraySprite.h"
#include "decor/MobileMenu.h"
#include "decor/ScaleMenuItemSprite.h"
#include "decor/SpecialEffectsMenu.h"
#include "engine/draw/TextureCache.h"
#include "stage/GameStage.h"

using namespace engine;

namespace {

class TouchMenusTest : public GameStage {
protected:
    // All buttons made here add to the same counter, so taps tells how often something was pressed
    // but not which button it was.
    Ref<MenuItem> item(Point place) { return makeButton(place, taps); }
    int taps = 0;
};

// Counts what a MobileMenu reports to it; accepts is the answer given when the menu asks whether
// it may begin.
struct Delegate : Object, CCMenuDelegate {
    bool menuBeganActivate(MobileMenu*) override
    {
        ++asked;
        return accepts;
    }
    void menuEndActivate(MobileMenu*) override { ++ended; }
    bool accepts = true;
    int asked = 0;
    int ended = 0;
};

} // namespace

TEST_F(TouchMenusTest, HoldingRepeatsAndATapCountsOnce)
{
    scene->addChild(ContinuousMenu::create({ item({ 200, 200 }), item({ 400, 200 }) }));
    touches.began(0, { 200, 200 });
    pass(0.05f);
    touches.ended(0, { 200, 200 });
    EXPECT_EQ(taps, 1);
    touches.began(0, { 200, 200 });
    // Held for 0.36 s the button fires three more times, 1 + 3 = 4, while the 0.05 s hold above
    // fired once.
    pass(0.36f);
    touches.ended(0, { 200, 200 });
    EXPECT_EQ(taps, 4);
    EXPECT_EQ(countEvents(ContinuousMenu::eventTouchEnded), 2);
    touches.began(0, { 200, 200 });
    // The finger leaves both buttons before any repeat, so neither the wait nor the release adds
    // to the 4.
    touches.moved(0, { 300, 600 });
    pass(0.3f);
    touches.ended(0, { 300, 600 });
    EXPECT_EQ(taps, 4);
}

TEST_F(TouchMenusTest, APressThatWasCancelledPressesNothingElse)
{
    auto menu = ContinuousMenu::create({ item({ 200, 200 }), item({ 400, 200 }) });
    scene->addChild(menu);
    touches.began(0, { 200, 200 });
    menu->cancelPress();
    // After the cancel the same finger slides onto the second button; that must not start a new
    // press, yet its release is still reported once.
    touches.moved(0, { 400, 200 });
    touches.ended(0, { 400, 200 });
    EXPECT_EQ(taps, 0);
    EXPECT_EQ(countEvents(ContinuousMenu::eventTouchEnded), 1);
}

TEST_F(TouchMenusTest, WhatIsSwitchedOffWhileHeldLetsGo)
{
    // Both setters have the same signature, so one loop checks them through a member pointer.
    for (auto switchOff : { &Menu::setTouchEnabled, &Menu::setEnabled }) {
        auto menu = ContinuousMenu::create({ item({ 200, 200 }) });
        scene->addChild(menu);
        touches.began(0, { 200, 200 });
        pass(0.25f);
        // The hold may already have fired, so counting starts afresh just before the switch.
        taps = 0;
        ((*menu).*switchOff)(false);
        pass(1);
        touches.ended(0, { 200, 200 });
        EXPECT_EQ(taps, 0);
        ((*menu).*switchOff)(true);
        tap({ 200, 200 });
        EXPECT_EQ(taps, 1);
        menu->removeFromParent();
    }
}

TEST_F(TouchMenusTest, TheEffectOfATapEndsWithoutItsMenu)
{
    auto menu = SpecialEffectsMenu::createWithItem(item({ 200, 200 }));
    scene->addChild(menu);
    tap({ 200, 200 });
    EXPECT_EQ(taps, 1);
    // The menu and the effect that the tap has put beside it in the scene; the effect has to
    // remove itself later, as its menu is gone by then.
    EXPECT_EQ(scene->getChildrenCount(), 2u);
    menu->removeFromParent();
    pass(1);
    EXPECT_EQ(scene->getChildrenCount(), 0u);
}

TEST_F(TouchMenusTest, AMobileMenuIsDraggedOrTapped)
{
    auto delegate = make<Delegate>();
    auto menu = MobileMenu::createWithItem(item({ 200, 200 }));
    auto other = MobileMenu::createWithItem(item({ 500, 500 }));
    auto cargo = Node::create();
    // Delegate and cargo are passed as raw pointers; the local references keep both alive to the
    // end of the test.
    menu->setMenuDelegate(delegate.get());
    menu->setMoveObject(cargo.get());
    scene->addChild(menu);
    scene->addChild(other);
    tap({ 200, 200 });
    EXPECT_EQ(taps, 1);
    drag({ 200, 200 }, { 240, 230 });
    // The cargo moves by the finger's way, 240 - 200 = 40 and 230 - 200 = 30, and the drag doesn't
    // count as a tap.
    EXPECT_EQ(cargo->getPosition(), (Point { 40, 30 }));
    EXPECT_EQ(delegate->ended, 1);
    EXPECT_EQ(taps, 1);

    delegate->asked = 0;
    touches.began(0, { 200, 200 });
    pass(0.5f);
    EXPECT_EQ(delegate->asked, 1);
    touches.began(1, { 500, 500 });
    touches.ended(1, { 500, 500 });
    EXPECT_EQ(taps, 1); // a second menu isn't pressed while the first one is
    // The menu goes while finger 0 still holds it. Unless that frees the press, the other menu
    // would stay blocked.
    menu->removeFromParent();
    touches.ended(0, { 200, 200 });
    tap({ 500, 500 });
    EXPECT_EQ(taps, 2);
}

TEST_F(TouchMenusTest, AScalingItemKeepsItsLookWhileItIsChosen)
{
    auto button = ScaleMenuItemSprite::create(Node::create());
    scene->addChild(Menu::createWithItem(button));
    button->selected();
    pass(0.2f);
    EXPECT_NEAR(button->getScale(), 1.3f, 0.01f);
    // While this flag is set, unselected() keeps the enlarged scale; the item shrinks when
    // unselected() is called again after the flag is cleared.
    button->setIsSelect(true);
    button->unselected();
    pass(0.2f);
    EXPECT_NEAR(button->getScale(), 1.3f, 0.01f);
    button->setIsSelect(false);
    button->unselected();
    pass(0.2f);
    EXPECT_NEAR(button->getScale(), 1, 0.01f);
}

TEST_F(TouchMenusTest, TreeActionsLeaveMarkedNodesAlone)
{
    auto root = Sprite::create();
    auto plain = Sprite::create();
    auto marked = Sprite::create();
    auto below = Sprite::create();
    root->addChild(plain);
    root->addChild(marked);
    marked->addChild(below);
    CCFades::setIgnore(marked.get(), true);
    scene->addChild(root);
    // The mark on one node covers its branch too: the child below it keeps 255 while the unmarked
    // sibling fades to 50.
    root->runAction(CCFadesOut::create(0.1f, 50, 200));
    pass(0.2f);
    EXPECT_EQ(plain->getOpacity(), 50);
    EXPECT_EQ(below->getOpacity(), 255);

    // This mark spares the children but not the node itself. Going from 100 to 50 halves a
    // channel: 255 becomes 127.5, rounded to 128.
    marked->setUserObject(make<String>(CCActionLight::SKIP_CHILD));
    root->setColor({ 255, 0, 0 });
    root->runAction(CCActionLight::create(0.1f, 100, 50));
    pass(0.2f);
    EXPECT_EQ(root->getColor(), (Color3 { 128, 0, 0 }));
    EXPECT_EQ(marked->getColor(), (Color3 { 128, 128, 128 }));
    EXPECT_EQ(below->getColor(), (Color3 { 255, 255, 255 }));

    // Replaces the former mark; now the node itself is left out and keeps the 128 from the step
    // before.
    marked->setUserObject(make<String>(CCActionColor::SKIP));
    root->runAction(CCActionColor::create(0.1f, { 10, 20, 30 }, {}));
    pass(0.2f);
    EXPECT_EQ(plain->getColor(), (Color3 { 10, 20, 30 }));
    EXPECT_EQ(marked->getColor(), (Color3 { 128, 128, 128 }));
}

TEST_F(TouchMenusTest, GreySpritesShowBrightnessOnly)
{
    auto grey = GraySprite::createWithTexture(make<Texture>(Image::filled(50, 50, 255, 0, 0, 255)), { {}, { 50, 50 } });
    grey->setPosition(300, 300);
    // A tint multiplied into the red picture would give black. The result is the brightness of red
    // instead, about 0.299 * 255 = 76 in each channel.
    grey->setColor({ 0, 0, 255 });
    scene->addChild(grey);
    Color4 color = colorAt({ 300, 300 });
    EXPECT_NEAR(color.red, 76, 1);
    EXPECT_EQ(color.red, color.blue);
    EXPECT_FALSE(GraySprite::createWithSpriteFrameName("missing.png"));
}
