#include "scene/OnTop.h"

#include "engine/scene/Director.h"
#include "engine/scene/Layer.h"
#include "engine/scene/Scene.h"
#include "scene/AnimationLayer.h"
#include "scene/GlassPane.h"

#include <algorithm>
#include <limits>

using namespace engine;

namespace {

constexpr int pages = 100;
constexpr int dialogs = 9999; // and all that lies above them

// A banner isn't, and the busy ring stays above.
bool isOpen(Node& child) { return as<Layer>(&child) && !as<AnimationLayer>(&child) && child.getZOrder() < dialogs; }

// 0 for the main screen alone
int highestOpen()
{
    int highest = 0;
    for (const Ref<Node>& child : Director::instance().getRunningScene()->getChildren())
        if (isOpen(*child))
            highest = std::max(highest, child->getZOrder());
    return highest;
}

} // namespace

int zOnTop() { return std::max(highestOpen(), pages); }

bool isMainScreenCovered() { return highestOpen() >= pages; }

Node* screenOnTop()
{
    Scene* scene = Director::instance().getRunningScene();
    if (!scene)
        return nullptr;
    Node* highest = scene;
    int zOrder = std::numeric_limits<int>::min();
    for (const Ref<Node>& child : scene->getChildren()) // the last of those that lie equally high is above the others
        if (isOpen(*child) && !as<GlassPane>(child) && child->getZOrder() >= zOrder) {
            highest = child.get();
            zOrder = child->getZOrder();
        }
    return highest;
}
