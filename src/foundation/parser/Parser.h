#pragma once

#include "engine/base/Object.h"
#include "parser/sample/ToString.h"

class XmlContext;
class XmlElement;

// Makes objects, or entries of static tables, from all XML elements with one name. Each parser class has one instance,
// which keeps nothing between two elements.
//
// A parser class has the element's name as its CLASS_NAME, and is registered under it with Delegating
// (classLoad/ClassLoader.h).
class Parser : public engine::Object, public ToString {
public:
    // Objects with an id are added to the context, which may be null. The parent is the object of the enclosing
    // element, or null. Returns null if the element makes no object.
    virtual engine::Ref<engine::Object> parse(const XmlElement& element, XmlContext* context, engine::Object* parent);
    std::string toString() const override;
};
