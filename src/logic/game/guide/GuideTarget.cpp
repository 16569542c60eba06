#include "game/guide/GuideTarget.h"

#include "decor/CCBlockMenu.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "engine/text/Label.h"
#include "engine/widget/Scroller.h"
#include "game/core/Global.h"
#include "ui/GuideLayer.h"

#include <algorithm>
#include <map>
#include <ranges>

using namespace engine;

namespace {

std::map<std::string, Weak<Node>>& namedControls()
{
    static std::map<std::string, Weak<Node>> controls;
    return controls;
}

Rect boundsOf(const Node& node)
{
    Size size = node.getContentSize();
    Point a = node.toWorld({});
    Point b = node.toWorld({ size.width, size.height });
    return { { std::min(a.x, b.x), std::min(a.y, b.y) }, { std::abs(b.x - a.x), std::abs(b.y - a.y) } };
}

float distance(const Rect& area, Point place)
{
    float x = std::max({ area.left() - place.x, 0.f, place.x - area.right() });
    float y = std::max({ area.bottom() - place.y, 0.f, place.y - area.top() });
    return x + y;
}

// Whether the middle of a text can be seen. In a list, it can be scrolled away.
bool isInSight(const Node& text)
{
    const Point place = boundsOf(text).centre();
    const Node* node = text.getParent();
    while (node && !(as<const Scroller>(node) && !boundsOf(*node).contains(place)))
        node = node->getParent();
    return !node && Rect { {}, Director::instance().getDesignSize() }.contains(place);
}

// Collects what the tutorial can point at, from back to front. A full screen hides all that lies below it.
struct Picture {
    std::string text;
    const Node* control = nullptr;
    std::vector<Rect> items;
    std::optional<Rect> found;
    std::optional<Point> label;
    bool isCovered = false; // a full screen lies over the main screen

    void look(Node& node)
    {
        if (!node.isVisible() || as<GuideLayer>(&node))
            return;
        if (as<CCBlockMenu>(&node)) {
            items.clear();
            found.reset();
            label.reset();
            isCovered = true;
        }
        auto* item = as<MenuItem>(&node);
        if (item && item->isEnabled())
            items.push_back(boundsOf(node));
        if (&node == control)
            found = boundsOf(node);
        auto* words = as<Label>(&node);
        if (words && !text.empty() && words->getString() == text && isInSight(node))
            label = boundsOf(node).centre();
        for (const Ref<Node>& child : node.getChildren())
            look(*child);
    }
};

} // namespace

static std::optional<Rect> findCloseButton()
{
    Director& director = Director::instance();
    Picture picture;
    if (director.getRunningScene())
        picture.look(*director.getRunningScene());
    Point corner { 606, director.getDesignSize().height - 32 }; // where every screen has its close button
    auto button = std::ranges::find_if(picture.items | std::views::reverse, [corner](const Rect& item) {
        constexpr float widest = 200; // a wider item covers the whole screen, so it is no close button
        return item.contains(corner) && item.size.width < widest;
    });
    return picture.isCovered && button != std::ranges::rend(picture.items) ? std::optional(*button) : std::nullopt;
}

void GuideTarget::name(const std::string& name, Node& control) { namedControls()[name] = &control; }

std::optional<Rect> GuideTarget::find(const std::string& target)
{
    if (target == closeButton)
        return findCloseButton();
    bool isNamed = target.starts_with("#");
    Ref<Node> control = isNamed ? namedControls()[target.substr(1)].lock() : nullptr;
    Scene* scene = Director::instance().getRunningScene();
    if (!scene || (isNamed && !control))
        return {};
    Picture picture { isNamed ? "" : Global::translate(target), control.get(), {}, {}, {} };
    picture.look(*scene);
    if (isNamed || !picture.label)
        return picture.found;
    // The tutorial points at the smallest control under the text, or else the nearest one, since some controls have their name below them.
    constexpr float farthest = 70;
    auto rank = [&](const Rect& item) { return std::pair(distance(item, *picture.label), item.size.width * item.size.height); };
    auto best = std::ranges::min_element(picture.items, {}, rank);
    if (best == picture.items.end() || distance(*best, *picture.label) > farthest)
        return {};
    return *best;
}
