#pragma once

#include "engine/base/Values.h"
#include "game/battle/FightEvent.h"

// Reads battles as the server tells them: who fought, what happened step by step, and the officers of both sides.
//
// The info gets "fightType", "attackName", "attackLevel", "attackBuff", "defenceName", "defenceLevel", "defenceBuff" and so
// on. Before a replay, the caller can add "battleStarRank", "fightResult", and for battles of several fleets "attackFleetNum"
// and "defenceFleetNum".
class FightReader {
public:
    using Events = std::vector<engine::Ref<FightEvent>>;

    // Reads a whole battle. If the message ends too early, there are no events, and so no replay.
    static void bytesReadTotalCommonBattleData(client::IoBuffer* buffer, engine::Dictionary& info, Events& events);
    // Reads only who fought.
    static engine::Ref<engine::Dictionary> bytesReadPlayerInfoDict(client::IoBuffer* buffer);
    // reads who fought, from a message without a version
    static void bytesReadHeader(client::IoBuffer* buffer, engine::Dictionary& info);
    // Reads only the steps of the battle. If the message ends too early, there are none.
    static Events bytesReadFightEventArray(client::IoBuffer* buffer);
    // Reads only the officers of both sides.
    static void bytesReadPlayerInfoDictAppendedContent(client::IoBuffer* buffer, engine::Dictionary& info, int version);
};
