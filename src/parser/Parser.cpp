/*
 * Gives parsers their defaults: a parse that isn't overridden reports this and returns null, and
 * toString names the class.
 */
#include "parser/Parser.h"

#include "engine/base/Log.h"

engine::Ref<engine::Object> Parser::parse(const tinyxml2::XMLElement&, XmlContext*, engine::Object*)
{
    engine::check(false, "not implement function parse");
    return nullptr;
}

std::string Parser::toString() const
{
    return "<" + classNameOf(*this) + ">";
}
