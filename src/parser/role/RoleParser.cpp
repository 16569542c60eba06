/*
 * Makes a Role for its element and fills in the sid and the name, leaving the name alone where the
 * attribute is absent.
 */
#include "parser/role/RoleParser.h"

#include "classLoad/ClassLoader.h"
#include "engine/base/Log.h"
#include "sample/role/Role.h"

#include <tinyxml2.h>

using namespace engine;

namespace {
Delegating<RoleParser> _RoleParser(RoleParser::CLASS_NAME);
}

Ref<Object> RoleParser::loadObj()
{
    return make<Role>();
}

void RoleParser::parserAttribute(const tinyxml2::XMLElement& element, XmlContext* context, Object* object)
{
    auto* role = as<Role>(object);
    if (!check(role != nullptr, "RoleParser role==null"))
        return;
    // The base reads the sid, which this override would otherwise leave unread.
    SampleParser::parserAttribute(element, context, object);
    if (const char* name = element.Attribute("name"))
        role->setName(name);
}
