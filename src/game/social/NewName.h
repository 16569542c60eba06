#pragma once

#include <string>

// Gives a player whom this one knows his new name, in the mails and in the chats.
void followNewName(const std::string& before, const std::string& name);
