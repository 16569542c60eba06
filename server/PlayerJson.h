/*
 * Turns a player's whole state into a JSON value and back.
 */
#pragma once

#include "server/PlayerState.h"

#include <json/json.h>

namespace practice {

Json::Value written(const PlayerState& player);
PlayerState readPlayer(const Json::Value& value);

} // namespace practice
