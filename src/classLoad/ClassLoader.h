#pragma once

#include "classLoad/Class.h"

#include <string_view>

// Finds classes by name. They register themselves while the program is loaded.
class ClassLoader {
public:
    // Of two classes under one name the later one holds.
    static void RegistClass(std::string_view name, Clazz::Creator create);
    // Null where there is none.
    static Clazz* findClass(std::string_view name);
};

// One global object of this kind registers T under its element name:
//   Delegating<RoleParser> _RoleParser(RoleParser::CLASS_NAME);
template <class T> class Delegating {
public:
    explicit Delegating(std::string_view name) { ClassLoader::RegistClass(name, &Create); }
    static engine::Ref<engine::Object> Create() { return engine::make<T>(); }
};
