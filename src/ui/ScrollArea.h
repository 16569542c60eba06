#pragma once

#include "decor/ScrollView.h"

// Shows a text, or any other node, from its top on, at most as high as there is room. What is higher can be dragged; what fits
// lies there as if it were alone.
engine::Ref<ScrollView> createScrollArea(const engine::Ref<engine::Node>& content, float mostHeight);
