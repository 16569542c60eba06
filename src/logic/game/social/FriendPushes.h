/*
 * Offers the table that pairs pushes about friends with the functions that read them.
 */
#pragma once

#include "game/core/ForePort.h"

extern const ForePort::Pushes friendPushes;
