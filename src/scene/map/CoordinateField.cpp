/*
 * Keeps one number in step with both the player's typing and the map's view. Opening the keyboard
 * empties the box while m_last keeps its text, each edit rewrites m_last, and closing writes
 * m_last back. A typed number makes follow ignore the view until the view reports that same
 * number.
 */
#include "scene/map/CoordinateField.h"

#include "common/MapGrid.h"

using namespace engine;

namespace {
constexpr int touchPriority = -128;
constexpr int textOffset = 8;
// The upper limit in changeSlidere uses columns for both kinds of field.
static_assert(MapGrid::columns == MapGrid::rows);
} // namespace

bool CoordinateField::init(Size size, int fontSize, const Ref<NineSlice>& background)
{
    m_box = TextInputBox::create(static_cast<int>(size.width), static_cast<int>(size.height), TextInputBox::singleLine, background,
        "Helvetica", fontSize, true, textOffset);
    m_box->setIsNum(true);
    m_box->setInputMode(TextInputBox::InputMode::Number);
    m_box->setInputPriority(touchPriority);
    m_box->setInputDelegate(this);
    addChild(m_box);
    setContentSize(size);
    return true;
}

int CoordinateField::getNumber() const { return std::atoi(m_box->getInputText().c_str()); }

void CoordinateField::follow(int number)
{
    const std::string text = std::to_string(number);
    if (text == m_last)
        m_isTyped = false; // the view has reached the coordinate that the player typed
    if (text == m_last || m_isTyped)
        return;
    m_last = text;
    // While the keyboard is open only m_last changes, so typing isn't disturbed; closing then
    // shows it.
    if (!m_isOpen)
        setNumber(number);
}

void CoordinateField::OpenImeCallBack(TextInputBox* box)
{
    m_isOpen = true;
    m_last = m_before = box->getInputText();
    box->clearInput();
}

void CoordinateField::changeSlidere(TextInputBox* box)
{
    std::string text = box->getInputText();
    long number = std::strtol(text.c_str(), nullptr, 10);
    m_isTyped = number > 0;
    // Empty text, 0 and negative numbers all count as no number.
    if (!m_isTyped) {
        m_last.clear();
        return box->clearInput();
    }
    if (number > MapGrid::columns)
        box->setInputText(text = std::to_string(MapGrid::columns));
    m_last = text;
}

void CoordinateField::CloseImeCallBack(TextInputBox* box)
{
    m_isOpen = false;
    if (m_last.empty())
        m_last = m_before;
    box->setInputText(m_last);
}
