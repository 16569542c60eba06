#pragma once

// Lets the program find the assets that the build has made, as the game does on that design.
void useBuiltAssets(bool tallDesign = false);
