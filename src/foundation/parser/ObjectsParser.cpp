/*
 * Hands each child element to the parser registered for its name and returns no object itself. A
 * child without a parser is logged and skipped, and the rest are still read.
 */
#include "parser/ObjectsParser.h"

#include "classLoad/ClassLoader.h"
#include "engine/base/Log.h"
#include "parser/XmlContext.h"

#include <strings.h>

using namespace engine;

namespace {
Delegating<ObjectsParser> _ObjectsParser(ObjectsParser::CLASS_NAME);
}

Ref<Object> ObjectsParser::parse(const XmlElement& element, XmlContext* context, Object* parent)
{
    for (XmlElement child : element) {
        if (strcasecmp(child.name(), "text") == 0)
            continue;
        Parser* parser = XmlContext::getObjParser(child.name());
        if (!parser) {
            logError("parser=NULL  childNode->name=%s", child.name());
            check(false, "parser==NULL");
            continue;
        }
        // Children get the parent that was passed in, as this element makes no object.
        parser->parse(child, context, parent);
    }
    return nullptr;
}
