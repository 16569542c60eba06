#include "decor/PasswordInputBox.h"

#include "kit/str_kit.h"

#include <numeric>

using namespace engine;

namespace {

using Characters = std::vector<std::string>;

std::string joined(Characters::const_iterator first, Characters::const_iterator last)
{
    return std::accumulate(first, last, std::string());
}

} // namespace

Ref<PasswordInputBox> PasswordInputBox::create(int width, int height, int layoutMode, const Ref<NineSlice>& background, const std::string&,
    int fontSize, bool showCursor, float offsetY)
{
    return createNode<PasswordInputBox>(width, height, layoutMode, background, fontSize, showCursor, offsetY);
}

void PasswordInputBox::clearInput()
{
    m_password.clear();
    TextInputBox::clearInput();
}

void PasswordInputBox::show(const std::string& display)
{
    edit([&] {
        getMultipTextbox()->clear();
        getMultipTextbox()->addText(display);
    });
    tell(&TextInputDelegate::textChange);
}

void PasswordInputBox::insertText(const std::string& text)
{
    if (text == "\n") {
        closeKeyboard();
        return;
    }
    const Characters password = str_kit::get_utf8_array(m_password);
    Characters typed = str_kit::get_utf8_array(text);
    if (const auto limit = static_cast<std::size_t>(getMultipTextbox()->getMaxNum()); limit > 0)
        typed.resize(std::min(typed.size(), limit - std::min(limit, password.size())));
    if (typed.empty())
        return;
    const auto place = password.begin() + std::min<std::ptrdiff_t>(getCusorIndex() - 1, std::ssize(password));
    const std::string clear = joined(typed.begin(), typed.end());
    m_password = joined(password.begin(), place) + clear + joined(place, password.end());
    show(std::string(place - password.begin(), '*') + clear + std::string(password.end() - place, '*'));
}

void PasswordInputBox::deleteBackward()
{
    Characters password = str_kit::get_utf8_array(m_password);
    const auto before = std::min<std::ptrdiff_t>(getCusorIndex() - 1, std::ssize(password));
    if (before <= 0)
        return;
    password.erase(password.begin() + before - 1);
    m_password = joined(password.begin(), password.end());
    show(std::string(password.size(), '*'));
}

void PasswordInputBox::tapped(bool inside)
{
    if (inside && !isCursorVisible())
        openIME();
    else if (!inside && isCursorVisible())
        closeKeyboard();
}
