#pragma once

#include "engine/text/TextField.h"
#include "engine/touch/Touch.h"

// A text field of fixed width with a cursor. If the text is too long, only its end is visible.
class TextInputBar : public engine::TextField, public engine::TextFieldDelegate, public engine::TouchHandler {
public:
    static engine::Ref<TextInputBar> textFieldWithPlaceHolder(
        const std::string& placeHolder, const std::string& fontName, float fontSize, int width, int height);
    using engine::TextField::init;
    bool init(const std::string& placeHolder, const std::string& fontName, float fontSize, int width, int height);

    const std::string& getText() const { return m_inputText; }
    engine::Rect getRect() const { return { {}, m_fieldSize }; }
    bool isInTextField(const engine::Touch& touch) const { return getRect().contains(toNode(touch.getLocation())); }
    void openIME();
    void closeIME();

    void onEnter() override;
    void onExit() override;
    bool onTextFieldAttachWithIME(engine::TextField*) override;
    bool onTextFieldInsertText(engine::TextField*, const std::string& text) override;
    bool onTextFieldDeleteBackward(engine::TextField*, const std::string& character) override;
    virtual void showCursor();
    bool ccTouchBegan(engine::Touch& touch) override;
    void ccTouchEnded(engine::Touch& touch) override;

private:
    void initCursorSprite(int height);
    // Shows the text, or as much of its end as fits, and places the cursor after it.
    void showText();
    void placeCursor(float x) { m_cursor->setPositionX(std::floor(x)); }

    std::string m_inputText;
    engine::Size m_fieldSize;
    engine::Point m_touchBeganPoint;
    engine::Ref<engine::Sprite> m_cursor;
};
