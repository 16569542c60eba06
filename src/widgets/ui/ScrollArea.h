#pragma once

#include "decor/ScrollView.h"

// Shows a text or another node in an area that is as high as the content, but at most mostHeight. If the content is
// higher, the player can scroll it.
engine::Ref<ScrollView> createScrollArea(const engine::Ref<engine::Node>& content, float mostHeight);
