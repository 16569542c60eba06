#pragma once

#include "scene/GlassPane.h"

#include <functional>
#include <vector>

// Offers other periods of a list of donations: up to three captions, by key. Whoever taps beside them chooses none. The list
// closes the pane when it leaves.
engine::Ref<GlassPane> offerPeriods(const std::vector<const char*>& captions, const std::function<void(int place)>& choose);
