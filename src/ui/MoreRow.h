#pragma once

#include "engine/widget/MenuItem.h"

// The last row of a list that shows a part of what there is
engine::Ref<engine::Node> createMoreRow(engine::MenuItem::Handler showMore);
