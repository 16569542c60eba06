/*
 * Names the dynamic class of an object.
 */
#include "parser/sample/ToString.h"

#include <cxxabi.h>

#include <cstdlib>
#include <memory>
#include <typeinfo>

std::string classNameOf(const ToString& object)
{
    const char* mangled = typeid(object).name();
    // __cxa_demangle allocates the name with malloc, hence std::free. If it fails, it returns
    // null, and the mangled name is used.
    std::unique_ptr<char, decltype(&std::free)> name(abi::__cxa_demangle(mangled, nullptr, nullptr, nullptr), std::free);
    return name ? name.get() : mangled;
}
