/*
 * Shows the alliance's event log as a paged list. AlliancePages does the listing; this class tells
 * it in init() how to ask for and read the entries, and makes a row for each. change() calls
 * keepUp() after the events that add an entry.
 */
#include "scene/alliance/AllianceLog.h"

#include "game/alliance/Alliance.h"
#include "game/alliance/AllianceEvent.h"
#include "game/map/BookMarkHandler.h"
#include "scene/alliance/EventRow.h"

#include <algorithm>

using namespace engine;

namespace {

// Events after which the server's log has a new entry
constexpr int logged[] { Alliance::eventTexts, Alliance::eventBanner, Alliance::eventLevel, Alliance::eventDoubleDonation,
    Alliance::eventChallenges, Alliance::eventWars, Alliance::eventPaychecks, Alliance::eventEnemyAdded,
    BookMarkHandler::eventAllianceList };

} // namespace

bool AllianceLog::init(Size size)
{
    // Static, so it is built once and outlives every log page.
    static const Kind kind { AllianceHandler::eventLog, &AllianceHandler::getAllianceEvent, readAll<AllianceEvent>,
        "there_no_event_occurred" };
    return AlliancePages::init(size, kind, {});
}

Ref<Node> AllianceLog::createInfoNode(Object* item)
{
    auto* event = as<AllianceEvent>(item);
    return createEventRow(event->getSentence(), event->getCreateTime());
}

void AllianceLog::change(Object* source, int code)
{
    AlliancePages::change(source, code);
    // The base class has handled the event by now; without an alliance there is no log to keep up.
    if (Alliance::own() && std::ranges::count(logged, code) > 0)
        keepUp();
}
