/*
 * Starts a repeating timer when a touch takes hold of an item, activates the selected item at each
 * tick, and stops the timer when that touch ends or is cancelled. The flag m_repeated tells the
 * end of the touch whether the timer has fired, which separates a hold from a tap.
 */
#include "decor/ContinuousMenu.h"

#include "client/ChangeListenerList.h"

using namespace engine;

namespace {
constexpr float repeatInterval = 0.1f;
} // namespace

bool ContinuousMenu::ccTouchBegan(Touch& touch)
{
    if (!Menu::ccTouchBegan(touch))
        return false;
    // A press released before the first tick, after 0.1 seconds, leaves this false and so counts
    // as a tap.
    m_repeated = false;
    schedule(&ContinuousMenu::repeat, repeatInterval);
    return true;
}

void ContinuousMenu::repeat(float)
{
    m_repeated = true;
    // Without a selected item, the tick has no effect.
    if (Ref<MenuItem> item = getSelectedItem())
        item->activate();
}

void ContinuousMenu::onTimer(client::TimerEvent&) { repeat(); }

void ContinuousMenu::ccTouchMoved(Touch& touch)
{
    MenuItem* item = itemForTouch(touch);
    if (!isTracking(touch) || item == getSelectedItem())
        return;
    unselectItem();
    setSelectedItem(item); // the timer activates this item, although it doesn't look pressed
}

void ContinuousMenu::ccTouchEnded(Touch& touch)
{
    if (m_repeated)
        ccTouchCancelled(touch); // the item has been activated already while it was held
    if (isTracking(touch))
        unschedule(&ContinuousMenu::repeat);
    Menu::ccTouchEnded(touch);
    client::eventBus().change(this, eventTouchEnded);
}

void ContinuousMenu::ccTouchCancelled(Touch& touch)
{
    if (!isTracking(touch))
        return;
    unschedule(&ContinuousMenu::repeat);
    Menu::ccTouchCancelled(touch);
}
