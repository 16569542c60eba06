/*
 * Lists the head and frame in use and those to choose from.
 */
#include "sample/role/Player.h"
#include "stage/Belongings.h"

static Owned heads([](Player& player, Belongings& all) {
    all["head"] = player.getCurrHeadSid();
    all["frame"] = player.getCurrFrameSid();
    // Heads carry a flag, so closed ones are listed, too.
    for (auto [sid, isOpen] : player.getHeadSidDic())
        all["head " + std::to_string(sid)] = isOpen;
    for (int sid : player.getHeadFrameSid())
        all["frame " + std::to_string(sid)] = 1;
});
