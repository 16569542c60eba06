#pragma once

#include <functional>
#include <string>
#include <vector>

// Keeps on the device what the server doesn't know of a role, such as which news the player has seen: one list for each
// role on each server. Use it only after the login: before, the settings still name the previous server.
class RoleStore {
public:
    struct Entry {
        int sid = 0;
        int count = 0; // some stores keep a time here
        friend bool operator==(const Entry&, const Entry&) = default;
    };

    explicit RoleStore(std::string name);
    // Calls rename, which changes the player's name, and moves the entries of all stores to the new name.
    static void keepThrough(const std::function<void()>& rename);
    // Deletes a removed role's entries from all stores, as a new role may get the same name.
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
