#include "server/PlayerJson.h"
#include "server/RealmState.h"
#include "server/alliancebattle/BattleCommands.h"
#include "server/alliancebattle/Stages.h"

namespace practice {

// What alliances fight: stages of the server's, each other, and for islands
const Area allianceBattleArea {
    .name = "alliancebattle",
    .commands = stageCommands(),
    .realm = { .kept = kept<&RealmState::allianceBattles>, .begin = beginStages, .advance = liveInStages, .nextDue = nextInStages },
};

} // namespace practice
