/*
 * Declares the parser that makes a Role from its element, on top of the sid reading in
 * SampleParser.
 */
#pragma once

#include "parser/sample/SampleParser.h"

// Element "role".
class RoleParser : public SampleParser {
public:
    static constexpr const char* CLASS_NAME = "role";
    void parserAttribute(const tinyxml2::XMLElement& element, XmlContext* context, engine::Object* object) override;
    engine::Ref<engine::Object> loadObj() override;
    // Empty, so a child object passed here leaves the role unchanged.
    void bindChild(engine::Object*, std::string_view, engine::Object*) override { }
};
