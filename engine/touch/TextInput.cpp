/*
 * Passes typed text, keys and unfinished input-method text to the one attached delegate, and finds
 * the next field in reading order. The key functions ask editing() for the delegate and do nothing
 * if it is null; type() drops the composition first, so that it gets through. Opening and closing
 * change m_open at once, but the delegates hear of it later, when tellChange compares the outcome
 * with m_told. A delegate has to be attached before its keyboard opens, since setKeyboardOpen
 * ignores all others.
 */
#include "engine/touch/TextInput.h"

#include "engine/base/MainThread.h"
#include "engine/base/Utf8.h"
#include "engine/scene/Director.h"
#include "engine/scene/Layer.h"
#include "engine/text/Label.h"

namespace engine {

namespace {

constexpr int numberMode = 2;

Ref<Node> compositionBubble(const std::string& text, const Rect& place)
{
    constexpr float margin = 8;
    auto label = Label::create(text, defaultFont, 28);
    label->setColor({ 20, 30, 40 });
    Size size { label->getContentSize().width + 2 * margin, label->getContentSize().height + 2 * margin };
    label->setPosition(size.width / 2, size.height / 2);
    auto paper = Sprite::createWithTexture(Texture::white(), { {}, size });
    paper->setAnchorPoint(0, 0);
    // The bubble lies above the text field, but never outside the screen.
    Size screen = Director::instance().getVisibleSize();
    // The max keeps the upper bound of the clamp from falling below 0: a bubble 900 wide on a
    // screen 800 wide gets x = 0 and runs over the right edge.
    paper->setPosition(std::clamp(place.left(), 0.f, std::max(screen.width - size.width, 0.f)),
        std::clamp(place.top() + margin, 0.f, screen.height - size.height));
    paper->addChild(label);
    return paper;
}

Rect placeOf(const Node& node) { return node.getNodeToWorldTransform().apply(Rect { {}, node.getContentSize() }); }

// Whether a lies before b in reading order: from top to bottom, then from left to right.
bool isBefore(const Node& a, const Node& b)
{
    // World y grows upwards, so the negated top sorts higher fields first: a field with top 500
    // and left 300 comes before one with top 400 and left 10.
    auto orderOf = [](const Rect& place) { return std::pair(-place.top(), place.left()); };
    return orderOf(placeOf(a)) < orderOf(placeOf(b));
}

// Starts at the parent, so a node that is a Layer itself doesn't count as its own screen. Returns
// null if no Layer contains the node.
const Node* screenAround(const Node& node)
{
    const Node* around = node.getParent();
    while (around && !dynamic_cast<const Layer*>(around))
        around = around->getParent();
    return around;
}

// Finds the visible text fields of a screen that accept input, but not those on other screens inside it.
void findFields(const Node& screen, std::vector<Node*>& fields)
{
    for (const Ref<Node>& child : screen.getChildren()) {
        if (!child->isVisible())
            continue;
        // A delegate ends the search in its branch even if it refuses input; nothing inside it is
        // looked at.
        if (auto* field = dynamic_cast<InputMethodDelegate*>(child.get())) {
            if (field->canAttachWithIME())
                fields.push_back(child.get());
        } else if (!dynamic_cast<Layer*>(child.get())) {
            findFields(*child, fields);
        }
    }
}

} // namespace

bool InputMethodDelegate::attachWithIME()
{
    TextInput& input = TextInput::instance();
    if (!input.attach(this))
        return false;
    input.openKeyboard(this);
    return true;
}

bool InputMethodDelegate::detachWithIME()
{
    TextInput& input = TextInput::instance();
    if (!input.isAttached(this) || !canDetachWithIME())
        return false;
    input.closeKeyboard(this);
    input.detach(this);
    return true;
}

TextInput& TextInput::instance()
{
    static auto* input = new TextInput;
    return *input;
}

bool TextInput::attach(InputMethodDelegate* delegate)
{
    if (!delegate || !delegate->canAttachWithIME())
        return false;
    if (m_delegate && m_delegate != delegate && !m_delegate->canDetachWithIME())
        return false;
    // The composition belongs to the former delegate, so it goes before the new one takes over.
    if (m_delegate != delegate)
        compose({});
    m_delegate = delegate;
    // The limit holds for one attachment: taking it resets it to 0, which means no limit. It has
    // to be set again before each further attach, even one of the same delegate.
    m_maxLength = std::exchange(m_nextMaxLength, 0);
    return true;
}

void TextInput::detach(InputMethodDelegate* delegate)
{
    if (!isAttached(delegate))
        return;
    // Has to come before m_delegate is cleared, because setKeyboardOpen would ignore a detached
    // delegate and leave m_open true.
    closeKeyboard(delegate);
    m_delegate = nullptr;
}

void TextInput::setKeyboardOpen(const InputMethodDelegate* delegate, bool open)
{
    if (!isAttached(delegate))
        return;
    m_open = open;
    if (!open)
        compose({});
    // Several changes lead to one call. When openNext closes field A and opens field B, A and B
    // are told once each; a field that is closed and reopened meanwhile hears nothing.
    if (!std::exchange(m_telling, true))
        runOnMainThread([this] { tellChange(); });
}

void TextInput::tellChange()
{
    m_telling = false;
    Ref<InputMethodDelegate> former = m_told.lock();
    Ref<InputMethodDelegate> current = isKeyboardOpen() ? m_delegate.lock() : nullptr;
    if (former == current)
        return;
    // Stored before the callbacks, so that a change they make is later compared with the right
    // delegate.
    m_told = current;
    if (former)
        former->CloseImeCallBack();
    if (current)
        current->OpenImeCallBack();
}

Rect TextInput::getPlace() const
{
    auto* node = dynamic_cast<const Node*>(m_delegate.get());
    return node ? placeOf(*node) : Rect {};
}

std::string TextInput::accepted(std::string_view text) const
{
    std::string result(text);
    std::ranges::replace(result, '\t', ' '); // a pasted text may contain tabs
    // The bytes of a multi-byte UTF-8 character are 128 or more; as signed chars they would be
    // negative and be erased here.
    std::erase_if(result, [](unsigned char c) { return c < ' ' && c != '\n'; });
    if (m_numbersOnly)
        std::erase_if(result, [](char c) { return c < '0' || c > '9'; });
    // Turns "007" into "7". A text of zeros only becomes empty, and type() then inserts nothing.
    if (m_refusesLeadingZero && m_delegate->getCusorIndex() <= 1)
        result.erase(0, result.find_first_not_of('0'));
    // With a limit of 10 and 8 characters in the field, 10 + 1 - 8 = 3 more get through, one too
    // many on purpose.
    if (m_maxLength > 0)
        result = utf8::first(result, m_maxLength + 1 - utf8::count(m_delegate->getContentText()));
    return result;
}

void TextInput::type(std::string_view text)
{
    // Has to come first, as editing() returns null while a composition is shown.
    compose({});
    Ref<InputMethodDelegate> delegate = editing();
    if (!delegate)
        return;
    std::string rest = accepted(text);
    if (!rest.empty())
        delegate->insertText(rest);
}

Ref<InputMethodDelegate> TextInput::editing() const { return isKeyboardOpen() && !m_composition ? m_delegate.lock() : nullptr; }

void TextInput::deleteBackward()
{
    if (Ref<InputMethodDelegate> delegate = editing())
        delegate->deleteBackward();
}

void TextInput::moveCursor(int characters)
{
    if (Ref<InputMethodDelegate> delegate = editing())
        delegate->moveCursor(characters);
}

void TextInput::enter()
{
    if (Ref<InputMethodDelegate> delegate = editing())
        delegate->EnterKey();
}

void TextInput::openNext()
{
    Ref<InputMethodDelegate> former = editing();
    auto* current = dynamic_cast<const Node*>(former.get());
    const Node* screen = current ? screenAround(*current) : nullptr;
    if (!screen)
        return;
    std::vector<Node*> fields;
    findFields(*screen, fields);
    // Also drops the current field, which doesn't lie before itself.
    std::erase_if(fields, [current](const Node* field) { return !isBefore(*current, *field); });
    if (fields.empty())
        return;
    Ref<InputMethodDelegate> next(dynamic_cast<InputMethodDelegate*>(
        *std::ranges::min_element(fields, [](const Node* a, const Node* b) { return isBefore(*a, *b); })));
    // If the former field refuses to detach, attach() refuses the next one for the same reason,
    // and the keyboard stays where it is.
    former->detachWithIME();
    if (next->attachWithIME())
        next->moveCursor(utf8::count(next->getContentText())); // puts the cursor at the end of the text
}

void TextInput::dismiss()
{
    if (Ref<InputMethodDelegate> delegate = editing())
        delegate->detachWithIME();
}

void TextInput::compose(const std::string& text)
{
    if (Ref<Node> former = std::exchange(m_composition, nullptr))
        Director::instance().removeAlwaysShown(former.get());
    m_composed = isKeyboardOpen() ? text : std::string();
    if (m_composed.empty())
        return;
    // Counts characters, not bytes, so "é" gives one asterisk. getComposed() still returns the
    // real text.
    const std::string shown = m_delegate->hidesText() ? std::string(static_cast<std::size_t>(utf8::count(text)), '*') : text;
    m_composition = compositionBubble(shown, getPlace());
    Director::instance().addAlwaysShown(m_composition);
}

void TextInput::announceKeyboard(const KeyboardNotification& notification, bool shows)
{
    // Each step holds its node, because a callback may release it before its parent is read.
    for (Ref<Node> node(dynamic_cast<Node*>(m_delegate.get())); node; node = Ref<Node>(node->getParent()))
        if (auto* delegate = dynamic_cast<InputMethodDelegate*>(node.get()))
            shows ? delegate->keyboardWillShow(notification) : delegate->keyboardWillHide(notification);
}

// This mode and the zero rule stay in force for all later delegates until they are set again,
// unlike the maximum length.
void markInputModeJNI(int mode) { TextInput::instance().m_numbersOnly = mode == numberMode; }
void setMaxLengthJNI(int characters) { TextInput::instance().m_nextMaxLength = characters; }
void setTheFirstNameCanNotBeZero(int flag) { TextInput::instance().m_refusesLeadingZero = flag != 0; }

} // namespace engine
