#pragma once

#include "parser/NormalParser.h"

// Reads the element "lib": a list of parts of names. Random names for roles are made from these lists.
class LibNameParser : public NormalParser {
public:
    static constexpr const char* CLASS_NAME = "lib";
    void parserAttribute(const XmlElement& element, XmlContext* context, engine::Object* object) override;
};
