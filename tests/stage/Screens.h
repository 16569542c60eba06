#pragma once

#include <string>
#include <vector>

namespace practice {
class PlayerState;
}

// The names of all screens that openScreen can open, except those of the login and the tutorial.
const std::vector<std::string>& screensByName();

// Gives a veteran what he lacks for some of these screens, and begins all activities anew. His game has to be told: see ScreensStage.
void prepareForScreens(practice::PlayerState& veteran);

// Opens one of these screens as the game does: with what it shows, or by asking the server for that.
void openByName(const std::string& screen);

// Whether a veteran who has been prepared can open the screen.
bool opensForVeteran(const std::string& screen);
