/*
 * Makes an empty String and copies the element's text into it.
 */
#include "parser/StringParser.h"

#include "classLoad/ClassLoader.h"
#include "engine/base/Values.h"

#include <tinyxml2.h>

using namespace engine;

namespace {
Delegating<StringParser> _StringParser(StringParser::CLASS_NAME);
}

Ref<Object> StringParser::loadObj()
{
    return make<String>();
}

void StringParser::parseChildContent(const tinyxml2::XMLElement& element, XmlContext*, Object* object)
{
    // GetText gives null for an empty element, whose value then stays as it was made.
    if (const char* text = element.GetText())
        static_cast<String*>(object)->value = text;
}
