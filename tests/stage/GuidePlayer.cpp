/*
 * Finds out from the state of the screen where one tap brings a tutorial on, and makes that tap.
 * Nothing is remembered between calls, so a caller repeats them until the tutorial is where he
 * wants it. What lies above the tutorial goes first: the busy ring, then a fight, then a modal
 * dialog. All three public functions get the display from openDisplay(), so they agree on when a
 * step can be tapped.
 */
#include "stage/GuidePlayer.h"

#include "dialogs/AnimationLayer.h"
#include "dialogs/OnTop.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "engine/widget/MenuItem.h"
#include "game/core/Global.h"
#include "game/guide/GuideDisplay.h"
#include "game/guide/GuideTarget.h"
#include "stage/Press.h"

using namespace engine;

namespace {

constexpr Point besideEverything { 320, 4 };

// Searches depth first, the node itself before its children, and gives the first match or null.
// The tree still owns the result.
template <class T> T* findIn(Node& node)
{
    if (auto* found = as<T>(&node))
        return found;
    for (const Ref<Node>& child : node.getChildren())
        if (T* found = findIn<T>(*child))
            return found;
    return nullptr;
}

// Taps for so long that a button has grown under the finger.
void tap(Point place) { pressFor(0.3f, place); }

// The tutorial's display; null while it shows nothing that can be tapped.
GuideDisplay* openDisplay()
{
    Scene* scene = Director::instance().getRunningScene();
    if (!scene || AnimationLayer::instance()->isVisible() || Global::isFighting || isModalOpen())
        return nullptr;
    auto* display = findIn<GuideDisplay>(*scene);
    // The step is tested here, so callers may use getStep() without a test of their own.
    return display && display->getStep() && display->isTouchEnable() ? display : nullptr;
}

} // namespace

std::string waitingGuideStep()
{
    const GuideDisplay* display = openDisplay();
    return display ? display->getStep()->getId() : "";
}

std::string followGuide()
{
    if (AnimationLayer::instance()->isVisible())
        return {};
    if (Global::isFighting) { // taps on through the speaker's texts, and closes the fight's result
        auto button = GuideTarget::find("fight_close");
        tap(button ? button->centre() : besideEverything);
        return {};
    }
    if (isModalOpen()) {
        auto button = GuideTarget::find("confirm");
        tap(button ? button->centre() : besideEverything);
        return {};
    }
    constexpr int waitsForEvents = 3;
    const GuideDisplay* display = openDisplay();
    // A step of this type gets no tap, and its id isn't returned either.
    if (!display || display->getStep()->getType() == waitsForEvents)
        return {};
    // Copied before the tap, which may already bring the next step.
    std::string step = display->getStep()->getId();
    tap(display->isFullTouch() ? besideEverything : display->getRect().centre());
    return step;
}

bool leaveGuide()
{
    GuideDisplay* display = openDisplay();
    // The first menu item inside the display counts as the button that ends the tutorial.
    auto* corner = display ? findIn<MenuItem>(*display) : nullptr;
    if (corner)
        tap(corner->toWorld({ corner->getContentSize().width / 2, corner->getContentSize().height / 2 }));
    // Only compared with null, since the tap may have removed the button.
    return corner;
}
