#include "scene/CustomLayer.h"

#include "game/core/Global.h"
#include "game/task/GuideManager.h"

namespace {
constexpr float doublePressTime = 0.3f;
}

bool CustomLayer::init()
{
    if (!Layer::init())
        return false;
    setKeypadEnabled(true);
    return true;
}

void CustomLayer::keyBackClicked()
{
    if (!isScheduled(&CustomLayer::onClick))
        return scheduleOnce(&CustomLayer::onClick, doublePressTime);
    unschedule(&CustomLayer::onClick);
    keyBackDoubleClicked();
}

void CustomLayer::onClick(float)
{
    if (GuideManager::checkGuide() && m_singleClickable && !Global::isFighting)
        keyBackSingleClicked();
}
