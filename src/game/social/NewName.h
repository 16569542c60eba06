#pragma once

#include <string>

// Somebody whom the player knows has another name now. So have his mails and what he has said.
void followNewName(const std::string& before, const std::string& name);
