/*
 * Passes the start and end of requests to the global event bus, with this handle as source.
 */
#include "game/core/DataAccessAtReturnHandle.h"

#include "game/core/Global.h"

void DataAccessAtReturnHandle::requestStarted() { Global::globalListenerList->change(this, eventStarted); }

void DataAccessAtReturnHandle::requestEnded() { Global::globalListenerList->change(this, eventEnded); }
