#pragma once

// Lets the program find the assets that the build has made, as the game does on that design, and
// then those that stand beside the gallery's pages.
void useBuiltAssets(bool tallDesign = false);
