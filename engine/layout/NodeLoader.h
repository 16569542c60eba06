#pragma once

#include "engine/layout/LayoutProperty.h"
#include "engine/scene/Node.h"

#include <string>

namespace engine {

// Makes the nodes for one element name of layout documents. The engine has loaders for its own elements; a program
// registers more for its own classes, each once, while it loads:
//
//   static const NodeLoader::Registration scrollMenu("CCScrollMenu", make<LoaderOf<CCScrollMenu>>());
class NodeLoader : public Object {
public:
    virtual Ref<Node> createNode() const { return Node::create(); }
    // Returns false if this kind of node has no such property. The properties come in the order in which the document
    // has them, before the node gets a parent.
    virtual bool setProperty(Node& node, const LayoutProperty& property) const;
    // Whether the node is of the class that this loader makes, or of one derived from it.
    virtual bool accepts(const Node&) const { return true; }

    static const NodeLoader* find(std::string_view element);

    struct Registration {
        Registration(const std::string& element, const Ref<NodeLoader>& loader);
    };
};

// The loader for a class T that has no other properties than its base class.
template <class T, class Base = NodeLoader> class LoaderOf : public Base {
public:
    Ref<Node> createNode() const override { return T::create(); }
    bool accepts(const Node& node) const override { return as<const T>(&node); }
};

} // namespace engine
