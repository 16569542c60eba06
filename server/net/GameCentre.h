#pragma once

#include "server/Realm.h"

#include <array>
#include <optional>
#include <string>

namespace client {
class IoBuffer;
}

namespace practice {

struct World;

// The service that each client asks first: it tells where the game servers are.
class GameCentre {
public:
    explicit GameCentre(World& world)
        : m_world(world)
    {
    }

    void setPorts(const std::array<int, realmCount>& ports) { m_ports = ports; }
    std::optional<std::string> answer(const std::string& form);

private:
    std::string listServers(const std::string& form) const;
    std::string nameBestServer(const std::string& form) const;
    std::string tellBulletin() const;
    void writeServer(std::size_t realm, client::IoBuffer& answer) const;

    World& m_world;
    std::array<int, realmCount> m_ports {};
};

} // namespace practice
