/*
 * Points the engine's file lookup at the built assets, with the chosen design's folder listed
 * first.
 */
#include "support/Assets.h"

#include "engine/file/Files.h"

void useBuiltAssets(bool tallDesign)
{
    engine::Files::instance().setAssetFolder(MARIVO_ASSETS);
    engine::Files::instance().setSearchPaths(
        { tallDesign ? "UIResource/iphone5" : "UIResource/public", "UIResource/public", "audio", MARIVO_PAGES });
}
