#pragma once

#include "parser/Parser.h"

// Reads an element in a fixed order: attributes, children, then its id.
class NormalParser : public Parser {
public:
    engine::Ref<engine::Object> parse(const XmlElement& element, XmlContext* context, engine::Object* parent) override;

    virtual engine::Ref<engine::Object> normalParse(const XmlElement& element, XmlContext* context, engine::Object* object);
    virtual void parserAttribute(const XmlElement&, XmlContext*, engine::Object*) { }
    virtual void parseChildContent(const XmlElement&, XmlContext*, engine::Object*) { }

protected:
    // Binds the object under the element's "id". With load="factory" the context hands out copies of it.
    static void bindToContext(const XmlElement& element, XmlContext* context, engine::Object* object);
};
