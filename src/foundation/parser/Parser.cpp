/*
 * Fallback for parsers that don't override parse: it reports the call and returns null.
 */
#include "parser/Parser.h"

#include "engine/base/Log.h"

engine::Ref<engine::Object> Parser::parse(const XmlElement&, XmlContext*, engine::Object*)
{
    engine::check(false, "not implement function parse");
    return nullptr;
}

std::string Parser::toString() const { return "<" + classNameOf(*this) + ">"; }
