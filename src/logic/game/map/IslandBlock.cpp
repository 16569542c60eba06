/*
 * Builds a numbered request for a block of the map, with an MD5 proof over its four numbers.
 */
#include "game/map/IslandBlock.h"

#include "common/Requests.h"
#include "engine/base/Format.h"
#include "game/core/Command.h"
#include "game/core/DownloadUtilities.h"

client::IoBuffer islandBlockRequest(int start, int width, int height)
{
    // Taken once, so that proof and request carry the same number.
    const int index = getIslandInfoRequestIndex++;
    std::string proof = DownloadUtilities::myGetMd5CodeWithString(engine::formatText("%d%d%d%d", start, width, height, index));
    return command(MapRequest::GetBlock).number(start).byte(width).byte(height).number(index).text(proof);
}
