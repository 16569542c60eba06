/*
 * Turns an element's text into a String object: loadObj() makes the object, and
 * parseChildContent() sets its value unless the element has no text.
 */
#include "parser/StringParser.h"

#include "classLoad/ClassLoader.h"
#include "engine/base/Values.h"
#include "parser/XmlElement.h"

using namespace engine;

namespace {
Delegating<StringParser> _StringParser(StringParser::CLASS_NAME);
}

Ref<Object> StringParser::loadObj() { return make<String>(); }

void StringParser::parseChildContent(const XmlElement& element, XmlContext*, Object* object)
{
    if (const char* text = element.text())
        static_cast<String*>(object)->value = text;
}
