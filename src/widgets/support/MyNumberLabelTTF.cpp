/*
 * Counts a number on screen: the first call sets the range and schedules ticks, each tick advances
 * the number and rewrites the text, and the tick that arrives stops the schedule and plays a short
 * bounce.
 */
#include "support/MyNumberLabelTTF.h"

#include "engine/action/Actions.h"

using namespace engine;

void MyNumberLabelTTF::beginShowAnimWithStartNumber_EndNumber_Duration_Sign(
    int start, int end, float duration, char sign, float minimumRate, float updateInterval)
{
    m_sign = sign ? std::string(1, sign) : "";
    m_number.begin(start, end, duration, minimumRate);
    myUpdateTheString();
    schedule(&MyNumberLabelTTF::myUpdate, updateInterval);
}

void MyNumberLabelTTF::myUpdate(float seconds)
{
    if (m_number.advance(seconds)) {
        unschedule(&MyNumberLabelTTF::myUpdate);
        runAction(sequence(scaleTo(0.1f, 1.2f), scaleTo(0.15f, 1)));
    }
    myUpdateTheString();
}

void MyNumberLabelTTF::myUpdateTheString() { setString(m_sign + m_number.getText()); }
