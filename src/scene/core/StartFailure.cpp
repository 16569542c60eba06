/*
 * Builds a scene with nothing but the given reason, as a label placed at the middle of the scene.
 */
#include "scene/core/StartFailure.h"

#include "engine/text/Label.h"

using namespace engine;

Ref<Scene> StartFailure::scene(const std::string& reason)
{
    auto scene = Scene::create();
    auto text = Label::create(reason, "Helvetica", 30, { 540, 0 });
    text->setPosition(scene->getContentSize().width / 2, scene->getContentSize().height / 2);
    scene->addChild(text);
    return scene;
}
