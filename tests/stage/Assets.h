#pragma once

// Lets the program find the assets that the build has made, as the game does on that design, and
// then those that stand beside the gallery's pages.
void useBuiltAssets(bool tallDesign = false);
// The same, and the game's texts.
void useGameTexts(bool tallDesign = false);
// The same, and the static data.
void useGameData();
