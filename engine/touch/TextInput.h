#pragma once

#include "engine/base/Object.h"
#include "engine/touch/InputMethodDelegate.h"

#include <string_view>

namespace engine {

class Node;

// Hands what the user types to one delegate.
//
// A delegate stays attached until it detaches itself or another one takes its place; it gets text only while its
// keyboard is open.
class TextInput {
public:
    static TextInput& instance();

    bool attach(InputMethodDelegate* delegate);
    void detach(InputMethodDelegate* delegate);
    bool isAttached(const InputMethodDelegate* delegate) const { return delegate && m_delegate == delegate; }
    // Open or close the keyboard if this delegate is attached. The delegate is told in the next frame, if the
    // keyboard's state has really changed by then.
    void openKeyboard(const InputMethodDelegate* delegate) { setKeyboardOpen(delegate, true); }
    void closeKeyboard(const InputMethodDelegate* delegate) { setKeyboardOpen(delegate, false); }
    bool isKeyboardOpen() const { return m_open && m_delegate; }
    // The attached delegate's rectangle in world space.
    Rect getPlace() const;

    // The window calls these functions when the user types. It also turns the device's text input on while
    // isKeyboardOpen() is true.
    void type(std::string_view text);
    void deleteBackward();
    void moveCursor(int characters);
    void enter();
    // Opens the keyboard for the next text field on the same screen, from top to bottom. Does nothing if there is none.
    void openNext();
    // Closes the keyboard, but not while an input method composes a text.
    void dismiss();
    // Shows the text that an input method hasn't finished yet.
    void compose(const std::string& text);
    std::string getComposed() const { return m_composed; }
    // For a phone build, whose keyboard covers a part of the screen. Tells the delegate and the nodes that contain it.
    void announceKeyboard(const KeyboardNotification& notification, bool shows);

private:
    friend void markInputModeJNI(int mode);
    friend void setMaxLengthJNI(int characters);
    friend void setTheFirstNameCanNotBeZero(int flag);

    void setKeyboardOpen(const InputMethodDelegate* delegate, bool open);
    void tellChange();
    // The delegate that Enter, backspace and the arrow keys act on; null while an input method uses these keys itself
    // to compose a text.
    Ref<InputMethodDelegate> editing() const;
    std::string accepted(std::string_view text) const;

    Weak<InputMethodDelegate> m_delegate;
    Weak<InputMethodDelegate> m_told; // the delegate that was last told that its keyboard is open
    bool m_open = false;
    bool m_telling = false;
    std::string m_composed;
    Ref<Node> m_composition;

    bool m_numbersOnly = false;
    bool m_refusesLeadingZero = false;
    int m_maxLength = 0;
    int m_nextMaxLength = 0;
};

// Sets what `TextInput` accepts, on every device: 1 is any text, 2 only numbers.
void markInputModeJNI(int mode);
// Limits the text of the delegate that is attached next; without this call there is no limit. One more character gets
// through, which the delegate has to leave out; so it can tell the user that the text is full.
void setMaxLengthJNI(int characters);
// If the flag is 1, the text can't begin with a zero.
void setTheFirstNameCanNotBeZero(int flag);

} // namespace engine
