#include "scene/OnTop.h"

#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"

#include <algorithm>

using namespace engine;

int zOnTop()
{
    constexpr int dialogs = 9999; // and all that lies above them
    int highest = 0;
    for (const Ref<Node>& child : Director::instance().getRunningScene()->getChildren())
        if (child->getZOrder() < dialogs)
            highest = std::max(highest, child->getZOrder());
    return highest;
}
