#pragma once

#include "engine/widget/Switch.h"

using ControlSwitch = engine::Switch;
