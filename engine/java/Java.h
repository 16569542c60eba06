#pragma once

#include <optional>
#include <string>
#include <variant>
#include <vector>

struct JavaVM_;

namespace engine {

// An argument of a Java method, or its result. Texts are UTF-8.
using JavaValue = std::variant<std::monostate, bool, int, float, double, std::string>;

namespace detail {
// The caller puts a value of the wanted type into `answer`, so that the method's result is read as this type.
bool callJava(const char* classPath, const char* method, const std::vector<JavaValue>& arguments, JavaValue& answer);
} // namespace detail

// Sets the Java virtual machine that runs the program's Java side. Until then, calls find no Java method.
void setJavaMachine(JavaVM_* machine);

// Calls a static Java method. Its signature follows from the types of the arguments and of the answer:
//
//     std::optional<std::string> name = callJava<std::string>("org/example/Person", "getName", 7);
//
// Returns no value if the method doesn't exist, if it fails (the log says why) or if it returns a null text. If no type
// is given for the answer, it returns whether the method ran.
template <class Answer = void, class... Arguments> auto callJava(const char* classPath, const char* method, const Arguments&... arguments)
{
    JavaValue answer;
    if constexpr (std::is_void_v<Answer>) {
        return detail::callJava(classPath, method, { JavaValue(arguments)... }, answer);
    } else {
        answer.emplace<Answer>();
        bool answered = detail::callJava(classPath, method, { JavaValue(arguments)... }, answer);
        return answered ? std::optional(std::get<Answer>(std::move(answer))) : std::nullopt;
    }
}

} // namespace engine
