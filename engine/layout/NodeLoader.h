#pragma once

#include "engine/layout/LayoutProperty.h"
#include "engine/scene/Node.h"

#include <string>

namespace engine {

// Makes the nodes that stand under one element name in layout documents. The engine's own elements have
// theirs; the game registers more for its own classes, each once, while the program loads:
//
//   static const NodeLoader::Registration scrollMenu("CCScrollMenu", make<LoaderOf<CCScrollMenu>>());
class NodeLoader : public Object {
public:
    virtual Ref<Node> createNode() const { return Node::create(); }
    // False where nodes of this kind have no such property. The properties come in the order in which
    // they are written, before the node has a parent or children.
    virtual bool setProperty(Node& node, const LayoutProperty& property) const;

    // Null where no loader has the name.
    static const NodeLoader* find(std::string_view element);

    struct Registration {
        Registration(const std::string& element, const Ref<NodeLoader>& loader);
    };
};

// For a class that has the same properties as its base.
template <class T, class Base = NodeLoader> class LoaderOf : public Base {
public:
    Ref<Node> createNode() const override { return T::create(); }
};

} // namespace engine
