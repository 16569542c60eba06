/*
 * Keeps the typed text in m_inputText and shows it through the inherited text field, whose
 * delegate the object is itself. Insertions and deletions from the keyboard arrive in the two
 * delegate methods, which change m_inputText and redraw it with showText(). onEnter() registers
 * the bar for touches and onExit() takes it off again; in between, a tap opens or closes the
 * keyboard, depending on where it ends.
 */
#include "decor/TextInputBar.h"

#include "engine/action/Actions.h"
#include "engine/base/Log.h"
#include "engine/scene/Director.h"
#include "engine/touch/TouchDispatcher.h"

using namespace engine;

Ref<TextInputBar> TextInputBar::textFieldWithPlaceHolder(
    const std::string& placeHolder, const std::string& fontName, float fontSize, int width, int height)
{
    return createNode<TextInputBar>(placeHolder, fontName, fontSize, width, height);
}

bool TextInputBar::init(const std::string& placeHolder, const std::string& fontName, float fontSize, int width, int height)
{
    check(width >= 1 && height >= 1, "invalid width or height!");
    if (!TextField::init("", { fontName, fontSize }))
        return false;
    m_fieldSize = { static_cast<float>(width), static_cast<float>(height) };
    setPlaceHolder(placeHolder);
    initCursorSprite(static_cast<int>(fontSize));
    return true;
}

void TextInputBar::initCursorSprite(int height)
{
    m_cursor = Sprite::createWithTexture(Texture::white(), { {}, { 4, static_cast<float>(height) } });
    // Reads the content height once. placeCursor() later changes x alone, so the cursor keeps this
    // height.
    m_cursor->setPosition(0, getContentSize().height / 2);
    m_cursor->setVisible(false);
    // The blinking goes on while the cursor is hidden, so openIME() and closeIME() need only
    // switch its visibility.
    m_cursor->runAction(repeatForever(sequence(fadeOut(0.3f), fadeIn(0.3f))));
    addChild(m_cursor);
}

void TextInputBar::onEnter()
{
    TextField::onEnter();
    setDelegate(this);
    Director::instance().getTouchDispatcher().add(this, 0, false);
}

void TextInputBar::onExit()
{
    Director::instance().getTouchDispatcher().remove(this);
    TextField::onExit();
}

void TextInputBar::openIME()
{
    m_cursor->setVisible(true);
    attachWithIME();
}

void TextInputBar::closeIME()
{
    m_cursor->setVisible(false);
    detachWithIME();
}

bool TextInputBar::ccTouchBegan(Touch& touch)
{
    m_touchBeganPoint = touch.getLocation();
    return true;
}

void TextInputBar::ccTouchEnded(Touch& touch)
{
    Point way = touch.getLocation() - m_touchBeganPoint;
    // A finger that has moved by 1 or more along either axis was dragging, and leaves the keyboard
    // as it is.
    if (std::abs(way.x) >= 1 || std::abs(way.y) >= 1) {
        m_touchBeganPoint = { -1, -1 };
        return;
    }
    isInTextField(touch) ? openIME() : closeIME();
}

bool TextInputBar::onTextFieldAttachWithIME(TextField*)
{
    if (!m_inputText.empty())
        showCursor();
    return false;
}

void TextInputBar::showCursor() { placeCursor(getContentSize().width); }

void TextInputBar::showText()
{
    setString(m_inputText);
    placeCursor(showEnd(m_fieldSize.width));
}

bool TextInputBar::onTextFieldInsertText(TextField*, const std::string& text)
{
    m_inputText += text;
    showText();
    return true;
}

bool TextInputBar::onTextFieldDeleteBackward(TextField*, const std::string& character)
{
    // The minimum keeps the unsigned size from wrapping around: if 1 byte is left and a character
    // of 3 bytes is reported, 1 byte goes and the text is empty.
    m_inputText.resize(m_inputText.size() - std::min(m_inputText.size(), character.size()));
    showText();
    return true; // stops the engine's text field from showing the text itself, as showText() has done so
}
