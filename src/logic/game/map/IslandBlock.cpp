#include "game/map/IslandBlock.h"

#include "common/Requests.h"
#include "engine/base/Format.h"
#include "game/core/Command.h"
#include "game/core/DownloadUtilities.h"

client::IoBuffer islandBlockRequest(int start, int width, int height)
{
    client::IoBuffer request = command(MapRequest::GetBlock);
    request.writeInt(start);
    request.writeByte(width);
    request.writeByte(height);
    request.writeInt(getIslandInfoRequestIndex);
    request.writeUtf(
        DownloadUtilities::myGetMd5CodeWithString(engine::formatText("%d%d%d%d", start, width, height, getIslandInfoRequestIndex)));
    ++getIslandInfoRequestIndex;
    return request;
}
