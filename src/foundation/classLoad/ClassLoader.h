#pragma once

#include "classLoad/Class.h"

#include <string_view>

// Finds classes by name. Classes register themselves while the program is loaded.
class ClassLoader {
public:
    // If two classes have the same name, the one that registers later replaces the other.
    static void RegistClass(std::string_view name, Clazz::Creator create);
    // Returns null if no class has this name.
    static Clazz* findClass(std::string_view name);
};

// Registers class T under a name, if there is one global object like this:
//   Delegating<RoleParser> _RoleParser(RoleParser::CLASS_NAME);
template <class T> class Delegating {
public:
    explicit Delegating(std::string_view name) { ClassLoader::RegistClass(name, &Create); }
    static engine::Ref<engine::Object> Create() { return engine::make<T>(); }
};
