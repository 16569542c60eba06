/*
 * Flies a tappable plane across the scroll view it is given, with direction and height picked at
 * random. The node lives for one flight. It removes itself when the move ends, or after the
 * explosion that a tap sets off, which also sends the request for the gift. Its menu is registered
 * with the view in init and taken out again in onExit.
 */
#include "scene/lottery/FlyPlane.h"

#include "animatePacker/AnimatePacker.h"
#include "engine/action/Actions.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteFrameCache.h"
#include "engine/widget/MenuItemSprite.h"
#include "game/lottery/PlaneHandler.h"
#include "kit/random_kit.h"

using namespace engine;

namespace {

constexpr const char* sheet = "fly_plane.plist";
constexpr const char* animation = "UIResource/public/fly_plane_anima.xml";

// A menu whose press also counts if the plane flies away from under the finger. Only moving the finger ends the press.
class PlaneMenu : public CCScrollMenu {
public:
    void ccTouchMoved(Touch& touch) override
    {
        // The distance counts from where the touch began, so a trembling finger keeps its press: 3
        // units away is still a tap, 6 is not.
        constexpr float tolerance = 5;
        if (isTracking(touch) && (touch.getLocation() - touch.getStartLocation()).length() > tolerance)
            unselectItem();
    }
};

} // namespace

bool FlyPlane::init(ScrollView* view)
{
    SpriteFrameCache::instance().addSheet(sheet);
    Singleton<AnimatePacker>::getInstance()->loadAnimations(animation);
    m_view = view;
    m_fliesRight = randomBelow(2) == 1;
    auto picture = Sprite::createWithSpriteFrameName(m_fliesRight ? "fly_plane_R_1.png" : "fly_plane_L_1.png");
    m_size = picture->getContentSize();
    m_menu = createNode<PlaneMenu>(MenuItems { MenuItemSprite::create(picture, picture, nullptr, { this, &FlyPlane::boom }) });
    m_menu->setAnchorPoint(0, 0);
    addChild(m_menu, 1);
    m_view->registerMenuDelegate(m_menu.get());

    m_marks = Node::create();
    addChild(m_marks, 2);
    auto target = Sprite::createWithSpriteFrameName("fly_plane_target.png");
    target->setScale(0.7f);
    // The target pulses between full size and 80 percent of it, as 0.56 is 0.8 times 0.7.
    target->runAction(repeatForever(sequence(scaleTo(0.5f, 0.56f), scaleTo(0.5f, 0.7f))));
    m_marks->addChild(target);
    auto warning = Sprite::createWithSpriteFrameName("fly_plane_wrning.png");
    warning->setPosition(0, m_size.height / 2 + 20);
    m_marks->addChild(warning);
    flyLine();
    return Node::init();
}

FlyPlane::~FlyPlane()
{
    Singleton<AnimatePacker>::getInstance()->freeAnimations(animation);
    SpriteFrameCache::instance().removeSheet(sheet);
}

void FlyPlane::onExit()
{
    // The view is held weakly and may be gone before the plane is.
    if (m_view)
        m_view->unregisterMenuDelegate(m_menu.get());
    Node::onExit();
}

void FlyPlane::flyLine()
{
    constexpr float duration = 10;
    constexpr float farSide = 2200;
    auto height = static_cast<float>(randomBelow(400));
    // With a height of 100, a plane to the right climbs from 100 to 2000, and one to the left
    // sinks from 1900 to -200.
    Point left { -m_size.width, m_fliesRight ? height : height - 300 };
    Point right { farSide, height + (m_fliesRight ? 1900.f : 1800.f) };
    setPosition(m_fliesRight ? left : right);
    runAction(sequence(moveTo(duration, m_fliesRight ? right : left), call(this, &FlyPlane::removeEnd)));
}

void FlyPlane::boom()
{
    m_menu->setVisible(false);
    m_marks->setVisible(false);
    // This also stops the removeEnd at the end of the flight, which could otherwise take the node
    // away in the middle of the explosion.
    stopAllActions();
    auto explosion = Sprite::create();
    addChild(explosion, 3);
    auto askForGift = call([](Node*) { make<PlaneHandler>()->send(); });
    explosion->runAction(
        sequence(Singleton<AnimatePacker>::getInstance()->getAnimate("fly_boom"), askForGift, call(this, &FlyPlane::removeEnd)));
}
