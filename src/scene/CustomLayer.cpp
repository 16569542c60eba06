/*
 * Tells single from double presses of the back key with a timer, and counts the modal layers on
 * stage.
 */
#include "scene/CustomLayer.h"

#include "game/core/Global.h"
#include "game/task/GuideManager.h"
#include "ui/GuideLayer.h"

#include <utility>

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
    // The first press only starts the timer. A second one within 0.3 seconds finds it running and
    // stops it, so that onClick() doesn't report a single press as well.
    if (!isScheduled(&CustomLayer::onClick))
        return scheduleOnce(&CustomLayer::onClick, doublePressTime);
    unschedule(&CustomLayer::onClick);
    keyBackDoubleClicked();
}

void CustomLayer::onEnter()
{
    Layer::onEnter();
    // Remembered, so that onExit() takes off exactly what was added here, even if isModal()
    // answers differently by then.
    m_isCounted = isModal();
    openModals += m_isCounted;
}

void CustomLayer::onExit()
{
    openModals -= std::exchange(m_isCounted, false);
    Layer::onExit();
}

void CustomLayer::onClick(float)
{
    bool isHeld = GuideLayer::isOnStage() || !GuideManager::checkGuide();
    // A modal layer gets the press even while the tutorial holds the others back; during a fight
    // none does.
    if ((isModal() || !isHeld) && m_singleClickable && !Global::isFighting)
        keyBackSingleClicked();
}
