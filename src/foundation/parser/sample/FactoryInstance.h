#pragma once

#include "parser/XmlContext.h"
#include "parser/sample/SampleFactory.h"

// Base class that gives a factory its function instance():
//   class RoleFactory : public FactoryInstance<RoleFactory> { static constexpr const char* CLASS_NAME = "roleFactory"; };
template <class Factory> class FactoryInstance : public SampleFactory {
public:
    FactoryInstance() { factory = static_cast<Factory*>(this); }
    // Returns null if the factory isn't registered.
    static Factory* instance() { return factory ? factory : dynamic_cast<Factory*>(XmlContext::getSampleFactory(Factory::CLASS_NAME)); }

protected:
    inline static Factory* factory = nullptr; // factories are never deleted
};
