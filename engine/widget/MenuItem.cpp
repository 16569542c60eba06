/*
 * Turns taps into handler calls and filters out the second of two quick ones. `last` holds the tap
 * that the next one is measured against: tap() and noteTap() write it, and isSecond() reads it.
 */
#include "engine/widget/MenuItem.h"

#include "engine/scene/Director.h"
#include "engine/touch/TapSeries.h"
#include "engine/widget/MenuSoundHook.h"

namespace engine {

namespace {
struct {
    Weak<MenuItem> item;
    Point place;
    double time = -1;
} last;

// Whether a tap that comes now is the second of two quick ones.
bool isSecond(Point place)
{
    const double passed = Director::instance().getTime() - last.time;
    return passed > 0 && passed < TapSeries::habit && (place - last.place).length() < TapSeries::samePlace;
}

} // namespace

Ref<MenuItem> MenuItem::create(Handler handler) { return createNode<MenuItem>(std::move(handler)); }

bool MenuItem::init()
{
    setAnchorPoint(0.5f, 0.5f);
    return true;
}

bool MenuItem::init(Handler handler)
{
    m_handler = std::move(handler);
    return init();
}

void MenuItem::setEnabled(bool enabled) { m_enabled = enabled; }

void MenuItem::selected() { m_selected = true; }

void MenuItem::unselected() { m_selected = false; }

void MenuItem::tap(Point place)
{
    isSecondTap = isSecond(place);
    // A second tap leaves `last` alone, so its item is compared with that of the first tap, and a
    // third quick tap is measured from the first one too.
    if (!isSecondTap)
        last = { Weak<MenuItem>(this), place, Director::instance().getTime() };
    TapSeries::instance().press(*this);
    if (last.item == this)
        activate();
    isSecondTap = false; // later code, such as a server's answer, doesn't belong to this tap
}

bool MenuItem::noteTap(Point place)
{
    if (isSecond(place))
        return false;
    // No item is stored, so a second tap here finds no match in tap() and activates nothing.
    last = { {}, place, Director::instance().getTime() };
    return true;
}

void MenuItem::activate(bool playsSound)
{
    if (!m_enabled || !m_handler)
        return;
    // The handler may remove the item from its menu; this reference keeps it alive until the call
    // returns.
    Ref<MenuItem> held(this);
    if (playsSound && MenuSoundHook::hook)
        MenuSoundHook::hook->playMenuEffect();
    m_handler(this);
}

} // namespace engine
