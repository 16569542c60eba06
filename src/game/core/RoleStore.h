#pragma once

#include <functional>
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

    explicit RoleStore(std::string name);
    // Gives the role another name, and what is kept of it with that name.
    static void keepThrough(const std::function<void()>& rename);
    // The role is gone, and the next one may take its name.
    static void forget(const std::string& role);

    std::vector<Entry> read() const;
    void write(const std::vector<Entry>& entries) const;

    bool has(int sid) const;
    void add(int sid) const;

private:
    static std::string keyOf(const std::string& name);
    static std::string keyOf(const std::string& name, const std::string& role);
    std::string key() const { return keyOf(m_name); }

    std::string m_name;
};
