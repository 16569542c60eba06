/*
 * Keeps the typed text apart from the one that the Label paints: display() derives the second from
 * the first, as the place-holder, as stars or unchanged. The setters store their value and then
 * call display(). Typing and deleting ask the delegate first, and if it returns true the field's
 * text stays as it is.
 */
#include "engine/text/TextField.h"

#include "engine/base/Utf8.h"
#include "engine/touch/TextInput.h"

namespace engine {

namespace {

constexpr Color3 placeHolderColor { 127, 127, 127 };

} // namespace

Ref<TextField> TextField::create(const std::string& placeHolder, const std::string& fontName, float fontSize)
{
    auto field = createNode<TextField>("", TextStyle { fontName, fontSize });
    field->setPlaceHolder(placeHolder);
    return field;
}

void TextField::display()
{
    Label::setString(m_text.empty() ? m_placeHolder : m_secure ? std::string(static_cast<std::size_t>(utf8::count(m_text)), '*') : m_text);
    Label::setColor(m_text.empty() ? placeHolderColor : m_textColor);
}

void TextField::setString(const std::string& text)
{
    m_text = text;
    display();
}

void TextField::setPlaceHolder(const std::string& text)
{
    m_placeHolder = text;
    display();
}

void TextField::setColor(Color3 color)
{
    m_textColor = color;
    display();
}

void TextField::setSecure(bool secure)
{
    m_secure = secure;
    display();
}

float TextField::showEnd(float width)
{
    // getTexture() paints the label first if its text has changed, so this is the size of the
    // current text.
    Size text = getTexture()->getSize();
    float shown = std::min(text.width, width);
    // A text 130 wide in a width of 100 shows its part from 30 to 130 and returns 100. For a
    // place-holder the result is 0, the start of the field.
    setTextureRect({ { text.width - shown, 0 }, { shown, text.height } });
    return m_text.empty() ? 0 : shown;
}

void TextField::onExit()
{
    TextInput::instance().closeKeyboard(this);
    Label::onExit();
}

bool TextField::attachWithIME()
{
    if (Ref<TextFieldDelegate> delegate = m_delegate.lock(); delegate && delegate->onTextFieldAttachWithIME(this))
        return false;
    return InputMethodDelegate::attachWithIME();
}

bool TextField::detachWithIME()
{
    if (Ref<TextFieldDelegate> delegate = m_delegate.lock(); delegate && delegate->onTextFieldDetachWithIME(this))
        return false;
    return InputMethodDelegate::detachWithIME();
}

void TextField::insertText(const std::string& text)
{
    if (Ref<TextFieldDelegate> delegate = m_delegate.lock(); delegate && delegate->onTextFieldInsertText(this, text))
        return;
    setString(m_text + text);
}

void TextField::deleteBackward()
{
    if (m_text.empty())
        return;
    const std::string character(utf8::last(m_text));
    // Cuts off as many bytes as the last character has, so that no part of a UTF-8 character stays
    // behind.
    const std::string rest = m_text.substr(0, m_text.size() - character.size());
    if (Ref<TextFieldDelegate> delegate = m_delegate.lock(); delegate && delegate->onTextFieldDeleteBackward(this, character))
        return;
    setString(rest);
}

int TextField::getCusorIndex() { return utf8::count(m_text) + 1; }

} // namespace engine
