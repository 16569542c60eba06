/*
 * Turns a job's end time and whole duration into a filling bar and a text for the time left. Both
 * are worked out from the clock at each call, so a caller repeats the call to keep them moving.
 */
#include "scene/building/JobProgress.h"

#include "client/ClientHelpers.h"
#include "decor/BalancedLines.h"

#include <algorithm>

void showJobProgress(engine::ProgressBar& bar, engine::Label& timeLeft, int endsAt, int duration, SpeedUp::Kind kind)
{
    // A job that is past its end counts as having 0 seconds left, which gives a full bar.
    int left = std::max(endsAt - client::currentTimeSeconds(), 0);
    // With 30 of 120 seconds left the share is 0.25 and the bar stands at 75. A duration of 0
    // counts as 1, so that nothing is divided by zero.
    float share = static_cast<float>(left) / static_cast<float>(std::max(duration, 1));
    bar.setPercentage(std::clamp(100 - 100 * share, 0.f, 100.f));
    timeLeft.setString(SpeedUp::describe(left, kind));
    fit(timeLeft, bar.getContentSize().width);
}
