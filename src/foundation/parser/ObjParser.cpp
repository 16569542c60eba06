/*
 * Makes a new object for each element, then lets NormalParser fill it. Children are parsed with
 * that object as their parent and handed to bindChild one by one, in document order.
 */
#include "parser/ObjParser.h"

#include "engine/base/Log.h"
#include "parser/XmlContext.h"

using namespace engine;

Ref<Object> ObjParser::normalParse(const XmlElement& element, XmlContext* context, Object*)
{
    Ref<Object> object = loadObj();
    if (!check(object, "loadObj err"))
        return nullptr;
    return NormalParser::normalParse(element, context, object.get());
}

void ObjParser::parseChildContent(const XmlElement& element, XmlContext* context, Object* object)
{
    for (XmlElement child : element) {
        Parser* parser = XmlContext::getObjParser(child.name());
        if (!check(parser != nullptr, "parser==NULL"))
            continue;
        // May be null if the child makes no object; bindChild is called even then.
        Ref<Object> childObject = parser->parse(child, context, object);
        bindChild(object, child.name(), childObject.get());
    }
}

void ObjParser::bindChild(Object*, std::string_view, Object*) { check(false, "not implement function bindChild"); }
