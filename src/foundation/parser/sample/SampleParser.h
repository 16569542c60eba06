#pragma once

#include "parser/ObjParser.h"

// Base class of all parsers that make samples. Reads the attribute "sid".
class SampleParser : public ObjParser {
public:
    void parserAttribute(const XmlElement& element, XmlContext* context, engine::Object* object) override;
};
