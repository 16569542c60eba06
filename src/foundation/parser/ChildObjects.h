#pragma once

#include "engine/base/Log.h"
#include "parser/Parser.h"
#include "parser/XmlContext.h"

#include <strings.h>

#include <vector>

// Parses the child elements and adds their objects to the list, if they have the list's class.
template <class T> void parseInto(std::vector<engine::Ref<T>>& list, const XmlElement& element, XmlContext* context, engine::Object* parent)
{
    for (XmlElement child : element) {
        if (strcasecmp(child.name(), "text") == 0)
            continue;
        Parser* parser = XmlContext::getObjParser(child.name());
        if (!engine::check(parser != nullptr, "parser==NULL"))
            continue;
        engine::Ref<engine::Object> object = parser->parse(child, context, parent);
        if (auto* item = engine::as<T>(object))
            list.emplace_back(item);
    }
}
