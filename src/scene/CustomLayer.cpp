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
    if (m_backPending) {
        m_backPending = false;
        keyBackDoubleClicked();
        return;
    }
    scheduleOnce(&CustomLayer::onClick, doublePressTime);
    m_backPending = true;
}

void CustomLayer::onClick(float)
{
    if (!m_backPending)
        return;
    m_backPending = false;
    if (GuideManager::checkGuide() && m_singleClickable && !Global::isFighting)
        keyBackSingleClicked();
}
