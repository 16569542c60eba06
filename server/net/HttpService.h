#pragma once

#include "server/net/Listener.h"

#include <functional>
#include <optional>
#include <string>

namespace practice {

struct World;

// Answers HTTP requests by their path and form. No answer counts as not found.
class HttpService {
public:
    using Answer = std::function<std::optional<std::string>(const std::string& path, const std::string& form)>;

    HttpService(boost::asio::io_context& context, int port, World& world, Answer answer);

    int port() const { return m_listener.port(); }

private:
    Answer m_answer;
    Listener m_listener;
};

// The value of a field of a form; empty where it is absent.
std::string fieldOf(const std::string& form, const std::string& name);

} // namespace practice
