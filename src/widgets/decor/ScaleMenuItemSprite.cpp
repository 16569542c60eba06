#include "decor/ScaleMenuItemSprite.h"

#include "engine/action/Actions.h"

using namespace engine;

Ref<ScaleMenuItemSprite> ScaleMenuItemSprite::create(
    const Ref<Node>& normal, const Ref<Node>& selected, const Ref<Node>& disabled, Handler handler)
{
    return createNode<ScaleMenuItemSprite>(normal, selected, disabled, std::move(handler));
}

void ScaleMenuItemSprite::setNormalScaleValue(float scale)
{
    if (m_normalScale == scale)
        return;
    m_normalScale = scale;
    setScale(scale);
}

void ScaleMenuItemSprite::scaleSoon(float scale)
{
    stopAllActions();
    runAction(scaleTo(0.1f, scale));
}

void ScaleMenuItemSprite::selected()
{
    MenuItemSprite::selected();
    scaleSoon(m_pressedScale);
}

void ScaleMenuItemSprite::unselected()
{
    if (m_sticky)
        return;
    MenuItemSprite::unselected();
    scaleSoon(m_normalScale);
}

void ScaleMenuItemSprite::press()
{
    if (!isEnabled())
        return;
    stopAllActions();
    setScale(m_pressedScale);
    m_sticky = true;
    activate();
}
