/*
 * Keeps the loaders by element name and applies the properties common to all nodes. Registration
 * objects fill the map and find looks a loader up. Its setProperty searches a table of setters,
 * each of which reads the value in the form it needs and hands it to the node. A derived loader
 * such as MenuItemLoader tries its own names first and then falls back to this one.
 */
#include "engine/layout/NodeLoader.h"

#include <map>

namespace engine {

namespace {

using Loaders = std::map<std::string, Ref<NodeLoader>, std::less<>>;

Loaders& loaders()
{
    // Made at the first call, because registrations in other source files can run before this
    // file's static objects are set up. It is never deleted, so it also outlasts them.
    static auto* loaders = new Loaders;
    return *loaders;
}

struct Setter {
    std::string_view name;
    void (*set)(Node&, const LayoutProperty&);
};

using Property = const LayoutProperty&;

void setPair(Node& node, void (Node::*set)(float, float), Point pair) { (node.*set)(pair.x, pair.y); }

void setCascading(Node& node, bool on)
{
    node.setColorCascading(on);
    node.setOpacityCascading(on);
}

// Opacity is clamped before the cast, which would otherwise wrap around: 256 would become 0
// instead of 255.
constexpr Setter setters[] = {
    { "tag", [](Node& node, Property p) { node.setTag(p.integer()); } },
    { "at", [](Node& node, Property p) { node.setPosition(p.point()); } },
    { "size", [](Node& node, Property p) { node.setContentSize(p.size()); } },
    { "anchor", [](Node& node, Property p) { node.setAnchorPoint(p.pair()); } },
    { "scale", [](Node& node, Property p) { setPair(node, &Node::setScale, p.pair()); } },
    { "rotation", [](Node& node, Property p) { setPair(node, &Node::setRotation, p.pair()); } },
    { "skew", [](Node& node, Property p) { setPair(node, &Node::setSkew, p.pair()); } },
    { "z", [](Node& node, Property p) { node.setZOrder(p.integer()); } },
    { "visible", [](Node& node, Property p) { node.setVisible(p.flag()); } },
    { "color", [](Node& node, Property p) { node.setColor(p.color()); } },
    { "opacity", [](Node& node, Property p) { node.setOpacity(static_cast<std::uint8_t>(std::clamp(p.integer(), 0, 255))); } },
    { "cascade", [](Node& node, Property p) { setCascading(node, p.flag()); } },
};

} // namespace

bool NodeLoader::setProperty(Node& node, const LayoutProperty& property) const
{
    for (const Setter& setter : setters) {
        if (setter.name != property.name)
            continue;
        setter.set(node, property);
        return true;
    }
    return false;
}

const NodeLoader* NodeLoader::find(std::string_view element)
{
    auto found = loaders().find(element);
    return found == loaders().end() ? nullptr : found->second.get();
}

// A later registration of the same name replaces the earlier one.
NodeLoader::Registration::Registration(const std::string& element, const Ref<NodeLoader>& loader) { loaders()[element] = loader; }

} // namespace engine
