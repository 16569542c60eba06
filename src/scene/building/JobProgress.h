#pragma once

#include "engine/draw/ProgressBar.h"
#include "engine/text/Label.h"
#include "scene/building/SpeedUp.h"

// How far a job is that ends then and lasts so many seconds in all. The kind is that of the button beside it that finishes it.
void showJobProgress(engine::ProgressBar& bar, engine::Label& timeLeft, int endsAt, int duration, SpeedUp::Kind kind = SpeedUp::NoKind);
