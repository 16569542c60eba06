/*
 * Runs the registered creator, or returns null if there is none.
 */
#include "classLoad/Class.h"

#include "engine/base/Log.h"

engine::Ref<engine::Object> Clazz::newInstance() const
{
    if (!engine::check(m_create != nullptr, "constructor is NULL!"))
        return nullptr;
    return m_create();
}
