/*
 * Creates a screen from its registered class name and opens it, refusing unknown names and classes
 * that aren't Openable.
 */
#include "game/core/Openable.h"

#include "classLoad/ClassLoader.h"
#include "engine/base/Log.h"

using namespace engine;

bool openScreen(std::string_view className, Object* parameter)
{
    Clazz* found = ClassLoader::findClass(className);
    if (!check(found, ("no screen is called " + std::string(className)).c_str()))
        return false;
    // This reference ends with the function, so a screen that stays open needs another owner.
    Ref<Object> made = found->newInstance();
    auto* screen = as<Openable>(made);
    if (!check(screen != nullptr, "only a screen that is Openable can be opened by its name"))
        return false;
    screen->open(parameter);
    return true;
}
