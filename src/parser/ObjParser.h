#pragma once

#include "parser/NormalParser.h"

#include <string_view>

// The base of parsers whose element builds one object.
class ObjParser : public NormalParser {
public:
    engine::Ref<engine::Object> normalParse(const XmlElement& element, XmlContext* context, engine::Object* parent) override;
    void parseChildContent(const XmlElement& element, XmlContext* context, engine::Object* object) override;

    // The empty object.
    virtual engine::Ref<engine::Object> loadObj() = 0;
    // Attaches a child element's object. Parsers whose elements have children override it; one that keeps
    // none of them overrides it to do nothing.
    virtual void bindChild(engine::Object* parent, std::string_view childName, engine::Object* child);
};
