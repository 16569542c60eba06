/*
 * Keeps one flag that is up while a callback asks its questions, and turns reasons of refusal into
 * texts for the player.
 */
#include "game/core/Questions.h"

#include "client/ActionEvent.h"
#include "engine/base/Log.h"
#include "game/core/Global.h"

#include <utility>

namespace {
bool isQuiet = false;
}

void quietly(const std::function<void()>& ask)
{
    // The earlier value comes back afterwards, so a nested call doesn't end the quiet of the outer
    // one.
    const bool wasQuiet = std::exchange(isQuiet, true);
    ask();
    isQuiet = wasQuiet;
}

bool isAskingQuietly() { return isQuiet; }

bool wasLost(const client::ActionEvent& event) { return event.errorMessage() == "time out"; }

std::string refusalText(const std::string& reason)
{
    if (Global::checkTranslate(reason))
        return Global::translate(reason);
    engine::logWarning("no text tells the reason \"%s\"", reason.c_str());
    return Global::translate("not_now");
}
