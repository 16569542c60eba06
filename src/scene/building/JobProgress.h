#pragma once

#include "engine/draw/ProgressBar.h"
#include "engine/text/Label.h"
#include "scene/building/SpeedUp.h"

// Shows on a bar and a label how far a job is that ends at `endsAt` and takes `duration` seconds in all. If a button
// beside them finishes the job for gems, `kind` is the kind of that purchase, and the label can name its price.
void showJobProgress(engine::ProgressBar& bar, engine::Label& timeLeft, int endsAt, int duration, SpeedUp::Kind kind = SpeedUp::NoKind);
