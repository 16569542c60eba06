/*
 * Both moves cover the same distance, so the endless repetition doesn't make the mark drift.
 */
#include "ui/BobbingMark.h"

#include "engine/action/Actions.h"
#include "engine/scene/Node.h"

using namespace engine;

void bobMark(Node* mark)
{
    if (mark && !mark->getRunningActionCount())
        mark->runAction(repeatForever(sequence(moveBy(0.3f, { 0, -15 }), delay(0.1f), moveBy(0.5f, { 0, 15 }))));
}
