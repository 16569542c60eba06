/*
 * Builds a sheet with a head and a scrolling text that can't be edited, on which subclasses put
 * their text and buttons. init() has to succeed first, because it reads the nodes and creates the
 * text box that setText() and showButton() use. Text is added in pieces, so that an address can
 * have its own colour and handler.
 */
#include "scene/mail/Letter.h"

#include "engine/text/Label.h"
#include "game/core/Global.h"
#include "game/core/PortClock.h"
#include "game/login/gotoAppStore.h"
#include "game/mail/Email.h"
#include "kit/timeKit.h"
#include "ui/ListPlace.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

constexpr float headHeight = 184;
constexpr float textWidth = 574;
constexpr Color3 white { 255, 255, 255 };

void openAddress(Object* link)
{
    std::string address = textOf(as<Node>(link)->getUserObject());
    logInfo("gotoAppStore   url=%s", address.c_str());
    gotoAppStore(address);
}

} // namespace

std::string Letter::timeText(int seconds)
{
    std::tm time = portTime(seconds);
    // tm_mon counts from 0, so January needs the 1 added.
    return Global::translate("email_time", timeKit::getTimeFormat(time.tm_mon + 1), timeKit::getTimeFormat(time.tm_mday),
        timeKit::getTimeFormat(time.tm_hour), timeKit::getTimeFormat(time.tm_min));
}

std::string Letter::subjectOf(const Email& mail)
{
    return mail.getTitle().empty() ? Global::translate("email_no_subject") : mail.getTitle();
}

bool Letter::init(const std::string& heading, const std::string& subject, const std::string& from, int sendTime, float bottom)
{
    if (!SlidingScreen::init("letter.ccbi"))
        return false;
    Size size = getContentSize();
    setLabel(*m_root, Heading, heading);
    setLabel(*m_root, Subject, subject);
    setLabel(*m_root, Sender, from);
    setLabel(*m_root, SentAt, timeText(sendTime));

    // The ground fills the space between the head and bottom: a sheet 960 high with bottom at 90
    // leaves 960 - 184 - 90 = 686. The text box is 24 less high and starts 12 higher, which leaves
    // an equal edge above and below.
    float height = size.height - headHeight - bottom;
    Node* ground = m_root->getChildByTag(Ground);
    ground->setContentSize(listWidth, height);
    ground->setPosition(listLeft, bottom);
    m_text = TextInputBox::create(
        static_cast<int>(textWidth), static_cast<int>(height) - 24, TextInputBox::multiLine, nullptr, "Helvetica", 25, false);
    m_text->setIsEdit(false);
    m_text->setIsDragble(true);
    m_text->setAnchorPoint(0, 0);
    m_text->setPosition((size.width - textWidth) / 2, bottom + 12);
    addChild(m_text);
    return true;
}

void Letter::setText(const std::string& text, bool hasLinks)
{
    m_text->clearInput();
    m_text->setFontColor(white);
    if (hasLinks)
        addTextWithLinks(text);
    else
        m_text->addInputText(text);
    // Scrolls to the beginning of the text.
    m_text->setContentOffset(m_text->getMinContainerOffset());
}

void Letter::addTextWithLinks(const std::string& text)
{
    // In "See http:x#now", start is 4 and end is 10, so "http:x" becomes the link, the # is
    // dropped, and "now" goes through this method again. Without a closing #, the rest stays plain
    // text.
    std::size_t start = text.find("http:");
    std::size_t end = start == std::string::npos ? start : text.find('#', start);
    if (end == std::string::npos)
        return m_text->addInputText(text);
    m_text->addInputText(text.substr(0, start));
    std::string address = text.substr(start, end - start);
    m_text->setFontColor(Global::globalGreen);
    m_text->addInputText(address, address, openAddress);
    m_text->setFontColor(white);
    if (end + 1 < text.size())
        addTextWithLinks(text.substr(end + 1));
}

void Letter::showButton(int tag, const char* caption, MenuItem::Handler handler, float x)
{
    auto* button = m_root->getChildByPath<MenuItem>({ Buttons, tag });
    button->setHandler(std::move(handler));
    // The captions' tags run parallel to the buttons': button 1 has caption 21 + 1 - 1 = 21.
    auto* label = m_root->getChildByTag<Label>(FirstCaption + tag - 1);
    label->setString(Global::translate(caption));
    for (Node* node : { static_cast<Node*>(button), static_cast<Node*>(label) }) {
        node->setVisible(true);
        node->setPositionX(x);
    }
}
