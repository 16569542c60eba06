#include "engine/touch/TapSeries.h"

#include "engine/scene/Director.h"

#include <algorithm>

namespace engine {

TapSeries& TapSeries::instance()
{
    static TapSeries series;
    return series;
}

bool TapSeries::isContinuedAt(Point place) const
{
    constexpr double longestPause = 1.1; // seconds
    const double pause = Director::instance().getTime() - m_lastAt;
    return m_lastAt != never && pause > 0 && pause < longestPause && (place - m_place).length() < samePlace;
}

void TapSeries::add(Point from, Point to)
{
    const double now = Director::instance().getTime();
    m_isFurther = isContinuedAt(from);
    m_pause = m_isFurther ? now - m_lastAt : 0;
    if (!m_isFurther) {
        m_firstAt = now;
        m_button = nullptr;
        m_look.reset();
    }
    m_place = to;
    m_lastAt = (to - from).length() < samePlace ? now : never; // a finger that has moved something isn't tapping
}

void TapSeries::noteQuestion() { m_questionAt = Director::instance().getTime(); }

bool TapSeries::isBlindAnswer(Point place) const
{
    constexpr double timeToRead = 3; // seconds after which a question has been seen, however fast the finger taps
    const double now = Director::instance().getTime();
    const bool isNew = m_questionAt >= m_firstAt && now - m_questionAt < timeToRead;
    return isNew && isContinuedAt(place) && now - m_lastAt < std::max(habit, 1.4 * m_pause);
}

void TapSeries::beginActivation(Object& button, const std::string& look)
{
    m_activated = &button;
    m_isFurther = m_isFurther && m_look && m_lastAt == Director::instance().getTime();
    if (!m_isFurther) {
        m_button = &button;
        m_look = look;
        m_subject.reset();
    }
    isAstray = m_button != &button && m_look != look;
}

void TapSeries::endActivation()
{
    m_activated = nullptr;
    isAstray = false;
}

std::int64_t TapSeries::firstSubject(std::int64_t subject)
{
    if (!m_isFurther && !m_subject)
        m_subject = subject;
    return m_subject.value_or(0);
}

void TapSeries::notePrice(std::int64_t price)
{
    if (activatedButton())
        isAstray = isAstray || price * 3 > firstSubject(price) * 4;
}

void TapSeries::noteItem(int sid)
{
    if (activatedButton())
        isAstray = isAstray || sid != firstSubject(sid);
}

} // namespace engine
