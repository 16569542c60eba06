#pragma once

class TextInputBox;

class TextInputDelegate {
public:
    virtual ~TextInputDelegate() = default;

    virtual void changePosition(TextInputBox*, int, int) { } // never called
    // textChange and then changeSlidere are called after each insertion and deletion.
    virtual void textChange(TextInputBox*) { }
    virtual void changeSlidere(TextInputBox*) { }
    virtual void keyboardWillShow(TextInputBox*) { }
    virtual void keyboardWillHide(TextInputBox*) { }
    virtual void EnterKey(TextInputBox*) { } // called when the player presses Enter, before the keyboard closes
    virtual void OpenImeCallBack(TextInputBox*) { }
    virtual void CloseImeCallBack(TextInputBox*) { }
};
