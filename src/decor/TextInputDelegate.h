#pragma once

class TextInputBox;

// Hears what happens in a text input box.
class TextInputDelegate {
public:
    virtual ~TextInputDelegate() = default;

    virtual void changePosition(TextInputBox*, int, int) { } // for the screens' own use
    // After every insertion and deletion, in this order
    virtual void textChange(TextInputBox*) { }
    virtual void changeSlidere(TextInputBox*) { }
    // The box gets the keyboard, or gives it back
    virtual void keyboardWillShow(TextInputBox*) { }
    virtual void keyboardWillHide(TextInputBox*) { }
    virtual void EnterKey(TextInputBox*) { } // before the keyboard closes
    virtual void OpenImeCallBack(TextInputBox*) { }
    virtual void CloseImeCallBack(TextInputBox*) { }
};
