#pragma once

#include "engine/base/Geometry.h"

#include <string>

namespace engine {

// How a keyboard on the screen comes or goes. In world space.
struct KeyboardNotification {
    Rect begin;
    Rect end;
    float duration = 0;
};

// Takes what the player types, while it is attached to the text input and the keyboard is open.
class InputMethodDelegate {
public:
    virtual ~InputMethodDelegate() = default;

    // Opens the keyboard for this delegate. False where it doesn't come.
    virtual bool attachWithIME();
    virtual bool detachWithIME();
    virtual bool canAttachWithIME() { return true; }
    virtual bool canDetachWithIME() { return true; }

    virtual void insertText(const std::string& /*text*/) { }
    virtual void deleteBackward() { }
    virtual void clearTextInputBox() { }
    virtual void EnterKey() { }
    // Moves the place of the next character; negative numbers move it back.
    virtual void moveCursor(int /*characters*/) { }
    virtual std::string getContentText() { return {}; }
    virtual bool hidesText() const { return false; } // shows stars, as for a password
    // The place of the next character; 1 is the start.
    virtual int getCusorIndex() { return 1; }

    // The keyboard has opened for this delegate, or closed.
    virtual void OpenImeCallBack() { }
    virtual void CloseImeCallBack() { }
    // A keyboard that covers a part of the screen is about to come or go.
    virtual void keyboardWillShow(const KeyboardNotification&) { }
    virtual void keyboardWillHide(const KeyboardNotification&) { }
};

} // namespace engine
