#pragma once

#include <string>

namespace client {

// A server's address, such as tcp://address:port.
class URL {
public:
    static constexpr const char* HOST_SEPARATOR = "://";

    URL() = default;
    explicit URL(std::string text);

    const std::string& getUrl() const { return m_text; } // the text that the constructor got
    const std::string& protocol() const { return m_protocol; }
    const std::string& address() const { return m_address; }
    const std::string& port() const { return m_port; }

    // Whether both URLs name the same server; upper and lower case don't matter.
    bool equals(const URL& other) const;

private:
    std::string m_text;
    std::string m_protocol; // protocol, address and port are in lower case
    std::string m_address;
    std::string m_port;
};

} // namespace client
