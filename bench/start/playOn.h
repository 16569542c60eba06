#pragma once

#include "game/core/BuildSettings.h"
#include "server/PracticeServer.h"

#include <string>

// Lets this program's game look for its servers at the practice server, whose ports are free ones: the usual ports may belong to an
// open ./play.
inline void playOn(const practice::PracticeServer& server)
{
    BuildSettings::set("gameCenter", server.centreAddress());
    BuildSettings::set("bulletinAddress", server.centreAddress());
    BuildSettings::set("updatePort", std::to_string(server.updatePort()));
}
