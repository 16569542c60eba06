#pragma once

#include "engine/base/Object.h"
#include "engine/touch/InputMethodDelegate.h"

#include <string_view>

namespace engine {

class Node;

// Hands what is typed to the delegate that has the keyboard.
//
// A delegate is attached until another one takes its place; it gets text only while its keyboard is open.
class TextInput {
public:
    static TextInput& instance();

    bool attach(InputMethodDelegate* delegate);
    void detach(InputMethodDelegate* delegate);
    bool isAttached(const InputMethodDelegate* delegate) const { return delegate && m_delegate == delegate; }
    // Only the attached delegate's keyboard opens and closes. Both are told with the next frame, and only
    // where something has changed by then.
    void openKeyboard(const InputMethodDelegate* delegate) { setKeyboardOpen(delegate, true); }
    void closeKeyboard(const InputMethodDelegate* delegate) { setKeyboardOpen(delegate, false); }
    bool isKeyboardOpen() const { return m_open && m_delegate; }
    // Where the attached delegate stands, in world space.
    Rect getPlace() const;

    // From the window, which also turns the device's text input on while the keyboard is open.
    void type(std::string_view text);
    void deleteBackward();
    void moveCursor(int characters);
    void enter();
    // Goes on in the text field that comes next on the same screen, from top to bottom. Where there is none nothing happens.
    void openNext();
    // The player puts the keyboard away.
    void dismiss();
    // Shows the text that an input method is still working on.
    void compose(const std::string& text);
    std::string getComposed() const { return m_composed; }
    // From a device whose keyboard covers a part of the screen. Reaches the delegate and the nodes around it.
    void announceKeyboard(const KeyboardNotification& notification, bool shows);

private:
    friend void markInputModeJNI(int mode);
    friend void setMaxLengthJNI(int characters);
    friend void setTheFirstNameCanNotBeZero(int flag);

    void setKeyboardOpen(const InputMethodDelegate* delegate, bool open);
    void tellChange();
    // The delegate, for the editing keys. They belong to the input method while it is composing.
    Ref<InputMethodDelegate> editing() const;
    std::string accepted(std::string_view text) const;

    Weak<InputMethodDelegate> m_delegate;
    Weak<InputMethodDelegate> m_told; // that its keyboard is open
    bool m_open = false;
    bool m_telling = false;
    std::string m_composed;
    Ref<Node> m_composition;

    bool m_numbersOnly = false;
    bool m_refusesLeadingZero = false;
    int m_maxLength = 0;
    int m_nextMaxLength = 0;
};

// What the keyboard lets through. 1 is any text, 2 numbers.
void markInputModeJNI(int mode);
// The most characters of the delegate that is attached next; without this call they aren't limited. One more gets
// through, which the delegate leaves out, and can tell the player so.
void setMaxLengthJNI(int characters);
// 1: the first character can't be a zero.
void setTheFirstNameCanNotBeZero(int flag);

} // namespace engine
