#pragma once

#include "parser/Parser.h"

// Reads an element in three steps: its attributes, its children, its id.
class NormalParser : public Parser {
public:
    engine::Ref<engine::Object> parse(const XmlElement& element, XmlContext* context, engine::Object* parent) override;

    virtual engine::Ref<engine::Object> normalParse(const XmlElement& element, XmlContext* context, engine::Object* object);
    virtual void parserAttribute(const XmlElement&, XmlContext*, engine::Object*) { }
    virtual void parseChildContent(const XmlElement&, XmlContext*, engine::Object*) { }

protected:
    // Makes the object available under the element's "id". With load="factory", the context returns copies of it.
    static void bindToContext(const XmlElement& element, XmlContext* context, engine::Object* object);
};
