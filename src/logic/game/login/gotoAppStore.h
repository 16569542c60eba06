#pragma once

#include <string>

// Opens an address in the device's browser or store.
void gotoAppStore(const std::string& url);
