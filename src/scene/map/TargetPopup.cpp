#include "scene/map/TargetPopup.h"

#include "game/core/PromptManager.h"
#include "game/port/IslandPushes.h"
#include "scene/map/WorldScene.h"

void TargetPopup::changeI(engine::Object*, int code, int value)
{
    if (code != WorldScene::eventCellLeft || !m_target || value != m_target->getIndex() || isClosing())
        return;
    PromptManager::instance()->addMsgInstance(Global::translate("map_target_gone"));
    close();
}

void TargetPopup::changeII(engine::Object*, int code, int cell, int state)
{
    if (code != IslandPushes::eventProtection || !m_target || cell != m_target->getIndex())
        return;
    m_target->setState(state);
    showState();
}
