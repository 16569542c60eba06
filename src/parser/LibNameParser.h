#pragma once

#include "parser/NormalParser.h"

// Element "lib": a list of name parts, from which random role names are put together.
class LibNameParser : public NormalParser {
public:
    static constexpr const char* CLASS_NAME = "lib";
    void parserAttribute(const XmlElement& element, XmlContext* context, engine::Object* object) override;
};
