#pragma once

#include "engine/widget/MenuItem.h"

// Makes a last row for a list that shows only some of its entries; a tap on it shows more.
engine::Ref<engine::Node> createMoreRow(engine::MenuItem::Handler showMore);
