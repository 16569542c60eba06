#pragma once

#include "server/net/Listener.h"

#include <functional>
#include <optional>
#include <string>

namespace practice {

struct World;

// Answers HTTP requests. An `Answer` makes the text from the path and the form. If it returns nothing, the reply is "not found".
class HttpService {
public:
    using Answer = std::function<std::optional<std::string>(const std::string& path, const std::string& form)>;

    HttpService(boost::asio::io_context& context, int port, World& world, Answer answer);

    int port() const { return m_listener.port(); }

private:
    Answer m_answer;
    Listener m_listener;
};

// Returns the value of a form's field; an empty text where the form has no such field.
std::string fieldOf(const std::string& form, const std::string& name);

// Decodes the letters that addresses and forms write as "%" and two hexadecimal digits.
std::string unescaped(const std::string& text);

} // namespace practice
