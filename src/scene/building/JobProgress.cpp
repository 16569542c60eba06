#include "scene/building/JobProgress.h"

#include "client/ClientHelpers.h"
#include "kit/str_kit.h"

#include <algorithm>

void showJobProgress(engine::ProgressBar& bar, engine::Label& timeLeft, int endsAt, int duration)
{
    int left = std::max(endsAt - client::currentTimeSeconds(), 0);
    float share = static_cast<float>(left) / static_cast<float>(std::max(duration, 1));
    bar.setPercentage(std::clamp(100 - 100 * share, 0.f, 100.f));
    timeLeft.setString(str_kit::getTimeString(left));
}
