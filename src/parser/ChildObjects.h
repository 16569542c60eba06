/*
 * Parses the child elements with the parsers registered for their names and collects the results
 * of type T in document order. Other objects stay out of the list, but their parsers have run all
 * the same, with whatever they bind in the context.
 */
#pragma once

#include "engine/base/Log.h"
#include "parser/Parser.h"
#include "parser/XmlContext.h"

#include <strings.h>
#include <tinyxml2.h>

#include <vector>

// Adds the objects of the child elements that are of the list's kind.
template <class T>
void parseInto(std::vector<engine::Ref<T>>& list, const tinyxml2::XMLElement& element, XmlContext* context, engine::Object* parent)
{
    for (auto* child = element.FirstChildElement(); child; child = child->NextSiblingElement()) {
        if (strcasecmp(child->Name(), "text") == 0)
            continue;
        Parser* parser = XmlContext::getObjParser(child->Name());
        if (!engine::check(parser != nullptr, "parser==NULL"))
            continue;
        engine::Ref<engine::Object> object = parser->parse(*child, context, parent);
        if (auto* item = engine::as<T>(object))
            list.emplace_back(item);
    }
}
