#include "dialogs/CustomLayer.h"

#include "game/battle/FightManager.h"
#include "game/guide/GuideManager.h"
#include "ui/GuideLayer.h"

#include <algorithm>
#include <functional>

using namespace engine;

namespace {

constexpr float doublePressTime = 0.3f;

bool isAbove(const Node* a, const Node* b)
{
    auto pathOf = [](const Node* node) {
        std::vector<const Node*> path;
        for (; node; node = node->getParent())
            path.push_back(node);
        std::ranges::reverse(path);
        return path;
    };
    auto first = pathOf(a);
    auto second = pathOf(b);
    auto [mine, other] = std::ranges::mismatch(first, second);
    if (mine == first.end() || other == second.end())
        return other == second.end(); // if b is an ancestor of a, a lies above b
    if (mine == first.begin() || (*mine)->getZOrder() != (*other)->getZOrder())
        return (*mine)->getZOrder() > (*other)->getZOrder();
    auto siblings = (*mine)->getParent()->getChildren();
    return std::ranges::find(siblings, *mine, &Ref<Node>::get) > std::ranges::find(siblings, *other, &Ref<Node>::get);
}

// During a tutorial the back key closes no screens, only dialogs and panes, which lie above the tutorial.
bool ignoresBackKey(const CustomLayer& topmost) { return (GuideLayer::isOnStage() || !GuideManager::checkGuide()) && !topmost.isModal(); }

} // namespace

std::vector<CustomLayer*> CustomLayer::pressed;

bool CustomLayer::init()
{
    if (!Layer::init())
        return false;
    setKeypadEnabled(true);
    return true;
}

void CustomLayer::keyBackClicked()
{
    if (!isWaiting()) {
        // Removes layers that a double press has left in the list.
        std::erase_if(pressed, std::not_fn(&CustomLayer::isWaiting));
        scheduleOnce(&CustomLayer::onClick, doublePressTime);
        pressed.insert(std::ranges::find_if(pressed, [this](const CustomLayer* other) { return isAbove(this, other); }), this);
        return;
    }
    unschedule(&CustomLayer::onClick);
    // Only the topmost visible layer takes a double press: a player who closes one screen after the other in a hurry doesn't
    // want to leave the game.
    auto topmost = std::ranges::find_if(pressed, &CustomLayer::isVisibleWithAncestors);
    if (topmost != pressed.end() && *topmost == this)
        keyBackDoubleClicked();
}

// All layers wait for a second press until the same frame. The first layer that is called here acts for all of them.
void CustomLayer::onClick(float)
{
    std::vector<Ref<CustomLayer>> layers;
    for (CustomLayer* layer : std::exchange(pressed, {}))
        if (layer->isVisibleWithAncestors())
            layers.emplace_back(layer);
    if (layers.empty() || ignoresBackKey(*layers.front()) || FightManager::isShowing())
        return;
    for (const Ref<CustomLayer>& layer : layers) {
        passesOn = false;
        if (layer->m_singleClickable)
            layer->keyBackSingleClicked();
        if (!passesOn)
            return;
    }
}

bool CustomLayer::isLeaving(const Node& screen)
{
    if (pressed.empty() || !pressed.front()->isWaiting() || ignoresBackKey(*pressed.front()))
        return false;
    const Node* node = pressed.front();
    while (node && node != &screen)
        node = node->getParent();
    return node;
}

void CustomLayer::onExit()
{
    // Forgets the press for this layer and for those below it: the player pressed the key to close this layer, not the lower ones.
    pressed.erase(std::ranges::find(pressed, this), pressed.end());
    Layer::onExit();
}
