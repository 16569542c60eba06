#include "scene/Asker.h"

#include "engine/scene/Director.h"
#include "engine/scene/Layer.h"
#include "engine/scene/Scene.h"
#include "scene/AnimationLayer.h"
#include "scene/DialogBase.h"
#include "scene/GlassPane.h"

using namespace engine;

namespace {

bool isScreen(const Ref<Node>& node)
{
    return as<Layer>(node) && !as<GlassPane>(node) && !as<DialogBase>(node) && !as<AnimationLayer>(node);
}

Node* screenOnTop()
{
    Scene* scene = Director::instance().getRunningScene();
    Node* highest = nullptr;
    if (scene)
        for (const Ref<Node>& child : scene->getChildren()) // the last of those that lie equally high is above the others
            if (isScreen(child) && (!highest || child->getZOrder() >= highest->getZOrder()))
                highest = child.get();
    return highest ? highest : scene;
}

} // namespace

Asker::Asker()
    : m_screen(screenOnTop())
    , m_height(m_screen ? m_screen->getPositionY() : 0)
{
}

// One that sinks is on its way out.
bool Asker::isThere() const { return m_screen && m_screen->isRunning() && m_screen->getPositionY() >= m_height; }
