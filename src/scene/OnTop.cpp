#include "scene/OnTop.h"

#include "engine/scene/Director.h"
#include "engine/scene/Layer.h"
#include "engine/scene/Scene.h"
#include "scene/AnimationLayer.h"
#include "scene/CustomLayer.h"
#include "scene/ZOrder.h"
#include "scene/main/MainScene.h"

#include <algorithm>

using namespace engine;

namespace {

// The highest z order of the open screens; 0 if only the main screen is open.
int highestOpen()
{
    int highest = 0;
    for (const Ref<Node>& child : Director::instance().getRunningScene()->getChildren()) {
        // Banners are no layers, and the busy ring always stays on top, so neither counts.
        bool isOpen = as<Layer>(child) && !as<AnimationLayer>(child);
        if (isOpen && child->getZOrder() < ZOrder::panes)
            highest = std::max(highest, child->getZOrder());
    }
    return highest;
}

// The open layers of a scene or of the main screen, the highest last. (A node sorts its children only when it is drawn.)
std::vector<Ref<CustomLayer>> openOn(const Node* stage)
{
    std::vector<Ref<CustomLayer>> layers;
    if (stage)
        for (const Ref<Node>& child : stage->getChildren())
            if (auto* layer = as<CustomLayer>(child))
                layers.emplace_back(layer);
    std::ranges::stable_sort(layers, {}, &Node::getZOrder);
    return layers;
}

bool isModal(const Ref<Node>& node)
{
    auto* layer = as<CustomLayer>(node);
    return layer && layer->isModal();
}

} // namespace

int zOnTop() { return std::max(highestOpen(), ZOrder::pages); }

bool isMainScreenCovered() { return highestOpen() >= ZOrder::pages; }

bool isAnythingOpen()
{
    constexpr std::size_t mainScreen = 1;
    return openOn(Director::instance().getRunningScene()).size() > mainScreen || !openOn(onStage<MainScene>()).empty();
}

bool isModalOpen()
{
    const Scene* scene = Director::instance().getRunningScene();
    return scene && std::ranges::any_of(scene->getChildren(), [](const Ref<Node>& child) {
        return isModal(child) || std::ranges::any_of(child->getChildren(), isModal);
    });
}
