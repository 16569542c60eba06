#pragma once

#include "game/core/Global.h"

namespace client {
class ActionEvent;
}

// Fires an event on the global event bus. Its source may be an object, a text or nothing.
void fire(int code, engine::Object* source = nullptr);
void fire(int code, const std::string& source);

// Shows a toast at once; other toasts are dropped. "toast" translates a key, "toastText" takes the text itself.
void toastText(const std::string& text);
template <class... Values> void toast(std::string_view key, const Values&... values) { toastText(Global::translate(key, values...)); }

void queueToastText(const std::string& text);
template <class... Values> void queueToast(std::string_view key, const Values&... values)
{
    queueToastText(Global::translate(key, values...));
}

void showDialogText(const std::string& text);
template <class... Values> void showDialog(std::string_view key, const Values&... values)
{
    showDialogText(Global::translate(key, values...));
}

// The text for a server's reason to refuse a request, or "not possible now" if the game has no text for the reason.
std::string refusalText(const std::string& reason);
// Shows a dialog that says why a request failed, unless the QuestionNumber isQuiet or the question isOutdated().
void tellFailure(const client::ActionEvent& event);
