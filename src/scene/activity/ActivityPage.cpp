/*
 * Lays out an activity screen: a text panel with picture, countdown and optional button on top,
 * and a scrolling list below. setText() measures the panel and records how much height it uses,
 * and showList() gives the list what remains. The list keeps the size of its first filling, so
 * text and countdown have to be set before it. Requests go out through ask(), and their replies
 * come back through action() to read().
 */
#include "scene/activity/ActivityPage.h"

#include "client/ClientHelpers.h"
#include "common/ServerPort.h"
#include "decor/BalancedLines.h"
#include "engine/draw/Sprite.h"
#include "engine/text/Label.h"
#include "game/activity/EfficientPromotionsHandler.h"
#include "game/core/Tell.h"
#include "kit/str_kit.h"
#include "scene/EndScreen.h"
#include "scene/activity/ActivityRow.h"
#include "ui/ListScroll.h"
#include "ui/ScrollArea.h"
#include "ui/SetLabel.h"

#include <algorithm>

using namespace engine;

namespace {

// Child tags that have to match the layout; the enumerators without a number count on, so Panel is
// 4, Buttons 9 and ButtonCaption 10.
enum Part { Title = 1, Picture, Text, Panel, Time = 8, Buttons, ButtonCaption }; // nodes of dailyDiscount.ccbi

} // namespace

bool ActivityPage::init(const char* title, const std::string& picture)
{
    if (!SlidingScreen::init("dailyDiscount.ccbi"))
        return false;
    setLabel(*m_root, Title, Global::translate(title));
    m_root->getChildByTag<Sprite>(Picture)->setSpriteFrame(picture);
    m_text = Ref<Label>(m_root->getChildByTag<Label>(Text));
    m_textPlace = Node::create();
    m_root->addChild(m_textPlace);
    // Even without a text this is needed: it places the panel's parts and sets m_headHeight, on
    // which roomBelowText() relies.
    setText({});
    EfficientPromotionsHandler::enterSceneAction(m_root.get());
    return true;
}

// Shows the text in a panel that is as high as the text, but never lower than its picture. A long text scrolls, so that the
// list below keeps its room.
void ActivityPage::setText(const std::string& text)
{
    constexpr float left = 140, edge = 18, lowest = 112, mostText = 195;
    m_text->setString(text);
    auto area = createScrollArea(m_text, mostText);
    m_textPlace->removeAllChildren();
    m_textPlace->addChild(area);
    const float textHeight = area->getContentSize().height;
    Node* panel = m_root->getChildByTag(Panel);
    Node* time = m_root->getChildByTag(Time);
    // Room for the time line is kept only once countDown() has set the function.
    float timeHeight = m_secondsLeft ? 34 : 0;
    // A text 100 high with a countdown needs 100 + 34 + 2 * 18 = 170. A text of 40 without one
    // would need 76 and gets the lowest height, 112.
    float height = std::max(textHeight + timeHeight + 2 * edge, lowest);
    panel->setContentSize(panel->getContentSize().width, height);
    float top = panel->getPositionY();
    float middle = top - height / 2;
    // The text is centred in what the time line leaves. In the example with 170, its lower end
    // lies 33 below the middle and its upper end 67 above, which is 18 below the panel's top.
    m_textPlace->setPosition(left, middle + (timeHeight - textHeight) / 2);
    time->setPositionY(top - height + edge + 10);
    m_root->getChildByPath({ Buttons, 1 })->setPositionY(time->getPositionY());
    m_root->getChildByTag(ButtonCaption)->setPositionY(time->getPositionY() + 2);
    m_root->getChildByTag(Picture)->setPositionY(middle);
    // The distance from the top of the screen to the lower edge of the panel. With a screen height
    // of 800, a panel top at 700 and a height of 170, it is 270, and the list gets 800 - 270 - 20
    // = 510.
    m_headHeight = getContentSize().height - top + height;
}

void ActivityPage::ask(const client::IoBuffer& request, int action) { access(ServerPort::activity, request, action); }

void ActivityPage::action(client::ActionEvent& event)
{
    if (event.reply()) {
        m_isAnswered = true;
        return read(*event.reply(), event.actionId());
    }
    tellFailure(event);
    // After a failure the page stays if it has something to show; otherwise it vanishes at once,
    // without sliding out.
    if (isEmpty())
        removeFromParent();
}

Size ActivityPage::roomBelowText() const
{
    return { getContentSize().width - 2 * margin, getContentSize().height - m_headHeight - 2 * 10 };
}

void ActivityPage::showList(const ListItems& items, ScrollViewContentProducer* producer)
{
    // Later calls only exchange the rows. Size and position stay, and the list doesn't jump to a
    // claimable row again.
    if (m_list)
        return m_list->reset(items, producer);
    m_list = BuildScrollView::create(roomBelowText(), items, producer, 6, {}, 4);
    m_list->setPosition(margin, 10);
    m_root->addChild(m_list);
    ActivityRow::scrollToClaim(*m_list);
}

void ActivityPage::scrollToItem(const Object& item)
{
    for (const Ref<Node>& row : m_list->getContainer()->getChildren())
        if (row->getUserObject() == &item)
            return scrollTo(*m_list, *row);
}

void ActivityPage::addButton(const char* caption, MenuItem::Handler handler)
{
    constexpr float room = 100;
    auto* button = m_root->getChildByPath<MenuItem>({ Buttons, 1 });
    button->setVisible(true);
    button->setHandler(std::move(handler));
    auto* label = m_root->getChildByTag<Label>(ButtonCaption);
    label->setString(Global::translate(caption));
    fit(*label, room);
}

void ActivityPage::countDown(int promotion)
{
    countDown([promotion] { return EfficientPromotionsHandler::secondsLeft(promotion); });
}

void ActivityPage::countDown(int promotion, int activityEnd)
{
    auto left = [activityEnd] { return activityEnd - client::currentRectifiedTimeSeconds(); };
    // Decided once, at the call: before the activity's end the page counts down to that; after it,
    // to the end of the promotion, with the text for the award time.
    if (left() > 0)
        return countDown(left);
    countDown([promotion] { return EfficientPromotionsHandler::secondsLeft(promotion); }, "award_time");
}

void ActivityPage::countDown(std::function<int()> secondsLeft, const char* text)
{
    // Has to be set before setText(), which runs again with the same text only to make room for
    // the time line.
    m_secondsLeft = std::move(secondsLeft);
    m_timeText = text;
    setText(m_text->getString());
    // The first tick comes a second later, so the time is shown here already.
    showTime(m_secondsLeft());
    schedule(&ActivityPage::tick, 1);
}

void ActivityPage::tick()
{
    int left = m_secondsLeft();
    showTime(left);
    if (left < 1)
        endScreen(*this);
}

void ActivityPage::showTime(int secondsLeft)
{
    setLabel(*m_root, Time,
        secondsLeft > 0 ? Global::translate(m_timeText, str_kit::getTimeString(secondsLeft)) : Global::translate("Promotions_End"));
}
