#pragma once

#include "decor/MultipTextbox.h"
#include "decor/ScrollView.h"
#include "decor/TextInputDelegate.h"
#include "engine/draw/NineSlice.h"
#include "engine/touch/TextInput.h"

// A box for typing text. A tap inside places the cursor and opens the keyboard; a tap outside closes the keyboard.
// After setIsEdit(false), it only shows a text, which can be scrolled.
class TextInputBox : public ScrollView, public engine::InputMethodDelegate {
public:
    static constexpr int fixed = -1; // layout mode: several lines that don't scroll
    static constexpr int singleLine = 0; // layout mode: one line that scrolls sideways
    static constexpr int multiLine = 1; // layout mode: several lines that scroll up and down

    enum class InputMode { Text = 1, Number = 2 };

    // Tells the player that no more characters fit. The game sets it at its start.
    static inline void (*tellFull)(int mostCharacters) = [](int) {};

    // fontName has no effect: the font is always "Helvetica".
    static engine::Ref<TextInputBox> create(int width, int height, int layoutMode,
        const engine::Ref<engine::NineSlice>& background = nullptr, const std::string& fontName = "Helvetica", int fontSize = 32,
        bool showCursor = true, float offsetY = 0);
    // With isSwallowTouch, touches inside the box don't reach nodes of lower touch priority.
    static engine::Ref<TextInputBox> createWithSwallow(int width, int height, int layoutMode, bool isSwallowTouch,
        const engine::Ref<engine::NineSlice>& background = nullptr, const std::string& fontName = "Helvetica", int fontSize = 32,
        bool showCursor = true, float offsetY = 0);
    using ScrollView::init;
    bool init(int width, int height, int layoutMode, const engine::Ref<engine::NineSlice>& background, int fontSize, bool showCursor,
        float offsetY);

    MultipTextbox* getMultipTextbox() const { return m_content.get(); }
    std::string getInputText() const { return m_content->getText(); }
    void setInputText(const std::string& text, const std::string& linkName = {}, const engine::MenuItem::Handler& handler = {});
    void addInputText(const std::string& text, const std::string& linkName = {}, const engine::MenuItem::Handler& handler = {});
    // Sets a text that the game provides, such as a name. It may be longer than setMaxNum allows.
    void fillIn(const std::string& text);
    virtual void clearInput();
    int getFontSize() const { return m_content->getFontSize(); }
    void setFontSize(int size) { m_content->setFontSize(size); }
    void setFontColor(engine::Color3 color) { m_content->setCurrentFontColor(color); }
    void setCursorColor(engine::Color3 color) { m_content->setCursorColor(color); }
    bool isCursorVisible() const { return m_content->isCursorVisible(); }

    void setIsEdit(bool isEdit) { m_isEdit = isEdit; }
    void setMaxNum(int characters) { m_content->setMaxNum(characters); }
    void setMaxShowWidth(float width) { m_content->setMaxShowWidth(width); }
    void setPasswordFlag(bool hides) { m_content->setPasswordFlag(hides); }
    void setIsNum(bool isNum) { m_isNum = isNum; } // ignores input that doesn't end in a digit
    void setInputMode(InputMode mode);
    void setFirstNameCanNotBeZero(int flag) { engine::setTheFirstNameCanNotBeZero(flag); }
    // With "true", the text is deleted when the keyboard opens. Closing the keyboard sets this to false again.
    void setShouldClearInput(bool clears) { m_shouldClearInput = clears; }

    void setInputDelegate(TextInputDelegate* delegate) { m_inputDelegate = delegate; }
    void setIsSwallowTouch(bool swallows) { m_isSwallowTouch = swallows; }
    // Sets the touch priority. setTouchPriority does nothing, so that a screen that orders its layers doesn't change
    // that of its text boxes.
    void setInputPriority(int priority) { ScrollView::setTouchPriority(priority); }
    void setTouchPriority(int) override { }
    void setIsDragble(bool isDragble) { m_isDragble = isDragble; }
    bool isDragble() const { return m_isDragble; }
    void setViewSize(engine::Size size);
    void setContainer(const engine::Ref<engine::Node>& container) override;

    void openIME(); // opens the keyboard after a hundredth of a second
    void scheduleAttachWithIME(float) { attachWithIME(); }
    void closeKeyboard() { detachWithIME(); }
    void onExit() override;
    bool canAttachWithIME() override { return m_isEdit; }
    bool attachWithIME() override;
    bool detachWithIME() override;
    void insertText(const std::string& text) override;
    void deleteBackward() override;
    void clearTextInputBox() override { clearInput(); }
    void EnterKey() override;
    void moveCursor(int characters) override;
    std::string getContentText() override;
    bool hidesText() const override { return m_content->hidesText(); }
    int getCusorIndex() override { return m_content->getIndex(); }
    void OpenImeCallBack() override;
    void CloseImeCallBack() override;
    void keyboardWillHide(const engine::KeyboardNotification& notification) override;

    bool ccTouchBegan(engine::Touch& touch) override;
    void ccTouchMoved(engine::Touch& touch) override;
    void ccTouchEnded(engine::Touch& touch) override;

protected:
    // Called when a finger is lifted inside the box, or when a whole touch was outside.
    virtual void tapped(bool inside);
    // Changes the text, and scrolls so that the cursor stays visible.
    template <class Change> void edit(Change change)
    {
        const engine::Point before = cursorInView();
        change();
        updateInset();
        resetLoc(before);
    }
    using DelegateCall = void (TextInputDelegate::*)(TextInputBox*);
    void tell(DelegateCall event);

private:
    void tellLimit();
    engine::Point cursorInView() const { return m_content->getCursorPosition() + m_content->getPosition(); }
    void resetLoc(engine::Point cursorBefore);
    bool isHit(engine::Point inParent) const { return getBoundingBox().contains(inParent); }
    engine::Point inParent(const engine::Touch& touch) const;
    bool scrollsByTouch() const { return getDirection() != engine::ScrollDirection::Both; }

    engine::Ref<MultipTextbox> m_content;
    engine::Weak<TextInputDelegate> m_inputDelegate;
    engine::Point m_touchBeganPoint; // where the touch began, in the parent's coordinates
    bool m_isEdit = true;
    bool m_isSwallowTouch = false;
    bool m_isDragble = false;
    bool m_isNum = false;
    bool m_shouldClearInput = false;
    bool m_isLimitTold = false; // whether the player has been told that the text is too long, since he last deleted something
    InputMode m_inputMode = InputMode::Text;
};

// The keyboard doesn't cover any part of the screen, so its height counts as 0.
inline int getImeHeight(TextInputBox&) { return 0; }
