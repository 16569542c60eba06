#pragma once

#include "game/login/ServerEntry.h"

#include <map>
#include <string>
#include <vector>

// The servers on which each account of this device has played, the latest first.
class ServerLoginRecord {
public:
    static ServerLoginRecord& instance();

    void init(); // reads the record from the device's settings
    void putUserData(const std::string& account, const ServerEntry& server);
    const std::vector<ServerEntry>& getUserData(const std::string& account) const;
    // Removes the server from the records of all accounts.
    void removeServerByName(const std::string& name, const std::string& area);

private:
    void flush() const;

    std::map<std::string, std::vector<ServerEntry>> m_records;
};
