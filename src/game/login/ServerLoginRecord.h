#pragma once

#include "game/login/ServerEntry.h"

#include <map>
#include <string>
#include <vector>

// The servers on which each account of this device has played, the latest first.
class ServerLoginRecord {
public:
    static ServerLoginRecord& instance();

    void init(); // reads what is stored
    void putUserData(const std::string& account, const ServerEntry& server);
    const std::vector<ServerEntry>& getUserData(const std::string& account) const;
    // For every account.
    void removeServerByName(const std::string& name, const std::string& area);

private:
    void flush() const;

    std::map<std::string, std::vector<ServerEntry>> m_records;
};
