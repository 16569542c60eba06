#pragma once

#include "parser/ObjParser.h"

// Element "string": a text, bound under its id.
class StringParser : public ObjParser {
public:
    static constexpr const char* CLASS_NAME = "string";
    void parseChildContent(const XmlElement& element, XmlContext* context, engine::Object* object) override;
    engine::Ref<engine::Object> loadObj() override;
};
