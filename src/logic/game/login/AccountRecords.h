#pragma once

#include <string>
#include <vector>

// The names of the accounts that have logged in on this device, the latest first.
class AccountRecords {
public:
    static std::vector<std::string> get();
    static void put(const std::string& account); // puts the account first, even if it was there already
    static void remove(const std::string& account);
};
