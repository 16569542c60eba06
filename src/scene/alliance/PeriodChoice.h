#pragma once

#include "dialogs/GlassPane.h"

#include <functional>
#include <vector>

// Offers up to three periods for a list of donations; the captions are keys of texts. A tap beside them closes the pane
// without a choice. The list has to close the pane when it leaves.
engine::Ref<GlassPane> offerPeriods(const std::vector<const char*>& captions, const std::function<void(int place)>& choose);
