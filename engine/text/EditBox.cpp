/*
 * Combines a background, a text line and a blinking cursor into a box that can be edited. A touch
 * released inside asks for the keyboard, whose callbacks then show the cursor, pass on typed text
 * and report to the delegate. Text is filtered and shortened before it reaches the line, and each
 * change moves the cursor before the delegate hears of it. The delegate is held weakly, so each
 * report first checks that it still exists.
 */
#include "engine/text/EditBox.h"

#include "engine/action/Actions.h"
#include "engine/base/Utf8.h"
#include "engine/touch/TextInput.h"

namespace engine {

namespace {

constexpr float margin = 10;
constexpr float cursorWidth = 3;
constexpr std::string_view decimalCharacters = "+-.0123456789";

} // namespace

Ref<EditBox> EditBox::create(Size size, const Ref<NineSlice>& background) { return createNode<EditBox>(size, background); }

bool EditBox::init(Size size, const Ref<NineSlice>& background)
{
    if (!Control::init())
        return false;
    setContentSize(size);
    if (background) {
        background->setContentSize(size);
        background->setAnchorPoint(0, 0);
        addChild(background);
    }
    m_line = TextField::create("", defaultFont, std::round(size.height / 2));
    m_line->setAnchorPoint(0, 0.5f);
    m_line->setPosition(margin, size.height / 2);
    addChild(m_line);
    m_cursor = ColorLayer::create({ 255, 255, 255, 255 }, cursorWidth, std::round(size.height * 0.6f));
    m_cursor->setPositionY(std::round(size.height * 0.2f));
    m_cursor->setVisible(false);
    // Blinks for as long as the box lives, even while hidden; opening and closing the keyboard
    // only switch the visibility.
    m_cursor->runAction(repeatForever(sequence(fadeOut(0.3f), fadeIn(0.3f))));
    addChild(m_cursor);
    return true;
}

// Leaves a margin on both sides and room for the cursor: in a box 200 wide, the text gets 200 - 20
// - 3 = 177.
void EditBox::show() { m_cursor->setPositionX(margin + m_line->showEnd(getContentSize().width - 2 * margin - cursorWidth)); }

void EditBox::onExit()
{
    // The input must not keep the box as its receiver once it has left the scene.
    TextInput::instance().closeKeyboard(this);
    Control::onExit();
}

bool EditBox::attachWithIME()
{
    markInputModeJNI(1);
    return InputMethodDelegate::attachWithIME();
}

void EditBox::textTyped()
{
    show();
    if (Ref<EditBoxDelegate> delegate = m_delegate.lock())
        delegate->editBoxTextChanged(this, getText());
}

void EditBox::insertText(const std::string& text)
{
    std::string typed = text;
    // In decimal mode "12a.5" becomes "12.5". This comes before the length limit, so that dropped
    // characters don't use up room.
    std::erase_if(typed, [this](char c) {
        bool breaksLine = c == '\n' || c == '\r'; // left out of pasted texts
        return breaksLine || (m_inputMode == InputMode::Decimal && decimalCharacters.find(c) == std::string_view::npos);
    });
    // Counts characters, not bytes: with a limit of 5 and 3 characters present, a pasted text of 4
    // is cut to its first 2.
    if (m_maxLength > 0)
        typed = utf8::first(typed, m_maxLength - utf8::count(getText()));
    // If nothing is left, the delegate isn't told of a change.
    if (typed.empty())
        return;
    m_line->insertText(typed);
    textTyped();
}

void EditBox::deleteBackward()
{
    // Deleting in an empty box changes nothing and so isn't reported.
    if (getText().empty())
        return;
    m_line->deleteBackward();
    textTyped();
}

void EditBox::EnterKey()
{
    // The delegate hears of the return key before the keyboard is told to close.
    if (Ref<EditBoxDelegate> delegate = m_delegate.lock())
        delegate->editBoxReturn(this);
    detachWithIME();
}

void EditBox::OpenImeCallBack()
{
    m_cursor->setVisible(true);
    show();
    if (Ref<EditBoxDelegate> delegate = m_delegate.lock())
        delegate->editBoxEditingDidBegin(this);
}

void EditBox::CloseImeCallBack()
{
    m_cursor->setVisible(false);
    if (Ref<EditBoxDelegate> delegate = m_delegate.lock())
        delegate->editBoxEditingDidEnd(this);
}

bool EditBox::ccTouchBegan(Touch& touch)
{
    // Looks at touches outside the box too, before the base class decides whether to take the
    // touch.
    if (!isHit(touch))
        detachWithIME();
    return Control::ccTouchBegan(touch);
}

void EditBox::released(Touch&, bool inside)
{
    // A finger that slides off the box before it lifts doesn't open the keyboard.
    if (inside)
        attachWithIME();
}

void EditBox::stateChanged()
{
    // A disabled box can't go on being edited.
    if (!isEnabled())
        detachWithIME();
}

} // namespace engine
