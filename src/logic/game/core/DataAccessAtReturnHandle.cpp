/*
 * Announces each request's start and end on the event bus, passing itself along.
 */
#include "game/core/DataAccessAtReturnHandle.h"

#include "game/core/Global.h"
#include "game/core/Tell.h"

void DataAccessAtReturnHandle::requestStarted() { fire(eventStarted, this); }

void DataAccessAtReturnHandle::requestEnded() { fire(eventEnded, this); }
