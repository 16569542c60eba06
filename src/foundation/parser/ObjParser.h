#pragma once

#include "parser/NormalParser.h"

#include <string_view>

// Base class of parsers that make one object from an element.
class ObjParser : public NormalParser {
public:
    engine::Ref<engine::Object> normalParse(const XmlElement& element, XmlContext* context, engine::Object* parent) override;
    void parseChildContent(const XmlElement& element, XmlContext* context, engine::Object* object) override;

    // Makes the object, still without any values.
    virtual engine::Ref<engine::Object> loadObj() = 0;
    // Called with the object of each child element. Parsers whose elements have children have to override it, even if
    // they don't need the children's objects.
    virtual void bindChild(engine::Object* parent, std::string_view childName, engine::Object* child);
};
