#pragma once

#include "engine/base/Geometry.h"

#include <string>

namespace engine {

// Where an on-screen keyboard is before and after it moves, in world space, and how long the move takes.
struct KeyboardNotification {
    Rect begin;
    Rect end;
    float duration = 0;
};

// Gets what the user types, while it is attached to the TextInput and the keyboard is open.
class InputMethodDelegate {
public:
    virtual ~InputMethodDelegate() = default;

    // Opens the keyboard for this delegate. Returns false if the keyboard doesn't open.
    virtual bool attachWithIME();
    virtual bool detachWithIME();
    virtual bool canAttachWithIME() { return true; }
    virtual bool canDetachWithIME() { return true; }

    virtual void insertText(const std::string& /*text*/) { }
    virtual void deleteBackward() { }
    virtual void clearTextInputBox() { }
    virtual void EnterKey() { }
    virtual void moveCursor(int /*characters*/) { }
    virtual std::string getContentText() { return {}; }
    virtual bool hidesText() const { return false; } // whether the delegate shows stars for what is typed, as for a password
    // The cursor's place in the text; 1 is the start.
    virtual int getCusorIndex() { return 1; }

    virtual void OpenImeCallBack() { }
    virtual void CloseImeCallBack() { }
    // Called when a keyboard that covers a part of the screen is about to come or go. The desktop has none.
    virtual void keyboardWillShow(const KeyboardNotification&) { }
    virtual void keyboardWillHide(const KeyboardNotification&) { }
};

} // namespace engine
