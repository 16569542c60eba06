#include "engine/touch/TapSeries.h"

#include "engine/scene/Director.h"

namespace engine {

TapSeries& TapSeries::instance()
{
    static TapSeries series;
    return series;
}

void TapSeries::add(Point from, Point to)
{
    constexpr double longestPause = 0.95; // seconds
    constexpr float samePlace = 30;
    const double now = Director::instance().getTime();
    const double pause = now - m_lastAt;
    m_isFurther = m_lastAt != never && pause > 0 && pause < longestPause && (from - m_place).length() < samePlace;
    if (!m_isFurther) {
        m_button = nullptr;
        m_look.reset();
        m_price = 0;
    }
    m_place = to;
    m_lastAt = (to - from).length() < samePlace ? now : never; // a finger that has moved something isn't tapping
}

void TapSeries::beginActivation(Object& button, const std::string& look)
{
    m_isActivating = true;
    m_isFurther = m_isFurther && m_lastAt == Director::instance().getTime();
    if (!m_isFurther) {
        m_button = &button;
        m_look = look;
    }
    isAstray = m_button != &button && m_look != look;
}

void TapSeries::endActivation() { m_isActivating = isAstray = false; }

void TapSeries::notePrice(std::int64_t price)
{
    if (!m_isActivating)
        return;
    if (!m_isFurther)
        m_price = price;
    isAstray = isAstray || price != m_price;
}

} // namespace engine
