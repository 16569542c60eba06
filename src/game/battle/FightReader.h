#pragma once

#include "engine/base/Values.h"
#include "game/battle/FightEvent.h"

// Reads battles as the server tells them: who fought, step by step what happened, and the officers of both sides.
//
// The info holds "fightType", "attackName", "attackLevel", "attackBuff", "defenceName", "defenceLevel", "defenceBuff" and
// so on. Whoever starts a replay may add "battleStarRank", "fightResult", "attackFleetNum" and "defenceFleetNum" (the
// fleets of a battle with several) and what else FightScene knows.
class FightReader {
public:
    using Events = std::vector<engine::Ref<FightEvent>>;

    // A whole battle. One that is cut short has no replay.
    static void bytesReadTotalCommonBattleData(client::IoBuffer* buffer, engine::Dictionary& info, Events& events);
    // Who fought, alone
    static engine::Ref<engine::Dictionary> bytesReadPlayerInfoDict(client::IoBuffer* buffer);
    static void bytesReadHeader(client::IoBuffer* buffer, engine::Dictionary& info); // the same without a version
    // What happened, alone; nothing where it is cut short
    static Events bytesReadFightEventArray(client::IoBuffer* buffer);
    // The officers, alone
    static void bytesReadPlayerInfoDictAppendedContent(client::IoBuffer* buffer, engine::Dictionary& info, int version);
};
