/*
 * Shows a number that runs from a start to an end value, with an optional sign in front. Signs are
 * swapped for ':' and ';', which follow '9' in ASCII, so a character map can hold them right after
 * the digits.
 */
#include "support/MyNumberLabel.h"

using namespace engine;

Ref<MyNumberLabel> MyNumberLabel::create(
    const std::string& text, const std::string& mapFile, unsigned itemWidth, unsigned itemHeight, unsigned firstCharacter)
{
    return createNode<MyNumberLabel>(convertTheStringIfNeeded(text), mapFile, itemWidth, itemHeight, firstCharacter);
}

Ref<MyNumberLabel> MyNumberLabel::create(const std::string& text, const std::string& configurationFile)
{
    return createNode<MyNumberLabel>(convertTheStringIfNeeded(text), configurationFile);
}

// Changes only the first character: "+25" becomes ":25".
std::string MyNumberLabel::convertTheStringIfNeeded(std::string text)
{
    if (text.starts_with('+'))
        text[0] = ':';
    else if (text.starts_with('-'))
        text[0] = ';';
    return text;
}

void MyNumberLabel::beginShowAnimWithStartNumber_EndNumber_Duration_Sign(
    int start, int end, float duration, char sign, float updateInterval)
{
    // Any other sign character means no prefix.
    m_sign = sign == '+' || sign == '-' ? convertTheStringIfNeeded(std::string(1, sign)) : "";
    m_number.begin(start, end, duration);
    // Shows the start value at once instead of after the first interval.
    myUpdateTheString();
    schedule(&MyNumberLabel::myUpdate, updateInterval);
}

void MyNumberLabel::myUpdate(float seconds)
{
    if (m_number.advance(seconds))
        unschedule(&MyNumberLabel::myUpdate);
    // Also runs on the step that ends the schedule, or the last value would be missing.
    myUpdateTheString();
}

void MyNumberLabel::myUpdateTheString() { setString(m_sign + m_number.getText()); }
