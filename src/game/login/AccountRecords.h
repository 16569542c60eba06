#pragma once

#include <string>
#include <vector>

// The names of the accounts that have logged in on this device, the latest first.
class AccountRecords {
public:
    static std::vector<std::string> get();
    static void put(const std::string& account); // adds the account, or moves it to the front
    static void remove(const std::string& account);
};
