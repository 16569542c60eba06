#pragma once

#include <string>
#include <vector>

// What draws have brought a role, as the device keeps it for each role of each server. Nobody asks before he is logged in:
// while a player is read, the settings still name the server that he comes from.
class StoredDraws {
public:
    struct Draw {
        int sid = 0;
        int count = 0;
        friend bool operator==(const Draw&, const Draw&) = default;
    };

    explicit StoredDraws(std::string name)
        : m_name(std::move(name))
    {
    }
    std::vector<Draw> read() const;
    void write(const std::vector<Draw>& draws) const;

private:
    std::string key() const;

    std::string m_name;
};
