#include "game/task/GuideManager.h"

#include "engine/base/Log.h"

GuideManager* GuideManager::instance()
{
    static GuideManager manager;
    return &manager;
}

bool GuideManager::checkGuide()
{
    return true; // there are no steps yet
}

bool GuideManager::guideAction()
{
    return false; // there are no steps yet
}

void GuideManager::sendGuideIndexToServer()
{
    engine::pending("GuideManager::sendGuideIndexToServer");
}
