#pragma once

#include <string>

// Replaces a player's former name in this player's mails and chats.
void followNewName(const std::string& before, const std::string& name);
