#pragma once

#include "server/World.h"

#include <optional>

namespace practice {

// Sends clients the list of files that updates bring, and the files themselves.
class UpdateService {
public:
    explicit UpdateService(World& world)
        : m_world(world)
    {
    }

    void setPort(int port) { m_address = "http://127.0.0.1:" + std::to_string(port) + "/files"; }
    std::optional<std::string> answer(const std::string& path, const std::string& form);

private:
    std::string describeList() const;
    std::string writeList() const;

    World& m_world;
    std::string m_address;
};

} // namespace practice
