/*
 * Activates the selected item every 0.1 seconds while the finger stays down, or once on release if
 * no repeat has run yet.
 */
#include "decor/ContinuousMenu.h"

#include "game/core/Global.h"

using namespace engine;

namespace {
constexpr float repeatInterval = 0.1f;
constexpr int eventTouchEnded = 1946;
}

bool ContinuousMenu::ccTouchBegan(Touch& touch)
{
    if (!Menu::ccTouchBegan(touch))
        return false;
    schedule(&ContinuousMenu::repeat, repeatInterval);
    return true;
}

void ContinuousMenu::repeat(float)
{
    // Set even when no item is selected: after 0.25 seconds, two repeats have run and the release
    // activates nothing.
    m_repeated = true;
    if (Ref<MenuItem> item = getSelectedItem())
        item->activate();
}

void ContinuousMenu::onTimer(client::TimerEvent&)
{
    repeat();
}

void ContinuousMenu::ccTouchMoved(Touch& touch)
{
    MenuItem* item = itemForTouch(touch);
    if (item == getSelectedItem())
        return;
    unselectItem();
    setSelectedItem(item); // activated by the repeats, though it doesn't look pressed
}

void ContinuousMenu::endPress()
{
    unschedule(&ContinuousMenu::repeat);
    m_repeated = false;
}

void ContinuousMenu::ccTouchEnded(Touch&)
{
    // Must be read before endPress, which clears the flag.
    bool activates = !m_repeated;
    endPress();
    stopTracking();
    Ref<MenuItem> item = unselectItem();
    if (item && activates)
        item->activate();
    // Listeners hear of the release even when it activates nothing.
    Global::globalListenerList->change(this, eventTouchEnded);
}

void ContinuousMenu::ccTouchCancelled(Touch& touch)
{
    Menu::ccTouchCancelled(touch);
    endPress();
}
