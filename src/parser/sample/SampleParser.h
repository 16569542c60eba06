#pragma once

#include "parser/ObjParser.h"

// The base of every parser whose object is a sample: reads its "sid".
class SampleParser : public ObjParser {
public:
    void parserAttribute(const tinyxml2::XMLElement& element, XmlContext* context, engine::Object* object) override;
};
