/*
 * Builds scenes that take over the director's visible size once, in init, and that can be given a
 * screen as their child.
 */
#include "engine/scene/Scene.h"

#include "engine/scene/Director.h"

namespace engine {

Ref<Scene> Scene::create() { return createNode<Scene>(); }

Ref<Scene> Scene::createWith(const Ref<Node>& screen)
{
    auto scene = create();
    scene->addChild(screen);
    return scene;
}

bool Scene::init()
{
    setAnchorIgnoredForPosition(true);
    setAnchorPoint(0.5f, 0.5f);
    setContentSize(Director::instance().getVisibleSize());
    return true;
}

} // namespace engine
