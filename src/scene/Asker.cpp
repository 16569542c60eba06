#include "scene/Asker.h"

#include "engine/scene/Director.h"
#include "engine/scene/Layer.h"
#include "engine/scene/Scene.h"
#include "scene/AnimationLayer.h"
#include "scene/DialogBase.h"
#include "scene/GlassPane.h"
#include "scene/PopupScreen.h"
#include "scene/SlidingScreen.h"
#include "scene/main/MainScene.h"
#include "ui/GuideLayer.h"

#include <limits>

using namespace engine;

namespace {

// Whether a screen is on its way out, even if it hasn't begun to move.
bool isClosing(Node& screen)
{
    auto* page = as<SlidingScreen>(&screen);
    auto* popup = as<PopupScreen>(&screen);
    return (page && page->isClosing()) || (popup && popup->isClosing());
}

bool isScreen(const Ref<Node>& node)
{
    return as<Layer>(node) && !isClosing(*node) && !as<GlassPane>(node) && !as<DialogBase>(node) && !as<AnimationLayer>(node)
        && !as<GuideLayer>(node);
}

Node* highestScreen(const Node& stage, int lowest)
{
    Node* highest = nullptr;
    for (const Ref<Node>& child : stage.getChildren()) // among equal z orders, the last child is drawn on top
        if (isScreen(child) && child->getZOrder() >= (highest ? highest->getZOrder() : lowest))
            highest = child.get();
    return highest;
}

Node* screenOnTop()
{
    constexpr int pages = 100; // the lowest z order of pages, some of which lie on the main screen itself
    Scene* scene = Director::instance().getRunningScene();
    Node* screen = scene ? highestScreen(*scene, std::numeric_limits<int>::min()) : nullptr;
    Node* page = as<MainScene>(screen) ? highestScreen(*screen, pages) : nullptr;
    return page ? page : screen ? screen : scene;
}

} // namespace

Asker::Asker()
    : m_screen(screenOnTop())
    , m_height(m_screen ? m_screen->getPositionY() : 0)
{
}

// A screen that has moved down is closing, and so is one that the back key was pressed for.
bool Asker::isThere() const
{
    Ref<Node> screen = m_screen.lock();
    return screen && screen->isRunning() && screen->getPositionY() >= m_height && !isClosing(*screen) && !CustomLayer::isLeaving(*screen);
}
