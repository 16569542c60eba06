/*
 * Splits a server address into lower-case parts, so that equals() can compare them directly.
 */
#include "client/URL.h"

#include "client/ClientHelpers.h"

namespace client {

URL::URL(std::string text)
    : m_text(std::move(text))
{
    m_address = strlwr(m_text);
    if (auto separator = m_address.find(HOST_SEPARATOR); separator != std::string::npos) {
        m_protocol = m_address.substr(0, separator);
        m_address.erase(0, separator + std::string_view(HOST_SEPARATOR).size());
    }
    if (auto colon = m_address.rfind(':'); colon != std::string::npos) {
        m_port = m_address.substr(colon + 1);
        m_address.erase(colon);
    }
}

bool URL::equals(const URL& other) const
{
    return m_port == other.m_port && m_protocol == other.m_protocol && m_address == other.m_address;
}

} // namespace client
