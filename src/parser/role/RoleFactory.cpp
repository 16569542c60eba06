/*
 * Fills the experience table that Role keeps for all roles from the comma-separated level_exps;
 * without that attribute the table isn't touched.
 */
#include "parser/role/RoleFactory.h"

#include "classLoad/ClassLoader.h"
#include "kit/str_kit.h"
#include "sample/role/Role.h"

#include <tinyxml2.h>

namespace {
Delegating<RoleFactory> _RoleFactory(RoleFactory::CLASS_NAME);
}

void RoleFactory::parserAttribute(const tinyxml2::XMLElement& element, XmlContext*, engine::Object*)
{
    if (const char* experience = element.Attribute("level_exps"))
        str_kit::setLLIntArrayContent(Role::getExpArray(), experience, ",");
}
