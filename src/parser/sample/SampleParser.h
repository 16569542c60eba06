#pragma once

#include "parser/ObjParser.h"

// The base of every parser whose object is a sample: reads its "sid".
class SampleParser : public ObjParser {
public:
    void parserAttribute(const XmlElement& element, XmlContext* context, engine::Object* object) override;
};
