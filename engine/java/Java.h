#pragma once

#include <optional>
#include <string>
#include <variant>
#include <vector>

struct JavaVM_;

namespace engine {

// What travels to Java and back. Texts are UTF-8.
using JavaValue = std::variant<std::monostate, bool, int, float, double, std::string>;

namespace detail {
// The answer comes as the kind of value that is put in.
bool callJava(const char* classPath, const char* method, const std::vector<JavaValue>& arguments, JavaValue& answer);
} // namespace detail

// The machine that runs the program's Java side. Until it is set, every method counts as missing.
void setJavaMachine(JavaVM_* machine);

// Calls a static Java method, whose signature follows from the types of what is given and asked:
//
//     std::optional<std::string> name = callJava<std::string>("org/example/Person", "getName", 7);
//
// Nothing comes back where there is no such method, where it fails (a log line says why) and for a null text.
// Without an answer's type it tells whether the method ran.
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
