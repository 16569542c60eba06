#pragma once

#include "parser/sample/FactoryInstance.h"

// Reads the element "roleFactory": the templates of roles, and many of the game's rules.
class RoleFactory : public FactoryInstance<RoleFactory> {
public:
    static constexpr const char* CLASS_NAME = "roleFactory";
    void parserAttribute(const XmlElement& element, XmlContext* context, engine::Object* object) override;
};
