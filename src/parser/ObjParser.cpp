/*
 * Builds one object from an element: normalParse gets an empty one from loadObj and has the base
 * class fill it in. Children are parsed with that object as their parent, and each result goes to
 * bindChild.
 */
#include "parser/ObjParser.h"

#include "engine/base/Log.h"
#include "parser/XmlContext.h"

#include <tinyxml2.h>

using namespace engine;

Ref<Object> ObjParser::normalParse(const tinyxml2::XMLElement& element, XmlContext* context, Object*)
{
    Ref<Object> object = loadObj();
    if (!check(object, "loadObj err"))
        return nullptr;
    return NormalParser::normalParse(element, context, object.get());
}

void ObjParser::parseChildContent(const tinyxml2::XMLElement& element, XmlContext* context, Object* object)
{
    for (auto* child = element.FirstChildElement(); child; child = child->NextSiblingElement()) {
        Parser* parser = XmlContext::getObjParser(child->Name());
        if (!check(parser != nullptr, "parser==NULL"))
            continue;
        Ref<Object> childObject = parser->parse(*child, context, object);
        // A child whose parser makes no object arrives as null, so an override of bindChild must
        // allow for that.
        bindChild(object, child->Name(), childObject.get());
    }
}

void ObjParser::bindChild(Object*, std::string_view, Object*)
{
    check(false, "not implement function bindChild");
}
