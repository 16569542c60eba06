#include "server/PlayerJson.h"
#include "server/RealmState.h"

namespace practice {

// What alliances fight: stages of the server's, each other, and for islands
const Area allianceBattleArea {
    .name = "alliancebattle",
    .realm = { .kept = kept<&RealmState::allianceBattles> },
};

} // namespace practice
