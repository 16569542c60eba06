#pragma once

#include "game/core/Global.h"

namespace client {
class ActionEvent;
}

// What any code tells the rest of the game, and the player.

// To all that listen on the global event bus; the source can be a text, too.
void fire(int code, engine::Object* source = nullptr);
void fire(int code, const std::string& source);

// A toast that shows at once, in place of all others.
void toastText(const std::string& text);
template <class... Values> void toast(std::string_view key, const Values&... values) { toastText(Global::translate(key, values...)); }

// A toast that waits its turn.
void queueToastText(const std::string& text);
template <class... Values> void queueToast(std::string_view key, const Values&... values)
{
    queueToastText(Global::translate(key, values...));
}

// A dialog that the player closes
void showDialogText(const std::string& text);
template <class... Values> void showDialog(std::string_view key, const Values&... values)
{
    showDialogText(Global::translate(key, values...));
}

// What the player is told of a refusal. Not every server gives a reason that this game has a text for.
std::string refusalText(const std::string& reason);
// Why a request got no answer, in a dialog
void tellFailure(const client::ActionEvent& event);
