/*
 * Turns touches and keyboard events into changes of the text in m_content, which the scroll view
 * moves behind the box's frame. A tap runs through ccTouchEnded() and tapped() to openIME(), which
 * attaches the box to the keyboard a moment later. Typing then arrives in insertText(),
 * deleteBackward() and moveCursor(); they use edit(), which notes where the cursor is, makes the
 * change and lets resetLoc() scroll. Events go out to the delegate through tell(). init() has to
 * come first, since the other methods use m_content unchecked.
 */
#include "decor/TextInputBox.h"

#include "engine/action/Actions.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "engine/touch/TouchDispatcher.h"
#include "extHelper/exthelper.h"
#include "kit/str_kit.h"

using namespace engine;

namespace {

constexpr int inputPriority = -99999;
constexpr int sceneMoveTag = 123345667;
constexpr float roomAboveCursor = 40;

// Makes one line of a text that was pasted: people often copy a line break along with a name.
std::string onOneLine(std::string text)
{
    // Both Unicode separators become plain line breaks first, so that the two steps below deal
    // with them as well.
    for (const char* separator : { "\u2028", "\u2029" })
        text = str_kit::replace(text, separator, "\n");
    // Breaks at the end are dropped, not turned into spaces: "Ann\n" becomes "Ann", but "Ann\nLee"
    // becomes "Ann Lee". For a text of nothing but breaks the search returns npos, and npos + 1
    // wraps to 0, so everything is erased.
    text.erase(text.find_last_not_of('\n') + 1);
    std::ranges::replace(text, '\n', ' ');
    return text;
}

} // namespace

Ref<TextInputBox> TextInputBox::create(int width, int height, int layoutMode, const Ref<NineSlice>& background, const std::string&,
    int fontSize, bool showCursor, float offsetY)
{
    return createNode<TextInputBox>(width, height, layoutMode, background, fontSize, showCursor, offsetY);
}

Ref<TextInputBox> TextInputBox::createWithSwallow(int width, int height, int layoutMode, bool isSwallowTouch,
    const Ref<NineSlice>& background, const std::string& fontName, int fontSize, bool showCursor, float offsetY)
{
    auto box = create(width, height, layoutMode, background, fontName, fontSize, showCursor, offsetY);
    if (box)
        box->setIsSwallowTouch(isSwallowTouch);
    return box;
}

bool TextInputBox::init(
    int width, int height, int layoutMode, const Ref<NineSlice>& background, int fontSize, bool showCursor, float offsetY)
{
    const Size size { static_cast<float>(width), static_cast<float>(height) };
    m_content = MultipTextbox::create();
    m_content->setFontSize(fontSize);
    m_content->setOffsetY(offsetY);
    m_content->setMinSize(size.width, size.height);
    if (background) {
        background->setContentSize(size);
        background->setAnchorPoint(0, 0);
        addChild(background, 0, 0);
    }
    m_content->setIsShowCursor(showCursor);
    m_content->setCursorVisible(false);
    // In singleLine mode only the height is limited, so the line can grow wider than the box and
    // be scrolled. A mode other than the three gets neither limit.
    if (layoutMode == multiLine || layoutMode == fixed)
        m_content->setWidthLimit(width);
    if (layoutMode == multiLine || layoutMode == fixed || layoutMode == singleLine)
        m_content->setHeightLimit(height);
    m_content->flush();
    m_content->resetCursorLoc({});

    if (!ScrollView::init(size, m_content))
        return false;
    if (layoutMode == multiLine)
        setDirection(ScrollDirection::Vertical);
    else if (layoutMode == singleLine)
        setDirection(ScrollDirection::Horizontal);
    setInputPriority(inputPriority);
    setTouchSwallowing(false);
    registerMenuDelegate(m_content->getMenu());
    setContentOffset(getMinContainerOffset());
    setTheFirstNameCanNotBeZero(0);
    return true;
}

void TextInputBox::setContainer(const Ref<Node>& container)
{
    if (container)
        addContainer(container); // unlike the base class, keeps the other children, such as the background
}

void TextInputBox::setViewSize(Size size)
{
    ScrollView::setViewSize(size);
    m_content->setMinSize(size.width, size.height);
    m_content->setHeightLimit(static_cast<int>(size.height));
    m_content->flush();
}

void TextInputBox::setInputMode(InputMode mode)
{
    m_inputMode = mode;
    m_content->setInputMode(static_cast<int>(mode));
}

void TextInputBox::setInputText(const std::string& text, const std::string& linkName, const MenuItem::Handler& handler)
{
    clearInput();
    addInputText(text, linkName, handler);
}

void TextInputBox::fillIn(const std::string& text)
{
    // Lifts the limit while the text is set, then restores it. With a limit of 6, a name of 9
    // characters raises it to 9, and one of 4 leaves it at 6. A limit of 0 means none, and stays
    // 0.
    const int most = m_content->getMaxNum();
    setMaxNum(0);
    setInputText(text);
    if (most > 0)
        setMaxNum(std::max(most, m_content->getCharCount()));
}

void TextInputBox::addInputText(const std::string& text, const std::string& linkName, const MenuItem::Handler& handler)
{
    m_content->addText(text, linkName, true, handler);
    updateInset();
}

void TextInputBox::clearInput()
{
    // There is room again, so the next text that doesn't fit is reported anew.
    m_isLimitTold = false;
    m_content->clear();
    m_content->setPosition(0, 0);
    updateInset();
}

void TextInputBox::insertText(const std::string& text)
{
    if (m_isNum && (text.empty() || text.back() < '0' || text.back() > '9'))
        return;
    // Just a text that is nothing but a line break closes the keyboard; breaks within a longer
    // text go on to addText().
    if (text == "\n") {
        closeKeyboard();
        return;
    }
    bool fits = true;
    // The result travels through the captured variable, because edit() ignores what the change
    // returns.
    edit([&] { fits = m_content->addText(getDirection() == ScrollDirection::Horizontal ? onOneLine(text) : text); });
    if (!fits)
        tellLimit();
    tell(&TextInputDelegate::textChange);
    tell(&TextInputDelegate::changeSlidere);
}

void TextInputBox::tellLimit()
{
    // The exchange must stay last: it marks the limit as told only if the message is really shown.
    // For numbers and hidden text the flag thus stays false, and EnterKey() goes on to the
    // delegate.
    if (m_isNum || m_inputMode == InputMode::Number || m_content->hidesText() || std::exchange(m_isLimitTold, true))
        return;
    tellFull(m_content->getMaxNum());
}

void TextInputBox::deleteBackward()
{
    m_isLimitTold = false;
    edit([this] { m_content->removeText(); });
    tell(&TextInputDelegate::textChange);
    tell(&TextInputDelegate::changeSlidere);
}

void TextInputBox::moveCursor(int characters)
{
    edit([&] { m_content->setIndex(m_content->getIndex() + characters); });
}

void TextInputBox::resetLoc(Point cursorBefore)
{
    const Size view = getViewSize();
    const float width = m_content->getContentSize().width;
    Point offset = getContentOffset();
    // Starts with the end of a long line at the right edge: a view of 200, a text of 260 and a
    // cursor of 4 give -64. A text that fits starts at 0.
    offset.x = width > view.width ? view.width - width - static_cast<float>(m_content->getCursorWidth()) : 0;
    // Applied at once, since cursorInView() below depends on where the content now lies.
    setContentOffset(offset);

    const Point cursor = cursorInView();
    const bool wasInView = Rect { {}, view }.contains(cursorBefore);
    // If the cursor was at 50 and would now be at -30, the offset grows by 80, which puts it back
    // at 50.
    if (cursor.x < 0) // the cursor stays in place, or comes back if the player has scrolled it away
        offset.x -= cursor.x - (wasInView ? cursorBefore.x : view.width / 2);
    // In a view 100 high, a cursor at 80 needs 120 with the room above it, so the content moves
    // down by 20.
    if (cursor.y + roomAboveCursor > view.height)
        offset.y -= cursor.y + roomAboveCursor - view.height;
    else if (cursor.y < 0)
        offset.y -= cursor.y;
    else if (wasInView)
        offset.y -= cursor.y - cursorBefore.y; // the line in which the player types stays in place
    const Point low = getMinContainerOffset();
    const Point high = getMaxContainerOffset();
    // The lower bound is applied last, so it wins if the two bounds cross.
    setContentOffset({ std::max(low.x, std::min(offset.x, high.x)), std::max(low.y, std::min(offset.y, high.y)) });
}

std::string TextInputBox::getContentText()
{
    return str_kit::replace(m_content->getText(), "\\n", "\n"); // the keyboard counts a line break as one character
}

void TextInputBox::tell(DelegateCall event)
{
    // Locking keeps the delegate alive during the call, and skips the call if the delegate is gone
    // or was never set.
    if (Ref<TextInputDelegate> delegate = m_inputDelegate.lock())
        (delegate.get()->*event)(this);
}

void TextInputBox::openIME()
{
    m_content->setCursorVisible(true);
    // Looks in the middle of the cursor's line: its position is the line's lower end, where the next one begins.
    m_content->resetCursorLoc(m_content->getCursorPosition() + Point { 0, static_cast<float>(getFontSize()) / 2 });
    markInputModeJNI(static_cast<int>(m_inputMode));
    // The box isn't attached yet when openIME() returns; attachWithIME() does that when the timer
    // fires.
    scheduleOnce(&TextInputBox::scheduleAttachWithIME, 0.01f);
}

void TextInputBox::onExit()
{
    // Goes straight to the keyboard instead of through detachWithIME(), whose further steps would
    // notify the delegate and move the running scene.
    TextInput::instance().closeKeyboard(this);
    ScrollView::onExit();
}

bool TextInputBox::attachWithIME()
{
    markInputModeJNI(static_cast<int>(m_inputMode));
    tell(&TextInputDelegate::keyboardWillShow);
    if (m_content->getMaxNum() != 0)
        setMaxLengthJNI(m_content->getMaxNum());
    m_content->setCursorVisible(true);
    if (!TextInput::instance().attach(this))
        return false;
    const Director& director = Director::instance();
    const Size design = director.getDesignSize();
    const Size frame = director.getFrameSize();
    // Converts from design units, counted from the bottom, to frame units, counted from the top.
    // With a design of 640 x 960 and a frame of 1280 x 1920, the position (320, 240) becomes (640,
    // 1440).
    exthelper::setEditorPos(static_cast<int>(getPosition().x / design.width * frame.width),
        static_cast<int>(frame.height - getPosition().y / design.height * frame.height), 0, 0);
    // Comes after the attachment has succeeded, so a refused one leaves the text alone.
    if (m_shouldClearInput)
        clearInput();
    TextInput::instance().openKeyboard(this);
    return true;
}

bool TextInputBox::detachWithIME()
{
    // Keeps the box alive to the end of the method, even if a delegate releases it during the
    // calls below.
    Ref<TextInputBox> held(this);
    TextInput::instance().closeKeyboard(this);
    keyboardWillHide({ { {}, { 100, 200 } }, { {}, { 100, 100 } }, 0 });
    tell(&TextInputDelegate::keyboardWillHide);
    m_shouldClearInput = false;
    return true;
}

void TextInputBox::keyboardWillHide(const KeyboardNotification&)
{
    m_content->setCursorVisible(false);
    tell(&TextInputDelegate::keyboardWillHide);
    // The delegate may have moved the scene up for the keyboard, so the scene moves back.
    Scene* scene = Director::instance().getRunningScene();
    if (!scene)
        return;
    // An earlier move with this tag would otherwise run alongside the new one and pull the scene
    // elsewhere.
    scene->stopActionByTag(sceneMoveTag);
    ActionRef back = moveTo(0.16f, {});
    back->setTag(sceneMoveTag);
    scene->runAction(back);
}

// Whoever types fast may press Enter before he sees that the end of his text is missing, so he is told once more.
void TextInputBox::EnterKey()
{
    // The exchange also resets the flag, so a second Enter reaches the delegate unless the limit
    // has been told again in between.
    if (std::exchange(m_isLimitTold, false))
        tellFull(m_content->getMaxNum());
    else
        tell(&TextInputDelegate::EnterKey);
    closeKeyboard();
}

void TextInputBox::OpenImeCallBack() { tell(&TextInputDelegate::OpenImeCallBack); }

void TextInputBox::CloseImeCallBack()
{
    m_content->setCursorVisible(false); // the cursor is hidden here, too, since another box may have taken the keyboard
    tell(&TextInputDelegate::CloseImeCallBack);
}

Point TextInputBox::inParent(const Touch& touch) const
{
    return getParent() ? getParent()->toNode(touch.getLocation()) : touch.getLocation();
}

bool TextInputBox::ccTouchBegan(Touch& touch)
{
    if (!isVisibleWithAncestors())
        return false;
    m_touchBeganPoint = inParent(touch);
    // Decided afresh for each touch: the box also takes touches outside itself, and those must
    // still reach the nodes below. It needs m_touchBeganPoint from the line before.
    setTouchSwallowing(m_isSwallowTouch && isHit(m_touchBeganPoint));
    if (scrollsByTouch())
        ScrollView::ccTouchBegan(touch);
    if (m_isEdit)
        m_content->resetCursorLoc(m_content->toNode(touch.getLocation()));
    return true; // takes a touch outside the box, too, since its end closes the keyboard
}

void TextInputBox::ccTouchMoved(Touch& touch)
{
    if (scrollsByTouch())
        ScrollView::ccTouchMoved(touch);
}

void TextInputBox::ccTouchEnded(Touch& touch)
{
    // The box is asked before any screen, also one that covers it.
    const bool endsInside = isHit(inParent(touch)) && !Director::instance().getTouchDispatcher().isTakenAbove(touch, *this);
    // A touch that ends inside counts as a tap there, wherever it began. One that began and ended
    // outside closes the keyboard. One that began inside and ended outside, as when scrolling,
    // changes nothing.
    if (m_isEdit && (endsInside || !isHit(m_touchBeganPoint)))
        tapped(endsInside);
    if (scrollsByTouch())
        ScrollView::ccTouchEnded(touch);
}

void TextInputBox::tapped(bool inside)
{
    if (!inside)
        return closeKeyboard();
    if (m_isSwallowTouch && !TextInput::instance().isAttached(this))
        TextInput::instance().dismiss(); // closes the keyboard of another box, which isn't told of this tap
    openIME();
}
