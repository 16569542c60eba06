/*
 * Maps a jump type to what leadToTask does: fire an event, or open a screen by its name. Adding a
 * destination means adding an entry to one of the two tables.
 */
#include "game/activity/PointWays.h"

#include "common/OpeningLevels.h"
#include "engine/base/Values.h"
#include "game/activity/MarivoPromotionsManager.h"
#include "game/core/Global.h"
#include "game/core/Openable.h"
#include "game/core/Tell.h"
#include "game/main/MainRequests.h"
#include "sample/role/Player.h"

#include <map>
#include <optional>

namespace {

const std::map<int, int> events { { 8, MainRequests::eventShipyard }, { 9, MarivoPromotionsManager::eventToTheMap } };

constexpr int newFriends = 3; // PlayerInfoScene::Commended
constexpr int toOfficers = 29;

struct Screen {
    const char* name;
    // Without a value, openScreen gets a null argument.
    std::optional<int> start {}; // number of the page or the chapter that the screen shows first
};
// Jump type 4 opens IslandStateScene with 2, while 5 opens StoryScene without a number.
const std::map<int, Screen> screens { { 4, { "IslandStateScene", 2 } }, { 5, { "StoryScene" } }, { 10, { "PlayerInfoScene", newFriends } },
    { 12, { "StoryScene", 21 } }, { 15, { "ActivityScene" } }, { toOfficers, { "OfficerSearchScene" } }, { 30, { "RechargeBorder" } },
    { 31, { "TaskScene", 2 } } };

} // namespace

void leadToTask(int jumpType)
{
    if (auto event = events.find(jumpType); event != events.end())
        return fire(event->second);
    // This has to come before the search in the table, which would open the officers' screen at
    // any level.
    if (jumpType == toOfficers && Global::player->getLevel() < OpeningLevels::officers)
        return showDialog("officer_open_tip");
    // A jump type that is in neither table does nothing. The temporary Integer lives until
    // openScreen returns.
    if (auto screen = screens.find(jumpType); screen != screens.end())
        openScreen(screen->second.name, screen->second.start ? engine::make<engine::Integer>(*screen->second.start).get() : nullptr);
}
