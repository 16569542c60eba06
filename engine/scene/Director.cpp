/*
 * Advances the program frame by frame and moves nodes on and off the stage. step adds to the
 * clock, runs the handed-over calls, the schedules and the actions, and then carries out a change
 * of scene; draw paints the scene and, above it, the nodes that are always shown. replaceScene
 * just notes the next scene, so the old one isn't taken off stage in the middle of its own
 * callback. end takes the stage apart again.
 */
#include "engine/scene/Director.h"

#include "engine/action/ActionManager.h"
#include "engine/base/Log.h"
#include "engine/base/MainThread.h"
#include "engine/draw/Renderer.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Scheduler.h"
#include "engine/text/ChangedTexts.h"
#include "engine/touch/KeyDispatcher.h"
#include "engine/touch/TouchDispatcher.h"

#include <algorithm>

namespace engine {

namespace {

void enterStage(Node& node)
{
    node.onEnter();
    node.onEnterTransitionDidFinish();
}

void leaveStage(Node& node)
{
    node.onExitTransitionDidStart();
    node.onExit();
    node.cleanUp();
}

} // namespace

Director& Director::instance()
{
    static auto* director = new Director; // never deleted, since nodes that live until the process ends still use it
    return *director;
}

Director::Director()
    : m_scheduler(std::make_unique<Scheduler>())
    , m_actions(std::make_unique<ActionManager>())
    , m_touches(std::make_unique<TouchDispatcher>())
    , m_keys(std::make_unique<KeyDispatcher>())
{
}

Director::~Director() = default;

Renderer& Director::getRenderer()
{
    if (!m_renderer)
        m_renderer = std::make_unique<Renderer>();
    return *m_renderer;
}

// Pixels are counted downwards and points upwards, hence the subtraction. With a frame of 1280 x
// 1920 and a design area of 640 x 960, both scales are 2, and pixel (200, 480) becomes point (100,
// 720).
Point Director::toWorld(Point pixels) const { return { pixels.x / getViewScaleX(), m_designSize.height - pixels.y / getViewScaleY() }; }

void Director::replaceScene(const Ref<Scene>& scene)
{
    if (check(scene, "the next scene is null"))
        m_nextScene = scene;
}

Scene* Director::getRunningScene() const { return m_nextScene ? m_nextScene.get() : m_scene.get(); }

void Director::enterNextScene()
{
    if (!m_nextScene)
        return;
    // The old scene leaves completely before the new one enters. m_nextScene is read after that,
    // so a replaceScene call made while the old scene leaves still takes effect here.
    if (Ref<Scene> former = std::exchange(m_scene, nullptr))
        leaveStage(*former);
    m_scene = std::exchange(m_nextScene, nullptr);
    enterStage(*m_scene);
}

void Director::addAlwaysShown(const Ref<Node>& node)
{
    if (std::find(m_alwaysShown.begin(), m_alwaysShown.end(), node) != m_alwaysShown.end())
        return;
    m_alwaysShown.push_back(node);
    enterStage(*node);
}

void Director::removeAlwaysShown(Node* node)
{
    auto found = std::find(m_alwaysShown.begin(), m_alwaysShown.end(), node);
    if (found == m_alwaysShown.end())
        return;
    // Keeps the node alive through its exit calls, since the list may have held the last
    // reference.
    Ref<Node> held = *found;
    m_alwaysShown.erase(found);
    leaveStage(*held);
}

void Director::step(float seconds)
{
    if (!m_animating)
        return;
    m_time += seconds;
    runHandedOverCalls();
    m_scheduler->update(seconds);
    m_actions->update(seconds);
    enterNextScene();
}

void Director::draw()
{
    ChangedTexts::paint();
    Renderer& renderer = getRenderer();
    renderer.beginFrame(m_frameSize, m_designSize);
    if (m_scene)
        m_scene->visit(renderer, {});
    for (const Ref<Node>& node : std::vector<Ref<Node>>(m_alwaysShown))
        node->visit(renderer, {});
    renderer.endFrame();
}

void Director::end()
{
    while (!m_alwaysShown.empty())
        removeAlwaysShown(m_alwaysShown.back().get());
    // A scene that is still waiting never entered the stage, so it is dropped without exit calls.
    m_nextScene = nullptr;
    if (Ref<Scene> scene = std::exchange(m_scene, nullptr))
        leaveStage(*scene);
    m_touches->forgetTouches();
}

} // namespace engine
