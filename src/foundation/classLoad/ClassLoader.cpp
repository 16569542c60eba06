#include "classLoad/ClassLoader.h"
#include "classLoad/ClassNames.h"

#include "engine/base/Log.h"

#include <map>
#include <string>

namespace {

// Made at the first call, as classes of other source files may register before this file's variables exist.
auto& classMap()
{
    static auto* classes = new std::map<std::string, engine::Ref<Clazz>, std::less<>>;
    return *classes;
}

} // namespace

void ClassLoader::RegistClass(std::string_view name, Clazz::Creator create)
{
    engine::check(!findClass(name), "class is exist!");
    classMap().insert_or_assign(std::string(name), engine::make<Clazz>(create));
}

Clazz* ClassLoader::findClass(std::string_view name)
{
    auto found = classMap().find(name);
    return found == classMap().end() ? nullptr : found->second.get();
}

std::vector<std::string_view> classNames()
{
    std::vector<std::string_view> all;
    for (const auto& [name, creator] : classMap())
        all.push_back(name);
    return all;
}
