#include "engine/touch/TapSeries.h"

#include "engine/scene/Director.h"

#include <algorithm>

namespace engine {

TapSeries& TapSeries::instance()
{
    static TapSeries series;
    return series;
}

double TapSeries::pauseAt(Point place) const
{
    const bool isThere = m_lastAt != never && (place - m_place).length() < samePlace;
    return isThere ? Director::instance().getTime() - m_lastAt : longestPause;
}

bool TapSeries::isInRhythm(double pause, double usual) const { return pause > 0 && pause < std::clamp(1.4 * m_pause, usual, longestPause); }

void TapSeries::add(Point from, Point to)
{
    constexpr double usual = 0.95;
    const double now = Director::instance().getTime();
    const double pause = pauseAt(from);
    m_isFurther = isInRhythm(pause, usual);
    m_pause = pause < longestPause ? pause : 0;
    if (!m_isFurther)
        m_firstAt = now;
    if (pause >= longestPause) { // until then, the next tap may still show that this one belongs to a slow rhythm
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
    const bool isNew = m_questionAt >= m_firstAt && Director::instance().getTime() - m_questionAt < timeToRead;
    return isNew && isInRhythm(pauseAt(place), habit);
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
    if (!activatedButton())
        return;
    const std::int64_t first = firstSubject(price);
    isAstray = isAstray || (price > first && price * 3 >= first * 4);
}

void TapSeries::noteItem(int id)
{
    if (activatedButton())
        isAstray = isAstray || id != firstSubject(id);
}

} // namespace engine
