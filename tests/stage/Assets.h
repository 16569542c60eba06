#pragma once

// Makes the program find the assets that the build has made, for the normal or the tall design, and then the files of
// the gallery's pages.
void useBuiltAssets(bool tallDesign = false);
// Like useBuiltAssets, but also reads the game's texts.
void useGameTexts(bool tallDesign = false);
// Like useGameTexts, but also reads the game's static data.
void useGameData();
// Loads the sprite sheets that all screens use. In the game, the first screen does it.
void useSharedSheets();
