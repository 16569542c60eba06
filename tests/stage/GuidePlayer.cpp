#include "stage/GuidePlayer.h"

#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "engine/touch/TouchDispatcher.h"
#include "game/core/Global.h"
#include "game/task/GuideDisplay.h"
#include "game/task/GuideTarget.h"
#include "scene/AnimationLayer.h"

using namespace engine;

namespace {

GuideDisplay* displayOn(Scene& scene)
{
    for (const Ref<Node>& child : scene.getChildren())
        if (auto* display = as<GuideDisplay>(child))
            return display;
    return nullptr;
}

void tap(Point place)
{
    TouchDispatcher& touches = Director::instance().getTouchDispatcher();
    touches.began(0, place);
    touches.ended(0, place);
}

} // namespace

std::string followGuide()
{
    constexpr Point besideEverything { 320, 20 };
    Scene* scene = Director::instance().getRunningScene();
    if (!scene || AnimationLayer::instance()->isVisible())
        return {};
    if (Global::isFighting) { // until the result is read
        if (auto button = GuideTarget::find("fight_close"))
            tap(button->centre());
        return {};
    }
    if (GuideDisplay::isModalOpen()) {
        tap(besideEverything);
        return {};
    }
    GuideDisplay* display = displayOn(*scene);
    Ref<GuideStep> step(display ? const_cast<GuideStep*>(display->getStep()) : nullptr);
    if (!step || !display->isTouchEnable())
        return {};
    tap(display->isFullTouch() ? besideEverything : display->getRect().centre());
    return step->getId();
}
