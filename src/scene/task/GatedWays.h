#pragma once

// Screens that the player can open only when he has grown enough
enum class GatedWay { Commander, CommanderSkills, Shipyard, Research, Laboratory, Officers, Outfit, Arena, DeepChapter };

// Opens the screen. If a level is too low for it, tells the player so and returns false.
bool open(GatedWay way);
// Opens a screen for members of an alliance. A player without one is offered to join one.
bool openForMember(const char* screen);
