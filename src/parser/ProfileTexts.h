#pragma once

#include <string>
#include <string_view>

// Small tables of the static data that no factory reads: what stands under an id in playerInfoScene.xml, or nothing.
std::string profileText(std::string_view id);
