/*
 * Judges by time and place which taps belong to one series, and holds a series to one order. add()
 * records a tap and starts anew after a rest, and press() counts the presses. isMeant() then
 * compares an order with the one agreed on or with that of the first press.
 */
#include "engine/touch/TapSeries.h"

#include "engine/scene/Director.h"

#include <utility>

namespace engine {

TapSeries& TapSeries::instance()
{
    static TapSeries series;
    return series;
}

double TapSeries::pauseAt(Point place) const
{
    const double pause = Director::instance().getTime() - m_lastAt;
    // A tap elsewhere, or at the very time of the last one, counts as coming after a full rest, so
    // add() starts a new series.
    return pause > 0 && (place - m_place).length() < samePlace ? pause : rest;
}

void TapSeries::add(Point from, Point to)
{
    const double pause = pauseAt(from);
    if (pause >= rest) {
        m_firstAt = Director::instance().getTime();
        m_taps = 0;
        m_presses = 0;
        m_order.clear();
    }
    // Flips with each tap that follows quickly, so that a double tap raises m_taps only once.
    m_isSecond = pause < habit && !m_isSecond;
    m_taps += !m_isSecond;
    m_place = to;
    m_lastAt = Director::instance().getTime();
    if ((to - from).length() >= samePlace) // a finger that has moved something isn't tapping
        end();
}

bool TapSeries::isBlindAt(Point place, double since) const { return m_firstAt <= since && pauseAt(place) < (m_taps > 1 ? rest : habit); }

void TapSeries::press(Object& button)
{
    m_button = &button;
    m_agreed.clear();
    ++m_presses;
}

bool TapSeries::isMeant(const std::string& order)
{
    // An agreed order holds for one question only.
    if (const std::string agreed = std::exchange(m_agreed, {}); !agreed.empty())
        return order == agreed;
    if (m_lastAt != Director::instance().getTime()) // a server's answer gives the order, for instance, and not a tap
        return true;
    if (m_presses < 2)
        m_order = order;
    return m_order == order;
}

void TapSeries::agree(const std::string& order, Object& button)
{
    // Comes first, since press() clears m_agreed.
    press(button);
    m_agreed = order;
}

} // namespace engine
