#include "scene/OnTop.h"

#include "engine/scene/Director.h"
#include "engine/scene/Layer.h"
#include "engine/scene/Scene.h"
#include "scene/AnimationLayer.h"

#include <algorithm>

using namespace engine;

int zOnTop()
{
    constexpr int dialogs = 9999; // and all that lies above them
    int highest = 100; // as pages have
    for (const Ref<Node>& child : Director::instance().getRunningScene()->getChildren()) {
        bool isOpen = as<Layer>(child) && !as<AnimationLayer>(child); // a banner isn't, and the busy ring stays above
        if (isOpen && child->getZOrder() < dialogs)
            highest = std::max(highest, child->getZOrder());
    }
    return highest;
}
