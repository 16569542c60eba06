#pragma once

#include "engine/base/Object.h"
#include "sample/ToString.h"

class XmlContext;
class XmlElement;

// Turns the XML elements of one name into objects or into entries of static tables. One instance serves
// the whole process and keeps no state of its own between elements.
//
// Data files are read by name: each parser class has a CLASS_NAME, the element's name, and registers
// itself under it (Delegating in classLoad/ClassLoader.h).
class Parser : public engine::Object, public ToString {
public:
    // The context takes objects with an id; it may be null. The parent is the enclosing element's object
    // or null. Returns null where the element makes no object.
    virtual engine::Ref<engine::Object> parse(const XmlElement& element, XmlContext* context, engine::Object* parent);
    std::string toString() const override;
};
