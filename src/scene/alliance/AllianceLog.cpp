#include "scene/alliance/AllianceLog.h"

#include "game/alliance/AllianceEvent.h"
#include "scene/alliance/EventRow.h"

using namespace engine;

bool AllianceLog::init(Size size)
{
    static const Kind kind { AllianceHandler::eventLog, &AllianceHandler::getAllianceEvent, readAll<AllianceEvent>,
        "there_no_event_occurred" };
    return AlliancePages::init(size, kind, {});
}

Ref<Node> AllianceLog::createInfoNode(Object* item)
{
    auto* event = as<AllianceEvent>(item);
    return createEventRow(event->getSentence(), event->getCreateTime());
}
