/*
 * Runs the matching parser for each child and drops the object it returns, so a child lasts only
 * through what its own parser binds or stores. The list makes no object itself and hands the
 * enclosing parent on.
 */
#include "parser/ObjectsParser.h"

#include "classLoad/ClassLoader.h"
#include "engine/base/Log.h"
#include "parser/XmlContext.h"

#include <strings.h>
#include <tinyxml2.h>

using namespace engine;

namespace {
Delegating<ObjectsParser> _ObjectsParser(ObjectsParser::CLASS_NAME);
}

Ref<Object> ObjectsParser::parse(const tinyxml2::XMLElement& element, XmlContext* context, Object* parent)
{
    for (auto* child = element.FirstChildElement(); child; child = child->NextSiblingElement()) {
        if (strcasecmp(child->Name(), "text") == 0)
            continue;
        Parser* parser = XmlContext::getObjParser(child->Name());
        // An unknown element is logged by name and skipped, and its siblings are still read.
        if (!parser) {
            logError("parser=NULL  childNode->name=%s", child->Name());
            check(false, "parser==NULL");
            continue;
        }
        parser->parse(*child, context, parent);
    }
    return nullptr;
}
