#pragma once

// Makes the program find the assets that the build has made, for the normal or the tall design, and then the files of
// the gallery's pages.
void useBuiltAssets(bool tallDesign = false);
// Also reads the game's texts.
void useGameTexts(bool tallDesign = false);
// Also reads the game's texts and its static data.
void useGameData();
