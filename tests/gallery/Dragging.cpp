#include "gallery/Dragging.h"

#include "decor/CCBlockMenu.h"
#include "decor/TextInputBox.h"
#include "dialogs/DialogBase.h"
#include "dialogs/GlassPane.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "engine/touch/TouchDispatcher.h"
#include "stage/Buttons.h"

#include <algorithm>

using namespace engine;

namespace {

// How much longer the content is than the visible part, on the axes on which the list can be dragged
Size excessOf(const Scroller& list)
{
    constexpr float rounding = 1;
    const Point end = list.getMinContainerOffset();
    auto excess = [&](ScrollDirection other, float offset) { return list.getDirection() == other ? 0 : std::max(-offset - rounding, 0.f); };
    return { excess(ScrollDirection::Vertical, end.x), excess(ScrollDirection::Horizontal, end.y) };
}

// Collects all lists that can be scrolled, from back to front. A layer that keeps touches from everything below it
// empties the collection.
void collectLists(Node& node, std::vector<Ref<Scroller>>& lists)
{
    if (!node.isVisible())
        return;
    if (as<CCBlockMenu>(&node) || as<GlassPane>(&node) || as<DialogBase>(&node))
        lists.clear();
    auto* list = as<Scroller>(&node);
    if (list && !as<TextInputBox>(&node) && !(excessOf(*list) == Size {}))
        lists.emplace_back(list);
    for (const Ref<Node>& child : node.getChildren())
        collectLists(*child, lists);
}

bool followsFinger(const Scroller& list, Point from, Point way)
{
    constexpr int steps = 4;
    TouchDispatcher& touches = Director::instance().getTouchDispatcher();
    const Point before = list.getContentOffset();
    touches.began(0, from);
    for (int step = 1; step <= steps; ++step)
        touches.moved(0, from + way * (static_cast<float>(step) / steps));
    const bool hasMoved = list.getContentOffset() != before;
    touches.cancelled(0); // cancelled rather than ended, so that no button is pressed
    return hasMoved;
}

// Tries several places, since buttons or other lists may lie there, and both directions, since the list may be at one
// of its ends
bool canBeDragged(const Scroller& list)
{
    constexpr float length = 48;
    const Size excess = excessOf(list);
    const Point way = excess.height > 0 ? Point { 0, length } : Point { length, 0 };
    const Size view = list.getViewSize();
    const Rect screen { {}, Director::instance().getDesignSize() };
    for (float x : { 0.5f, 0.2f, 0.8f })
        for (float y : { 0.5f, 0.2f, 0.8f }) {
            const Point from = list.toWorld({ view.width * x, view.height * y });
            if (screen.contains(from) && (followsFinger(list, from, way) || followsFinger(list, from, Point {} - way)))
                return true;
        }
    return !screen.contains(list.toWorld({ view.width / 2, view.height / 2 }));
}

} // namespace

std::string whatCannotBeDragged()
{
    std::vector<Ref<Scroller>> lists;
    if (Scene* scene = Director::instance().getRunningScene())
        collectLists(*scene, lists);
    auto stuck = std::ranges::find_if(lists, [](const Ref<Scroller>& list) { return !canBeDragged(*list); });
    return stuck == lists.end() ? "" : nameOfClass(*(*stuck)->getParent()) + "/" + nameOfClass(**stuck);
}
