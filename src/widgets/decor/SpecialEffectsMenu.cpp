/*
 * Shows a click animation wherever a touch begins outside the menu's own rectangle, after Menu has
 * had the chance to press an item there.
 */
#include "decor/SpecialEffectsMenu.h"

#include "animatePacker/AnimatePacker.h"
#include "engine/action/Actions.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"

using namespace engine;

bool SpecialEffectsMenu::init()
{
    if (!Menu::init())
        return false;
    setContentSize(Size {});
    return true;
}

bool SpecialEffectsMenu::ccTouchBegan(Touch& touch)
{
    if (!isVisibleWithAncestors())
        return false;
    if (Rect { {}, getContentSize() }.contains(toNode(touch.getLocation())))
        return true;
    // The result is ignored: the touch is taken even if it hits no item, so a tap beside the items
    // shows the effect, too.
    Menu::ccTouchBegan(touch);
    auto effect = Sprite::create();
    effect->setPosition(touch.getStartLocation());
    // The effect removes itself, since the menu may be gone after this tap.
    effect->runAction(sequence(Singleton<AnimatePacker>::getInstance()->getAnimate("EquipmentClick"), removeSelf()));
    Director::instance().getRunningScene()->addChild(effect);
    return true;
}
