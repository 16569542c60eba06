#include "scene/OnTop.h"

#include "engine/scene/Director.h"
#include "engine/scene/Layer.h"
#include "engine/scene/Scene.h"
#include "scene/AnimationLayer.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr int pages = 100;
constexpr int dialogs = 9999; // and all that lies above them

// 0 for the main screen alone
int highestOpen()
{
    int highest = 0;
    for (const Ref<Node>& child : Director::instance().getRunningScene()->getChildren()) {
        bool isOpen = as<Layer>(child) && !as<AnimationLayer>(child); // a banner isn't, and the busy ring stays above
        if (isOpen && child->getZOrder() < dialogs)
            highest = std::max(highest, child->getZOrder());
    }
    return highest;
}

} // namespace

int zOnTop() { return std::max(highestOpen(), pages); }

bool isMainScreenCovered() { return highestOpen() >= pages; }
