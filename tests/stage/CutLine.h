#pragma once

#include "client/TcpConnectProducer.h"
#include "game/core/Global.h"

// Cuts the game's connection. What the player does before the game next looks at its network happens without one.
inline void cutLine() { Global::connect->retry(); }
