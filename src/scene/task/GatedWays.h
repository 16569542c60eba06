#pragma once

// Ways to screens that open as the player grows.
enum class GatedWay { Commander, CommanderSkills, Shipyard, Research, Laboratory, Officers, Outfit, Arena, DeepChapter };

// False where he isn't there yet, which he is told.
bool open(GatedWay way);
// A screen for members of an alliance. Whoever has none is led to one.
bool openForMember(const char* screen);
