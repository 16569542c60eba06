#pragma once

#include <string>
#include <vector>

// What the server doesn't tell, such as what draws have brought a role or which news he has seen, as the device keeps it for
// each role of each server. Nobody asks before he is logged in: while a player is read, the settings still name the server that
// he comes from.
class RoleStore {
public:
    struct Entry {
        int sid = 0;
        int count = 0; // or a time
        friend bool operator==(const Entry&, const Entry&) = default;
    };

    explicit RoleStore(std::string name)
        : m_name(std::move(name))
    {
    }
    std::vector<Entry> read() const;
    void write(const std::vector<Entry>& entries) const;

    bool has(int sid) const;
    void add(int sid) const;

private:
    std::string key() const;

    std::string m_name;
};
