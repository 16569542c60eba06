/*
 * Counts down to the moment that getEndTime gives. show starts the timer and runs the first tick
 * itself, so the text is right at once; each tick writes the seconds left, and the first with less
 * than one left stops the timer and calls end.
 */
#include "scene/main/CountdownNode.h"

#include "client/ClientHelpers.h"
#include "engine/text/Label.h"
#include "game/guide/GuideManager.h"
#include "kit/ClampToInt.h"
#include "kit/str_kit.h"

using namespace engine;

namespace {
constexpr int countdownTag = 2; // tag of the time in the layout documents of all countdowns
}

// The difference is taken in 64 bits and then clamped, so it cannot overflow; an end time of 0
// gives a number below 1.
int CountdownNode::getSecondsLeft() const { return clampToInt(std::int64_t(getEndTime()) - client::currentTimeSeconds()); }

void CountdownNode::show()
{
    setVisible(isOffered() && GuideManager::checkGuide());
    if (!isOffered())
        return stopTimer();
    startTimer();
    onTimer();
}

void CountdownNode::onTimer()
{
    int left = getSecondsLeft();
    if (left >= 1)
        return setCountdown(str_kit::getTimeString(left));
    stopTimer();
    end();
}

void CountdownNode::setCountdown(const std::string& text, bool isBold)
{
    auto* label = getRoot()->getChildByTag<Label>(countdownTag);
    if (!label)
        return;
    label->setFontName(isBold ? "Helvetica-Bold" : "Helvetica");
    label->setString(text);
}
