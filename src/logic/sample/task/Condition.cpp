/*
 * Turns events of buildings into requests for news. Each condition picks out the events that
 * matter to it and calls askForNews(), which fires an event with the condition as its argument.
 */
#include "sample/task/Condition.h"

#include "game/core/GameDataPushHandle.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "sample/building/Building.h"
#include "sample/building/Produce.h"

using namespace engine;

void Condition::askForNews() { fire(GameDataPushHandle::eventPushWanted, this); }

void BuildCondition::changeO(Object*, int code, Object* object)
{
    // The finished building comes as the object, not as the source.
    const auto* building = as<Building>(object);
    if (code == Building::eventFinished && building && building->getType() == m_buildingType)
        askForNews();
}

void BuildAnyCondition::changeO(Object*, int code, Object*)
{
    if (code == Building::eventFinished)
        askForNews();
}

void ProduceCondition::changeOO(Object* source, int code, Object*, Object*)
{
    // Here the building is the source of the event.
    const auto* building = as<Building>(source);
    if (code == Produce::eventDelivered && building && building->getType() == m_buildingType)
        askForNews();
}
