#pragma once

#include <string>
#include <string_view>

// Returns the text with this id from playerInfoScene.xml, or an empty one. The file has small tables that no factory
// reads.
std::string profileText(std::string_view id);
