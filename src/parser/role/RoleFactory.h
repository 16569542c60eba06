#pragma once

#include "parser/sample/FactoryInstance.h"

// Element "roleFactory": the templates of roles, and the rules of their levels.
class RoleFactory : public FactoryInstance<RoleFactory> {
public:
    static constexpr const char* CLASS_NAME = "roleFactory";
    void parserAttribute(const XmlElement& element, XmlContext* context, engine::Object* object) override;
};
