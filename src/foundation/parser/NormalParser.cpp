/*
 * Runs the steps of reading an element in a fixed order. Derived parsers override single steps, or
 * normalParse to supply another object.
 */
#include "parser/NormalParser.h"

#include "parser/XmlContext.h"

engine::Ref<engine::Object> NormalParser::parse(const XmlElement& element, XmlContext* context, engine::Object* parent)
{
    return normalParse(element, context, parent);
}

engine::Ref<engine::Object> NormalParser::normalParse(const XmlElement& element, XmlContext* context, engine::Object* object)
{
    parserAttribute(element, context, object);
    parseChildContent(element, context, object);
    // Comes last, so the object is bound only once its attributes and children are read.
    bindToContext(element, context, object);
    return engine::Ref<engine::Object>(object);
}

void NormalParser::bindToContext(const XmlElement& element, XmlContext* context, engine::Object* object)
{
    if (context && object)
        context->bindParsed(element, object);
}
