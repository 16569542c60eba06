#pragma once

#include "parser/Parser.h"

// Reads an element in a fixed order: attributes, children, then its id.
class NormalParser : public Parser {
public:
    engine::Ref<engine::Object> parse(const tinyxml2::XMLElement& element, XmlContext* context, engine::Object* parent) override;

    virtual engine::Ref<engine::Object> normalParse(const tinyxml2::XMLElement& element, XmlContext* context, engine::Object* object);
    virtual void parserAttribute(const tinyxml2::XMLElement&, XmlContext*, engine::Object*) { }
    virtual void parseChildContent(const tinyxml2::XMLElement&, XmlContext*, engine::Object*) { }

protected:
    // Binds the object under the element's "id". With load="factory" the context hands out copies of it.
    static void bindToContext(const tinyxml2::XMLElement& element, XmlContext* context, engine::Object* object);
};
