#pragma once

#include "parser/Parser.h"

// Element "objects": a list of elements of any kind, each of which binds itself by its id.
class ObjectsParser : public Parser {
public:
    static constexpr const char* CLASS_NAME = "objects";
    engine::Ref<engine::Object> parse(const XmlElement& element, XmlContext* context, engine::Object* parent) override;
};
