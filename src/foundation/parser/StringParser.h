#pragma once

#include "parser/ObjParser.h"

// Reads the element "string": a text with an id.
class StringParser : public ObjParser {
public:
    static constexpr const char* CLASS_NAME = "string";
    void parseChildContent(const XmlElement& element, XmlContext* context, engine::Object* object) override;
    engine::Ref<engine::Object> loadObj() override;
};
