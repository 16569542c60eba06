#pragma once

#include "parser/Parser.h"

// Reads the element "objects", a list of any elements. Each of them is available under its own id.
class ObjectsParser : public Parser {
public:
    static constexpr const char* CLASS_NAME = "objects";
    engine::Ref<engine::Object> parse(const XmlElement& element, XmlContext* context, engine::Object* parent) override;
};
