/*
 * Answers what lies on top by looking at the children of the running scene, and for some questions
 * one level deeper, at the pages on the main screen. Nothing is stored: openOn collects the layers
 * anew for each question that needs their order or kind, so the answers hold only until a layer
 * opens or closes.
 */
#include "dialogs/OnTop.h"

#include "dialogs/AnimationLayer.h"
#include "dialogs/CustomLayer.h"
#include "dialogs/ZOrder.h"

#include <algorithm>

using namespace engine;

namespace {

// The open layers of a scene or of the main screen, the highest last. (A node sorts its children only when it is drawn.)
std::vector<Ref<CustomLayer>> openOn(const Node* stage)
{
    std::vector<Ref<CustomLayer>> layers;
    if (stage)
        for (const Ref<Node>& child : stage->getChildren())
            if (auto* layer = as<CustomLayer>(child))
                layers.emplace_back(layer);
    // Stable, so that of two layers with the same z-order the one added later counts as the higher
    // one.
    std::ranges::stable_sort(layers, {}, &Node::getZOrder);
    return layers;
}

CustomLayer* highestScreen(const Node* stage)
{
    auto layers = openOn(stage);
    // A closing layer is still a child until its motion ends, but no longer counts as a screen.
    std::erase_if(layers, [](const Ref<CustomLayer>& layer) { return layer->isModal() || layer->isClosing(); });
    return layers.empty() ? nullptr : layers.back().get();
}

bool isModal(const Ref<Node>& node)
{
    auto* layer = as<CustomLayer>(node);
    return layer && layer->isModal() && layer->isVisible(); // the notice of a title hides during a battle
}

} // namespace

int zOnTop()
{
    int highest = ZOrder::pages;
    for (const Ref<Node>& child : Director::instance().getRunningScene()->getChildren())
        if (as<Layer>(child) && !as<AnimationLayer>(child) && child->getZOrder() < ZOrder::panes) // the busy ring stays above
            highest = std::max(highest, child->getZOrder());
    // At least ZOrder::pages, even if no layer is open.
    return highest;
}

Node* screenOnTop()
{
    Scene* scene = Director::instance().getRunningScene();
    CustomLayer* screen = highestScreen(scene);
    // Without any screen the scene itself is the answer, which is null if no scene is running.
    if (!screen)
        return scene;
    CustomLayer* page = screen->isMainScreen() ? highestScreen(screen) : nullptr;
    return page ? page : screen;
}

bool isMainScreenCovered()
{
    return std::ranges::any_of(openOn(Director::instance().getRunningScene()),
        [](const Ref<CustomLayer>& layer) { return !layer->isModal() && !layer->isMainScreen(); });
}

bool isAnythingOpen()
{
    return std::ranges::any_of(openOn(Director::instance().getRunningScene()),
        [](const Ref<CustomLayer>& layer) { return !layer->isMainScreen() || !openOn(layer.get()).empty(); });
}

bool isModalOpen()
{
    const Scene* scene = Director::instance().getRunningScene();
    return scene && std::ranges::any_of(scene->getChildren(), [](const Ref<Node>& child) {
        // Looks at two levels, since a pane can lie on a screen as well as directly on the scene.
        return isModal(child) || std::ranges::any_of(child->getChildren(), isModal);
    });
}

std::vector<Ref<CustomLayer>> layersAbove(const CustomLayer& screen)
{
    auto layers = openOn(screen.getParent());
    auto own = std::ranges::find(layers, &screen, &Ref<CustomLayer>::get);
    // Drops the screen itself and what lies below it. If the screen has no parent, the list is
    // empty already and stays so.
    layers.erase(layers.begin(), own == layers.end() ? own : own + 1);
    return layers;
}
