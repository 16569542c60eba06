#pragma once

#include <string>

// Replaces the former name of any player in the mails and chats that this game shows.
void followNewName(const std::string& before, const std::string& name);
